#include "recognition/services/animal_math_service.h"

#include <mutex>

#include "engine/storage/files.h"
#include "engine/storage/folders.h"
#include "engine/time/answers.h"
#include "foundation/log/log.h"

namespace Zelto {
namespace {

constexpr char kBackboardsInPackage[] = "/AnimalMath/Backboards/";
constexpr char kBackboardsInCache[] = "/animal_math/";

constexpr auto kLastCardType = Native::MathCardType(
    std::ranges::count_if(kEnumNames<Native::MathCardType>, std::not_fn(&std::string_view::empty)) - 1);
static_assert(int(Native::MathCardType::ZERO) == 23,
              "The library numbers the cards, so a new one comes after the last.");

struct MathReading
{
    uint64_t number; ///< Counts the results in the order of their coming.
    std::vector<AnimalMathService::MathCard> cards;
};

// Of the main thread.
uint64_t sLastMathReading = 0, sLastDeliveredMathReading = 0;

/// The main thread puts a result here; the next motion report, on a thread of the library, takes it out.
std::optional<MathReading> ExchangePendingCardResult(std::optional<MathReading> next)
{
    // Never destroyed: a report may still come while the process ends.
    static auto& sPendingCardResult = *new std::optional<MathReading>;
    static std::mutex lock;
    const std::lock_guard guard(lock);
    return std::exchange(sPendingCardResult, std::move(next));
}

std::string LibraryIdOf(AnimalMathService::MathBackboard board)
{
    return std::to_string(int(board) + 1);
}

/// The library needs a plain file, which package data need not be.
void InitBackboard(AnimalMathService::MathBackboard board, const std::string& file)
{
    const auto bytes = std::make_shared<std::string>();
    const auto read = [bytes, path = PackageFolder() + kBackboardsInPackage + file] {
        *bytes = TryReadFile(path).value_or("");
    };
    RunOnWorker(read, Unowned([bytes, board, path = CacheFolder() + kBackboardsInCache + file] {
                    WriteFile(path, *bytes);
                    ZeltoLibBridge::zeltoopt_animal_math_service_init_backboard(LibraryIdOf(board), path);
                }));
}

} // namespace

AnimalMathService::AnimalMathService()
{
    RepeatFailedLooks();
    ZeltoLibBridge::zeltoopt_animal_math_service_set_callback(MarshalHelper::ConvertObjToPtr(
        Native::AnimalMathServiceCallback{OnDetectStarted, OnDetectFinished, OnMath, OnException}));
    InitBackboard(MathBackboard::NUMBER, "backboard_number.png");
    InitBackboard(MathBackboard::PLUS, "backboard_plus.png");
    SetBackboard(MathBackboard::NUMBER);
    SetCardDetectionType(MathCardDetectionType::OFFLINE);
}

void AnimalMathService::SetRecognitionMode(int mode)
{
    if (mode == RECOGNITION_MODE_MOTION && sLoop.IsEnabled() && sRecognitionMode == RECOGNITION_MODE_LOOP)
        AiCore::SetMode(kMode);
    sRecognitionMode = mode;
    ExchangePendingCardResult({});
}

void AnimalMathService::SetBackboard(MathBackboard board)
{
    ZeltoLibBridge::zeltoopt_animal_math_service_set_backboard(LibraryIdOf(board));
}

void AnimalMathService::SetCardDetectionType(MathCardDetectionType type)
{
    ZeltoLibBridge::zeltoopt_animal_math_service_set_card_detection_type(type);
}

void AnimalMathService::SampleImage()
{
    ZeltoLibBridge::zeltoopt_animal_math_service_sample_image();
}

void AnimalMathService::ConfigMotionService()
{
    TakeOverDetector(MotionDetectionType::HOMOGRAPHY, OnMotion, /*sensitivity*/ 0, /*usesModel*/ false);
}

void AnimalMathService::OnMath(const Native::MathResult* record)
{
    using namespace MarshalHelper;
    TakeResult("math result", [&] {
        const Native::MathResult& result = RecordAt(record);
        std::vector<MathCard> cards;
        for (const Native::MathCard& card : ListAt(result.cards, result.cardSize)) {
            CheckMember(card.type, MathCardType::BEAF, kLastCardType);
            CheckFinite(card.position);
            cards.push_back({card.type, std::to_array(card.position)});
        }
        AttachToMainThread([cards = std::move(cards)] {
            const uint64_t number = ++sLastMathReading;
            if (IsInMotionMode() && sWaitsForHand)
                ExchangePendingCardResult(MathReading{number, cards});
            else
                Deliver(number, cards);
        });
    });
}

void AnimalMathService::OnMotion(const MotionResult* record)
{
    if (!IsInMotionMode())
        return;
    TakeMotion(record, [](const MotionResult& report) {
        if (auto held = ExchangePendingCardResult({})) {
            if (report.state == MotionState::MOVING)
                Log::W("Pending card result dropped!");
            else
                AttachToMainThread([held = std::move(*held)] { Deliver(held.number, held.cards); });
        }
        AttachToMainThread([state = report.state] { sLogPrinter.Print(state); });
    });
}

void AnimalMathService::Deliver(uint64_t number, const std::vector<MathCard>& cards)
{
    // A result that was released just before a change to loop mode may have been overtaken on its way here.
    if (number < sLastDeliveredMathReading)
        return;
    sLastDeliveredMathReading = number;
    for (const MathCard& card : cards)
        Log::I("AnimalMath Card: {}", MarshalHelper::NameOf(card.type));
    Tell(sOnMathCallback, cards);
}

} // namespace Zelto
