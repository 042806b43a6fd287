// Both alphabet games have their book in one series of the catalogue.

#include "foundation/catalogue/series_manager.h"
#include "games/cardalphabet/runner/data/game_data_manager.h"
#include "games/cardalphabet/tree/data/game_data_manager.h"

namespace Zelto {
namespace {

constexpr int kSeries = 8;

/// The runner knows its book by name. The tree game takes the first of the others.
struct AlphabetSeries final : GamePayloadHandler
{
    using Runner = CardAlphabet::GameDataManager;
    using Tree = Card::Alphabet::GameDataManager;

    static AlphabetSeries& GetInstance()
    {
        static AlphabetSeries sInstance;
        return sInstance;
    }

    void SetGamePayload(const std::vector<BookPayload>& books) override
    {
        std::vector<BookPayload> runners, others;
        for (const BookPayload& book : books)
            (book.book_name == Runner::kBookId ? runners : others).push_back(book);
        mRunner.SetGamePayload(runners);
        mTree.SetGamePayload(others);
    }

private:
    Runner& mRunner = Runner::GetInstance();
    Tree& mTree = Tree::GetInstance();
};

[[maybe_unused]] const bool kIsInCatalogue = SeriesManager::Register(kSeries, AlphabetSeries::GetInstance);

} // namespace
} // namespace Zelto
