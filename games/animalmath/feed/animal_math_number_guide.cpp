#include "games/animalmath/feed/animal_math_number_guide.h"

#include "engine/input/input.h"
#include "engine/time/clock.h"
#include "foundation/log/log.h"
#include "games/animalmath/feed/animal_math_feed_conroller.h"
#include "games/animalmath/feed/feed_voices.h"
#include "games/animalmath/kit/speaker_button.h"
#include "games/animalmath/kit/visit.h"

namespace AnimalMath {
namespace {

constexpr int kCherry = 5, kGrass = 9, kPeanut = 11;
const Order kFoodCardsLesson = {{kPeanut, 2}}, kPairLesson = {{kGrass, 3}};
const Order kAdditionLesson = {{kPeanut, 1}, {kCherry, 2}};
/// For the addition, once the other food has been right.
constexpr const char *kOnlyPeanut = "add_peanut", *kOnlyCherries = "add_cherries";
/// One for cards that lie there, and one that counts none, for those that have been taken away again.
constexpr const char *kFoodsPraise = "zuri_113", *kPairPraise = "zuri_119", *kAdditionPraise = "zuri_145";
constexpr char kPlainPraise[] = "zuri_149";

constexpr float kSecondsUntilNumberGuide = 5.1f, kSecondsToLook = 0.8f;

constexpr ZooWords::Slide kBoardStep{-2200, 400, 360}, kLookTip{-1570, -423, -463};
constexpr ZooWords::Slide kLesson{-2070, 422.5f, 382.5f}, kAdditionStep{-2043, 397, 357};
constexpr ZooWords::Slide kFeedTip{-1556, -533, -573}, kFeedPairTip{-1540, -580, -620};

AnimalMathFeedConroller& Guided()
{
    return *AnimalMathFeedConroller::instance;
}

/// A board that was asked for is looked for all the time: it is also seen under the hand that lays it.
void ReadIn(int mode)
{
    AnimalMathService::SetRecognitionMode(mode);
    AnimalMathService::Enable();
}

bool Has(const MathCards& cards, MathCardType type)
{
    return std::ranges::count(cards, type, &MathCard::type) > 0;
}

bool IsPairJoined(const MathCards& cards)
{
    return std::ranges::any_of(cards, [&](const MathCard& a) {
        return a.type == MathCardType::GRASS && std::ranges::any_of(cards, [&](const MathCard& b) {
                   return b.type == MathCardType::THREE && AnimalMathSDKUtils::isConnect(a.position, b.position);
               });
    });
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
    for (const char* panel : {"Step2", "Setp4", "Setp7", "Setp8", "Setp9", "Step12"}) {
        const Ref<SpeakerButton> speaker = Get(panel)->FindInTree<SpeakerButton>(Hidden::Include);
        speaker->sentenceForTable = [this, own = speaker->voice] { return SentenceForTable(own); };
    }
    AnimalMathService::AddOnMathCallback({this, &AnimalMathNumberGuide::OnMath});
    Get<Button>("Step6/ConfirmBtn")->onClick.Add({this, &AnimalMathNumberGuide::OnClickConfirmStep6});
    for (const std::string panel : {"Step5", "Step10"})
        Get<Button>(panel + "/FeedBtn")->onClick.Add({this, [this, panel] { Start(OnClickFeed(panel)); }});
    After(kSecondsUntilNumberGuide, [this] { SetStep(2); });
}

void AnimalMathNumberGuide::OnFrame()
{
    if (Clock::TimeScale() == 0) // In a pause cards may be taken away, so that they aren't counted again.
        for (const Name praise : {kFoodsPraise, kPairPraise, kAdditionPraise})
            Retract(praise);
    // The number row of a keyboard stands in for the cards.
    constexpr std::pair<int, Key> keyOfStep[] = {{2, Key::Digit1}, {4, Key::Digit2}, {12, Key::Digit2},
                                                 {7, Key::Digit3}, {8, Key::Digit4}, {9, Key::Digit5}};
    for (const auto& [step, key] : keyOfStep)
        if (checkCardboard && curStep == step && Input::WasKeyPressed(key)) {
            mOnBoard.reset();
            mTrouble = BoardTrouble::None;
            return SetStep(StepAfterCards());
        }
}

void AnimalMathNumberGuide::SetStep(int step)
{
    Log::I("curStep:{}  step:Step{}", curStep ? fmt::format("Step{}", curStep) : "None", step);
    if (std::exchange(curStep, step) == step)
        return;
    checkCardboard = false;
    AcceptCards();
    if (const int next = StepForTable(); step != 2 && next != step) // What lies there needs no asking for.
        return SetStep(next);
    mStep = Start(PlayStep(step));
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

int AnimalMathNumberGuide::StepForTable() const
{
    if (curStep == 2)
        return mOnBoard ? StepAfterCards() : 2;
    if (mAccepted.size() == mQuestion.size() && (AsksForFoods() || AsksForPair()))
        return AsksForPair() ? 10 : 5;
    if (!AsksForPair() || !mOnBoard)
        return curStep;
    // Only what lies there can be joined.
    const bool hasFood = Has(*mOnBoard, MathCardType::GRASS), hasNumber = Has(*mOnBoard, MathCardType::THREE);
    return !hasFood ? 7 : !hasNumber ? 8 : 9;
}

void AnimalMathNumberGuide::OnMath(const MathCards& seen)
{
    const MathCards cards = GameDataManager::instance.TakesCardPairs() ? WithPartnersBeneath(seen) : seen;
    if (isFeed) // They may be laid for the next meal.
        return mJudged.Notice(Remembered(cards));
    mOnBoard = cards;
    mTrouble = BoardTrouble::None;
    AcceptCards();
    const bool hadTrouble = !IsActive();
    if (hadTrouble || curStep == 2)
        ReadIn(AnimalMathService::RECOGNITION_MODE_MOTION);
    if (hadTrouble) {
        StopVoice();
        Guided().dialogs->CloseBoardDialog();
        SetActive(true);
    }
    const bool isNew = mJudged.IsAnswer(Remembered(cards), false);
    if (const Ref<SpeakerButton> speaker = object().FindInTree<SpeakerButton>(); speaker && (isNew || hadTrouble))
        speaker->Answer();
    if (!checkCardboard) // Until the sentence is over.
        return;
    if (const int next = StepForTable(); next != curStep) {
        StopVoice(); // Or a repeated sentence would keep the next one from being said.
        return SetStep(next);
    }
    if (AsksForFoods())
        Guided().ShowTypesThingsPlate(FoodsOnBoard(cards));
    else if (curStep == 9)
        Guided().ShowTypesThingsPlate(ReadCardPair(cards, mQuestion.front()).plate);
}

void AnimalMathNumberGuide::OnBoardTrouble(BoardTrouble trouble)
{
    if (trouble == BoardTrouble::None)
        return;
    mOnBoard.reset();
    const bool isNew = std::exchange(mTrouble, trouble) != trouble;
    const bool isAskedFor = IsActive() ? curStep == 2 && trouble == BoardTrouble::Missing : !isNew;
    if (!checkCardboard || isAskedFor)
        return;
    StopVoice();
    SetActive(false);
    Guided().dialogs->AskForBoard(trouble);
    ReadIn(AnimalMathService::RECOGNITION_MODE_LOOP);
}

void AnimalMathNumberGuide::AcceptCards()
{
    if (mOnBoard && AsksForPair() && IsPairJoined(*mOnBoard))
        mAccepted.insert(kGrass);
    if (!mOnBoard || !AsksForFoods())
        return;
    const std::vector<int> all = FoodsOnBoard(*mOnBoard), laid = FoodsOnBoard(WithoutOldCards(*mOnBoard));
    for (const auto& [food, count] : mQuestion)
        if (std::ranges::count(all, food) == count || std::ranges::count(laid, food) == count)
            mAccepted.insert(food);
        else if (std::ranges::count(laid, food) > count)
            mAccepted.erase(food);
}

std::string AnimalMathNumberGuide::SentenceForTable(const std::string& own) const
{
    const bool asksForCards = AsksForFoods() || AsksForPair();
    if (StepForTable() != curStep || (asksForCards ? mTrouble != BoardTrouble::None : curStep != 2))
        return "";
    if (!mOnBoard || !AsksForFoods())
        return own;
    const std::vector<int> all = FoodsOnBoard(*mOnBoard), laid = FoodsOnBoard(WithoutOldCards(*mOnBoard));
    bool hasTooFew = false, liesBesideField = false;
    for (const auto& [food, count] : mQuestion)
        if (!mAccepted.contains(food)) {
            if (std::ranges::count(all, food) > count)
                return std::string(FeedVoices::VoiceOf({.tooMany = true}));
            hasTooFew |= std::ranges::count(laid, food) > 0;
            liesBesideField |= LiesBesideField(*mOnBoard, food);
        }
    if (liesBesideField)
        return std::string(FeedVoices::VoiceOf({.besideField = true}));
    if (hasTooFew)
        return std::string(FeedVoices::VoiceOf({.tooFew = true}));
    return mAccepted.empty() ? own : mAccepted.contains(kCherry) ? kOnlyPeanut : kOnlyCherries;
}

void AnimalMathNumberGuide::Praise(Name withCount) const
{
    const MathCards cards = mOnBoard.value_or(MathCards());
    const FeedReading foods = ReadFoodCards(cards, mQuestion);
    const bool areCounted = foods.isRight && foods.plate.size() == FoodsOfQuestion().size();
    const bool isRight = GameDataManager::instance.TakesCardPairs() ? IsPairJoined(cards) : areCounted;
    Voice(isRight ? withCount : kPlainPraise);
}

std::vector<int> AnimalMathNumberGuide::FoodsOfQuestion() const
{
    std::vector<int> foods;
    for (const Portion& portion : mQuestion)
        foods.insert(foods.end(), portion.count, portion.food);
    return foods;
}

Routine AnimalMathNumberGuide::Speak(std::string panel)
{
    mPanel = panel;
    co_await Silence();
    Get(mPanel)->FindInTree<SpeakerButton>()->Begin();
}

void AnimalMathNumberGuide::TakePanelAway()
{
    Hide(Get("Step6/ConfirmBtn"));
    if (const Ref<Object> tip = Get(mPanel)->Find("TextTip"))
        SlideAway(tip, kLookTip, Get(mPanel));
    else
        SlideAway(Get(mPanel), kLesson);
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
/// Once the board has been seen, the guide has gone on.
Routine AnimalMathNumberGuide::Look(float atLeast)
{
    mTrouble = BoardTrouble::None;  checkCardboard = true;
    co_await LookForBoard(atLeast, [this] { return curStep == 2 && mTrouble == BoardTrouble::None; });
    checkCardboard &= curStep != 2;
}

Routine AnimalMathNumberGuide::PlayStep2()
{
    AnimalMathService::SetRecognitionMode(AnimalMathService::RECOGNITION_MODE_MOTION);
    co_await Look(kSecondsToLook);
    if (curStep != 2) // The board lies there, and needs no asking for.
        co_return;
    SlideIn(Get("Step2"), kBoardStep);                                                  co_await Seconds(1.1);
    co_await Look(0);
    if (curStep != 2) // It was laid while the panel came.
        co_return;
    co_await Speak("Step2");                                                            co_await Seconds(2.9);
    ReadIn(AnimalMathService::RECOGNITION_MODE_LOOP);  WaitForCards();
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
    co_await Speak(panel);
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
    TakePanelAway();                                                                    co_await Seconds(0.9);
    SlideIn(Get("Setp4"), kLesson);                                                     co_await Seconds(1.1);
    Demonstrate({{Get("Setp4/card1"), {-40, 14}}, {Get("Setp4/card2"), {92, -191}}});
        co_await Speak("Setp4");                                                        co_await Seconds(3);
    WaitForCards();
}

Routine AnimalMathNumberGuide::PlayStep5()
{
    Guided().ShowTypesThingsPlate(FoodsOfQuestion());
        Praise(GameDataManager::instance.IsAddition() ? kAdditionPraise : kFoodsPraise);       co_await Seconds(1);
    TakePanelAway();                                                                    co_await Seconds(0.6);
                                                                                        co_await Seconds(1.5);
    Show(Get("Step5"));  PopIn(Get("Step5/FeedBtn"), 0.5f);                             co_await Seconds(1);
    Show(Get("Mask"));  SlideIn(Get("Step5/TextTip"), kFeedTip);                        co_await Seconds(1.1);
    co_await Speak("Step5");  Show(Get("Step5/FeedBtn/ClickAnimation"));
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
    co_await TeachPair("Setp7", "Card1", {-59, 16}, 2.9f);
}

Routine AnimalMathNumberGuide::PlayStep8()
{
    co_await TeachPair("Setp8", "Card2", {140, 16}, 4.1f);
}

Routine AnimalMathNumberGuide::PlayStep9()
{
    co_await TeachPair("Setp9", "Card2", {100, 16}, 4.5f);
}

Routine AnimalMathNumberGuide::TeachPair(std::string panel, std::string card, Vec2 to, float seconds)
{
    if (mPanel == "Step6") {
        TakePanelAway();                                                                co_await Seconds(0.9);
        SlideIn(Get(panel), kLesson);                                                   co_await Seconds(1.1);
    } else {
        Hide(Get(mPanel));  Show(Get(panel));
    }
    if (mTaught.insert(panel).second) // Its cards go on moving while it is hidden.
        Demonstrate({{Get(panel)->Get(card), to}});
    co_await Speak(panel);
    const Clock::Deadline end(seconds);
    while (!end.HasCome() && (StepForTable() == curStep || AudioManager::GetInstance()->IsDubAudioPlaying()))
        co_await Seconds(0); // Who has done it already needn't wait for the end.
    WaitForCards();
}

Routine AnimalMathNumberGuide::PlayStep10()
{
    TakePanelAway();                                                                    co_await Seconds(0.3);
    Guided().ShowTypesThingsPlate(FoodsOfQuestion());  Praise(kPairPraise);              co_await Seconds(2.7);
    Show(Get("Step10"));  PopIn(Get("Step10/FeedBtn"), 0.5f);                           co_await Seconds(1);
    Show(Get("Mask"));  SlideIn(Get("Step10/TextTip"), kFeedPairTip);                   co_await Seconds(1.1);
    co_await Speak("Step10");  Show(Get("Step10/FeedBtn/ClickAnimation"));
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
    TakePanelAway();                                                                    co_await Seconds(0.9);
    SlideIn(Get("Step12"), kAdditionStep);                                              co_await Seconds(1.1);
    Demonstrate({{Get("Step12/Card1"), {-100, -58}}, {Get("Step12/Card2"), {126, 51}},
                 {Get("Step12/Card3"), {126, -181}}}, 0.4f);  co_await Speak("Step12"); co_await Seconds(4.7);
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
