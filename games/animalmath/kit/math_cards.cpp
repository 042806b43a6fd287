#include "games/animalmath/kit/math_cards.h"

#include "engine/base/random.h"
#include "foundation/app/host_values.h"
#include "foundation/host/message_bridge.h"
#include "foundation/host/message_schemas.h"
#include "foundation/log/log.h"
#include "games/animalmath/data/game_save.h"

namespace AnimalMath {
namespace {

// Joined cards have their middles less than this apart, also if one lies a bit over the other, or stand in line at the
// distance of their own size.
constexpr double kFarthestJoined = 0.264;
constexpr float kFarthestInCards = 1.4f; ///< They are lower than wide.
constexpr double kMostOutOfLine = 0.1;

constexpr int kSecondsBetweenSamples = 60;
constexpr int kWrongAnswersUntilSampledForSure = 7;

Vec2 MiddleOf(const AnimalMathSDKUtils::Box& box)
{
    return Vec2{box[0] + box[2], box[1] + box[3]} * 0.5f;
}

Vec2 SizeOf(const AnimalMathSDKUtils::Box& box)
{
    return {box[2] - box[0], box[3] - box[1]};
}

} // namespace

std::optional<int> FoodOn(MathCardType type)
{
    const Food* food = std::ranges::find(kFoods, type, &Food::card);
    return food == std::end(kFoods) ? std::nullopt : std::optional(int(food - kFoods));
}

std::optional<int> NumberOn(MathCardType type)
{
    using enum MathCardType;
    if (type >= ONE && type <= NINE)
        return int(type) - int(ONE) + 1;
    return type == TEN ? 10 : type == ZERO ? std::optional(0) : std::nullopt;
}

Zelto::CardMemory::Card Remembered(const MathCard& card)
{
    const auto [left, top, right, bottom] = card.position;
    return {{left, top, right, top, right, bottom, left, bottom}, MarshalHelper::NameOf(card.type)};
}

Zelto::CardMemory::Cards Remembered(const MathCards& cards)
{
    Zelto::CardMemory::Cards remembered;
    for (const MathCard& card : cards)
        remembered.push_back(Remembered(card));
    return remembered;
}

MathCards WithPartnersBeneath(MathCards cards)
{
    using enum MathCardType;
    const MathCards seen = cards;
    const auto isFood = [](const MathCard& card) { return FoodOn(card.type).has_value(); };
    for (const auto& [place, name] : Zelto::CardMemory::Math.Under()) {
        MathCard under{BEAF, {place[0], place[1], place[2], place[5]}};
        while (MarshalHelper::NameOf(under.type) != name)
            under.type = MathCardType(int(under.type) + 1);
        // Else it has been exchanged for the one that lies there.
        if (std::ranges::count(seen, isFood(under), isFood) == 0)
            cards.push_back(under);
    }
    return cards;
}

bool IsOld(const MathCard& card)
{
    return Zelto::CardMemory::Math.IsOld(Remembered(card));
}

MathCards WithoutOldCards(MathCards cards)
{
    std::erase_if(cards, IsOld);
    return cards;
}

bool AnimalMathSDKUtils::isPolynInRect(const Box& position, const Commons::Region& region)
{
    const auto [x, y] = MiddleOf(position);
    return region[0] <= x && x <= region[2] && region[1] <= y && y <= region[3];
}

bool AnimalMathSDKUtils::ReachesInto(const Box& position, const Commons::Region& region)
{
    constexpr double kLeast = 0.25;
    const auto& [left, top, right, bottom] = position;
    return std::min<double>(right, region[2]) - std::max<double>(left, region[0]) > kLeast * (right - left) &&
           std::min<double>(bottom, region[3]) - std::max<double>(top, region[1]) > kLeast * (bottom - top);
}

float AnimalMathSDKUtils::Distance(const Box& a, const Box& b)
{
    const Vec2 way = MiddleOf(b) - MiddleOf(a), size = SizeOf(a);
    return std::max(std::abs(way.x) / size.x, std::abs(way.y) / size.y);
}

bool AnimalMathSDKUtils::isConnect(const Box& a, const Box& b)
{
    const Vec2 way = MiddleOf(b) - MiddleOf(a), sizeA = SizeOf(a), sizeB = SizeOf(b);
    const float distance = Length(way), across = std::abs(way.x), down = std::abs(way.y);
    Log::I("{}||||{}||||{}, {}|||||{}|||{}, {}", distance, across, sizeA.x, sizeB.x, down, sizeA.y, sizeB.y);

    const auto isAbout = [](float length, float size) { return 0.9 * size < length && length < 1.1 * size; };
    return (distance < kFarthestJoined && Distance(a, b) < kFarthestInCards) ||
           (down < kMostOutOfLine && isAbout(across, sizeA.x) && isAbout(across, sizeB.x)) ||
           (across < kMostOutOfLine && isAbout(down, sizeA.y) && isAbout(down, sizeB.y));
}

void PhotoSampler::CollectPic(bool isRight)
{
    const int percent = isRight ? 1 : 1 << wrongCount;
    wrongCount = isRight ? 0 : std::min(wrongCount + 1, kWrongAnswersUntilSampledForSure);

    const std::int64_t now = AnimalMathTools::GetTimeStamp();
    if (RandomInt(1, 101) <= percent && now - lastCollectPicTime >= kSecondsBetweenSamples) {
        AnimalMathService::SampleImage();
        lastCollectPicTime = now;
    }
}

BoardTrouble ReportFailure(ExceptionType type, ExceptionCode code, const std::string& message)
{
    const auto report = [&](const std::string& words, BoardTrouble trouble = BoardTrouble::None) {
        Log::I("The board was not read: {} {} {}", MarshalHelper::NameOf(type), int(code), words);
        return trouble;
    };
    if (type == ExceptionType::TYPE_NETWORK_ERROR)
        return report("网络异常！");
    if (type == ExceptionType::TYPE_SERVER_ERROR)
        return report("服务器异常！");
    if (type != ExceptionType::TYPE_SERVICE_PIPELINE)
        return report("其它异常：" + message);
    if (code == ExceptionCode::SERVICE_PIPELINE_ANIMAL_MATH_NO_BACKBOARD)
        return report("异常：没有放板子！", BoardTrouble::Missing);
    if (code == ExceptionCode::SERVICE_PIPELINE_ANIMAL_MATH_INVALID_BACKBOARD)
        return report("异常：板子放错啦！", BoardTrouble::Wrong);
    if (code == ExceptionCode::SERVICE_PIPELINE_ANIMAL_MATH_BACKBOARD_LEFT_INVISIBLE ||
        code == ExceptionCode::SERVICE_PIPELINE_ANIMAL_MATH_BACKBOARD_RIGHT_INVISIBLE)
        return report("异常：" + message, BoardTrouble::Slipped);
    return report("异常：" + message);
}

void StopMathRecognition()
{
    if (HostValues::DEBUG)
        Varnoki::MessageBridge::SendMessage(MessageSchemas::UNITY_PREVIEW_HIDE);
    AnimalMathService::Disable();
}

} // namespace AnimalMath
