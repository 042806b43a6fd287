#pragma once

#include <string_view>

/// The pack's fixed tables, by [chapter][level].
namespace Zelto::Draw::Common {

inline constexpr int kChapters = 4, kLevelsInChapter = 4, kLevels = kChapters * kLevelsInChapter;

/// The book without levels, which holds the bundles of the map and the album.
inline constexpr char kCommonBook[] = "draw_common";

/// A level's place in the tables that run over the whole pack. Analytics count from 1.
constexpr int LevelIndex(int chapter, int level)
{
    return chapter * kLevelsInChapter + level;
}

/// The level's first page.
inline constexpr const char* drawPage[kChapters][kLevelsInChapter] = {
    {"1", "3", "4", "6"},
    {"7", "9", "11", "13"},
    {"14", "15", "16", "17"},
    {"18", "19", "21", "23"},
};

/// The mascot's template. Its bundle has the name before the ".".
inline constexpr const char* ipName[kChapters][kLevelsInChapter] = {
    {"fruit_ip.prefab", "pancake_ip.prefab", "pizza_ip.prefab", "penguin_ip.prefab"},
    {"castle_ip.prefab", "spring_festival_ip.prefab", "treature_ip.prefab", "electric_toy_ip.prefab"},
    {"boomerang_ip.prefab", "fly_kite_ip.prefab", "surfing_ip.prefab", "near_tree_ip.prefab"},
    {"train_trip_ip.prefab", "mvp_ip.prefab", "cross_river_ip.prefab", "fly_sky_ip.prefab"},
};

inline constexpr const char* storyTitle[kChapters][kLevelsInChapter] = {
    {"榨果汁", "是煎还是飞", "有趣的披萨", "快来喂企鹅"},
    {"堆沙堡", "新年快乐", "宝藏探险家", "电动玩具"},
    {"无敌回旋镖", "放风筝啦", "冲浪达人", "树上的玩具"},
    {"火车旅行", "神奇卫生间", "过河啦", "飞向天空"},
};

/// 1 where the story runs over two pages.
inline constexpr int IsHadTwoStorys[kChapters][kLevelsInChapter] = {
    {1, 0, 1, 0},
    {1, 1, 1, 0},
    {0, 0, 0, 0},
    {0, 1, 1, 0},
};

void SendGameEvent(std::string_view eventId);
void SendGameEvent(std::string_view eventId, int gameId);

} // namespace Zelto::Draw::Common
