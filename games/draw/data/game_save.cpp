/*
 * Creates the first pack's save and answers questions about its progress. The lists in a save may
 * be shorter than the pack, so the getters lengthen them before handing them out.
 */
#include "games/draw/data/game_save.h"

#include "foundation/log/log.h"

namespace Zelto::Draw {
namespace {

class GameSaveFactory final : public JsonSaveableFactory<GameSave>
{
public:
    std::shared_ptr<ISaveable> Create(const std::string& file) override
    {
        // A file that cannot be parsed gives a fresh save with both first-time flags set.
        if (const std::shared_ptr<GameSave> read = Parse(file))
            return read;
        const auto fresh = std::make_shared<GameSave>();
        fresh->isFirst = fresh->isFirstFood = true;
        return fresh;
    }
};

template <class List>
List& AtLeast(int length, List& list)
{
    // Asking for the last entry makes the list long enough: for a length of 4, entry 3.
    EntryOrAdded(list, length - 1);
    return list;
}

} // namespace

void GameSave::Register()
{
    Saveable::Register<GameSaveFactory>();
}

std::deque<GameSave::Book::Level>& GameSave::Book::GetLevels()
{
    return AtLeast(Common::kLevelsInChapter, levels);
}

std::deque<GameSave::Book>& GameSave::GetBooks()
{
    return AtLeast(Common::kChapters, books);
}

std::deque<GameSave::Chapters>& GameSave::GetChapters()
{
    return AtLeast(Common::kLevels, chapters);
}

int& GameSave::PlayCountOf(int chapter, int level)
{
    return EntryOrAdded(chapters, Common::LevelIndex(chapter, level)).PlayCount;
}

bool GameSave::IsComplished() const
{
    // The size is checked too, since all_of is true for an empty list.
    return books.size() >= Common::kChapters && std::ranges::all_of(books, &Book::IsComplished);
}

// Leaves isPlayedCollectUnlock alone, so the album still celebrates levels finished this way.
void GameSave::SetBookComplished(int index)
{
    Book& book = BookAt(index);
    for (Book::Level& level : book.GetLevels())
        level.complished = level.isPlayedUnlock = true;
    book.isPlayedUnlock = book.startPlotPlayed = book.endPlotPlayed = true;
}

void GameSave::SetPlanetComplished()
{
    for (int index = 0; index < std::ssize(GetBooks()); ++index)
        SetBookComplished(index);
}

void GameSave::AddCollectImg(int levelId, const std::string& image)
{
    mCollectImgLists[levelId] = image;
    Log::D("collect:levelId:{}  img:{}", levelId, image);
}

} // namespace Zelto::Draw
