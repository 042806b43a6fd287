/*
 * Reads the time limit level, with Medium for missing settings or a number outside the enum, and
 * registers the save's factory.
 */
#include "foundation/saves/global_game_save.h"

namespace Zelto {

TimeLimitLevel GlobalGameSave::GetTimeLimitLevel() const
{
    using enum TimeLimitLevel;
    const bool isValid = settings && settings->timeLimitLevel >= SHORT && settings->timeLimitLevel <= UNLIMITED;
    return isValid ? settings->timeLimitLevel : Medium;
}

void GlobalGameSave::Register()
{
    Saveable::Register<GlobalGameSaveFactory>();
}

} // namespace Zelto
