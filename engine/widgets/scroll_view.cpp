#include "engine/widgets/scroll_view.h"

#include "engine/layout/layout.h"
#include "engine/time/clock.h"
#include "engine/time/frame.h"

namespace engine {
namespace {

constexpr float kSpeedLeftAfterASecond = 0.135f;
constexpr float kSpringRate = 14;            // Per second.
constexpr float kSpeedMemorySeconds = 0.03f; // The speed of a flick is the finger's over about this long.
constexpr float kRestingSpeed = 120;         // Canvas units a second.
constexpr float kRestingDistance = 0.5f;
constexpr float kRoundingError = 0.05f; // Is no movement.
constexpr float kPullAtTheEnd = 0.55f;  // How much of the finger's way the content follows just past an end.

} // namespace

/// The anchored positions along one axis between which the content leaves no gap in the viewport.
struct ScrollView::Range
{
    float least, most;

    float Nearest(float position) const { return std::clamp(position, least, most); }

    /// A rubber band: the farther past an end, the less a pull moves it, and it never gets as far as `limit`.
    float Pulled(float position, float by, float limit) const
    {
        if (limit <= 0)
            return Nearest(position + by);
        const float stretch = position - Nearest(position);
        const float slack = std::max(1 - std::abs(stretch) / limit, 0.01f);
        const float finger = Nearest(position) + stretch / (kPullAtTheEnd * slack) + by;
        const float pull = (finger - Nearest(finger)) * kPullAtTheEnd;
        return Nearest(finger) + pull / (1 + std::abs(pull) / limit);
    }
};

struct ShownScrollViews
{
    static inline std::vector<Ref<ScrollView>> sAll;

    static void Run(void (ScrollView::*step)())
    {
        for (const Ref<ScrollView>& view : std::vector(sAll))
            if (view && view->content)
                Guarded([&] { (*view.*step)(); });
    }

