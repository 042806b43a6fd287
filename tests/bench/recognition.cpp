// What a flood of recognition results costs the main thread. Each comes as a whole detection, so the pause messages,
// analytics events and log lines that go with it are counted too, down to the desk host's log file.

#include <thread>

#include "desktop/host/desk_host.h"
#include "engine/storage/folders.h"
#include "engine/time/frame.h"
#include "foundation/app/host_values.h"
#include "foundation/host/message_bridge.h"
#include "foundation/threads/multi_thread_manager.h"
#include "recognition/analysis/performance_analyser.h"
#include "recognition/services/animal_math_service.h"
#include "recognition/services/book_service.h"
#include "recognition/services/card_service.h"
#include "tests/bench/bench.h"
#include "tests/support/scripted_library.h"
#include "tests/support/temporary_folders.h"

namespace Zelto {
namespace {

constexpr int kResultsASecond = 1000, kRecognitionFrames = 600;

int sResultsHeard = 0;

template <class Table, class Result>
void Detect(const Table& table, void (*Table::*onResult)(const Result*), const Result& result)
{
    table.onDetectStarted();
    (table.*onResult)(&result);
    table.onDetectFinished();
}

void DetectPageOrCards(int number)
{
    static const Native::Card kCards[] = {{{}, "c"}, {{}, "a"}, {{}, "t"}};
    if (number % 2)
        Detect(ScriptedLibrary::Book(), &Native::BookServiceCallback::onDetectResult, {1, "tale", "3"});
    else
        Detect(ScriptedLibrary::Card(), &Native::CardServiceCallback::onDetectResult, {kCards, std::ssize(kCards)});
}

void DetectMathCards()
{
    static const Native::MathCard kCards[] = {{Native::MathCardType::TWO}, {Native::MathCardType::EGG}};
    Detect(ScriptedLibrary::Math(), &Native::AnimalMathServiceCallback::onMathResult, {kCards, std::ssize(kCards)});
}

void RunRecognition(const bench::Arguments&)
{
    const TemporaryFolders folders;
    desk::DeskHost host(DataFolder());
    Varnoki::SetHost(&host);
    const FrameWork dispatcher{Phase::Steps, [] { MultiThreadManager::GetInstance().Update(); }};
    ScriptedLibrary::Install();
    HostValues::sApp = Object::Make("App")->Add<Component>(); // It watches the camera.
    PerformanceAnalyser::StartMonitors();
    AiCore::Init();
    MessageBridge::SendMessage(MessageSchemas::APP_EVENT_INIT);
    BookService::AddOnBookCallback([](const auto&) { ++sResultsHeard; });
    CardService::AddOnCardCallback([](const auto&) { ++sResultsHeard; });
    AnimalMathService::AddOnMathCallback([](const auto&) { ++sResultsHeard; });
    AnimalMathService::Enable();
    RunFrame();

    const int frames = bench::Amount(kRecognitionFrames);
    int reported = 0;
    double spent = 0;
    for (int frame = 0; frame < frames; ++frame) {
        // The last result of a frame is one that is held back until the motion report of the next.
        std::thread([&] {
            ScriptedLibrary::ReportMotion(MotionState::STATIC);
            while (++reported < (frame + 1) * kResultsASecond * kSteppedFrameSeconds)
                DetectPageOrCards(reported);
            DetectMathCards();
        }).join();

        const double start = bench::ThreadMilliseconds();
        RunFrame();
        spent += bench::ThreadMilliseconds() - start;
        if (sResultsHeard != reported - 1)
            Fail("In frame {} the game has had {} results of {}", frame, sResultsHeard, reported - 1);
    }
    bench::Report("recognition_ms", spent / frames, "ms");
    Varnoki::SetHost(nullptr);
}

const bench::Benchmark kRecognition("recognition", RunRecognition);

} // namespace
} // namespace Zelto
