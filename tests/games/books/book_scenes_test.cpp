/*
 * Runs the picture book scenes without a camera, with the tests sending the reports of the
 * recognition services themselves. A scene is built or loaded, reports and taps are fed in, and
 * frames are run until a dialog, button or callback shows the result. The first tests cover the
 * page check, the recognition pause and the taking of photos in games that do nothing else. Later
 * ones cover awards and dialogs, and the companion in the nature series' own scenes. Many checks
 * depend on how long an animation runs, so the waiting times belong to what is tested.
 */
#include "engine/scene/scene.h"
#include "engine/storage/folders.h"
#include "engine/ui/mesh_graphic.h"
#include "foundation/saves/global_game_save.h"
#include "games/books/detective/find/mission_dialogs.h"
#include "games/books/detective/frame/dialogs.h"
#include "games/books/detective/frame/plot_ui_controller.h"
#include "games/books/frame/dialogs/awaeded_marks_controller.h"
#include "games/books/frame/dialogs/stars_controller.h"
#include "games/books/nature/drawing/game_color.h"
#include "games/books/nature/drawing/game_line.h"
#include "games/books/nature/find/game_find_ui_controller.h"
#include "games/books/nature/frame/dialogs.h"
#include "recognition/services/line_service.h"
#include "tests/support/engine_test.h"
#include "tests/support/looks.h"
#include "tests/support/recording_host.h"
#include "tests/support/tapping.h"

namespace Zelto::PictureBook {

// A pointing game that ignores the finger, so that only the behaviour shared by such games is
// seen. The two structs derived from it give each series a plain type that can be registered and
// named in a scene's description.
template <class Manager>
struct IdleGame : PointingScene
{
    IdleGame() : PointingScene(Manager::GetInstance()) {}
    void OnFinger(float, float) override {}
};
struct IdleDetective : IdleGame<TOLV::GameDataManager>
{
};
struct IdleNaturalist : IdleGame<Nature::GameDataManager>
{
};
// A drawing game that adds nothing but the choice of the line service and the listening to it,
// which a photo needs to get its outcome.
struct IdlePhotographer : DrawingScene
{
    IdlePhotographer() : DrawingScene(TOLV::GameDataManager::GetInstance()) {}
    int GetServiceMode() const override { return AiCore::MODE_LINE_SERVICE; }
    void OnGameInit() override
    {
        DrawingScene::OnGameInit();
        ListenTo<LineService>();
    }
};
COMPONENT(IdleDetective);
COMPONENT(IdleNaturalist);
COMPONENT(IdlePhotographer);

namespace {

using enum ExceptionType;
using enum ExceptionCode;
using testing::Contains;
using testing::HasSubstr;

/// The test reports in the services' place.
struct SeenPages : BookService
{
    using BookService::sOnBookCallback, BookService::sOnExceptionCallback;
};
// The using-declaration makes the inherited callbacks public here, so that a test can send through
// them.
struct SeenLines : LineService
{
    using LineService::sOnDetectFinishedCallback, LineService::sOnExceptionCallback;
};

struct BookScenes : EngineTest
{
    RecordingHost host;
    Ref<Object> root;

    BookScenes()
    {
        GlobalGameSave::Register();
        for (Series* series :
             std::vector<Series*>{&TOLV::GameDataManager::GetInstance(), &Nature::GameDataManager::GetInstance()}) {
            const std::string pack = series->GetResourceCacheDir() + "/sum/";
            // The list names four pages, but only 4 and 5 get files. Page 6 thus stands for a page
            // that cannot be opened, and page 8 gets its label from the test that uses it.
            WriteFile(pack + "bookInfo.json", R"({"pagesList": ["4", "5", "6", "8"]})");
            for (const std::string page : {"4", "5"}) {
                WriteFile(pack + page + "/page.png", EncodePng(Bitmap(2, 2)));
                WriteFile(pack + page + "/label.json", R"({"supportImage": "page.png", "pageImage": "page.png"})");
            }
            series->SetGamePayload({{.book_name = "b1", .md5sum = "sum"}});
            // Comes after the files and the catalogue entry, since both are needed to find the
            // page.
            series->SetGamePage("b1", "4");
        }
    }

    template <class Game>
    Ref<Game> Open(std::string_view series, std::string_view game)
    {
        // The game comes from the series' own template, with the wanted component added to its
        // root and the finger indicator as a child.
        root = Scene::Build(fmt::format(
            "Game use={}/Game [Zelto.PictureBook.{}]\n  Indicator use=App/Hints/FingerIndicator", series, game));
        return root->Get<Game>();
    }

