#pragma once

#include "games/cardalphabet/tree/data/game_data_manager.h"
#include "games/kit/story/story_words.h"

namespace Zelto::Card::Alphabet {

namespace ConfigAudio {
inline constexpr std::array clipGuideRight = {"Au_Card_IP2_7a", "Au_Card_IP2_7b", "Au_Card_IP2_7c", "Au_Card_IP2_7d",
                                              "Au_Card_IP2_7e"};
/// By the result's stars.
inline constexpr std::array clipResult = {"Au_Card_IP2_8d", "Au_Card_IP2_8c", "Au_Card_IP2_8b", "Au_Card_IP2_8a"};
} // namespace ConfigAudio

namespace ConfigTips {
inline constexpr std::string_view TIPS_CLEAN_DESK = "请先清空桌面";
inline constexpr std::string_view TIPS_TOO_MUCH = "哎呀！卡片太多啦！\n只有一张正确卡片哦！";
inline constexpr std::string_view TIPS_PUT_RIGHT = "请将正确的字母卡片\n置于识别区域内";
} // namespace ConfigTips

inline constexpr StorySounds kTreeSounds{};

/// What the tree game's components can say beyond the story words.
struct TreeWords : StoryWords<kTreeSounds>
{
    static GameDataManager& Data() { return GameDataManager::GetInstance(); }
    static GameSave& Save() { return *GameSave::Read(); }

    /// An event about the level that is played.
    static void Report(std::string_view event);
    /// Stores the level and goes back to its bubble.
    static void LeaveLevel(int stars, int score, int questionId);
};

} // namespace Zelto::Card::Alphabet
