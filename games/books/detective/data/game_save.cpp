#include "games/books/detective/data/game_save.h"

namespace Zelto::TOLV {

void DetectiveLevel::SetPart1Complished(int star)
{
    LevelProgress::SetPart1Complished(star);
    questionProgress = kAllFound;
}

void DetectiveLevel::SetPart2Complished(int star)
{
    LevelProgress::SetPart2Complished(star);
    questionProgress = 0;
}

bool GameSave::IsBookBegun(int index) const
{
    return index == 0 || std::ranges::any_of(EntryOrEmpty(books, index).levels, &DetectiveLevel::HasBegun);
}

int GameSave::LastBegunBook() const
{
    int last = kBooks - 1;
    while (!IsBookBegun(last))
        --last;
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
