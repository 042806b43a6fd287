/*
 * Carries out the shared story words for animations, voices and bouncing props. Each VoiceFrom
 * makes a pending result, gives the audio manager an action from EndOf that settles it, and
 * returns it, so a caller can await the voice, pass `then`, or do both. The bounces all go through
 * Bounce, which is two scale tweens in a row.
 */
#include "games/kit/story/story_words.h"

namespace Zelto {
namespace {

constexpr float kBounceSeconds = 0.2f; // Of the way between its size and the largest.

} // namespace

StageWords::Playing StageWords::Plays(const Ref<Puppet>& puppet, Name animation, bool loop)
{
    return {puppet->Play(animation, loop), puppet};
}

void StageWords::Playing::Then(Name next, bool loop) const
{
    // `next` is only a view, so it is copied into a string that lasts until the animation ends.
    OnComplete({puppet.get(), [puppet = puppet, next = std::string(next), loop] { puppet->Play(next, loop); }});
}

void StageWords::StopSounds()
{
    StopVoice();
    AudioManager::GetInstance()->StopMajorEffectAudio();
    StopMinorEffect();
}

StageWords::Speaking StageWords::VoiceFrom(Name folder, Name name, Action then)
{
    const Speaking speaking;
    AudioManager::GetInstance()->PlayAudioFromResource(folder, name, EndOf(speaking, std::move(then)));
    return speaking;
}

StageWords::Speaking StageWords::VoiceFrom(AssetCategory category, Name name, Action then)
{
    const Speaking speaking;
    AudioManager::GetInstance()->PlayDubAudioFromResource(category, name, EndOf(speaking, std::move(then)));
    return speaking;
}

StageWords::Speaking StageWords::VoiceFromFile(const std::optional<std::string>& path, Action then)
{
    const Speaking speaking;
    AudioManager::GetInstance()->PlayDubAudioFromFile(path, EndOf(speaking, std::move(then)));
    return speaking;
}

Action StageWords::EndOf(const Speaking& speaking, Action then)
{
    return Unowned([speaking, then = std::move(then)] {
        // The result is set first, so that `then` already finds this voice ended.
        speaking.Set(true);
        then();
    });
}

void StageWords::DestroyChildren(Prop parent)
{
    for (const Ref<Object>& child : parent->Children())
        child->Destroy();
}

Sequence StageWords::Bounce(Prop prop, float growSeconds, float settleSeconds, float most, float rest)
{
    return Sequence().Append(TweenScale(prop, most, growSeconds)).Append(TweenScale(prop, rest, settleSeconds));
}

Sequence StageWords::BounceIn(Prop prop, float growSeconds, float most)
{
    // Set at once and not within the sequence, so the prop does not show at its old size before
    // the first tween moves it.
    prop->SetScale(0);
    return Bounce(prop, growSeconds, kBounceSeconds, most);
}

Sequence StageWords::BounceOut(Prop prop, float shrinkSeconds)
{
    // With the default, 0.2 seconds up to 1.2 and 0.4 down to 0, so 0.6 in all.
    return Bounce(prop, kBounceSeconds, shrinkSeconds, 1.2f, 0);
}

} // namespace Zelto
