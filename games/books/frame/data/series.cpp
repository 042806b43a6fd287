/*
 * Turns page ids into payloads, scene keys and levels for the current book. Payloads come through
 * one cache, and SceneKeyOf asks GetPagePayload, so a page that is not playable gets no scene key
 * either. OnGamePageSet remembers the level of the current page, which GetLevelIndex then needs,
 * until Reset forgets it.
 */
#include "games/books/frame/data/series.h"

#include <charconv>

#include "foundation/navigation/game_scene_manager.h"

namespace Zelto::PictureBook {

std::shared_ptr<PagePayload> Series::GetPagePayload(const std::string& pageId)
{
    const std::shared_ptr<PagePayload> page = ReadPage(mPagePayloadCaches, pageId);
    if (!page || page->IsPlayable())
        return page;
    Log::E("Game page {} is invalid: not enough for {}!", pageId, page->pageType);
    return nullptr;
}

void Series::CleanPayloadCache(const std::optional<std::string>& bookId)
{
    ForgetPages(mPagePayloadCaches, bookId);
}

int Series::GetLevelIndex() const
{
    if (!mCurrentLevelId)
        Fail("No level of \"{}\" is current", GetGameBookId());
    return *mCurrentLevelId;
}

void Series::Reset()
{
    BookDataManager::Reset();
    mCurrentLevelId.reset();
}

void Series::OnGamePageSet()
{
    // A page that belongs to no level leaves the earlier level in place.
    if (const std::optional<int> level = LevelOfPage(PageNumber(GetGamePageId())))
        mCurrentLevelId = level;
}

std::optional<std::string> Series::SceneKeyOf(const std::string& pageId)
{
    const std::vector<std::string> pages = GetPageIds().value_or(std::vector<std::string>());
    // An id that the current book does not list is never read.
    const std::shared_ptr<PagePayload> page = std::ranges::count(pages, pageId) ? GetPagePayload(pageId) : nullptr;
    const std::string key = page ? SceneKeyOfType(page->pageType) : "";
    if (!key.empty())
        return key;
    Log::E("Game page {} of {} cannot be played!", pageId, GetGameBookId());
    return std::nullopt;
}

void Series::LoadLevelScene() const
{
    GameSceneManager::LoadSceneAsync(std::string(mFacts.levelScene));
}

int PageNumber(const std::string& pageId)
{
    int number = 0;
    // Parsing stops at the first character that is no digit, so "12a" gives 12; without leading
    // digits the 0 stays.
    std::from_chars(pageId.data(), pageId.data() + pageId.size(), number);
    return number;
}

} // namespace Zelto::PictureBook
