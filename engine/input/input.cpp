#include "engine/input/input.h"

#include "engine/device/screen.h"
#include "engine/input/gesture.h"
#include "engine/input/hit_test.h"
#include "engine/time/clock.h"
#include "engine/time/frame.h"

#include <algorithm>
#include <deque>
#include <optional>
#include <variant>

namespace engine::Input {
namespace {

struct FrameBreak
{
};
using Fed = std::variant<Touch, Key, std::string, FrameBreak>;

std::deque<Fed> sFed;
std::vector<Touch> sTouches;
std::vector<Key> sKeys;
std::string sTyped;
bool sWantsText = false;
double sRestsUntil = 0;

constexpr double kSecondsUntilResting = 0.5;
constexpr double kLongestSlap = 0.2;  ///< From the first part of a hand that touches the screen to the last.
constexpr float kTapShare = 1 / 60.f; ///< Of the screen's longer side: 3.6 mm on a usual tablet.

std::optional<Gesture> sGesture;

bool IsOver(const Touch& touch)
{
    return touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled;
}

/// Such as the thumb of a hand that holds the tablet.
bool IsResting(const Touch& touch)
{
    return !IsOver(touch) && Clock::RealTime() + Clock::kSlack >= touch.restsSince + kSecondsUntilResting;
}

bool IsWithinTap(Vec2 from, Vec2 to)
{
    return Length(ScreenToWorld(to) - ScreenToWorld(from)) * kCanvasUnitsPerWorldUnit <= TapReach();
}

bool IsOnWidget(const Touch& touch)
{
    const auto pressed = HandlersFor(ObjectTouchedAt(ScreenToWorld(touch.position)), Wish::Presses);
    return std::ranges::any_of(pressed, [](const Ref<TouchHandler>& handler) { return handler->clickable; });
}

/// A small child taps with its whole hand, and often the heel comes down first. The finger is what lies on a widget. If
/// neither does, or both in one slap, it is the upper one, as a hand reaches up from the table. Who drags already means
/// it.
bool MakesRoom(const Touch& touch, const Touch& next)
{
    if (IsResting(touch))
        return true;
    if (!touch.isTap)
        return false;
    const bool isHigher = next.position.y > touch.position.y;
    if (IsOnWidget(touch))
        return IsOnWidget(next) && isHigher && Clock::RealTime() < touch.restsSince + kLongestSlap;
    return IsOnWidget(next) || isHigher;
}

// Each Take returns false for what has to wait for the next frame.

bool Take(const Touch& news)
{
    const auto touch = std::ranges::find(sTouches, news.id, &Touch::id);
    if (touch == sTouches.end()) {
        if (news.phase != TouchPhase::Began || Clock::RealTime() + Clock::kSlack < sRestsUntil)
            return true;
        if (!sTouches.empty() && IsOver(sTouches.front()))
            return false;
        if (sTouches.empty() || MakesRoom(sTouches.front(), news)) {
            sTouches = {news};
            sTouches.front().restsSince = Clock::RealTime();
        }
        return true;
    }
    if (touch->phase == TouchPhase::Began || IsOver(*touch))
        return false;

    if (news.phase == TouchPhase::Began) { // Its release was lost on the way.
        touch->phase = TouchPhase::Cancelled;
        return false;
    }
    if (news.phase == TouchPhase::Moved && news.position == touch->position)
        return true;
    touch->phase = news.phase;
    if (news.phase == TouchPhase::Cancelled)
        return true;
    touch->position = news.position;
    touch->isTap = touch->isTap && IsWithinTap(touch->pressedAt, touch->position);
    if (news.phase == TouchPhase::Ended || !IsWithinTap(touch->restsAt, touch->position)) {
        touch->restsAt = touch->position;
        touch->restsSince = Clock::RealTime();
    }
    return true;
}

bool Take(Key key)
{
    sKeys.push_back(key);
    return true;
}

bool Take(const std::string& text)
{
    sTyped += text;
    return true;
}

void TakeFed()
{
    for (; !sFed.empty(); sFed.pop_front()) {
        const Fed& next = sFed.front();
        if (std::holds_alternative<FrameBreak>(next))
            return sFed.pop_front();
        const auto* touch = std::get_if<Touch>(&next);
        const auto* key = std::get_if<Key>(&next);
        if (!(touch ? Take(*touch) : key ? Take(*key) : Take(std::get<std::string>(next))))
            return;
    }
}

void WorkWidgets()
{
    for (const Touch& touch : sTouches) {
        if (touch.phase == TouchPhase::Began) {
            if (sGesture) // It has made room.
                sGesture->LetGo();
            sGesture.emplace(touch);
        } else {
            sGesture->Follow(touch);
        }
        if (IsOver(touch))
            sGesture.reset();
    }
}

const FrameWork kTakeInput(Phase::Input, [] {
    std::erase_if(sTouches, IsOver);
    for (Touch& touch : sTouches)
        touch.phase = TouchPhase::Resting;
    sKeys.clear();
    sTyped.clear();

    TakeFed();
    WorkWidgets();
});

} // namespace

const std::vector<Touch>& Touches()
{
    return sTouches;
}

float TapReach()
{
    return kTapShare * std::max(CanvasSize().x, CanvasSize().y);
}

bool IsTouched()
{
    return !std::ranges::all_of(sTouches, IsResting);
}

bool HasTouchBegun()
{
    return std::ranges::count(sTouches, TouchPhase::Began, &Touch::phase) > 0;
}

bool WasMouseReleased()
{
    return !sTouches.empty() && IsOver(sTouches.front());
}

bool WasKeyPressed(Key key)
{
    return std::ranges::count(sKeys, key) > 0;
}

const std::string& TypedText()
{
    return sTyped;
}

bool WantsText()
{
    return sWantsText;
}

void SetWantsText(bool wants)
{
    sWantsText = wants;
}

void Rest(double seconds)
{
    sRestsUntil = std::max(sRestsUntil, Clock::RealTime() + seconds);
}

void EndRest()
{
    sRestsUntil = 0;
}

void PressPointer(Vec2 pixel, int id)
{
    sFed.push_back(Touch{id, pixel, TouchPhase::Began});
}

void MovePointer(Vec2 pixel, int id)
{
    sFed.push_back(Touch{id, pixel, TouchPhase::Moved});
}

void ReleasePointer(Vec2 pixel, int id)
{
    sFed.push_back(Touch{id, pixel, TouchPhase::Ended});
}

void CancelPointer(int id)
{
    sFed.push_back(Touch{id, {}, TouchPhase::Cancelled});
}

void PressKey(Key key)
{
    sFed.push_back(key);
}

void TypeText(std::string_view text)
{
    sFed.push_back(std::string(text));
}

void FeedFrameBreak()
{
    sFed.push_back(FrameBreak{});
}

bool IsDrained()
{
    return sFed.empty();
}

} // namespace engine::Input
