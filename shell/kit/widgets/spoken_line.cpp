#include "shell/kit/widgets/spoken_line.h"

namespace Zelto {
namespace {

constexpr int kTalkTrack = 1;
constexpr float kTalkFadeSeconds = 0.15f;

} // namespace

COMPONENT(SpokenLine);

void SpokenLine::Speak()
{
    mIsSpeaking = true;
    if (speaker)
        speaker->Loop("talk", kTalkTrack);
    PlayDubAudioFromResource(voice, {this, &SpokenLine::FallSilent});
}

void SpokenLine::FallSilent()
{
    mIsSpeaking = false;
    if (speaker)
        speaker->Clear(kTalkTrack, kTalkFadeSeconds);
}

void SpokenLine::OnHidden()
{
    if (!mIsSpeaking)
        return;
    FallSilent();
    StopDubAudio();
}

} // namespace Zelto
