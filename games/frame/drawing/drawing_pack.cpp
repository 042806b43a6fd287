/*
 * Keeps track of the level being played, and leads from it to its pages, its save and the scenes
 * outside. Pages are read through one cache for each kind of payload.
 */
#include "games/frame/drawing/drawing_pack.h"

#include "engine/scene/scene.h"
#include "foundation/navigation/game_scene_manager.h"

namespace Zelto::Draw {

void DrawingPack::SetLevelId(int chapter, int level)
{
    mCurrentChapterId = chapter;
    mCurrentLevelId = level;
    Log::I("SetLevelId:{}, {}", chapter, level);
}

void DrawingPack::SetFirstPage(const std::string& pageId)
{
    mFirstPage = pageId;
    Log::I("SetFirstPage:{}", pageId);
}

int DrawingPack::GetQuestion(int count) const
{
    // With 7 plays and 3 variants this is 1. A page without variants gets the play count itself.
    return count == 0 ? PlayCount() : int(std::int64_t(PlayCount()) % count);
}

void DrawingPack::Reset()
{
    BookDataManager::Reset();
    mCurrentLevelId = 0;
}

void DrawingPack::LeaveToLevels()
{
    // The only difference from `LeaveToChapters`: the map reads it to return to the levels.
    isGameingReturn = true;
    GameSceneManager::TransferTo(facts.mapScene, "LoadSceneWithLeave");
}

void DrawingPack::LeaveToChapters() const
{
    GameSceneManager::TransferTo(facts.mapScene, "LoadSceneWithLeave");
}

void DrawingPack::RestartLevel()
{
    GameSceneManager::TransferTo(Scene::Name(), "LoadSceneWithLeave");
}

std::shared_ptr<PagePayload> DrawingPack::GetPagePayload(const std::string& pageId)
{
    return ReadPage(mPagePayloadCaches, pageId);
}

std::shared_ptr<PagePayloadCommon> DrawingPack::GetPagePayloadCommon(const std::string& pageId)
{
    return ReadPage(mPagePayloadCommonCaches, pageId);
}

void DrawingPack::CleanPayloadCache(const std::optional<std::string>& bookId)
{
    // Both caches can hold the same page, so both must forget it.
    ForgetPages(mPagePayloadCaches, bookId);
    ForgetPages(mPagePayloadCommonCaches, bookId);
}

DrawingSave::Book& DrawingPack::GetGameSaveBook(const std::string& bookId) const
{
    // Books are numbered from 1 and saved from 0.
    return Save().BookAt(GetBookIndex(bookId) - 1);
}

DrawingSave::Book::Level& DrawingPack::GetGameSaveLevel() const
{
    Log::I("mCurrentLevelId{}", mCurrentLevelId);
    // Goes by the current book, whereas `SavedLevel` goes by the chapter.
    return GetGameSaveBook().LevelAt(mCurrentLevelId);
}

} // namespace Zelto::Draw
