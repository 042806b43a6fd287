#pragma once

#include <functional>
#include <map>
#include <set>
#include <vector>

#include "foundation/catalogue/book_payload.h"

namespace Zelto {

/// The catalogue: which series the app supports, and which books each of them has.
class SeriesManager
{
public:
    /// In the order of their planets.
    static constexpr int mSupportedSeries[] = {1, 8, 3, 5, 7, 10};
    /// Has no planet. Its books are kept in debug mode, where the test entry page leads to it.
    static constexpr int kSeriesForTesters = 6;

    static SeriesManager& GetInstance();

    /// A series registers at file level, and its data manager is asked for when it is first needed:
    ///
    ///     const bool kIsInCatalogue = SeriesManager::Register(7, GameDataManager::GetInstance);
    ///
    /// A supported series that nobody registers is passed over.
    static bool Register(int seriesId, std::function<GamePayloadHandler&()> handler);

    static bool IsSeriesSupported(int id);

    /// The entries of a book list that are valid and belong to a series that can be reached.
    static std::vector<BookPayload> UsableBooks(std::vector<BookPayload> books);

    /// Hands every series its books.
    void SetBookPayloads(std::vector<BookPayload> books);
    const std::vector<BookPayload>& GetBookPayloads() const { return mBookPayloads; }

    /// Sets a series up, unless that has been done in this run.
    void InitSeries(int id);

private:
    std::map<int, std::function<GamePayloadHandler&()>> mGamePayloadHandlers;
    std::set<int> mInitedSeries;
    std::vector<BookPayload> mBookPayloads;
};

} // namespace Zelto
