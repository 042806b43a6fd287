#include "games/animalmath/feed/two_card_prompt.h"

#include "engine/ui/image.h"
#include "games/animalmath/feed/animal_math_feed_conroller.h"
#include "games/animalmath/kit/zoo_sprites.h"

namespace AnimalMath {
namespace {

constexpr float kPromptY = -500, kCardsApart = 180, kCardsJoined = 159;
constexpr std::pair<const char*, float> kPromptCards[] = {{"foodImage", -1}, {"numberImage", 1}};

/// Asks for what is missing.
const char* VoiceFor(const TwoCardPrompt::Pair& pair)
{
    return !pair.first ? "zuri_104" : !pair.second ? "zuri_148" : "zuri_105";
}

} // namespace

COMPONENT(TwoCardPrompt);

void TwoCardPrompt::ShowPlayTwoTips(std::optional<int> food, std::optional<int> number, bool speaks)
{
    const Pair pair{food, number};
    if (mShown == pair)
        return;
    if (speaks)
        Retract();
    mShown = pair;
    Get<Image>("foodImage")->sprite = LoadSprite(food ? "AnimalMath/Cards/food" : "AnimalMath/Cards/no-food");
    Get("foodImage/Food")->SetActive(food.has_value());
    Get<Image>("foodImage/Food")->sprite = FoodSprite(food.value_or(0));
    Get<Image>("numberImage")->sprite =
        LoadSprite(number ? fmt::format("AnimalMath/Cards/numbers?index={}", *number) : "AnimalMath/Cards/no-number");

    Halt();
    object().MakeLast();
    SetActive(true);
    Start(Play(speaks ? VoiceFor(pair) : ""));
}

Routine TwoCardPrompt::Play(std::string voice)
{
    for (const auto& [card, side] : kPromptCards) {
        Get(card)->SetLocalPosition({side * kCardsApart, kPromptY});
        PopIn(Get(card), 0.5f);
    }
    Effect("effcet_foodshow");
    co_await Seconds(1);
    co_await AnimalMathService::LetHandRest(Zelto::kBeforeRequest);
    while (AnimalMathFeedConroller::instance->IsSayingRequest())
        co_await NextFrame();

    if (!voice.empty())
        Voice(voice);
    for (const auto& [card, side] : kPromptCards)
        TweenLocalX(Get(card), side * kCardsJoined, 1).SetLoops(kEndless, Loop::BackAndForth);
}

void TwoCardPrompt::DisShowPlayTwoTips()
{
    Retract();
    mShown.reset();
    Halt();
    TweenScale(Get("foodImage"), 0, 0.5f);
    TweenScale(Get("numberImage"), 0, 0.5f).OnComplete({this, [this] { SetActive(false); }});
}

/// What it asked for has been done, or can't be done any more.
void TwoCardPrompt::Retract()
{
    if (mShown)
        ZooWords::Retract(VoiceFor(*mShown));
}

void TwoCardPrompt::Halt()
{
    StopTasks();
    for (const auto& [card, side] : kPromptCards)
        KillTweens(Get(card));
}

} // namespace AnimalMath
