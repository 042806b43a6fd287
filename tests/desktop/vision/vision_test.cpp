/*
 * Turns each callback of the vision library into a line of text, so that tests can compare whole
 * sequences of events. The constructor registers the callback tables below and hands the fixture's
 * table to the host; Run steps the frames and takes the lines heard, and Ask builds on it for a
 * single reading. Callbacks come on the library's threads and pass their lines through Hear, while
 * pictures and the paint rectangle go straight into the fixture's static members. Those are to be
 * read after a step that waited.
 */
#include "tests/desktop/vision/vision_test.h"

#include <thread>

#include <fmt/core.h>

using namespace Zelto;
using namespace Zelto::Native;

namespace {

std::mutex sHearing;
// Set during static initialisation, on the thread that later runs the tests, so Hear can check
// that no callback comes on that thread.
const std::thread::id kTestThread = std::this_thread::get_id();

void Hear(std::string line)
{
    EXPECT_NE(std::this_thread::get_id(), kTestThread) << line;
    // Keeps lines from several library threads apart while they are added. Run takes the list
    // without this lock and relies on its steps having waited.
    const std::scoped_lock lock(sHearing);
    VisionTest::sHeard.push_back(std::move(line));
}

void KeepPicture(const uint8_t* bytes, int32_t size)
{
    VisionTest::sPictures.push_back(desk::Picture::FromBytes({reinterpret_cast<const char*>(bytes), size_t(size)}));
}

// Joins the items to one line behind its first word: types 11 and 12 after "math" give "math 11
// 12", and an empty list leaves just "math".
template <class Item, class Describe>
void HearList(std::string line, const Item* items, int32_t count, Describe describe)
{
    for (const Item& item : std::span(items, count))
        line += " " + describe(item);
    Hear(line);
}

void HearScores(const char* kind, const float* scores, int32_t count)
{
    HearList(kind, scores, count, [](float score) { return fmt::format("{:.1f}", score); });
}

void OnStarted()
{
    Hear("started");
}

void OnFinished()
{
    // Makes the next motion report begin at START, which the reading tests count on after a
    // result.
    zeltoopt_motion_service_reset_state();
    Hear("finished");
}

void OnFailed(ExceptionType type, ExceptionCode code, const char* message)
{
    EXPECT_STRNE(message, "");
    Hear(fmt::format("failure {} {}", int(type), int(code)));
}

const MotionServiceCallback kMotion{[](const MotionResult* report) {
    // The state's number picks the name, so the order here must follow that of MotionState; at()
    // throws for a number beyond the four.
    Hear(std::array{"START", "MOVING", "STATIC", "POINT"}.at(size_t(report->state)));
    VisionTest::sLastFrame = report->img;
    // The frame is valid only until this callback returns, so it has to be handed on from here.
    if (report->state == MotionState::POINT)
        zeltoopt_input_image(report->img, VisionTest::sReadsOnPoint);
}};
const RegionServiceCallback kRegion{[](const Region*) { Hear("region"); }};
const ReflectorServiceCallback kReflector{[](int32_t state) { Hear(fmt::format("mirror {}", state)); }};
const NetworkCallback kNetwork{[](const char*) { Hear("request"); },
                               [](const char*, int32_t status) { Hear(fmt::format("status {}", status)); }};
const BookServiceCallback kBook{OnStarted, OnFinished,
                                [](const Book* book) {
                                    Hear(fmt::format("book {} {} {:.2f} {:.2f}", book->bookId, book->pageId,
                                                     book->fingerXInPage, book->fingerYInPage));
                                },
                                OnFailed};
const CardServiceCallback kCards{OnStarted, OnFinished,
                                 [](const CardResult* result) {
                                     // Entries 0 and 4 are the x of two opposite corners, and half
                                     // their sum is the card's centre: 0.28 and 0.34 give "@0.31".
                                     HearList("cards", result->cards, result->cardSize, [](const Card& card) {
                                         return fmt::format("{}@{:.2f}", card.text,
                                                            (card.coordinates[0] + card.coordinates[4]) / 2);
                                     });
                                 },
                                 OnFailed};
const AnimalMathServiceCallback kMath{OnStarted, OnFinished,
                                      [](const MathResult* result) {
                                          HearList("math", result->cards, result->cardSize,
                                                   [](const MathCard& card) { return std::to_string(int(card.type)); });
                                      },
                                      OnFailed};
const AnimalServiceCallback kAnimal{
    OnStarted, OnFinished,
    [](const PuzzleResult* result) { Hear(fmt::format("puzzle {} {}", result->puzzleState, result->hasCard)); },
    [](const FeedResult* result) {
        HearList("food", result->cards, result->cardSize, [](const FoodCard& card) { return std::string(card.text); });
    },
    OnFailed};
const PaintServiceCallback kPaint{OnStarted,
                                  OnFinished,
                                  [](const PaintDetectResult* result) {
                                      // The uncoloured picture goes in first, so after a paint
                                      // result the last entry of sPictures is the coloured one.
                                      KeepPicture(result->uncolorImageBufferIntPtr, result->uncolorImageSize);
                                      KeepPicture(result->colorImageBufferIntPtr, result->colorImageSize);
                                      // The result gives a corner and a size, Rect takes two
                                      // corners: x 10 and width 30 make the right edge 40.
                                      VisionTest::sPaintRect = {
                                          {result->rectX, result->rectY},
                                          {result->rectX + result->rectWidth, result->rectY + result->rectHeight}};
                                      Hear(fmt::format("paint {} {}", result->bookId, result->pageId));
                                  },
                                  [](const PaintRecolorResult* result) {
                                      KeepPicture(result->colorImageBufferIntPtr, result->colorImageSize);
                                      Hear("recoloured");
                                  },
                                  [](const PaintAtlasResult* result) {
                                      KeepPicture(result->colorImageBufferIntPtr, result->colorImageSize);
                                      Hear("atlas");
                                  },
                                  OnFailed};
const LineServiceCallback kLines{
    OnStarted, OnFinished,
    [](const uint8_t* image, int32_t size, const float* scores, int32_t count, const char*, const char*) {
        KeepPicture(image, size);
        HearScores("lines", scores, count);
    },
    OnFailed};
const ColorServiceCallback kColours{OnStarted, OnFinished,
                                    [](const ColorDetectResult* result) {
                                        KeepPicture(result->imageBuffer, result->imageSize);
                                        HearScores("colours", result->score, result->scoreCounts);
                                    },
                                    OnFailed};

// The corners follow one another around the box, so that the polygon's sides do not cross.
desk::Polygon Box(float left, float top, float right, float bottom)
{
    return {{left, top}, {right, top}, {right, bottom}, {left, bottom}};
}

} // namespace

