/*
 * Plays a calculation as a timed row of numbers and signs, then moves the answer bubble from one
 * struck bubble to the next. Both Play routines set the shared state through Begin and fly the
 * numbers in; a right answer folds them into the bubble, a wrong one waits in ShowWrong.
 * bCalculateAni is true from Begin until the closing is nearly over or the wrong answer has been
 * shown. Strike then hands over the targets, MoveStriker follows the current one at physics steps,
 * and StrikeBack must be called at each hit to pass to the next.
 */
#include "games/cardnumber/fishing/play/ani_calculate.h"

#include "engine/animation/state_player.h"
#include "engine/physics/physics.h"
#include "engine/scene/scene.h"
#include "games/cardnumber/fishing/menu/game_number.h"
#include "games/cardnumber/fishing/play/card_service_number.h"
#include "games/cardnumber/fishing/play/number_score.h"

namespace Zelto::Card::Number {
namespace {

constexpr float kStrikerSpeed = 8.4375f; ///< World units a second.
constexpr int kMiddleSlot = kMostCards;  ///< Of 13, from 1. Numbers stand on every second one, with signs between.
constexpr Color kNumberInk{0.702f, 0.212f, 0.624f, 1}, kOpaqueWhite{1, 1, 1, 1};
constexpr float kPanelAlpha = 0.35f;
constexpr float kLongNumberShare = 0.8f; ///< Of the font size, so that a 10 stays clear of its signs.
constexpr float kAnswerFontSize = 140, kAnswerWidthInFontSizes = 340; // so that a long answer stays in its bubble
constexpr char kNumberWiggle[] = "NumTextAni";

} // namespace

COMPONENT(AniCalculate);

void AniCalculate::OnBuilt()
{
    endImage = Get<Image>("endPos");
    equalText = Get<Image>("endPos/=");
    bubbleAnswer = Get<Image>("endPos/BubbleAnswer");
    numAnswerText = bubbleAnswer->Get<Text>("NumAnswer");
}

void AniCalculate::OnStarted()
{
    ResetAniCalculate();
    numText = Template::Load("Card/Prefabs/NumText");
    signImage = Template::Load("Card/Prefabs/SignImage");
    // The bubble is moved in step with the physics, since its hits are found as contacts between
    // colliders.
    Physics::Stepping().Add({this, &AniCalculate::MoveStriker});
}

void AniCalculate::ResetAniCalculate()
{
    // Clearing bStrike also leaves Target with nothing to return, so a flight under way stops
    // here.
    bStrike = bCalculateAni = false;
    endImage->color = equalText->color = kOpaqueWhite.WithAlpha(0);
    bubbleAnswer->Get<Collider>()->SetEnabled(false);
    Hide(bubbleAnswer);
}

void AniCalculate::Begin(Vec3 posAnswer, int value)
{
    bCalculateAni = true;
    tarPos = posAnswer;
    valueAnswer = value;
    // The lists are only emptied, not destroyed: labels and signs left by a wrong calculation must
    // have gone with the card panel before the next one begins.
    numTextList.clear();
    optImageList.clear();
}

void AniCalculate::FlyIn(int number, int slot)
{
    // The label becomes a child of its slot but is first put at startPos, so the tween to local
    // zero carries it from there to the slot's centre.
    const Ref<Object> label = numText->Copy(Slot(slot));
    label->Get<Text>()->text = std::to_string(number);
    label->Get<Text>()->color = kNumberInk;
    if (number > 9)
        label->Get<Text>()->fontSize *= kLongNumberShare;
    label->SetWorldPosition(Get("startPos")->WorldPosition());
    label->SetScale(0.5f);
    MinorEffect("Au#_card_16");
    TweenScale(label, 1, 0.4f).SetEase(Ease::InOutElastic);
    TweenLocalPosition(label, {}, 0.4f).OnComplete({label.get(), [label] {
                                                        label->Get<StatePlayer>()->PlayFromStart(kNumberWiggle);
                                                    }});
    numTextList.push_back(label);
}

void AniCalculate::FoldNumbers(Vec3 target)
{
    // The list is emptied before the labels move, so a second call finds nothing to fold. Entries
    // may be null if the card panel was cleared meanwhile.
    for (const Ref<Object>& label : std::exchange(numTextList, {})) {
        if (!label)
            continue;
        // The wiggle is stopped first, or it could work against the shrinking.
        label->Get<StatePlayer>()->Stop();
        TweenScale(label, 0, 1);
        TweenWorldPosition(label, target, 1).OnComplete({label.get(), [label] { label->Destroy(); }});
    }
}

// Called again at each stage, and sets place, scale and colour every time, because an earlier
// strike leaves the bubble elsewhere and shrunk to 0.4.
void AniCalculate::ShowAnswerBubble(SpritePtr sprite)
{
    Show(bubbleAnswer);
    bubbleAnswer->sprite = std::move(sprite);
    bubbleAnswer->object().SetWorldPosition(tarPos);
    bubbleAnswer->object().SetScale(1);
    numAnswerText->text = std::to_string(valueAnswer);
    // Up to two digits keep the full 140, as 340 / 2 is 170. Three digits get about 113, and four
    // get 85.
    numAnswerText->fontSize = std::min(kAnswerFontSize, kAnswerWidthInFontSizes / numAnswerText->text.size());
    numAnswerText->color = kOpaqueWhite;
    numAnswerText->object().SetScale(1);
}

Routine AniCalculate::Play(Vec3 posAnswer, int value, bool isRight)
{
    Begin(posAnswer, value);
    Hide(equalText);
    FlyIn(value, kMiddleSlot);
    if (isRight) {
        co_await SingleEndPlay();
    } else {
        ShowAnswerBubble(waitSprite);
        co_await ShowWrong();
    }
}

// The list is taken by value because the routine reads it again after its waits, when the caller's
// own list may be gone.
Routine AniCalculate::Play(std::vector<int> readCardList, int gameType, Vec3 posAnswer, int value, bool isRight)
{
    Begin(posAnswer, value);
    Hide(bubbleAnswer);
    endImage->SetAlpha(0);
    TweenAlpha(endImage, kPanelAlpha, 1);

    const int count = std::min(int(readCardList.size()), kMostCards);
    for (int i = 0; i < count; ++i) {
        // Centres the row on the middle slot, 7. Three numbers stand on 5, 7 and 9 with signs on 6
        // and 8; two stand on 6 and 8 with the sign on 7.
        const int slot = kMiddleSlot + 1 - count + 2 * i;
        FlyIn(readCardList[i], slot);
        // No sign follows the last number, and the pauses are skipped as well.
        if (i + 1 == count)
            break;
        co_await Seconds(0.75);
        const Ref<Object> sign = signImage->Copy(Slot(slot + 1));
        sign->Get<Image>()->sprite = gameType == GAME_TYPE_PLUS ? plusSprite : mulSprite;
        MinorEffect("Au#_card_16");
        optImageList.push_back(sign);
        co_await Seconds(0.2);
    }

    Show(equalText);
    TweenAlpha(equalText, 1, 0.5f);
    ShowAnswerBubble(waitSprite);
    BounceIn(bubbleAnswer, 0.8f);
    if (isRight) {
        co_await Seconds(1);
        co_await EndPlay();
    } else {
        co_await ShowWrong();
    }
}

Routine AniCalculate::ShowWrong()
{
    co_await Seconds(3);
    // Only the tutorial clears the row and opens the cards for another try; elsewhere the wrong
    // row is left standing.
    if (GameNumber::instance->gameState == GameNumber::GameState::Tutorial) {
        NumberScore::instance->ClearCardPanel();
        CardServiceNumber::instance->OpenCardService();
    }
    bCalculateAni = false;
}

Routine AniCalculate::SingleEndPlay()
{
    co_await Seconds(1);
    FoldNumbers(tarPos);
    ShowAnswerBubble(waitSprite);
    co_await Seconds(1);
    co_await SetBubbleAnswerChange();
}

Routine AniCalculate::EndPlay()
{
    // Numbers wiggle for 0.35 seconds, then fold for 1. The bubble appears 0.6 into the fold, and
    // its 0.75 seconds outlast the rest, so the labels are gone before it changes to strike.
    TweenAlpha(endImage, 0, 1);
    TweenAlpha(equalText, 0, 0.4f);
    for (const Ref<Object>& sign : optImageList)
        if (sign)
            Scene::DestroyAfter(sign, 0.4);
    for (const Ref<Object>& label : numTextList)
        if (label)
            label->Get<StatePlayer>()->PlayFromStart(kNumberWiggle);
    co_await Seconds(0.35);

    FoldNumbers(tarPos);
    co_await Seconds(0.6);

    ShowAnswerBubble(answerSprite);
    // Has to follow ShowAnswerBubble, which makes the number opaque; from 0 it can fade in.
    numAnswerText->SetAlpha(0);
    TweenAlpha(numAnswerText, 1, 0.5f);
    BounceIn(numAnswerText, 0.3f);
    co_await Seconds(0.5 + 0.25);
    co_await SetBubbleAnswerChange();
}

Routine AniCalculate::SetBubbleAnswerChange()
{
    ShowAnswerBubble(hitSprite);
    co_await Seconds(0.2);
    MinorEffect("Au#_card_37");
    TweenScale(bubbleAnswer->object(), 0.4f, 0.4f);
    // Cleared before the last wait, so IsCalcuteAni turns false 0.4 seconds before the routine
    // ends, while the bubble is still shrinking.
    bCalculateAni = false;
    co_await Seconds(0.4);
}

void AniCalculate::Strike(std::vector<Ref<Object>> strike)
{
    strikeList = std::move(strike);
    strikeIndex = 0;
    // Set before the empty check, so a strike that hits nothing is recorded as 0.
    GameNumber::instance->currentStrikeCount = int(strikeList.size());
    if (strikeList.empty())
        return;

    MinorEffect("Au#_card_36");
    NumberScore::instance->CountCatch(int(strikeList.size()));
    for (const Ref<Object>& bubble : strikeList) {
        if (!bubble)
            return;
        bubble->Get<Image>()->sprite = hitBubbleSprite;
        bubble->FindInTree<Text>()->color = kOpaqueWhite;
        // Only the first target can be touched, so the answer bubble may pass over the others
        // without bursting them out of turn. StrikeBack switches on the next.
        bubble->Get<Collider>()->SetEnabled(bubble == strikeList.front());
        bubble->Get<Body>()->gravityScale = 0;
    }
    bStrike = true;
    bubbleAnswer->Get<Collider>()->SetEnabled(true);
}

Ref<Object> AniCalculate::Target() const
{
    // Null while no strike is on, which both stops MoveStriker and makes IsVerify false.
    return bStrike && strikeIndex < std::ssize(strikeList) ? strikeList[strikeIndex] : nullptr;
}

void AniCalculate::MoveStriker(float seconds)
{
    // The step is speed times time: at 0.02 seconds a step the bubble moves about 0.17 units.
    if (const Ref<Object> target = Target())
        MoveTowards(bubbleAnswer, target, kStrikerSpeed * seconds);
}

void AniCalculate::StrikeBack()
{
    // With two targets the first hit raises the index to 1 and switches on the second's collider;
    // the second hit raises it to 2, which ends the strike and hides the bubble.
    if (++strikeIndex < std::ssize(strikeList))
        return strikeList[strikeIndex]->Get<Collider>()->SetEnabled(true);
    bStrike = false;
    bubbleAnswer->Get<Collider>()->SetEnabled(false);
    Hide(bubbleAnswer);
}

} // namespace Zelto::Card::Number
