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

/// By field.
constexpr int kAskingSteps[] = {5, 6, 10};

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
    if (mLesson.HasFinished())
        object().FindInTree<SpeakerButton>()->Answer();
    else if (!mLesson.IsRunning()) // The board was taken away before the panel had spoken.
        PlayStep();
}

std::optional<MachineGuide::Field> MachineGuide::AskedField() const
{
    const auto asking = std::ranges::find(kAskingSteps, curGuideStep);
    return asking == std::end(kAskingSteps) ? std::nullopt : std::optional(Field(asking - kAskingSteps));
}

/// Who has done what a step asks for needn't hear it out.
void MachineGuide::OnFrame()
{
    if (const std::optional<Field> field = AskedField(); field && Robot().IsRight(*field)) {
        StopVoice();
        SetGuideStep(curGuideStep + 1);
    }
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
    mLesson.Stop();
    mLesson = Start((this->*At(steps, curGuideStep - kFirstStep))());
}

// clang-format off
Routine MachineGuide::TakePanelAway()
{
    if (mPanel.empty())
        co_return;
    Hide(Get("Mask"), Get("BlackMask"));
    SlideAway(Get(mPanel + "/Bg"), mSlide, Get(mPanel));                                co_await Seconds(0.6);
}

Routine MachineGuide::Present(std::string step, Slide slide, std::string dimming)
{
    co_await TakePanelAway();
    mPanel = step;  mSlide = slide;
    if (!dimming.empty())
        Show(Get(dimming));
    Show(Get(step));  SlideIn(Get(step + "/Bg"), slide);
    co_await AnimalMathService::LookAgain(1.1f);
}

Routine MachineGuide::ExplainSilhouettes()
{
                                                                                        co_await Seconds(2.5);
    Robot().SetRobotUpLight(true);
    co_await Present("Step4_1", kMachineTip);
    co_await Say("Step4_1");                                                            co_await Seconds(2.8);
    Voice(SpeakerOf("Step4_4")->voice);                                                 co_await Seconds(0.3);
    Robot().SetRobotUpLight(false);
    co_await Present("Step4_4", kMachineTip);
    Robot().SetFoodShadowLight(true);  SpeakerOf("Step4_4")->Talk();                    co_await Seconds(4.3);
    Robot().SetFoodShadowLight(false);
    SetGuideStep(5);
}

Routine MachineGuide::LayLeft()
{
    co_await Present("Step5", kAddendCard, "Mask");
    Demonstrate({{Get(MachineLesson::OfVisit().hasNumberCards ? "Step5/Bg/Number" : "Step5/Bg/Dot"), {-15, 52}}});
    co_await Say("Step5");
}

Routine MachineGuide::LayRight()
{
    co_await Present("Step6", kAddendCard, "Mask");
    if (MachineLesson::OfVisit().hasNumberCards)
        Demonstrate({{Get("Step6/Bg/Number3"), {77, 49}}});
    else
        Demonstrate({{Get("Step6/Bg/Number1"), {109, 178}}, {Get("Step6/Bg/Number2"), {109, -60}}});
    co_await Say("Step6");
}

Routine MachineGuide::ExplainSpout()
{
    Robot().SetRobotDownLight(true);
    co_await Present("Step7", kSpoutTip);
    co_await Say("Step7");                                                              co_await Seconds(2.8);
    Robot().SetRobotDownLight(false);
    SetGuideStep(8);
}

Routine MachineGuide::ExplainPlates()
{
    const std::array plates = {Get("Step8/Bg/Plate1"), Get("Step8/Bg/Plate2"), Get("Step8/Bg/Plate3")};

    for (const Ref<Object>& plate : plates)
        plate->SetScale(0);
    co_await Present("Step8", kPlatesCard, "BlackMask");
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
    co_await Present("Step9", kSumTip, "Mask");
    co_await Say("Step9");                                                              co_await Seconds(4);
    SetGuideStep(10);
}

Routine MachineGuide::LaySum()
{
    co_await Present("Step10", kSumCard, "Mask");
    Demonstrate({{Get("Step10/Bg/Number3"), {0, -77}}});
    co_await Say("Step10");
}

Routine MachineGuide::OfferButton()
{
    const Ref<Object> hand = Get("Step11/Button/ClickAnimation");

    Hide(Get("Step11/Bg"), hand);
    co_await TakePanelAway();
    Show(Get("Step11"));                                                                co_await Seconds(1.5);
    mPanel.clear();  Show(hand);
    co_await Present("Step11", kButtonTip, "BlackMask");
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

    isFeed = false;
    SetGuideStep(5);
}
// clang-format on

} // namespace AnimalMath
