#include "games/animalmath/feed/animal_math_number_guide.h"

#include "engine/input/input.h"
#include "foundation/log/log.h"
#include "games/animalmath/feed/animal_math_feed_conroller.h"
#include "games/animalmath/kit/speaker_button.h"
#include "games/animalmath/kit/visit.h"

namespace AnimalMath {
namespace {

constexpr int kCherry = 5, kGrass = 9, kPeanut = 11;
const Order kFoodCardsLesson = {{kPeanut, 2}}, kPairLesson = {{kGrass, 3}};
const Order kAdditionLesson = {{kPeanut, 1}, {kCherry, 2}};

constexpr float kSecondsUntilNumberGuide = 5.1f, kSecondsToLook = 0.8f;

constexpr ZooWords::Slide kBoardStep{-2200, 400, 360}, kLookTip{-1570, -423, -463};
constexpr ZooWords::Slide kFoodCardsStep{-2070, 422.5f, 382.5f}, kPairStep = kFoodCardsStep;
constexpr ZooWords::Slide kAdditionStep{-2043, 397, 357};
constexpr ZooWords::Slide kFeedTip{-1556, -533, -573}, kFeedPairTip{-1540, -580, -620};

AnimalMathFeedConroller& Guided()
{
    return *AnimalMathFeedConroller::instance;
}

bool Has(const MathCards& cards, MathCardType type)
{
    return std::ranges::count(cards, type, &MathCard::type) > 0;
}

} // namespace

COMPONENT(AnimalMathNumberGuide);

void AnimalMathNumberGuide::OnCreated()
{
    const GameDataManager& game = GameDataManager::instance;
    if (game.IsPadPhase())
        return object().Destroy();
    StopVoice();
    if (!Visit::IsGuideDue())
        return object().Destroy();

    instance = this;
    mQuestion = game.IsAddition() ? kAdditionLesson : game.TakesCardPairs() ? kPairLesson : kFoodCardsLesson;
    mMissing = mQuestion;
    AnimalMathService::AddOnMathCallback({this, &AnimalMathNumberGuide::OnMath});
    Get<Button>("Step6/ConfirmBtn")->onClick.Add({this, &AnimalMathNumberGuide::OnClickConfirmStep6});
    for (const std::string panel : {"Step5", "Step10"})
        Get<Button>(panel + "/FeedBtn")->onClick.Add({this, [this, panel] { Start(OnClickFeed(panel)); }});
    After(kSecondsUntilNumberGuide, [this] { SetStep(2); });
}

/// The number row of a keyboard stands in for the cards.
void AnimalMathNumberGuide::OnFrame()
{
    constexpr std::pair<int, Key> keyOfStep[] = {{2, Key::Digit1}, {4, Key::Digit2}, {12, Key::Digit2},
                                                 {7, Key::Digit3}, {8, Key::Digit4}, {9, Key::Digit5}};
    for (const auto& [step, key] : keyOfStep)
        if (checkCardboard && curStep == step && Input::WasKeyPressed(key))
            return SetStep(StepAfterCards());
}

void AnimalMathNumberGuide::SetStep(int step)
{
    Log::I("curStep:{}  step:Step{}", curStep ? fmt::format("Step{}", curStep) : "None", step);
    if (std::exchange(curStep, step) == step)
        return;
    checkCardboard = mIsStepDone = false;
    mStep = Start(PlayStep(step));
    if (step == 10 || step == 12) {
        AnimalMathService::SetRecognitionMode(AnimalMathService::RECOGNITION_MODE_MOTION);
        AnimalMathService::Enable();
        AnimalMathService::SetMotionOneshot();
    }
}

Routine AnimalMathNumberGuide::PlayStep(int step)
{
    using Guide = AnimalMathNumberGuide;
    static constexpr std::array steps = {&Guide::PlayStep1, &Guide::PlayStep2,  &Guide::PlayStep3,  &Guide::PlayStep4,
                                         &Guide::PlayStep5, &Guide::PlayStep6,  &Guide::PlayStep7,  &Guide::PlayStep8,
                                         &Guide::PlayStep9, &Guide::PlayStep10, &Guide::PlayStep11, &Guide::PlayStep12};
    Log::I("----NumberGuide:Step{}", step);
    return (this->*At(steps, step - 1))();
}

int AnimalMathNumberGuide::StepAfterCards() const
{
    const GameDataManager& game = GameDataManager::instance;
    if (curStep == 2)
        return game.IsAddition() ? 11 : game.TakesCardPairs() ? 6 : 1;
    return curStep == 12 ? 5 : curStep + 1;
}

void AnimalMathNumberGuide::WaitForCards()
{
    checkCardboard = true;
    AnimalMathService::SetMotionOneshot();
}

void AnimalMathNumberGuide::OnMath(const MathCards& cards)
{
    mIsStepDone |= AreCardsOfStep(cards);
    if (!checkCardboard) // Until the sentence is over; a quick child may have taken the cards away again by then.
        return;
    const bool isNew = mJudged.IsAnswer(Remembered(cards), false);
    if (mIsStepDone) {
        StopVoice(); // Or a repeated sentence would keep the next one from being said.
        return SetStep(curStep == 7 && Has(cards, MathCardType::THREE) ? 9 : StepAfterCards());
    }
    if (curStep == 4 || curStep == 12)
        Guided().ShowTypesThingsPlate(FoodsOnBoard(cards));
    else if (curStep == 9)
        Guided().ShowTypesThingsPlate(ReadCardPair(cards, mQuestion.front()).plate);

    if (isNew) // The child has laid something else.
        Speak(mPanel);
}

bool AnimalMathNumberGuide::AreCardsOfStep(const MathCards& cards)
{
    using enum MathCardType;
    const std::vector<int> foods = FoodsOnBoard(cards);
    switch (curStep) {
    case 2: return true;
    case 7: return Has(cards, GRASS);
    case 8: return Has(cards, THREE);
    case 9:
        return std::ranges::any_of(cards, [&](const MathCard& grass) {
            return grass.type == GRASS && std::ranges::any_of(cards, [&](const MathCard& number) {
                       return number.type == THREE && AnimalMathSDKUtils::isConnect(grass.position, number.position);
                   });
        });
    case 4:
    case 12:
        std::erase_if(mMissing,
                      [&](const Portion& portion) { return std::ranges::count(foods, portion.food) == portion.count; });
        return mMissing.empty();
    default: return false;
    }
}

std::vector<int> AnimalMathNumberGuide::FoodsOfQuestion() const
{
    std::vector<int> foods;
    for (const Portion& portion : mQuestion)
        foods.insert(foods.end(), portion.count, portion.food);
    return foods;
}

void AnimalMathNumberGuide::Speak(std::string_view panel)
{
    mPanel = panel;
    Get(panel)->FindInTree<SpeakerButton>()->Press();
}

void AnimalMathNumberGuide::SkipStep(int step)
{
    if (curStep != step)
        return;
    mStep.Stop();
    StopVoice();
    SetStep(step + 1);
}

// clang-format off
Routine AnimalMathNumberGuide::PlayStep2()
{
    AnimalMathService::Enable();  WaitForCards();                                       co_await Seconds(kSecondsToLook);
    if (curStep != 2) // The board lies there, and needs no asking for.
        co_return;
    checkCardboard = false;
    SlideIn(Get("Step2"), kBoardStep);                                                  co_await Seconds(1.1);
    Speak("Step2");                                                                     co_await Seconds(2.9);
    AnimalMathService::Enable();  WaitForCards();
}

Routine AnimalMathNumberGuide::BringPlate()
{
    Guided().ShowThingsPlate();  Guided().PlayPlateShakeAni();                          co_await Seconds(0.5);
    SlideAway(Get("Step2"), kBoardStep);                                                co_await Seconds(0.6);
}

Routine AnimalMathNumberGuide::PointAtQuestion(std::string panel)
{
    const Ref<Object> spotlight = Get(panel + "/Tip2");

    Voice("zuri_121");  Show(Get(panel));  Guided().HighLightShow();                    co_await Seconds(2);
    for (const Ref<Graphic>& shade : spotlight->AllInTree<Graphic>())
        FadeAway(shade, 0.3f);
    Guided().HighLightHide();
        SlideIn(Get(panel + "/TextTip"), kLookTip);                                     co_await Seconds(1.1);
    Speak(panel);
}

// Food cards.

Routine AnimalMathNumberGuide::PlayStep1()
{
    co_await BringPlate();                                                              co_await Seconds(0.5);
    Guided().ShowNumberGuideFood(mQuestion.front());                                    co_await Seconds(0.8);
    SetStep(3);
}

Routine AnimalMathNumberGuide::PlayStep3()
{
    co_await PointAtQuestion("Step3");                                                  co_await Seconds(3);
    SetStep(4);
}

Routine AnimalMathNumberGuide::PlayStep4()
{
    SlideAway(Get("Step3/TextTip"), kLookTip, Get("Step3"));                            co_await Seconds(0.9);
    SlideIn(Get("Setp4"), kFoodCardsStep);                                              co_await Seconds(1.1);
    Demonstrate({{Get("Setp4/card1"), {-40, 14}}, {Get("Setp4/card2"), {92, -191}}});
        Speak("Setp4");                                                                 co_await Seconds(3);
    WaitForCards();
}

Routine AnimalMathNumberGuide::PlayStep5()
{
    const bool isAddition = GameDataManager::instance.IsAddition();

    Guided().ShowTypesThingsPlate(FoodsOfQuestion());
        Voice(isAddition ? "zuri_145" : "zuri_113");       co_await Seconds(1);
    SlideAway(Get(isAddition ? "Step12" : "Setp4"),
              isAddition ? kAdditionStep : kFoodCardsStep);                             co_await Seconds(0.6);
                                                                                        co_await Seconds(1.5);
    Show(Get("Step5"));  PopIn(Get("Step5/FeedBtn"), 0.5f);                             co_await Seconds(1);
    Show(Get("Mask"));  SlideIn(Get("Step5/TextTip"), kFeedTip);                        co_await Seconds(1.1);
    Speak("Step5");  Show(Get("Step5/FeedBtn/ClickAnimation"));
}

// A pair.

Routine AnimalMathNumberGuide::PlayStep6()
{
    co_await BringPlate();                                                              co_await Seconds(0.5);
    Guided().ShowNumberGuideFood(mQuestion.front());                                    co_await Seconds(0.8);
    co_await PointAtQuestion("Step6");
    PopIn(Get("Step6/ConfirmBtn"), 0.3f);                                               co_await Seconds(3);
    SetStep(7);
}

Routine AnimalMathNumberGuide::PlayStep7()
{
    Hide(Get("Step6/ConfirmBtn"));
        SlideAway(Get("Step6/TextTip"), kLookTip, Get("Step6"));                        co_await Seconds(0.9);
    SlideIn(Get("Setp7"), kPairStep);                                                   co_await Seconds(1.1);
    Demonstrate({{Get("Setp7/Card1"), {-59, 16}}});  Speak("Setp7");                    co_await Seconds(2.9);
    WaitForCards();
}

Routine AnimalMathNumberGuide::PlayStep8()
{
    Hide(Get("Setp7"));  Show(Get("Setp8"));
        Demonstrate({{Get("Setp8/Card2"), {140, 16}}});  Speak("Setp8");                co_await Seconds(4.1);
    WaitForCards();
}

Routine AnimalMathNumberGuide::PlayStep9()
{
    Hide(Get("Setp7"), Get("Setp8"));  Show(Get("Setp9"));
        Demonstrate({{Get("Setp9/Card2"), {100, 16}}});  Speak("Setp9");                co_await Seconds(4.5);
    WaitForCards();
}

Routine AnimalMathNumberGuide::PlayStep10()
{
    SlideAway(Get("Setp9"), kPairStep);                                                 co_await Seconds(0.3);
    Guided().ShowTypesThingsPlate(FoodsOfQuestion());  Voice("zuri_119");               co_await Seconds(2.7);
    Show(Get("Step10"));  PopIn(Get("Step10/FeedBtn"), 0.5f);                           co_await Seconds(1);
    Show(Get("Mask"));  SlideIn(Get("Step10/TextTip"), kFeedPairTip);                   co_await Seconds(1.1);
    Speak("Step10");  Show(Get("Step10/FeedBtn/ClickAnimation"));
}

// An addition.

Routine AnimalMathNumberGuide::PlayStep11()
{
    co_await BringPlate();
    Guided().LoadPlusGuideQuestion(mQuestion, Guided().object());                       co_await Seconds(1.3);
    co_await PointAtQuestion("Step11");                                                 co_await Seconds(3.5);
    SetStep(12);
}

Routine AnimalMathNumberGuide::PlayStep12()
{
    SlideAway(Get("Step11/TextTip"), kLookTip, Get("Step11"));                          co_await Seconds(0.9);
    SlideIn(Get("Step12"), kAdditionStep);                                              co_await Seconds(1.1);
    Demonstrate({{Get("Step12/Card1"), {-100, -58}}, {Get("Step12/Card2"), {126, 51}},
                 {Get("Step12/Card3"), {126, -181}}}, 0.4f);  Speak("Step12");          co_await Seconds(4.7);
    WaitForCards();
}

Routine AnimalMathNumberGuide::OnClickFeed(std::string panel)
{
    if (std::exchange(isFeed, true))
        co_return;
    mStep.Stop(); // Or a quick child would get the dimming and the tip after the press.

    Show(Get("TMask"));  Click();  Swell(Get(panel + "/FeedBtn"));                      co_await Seconds(0.6);
    Hide(Get(panel + "/FeedBtn"), Get("Mask"));
    if (panel == "Step5") {
        SlideAway(Get("Step5/TextTip"), kFeedTip);                                      co_await Seconds(0.6);
    }
    Hide(Get(panel));
    Guided().Start(Guided().ClickFeedNumberGuide());
}
// clang-format on

} // namespace AnimalMath
