/*
 * Lays out the saved progress of the nature series, with 25 levels in its book and the name it is
 * saved under.
 */
#pragma once

#include "foundation/log/log.h"
#include "games/books/frame/data/progress.h"

namespace Zelto::Nature {

constexpr int kLevelsInBook = 25;

struct NatureBook : PictureBook::BookProgress<PictureBook::LevelProgress, kLevelsInBook>
{
    void SetLevelComplished(int index)
    {
        // The base runs first, so the log reads the index after the completion.
        BookProgress::SetLevelComplished(index);
        Log::I("unlocked:{}", MemoryCache::RecentUnlockedLevelIndex);
    }
};

struct GameSave : PictureBook::SaveableProgress<GameSave, NatureBook, 1>
{
    static constexpr char NAME[] = "nature.save";
};

} // namespace Zelto::Nature