    bool IsAskingForPage() const { return root->Get("UIOpenBook")->IsActive(); }
    static void See(const std::string& page) { SeenPages::sOnBookCallback.Send({.bookId = "b1", .pageId = page}); }
    static void SeeNothing(ExceptionType type)
    {
        SeenPages::sOnExceptionCallback.Send(type, SERVICE_PIPELINE_NO_BOOK, "");
    }

    void ShowTheRightPage()
    {
        for (const char* page : {"4", "4"}) // After another page it is looked at once more.
            See(page);
        ASSERT_TRUE(RunUntil([&] { return !IsAskingForPage(); }, 10));
    }

    /// The seconds until it runs the action that it is given.
    static double SecondsOf(const std::function<void(Action)>& start)
    {
        // The flag is shared with the callback, so a call that comes after the waiting has ended
        // still finds it alive.
        const auto isDone = std::make_shared<bool>(false);
        int frames = 0;
        // Runs one frame at a time to count them, at 60 to the second. It gives up after 3600
        // frames, so an action that does not come shows as 60 seconds.
        for (start(Unowned([isDone] { *isDone = true; })); !*isDone && frames < 3600; ++frames)
            RunFrames(1);
        return frames / 60.;
    }
};

TEST_F(BookScenes, ThePageIsAskedForAgainAfterAnotherPageOrThreeFailuresInARow)
{
    const auto game = Open<PointingScene>("TOLV", "IdleDetective");
    game->ShowGamePageVerifyDialog({});
    ShowTheRightPage();
    // In the detective series the pause is still on when the page check ends, so the test has to
    // lift it before reports can count.
    game->EnableRecognition();

    // A round holds two failures that count and a network error that does not. Seeing the right
    // page after the first round sets the count back to zero. After the second round it stands at
    // two, so the single failure below is the third and brings the dialog. The network error does
    // not reset the count either, or that failure would only be the second.
    for (int round = 0; round < 2; ++round) {
        for (const ExceptionType type : {TYPE_SERVICE_PIPELINE, TYPE_NETWORK_ERROR, TYPE_SERVICE_PIPELINE})
            SeeNothing(type);
        EXPECT_FALSE(IsAskingForPage());
        if (round == 0)
            See("4");
    }
    SeeNothing(TYPE_SERVICE_PIPELINE);
    EXPECT_TRUE(IsAskingForPage());
    ShowTheRightPage();

    // One sight of another page is enough; no count is kept for it.
    See("5");
    EXPECT_TRUE(IsAskingForPage());
    ShowTheRightPage();
    EXPECT_EQ(int(BookService::sRecognitionMode), BookService::RECOGNITION_MODE_MOTION) << "or no finger is followed";
}

TEST_F(BookScenes, OnlyANatureGameCanLiftThePauseAsThePageCheckEndsAndNoPauseOutlivesItsScene)
{
    // Both games pass EnableRecognition as the action for the end of the check, yet only in the
    // nature game is recognition on afterwards.
    for (const auto& [series, name, isLifted] :
         {std::tuple("TOLV", "IdleDetective", false), {"Nature", "IdleNaturalist", true}}) {
        const auto game = Open<PointingScene>(series, name);
        game->ShowGamePageVerifyDialog({game.get(), &PointingScene::EnableRecognition});
        ShowTheRightPage();
        EXPECT_EQ(game->IsRecognitionEnabled(), isLifted) << series;

        // Leaves two reasons for a pause open, the game's own and the dialog's. The state in
        // AiCore is shared by all scenes, so destroying this one has to give both back.
        game->DisableRecognition();
        game->ShowGamePageVerifyDialog({});
        root->Destroy();
        EXPECT_TRUE(AiCore::IsRecognitionEnabled()) << series;
    }
}

TEST_F(BookScenes, APhotoWaitsForThePoseAndAFailedOneIsToldOnceWithWhatALookHasFoundSince)
{
    const auto game = Open<DrawingScene>("TOLV", "IdlePhotographer");
    std::vector<ExceptionCode> failures;
    // Takes one photo that fails and tells whether the page is asked for afterwards. The mode
    // message marks the moment of the photo, which must lie between 2.7 and 2.9 seconds after the
    // start, once the pose has been shown.
    const auto photographPage = [&](ExceptionCode failure, const std::string& page) {
        game->ShowPostureAndTakePicture({},
                                        Unowned([&](ExceptionType, ExceptionCode code) { failures.push_back(code); }));
        RunSeconds(2.7);
        EXPECT_THAT(host.TakeMessages(), testing::Not(Contains(HasSubstr("recognize/mode"))));
        RunSeconds(0.2);
        EXPECT_THAT(host.TakeMessages(), Contains(HasSubstr("recognize/mode")));

        // The service reports the failure and then the end of the same photo. Only one of them may
        // reach the game, so three photos give three codes below.
        SeenLines::sOnExceptionCallback.Send(TYPE_SERVICE_PIPELINE, failure, "");
        SeenLines::sOnDetectFinishedCallback.Send();
        // The outcome waits for this look at the page. If it finds page 4, the right one, the
        // failure is passed on as SERVICE_PIPELINE_NO_RESULT and the page is not asked for; if it
        // finds page 5, the original code stays and the dialog comes.
        Looks::Find({.bookId = "b1", .pageId = page});
        RunFrames(2);
        EXPECT_FALSE(root->Get("TakePicture")->IsActive());
        // Drops what this photo has sent, or its mode message would fail the first check of the
        // next one.
        host.TakeMessages();
        return IsAskingForPage();
    };
    EXPECT_FALSE(photographPage(SERVICE_PIPELINE_NO_BOOK, "4")) << "A hand lay there.";
    EXPECT_FALSE(photographPage(SERVICE_PIPELINE_NO_MATCH_PAGE, "4")) << "It was misread.";
    EXPECT_TRUE(photographPage(SERVICE_PIPELINE_NO_MATCH_PAGE, "5"));
    EXPECT_THAT(failures, testing::ElementsAre(SERVICE_PIPELINE_NO_RESULT, SERVICE_PIPELINE_NO_RESULT,
                                               SERVICE_PIPELINE_NO_MATCH_PAGE));
}

TEST_F(BookScenes, WithoutItsPageAGameLeadsBackToTheLevels)
{
    const auto game = Open<PointingScene>("TOLV", "IdleDetective");
    // After page 5 the list goes on with 6, which has no label, so the step to the next page ends
    // in the level scene.
    game->Books().SetGamePage("5");
    game->LoadNextPage();
    RunFrames(1);
    EXPECT_EQ(Scene::Name(), "Level");
    RunFrames(2);

    // Here the scene is opened on the missing page itself, which must lead back in the same way.
    Nature::GameDataManager::GetInstance().SetGamePage("6");
    Open<PointingScene>("Nature", "IdleNaturalist");
    RunFrames(1);
    EXPECT_EQ(Scene::Name(), "NatureLevel");
}

TEST_F(BookScenes, TheAwardTakesLongerWithEachStar)
{
    // The award takes 3.1 seconds without stars and 0.6 more for each: three stars give 3.1 + 1.8
    // = 4.9.
    for (const auto& [stars, seconds] : {std::pair(0, 3.1), {1, 3.7}, {3, 4.9}}) {
        root = Scene::Build("Canvas [Canvas]\n  Award use=Books/StarAward hidden=false");
        EXPECT_NEAR(SecondsOf([&](Action done) { root->Get<StarsController>("Award")->Show(stars, done); }), seconds,
                    0.1);
        EXPECT_THAT(root->Get("Award/Stars")->AllInTree<Image>(), testing::IsEmpty()) << "all are in the bottle";
    }
}

TEST_F(BookScenes, TheTaskGuideAndTheClueComeToTheirButtonsAndCallBack)
{
    for (const auto& [series, name] : {std::pair("TOLV", "IdleDetective"), {"Nature", "IdleNaturalist"}}) {
        const auto game = Open<PointingScene>(series, name);
        int done = 0;
        game->ShowIpTaskGuide(std::vector<Chat>{{"one", "Au_IP1_14a"}, {"two", "Au_IP1_14b"}},
                              Unowned([&] { ++done; }));
        RunSeconds(1.5);
        // The tap on the mask moves the talk on from its first line to the second, which is the
        // last. The button comes only after that one.
        TapOn("Game/TaskGuide/mask");
        RunSeconds(0.1);
        EXPECT_EQ(root->Get<Text>("TaskGuide/DiaLogBack/DiaLog")->text, "two");
        ASSERT_TRUE(RunUntil([&] { return root->Get("TaskGuide/Button_1")->IsActive(); }, 6));
        TapOn("Game/TaskGuide/Button_1");
        RunSeconds(1.6);

        const Ref<Object> button = root->Get("Clues/ImageBackground/Button_1");
        game->ShowCluesDialog(Unowned([&] { ++done; }));
        // The clue needs between 3.7 and 3.9 seconds to arrive at its button, so the button must
        // still be hidden at the first check and can be tapped after the second wait.
        RunSeconds(3.7);
        EXPECT_FALSE(button->IsActive());
        RunSeconds(0.2);
        TapOn(button->Path());
        // One call from the guide and one from the clue; a callback that ran twice would show
        // here.
        EXPECT_EQ(done, 2) << series;
        root->Destroy();
    }
}

/// The game's screen while its page is being asked for, and without that dialog.
struct NatureCompanion : BookScenes
{
    // Opens one of the nature scenes on a page put together in memory. The label must be written
    // before the page is chosen, and the payload filled in before the scene loads, because the
    // scene reads both as it starts. The dialog is only hidden, so the page check goes on behind
    // it.
    template <class Panel>
    Ref<Panel> Enter(std::string_view scene, std::string_view pageType, const std::string& pageId)
    {
        Series& books = Nature::GameDataManager::GetInstance();
        WriteFile(books.GetResourceCacheDir() + "/sum/" + pageId + "/label.json", "{}");
        books.SetGamePage("b1", pageId);
        BookPage& page = *books.GetPagePayload();
        page.pageType = pageType;
        page.validArea.resize(2);
        page.validArea[0].geometry = page.validArea[0].convertedGeometry = {{0.2f, 0.2f}};
        page.validArea[1].geometry = page.validArea[1].convertedGeometry = {{0.8f, 0.2f}};
        Scene::Load(scene);
        RunSeconds(0.2);
        root = Scene::Find("Game");
        root->Get("UIOpenBook")->SetActive(false);
        return root->Get<Panel>("Main");
    }

