/*
 * Chooses what is said before a page's teaching video. Narrations maps kinds of page to their
 * lines, in the order of speaking, and IntroductionOf picks one clip from each line for the
 * question at hand. For a kind of page that is not in the map the caller gets std::nullopt.
 */
#include "games/draw/level/video_view.h"

#include <map>

#include "games/frame/drawing/audio_path.h"
#include "games/frame/packs/list_entry.h"

namespace Zelto::Draw {
namespace {

constexpr float kFruitPopSeconds = 0.5f;

/// One clip, or one for each variant of the question.
using NarrationLine = std::vector<std::string>;

// Clips stand in the order of question ids, not of the numbers in their names: here id 1 gets the
// clip ending in _3, and id 2 the one ending in _2. Variants could not build this line or the
// next, as it counts 1, 2, 3.
const NarrationLine audioStr14{"os_food01_04_1", "os_food01_04_3", "os_food01_04_2"};
const NarrationLine audioStr15{"os_food01_05_1", "os_food01_05_3", "os_food01_05_2"};
const NarrationLine audioStr24{"os_food01_11_1", "os_food01_11_2", "os_food01_11_3"};
const NarrationLine audioStr45{"os_food04_04_1", "os_food04_04_2", "os_food04_04_3"};
const NarrationLine audioStr55{"os_food04_06_1", "os_food04_06_2", "os_food04_06_3"};
const NarrationLine audioStrToy{"game/os_game04_03_1", "game/os_game04_03_2", "game/os_game04_03_3"};
const NarrationLine audioStrSurfing{"sport/os_sport03_03_01", "sport/os_sport03_03_02", "sport/os_sport03_03_03"};
const NarrationLine audioStrNearTree{"sport/os_sport04_03_01", "sport/os_sport04_03_02", "sport/os_sport04_03_03"};
const NarrationLine audioStrCrossRiver{"traffic/os_traffic03_05_1", "traffic/os_traffic03_05_2",
                                       "traffic/os_traffic03_05_3"};

NarrationLine Variants(const std::string& stem)
{
    return {stem + "1", stem + "2", stem + "3"};
}

const std::map<GameType, std::vector<NarrationLine>>& Narrations()
{
    using enum GameType;
    // Built on the first call and kept from then on, so the returned reference stays valid. These
    // two have to stand before the map, which copies them.
    static const NarrationLine ready{"os_food03_05"}, watch{"os_food01_06"};
    static const std::map<GameType, std::vector<NarrationLine>> narrations{
        {CLOSESTOOL, {{"os_draw01_3"}}},
        {SHOWER, {{"os_draw01_9"}}},
        {Fruit1, {audioStr14, audioStr15, watch}},
        {Fruit2, {audioStr24, {"os_food01_12_1"}}},
        {Penguin, {{"os_food02_03"}, {"os_food02_04"}, watch}},
        {Food_Pancake, {{"os_food03_03"}, Variants("os_food03_04_"), ready, watch}},
        {Food_Pizza1, {{"os_food04_03"}, audioStr45, ready, watch}},
        {Food_Pizza2, {{"os_food04_05"}, audioStr55, ready, watch}},
        {Castle1, {{"os_game01_03"}, ready, watch}},
        {Castle2, {Variants("os_game01_05_"), ready, watch}},
        {Game_Electric_Toy, {audioStrToy, ready, watch}},
        {Game_Treasure_Hunter1, {{"game/os_game03_03"}, ready, watch}},
        {Game_Treasure_Hunter2, {{"game/os_game03_05"}, ready, watch}},
        {Game_Spring_Festival1, {{"game/os_game02_03"}, ready, watch}},
        {Game_Spring_Festival2, {ready, watch}},
        {Sport_Fly_Kite, {{"sport/os_sport02_03"}, {"sport/os_sport02_04"}, ready, watch}},
        {Sport_Boomerang, {{"sport/os_sport01_03"}, ready, watch}},
        {Sport_Surfing, {audioStrSurfing, ready, watch}},
        {Sport_Near_Tree, {audioStrNearTree, ready, watch}},
        {Traffic_Cross_River1, {{"traffic/os_traffic03_03"}, ready, watch}},
        {Traffic_Cross_River2, {audioStrCrossRiver, ready, watch}},
        {Traffic_Fly_Sky, {{"traffic/os_traffic04_04"}, ready, watch}},
        {Traffic_Train_trip, {{"traffic/os_traffic01_04"}, ready, watch}},
    };
    return narrations;
}

} // namespace

COMPONENT(VideoView);

std::optional<TeachingOverlay::Introduction> VideoView::IntroductionOf(GameQuestion question) const
{
    if (!Narrations().contains(question.gameType))
        return std::nullopt;

    Introduction introduction{.folder = _audioPath};
    if (question.gameType == GameType::Fruit1 || question.gameType == GameType::Fruit2)
        introduction.popSeconds = kFruitPopSeconds;
    // A line with a single clip serves whichever question is asked, so its index is 0; the others
    // go by questionId. Fruit1 with id 1 gives os_food01_04_3, os_food01_05_3 and os_food01_06. An
    // empty entry is left out, and the page keeps its other lines.
    for (const NarrationLine& line : Narrations().at(question.gameType))
        if (std::string clip = EntryOrEmpty(line, line.size() == 1 ? 0 : question.questionId); !clip.empty())
            introduction.clips.push_back(std::move(clip));
    return introduction;
}

} // namespace Zelto::Draw
