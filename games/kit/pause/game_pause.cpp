/*
 * Showing the dialog freezes game time, turns recognition off under one tag and holds the voice
 * line, and EndPause undoes all three. GoOn, Leave and OnHidden all end there, and whichever comes
 * first decides whether the held line is said.
 */
#include "games/kit/pause/game_pause.h"

#include "engine/time/clock.h"
#include "foundation/audio/dub_audio_player.h"
#include "recognition/services/animal_math_service.h"
#include "recognition/services/card_service.h"

namespace Zelto {
namespace {

constexpr char kPauseTag[] = "GamePause";

} // namespace

COMPONENT(GamePause);

void GamePause::OnShown()
{
    mIsOn = true;
    Clock::SetTimeScale(0);
    AiCore::DisableRecognition(kPauseTag);
    if (DubAudioPlayer* voice = DubAudioPlayer::Get())
        voice->HoldLine();
}

void GamePause::OnHidden()
{
    EndPause(!IsLeaving());
}

bool GamePause::EndPause(bool speaks)
{
    // After a GoOn at the start of a fade, the later OnHidden finds false here and changes
    // nothing.
    if (!std::exchange(mIsOn, false))
        return false;
    Clock::SetTimeScale(1);
    AiCore::EnableRecognition(kPauseTag);
    // Also what was being read as the pause began.
    if (CardService::IsEnabled())
        CardService::LookNow();
    if (AnimalMathService::IsEnabled())
        AnimalMathService::LookNow();
    DubAudioPlayer* voice = DubAudioPlayer::Get();
    if (voice && !speaks)
        voice->DropHeldLine();
    return voice && voice->SayHeldLine();
}

} // namespace Zelto
