/*
 * Keeps a flag up from the start of the line until its callback, and on hiding stops the dub audio
 * only while the flag is up.
 */
#include "shell/kit/widgets/spoken_line.h"

namespace Zelto {

COMPONENT(SpokenLine);

void SpokenLine::Speak()
{
    mIsSpeaking = true;
    PlayDubAudioFromResource(voice, [this] { mIsSpeaking = false; });
}

void SpokenLine::OnHidden()
{
    if (std::exchange(mIsSpeaking, false))
        StopDubAudio();
}

} // namespace Zelto
