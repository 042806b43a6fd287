/*
 * Sets up the host, the app object and a listening game for the recognition tests. Listen
 * registers handlers that turn results into trace lines and collect picture paths, while the
 * dispatcher, run in the steps phase of each frame, brings the library's callbacks to the main
 * thread. Results therefore appear only after a frame has run, and tests read them back through
 * Traced or Timed.
 */
#include "tests/recognition/services/recognition_test.h"

#include <thread>

#include "foundation/app/host_values.h"
#include "foundation/threads/multi_thread_manager.h"

namespace Zelto {
namespace {

// Each handler reports through here, so a callback that reaches the game on a foreign thread fails
// the test, whichever service it came from.
template <class... Args>
void Hear(fmt::format_string<Args...> format, Args&&... args)
{
    EXPECT_TRUE(MultiThreadManager::isInMainThread());
    Trace("heard", fmt::format(format, std::forward<Args>(args)...));
}

// The space goes before each item, so an empty list adds nothing: "cards{}" becomes "cards" for no
// cards and "cards 3 7" for two.
template <class List, class Describe>
std::string Listed(const List& list, Describe describe)
{
    std::string text;
    for (const auto& item : list)
        text += fmt::format(" {}", std::invoke(describe, item));
    return text;
}

} // namespace

RecognitionTest::RecognitionTest() : mDispatcher(Phase::Steps, [] { MultiThreadManager::GetInstance().Update(); })
{
    MultiThreadManager::GetInstance();
    Varnoki::SetHost(&host);
    HostValues::sApp = Object::Make("App")->Add<Component>();
    Scene::KeepAcrossLoads(HostValues::sApp->object());
}

RecognitionTest::~RecognitionTest()
{
    // The host is a member of this fixture, so it is withdrawn before it is destroyed.
    Varnoki::SetHost(nullptr);
}

void RecognitionTest::SetUp()
{
    AiCore::Init();
    Listen();
    RunFrame();
    TakeTrace();
}

// Lines that match no beginning are lost as well, because TakeTrace has already emptied the trace.
// To see two kinds of line, ask for both in one call.
RecognitionTest::Lines RecognitionTest::Traced(const Lines& beginnings)
{
    Lines lines = TakeTrace();
    std::erase_if(lines, [&](const std::string& line) {
        return std::ranges::none_of(beginnings, [&](const std::string& start) { return line.starts_with(start); });
    });
    return lines;
}

RecognitionTest::Lines RecognitionTest::Timed(double seconds, const Lines& beginnings)
{
    Lines lines;
    // The trace is read before the first frame and once after each frame, so whatever the caller
    // has just caused is stamped 0, and the lines of the last frame are still collected.
    for (int frame = 0;; ++frame) {
        for (const std::string& line : Traced(beginnings))
            lines.push_back(fmt::format("{} {}", frame, line));
        if (frame >= std::lround(seconds / kSteppedFrameSeconds))
            return lines;
        RunFrame();
    }
}

template <class Service>
void RecognitionTest::ListenToFailures()
{
    Service::AddOnExceptionCallback([](ExceptionType type, ExceptionCode code, const std::string& message) {
        Hear("failure {} {} {}", int(type), int(code), message);
    });
}

void RecognitionTest::Listen()
{
    ListenToFailures<BookService>();
    ListenToFailures<CardService>();
    ListenToFailures<AnimalMathService>();
    ListenToFailures<AnimalService>();
    ListenToFailures<PaintService>();
    ListenToFailures<LineService>();
    ListenToFailures<ColorService>();

    BookService::AddOnBookCallback([](const BookService::Book& book) {
        Hear("book {} {} {:.2f} {:.2f}", book.bookId, book.pageId, book.fingerXInPage, book.fingerYInPage);
    });
    CardService::AddOnCardCallback([](const auto& cards) { Hear("cards{}", Listed(cards, &CardService::Card::text)); });
    AnimalMathService::AddOnMathCallback(
        [](const auto& cards) { Hear("math{}", Listed(cards, [](const auto& card) { return int(card.type); })); });
    AnimalService::AddOnPuzzleCallback([](auto result) { Hear("puzzle {} {}", result.puzzleState, result.hasCard); });
    AnimalService::AddOnFeedCallback(
        [](const auto& cards) { Hear("food{}", Listed(cards, &AnimalService::FoodCard::text)); });
    ReflectorService::AddOnReflectorStateCallback([](int state) { Hear("mirror {}", state); });

    const auto hearPaint = [this](auto bookId, auto pageId, auto img1, auto img2, Rect2f rect) {
        pictures.insert(pictures.end(), {img1, img2});
        Hear("paint {} {} {:.1f} {:.1f} {:.1f} {:.1f}", bookId, pageId, rect.left, rect.top, rect.right, rect.bottom);
    };
    const auto hearPicture = [this](const std::string& path) {
        pictures.push_back(path);
        Hear("picture {}", WithoutMachineFolders(path));
    };
    const auto hearScores = [this](auto bookId, auto pageId, auto path, const std::vector<float>& scores) {
        pictures.push_back(path);
        Hear("scores {} {} {}{}", bookId, pageId, WithoutMachineFolders(path),
             Listed(scores, [](float score) { return fmt::format("{:.1f}", score); }));
    };
    PaintService::AddOnPaintCallback({this, hearPaint});
    PaintService::AddOnPaintRecolorCallback({this, hearPicture});
    PaintService::AddOnPaintAtlasCallback({this, hearPicture});
    LineService::AddOnLineCallback({this, hearScores});
    ColorService::AddOnColorCallback({this, hearScores});
}

// The thread is joined before the frame runs, so callbacks may use the caller's locals by
// reference, and whatever they queued is there for the dispatcher.
void ScriptedRecognition::Report(const std::function<void()>& callbacks)
{
    std::thread(callbacks).join();
    RunFrame();
}

} // namespace Zelto
