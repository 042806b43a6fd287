/*
 * Holds the recognition services by mode, tells the host which mode to run, and watches whether
 * pictures arrive. SetMode turns a service into a ModeMessage, whose Send records it as the
 * current request. WatchCamera then ticks each second, counting the wait and repeating one-shot
 * requests, until NotePicture resets the wait and clears an answered request. Callers switch
 * recognition off and on by tags, and while a tag is held the watch stands still.
 */
#include "recognition/core/ai_core.h"

#include "foundation/app/host_values.h"
#include "foundation/host/message_bridge.h"
#include "foundation/log/log.h"
#include "foundation/threads/multi_thread_manager.h"
#include "recognition/analysis/service_analyzer.h"
#include "recognition/native/zelto_lib_bridge.h"
#include "recognition/services/animal_math_service.h"
#include "recognition/services/animal_service.h"
#include "recognition/services/book_service.h"
#include "recognition/services/card_service.h"
#include "recognition/services/color_service.h"
#include "recognition/services/line_service.h"
#include "recognition/services/paint_service.h"
#include "recognition/services/reflector_service.h"

namespace Zelto {
namespace {

// In seconds. It serves twice: as the wait after which the camera counts as away, and as the age
// at which a one-shot request may be given up.
constexpr int kLongestWait = 15;
constexpr int kSecondsBetweenRequests = 5; ///< A host without a picture may forget what it was asked for.

} // namespace

void ModeMessage::Send() const
{
    AiCore& core = AiCore::GetInstance();
    // Only a changed request starts the count anew. Sending the same one again keeps its age, so
    // repeated calls cannot put off the giving up.
    if (core.mRequest.mode != mode || core.mRequest.isReset != isReset)
        core.mSecondsSinceRequest = 0;
    core.mRequest = *this;
    MessageBridge::SendMessage(Message(MessageSchemas::AI_RECOGNIZE_MODE, *this));
}

// Lets SetMode treat MODE_NONE like the others. Its -1 is the mode that WatchCamera takes as
// nothing being asked for.
struct AiCore::NoneService : AiService
{
    int64_t GetMode() const override { return -1; }
    bool IsOneshot() const override { return false; }
};

AiCore::AiCore()
{
    MultiThreadManager::GetInstance(); // no thread of the library may be its first user
    mServices[MODE_NONE] = std::make_unique<NoneService>();
    mServices[MODE_REFLECTOR_SERVICE] = std::make_unique<ReflectorService>();
    mServices[MODE_BOOK_SERVICE] = std::make_unique<BookService>();
    mServices[MODE_COLOR_SERVICE] = std::make_unique<ColorService>();
    mServices[MODE_LINE_SERVICE] = std::make_unique<LineService>();
    mServices[MODE_PAINT_SERVICE] = std::make_unique<PaintService>();
    mServices[MODE_CARD_SERVICE] = std::make_unique<CardService>();
    mServices[MODE_ANIMAL_SERVICE] = std::make_unique<AnimalService>();
    mServices[MODE_ANIMAL_MATH_SERVICE] = std::make_unique<AnimalMathService>();
    mServiceAnalyzer = new ServiceAnalyzer;
}

AiCore& AiCore::GetInstance()
{
    static auto& instance = *new AiCore;
    return instance;
}

// To be called once: each call starts another endless WatchCamera, and two of them would count
// every second twice.
void AiCore::Init()
{
    AiCore& core = GetInstance();
    core.mRecognitionEnabled = true;
    core.mServiceAnalyzer->Start();
    HostValues::sApp->Start(WatchCamera());
}

void AiCore::SetMode(int mode)
{
    const auto& services = GetInstance().mServices;
    const auto found = services.find(mode);
    if (found == services.end())
        Fail("There is no recognition mode {}", mode);
    ModeMessage{found->second->GetMode(), found->second->IsOneshot()}.Send();
}

void AiCore::DisableRecognition(const std::string& tag)
{
    AiCore& core = GetInstance();
    // A tag is held once however often it is passed, so a single EnableRecognition undoes repeated
    // calls with it.
    if (std::ranges::count(core.mRecognitionDisableTags, tag) == 0)
        core.mRecognitionDisableTags.push_back(tag);
    core.mRecognitionEnabled = false;
    MessageBridge::SendMessage(MessageSchemas::AI_RECOGNIZE_DISABLE);
}

void AiCore::EnableRecognition(const std::string& tag)
{
    AiCore& core = GetInstance();
    // A tag that is not held changes nothing. With "a" and "b" held, giving back "a" only logs
    // "b"; giving back "b" as well sends the enable message.
    if (std::erase(core.mRecognitionDisableTags, tag) == 0)
        return;
    for (const std::string& held : core.mRecognitionDisableTags)
        Log::W("Recognition was disabled by [{}]", held);
    if (core.mRecognitionDisableTags.empty()) {
        core.mRecognitionEnabled = true;
        MessageBridge::SendMessage(MessageSchemas::AI_RECOGNIZE_ENABLE);
    }
}

bool AiCore::IsRecognitionEnabled()
{
    return GetInstance().mRecognitionEnabled;
}

bool AiCore::IsCameraAway()
{
    return GetInstance().mSecondsWithoutPicture >= kLongestWait;
}

void AiCore::NotePicture(int64_t readers)
{
    AiCore& core = GetInstance();
    core.mSecondsWithoutPicture = 0;
    // Any picture ends the wait, but a one-shot request is cleared only by readers of exactly its
    // mode.
    if (core.mRequest.isReset && core.mRequest.mode == readers)
        core.mRequest = {};
}

Routine AiCore::WatchCamera()
{
    AiCore& core = GetInstance();
    for (;;) {
        co_await Seconds(1);
        if (!core.mRecognitionDisableTags.empty())
            continue;
        // It may be back by the time when somebody looks again.
        const bool isDue = core.mRequest.mode != -1;
        // The cap makes recovery quick: from 15, a single second with no mode asked for gives 14,
        // and IsCameraAway is false again.
        core.mSecondsWithoutPicture = std::clamp(core.mSecondsWithoutPicture + (isDue ? 1 : -1), 0, kLongestWait);
        // The second test runs only for one-shot requests, so only they age. It lets through
        // seconds 5, 10, 15 and so on.
        if (!core.mRequest.isReset || ++core.mSecondsSinceRequest % kSecondsBetweenRequests != 0)
            continue;
        const auto isAsked = [&](const auto& service) { return service.second->GetBit() == core.mRequest.mode; };
        const auto asked = std::ranges::find_if(core.mServices, isAsked);
        // At 5 and 10 seconds the request is simply sent again. From 15 on its service is first
        // asked to give up, and the request goes out only if that returns false or no service
        // matches.
        if (core.mSecondsSinceRequest < kLongestWait || asked == core.mServices.end() || !asked->second->GiveUp())
            MessageBridge::SendMessage(Message(MessageSchemas::AI_RECOGNIZE_MODE, core.mRequest));
    }
}

void AiCore::SetEquipmentType(bool isPad)
{
    // Called for its side effect: the constructor sets up the thread manager before the library is
    // used.
    GetInstance();
    ZeltoLibBridge::zeltoopt_set_equipment_type(isPad ? EquipmentType::PAD : EquipmentType::PHONE);
}

} // namespace Zelto
