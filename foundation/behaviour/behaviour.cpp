/*
 * Lets components wait and play sounds without outliving their own visibility. The free functions
 * test the component when they are called, and for voices WhileActive tests it again when the
 * action is due. The members of Behaviour pass themselves to these functions and make themselves
 * the owner of the action.
 */
#include "foundation/behaviour/behaviour.h"

#include "foundation/audio/audio_manager.h"

namespace Zelto::BehaviourExtension {
namespace {

// The test sits inside the lambda, so it sees the state at the end of the voice and not at its
// start. The captured reference may be none by then, which IsInactive also covers.
Action WhileActive(const Ref<Component>& behaviour, Action action)
{
    return Unowned([behaviour, action = std::move(action)] {
        if (!IsInactive(behaviour))
            action();
    });
}

} // namespace

bool IsInactive(const Ref<Component>& behaviour)
{
    // The test for none must come first, as the other two go through the reference.
    return !behaviour || behaviour->IsLeaving() || !behaviour->IsActive();
}

void WaitMoment(const Ref<Component>& behaviour, float seconds, Action action)
{
    if (!IsInactive(behaviour))
        behaviour->After(seconds, std::move(action));
}

void PlayDubAudioFromResource(const Ref<Component>& behaviour, const std::string& name, Action action)
{
    if (!IsInactive(behaviour))
        AudioManager::GetInstance()->PlayDubAudioFromResource(name, WhileActive(behaviour, std::move(action)));
}

void PlayDubAudioFromFile(const Ref<Component>& behaviour, const std::string& path, Action action)
{
    if (!IsInactive(behaviour))
        AudioManager::GetInstance()->PlayDubAudioFromFile(path, WhileActive(behaviour, std::move(action)));
}

void PlayMajorEffectAudio(const Ref<Component>& behaviour, const std::string& name)
{
    if (!IsInactive(behaviour))
        AudioManager::GetInstance()->PlayMajorEffectAudio(name);
}

void PlayMinorEffectAudio(const Ref<Component>& behaviour, const std::string& name)
{
    if (!IsInactive(behaviour))
        AudioManager::GetInstance()->PlayMinorEffectAudio(name);
}

} // namespace Zelto::BehaviourExtension

namespace Zelto {

void Behaviour::WaitMoment(float seconds, const Then& then)
{
    // A bare lambda has been stored as Unowned in Then; OwnedBy ties it to this behaviour before
    // it is passed on.
    BehaviourExtension::WaitMoment(this, seconds, then.OwnedBy(this));
}

void Behaviour::PlayDubAudioFromResource(const std::string& name, const Then& then)
{
    BehaviourExtension::PlayDubAudioFromResource(this, name, then.OwnedBy(this));
}

void Behaviour::PlayDubAudioFromFile(const std::string& path, const Then& then)
{
    BehaviourExtension::PlayDubAudioFromFile(this, path, then.OwnedBy(this));
}

void Behaviour::PlayMajorEffectAudio(const std::string& name)
{
    BehaviourExtension::PlayMajorEffectAudio(this, name);
}

void Behaviour::PlayMinorEffectAudio(const std::string& name)
{
    BehaviourExtension::PlayMinorEffectAudio(this, name);
}

void Behaviour::StopDubAudio()
{
    // There is no test for activity and no link to a caller: this cuts whatever line is on the
    // shared channel, whichever page started it.
    AudioManager::GetInstance()->StopDubAudio();
}

void Behaviour::StopMinorEffectAudio()
{
    AudioManager::GetInstance()->StopMinorEffectAudio();
}

bool Behaviour::IsDubAudioPlaying()
{
    return AudioManager::GetInstance()->IsDubAudioPlaying();
}

} // namespace Zelto
