/*
 * Keeps each story in the slot that LevelIndex computes, so chapter 2, level 1 is slot 9, while
 * pages are found by searching all slots.
 */
#include "games/frame/drawing/story.h"

#include "engine/base/failure.h"

namespace Zelto::Draw {

const Story& StoryTable::Add(Story story)
{
    Story& place = engine::At(mStories, LevelIndex(story.chapter, story.level));
    // The scene marks a slot as taken, so a story entered without one could be overwritten
    // unnoticed.
    if (place.scene)
        Fail("{} and {} stand in one place of the map", place.scene, story.scene);
    return place = std::move(story);
}

const Story& StoryTable::At(int chapter, int level) const
{
    return engine::At(mStories, LevelIndex(chapter, level));
}

const Story::Page* StoryTable::FindPage(GameType page) const
{
    // Slots that no story has entered have no pages and are simply passed over.
    for (const Story& story : mStories)
        for (const Story::Page& candidate : story.pages)
            if (candidate.gameType == page)
                return &candidate;
    return nullptr;
}

} // namespace Zelto::Draw
