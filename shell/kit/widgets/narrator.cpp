/*
 * Compares in each frame whether dubbed audio is playing with what the last frame saw, and starts
 * or clears the mouth's animation only when that has changed.
 */
#include "shell/kit/widgets/narrator.h"

#include "engine/puppet/puppet.h"
#include "foundation/audio/audio_manager.h"

namespace Zelto {
namespace {

constexpr int kMouthTrack = 1;
constexpr float kMouthClosingSeconds = 0.15f;

} // namespace

COMPONENT(Narrator);

void Narrator::OnFrame()
{
    const bool isHeard = AudioManager::GetInstance()->IsDubAudioPlaying();
    if (isHeard == mIsTalking)
        return;
    mIsTalking = isHeard;
    if (isHeard)
        Get<Puppet>()->Loop("talk", kMouthTrack);
    else
        Get<Puppet>()->Clear(kMouthTrack, kMouthClosingSeconds);
}

} // namespace Zelto
