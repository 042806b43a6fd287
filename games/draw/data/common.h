#pragma once

#include "games/frame/drawing/level_table.h"

/// The pack's fixed tables.
namespace Zelto::Draw::Common {

/// The level's first page.
inline constexpr LevelTable<const char*> drawPage = {
    {"1", "3", "4", "6"},
    {"7", "9", "11", "13"},
    {"14", "15", "16", "17"},
    {"18", "19", "21", "23"},
};

/// The mascot's template. Its bundle has the name before the ".".
inline constexpr LevelTable<const char*> ipName = {
    {"fruit_ip.prefab", "pancake_ip.prefab", "pizza_ip.prefab", "penguin_ip.prefab"},
    {"castle_ip.prefab", "spring_festival_ip.prefab", "treature_ip.prefab", "electric_toy_ip.prefab"},
    {"boomerang_ip.prefab", "fly_kite_ip.prefab", "surfing_ip.prefab", "near_tree_ip.prefab"},
    {"train_trip_ip.prefab", "mvp_ip.prefab", "cross_river_ip.prefab", "fly_sky_ip.prefab"},
};

inline constexpr LevelTable<const char*> storyTitle = {
    {"榨果汁", "是煎还是飞", "有趣的披萨", "快来喂企鹅"},
    {"堆沙堡", "新年快乐", "宝藏探险家", "电动玩具"},
    {"无敌回旋镖", "放风筝啦", "冲浪达人", "树上的玩具"},
    {"火车旅行", "神奇卫生间", "过河啦", "飞向天空"},
};

/// 1 where the story runs over two pages.
inline constexpr LevelTable<int> IsHadTwoStorys = {
    {1, 0, 1, 0},
    {1, 1, 1, 0},
    {0, 0, 0, 0},
    {0, 1, 1, 0},
};

} // namespace Zelto::Draw::Common
