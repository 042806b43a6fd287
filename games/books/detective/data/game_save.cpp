/*
 * Keeps the progress of the detective books. A level's questionProgress counts finds during its
 * first game, is full between the two games, and returns to 0 after the second.
 */
#include "games/books/detective/data/game_save.h"

namespace Zelto::TOLV {

void DetectiveLevel::SetPart1Complished(int star)
{
    LevelProgress::SetPart1Complished(star);
    // Filling the count is what makes IsPart1Complished true, even if fewer things were counted
    // one by one.
    questionProgress = kAllFound;
}

void DetectiveLevel::SetPart2Complished(int star)
{
    LevelProgress::SetPart2Complished(star);
    // From here on HasBegun rests on the stars alone.
    questionProgress = 0;
}

int GameSave::LastBegunBook() const
{
    // Later books overwrite earlier ones: with finds in books 0 and 3 the result is 3. This index
    // counts from 0.
    int last = 0;
    for (int index = 0; index < std::ssize(books); ++index)
        if (std::ranges::any_of(books[index].levels, &DetectiveLevel::HasBegun))
            last = index;
    return last;
}

void GameSave::SetBookComplished(int bookIndex)
{
    Book& book = BookAt(bookIndex);
    for (int level = 0; level < kLevelsInBook; ++level)
        book.SetLevelComplished(level);
    book.startPlotPlayed = book.endPlotPlayed = true;
}

void GameSave::SetPlanetComplished()
{
    for (int book = 0; book < kBooks; ++book)
        SetBookComplished(book);
    settingsTutorialPlayed = startPlotPlayed = endPlotPlayed = true;
    plot3Played = plot4Played = plot5Played = true;
}

} // namespace Zelto::TOLV
