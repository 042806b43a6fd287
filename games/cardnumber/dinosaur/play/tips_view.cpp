/*
 * Helps with the current question in two ways, each a routine held by a task handle so that it can
 * be stopped. SayQuestion speaks a hint and then the equation; when it has been asked too often,
 * it hands over to the panel through OnShow. Demonstrate slides the panel in and repeats the
 * laying of the cards until OnHide stops it. Both work from SolutionFor, and OnShow goes through
 * OnHide first, so that a new demonstration replaces the old one.
 */
#include "games/cardnumber/dinosaur/play/tips_view.h"

#include "games/cardnumber/dinosaur/play/number_game_ctrl.h"
#include "games/cardnumber/dinosaur/play/object_view.h"
#include "games/kit/cards/card_memory.h"

namespace Zelto::CardNumber {
namespace {

constexpr Vec2 kPanelAway{0, -750};
constexpr float kCardAwayY = -600, kJoinedCardX = 160;

struct HintCard
{
    // Also leads to the hand, a child of the card with "Hand" added to its name, as in "leftHand".
    const char* name;
    float x, handX;
};
struct HintLayout
{
    // A card rises from kCardAwayY to laidY.
    float cardSize, laidY;
    std::vector<HintCard> cards;
};
constexpr float kHandY = -170;
/// For one, two and three cards.
const HintLayout kHintLayouts[] = {
    {320, 0, {{"left", 0, -200}}},
    {320, 0, {{"left", -240, -200}, {"right", 240, 200}}},
    {260, -80, {{"left", -400, -100}, {"middle", 0, -100}, {"right", 400, 100}}},
};

Ref<Object> HandOf(Object& card)
{
    return card.Get(card.name + "Hand");
}

constexpr int kMostTimesAsked = 3;

} // namespace

COMPONENT(TipsView);

Solution TipsView::SolutionFor(int target)
{
    const GameDataManager& data = Data();
    return Solution::Of(data.mCurrentGameMode, data.mCurrentOperator, data.mEachQuestionNumber, target);
}

void TipsView::OnCreated()
{
    tipsUI = Get("tipsUI");
    Hide(tipsUI);
}

void TipsView::OnStarted()
{
    Listen(CMD_AUDIOTIPS_SHOW, &TipsView::PlaySoundTips);
    Listen(CMD_TIPSUI_SHOW, &TipsView::OnShow);
    Listen(CMD_TIPSUI_HIDE, &TipsView::OnHide);
}

void TipsView::OnFrame()
{
    // The repeated lesson shares mSaying with the question, so StopQuestion and OnHide end either.
    if (mPatience.IsOver(tipsUI->IsActive()))
        mSaying = Start(CardService::AfterLook({this, [this] { Voice(mLesson); }}));
}

void TipsView::PlaySoundTips(int target)
{
    Get<ObjectView>("../ObstaclePanel")->SetStartUpdateStatus(false); // Or it would ask again in the middle.
    mSaying.Stop();
    mSaying = Start(SayQuestion(target));
}

Routine TipsView::SayQuestion(int target)
{
    const Solution solution = SolutionFor(target);
    const CardMemory& cards = CardMemory::Numbers;
    // Both lambdas refer to locals of this routine, which stay alive across its waits; they are
    // called again below because the cards may change meanwhile.
    const auto mustBeJoined = [&, reader = object().FindInAncestors<NumberGameCtrl>()] {
        return reader->MustBeJoined(solution);
    };
    const auto mustGo = [&] {
        return std::ranges::any_of(CardRows::ChoicesOf(cards.Lying()), NumberGameCtrl::IsRight);
    };
    co_await CardService::LookAgain(); // The table may look different under a hand that has not come to rest.
    // Joining comes first: whether cards must be cleared away is looked at only if none must be
    // joined.
    const bool asksToJoin = mustBeJoined(), asksToClear = !asksToJoin && mustGo();
    // A request to clear the table does not count as asking. Otherwise calls 1 to 3 speak, and the
    // fourth, 4 > 3, brings the panel.
    if (asksToClear)
        VoiceFrom(AssetCategory::App, "Au_Card_IP2_10d");
    else if (++mTimesAsked > kMostTimesAsked) { // Who can't answer by now is shown how.
        // Put off because OnShow stops mSaying, which is this very routine. By then the game may
        // have moved on, hence the second look at IsAsking.
        After(0, [this, target] {
            if (object().FindInAncestors<NumberGameView>()->IsAsking())
                OnShow(target);
        });
        co_return;
    } else if (asksToJoin)
        Voice(kJoinLesson);
    // The child may be doing it already.
    while (AudioManager::GetInstance()->IsDubAudioPlaying() && (asksToClear ? mustGo() : asksToJoin && mustBeJoined()))
        co_await Seconds(0);
    co_await CardService::LetHandRest(kBeforeRequest);
    // Indexed by the game mode's number, so the order must match the modes. The operator matters
    // only for the second entry.
    const char* openings[] = {"jijia", Data().mCurrentOperator == Operator::SUB ? "duoshaojian" : "duoshaojia",
                              "jicheng", "duoshaocheng"};
    co_await Say(BeforeNumber(openings[int(Data().mCurrentGameMode)], Data().mEachQuestionNumber));
    co_await Say(std::to_string(Data().mEachQuestionNumber));
    co_await Say("deng");
    co_await Say(std::to_string(target));
    // Takes back the pause that PlaySoundTips set, now that the whole equation has been said.
    Get<ObjectView>("../ObstaclePanel")->SetStartUpdateStatus(true);
}

void TipsView::OnShow(int target)
{
    OnHide();
    mDemonstration = Start(Demonstrate(SolutionFor(target)));
}

void TipsView::OnHide()
{
    mTimesAsked = 0;
    // The spoken hint too, or it and the spoken equation would cut each other word by word.
    mSaying.Stop();
    mDemonstration.Stop();
    // Movements begun by the routine are ended as well, or they could still shift the cards of the
    // next demonstration.
    KillTweens(tipsUI);
    for (const Ref<Object>& card : tipsUI->Children())
        KillTweens(card);
    Hide(tipsUI);
}

std::vector<Ref<Object>> TipsView::LayOut(const Solution& solution)
{
    Hide(tipsUI->Get("left"), tipsUI->Get("middle"), tipsUI->Get("right"));
    // The number of cards picks the layout, so a solution needs one to three: two cards take the
    // second entry, "left" and "right".
    const HintLayout& layout = At(kHintLayouts, std::ssize(solution.cards) - 1);
    std::vector<Ref<Object>> cards;
    for (const HintCard& place : layout.cards) {
        const Ref<Object> card = tipsUI->Get(place.name), hand = HandOf(*card);
        // The cards collected so far give the index of this one, as it is added only at the end of
        // the round.
        card->Get<Text>("text")->text = std::to_string(solution.cards[cards.size()]);
        card->SetAnchoredPosition({place.x, kCardAwayY});
        hand->SetAnchoredPosition({place.handX, kHandY});
        for (const Ref<Object>& part : {card, hand}) {
            part->SetSize({layout.cardSize, layout.cardSize});
            Show(part);
        }
        cards.push_back(card);
    }
    return cards;
}

Routine TipsView::Demonstrate(Solution solution)
{
    // IsAboutToTeach relies on this being empty until the panel has arrived.
    mLesson.clear();
    // Sets the cards up for the slide; the loop does so again each round, as they end it hidden
    // and moved.
    LayOut(solution);
    Show(tipsUI);
    tipsUI->SetAnchoredPosition(kPanelAway);
    co_await TweenAnchoredPosition(tipsUI, {}, 1);

    mLesson = solution.isOneNumber ? kJoinLesson : "dinosaur_15";
    Voice(mLesson);

    // Has no exit of its own: OnHide ends it by stopping mDemonstration.
    while (true) {
        const std::vector<Ref<Object>> cards = LayOut(solution);
        for (const Ref<Object>& card : cards) {
            co_await TweenAnchoredY(card, kHintLayouts[cards.size() - 1].laidY, 1);
            co_await Seconds(0.5);
            if (cards.size() == 3)
                Hide(HandOf(*card));
        }
        if (solution.isOneNumber) {
            // Not awaited, so both cards move together. At a width of 320 and centres at -160 and
            // 160 they meet edge to edge.
            TweenAnchoredX(cards[0], -kJoinedCardX, 0.5f);
            co_await TweenAnchoredX(cards[1], kJoinedCardX, 0.5f);
            co_await Seconds(0.8);
        }
        for (const Ref<Object>& card : cards)
            Hide(card);
        co_await Seconds(0.41);
    }
}

} // namespace Zelto::CardNumber
