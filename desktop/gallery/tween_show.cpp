/*
 * Plays one tween of the chosen kind on the component's own object, without end. OnStarted takes
 * the tween from Make and lays the ease and the loop over it. Single tweens run back and forth,
 * while the sequence leads back to its start by itself and is restarted. The kind has to fit the
 * object: Count needs a Text, Fill an Image, Scroll a ScrollView, FadeGroup a CanvasGroup and Zoom
 * a Camera.
 */
#include "engine/motion/tween.h"
#include "engine/ui/camera.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "engine/widgets/scroll_view.h"

namespace desk {

using namespace engine;

/// For the gallery scene of the tests, which cannot start a tween by itself: plays one of a kind, again and again.
class TweenShow final : public Component
{
public:
    enum class Kind
    {
        Move,
        Path,
        Scale,
        Size,
        Turn,
        Tint,
        Fade,
        ShakePlace,
        ShakeTurn,
        Count,
        Jump,
        TurnBy,
        Fill,
        Scroll,
        FadeGroup,
        Zoom,
        InARow
    };

    Kind kind = Kind::Move;
    Ease ease = kDefaultEase;
    FIELDS(kind, ease)

private:
    static constexpr float kSeconds = 1, kReach = 110;

    void OnStarted() override
    {
        // Make builds its targets from the object's present state, so place and size must be set
        // before the component starts.
        Make().SetEase(ease).SetLoops(kEndless, kind == Kind::InARow ? Loop::Restart : Loop::BackAndForth);
    }

    Tween Make()
    {
        const Vec3 start = object().LocalPosition();
        switch (kind) {
        case Kind::Move: return TweenLocalY(object(), start.y + kReach, kSeconds);
        case Kind::Path:
            // With the start at (0, 0), the path leads through (-55, 110) to (55, 110).
            return TweenLocalPath(object(), {start + Vec3(-kReach / 2, kReach), start + Vec3(kReach / 2, kReach)},
                                  kSeconds);
        case Kind::Scale: return TweenScale(object(), 1.6f, kSeconds);
        // Half the width and double the height: 100 by 100 becomes 50 by 200.
        case Kind::Size: return TweenRelativeSize(object(), object().Size() * Vec2{0.5, 2}, kSeconds);
        // 200 degrees can also be reached by turning 160 the other way, so the direction has to be
        // settled here.
        case Kind::Turn: return TweenAngles(object(), {0, 0, 200}, kSeconds, Turn::AsGiven);
        case Kind::Tint: return TweenColor(Get<Graphic>(), Color::Hex(0xFF7D62), kSeconds);
        case Kind::Fade: return TweenAlpha(Get<Graphic>(), 0, kSeconds);
        case Kind::ShakePlace: return ShakePosition(object(), kSeconds, {.strength = {40, 40}});
        case Kind::ShakeTurn: return ShakeAngles(object(), kSeconds, {.strength = {0, 0, 40}});
        case Kind::Count:
            // The conversion to int drops the fraction: 99.9 still shows 99, and 100 appears at
            // the very end.
            return TweenValue(0, 100, kSeconds,
                              {this, [this](float value) { Get<Text>()->text = std::to_string(int(value)); }});
        case Kind::Jump: return TweenLocalJump(object(), start + Vec3(kReach, 0), kReach, 2, kSeconds);
        case Kind::TurnBy: return TweenTurnBy(object(), {0, 180, 0}, kSeconds);
        case Kind::Fill: return TweenFillAmount(Get<Image>(), 0, kSeconds);
        case Kind::Scroll: return TweenScrollX(Get<ScrollView>(), 1, kSeconds);
        case Kind::FadeGroup: return TweenAlpha(Get<CanvasGroup>(), 0, kSeconds);
        // The target is a quarter of the present angle, for example 60 down to 15.
        case Kind::Zoom: return TweenFieldOfView(Get<Camera>(), Get<Camera>()->fieldOfView / 4, kSeconds);
        // The one kind that leaves the switch, for the sequence below.
        case Kind::InARow: break;
        }
        // A round takes 2 seconds: up during the first third, still during the second, turned and
        // shrunk together in the last, and then everything back within one second. Join runs
        // beside the step appended before it. The way back ends at angle 0 and scale 1, so an
        // object that starts otherwise would jump at the first restart.
        return Sequence()
            .Append(TweenLocalY(object(), start.y + kReach, kSeconds / 3))
            .AppendPause(kSeconds / 3)
            .Append(TweenAngles(object(), {0, 0, 90}, kSeconds / 3))
            .Join(TweenScale(object(), 0.5f, kSeconds / 3))
            .Append(TweenLocalY(object(), start.y, kSeconds))
            .Join(TweenAngles(object(), {}, kSeconds))
            .Join(TweenScale(object(), 1, kSeconds));
    }
};

COMPONENT(TweenShow);

} // namespace desk
