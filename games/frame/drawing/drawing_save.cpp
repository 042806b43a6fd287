/*
 * Gives access to the progress of books and levels, adding missing entries on demand, so that an
 * old or empty save can be used like a full one. It also repairs play counters and the paths of
 * album pictures.
 */
#include "games/frame/drawing/drawing_save.h"

#include <limits>

#include "engine/storage/files.h"
#include "engine/storage/folders.h"

namespace Zelto::Draw {
namespace {

template <class List>
List& AtLeast(int length, List& list)
{
    // Asking for the last entry fills the list up to it; a longer list is not cut.
    EntryOrAdded(list, length - 1);
    return list;
}

} // namespace

std::deque<DrawingSave::Book::Level>& DrawingSave::Book::GetLevels()
{
    return AtLeast(kLevelsInChapter, levels);
}

std::deque<DrawingSave::Book>& DrawingSave::GetBooks()
{
    return AtLeast(kChapters, books);
}

std::deque<DrawingSave::Chapters>& DrawingSave::GetChapters()
{
    return AtLeast(kLevels, chapters);
}

int& DrawingSave::PlayCountOf(int chapter, int level)
{
    int& count = EntryOrAdded(chapters, LevelIndex(chapter, level)).PlayCount;
    // A damaged counter would pick a question that does not exist, or overflow at the next play.
    if (count < 0 || count == std::numeric_limits<int>::max())
        count = 0;
    return count;
}

bool DrawingSave::FindPictures()
{
    bool hasMoved = false;
    for (Book& book : books) {
        for (Book::Level& level : book.levels) {
            // Keeps only the file name: "/old/a.png" is looked for as "a.png" in the data folder's
            // "tmp". If it is in neither place, the old path stays.
            const std::string moved = DataFolder() + "/tmp/" + FileNameOf(level.collectImgPath);
            if (FileExists(level.collectImgPath) || !FileExists(moved))
                continue;
            level.collectImgPath = moved;
            hasMoved = true;
        }
    }
    return hasMoved;
}

bool DrawingSave::IsComplished() const
{
    // The size is checked because `all_of` is true for an empty list.
    return books.size() >= kChapters && std::ranges::all_of(books, &Book::IsComplished);
}

void DrawingSave::SetBookComplished(int index)
{
    Book& book = BookAt(index);
    // `GetLevels` first adds the missing levels, so that they are marked too.
    for (Book::Level& level : book.GetLevels())
        level.complished = level.isPlayedUnlock = true;
    book.isPlayedUnlock = book.startPlotPlayed = book.endPlotPlayed = true;
}

void DrawingSave::SetPlanetComplished()
{
    for (int index = 0; index < std::ssize(GetBooks()); ++index)
        SetBookComplished(index);
}

} // namespace Zelto::Draw
