/*
 * Reads and updates what the saves hold: stars per level, the difficulty and the page types
 * already played. Stored values are checked when read, not when written.
 */
#include "games/books/frame/data/progress.h"

#include <algorithm>

namespace Zelto::PictureBook {
namespace {

constexpr int kPartsOfLevel = 2, kMostStars = 3;

} // namespace

int LevelProgress::GetStarTotalCount() const
{
    int count = 0;
    for (const int star : stars)
        count += std::clamp(star, 0, kMostStars); // The file may be damaged.
    return count;
}

void LevelProgress::SetStars(int part, int star)
{
    // Both entries are made at once, so after the find game alone with 2 stars the list is {2, 0}.
    EntryOrAdded(stars, kPartsOfLevel - 1);
    stars[part] = std::max(stars[part], star);
}

Difficulty Progress::GetDifficulty() const
{
    // Missing settings count as 0, and a number outside the range falls back to Simple.
    const auto stored = Difficulty(settings ? settings->difficulty : 0);
    return stored >= Difficulty::Simple && stored <= Difficulty::Difficult ? stored : Difficulty::Simple;
}

bool Progress::IsGameTypePlayed(const std::string& type) const
{
    return std::ranges::count(playedGameTypes, type) > 0;
}

bool Progress::IsGameTypeTutorialPlayed(const std::string& type) const
{
    return std::ranges::count(tutorialPlayedGameTypes, type) > 0;
}

} // namespace Zelto::PictureBook