    static inline const FrameWork kGlide{Phase::Physics, [] { Run(&ScrollView::Glide); }};
    static inline const FrameWork kNotice{Phase::Layout, [] { Run(&ScrollView::NoticeOtherMoves); }};
};

COMPONENT(ScrollView);

void ScrollView::OnBuilt()
{
    if (!content && object().ChildCount() > 0 && object().Child(0)->ChildCount() > 0)
        content = object().Child(0)->Child(0);
    if (content)
        mPosition = content->AnchoredPosition();
}

void ScrollView::OnShown()
{
    ShownScrollViews::sAll.push_back(this);
}

void ScrollView::OnHidden()
{
    std::erase(ShownScrollViews::sAll, Ref<ScrollView>(this));
    mVelocity = {};
}

ScrollView::Range ScrollView::RangeOf(int axis) const
{
    const Rect view = content->Parent()->LocalRect(), own = content->LocalRect();
    const Affine toView = content->ToParent(view);
    const float low = (toView * own.min)[axis], high = (toView * own.max)[axis];
    const float position = content->AnchoredPosition()[axis];
    const float most = position + view.min[axis] - low, least = position + view.max[axis] - high;
    if (least <= most)
        return {least, most};

    // Content that is smaller than the viewport keeps to the side of its pivot.
    const float only = Lerp(most, least, content->Pivot()[axis]);
    return {only, only};
}

Vec2 ScrollView::NormalisedPosition() const
{
    Vec2 shares;
    for (const int axis : {0, 1})
        if (const Range range = RangeOf(axis); range.most > range.least)
            shares[axis] = (range.most - content->AnchoredPosition()[axis]) / (range.most - range.least);
    return shares;
}

Vec2 ScrollView::WayTo(const Object& part) const
{
    const Object& window = *content->Parent();
    Vec2 way = window.LocalRect().Center() - window.ToWorld().Inverse() * part.WorldPosition().xy();
    for (const int axis : {0, 1}) {
        const float position = content->AnchoredPosition()[axis];
        way[axis] = RangeOf(axis).Nearest(position + way[axis]) - position;
    }
    return way;
}

void ScrollView::SetNormalised(int axis, float share)
{
    LayOutNow(*content);
    const Range range = RangeOf(axis);
    Vec2 position = content->AnchoredPosition();
    position[axis] = Lerp(range.most, range.least, share);
    content->SetAnchoredPosition(position);
    mVelocity[axis] = 0;
}

void ScrollView::Enter(std::string_view value)
{
    if (!horizontal && !vertical)
        Fail("{} scrolls in no direction", object().Path());
    SetNormalised(vertical ? 1 : 0, EnteredNumber(value, 0, 1));
}

void ScrollView::OnDragBegan(const Pointer& pointer)
{
    mIsDragged = true;
    mVelocity = {};
    mFinger = pointer.pressedAt;
    onDragBegan.SendGuarded();
}

void ScrollView::OnDragged(const Pointer& pointer)
{
    const Vec2 by = content->Parent()->ToWorld().Inverse().Direction(pointer.position - mFinger);
    mFinger = pointer.position;

    const float seconds = Clock::RealFrameTime();
    Vec2 position = content->AnchoredPosition();
    for (const int axis : {0, 1}) {
        if (!Scrolls(axis))
            continue;
        const float old = position[axis];
        if (by[axis] != 0)
            position[axis] = RangeOf(axis).Pulled(old, by[axis], overshoot);
        if (glides && seconds > 0)
            mVelocity[axis] =
                Lerp((position[axis] - old) / seconds, mVelocity[axis], std::exp(-seconds / kSpeedMemorySeconds));
    }
    MoveTo(position);
}

void ScrollView::OnDragEnded()
{
    mWasJustReleased = true;
    if (std::exchange(mIsDragged, false))
        onDragEnded.SendGuarded();
}

// On real time, like the finger.
void ScrollView::Glide()
{
    // In the frame of the release the steps find the content where the finger has left it.
    if (mIsDragged || std::exchange(mWasJustReleased, false))
        return;
    // Who has just placed the content may also have filled it: its size is right only after the layout.
    if (content->AnchoredPosition() != mPosition)
        return;

    const float seconds = Clock::RealFrameTime();
    Vec2 position = content->AnchoredPosition();
    for (const int axis : {0, 1}) {
        float &place = position[axis], &speed = mVelocity[axis];
        if (!Scrolls(axis)) {
            speed = 0;
            continue;
        }
        const Range range = RangeOf(axis);
        const float end = range.Nearest(place), past = place - end;
        if (std::abs(past) < kRestingDistance && std::abs(speed) < kRestingSpeed) {
            speed = 0;
            place = std::abs(past) > kRoundingError ? end : place;
        } else if (past == 0) {
            speed *= std::pow(kSpeedLeftAfterASecond, seconds);
            place += speed * seconds;
        } else {
            // A critically damped spring, solved exactly: a long frame cannot make it swing.
            const float decay = std::exp(-kSpringRate * seconds), push = speed + kSpringRate * past;
            place = end + (past + push * seconds) * decay;
            speed = (speed - kSpringRate * push * seconds) * decay;
        }
        const float limit = std::max(overshoot, std::abs(past));
        if (const float limited = std::clamp(place, range.least - limit, range.most + limit); limited != place) {
            place = limited;
            speed = 0;
        }
    }
    MoveTo(position);
}

void ScrollView::NoticeOtherMoves()
{
    Vec2 position = content->AnchoredPosition();
    for (const int axis : {0, 1}) {
        if (overshoot > 0 || !Scrolls(axis))
            continue;
        if (const float end = RangeOf(axis).Nearest(position[axis]); std::abs(position[axis] - end) > kRoundingError)
            position[axis] = end; // Also when the screen has been turned.
    }
    if (position != mPosition)
        mVelocity = {};
    MoveTo(position);
}

void ScrollView::MoveTo(Vec2 position)
{
    content->SetAnchoredPosition(position);
    if (std::exchange(mPosition, position) != position)
        onChanged.SendGuarded(NormalisedPosition());
}

} // namespace engine
