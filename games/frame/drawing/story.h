#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "games/frame/drawing/draw_events.h"
#include "games/frame/drawing/pack_shape.h"
#include "games/frame/drawing/turned_drawing.h"

namespace Zelto::Draw {

/// What the mascot does on a code. Each story has a mascot of its own, so one name is another motion in each.
struct MascotState
{
    enum class Repeat
    {
        AsAsked,
        Looped,
        Once
    };

    int code; ///< Five digits read as chapter, two for the story, two for the step.
    std::string_view animation;
    Repeat repeat;
    std::string_view then; ///< Loops afterwards: when the animation completes, or …
    float thenAfter = 0;   ///< … this long after its start.
};

/// One clip, or one for each variant of the question.
using NarrationLine = std::vector<std::string>;

/// What a pack's map, overlays and result know of a story. The record stands beside the story's view.
struct Story
{
    /// A page to draw on.
    struct Page
    {
        GameType gameType;
        std::vector<NarrationLine> narration; ///< Said between the card's appearance and the page's video.
        Turn turn = Turn::AsDrawn;            ///< For the story's figures and its keepsake.
        float popSeconds = 0.3f;              ///< The card's appearance.
    };

    int chapter = 0, level = 0; ///< Its place on the map.
    const char* scene = nullptr;
    const char* drawPage = nullptr; ///< Its first page in the book. The others follow.
    const char* storyTitle = nullptr;
    std::vector<Page> pages;

    // The first pack's.
    const char* ipName = nullptr; ///< The mascot's template. Its bundle has the name before the ".".
    std::vector<MascotState> mascotStates;
    bool castStandsInScene = false; ///< It loads no bundles.

    // The cartoon pack's.
    const char* voiceFolder = nullptr;
    const char* music = nullptr; ///< From the scene's start.
};

/// The stories of a pack, by their places. Each enters itself.
class StoryTable
{
public:
    const Story& Add(Story story);
    const Story& At(int chapter, int level) const;
    /// None for a page of another pack.
    const Story::Page* FindPage(GameType page) const;
    auto begin() const { return mStories.begin(); }
    auto end() const { return mStories.end(); }

private:
    std::array<Story, kLevels> mStories;
};

} // namespace Zelto::Draw
