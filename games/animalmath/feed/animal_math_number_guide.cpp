/*
 * Teaches the first feeding in numbered steps that aren't played in order. Each lesson opens with
 * step 2, which waits for the board; then food cards go through 1, 3, 4 and 5, a pair through 6 to
 * 10, and an addition through 11, 12 and 5. Steps end either by time, in their own routines, or by
 * what TakeCards finds on the board. Both ways lead through SetStep, which stops the routine of
 * the step before. mAccepted remembers the foods already laid rightly, so that their cards may be
 * taken away again.
 */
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

// The lessons below are built from these ids. Constants of one file are set in the order they
// stand in, so the ids must come first.
const int kCherry = FoodDataManager::GetFoodId("food_cherry"), kGrass = FoodDataManager::GetFoodId("food_grass"),
          kPeanut = FoodDataManager::GetFoodId("food_peanut");
// IsPairJoined and StepForTable look for GRASS and THREE by name, and AcceptCards enters kGrass,
// so another pair needs changes there too.
const Order kFoodCardsLesson = {{kPeanut, 2}}, kPairLesson = {{kGrass, 3}};
// SentenceForTable counts on exactly these two foods when it names the one still to be laid.
const Order kAdditionLesson = {{kPeanut, 1}, {kCherry, 2}};
/// For the addition, once the other food has been right.
constexpr const char *kOnlyPeanut = "add_peanut", *kOnlyCherries = "add_cherries";
/// One for cards that lie there, and one that counts none, for those that have been taken away again.
constexpr const char *kFoodsPraise = "zuri_113", *kPairPraise = "zuri_119", *kAdditionPraise = "zuri_145";
constexpr char kPlainPraise[] = "zuri_149";

constexpr float kSecondsUntilNumberGuide = 5.1f;

constexpr ZooWords::Slide kBoardStep{-2200, 400, 360}, kLookTip{-1570, -423, -463}, kLesson{-2070, 422.5f, 382.5f};
constexpr ZooWords::Slide kFeedTip{-1556, -533, -573}, kFeedPairTip{-1540, -580, -620};

