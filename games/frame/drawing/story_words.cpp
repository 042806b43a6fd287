/*
 * Turns the short words of a story into calls to the audio manager, the puppets, the camera and
 * the event manager. The words are static and keep no state, so whatever lasts, such as a voice or
 * a framing, lives in what they call. Plays and Voice return handles that a story's routine can
 * await; the others return nothing and leave the timing to the story.
 */
#include "games/frame/drawing/story_words.h"

#include "foundation/audio/audio_manager.h"
#include "games/kit/camera/camera_switch_util.h"

namespace Zelto::Draw {
namespace {

/// Of the way that is left, in each frame: the stories are tuned for 60 a second.
constexpr float kEasedShare = 0.1f;

} // namespace

void StoryWords::Send(InternalEvt event, const EventArgument& argument)
{
    EventManager::SendMessage(event, argument);
}

void StoryWords::Mascot(int code, bool loop)
{
    // The flag travels as 0 or 1 beside the code, so a listener must unpack exactly this array of
    // two ints.
    Send(CMD_IP_CHANGE_STATE, std::array<int, 2>{code, loop});
}

StoryWords::Playing StoryWords::Plays(const Ref<Puppet>& puppet, Name animation, bool loop)
{
    return {puppet->Play(animation, loop), puppet};
}

void StoryWords::Playing::Then(Name next, bool loop) const
{
    // The name is copied into a string, because the view may point to text that is gone by the
    // time the animation ends.
    OnComplete({puppet.get(), [puppet = puppet, next = std::string(next), loop] { puppet->Play(next, loop); }});
}

StoryWords::Speaking StoryWords::Voice(Name name, Action then)
{
    const Speaking speaking;
    // The callback keeps a copy of the handle that is returned, and both stand for the same wait.
    // It is set before `then` runs, so `then` already finds the voice marked as over.
    AudioManager::GetInstance()->PlayAudioFromResource(_audioPath, name, Unowned([speaking, then] {
                                                           speaking.Set(true);
                                                           then();
                                                       }));
    return speaking;
}

void StoryWords::Effect(Name name, AssetCategory category)
{
    AudioManager::GetInstance()->PlayMajorEffectAudio(category, name);
}

void StoryWords::MinorEffect(Name name, bool loop)
{
    // Only a loop, which goes on under the voices, takes the overload that sets the channel's volume.
    if (loop)
        AudioManager::GetInstance()->PlayMinorEffectAudio(DRAW, name, Action(), Looping);
    else
        AudioManager::GetInstance()->PlayMinorEffectAudio(DRAW, name);
}

void StoryWords::StopMinorEffect()
{
    AudioManager::GetInstance()->StopMinorEffectAudio();
}

void StoryWords::Music(Name name)
{
    AudioManager::GetInstance()->PlayBackgroundMusic(name);
}

void StoryWords::PauseMusic()
{
    AudioManager::GetInstance()->PauseBackgroundMusic();
}

void StoryWords::Framing(Prop layer, float x, float y, float scale)
{
    CameraSwitchUtil::CameraSwitch(*layer, x, y, scale, false, 0);
}

// Over can't be made from a bare number implicitly, so a duration without it does not compile and
// can't be mistaken for a coordinate or scale.
void StoryWords::Framing(Prop layer, float x, float y, float scale, Over time)
{
    CameraSwitchUtil::CameraSwitch(*layer, x, y, scale, true, time.seconds);
}

void StoryWords::Framing(Prop layer, float left, float bottom, float right, float top, float scale)
{
    CameraSwitchUtil::CameraSwitch(*layer, left, bottom, right, top, scale, false, 0);
}

void StoryWords::Framing(Prop layer, float left, float bottom, float right, float top, float scale, Over time)
{
    CameraSwitchUtil::CameraSwitch(*layer, left, bottom, right, top, scale, true, time.seconds);
}

void StoryWords::RestFraming(Prop layer)
{
    CameraSwitchUtil::ResetCameraSwitch(*layer);
}

void StoryWords::EaseToward(Prop layer, float left, float bottom, float right, float top, float scale)
{
    // Of 100 units 90 are left after one call, 81 after two and about 10 after 22. The layer slows
    // down as it nears its goal, and a story must call this in each frame to keep it moving.
    CameraSwitchUtil::UpdateRectCameraSwitch(*layer, left, bottom, right, top, scale, 1, kEasedShare);
}

} // namespace Zelto::Draw
