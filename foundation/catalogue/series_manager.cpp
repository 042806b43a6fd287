/*
 * Splits the backend's book list among the data managers of the series. Handlers are registered by
 * id as functions and called when books arrive or a series is set up. UsableBooks is a separate
 * filter: SetBookPayloads does not apply it, so the caller has to.
 */
#include "foundation/catalogue/series_manager.h"

#include <algorithm>
#include <cctype>

#include "foundation/app/host_values.h"
#include "foundation/log/log.h"

namespace Zelto {
namespace {

// The order in which series receive their books, with 7 before 5, unlike in mSupportedSeries. An
// id missing here gets none, even if it is registered.
constexpr int kHandlerOrder[] = {1, 8, 3, 7, 5, 10, SeriesManager::kSeriesForTesters};
constexpr int kSeriesThatSetsItselfUp = 5;

/// As in a dictionary, and alike on every device: signs, then digits, then letters without regard to case.
bool ComesEarlier(const BookPayload& a, const BookPayload& b)
{
    // The pair puts signs first: "_b" comes before "2a", and that before "Apple", which ranks the
    // same as "apple". Bytes from 0x80 count as letters. The unsigned parameter keeps isalnum and
    // tolower within their valid range.
    const auto rank = [](unsigned char c) { return std::pair(c >= 0x80 || std::isalnum(c), std::tolower(c)); };
    return std::ranges::lexicographical_compare(a.book_name, b.book_name, {}, rank, rank);
}

bool CanBeReached(int id)
{
    return SeriesManager::IsSeriesSupported(id) || (HostValues::DEBUG && id == SeriesManager::kSeriesForTesters);
}

} // namespace

SeriesManager& SeriesManager::GetInstance()
{
    // Built at the first call, so Register works from file-level initialisers, whatever order they
    // run in.
    static SeriesManager instance;
    return instance;
}

bool SeriesManager::Register(int seriesId, std::function<GamePayloadHandler&()> handler)
{
    GetInstance().mGamePayloadHandlers[seriesId] = std::move(handler);
    return true;
}

bool SeriesManager::IsSeriesSupported(int id)
{
    return std::ranges::count(mSupportedSeries, id) > 0;
}

std::vector<BookPayload> SeriesManager::UsableBooks(std::vector<BookPayload> books)
{
    std::erase_if(books, [](const BookPayload& book) { return !book.IsValid() || !CanBeReached(book.series_id); });
    return books;
}

void SeriesManager::SetBookPayloads(std::vector<BookPayload> books)
{
    for (const int id : kHandlerOrder) {
        if (!mGamePayloadHandlers.contains(id) || !CanBeReached(id))
            continue;
        std::vector<BookPayload> own = books;
        std::erase_if(own, [id](const BookPayload& book) { return book.series_id != id; });
        // Stable, so names that differ in case alone keep the order of the list.
        std::ranges::stable_sort(own, ComesEarlier);
        mGamePayloadHandlers.at(id)().SetGamePayload(own);
    }
    // Stored last: a handler that calls GetBookPayloads during the update still sees the previous
    // list.
    mBookPayloads = std::move(books);
}

void SeriesManager::InitSeries(int id)
{
    if (mInitedSeries.contains(id))
        return;
    if (id != kSeriesThatSetsItselfUp) {
        Log::I("SeriesManager_InitSeries:{}, {}", id, mGamePayloadHandlers.size());
        if (mGamePayloadHandlers.contains(id))
            mGamePayloadHandlers.at(id)().InitPayload();
    }
    // Marked as done even if no handler was there, so one that registers later is not called by a
    // second InitSeries.
    mInitedSeries.insert(id);
}

} // namespace Zelto
