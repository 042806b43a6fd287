/*
 * Two tutorials for pointing at the page, one that acts it out and one that only reminds. The
 * first takes its steps by name through Perform: PlayAudio1 brings the camera and the position
 * back to the values noted in OnCreated, and Point moves both to a close-up. The second is a
 * routine, Remind, that opens, speaks, rocks the hand, closes and calls doneCallback; Stop breaks
 * it off.
 */
#include "games/books/frame/find/find_tutorials.h"

#include "engine/animation/state_player.h"
#include "engine/motion/tween.h"
#include "engine/ui/image.h"
#include "games/books/frame/find/find_rules.h"
#include "games/books/frame/scenes/pointing_scene.h"

namespace Zelto::PictureBook {
namespace {

constexpr float kCloseUpDegrees = 10;
constexpr Vec2 kCloseUpShift{-150, 150};
// One round takes 4 × 0.4 = 1.6 seconds and ends at 0, so the next one starts without a jump.
constexpr float kHandRocking[] = {20, 0, -20, 0};

} // namespace

COMPONENT(GameFindTutorialAnimator);
COMPONENT(GameFindTutorialSimpleAnimator);

void GameFindTutorialAnimator::OnCreated()
{
    mFov = _RenderCamera->fieldOfView;
    mPosition = object().AnchoredPosition();
}

void GameFindTutorialAnimator::SetQuestion(SpritePtr page, SpritePtr thing, Point2f place) const
{
    Get<Image>("Page")->SetLoaded(page);
    Get<Image>("Tablet/Thing")->SetLoaded(thing);
    // Measured from the middle of the page with y upwards: (0.75, 0.25) on 800 by 600 gives (200,
    // 150).
    Get("Page/Spot")->SetAnchoredPosition(PlaceOfPagePoint(place, Get("Page")->Size()));
}

bool GameFindTutorialAnimator::Perform(std::string_view operation)
{
    if (operation == "PlayAudio1")
        PlayAudio1();
    else if (operation == "PlayAudio2")
        PlayAudio2();
    else if (operation == "PlayAudio3")
        PlayAudio3();
    else if (operation == "Point")
        Point();
    else
        return false;
    return true;
}

void GameFindTutorialAnimator::PlayAudio1()
{
    PlayDubAudioFromResource("Au_Tutorial_Find_1");
    TweenFieldOfView(_RenderCamera, mFov, 1);
    object().SetAnchoredPosition(mPosition);
}

void GameFindTutorialAnimator::PlayAudio3()
{
    if (!object().FindInAncestors<PointingScene>()->HasFingerRested()) // Nobody asks for the finger that is there.
        PlayDubAudioFromResource("Au_Tutorial_Find_3");
}

void GameFindTutorialAnimator::Point()
{
    PlayDubAudioFromResource("Au_Tutorial_Find_4");
    TweenFieldOfView(_RenderCamera, kCloseUpDegrees, 1);
    TweenAnchoredPosition(object(), mPosition + kCloseUpShift, 1);
}

void GameFindTutorialAnimator::Stop() const
{
    Get<StatePlayer>()->SetEnabled(false);
    StopDubAudio();
}

void GameFindTutorialAnimator::Restart() const
{
    Get<StatePlayer>()->Play();
}

Routine GameFindTutorialSimpleAnimator::Remind()
{
    const Pending<bool> open;
    Show({this, [open] { open.Set(true); }});
    co_await open;
    co_await Say("Au_Tutorial_Find_3");

    // Not awaited, unlike the line before, so that the hand rocks while this is spoken.
    Say("Au_Tutorial_Find_4");
    const Sequence rocking;
    for (const float degrees : kHandRocking)
        rocking.Append(TweenAngles(Get("Image"), {0, 0, degrees}, 0.4f).SetEase(Ease::Linear));
    co_await rocking.SetLoops(2);
    co_await Seconds(1.2);
    Dismiss();
    doneCallback();
}

Pending<bool> GameFindTutorialSimpleAnimator::Say(const std::string& clip)
{
    const Pending<bool> spoken;
    PlayDubAudioFromResource(clip, [this, spoken] {
        mIsSpeaking = false;
        spoken.Set(true);
    });
    // Set after the call: should starting this clip end an earlier one, that one's callback can't
    // clear the flag for this one.
    mIsSpeaking = true;
    return spoken;
}

void GameFindTutorialSimpleAnimator::Stop()
{
    // Ends Remind wherever it stands, so doneCallback is not run for a reminder that is broken
    // off.
    StopTasks();
    // Only its own voice: by now the cat may be praising the child.
    if (std::exchange(mIsSpeaking, false))
        StopDubAudio();
}

} // namespace Zelto::PictureBook
