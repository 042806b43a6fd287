/*
 * Turns a freely scrolling column into a choice of one card. OnFrame scales the two cards around
 * the current place and, when the finger lifts, asks SnapTarget where to go; MoveToIndex tweens
 * there, and Settle makes that card the middle and reports it. mCentre is the card last rested on
 * and changes only in SetIndex and Settle, while mTarget is the goal of the latest move. OnFrame
 * follows the column only if canMove is set and moving is not, which keeps it out of a running
 * snap and a held carousel.
 */
#include "games/frame/drawing/map/carousel.h"

#include "engine/device/screen.h"
#include "engine/input/hit_test.h"
#include "engine/input/input.h"
#include "engine/motion/tween.h"
#include "engine/widgets/button.h"
#include "shell/kit/click_action.h"

namespace Zelto::Draw {
namespace {

constexpr float kSideScale = 0.55f;
constexpr float kSnapSeconds = 0.5f, kDimSeconds = 0.4f, kHandDelay = 2;
// How far between two cards the column must stand to go to the later one, by the direction of the drag.
constexpr float kForwardThreshold = 0.1f, kBackwardThreshold = 0.9f;

} // namespace

COMPONENT(Carousel);

std::optional<int> Carousel::SnapTarget(float place, float restedAt, int count)
{
    // The cast rounds towards zero, so a place of -0.5 still counts as card 0 and snaps back to
    // it. Only from -1 down is there no target.
    const int index = int(place);
    if (index < 0)
        return std::nullopt;
    if (index >= count - 1)
        return count - 1;
    // Having rested at 1, a place of 1.15 is past 0.1 and goes on to 2. Having rested at 2, a
    // place of 1.85 is short of 0.9 and goes back to 1.
    const float threshold = std::abs(restedAt) > std::abs(place) ? kBackwardThreshold : kForwardThreshold;
    return place - float(index) < threshold ? index : index + 1;
}

void Carousel::OnCreated()
{
    for (int i = 0; i < Count(); ++i)
        ClickAction::Bind(cards[i]->Get<Button>(), {this, [this, i] { onTapped.Send(i); }});
}

void Carousel::SetIndex(int index)
{
    SetActive(true);
    // A snap still under way is stopped first, or it would later settle on its old target. There
    // has to be at least one card, as the clamp's upper bound is Count() - 1.
    mMove.Stop();
    mCentre = std::clamp(index, 0, Count() - 1);
    KillTweens(Content());
    Content()->SetAnchoredPosition({0, float(mCentre) * spacing});
    for (int i = 0; i < Count(); ++i) {
        KillTweens(cards[i]);
        KillTweens(cards[i]->Get("mask"));
        cards[i]->SetScale(i == mCentre ? 1 : kSideScale);
        cards[i]->Get<Graphic>("mask")->SetAlpha(i == mCentre ? 0 : 1);
    }
    ResetMoveState();
    LetScroll(true);
    LetTap(mCentre);
}

void Carousel::Hold()
{
    canMove = false;
    LetScroll(false);
    LetTap(std::nullopt);
}

void Carousel::PointAtCentre()
{
    if (!IsActive())
        return;
    MoveToIndex(mCentre);
    // MoveToIndex has just allowed scrolling, so it is forbidden again. The hand comes after 2
    // seconds, when the snap of 0.5 seconds is over.
    LetScroll(false);
    mGuidance = After(kHandDelay, [this] {
        hand->SetActive(true);
        LetScroll(false);
        LetTap(mCentre);
    });
}

void Carousel::InsistOnCentre()
{
    Hold();
    hand->SetActive(true);
    LetTap(mCentre);
}

void Carousel::EndGuidance()
{
    mGuidance.Stop();
    hand->SetActive(false);
    canMove = true;
}

void Carousel::OnFrame()
{
    if (Input::IsTouched())
        swipingHand->SetActive(false);
    if (!canMove || moving)
        return;
    // The place counts in cards: with a spacing of 1170, y = 1755 is 1.5, and cards 1 and 2 both
    // get the scale 0.775.
    const float place = Content()->AnchoredPosition().y / spacing;
    if (const int index = int(place); index >= 0 && index + 1 < Count()) {
        cards[index]->SetScale(Lerp(1.f, kSideScale, place - float(index)));
        cards[index + 1]->SetScale(Lerp(kSideScale, 1.f, place - float(index)));
    }
    if (!Input::WasMouseReleased())
        return;
    // A column exactly at rest was not dragged, so lifting the finger over another card is taken
    // as a tap on it.
    if (place == float(mCentre) && CanBeDragged() && IsFingerOnOther())
        onOtherTapped.Send();
    else if (const std::optional<int> target = SnapTarget(place, float(mCentre), Count()))
        MoveToIndex(*target);
}

bool Carousel::IsFingerOnOther() const
{
    const Ref<Object> touched = ObjectTouchedAt(ScreenToWorld(Input::Touches().front().position));
    const Ref<Object> card = ReceiverOfTouchesOn(touched);
    return card != cards[mCentre] && std::ranges::count(cards, card) > 0;
}

void Carousel::OnHidden()
{
    swipingHand->SetActive(false);
    // Hiding in mid-snap completes the move at once, so that the target is still reported and
    // `moving` does not stay set.
    if (moving && !IsLeaving())
        Settle();
}

void Carousel::MoveToIndex(int index)
{
    mTarget = index;
    canMove = false;
    moving = true;
    LetTap(std::nullopt);
    if (index != mCentre && index != 0)
        hand->SetActive(false);
    for (int i = 0; i < Count(); ++i)
        Emphasise(i, i == index);
    LetScroll(true);
    mMove.Stop();
    mMove = Start(Move());
}

Routine Carousel::Move()
{
    co_await TweenAnchoredY(Content(), float(mTarget) * spacing, kSnapSeconds);
    co_await NextFrame();
    Settle();
}

void Carousel::Settle()
{
    mCentre = mTarget;
    LetTap(mCentre);
    ResetMoveState();
    // Sent last, because a listener may call Hold or InsistOnCentre, which the two calls above
    // would undo.
    onSettled.Send(mCentre);
}

void Carousel::Emphasise(int index, bool isCentre)
{
    TweenScale(cards[index], isCentre ? 1 : kSideScale, kSnapSeconds);
    TweenAlpha(cards[index]->Get<Graphic>("mask"), isCentre ? 0 : 1, kDimSeconds);
}

void Carousel::LetTap(std::optional<int> index)
{
    // An empty optional equals no index, so it makes all cards deaf to taps.
    for (int i = 0; i < Count(); ++i)
        cards[i]->Get<Button>()->clickable = i == index;
}

} // namespace Zelto::Draw