    // The photo counts as offered when its button can be clicked, not when it is merely visible.
    bool OffersPhoto() const { return root->Get<Button>("Main/Menu/Button_21")->clickable; }
};

TEST_F(NatureCompanion, SaysItsLinesAndItsButtonLeadsToThePhoto)
{
    const auto panel = Enter<Nature::GameColorUIController>("NatureGameColor", "colorTheShape", "8");
    panel->Get("Game/IP")->SetActive(true);
    const TaskHandle speech = panel->Start(panel->CheckSpeak());
    ASSERT_TRUE(RunUntil([&] { return !speech.IsRunning(); }, 30));
    EXPECT_EQ(panel->Get<Text>("Game/IP/Image_24_1a/Text")->text, "为带星星的区域涂色，看看是什么？");
    RunSeconds(1.1);
    TapOn("Game/Main/Menu/Button_1");
    // The companion waits for a sight of the page before it offers the photo. A look is reported
    // every second, so that one arrives whenever it begins to wait.
    for (int second = 0; second < 10 && !OffersPhoto(); ++second) {
        Looks::Find({.bookId = "b1", .pageId = "8"});
        RunSeconds(1);
    }
    EXPECT_TRUE(OffersPhoto());
}

TEST_F(NatureCompanion, BesideTheDotsItsButtonClosesTheBubbleAndDrawsTheFirstLine)
{
    using enum DrawingPanel::IPState;
    const auto panel = Enter<Nature::GameLineUIController>("NatureGameLine", "connectTheDots", "5");
    const Ref<Image> bubble = panel->Get<Image>("Game/IP/Image_24_1a");
    // One line along the top edge, from the left corner to the right one in fractions of the
    // board.
    panel->mLinePayload.questions = {{{{0, 0}, {1, 0}}}};
    for (const auto state : {LeftToRight, ShowSpeak})
        panel->Start(panel->SetIPState(state));
    // The speech is left running, so the button is tapped while the bubble is still fully visible.
    panel->Start(panel->CheckSpeak());
    RunSeconds(2.1);
    EXPECT_EQ(bubble->color.a, 1);

    TapOn("Game/Main/Menu/Button_1");
    RunSeconds(5.5);
    EXPECT_EQ(bubble->color.a, 0);
    // The end point (1, 0) is drawn at the full width of the board, so the last x must come within
    // 25 units of it.
    EXPECT_NEAR(panel->Get<PolyLine>("Book/BG/LineDrawer")->points.back().x, panel->Get("Book/BG")->Size().x, 25);
    EXPECT_TRUE(OffersPhoto());
}

TEST_F(NatureCompanion, OnlyGoodStretchesScoreAndThePhotoFollowsTheHearts)
{
    const auto panel = Enter<Nature::GameLineUIController>("NatureGameLine", "connectTheDots", "5");
    panel->Get("Book")->SetActive(true);
    panel->mLinePayload.questions = {{{{0, 0}, {1, 0}, {1, 1}}}, {{{0, 0}, {0, 1}, {1, 1}}}};
    panel->Start(panel->StartEvaluation({1, 0.5f, 0.9f}));
    ASSERT_TRUE(RunUntil([&] { return OffersPhoto(); }, 12));
    // Two outlines of two stretches each make four, worth 100 / 4 = 25 apiece. The value 1 earns
    // all 25, 0.9 earns 22.5 and is counted as 22, and 0.5 earns nothing. The fourth stretch has
    // no value and adds nothing.
    EXPECT_EQ(panel->GetScore(), 25 + 22);
    EXPECT_EQ(panel->Get<Text>("Menu/AwaededMarksController/Score")->text, "47");
}

TEST_F(NatureCompanion, InTheFindGameItsButtonLeadsToTheQuestion)
{
    // Enter works on this same cached payload, so the question and answer set here are still there
    // when the scene loads, although it writes an empty label to disk.
    BookPage& page = *Nature::GameDataManager::GetInstance().GetPagePayload("5");
    page.question.resize(1);
    page.question[0].answersID = {0};
    page.question[0].questionImage = "page.png";
    page.answer.resize(1);
    page.answer[0].geometry = page.answer[0].convertedGeometry = {{0, 0}, {1, 0}, {1, 1}, {0, 1}};
    const auto panel = Enter<Nature::GameFindUIController>("NatureGameFind", "findSystem", "5");

    // Moved to its anchor, so that the tap does not depend on where the menu holds the button at
    // that moment.
    panel->Get("GameFindMenu/Button_1")->SetAnchoredPosition({});
    TapOn("Game/Main/GameFindMenu/Button_1");
    RunSeconds(1);
    EXPECT_FALSE(panel->CanAnswer()) << "the bubble goes first";
    // Answering becomes possible between one and two seconds after the tap.
    EXPECT_TRUE(RunUntil([&] { return panel->CanAnswer(); }, 1));
}

TEST_F(BookScenes, EachDialogThatNoGameOpensYetComesToItsButtonAndCallsBackOnce)
{
    using Opener = std::function<void(Object&, Action)>;
    // A row names the dialog's template, the button that closes it and the call that opens it. The
    // story picture appears twice because it has two animations to start with.
    const std::tuple<const char*, const char*, Opener> dialogs[] = {
        {"TOLV/MissionScore", "BG/Button_1",
         [](Object& it, Action done) { it.Get<TOLV::MissionAccomplished2UIController>()->Show(40, done); }},
        {"TOLV/MissionPicture", "BG/Button_1",
         [](Object& it, Action done) {
             it.Get<TOLV::MissionAccomplished3UIController>()->Show(LoadSprite("Art/star"), done);
         }},
        {"TOLV/StoryPicture", "Button_21",
         [](Object& it, Action done) { it.Get<TOLV::PlotUIController>()->ShowPlotEndAnim(done); }},
        {"TOLV/StoryPicture", "Button_21",
         [](Object& it, Action done) { it.Get<TOLV::PlotUIController>()->ShowPlotPushAnim(done); }},
        {"Nature/ParentsConfirmation", "Dialog1/Button_1",
         [](Object& it, Action done) { it.Get<Nature::UIParentsConfirmation>()->Show(done); }},
    };
    for (const auto& [name, buttonPath, open] : dialogs) {
        // The dialog starts hidden, so the opening call has to show it as well.
        root = Scene::Build(fmt::format("Canvas [Canvas]\n  Dialog use={} hidden", name));
        const Ref<Object> button = root->Get("Dialog")->Get(buttonPath);
        int done = 0;
        open(*root->Get("Dialog"), Unowned([&] { ++done; }));
        // The button appears at the end of an animation whose length differs between the dialogs,
        // hence the wide limit of 15 seconds.
        ASSERT_TRUE(RunUntil([&] { return button->IsActive(); }, 15)) << name;
        RunSeconds(1.1);
        TapOn(button->Path());
        // Exactly one call is expected, and the button must be gone, so that a second tap cannot
        // call back again.
        EXPECT_EQ(done, 1) << name;
        EXPECT_FALSE(button->IsActive()) << name;
        root->Destroy();
    }
}

TEST_F(BookScenes, MarksThatComeDuringACountAddToItsTotal)
{
    root = Scene::Build("Canvas [Canvas]\n  Marks use=Books/Marks");
    RunFrames(1);
    // The 5 arrive half a second after the 30, while the first count is still running. The display
    // has to end at 30 + 5 = 35 and must not start again from the new marks alone.
    for (const int marks : {30, 5}) {
        root->Get<AwaededMarksController>("Marks")->Show(marks);
        RunSeconds(0.5);
    }
    RunSeconds(1.1);
    EXPECT_EQ(root->Get<Text>("Marks/Score")->text, "35");
}

} // namespace
} // namespace Zelto::PictureBook
