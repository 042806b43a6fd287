#include "games/kit/pause/patience.h"

#include "engine/time/clock.h"
#include "foundation/audio/audio_manager.h"

namespace Zelto {

bool Patience::IsOver(bool isWaiting)
{
    const bool isQuiet = isWaiting && !AudioManager::GetInstance()->IsDubAudioPlaying();
    mQuietFor = isQuiet ? mQuietFor + Clock::FrameTime() : 0;
    if (mQuietFor < mSeconds)
        return false;
    mQuietFor = 0;
    return true;
}

} // namespace Zelto
