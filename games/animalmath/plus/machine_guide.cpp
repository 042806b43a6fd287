#include "games/animalmath/plus/machine_guide.h"

#include "games/animalmath/kit/zoo_sprites.h"
#include "games/animalmath/plus/animal_math_entity_plus_service.h"

namespace AnimalMath {
namespace {

constexpr ZooWords::Slide kMachineTip{-1570, -423, -472}, kAddendCard{-1817, -415, -455};
constexpr ZooWords::Slide kSpoutTip{-1533, 40, 0}, kPlatesCard{-2100, 40, 0}, kSumTip{-1534, -324, -364};
constexpr ZooWords::Slide kSumCard{-2000, 383.5f, 343.5f}, kButtonTip{-1562, -563, -603, 0.4f, 0.2f};
constexpr Vec2 kUnderFoods[] = {{-230, -155}, {0, -155}, {230, -155}};

constexpr const char* kCountingCards[] = {"Step5/Bg/Dot", "Step6/Bg/Board/Dot", "Step6/Bg/Number1", "Step6/Bg/Number2",
                                          "Step10/Bg/Board/Dots"};
constexpr const char* kNumberCards[] = {"Step5/Bg/Number", "Step6/Bg/Board/Number", "Step6/Bg/Number3",
                                        "Step10/Bg/Board/Numbers"};

AnimalMathEntityPlusController& Robot()
{
    return *AnimalMathEntityPlusController::instance;
}

} // namespace

COMPONENT(MachineGuide);

void MachineGuide::OnCreated()
{
    if (!Robot().isRunGuide)
        return object().Destroy();
    instance = this;
    // The search for the board may have left it looping, and an open field would fill anew each second.
    AnimalMathService::SetRecognitionMode(AnimalMathService::RECOGNITION_MODE_MOTION);
    AnimalMathService::Enable();

    const MachineLesson& lesson = MachineLesson::OfVisit();
    lesson.silhouettes.WriteOn(Get("Step4_4"));
    lesson.left.WriteOn(Get("Step5"));
    lesson.right.WriteOn(Get("Step6"));
    lesson.feed.WriteOn(Get("Step11"));
    for (const char* card : kCountingCards)
        Get(card)->SetActive(!lesson.hasNumberCards);
    for (const char* card : kNumberCards)
        Get(card)->SetActive(lesson.hasNumberCards);
    for (int piece = 1; piece <= 3; ++piece)
        Get<Image>(fmt::format("Step8/Bg/Food{}", piece))->sprite = FoodSprite(lesson.order[piece > 1].food);

    for (const auto& [step, field] : {std::pair(5, Field::Left), {6, Field::Right}, {10, Field::Sum}}) {
        const Ref<SpeakerButton> speaker = SpeakerOf(fmt::format("Step{}", step));
        speaker->sentenceForTable = [this, step, field, speaker] {
            return curGuideStep != step ? ""
                                        : AnimalMathEntityPlusService::instance->SentenceForTable(field, speaker->voice,
                                                                                                  speaker->HasAsked());
        };
    }
    Get<Button>("Step11/Button")->onClick.Add({this, [this] { Start(OnClickFeed()); }});
}

void MachineGuide::Present(const std::string& step, const Slide& slide)
{
    Show(Get(step));
    SlideIn(Get(step + "/Bg"), slide);
}

void MachineGuide::Dismiss(const std::string& step, const Slide& slide)
{
    SlideAway(Get(step + "/Bg"), slide, Get(step));
}

Ref<SpeakerButton> MachineGuide::SpeakerOf(std::string_view step) const
{
    return Get(step)->FindInTree<SpeakerButton>(Hidden::Include);
}

Routine MachineGuide::Say(std::string step) const
{
    co_await Silence();
    SpeakerOf(step)->Begin();
}

void MachineGuide::RepeatStep()
{
    if (const Ref<SpeakerButton> speaker = object().FindInTree<SpeakerButton>())
        speaker->Answer();
    else if (!mLesson.IsRunning() && Robot().GuidedField()) // The board was taken away before the panel had come.
        PlayStep();
}

void MachineGuide::Open(Field field)
{
    Robot().Unlock(field);
    AnimalMathService::SetMotionOneshot();
}

Routine MachineGuide::AskFor(Field field, std::string step)
{
    co_await Say(step);
    co_await Silence();
    Open(field);
}

void MachineGuide::SetGuideStep(int step)
{
    if (std::exchange(curGuideStep, step) != step)
        PlayStep();
}

void MachineGuide::PlayStep()
{
    using Guide = MachineGuide;
    static constexpr int kFirstStep = 4;
    static constexpr std::array steps = {
        &Guide::ExplainSilhouettes, &Guide::LayLeft,    &Guide::LayRight, &Guide::ExplainSpout,
        &Guide::ExplainPlates,      &Guide::ExplainSum, &Guide::LaySum,   &Guide::OfferButton};
    mLesson.Stop(); // Or the last step, still asking for its cards, would open its field once more.
    if (curGuideStep >= kFirstStep && curGuideStep < kFirstStep + std::ssize(steps))
        mLesson = Start((this->*steps[curGuideStep - kFirstStep])());
}

Routine MachineGuide::TakeEarlyCards(Field field)
{
    if (!AnimalMathEntityPlusService::instance->IsLaid(field))
        co_return;
    Open(field);
    while (AnimalMathEntityPlusService::instance->IsLaid(field))
        co_await NextFrame();
}

// clang-format off
Routine MachineGuide::ExplainSilhouettes()
{
                                                                                        co_await Seconds(2.5);
    Robot().SetRobotUpLight(true);  Present("Step4_1", kMachineTip);                    co_await Seconds(1.1);
    co_await Say("Step4_1");                                                            co_await Seconds(2.8);
    Voice(SpeakerOf("Step4_4")->voice);                                                 co_await Seconds(0.3);
    Dismiss("Step4_1", kMachineTip);                                                    co_await Seconds(0.6);
    Robot().SetRobotUpLight(false);  Present("Step4_4", kMachineTip);                   co_await Seconds(1.1);
    Robot().SetFoodShadowLight(true);  SpeakerOf("Step4_4")->Talk();                    co_await Seconds(4.3);
    SetGuideStep(5);
}

Routine MachineGuide::LayLeft()
{
    const Ref<Object> card = Get(MachineLesson::OfVisit().hasNumberCards ? "Step5/Bg/Number" : "Step5/Bg/Dot");

    Robot().SetFoodShadowLight(false);  Dismiss("Step4_4", kMachineTip);                co_await Seconds(0.6);
    co_await TakeEarlyCards(Field::Left);
    Show(Get("Mask"));  Present("Step5", kAddendCard);  co_await Say("Step5");          co_await Seconds(1.1);
    Demonstrate({{card, {-15, 52}}});                                                   co_await Silence();
    Open(Field::Left);
}

Routine MachineGuide::LayRight()
{
                                                                                        co_await Seconds(1);
    Hide(Get("Mask"));  Dismiss("Step5", kAddendCard);                                  co_await Seconds(1.1);
    co_await TakeEarlyCards(Field::Right);
    Show(Get("Mask"));  Present("Step6", kAddendCard);                                  co_await Seconds(1.1);
    if (MachineLesson::OfVisit().hasNumberCards)
        Demonstrate({{Get("Step6/Bg/Number3"), {77, 49}}});
    else
        Demonstrate({{Get("Step6/Bg/Number1"), {109, 178}}, {Get("Step6/Bg/Number2"), {109, -60}}});
    co_await AskFor(Field::Right, "Step6");
}

Routine MachineGuide::ExplainSpout()
{
                                                                                        co_await Seconds(1);
    Hide(Get("Mask"));  Dismiss("Step6", kAddendCard);                                  co_await Seconds(1.1);
    Present("Step7", kSpoutTip);  Robot().SetRobotDownLight(true);                      co_await Seconds(1.1);
    co_await Say("Step7");                                                              co_await Seconds(2.8);
    SetGuideStep(8);
}

Routine MachineGuide::ExplainPlates()
{
    const std::array plates = {Get("Step8/Bg/Plate1"), Get("Step8/Bg/Plate2"), Get("Step8/Bg/Plate3")};

    Robot().SetRobotDownLight(false);  Dismiss("Step7", kSpoutTip);                     co_await Seconds(0.6);
    Present("Step8", kPlatesCard);  Show(Get("BlackMask"));
    for (const Ref<Object>& plate : plates)
        plate->SetScale(0);
                                                                                        co_await Seconds(1.1);
    const Sequence serving;
    for (const Ref<Object>& plate : plates)
        serving.Append(TweenScale(plate, 1, 0.5f));
    for (size_t i = 0; i < plates.size(); ++i)
        serving.Append(TweenLocalPosition(plates[i], kUnderFoods[i], 0.5f));
    co_await Say("Step8");                                                              co_await Seconds(3.8);
    SetGuideStep(9);
}

Routine MachineGuide::ExplainSum()
{
    Dismiss("Step8", kPlatesCard);  Hide(Get("BlackMask"));  Show(Get("Mask"));         co_await Seconds(0.6);
    Present("Step9", kSumTip);                                                          co_await Seconds(1.1);
    co_await Say("Step9");                                                              co_await Seconds(4);
    SetGuideStep(10);
}

Routine MachineGuide::LaySum()
{
    Dismiss("Step9", kSumTip);                                                          co_await Seconds(0.6);
    co_await TakeEarlyCards(Field::Sum);
    Present("Step10", kSumCard);                                                        co_await Seconds(1.1);
    Demonstrate({{Get("Step10/Bg/Number3"), {0, -77}}});
    co_await AskFor(Field::Sum, "Step10");
}

Routine MachineGuide::OfferButton()
{
    const Ref<Object> hand = Get("Step11/Button/ClickAnimation");

                                                                                        co_await Seconds(1);
    Dismiss("Step10", kSumCard);  Hide(Get("Mask"));                                    co_await Seconds(0.6);
    Show(Get("Step11"));  Hide(Get("Step11/Bg"), hand);                                 co_await Seconds(1.5);
    Present("Step11", kButtonTip);  Show(Get("BlackMask"), hand);                       co_await Seconds(0.6);
    co_await Say("Step11");
}

Routine MachineGuide::OnClickFeed()
{
    if (std::exchange(isFeed, true))
        co_return;
    mLesson.Stop();                                                                     co_await Seconds(0.1);
    const bool isRight = Robot().CheckBtnOnClick();  Swell(Get("Step11/Button"));       co_await Seconds(0.6);
    if (isRight)
        co_return object().Destroy();

    Hide(Get("BlackMask"), Get("Step11"));
    isFeed = false;
    SetGuideStep(5);
}
// clang-format on

} // namespace AnimalMath