// GoogleTest builds a new fixture for each test, so a callback that one test replaced is back in
// the next. The static members are not reset: a test that waits for POINT has to set sReadsOnPoint
// itself.
VisionTest::VisionTest()
{
    zeltoopt_motion_service_set_callback(&kMotion);
    zeltoopt_game_range_service_set_callback(&kRegion);
    zeltoopt_reflector_service_set_callback(&kReflector);
    zeltoopt_set_network_callback(&kNetwork);
    zeltoopt_book_service_set_callback(&kBook);
    zeltoopt_card_service_set_callback(&kCards);
    zeltoopt_animal_math_service_set_callback(&kMath);
    zeltoopt_animal_service_set_callback(&kAnimal);
    zeltoopt_paint_service_set_callback(&kPaint);
    zeltoopt_line_service_set_callback(&kLines);
    zeltoopt_color_service_set_callback(&kColours);
    desk::zeltohost_set_table(&table);
}

std::vector<std::string> VisionTest::Run(int frames)
{
    for (int frame = 0; frame < frames; ++frame)
        desk::zeltohost_step(1 / 60.f, true);
    // Leaves an empty list behind, so each call returns only what was heard since the last one,
    // including lines from steps taken outside Run.
    return std::exchange(sHeard, {});
}

std::string VisionTest::Ask(int64_t service)
{
    desk::zeltohost_feed(service, true);
    // 120 frames leave two seconds for the reading. Any further line, such as a motion report or a
    // network status, fails the check and makes the answer empty.
    const std::vector<std::string> heard = Run(120);
    EXPECT_THAT(heard, testing::ElementsAre("started", testing::_, "finished"));
    return heard.size() == 3 ? heard[1] : "";
}

void VisionTest::OpenPage(const char* pageId)
{
    table.Open(std::make_shared<desk::Page>(
        desk::Page{"tale", pageId, {Box(0.1f, 0.3f, 0.9f, 0.9f)}, {Box(0, 0, 0.2f, 0.2f), Box(0.4f, 0, 0.6f, 0.2f)}}));
}
