#pragma once

#include "games/frame/drawing/level_table.h"

namespace Zelto::DrawRENK {

/// The root of the pack's voices, a folder for each story, and of its folder "effect".
inline constexpr char RENK_audioPath[] = "DrawRENK/Audios";

/// The pack's fixed tables.
namespace Common {

/// The level's first page.
inline constexpr Draw::LevelTable<const char*> drawPage = {
    {"1", "3", "5", "7"},
    {"9", "12", "14", "16"},
    {"17", "18", "20", "23"},
    {"25", "26", "28", "31"},
};

inline constexpr Draw::LevelTable<const char*> storyTitle = {
    {"秘密武器是蜜蜂", "脚底滑溜溜", "森林里的昏睡果", "黑爪熊照相机"},
    {"碧波山谷追逐战", "小白团的无敌拳套", "凶猛的野兽", "黑爪熊的伸缩高跷"},
    {"飞行器大作战", "眩晕星好可怕", "勇敢的摘星之绒球", "神奇的星月之旅"},
    {"尴尬的黑爪熊", "魔术变变变", "邮递员的一天", "清洁机器人"},
};

} // namespace Common
} // namespace Zelto::DrawRENK
