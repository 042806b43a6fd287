#pragma once

namespace Zelto::Draw {

// Every drawing pack has this shape. A chapter is one printed book.
inline constexpr int kChapters = 4, kLevelsInChapter = 4, kLevels = kChapters * kLevelsInChapter;

/// A level's place in the lists that run over the whole pack.
constexpr int LevelIndex(int chapter, int level)
{
    return chapter * kLevelsInChapter + level;
}

} // namespace Zelto::Draw
