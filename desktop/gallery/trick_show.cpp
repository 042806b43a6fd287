/*
 * Shows one engine feature, chosen by kind, on the component's own object. OnStarted prepares the
 * kinds that need it and then starts Alternate, which calls Switch once a second, on and off in
 * turn. Some kinds pass through Switch untouched, because contacts, a ray cast in each frame or an
 * endless tween drive them. Several share Light as their visible sign: full alpha for on, 0.4 for
 * off.
 */
#include "engine/animation/state_player.h"
#include "engine/assets/asset_source.h"
#include "engine/device/screen.h"
#include "engine/motion/tween.h"
#include "engine/physics/physics.h"
#include "engine/puppet/puppet.h"
#include "engine/time/clock.h"
#include "engine/ui/image.h"
#include "engine/video/video_player.h"

namespace desk {

using namespace engine;

/// For the gallery: what only code can ask of the engine, done to the own object and undone, every other second.
class TrickShow final : public Component
{
public:
    // The kind also decides what the object must carry: a Puppet for Stretch and StartOffset, a
    // VideoPlayer for PauseVideo, a StatePlayer and a Graphic for Flag, a child for Copy and
    // KillAtEnd.
    enum class Kind
    {
        Copy,
        KillAtEnd,
        RealTime,
        PauseVideo,
        Flag,
        Stretch,
        StartOffset,
        Trigger,
        Ray,
        Shake,
        Camera
    };
    Kind kind = Kind::Copy;
    FIELDS(kind)

private:
    void OnStarted() override
    {
        if (kind == Kind::Trigger) {
            Light(false);
            ContactsOf(object()).onEntered.Add({this, [this](Ref<Object>) { Light(true); }});
            ContactsOf(object()).onLeft.Add({this, [this](Ref<Object>) { Light(false); }});
        } else if (kind == Kind::RealTime) {
            // A full turn ends where it began, and the linear ease keeps the speed even, so the
            // endless loop shows no seam. 360 degrees in 2 seconds make half a turn a second.
            TweenTurnBy(object(), {0, 0, -360}, 2).SetEase(Ease::Linear).SetLoops(kEndless).InRealTime();
        } else if (kind == Kind::Stretch) {
            Get<Puppet>()->LoopStretch("joy", 0.2f, 0.7f);
        } else if (kind == Kind::StartOffset) {
            // With the time scale at 0 the puppet stands still, so what is seen is the pose at the
            // start offset.
            Get<Puppet>()->timeScale = 0;
            Get<Puppet>()->PlayFrom("joy", 0.45f);
        } else if (kind == Kind::PauseVideo) {
            Get<VideoPlayer>()->url = BuiltInAssets().DiskPath("Tests/Videos/apple.webm").value();
            Get<VideoPlayer>()->SetVolume(0);
        }
        // This runs for every kind; those that Switch does not name simply fall to its default.
        Start(Alternate());
    }

    void OnFrame() override
    {
        if (kind == Kind::Ray) // as long as its picture, to the right
            Light(bool(
                Physics::CastRay(object().WorldPosition().xy(), {1, 0}, object().Size().x / kCanvasUnitsPerWorldUnit)));
    }

    void OnDestroyed() override
    {
        // Both belong to the screen and not to this object, so they would outlast it. They are
        // reset whatever the kind, even if the last switch was on.
        SetViewportOffset({});
        SetScreenCameraPosition({});
    }

    /// A state's call.
    bool Perform(std::string_view operation) override
    {
        // The result says whether the name was known, and "Light" is the one name that is.
        if (operation == "Light")
            Light(true);
        return operation == "Light";
    }

    void Light(bool isOn) const { Get<Graphic>()->SetAlpha(isOn ? 1 : 0.4f); }

    Routine Alternate()
    {
        // The first switch comes after one second and is an on, so each off in Switch can rely on
        // an on before it.
        for (bool isOn = true;; isOn = !isOn) {
            co_await Seconds(1);
            Switch(isOn);
        }
    }

    void Switch(bool isOn)
    {
        switch (kind) {
        // The copy is expected right behind the original, as child 1. The object must therefore
        // start with a single child, or the off would destroy another one.
        case Kind::Copy:
            if (isOn)
                Child()->Copy(object())->SetAnchoredPosition({90, -60});
            else
                object().Child(1)->Destroy();
            break;
        // The tween would need 8 seconds but is ended after one, so the jump to its end can be
        // seen. The target is the mirrored place: from x = 40 it goes to -40, and in the next
        // round back to 40.
        case Kind::KillAtEnd:
            if (isOn)
                mTween = TweenLocalX(Child(), -Child()->LocalPosition().x, 8);
            else
                mTween.KillAtEnd();
            break;
        case Kind::PauseVideo: isOn ? Get<VideoPlayer>()->Play() : Get<VideoPlayer>()->Pause(); break;
        // Dimmed at each switch; the light returns when a state calls "Light" through Perform,
        // which shows that the call arrived.
        case Kind::Flag:
            Light(false);
            Get<StatePlayer>()->SetFlag("IsRun", isOn);
            break;
        case Kind::Shake: SetViewportOffset(isOn ? Vec2{0.01f, 0.01f} : Vec2()); break;
        case Kind::Camera: {
            // The canvas goes along with the camera; the object keeps its place in the world.
            const Vec3 place = object().WorldPosition();
            SetScreenCameraPosition(isOn ? Vec2{0.4f, 0} : Vec2());
            object().SetWorldPosition(place);
            break;
        }
        default: break;
        }
    }

    Ref<Object> Child() const { return object().Child(0); }

    // Kept from the on to the off, which happen in two separate calls of Switch.
    Tween mTween;
};

COMPONENT(TrickShow);

} // namespace desk