AnimalMathFeedConroller& Guided()
{
    return *AnimalMathFeedConroller::instance;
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

    // Set only after both checks, so that a guide with nothing to teach isn't found here by
    // others.
    instance = this;
    mQuestion = game.IsAddition() ? kAdditionLesson : game.TakesCardPairs() ? kPairLesson : kFoodCardsLesson;
    for (const char* panel : {"Step2", "Setp4", "Setp7", "Setp8", "Setp9", "Step12"}) {
        const Ref<SpeakerButton> speaker = Get(panel)->FindInTree<SpeakerButton>(Hidden::Include);
        speaker->sentenceForTable = [this, own = speaker->voice] { return SentenceForTable(own); };
    }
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
        if (curStep == step && Input::WasKeyPressed(key)) {
            // Without this an earlier reading could send the lesson back from the step the key has
            // chosen.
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
    // curStep must be new by now, as this call and StepForTable judge by it. A board seen already
    // takes the food lesson from step 2 straight to step 1, and the panel of step 2 isn't brought
    // in.
    AcceptCards();
    if (const int next = StepForTable(); next != step && (step == 2 || AsksForCards()))
        return SetStep(next); // What lies there needs no asking for.
    // A step that calls SetStep is stopped here itself, so the call has to be its last act.
    mStep.Stop();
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

// Step 2 branches by lesson, and 12 joins the food lesson at 5. The others go on by one, such as 4
// to 5 or 9 to 10.
int AnimalMathNumberGuide::StepAfterCards() const
{
    const GameDataManager& game = GameDataManager::instance;
    if (curStep == 2)
        return game.IsAddition() ? 11 : game.TakesCardPairs() ? 6 : 1;
    return curStep == 12 ? 5 : curStep + 1;
}

// In steps 5 and 10 the answer has been given and only the button is left. Before the controller
// has a question there is nothing to judge either.
bool AnimalMathNumberGuide::IsQuestionOpen() const
{
    return curStep != 5 && curStep != 10 && !Guided().Question().empty();
}

int AnimalMathNumberGuide::StepForTable() const
{
    if (curStep == 2)
        return mOnBoard ? StepAfterCards() : 2;
    if (!IsQuestionOpen())
        return curStep;
    const bool takesPairs = GameDataManager::instance.TakesCardPairs();
    // Both sides count kinds of food, not cards: two peanuts make 1, a peanut and two cherries
    // make 2.
    if (mAccepted.size() == mQuestion.size())
        return takesPairs ? 10 : 5;
    if (!takesPairs || !mOnBoard)
        return curStep;
    // Only what lies there can be joined.
    const bool hasFood = Has(*mOnBoard, MathCardType::GRASS), hasNumber = Has(*mOnBoard, MathCardType::THREE);
    if (!hasFood && !hasNumber && !AsksForCards())
        return curStep;
    // This may lead back too: with both cards lying apart it is step 9, and taking the food card
    // away makes it 7 again.
    return !hasFood ? 7 : !hasNumber ? 8 : 9;
}

void AnimalMathNumberGuide::TakeCards(const MathCards& cards, bool hasChanged)
{
    mOnBoard = cards;
    mTrouble = BoardTrouble::None;
    AcceptCards();
    // OnBoardTrouble hides the guide when it opens a dialog, so an inactive guide has that dialog
    // to close first.
    const bool hadTrouble = !IsActive();
    if (hadTrouble) {
        StopVoice();
        Guided().dialogs->CloseBoardDialog();
        SetActive(true);
    }
    if (const int next = StepForTable(); next != curStep) {
        StopVoice(); // Who has done what is asked needn't hear it out.
        return SetStep(next);
    }
    if (const Ref<SpeakerButton> speaker = object().FindInTree<SpeakerButton>(); speaker && (hasChanged || hadTrouble))
        speaker->Answer();
    // In steps 5 and 10 the plate is given the whole question, and a later reading mustn't replace
    // it.
    if (IsQuestionOpen())
        Guided().ShowTypesThingsPlate(GameDataManager::instance.TakesCardPairs()
                                          ? ReadCardPair(cards, mQuestion.front()).plate
                                          : FoodsOnBoard(cards));
}

void AnimalMathNumberGuide::OnBoardTrouble(BoardTrouble trouble)
{
    if (trouble == BoardTrouble::None)
        return;
    mOnBoard.reset();
    const bool isNew = std::exchange(mTrouble, trouble) != trouble;
    // A visible guide asks for a missing board itself in step 2. A hidden one has handed over to
    // the dialog, which is called again only for another kind of trouble.
    const bool isAskedFor = IsActive() ? curStep == 2 && trouble == BoardTrouble::Missing : !isNew;
    if (isAskedFor || (curStep != 2 && !IsWaitingForCards()))
        return;
    StopVoice();
    SetActive(false);
    Guided().dialogs->AskForBoard(trouble);
}

void AnimalMathNumberGuide::AcceptCards()
{
    if (!mOnBoard || !IsQuestionOpen())
        return;
    if (GameDataManager::instance.TakesCardPairs()) {
        // Once joined, the pair stays accepted, even if it is pulled apart later.
        if (IsPairJoined(*mOnBoard))
            mAccepted.insert(kGrass);
        return;
    }
    // Old cards may count or not, whichever makes the number right. For two peanuts, one old and
    // one new are accepted by all, and two new ones beside an old one by laid. Three new ones take
    // the food out again, while fewer leave it accepted, since cards may be cleared away after
    // they were right.
    const std::vector<int> all = FoodsOnBoard(*mOnBoard), laid = FoodsOnBoard(WithoutOldCards(*mOnBoard));
    for (const auto& [food, count] : mQuestion)
        if (std::ranges::count(all, food) == count || std::ranges::count(laid, food) == count)
            mAccepted.insert(food);
        else if (std::ranges::count(laid, food) > count)
            mAccepted.erase(food);
}

std::string AnimalMathNumberGuide::SentenceForTable(const std::string& own) const
{
    if (StepForTable() != curStep || (AsksForCards() ? mTrouble != BoardTrouble::None : curStep != 2))
        return "";
    if (!mOnBoard || GameDataManager::instance.TakesCardPairs())
        return own;
    const std::vector<int> all = FoodsOnBoard(*mOnBoard), laid = FoodsOnBoard(WithoutOldCards(*mOnBoard));
    bool hasTooFew = false, liesBesideField = false;
    // Surplus is told at once; too few and beside the field wait until every food has been looked
    // at. In the addition, one cherry of two gives the hint for too few, while an accepted peanut
    // with no cherry laid leaves kOnlyCherries.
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
    // The addition needs 1 + 2 = 3 foods on the plate. Cards cleared away since they were accepted
    // get the plain praise.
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

Routine AnimalMathNumberGuide::Speak()
{
    co_await Silence();
    Get(mPanel)->FindInTree<SpeakerButton>()->Begin();
}

void AnimalMathNumberGuide::SkipStep(int step)
{
    if (curStep != step)
        return;
    StopVoice();
    SetStep(step + 1);
}

// clang-format off
Routine AnimalMathNumberGuide::PlayStep2()
{
    mPanel = "Step2";  SlideIn(Get("Step2"), kBoardStep);                               co_await Seconds(1.1);
    co_await AnimalMathService::LookAgain();
    co_await Speak();
}

Routine AnimalMathNumberGuide::BringPlate()
{
    // Opens each of the three lessons, as step 2 comes before all of them and its panel has to go.
    Guided().ShowThingsPlate();  Guided().PlayPlateShakeAni();                          co_await Seconds(0.5);
    SlideAway(Get("Step2"), kBoardStep);                                                co_await Seconds(0.6);
}

Routine AnimalMathNumberGuide::PointAtQuestion(std::string panel)
{
    // panel is passed by value, here and in the routines below: a reference could point to a
    // string that is gone once the routine has waited.
    const Ref<Object> spotlight = Get(panel + "/Tip2");

    mPanel = panel;
    Voice("zuri_121");  Show(Get(panel));  Guided().HighLightShow();                    co_await Seconds(2);
    for (const Ref<Graphic>& shade : spotlight->AllInTree<Graphic>())
        FadeAway(shade, 0.3f);
    Guided().HighLightHide();
        SlideIn(Get(panel + "/TextTip"), kLookTip);                                     co_await Seconds(1.1);
    co_await Speak();
}

/// The question may still be pointed at.
void AnimalMathNumberGuide::TakePanelAway()
{
    // Panels without a TextTip slide out whole. Of the others only the tip slides, while the
    // spotlight and the button go at once, as a quick child may have cut their step short.
    const Ref<Object> panel = Get(mPanel), tip = panel->Find("TextTip");
    if (!tip)
        return SlideAway(panel, kLesson), void();
    Hide(panel->Get("Tip2"), Get("Step6/ConfirmBtn"));
    Guided().HighLightHide();
    SlideAway(tip, kLookTip, panel);
}

Routine AnimalMathNumberGuide::BringLesson(std::string panel)
{
    // mPanel still has to name the old panel here, so it may change only afterwards.
    TakePanelAway();                                                                    co_await Seconds(0.9);
    mPanel = panel;  SlideIn(Get(panel), kLesson);                                      co_await Seconds(1.1);
    co_await Speak();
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
    co_await BringLesson("Setp4");
    Demonstrate({{Get("Setp4/card1"), {-40, 14}}, {Get("Setp4/card2"), {92, -191}}});
}

Routine AnimalMathNumberGuide::PlayStep5()
{
    // Lays out the whole answer, as cards accepted earlier may be gone from the board.
    Guided().ShowTypesThingsPlate(FoodsOfQuestion());
        Praise(GameDataManager::instance.IsAddition() ? kAdditionPraise : kFoodsPraise);       co_await Seconds(1);
    TakePanelAway();                                                                    co_await Seconds(2.1);
    co_await OfferButton("Step5", kFeedTip);
}

Routine AnimalMathNumberGuide::OfferButton(std::string panel, Slide tip)
{
    mPanel = panel;
    // The button comes a second before the mask and the tip, so it may be pressed while this
    // routine is still running.
    Show(Get(panel));  PopIn(Get(panel + "/FeedBtn"), 0.5f);                            co_await Seconds(1);
    Show(Get("Mask"));  SlideIn(Get(panel + "/TextTip"), tip);                          co_await Seconds(1.1);
    co_await Speak();  Show(Get(panel + "/FeedBtn/ClickAnimation"));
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
    return TeachPair("Setp7", "Card1", {-59, 16});
}

Routine AnimalMathNumberGuide::PlayStep8()
{
    return TeachPair("Setp8", "Card2", {140, 16});
}

Routine AnimalMathNumberGuide::PlayStep9()
{
    return TeachPair("Setp9", "Card2", {100, 16});
}

Routine AnimalMathNumberGuide::TeachPair(std::string panel, std::string card, Vec2 to)
{
    const bool follows = mPanel == "Step6";
    if (follows && panel == "Setp7") {
        co_await BringLesson(panel);
    } else { // Who has laid a card already hears at once how to go on.
        // After step 6 the spotlight and the button have to go too; between lessons hiding the
        // panel is enough.
        follows ? TakePanelAway() : Hide(Get(mPanel));
        mPanel = panel;  Show(Get(panel));                                              co_await Speak();
    }
    // insert tells whether the panel is new, so coming back from step 9 to 7 starts no second
    // demonstration on the same card.
    if (mTaught.insert(panel).second) // Its cards go on moving while it is hidden.
        Demonstrate({{Get(panel)->Get(card), to}});
}

Routine AnimalMathNumberGuide::PlayStep10()
{
    TakePanelAway();                                                                    co_await Seconds(0.3);
    Guided().ShowTypesThingsPlate(FoodsOfQuestion());  Praise(kPairPraise);             co_await Seconds(2.7);
    co_await OfferButton("Step10", kFeedPairTip);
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
    co_await BringLesson("Step12");
    Demonstrate({{Get("Step12/Card1"), {-100, -58}}, {Get("Step12/Card2"), {126, 51}},
                 {Get("Step12/Card3"), {126, -181}}}, 0.4f);
}

Routine AnimalMathNumberGuide::OnClickFeed(std::string panel)
{
    // isFeed stays true, so one press counts for the whole guide, on either panel.
    if (std::exchange(isFeed, true))
        co_return;
    mStep.Stop(); // Or a quick child would get the dimming and the tip after the press.

    Show(Get("TMask"));  Click();  Swell(Get(panel + "/FeedBtn"));                      co_await Seconds(0.6);
    Hide(Get(panel + "/FeedBtn"), Get("Mask"));
    if (panel == "Step5") {
        SlideAway(Get("Step5/TextTip"), kFeedTip);                                      co_await Seconds(0.6);
    }
    Hide(Get(panel));
    // Started on the controller, so that the feeding doesn't hang on this guide, which the
    // settlement destroys.
    Guided().Start(Guided().ClickFeedNumberGuide());
}
// clang-format on

} // namespace AnimalMath
