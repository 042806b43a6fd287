/*
 * Checks the rules of the recognition services with the test itself playing the library. Reports
 * are made on a foreign thread, a frame delivers them, and the trace together with the counters of
 * fed frames and detector resets shows what the service made of them. The library answers nothing
 * of its own accord, so a request stays open until the test reports its result. This allows orders
 * of events that a real reading would seldom produce.
 */
#include <thread>

#include "engine/device/device.h"
#include "engine/storage/files.h"
#include "engine/storage/preferences.h"
#include "foundation/app/host_values.h"
#include "recognition/analysis/performance_analyser.h"
#include "tests/recognition/services/recognition_test.h"
#include "tests/support/recording_host.h"

namespace Zelto {
namespace {

using enum MotionState;

TEST_F(ScriptedRecognition, EachModeAsksTheHostForItsRecognisers)
{
    for (int mode = AiCore::MODE_NONE; mode <= AiCore::MODE_ANIMAL_MATH_SERVICE; ++mode)
        AiCore::SetMode(mode);
    BookService::SetRegionReadModeEnabled(true);
    AiCore::SetMode(AiCore::MODE_BOOK_SERVICE);
    Lines asked = Traced({"to-host"});
    for (std::string& line : asked)
        line.erase(0, std::string("to-host ai/recognize/mode ").size());
    // The numbers are bit masks: 514 is 512 + 2. The last entry is the book mode again with region
    // reading on, which adds 8 to its usual 2 and gives 10.
    EXPECT_THAT(asked,
                ElementsAre("-1", "4 once", "2", "128 once", "64 once", "32 once", "514", "1024 once", "2", "10"));
    EXPECT_THROW(AiCore::SetMode(8), Failure);
}

TEST_F(ScriptedRecognition, RecognitionPausesUntilTheLastTagIsReleased)
{
    AiCore::EnableRecognition("Nobody");
    for (const char* tag : {"Game", "Game", "Finger"})
        AiCore::DisableRecognition(tag);
    // Each call to disable reaches the host, even the second one for the same tag, while releasing
    // a tag that holds nothing sends no message.
    EXPECT_THAT(Traced({"to-host"}), testing::ElementsAreArray(Lines(3, "to-host ai/recognize/disable")));

    AiCore::EnableRecognition("Game");
    AiCore::EnableRecognition("Game");
    EXPECT_FALSE(AiCore::IsRecognitionEnabled());
    AiCore::EnableRecognition("Finger");
    EXPECT_TRUE(AiCore::IsRecognitionEnabled());
    // Two releases of "Game" leave a single warning, which names only "Finger": a tag counts once
    // however often it was set, and its first release clears it.
    EXPECT_THAT(Traced({"to-host", "log w"}),
                ElementsAre("log w Recognition was disabled by [Finger]", "to-host ai/recognize/enable"));
}

TEST_F(ScriptedRecognition, TheDetectorBelongsToTheServiceThatWasEnabledLast)
{
    // Each row holds a service's enable function, its finish callback, the mask its frame must be
    // fed for, and the detector resets expected. No service is disabled between rows, so a frame
    // fed for an earlier mask would show that the old owner had kept the detector.
    const std::tuple<void (*)(), void (*)(), int64_t, int> services[] = {
        {BookService::Enable, Book().onDetectFinished, 16, 2},
        {CardService::Enable, Card().onDetectFinished, 256, 1},
        {AnimalMathService::Enable, Math().onDetectFinished, 2048, 0},
    };
    for (const auto& [enable, finish, mask, resets] : services) {
        sFramesFed = sDetectorResets = 0;
        enable();
        // Five motion states pass before the reading finishes, yet only one frame may be fed:
        // while one look is open, further motion must not start another.
        Report([finish = finish] {
            for (const MotionState state : {NONE, START, MOVING, STATIC, POINT})
                ReportMotion(state);
            finish();
        });
        EXPECT_EQ(sFramesFed, 1);
        EXPECT_EQ(sServiceFed, mask);
        EXPECT_EQ(sDetectorResets, resets) << mask;
    }
}

TEST_F(ScriptedRecognition, AnArmedOneShotOutlastsLoopModeAndFeedsOneFrame)
{
    CardService::Enable();
    CardService::SetMotionOneshot();
    CardService::sRecognitionMode = CardService::RECOGNITION_MODE_LOOP;
    Report([] { ReportMotion(POINT); });
    EXPECT_EQ(sFramesFed, 0);

    CardService::sRecognitionMode = CardService::RECOGNITION_MODE_MOTION;
    // A moving hand alone gives no frame. The first report uses up the shot armed before loop
    // mode, and the second finds nothing left.
    Report([] { ReportMotion(MOVING), ReportMotion(MOVING); });
    EXPECT_EQ(sFramesFed, 1);
}

TEST_F(ScriptedRecognition, AnotherPageOrNoneIsToldOnceTwoLooksAgree)
{
    BookService::Enable();
    std::string heard;
    // The first 3 is only noted, the second is told. A lone 4 or a lone empty page is doubted, and
    // a 3 after it is told at once, being still the known page. Two empty looks then make "none"
    // the known state, so the 4 and the 3 that follow disagree and the page is told only at the
    // last 3.
    for (const char* page : {"3", "3", "4", "3", "", "3", "", "", "4", "3", "3"}) {
        sFramesFed = 0;
        Report([&] {
            Book().onDetectStarted();
            Book().onDetectResult(AddressOf(Native::Book{1, "tale", page}));
            Book().onDetectFinished();
        });
        Report([] { ReportMotion(STATIC); });
        const Lines told = Traced();
        // A look that told nothing must let the next still report feed one frame, and a look that
        // told something must feed none; the comparison turns the bool into that count.
        EXPECT_EQ(sFramesFed, told.empty()) << "Whoever is in doubt looks again at once.";
        heard += told.empty() ? "- " : told[0].starts_with("heard failure") ? "none " : std::string(page) + " ";
    }
    EXPECT_EQ(heard, "- 3 - 3 - 3 - none - - 3 ");
}

TEST_F(ScriptedRecognition, AFailedLookIsRepeatedThoughNoHandMoves)
{
    // The counter is cleared only after the failure has been delivered, so it holds just the
    // frames fed for the repeat.
    const auto fail = [](const auto& table) {
        Report(table.onDetectStarted);
        Report([&] {
            table.onException(ExceptionType::TYPE_NETWORK_ERROR, {}, "dark");
            table.onDetectFinished();
        });
        sFramesFed = 0;
    };
    const auto framesFedAfter = [](double seconds) -> int {
        RunSeconds(seconds);
        Report([] { ReportMotion(STATIC), ReportMotion(STATIC); });
        return sFramesFed;
    };

    CardService::Enable();
    fail(Card());
    // The counter is not cleared between these two calls, and their waits add up: no repeat after
    // 0.8 seconds, one after 1.1. Two still reports are made each time, so a repeat that fed twice
    // would be noticed.
    EXPECT_EQ(framesFedAfter(0.8), 0);
    EXPECT_EQ(framesFedAfter(0.3), 1);
    fail(Card());
    Report(Card().onDetectStarted); // A hand has moved meanwhile.
    EXPECT_EQ(framesFedAfter(2), 0);
    fail(Card());
    CardService::Disable();
    EXPECT_EQ(framesFedAfter(2), 0);

    AnimalMathService::Enable();
    fail(Math());
    EXPECT_EQ(framesFedAfter(1.1), 1);
    BookService::Enable();
    fail(Book());
    EXPECT_EQ(framesFedAfter(1.1), 1) << "the finger still rests on its answer";
}

TEST_F(ScriptedRecognition, AWaitEndsWithoutARequestAfterAnyInterruption)
{
    constexpr int kLoop = BookService::RECOGNITION_MODE_LOOP, kMotion = BookService::RECOGNITION_MODE_MOTION;
    // Setting the mode it already has is no interruption, so the request still comes. Leaving loop
    // mode for a moment or disabling the service ends the wait for good. A second finished report
    // starts the wait anew instead of adding another, hence one request and not two.
    const std::pair<void (*)(), size_t> cases[] = {
        {[] { BookService::sRecognitionMode = kLoop; }, 1},
        {[] { BookService::sRecognitionMode = kMotion, BookService::sRecognitionMode = kLoop; }, 0},
        {[] { BookService::Disable(), BookService::Enable(); }, 0},
        {[] { Report(Book().onDetectFinished); }, 1},
    };
    BookService::sRecognitionMode = kLoop;
    BookService::Enable();
    for (const auto& [interrupt, requests] : cases) {
        // The pause of the book loop is 3 seconds and 1 has passed at the interruption, so both
        // the old wait and a new one would end within the 4 seconds watched. Requests made by the
        // interruption itself are dropped from the trace first.
        Report(Book().onDetectFinished);
        RunSeconds(1);
        interrupt();
        Traced();
        EXPECT_THAT(Timed(4, {"to-host ai/recognize/mode"}), testing::SizeIs(requests));
    }
}

TEST_F(ScriptedRecognition, OnlyTheNewestMathResultOfThePresentModeIsReleased)
{
    // The card lives on this lambda's stack, which is enough because Report joins its thread
    // before returning.
    const auto reportCard = [](int type) {
        const Native::MathCard card{Native::MathCardType(type)};
        Report([&] { Math().onMathResult(AddressOf(Native::MathResult{&card, 1})); });
    };
    AnimalMathService::Enable();
    reportCard(1);
    reportCard(2);
    EXPECT_THAT(Traced(), IsEmpty());
    Report([] { ReportMotion(NONE), ReportMotion(STATIC); });
    EXPECT_THAT(Traced(), ElementsAre("heard math 2"));

    reportCard(3);
    AnimalMathService::SetRecognitionMode(AnimalMathService::RECOGNITION_MODE_LOOP);
    reportCard(4);
    AnimalMathService::SetRecognitionMode(AnimalMathService::RECOGNITION_MODE_MOTION);
    Report([] { ReportMotion(STATIC); });
    // Changing the mode discards the held 3. In loop mode the 4 is heard without waiting for a
    // still hand, as its place ahead of the request for motion mode shows, and the still report at
    // the end finds nothing more to release.
    EXPECT_THAT(Traced({"heard", "to-host"}), ElementsAre("heard math 4", "to-host ai/recognize/mode 2"));

    reportCard(5);
    const Native::MathCard newer{Native::MathCardType(6)};
    // A bare thread is used in place of Report so that no frame runs yet: the new result, the
    // still hand and the change of mode all happen before the main thread delivers anything.
    std::thread([&] { Math().onMathResult(AddressOf(Native::MathResult{&newer, 1})), ReportMotion(STATIC); }).join();
    AnimalMathService::SetRecognitionMode(AnimalMathService::RECOGNITION_MODE_LOOP);
    RunFrame();
    EXPECT_THAT(Traced(), ElementsAre("heard math 6")) << "5 was released, but 6 has overtaken it";
}

TEST_F(ScriptedRecognition, MotionIsLoggedAtEachChangeAndFingertipsOnTheEdgeAreNone)
{
    std::vector<bool> fingers;
    BookService::AddOnFingerCallback({this, [&](auto finger) { fingers.push_back(finger.has_value()); }});
    BookService::Enable();
    Report([] {
        ReportMotion(STATIC, 0.5f, 0.25f), ReportMotion(STATIC, 0, 0.5f);
        Book().onDetectFinished();
        ReportMotion(STATIC, 0.5f, 1);
    });
    HostValues::DEBUG = true;
    Report([] { ReportMotion(STATIC); });
    // The callback runs for each report, but only the first position lies inside the picture: 0
    // and 1 are its edges, and the last report gives no position at all.
    EXPECT_THAT(fingers, ElementsAre(true, false, false, false));
    // The second STATIC is left out as no change. The third is logged although the state is the
    // same, since a detection has finished in between, and the fourth because DEBUG is on.
    EXPECT_THAT(Traced({"log i motion"}),
                ElementsAre("log i motion: STATIC => (0.5, 0.25)", "log i motion: STATIC => (0.5, 1)",
                            "log i motion: STATIC => (-1, -1)"));
}

TEST(CardPositions, AreUnchangedOnlyWithTheSameCardsInTheSamePlacesAndOrder)
{
    // Makes a card 1 wide and 4 high with its upper left corner at (x, y).
    const auto tall = [](const char* text, float x, float y) {
        return CardService::Card{{x + 1, y, x + 1, y + 4, x, y + 4, x, y}, text};
    };
    const std::vector before{tall("a", 0, 0), tall("b", 2, 0)};
    // How far a card may shift depends on its size. Down the height of 4, a shift of 0.4 is a
    // tenth and passes, while 0.5 is an eighth and fails; across the width of 1, 0.2 is a fifth
    // and fails although it is the smaller distance. Text is compared with case, and the same
    // cards in another order count as changed.
    const std::pair<std::vector<CardService::Card>, bool> cases[] = {
        {before, true},
        {{tall("a", 0, 0.4f), before[1]}, true},
        {{tall("a", 0, 0.5f), before[1]}, false},
        {{tall("a", 0.2f, 0), before[1]}, false},
        {{tall("a", 2, 8), before[1]}, false},
        {{tall("A", 0, 0), before[1]}, false},
        {{{{}, "a"}, before[1]}, false},
        {{before[1], before[0]}, false},
        {{before[0]}, false},
    };
    for (size_t i = 0; i < std::size(cases); ++i)
        EXPECT_EQ(CardService::IsCardsPositionUnchanged(before, cases[i].first), cases[i].second) << i;
    // Two empty lists do not count as unchanged.
    EXPECT_FALSE(CardService::IsCardsPositionUnchanged({}, {}));
}

TEST_F(ScriptedRecognition, WhatCannotBeRightIsRefusedWithALogLine)
{
    using namespace Native;
    const auto* const rubbish = reinterpret_cast<const uint8_t*>("<html>502</html>");
    const Native::Card card{{0, 0, INFINITY}};
    const MathCard unknown{MathCardType(24)}, nowhere{MathCardType::EGG, {NAN}};
    const FoodCard food{"fish", {NAN}};
    const float score = NAN;
    BookService::Enable();

    struct Case
    {
        std::function<void()> report;
        const char* reason;
        // A row with two entries expects the game to hear the same words as the log. The
        // initialiser reads the reason, so that member has to be declared first.
        const char* failure = reason; ///< Null where there is nobody to tell.
    };
    // clang-format off
    const Case cases[] = {
        {[&] { Book().onDetectResult(nullptr); }, "its record is missing"},
        {[&] { Book().onDetectResult(AddressOf(Native::Book{1, "tale", "3", NAN})); }, "the number nan is not finite"},
        {[&] { Card().onDetectResult(AddressOf(CardResult{&card, 1 << 30})); }, "the count 1073741824 is impossible"},
        {[&] { Card().onDetectResult(AddressOf(CardResult{nullptr, 2})); }, "its list of 2 is missing"},
        {[&] { Card().onDetectResult(AddressOf(CardResult{&card, 1})); }, "the number inf is not finite"},
        {[&] { Math().onMathResult(AddressOf(MathResult{&unknown, -1})); }, "the count -1 is impossible"},
        {[&] { Math().onMathResult(AddressOf(MathResult{&unknown, 1})); }, "the enumeration value 24 is unknown"},
        {[&] { Math().onMathResult(AddressOf(MathResult{&nowhere, 1})); }, "the number nan is not finite"},
        {[&] { Animal().onPuzzleResult(nullptr); }, "its record is missing"},
        {[&] { Animal().onFeedResult(AddressOf(FeedResult{&food, 1})); }, "the number nan is not finite"},
        {[&] { Line().onLine(image, imageSize, &score, 1, "", ""); }, "the number nan is not finite"},
        {[&] { Line().onLine(image, 0, nullptr, 0, "", ""); },
         "a picture of 0 bytes is impossible", "User line image is invalid!"},
        {[&] { Color().onColor(nullptr); }, "its record is missing", "Color result is invalid!"},
        {[&] { Color().onColor(AddressOf(ColorDetectResult{image, imageSize, &score, -3})); }, "the count -3 is impossible"},
        {[&] { Color().onColor(AddressOf(ColorDetectResult{image, 40})); },
         "its 40 bytes are not a picture", "User color image is invalid!"},
        {[&] { Paint().onPaint(nullptr); }, "its record is missing", "Paint result is invalid!"},
        {[&] { Paint().onPaint(AddressOf(PaintDetectResult{nullptr, 9, image, imageSize})); },
         "its picture is missing", "User paint uncolor image is invalid!"},
        {[&] { Paint().onPaint(AddressOf(PaintDetectResult{image, imageSize, rubbish, 16})); },
         "its 16 bytes are not a picture", "User paint color image is invalid!"},
        {[&] { Paint().onPaint(AddressOf(PaintDetectResult{image, imageSize, image, imageSize, "", "", 0, 0, NAN})); },
         "the number nan is not finite"},
        {[&] { Paint().onPaintRecolor(nullptr); }, "its record is missing", "Paint recolor result is invalid!"},
        {[&] { Paint().onPaintRecolor(AddressOf(PaintRecolorResult{image, INT32_MAX})); },
         "a picture of 2147483647 bytes is impossible", "User paint recolor image is invalid!"},
        {[&] { Paint().onPaintAtlas(nullptr); }, "its record is missing", "Paint atlas result is invalid!"},
        {[&] { Paint().onPaintAtlas(AddressOf(PaintAtlasResult{rubbish, 16})); },
         "its 16 bytes are not a picture", "User paint atlas image is invalid!"},
        {[&] { ReportMotion(MotionState(4)); }, "the enumeration value 4 is unknown", nullptr},
        {[&] { ReportMotion(POINT, NAN, 0); }, "the number nan is not finite", nullptr},
        {[&] { Reflector().onDetection(-1); }, "the enumeration value -1 is unknown", nullptr},
        {[&] { ScriptedLibrary::Region().onRegion(nullptr); }, "its record is missing", nullptr},
    };
    // clang-format on
    for (const auto& [report, reason, failure] : cases) {
        Report(report);
        // The log line comes first, then the failure if there is one. Matching the whole list also
        // proves that no result reached the game along with the refusal.
        std::vector<testing::Matcher<std::string>> lines{
            testing::AllOf(StartsWith("log e Refused a "), testing::EndsWith(reason))};
        if (failure)
            lines.push_back(fmt::format("heard failure 6 4099 {}", failure));
        EXPECT_THAT(Traced({"heard", "log e"}), testing::ElementsAreArray(lines));
    }
    EXPECT_EQ(sFramesFed, 0);
    // Of all the refused reports, only one uncoloured paint picture has left a file behind.
    EXPECT_THAT(ListFiles(DataFolder() + "/tmp"), ElementsAre(testing::HasSubstr("/uncolor_paint_")));
}

TEST_F(ScriptedRecognition, OnlyTheImagesOfASaveAreKept)
{
    for (const char* name : {"in_album", "unused", "temp"})
        WriteFile(fmt::format("{}/tmp/{}.png", DataFolder(), name), "");
    // The save names a folder from elsewhere, yet the image is kept: it is matched by file name,
    // not by full path.
    WriteFile(DataFolder() + "/player/1001/draw.save", R"({"collectImgPath":"/old/place/tmp/in_album.png"})");
    BaseDrawService::DeleteImages();
    EXPECT_THAT(ListFiles(DataFolder() + "/tmp"), ElementsAre(testing::HasSubstr("in_album")));
}

TEST_F(ScriptedRecognition, WhatIsOnlyUnusualIsPassedOn)
{
    using namespace Native;
    Native::Card endless[2]{};
    // This text has no terminating zero, so it must be read only to the end of its array. The
    // second card's byte is not valid UTF-8 and is heard as the replacement character.
    std::ranges::fill(endless[0].text, 'x');
    endless[1] = {{0.3f}, "\xFF"};
    // With a file in the folder's place the picture cannot be stored. The scores are still passed
    // on, with an empty path and an empty page for the null one.
    WriteFile(DataFolder() + "/tmp", "a file where the folder belongs");
    Report([&] {
        Book().onException(ExceptionType(99), ExceptionCode(-5), nullptr);
        Book().onDetectResult(AddressOf(Native::Book{NAN, "tale", ""}));
        // A count of -1 with no list is taken as no cards, unlike -1 with a list or a positive
        // count without one, which are refused.
        Card().onDetectResult(AddressOf(CardResult{nullptr, -1}));
        Card().onDetectResult(AddressOf(CardResult{endless, 2}));
        Color().onColor(AddressOf(ColorDetectResult{image, imageSize, nullptr, 0, "tale", nullptr}));
    });
    EXPECT_THAT(Traced(), ElementsAre("heard failure 99 -5 ", "heard failure 6 4097 ", "heard cards",
                                      "heard cards xxxxxxxxxxxxxxxx \uFFFD", "heard scores tale  "));
}

TEST_F(ScriptedRecognition, EachDetectionIsTimedForAnalyticsAndTheLog)
{
    PerformanceAnalyser::StartMonitors();
    const auto detect = [&](const auto& table, int frames, bool fails) {
        Report(table.onDetectStarted);
        // Report has already run one frame after the start, so one fewer is needed here: 72 frames
        // make 1.2 seconds, and 25 make 0.4167, which is sent as 0.4 and logged from 41 on.
        RunFrames(frames - 1);
        Report([&] {
            if (fails)
                table.onException(ExceptionType::TYPE_SERVICE_PIPELINE, {}, "dark");
            table.onDetectFinished();
        });
        return Traced({"to-host app/event", "log i Book", "log e Book", "log w Card"});
    };
    EXPECT_THAT(
        detect(Book(), 72, true),
        ElementsAre("to-host app/event book_service_recognize_error cost=1.2 type=TYPE_SERVICE_PIPELINE message=dark",
                    StartsWith("log e Book service request cost: 1")));
    EXPECT_THAT(detect(Book(), 25, false), ElementsAre("to-host app/event book_service_recognize_success cost=0.4",
                                                       StartsWith("log i Book service request cost: 41")));
    EXPECT_THAT(detect(Card(), 25, false), ElementsAre("to-host app/event card_service_recognize_success cost=0.4",
                                                       StartsWith("log w Card service request cost: 41")));
    EXPECT_THAT(detect(Animal(), 25, false), IsEmpty());
}

TEST_F(ScriptedRecognition, FailingRequestsSwitchTheProtocolAndCameraTroublesAreReported)
{
    const auto end = [&](int status) {
        Report([&] { Network().onAfterRequest("/page", status); });
        return Traced({"to-host", "log w", "vision"});
    };
    Report([] { Network().onBeforeRequest("/page"); });
    // With the frame that Report runs, 74 frames pass, which is 1.233 seconds and is sent as 1.23.
    // The later calls have no request begun before them, so they send no cost.
    RunFrames(73);
    EXPECT_THAT(end(0), ElementsAre("to-host app/event metrics_http_request_cost cost=1.23 url=/page status=0"));
    EXPECT_THAT(end(1), IsEmpty());
    // The first failing status changes nothing, the second in a row switches the protocol on.
    // Reloading the preferences shows that the choice was stored. Once it is on, a single failing
    // status is enough to switch it off again.
    EXPECT_THAT(end(2),
                ElementsAre("vision zeltoopt_set_quic_enabled true", "log w Switch network protocol: quic True"));
    Preferences::Reload();
    EXPECT_EQ(Preferences::GetInt("service_quic_enabled"), 1);
    EXPECT_THAT(end(0), IsEmpty());
    EXPECT_THAT(end(1), ElementsAre("vision zeltoopt_set_quic_enabled false", testing::EndsWith("quic False")));

    // The payload 7 goes along as a message or a value for the first two, is left out for the
    // third, and the unknown name sends no event.
    for (const char* schema : {"system/camera/error/init", "system/camera/fps", "system/camera/error/drain", "other"})
        RecordingHost::Send(Message(schema, "7"));
    EXPECT_THAT(Traced({"to-host"}),
                ElementsAre("to-host app/event camera_error_init message=7",
                            "to-host app/event camera_preview_fps value=7", "to-host app/event camera_error_drain"));
}

TEST(PerformanceLevels, FollowTheProcessorCount)
{
    using enum PerformanceLevel;
    // The counts lie on both sides of each boundary: 4 is still low, 5 and 6 are medium, and 7 is
    // already high.
    for (const auto& [count, level] : {std::pair{4, LOW}, {5, MEDIUM}, {6, MEDIUM}, {7, HIGH}}) {
        Device::hardware.processorCount = count;
        EXPECT_EQ(PerformanceAnalyser::GetLevel(), level) << count;
    }
}

} // namespace
} // namespace Zelto
