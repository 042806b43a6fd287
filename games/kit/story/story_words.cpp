#include "games/kit/story/story_words.h"

namespace Zelto {
namespace {

Action EndOf(const StageWords::Speaking& speaking, Action then)
{
    return Unowned([speaking, then = std::move(then)] {
        speaking.Set(true);
        then();
    });
}

} // namespace

StageWords::Playing StageWords::Plays(const Ref<Puppet>& puppet, Name animation, bool loop)
{
    return {puppet->Play(animation, loop), puppet};
}

void StageWords::Playing::Then(Name next, bool loop) const
{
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

} // namespace Zelto
