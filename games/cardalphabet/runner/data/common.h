#pragma once

#include <array>
#include <optional>

#include "games/cardalphabet/runner/data/page_payload.h"

namespace Zelto::CardAlphabet::Common {

inline constexpr int kWordsInLevel = 5;
inline constexpr std::string_view alphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZ";
/// No word that a child knows begins with its letter, so it stands further in.
inline constexpr int kLevelOfX = 23;

// The outfits. Each right word earns the next one, and every fifth completes a set.

inline constexpr int skinCount = 16, kSkinsInSet = 5;
inline constexpr std::array<std::string_view, 7> skinTypeName = {"bag",  "cloth", "eyeglass", "hat",
                                                                 "prop", "shoes", "all"};
inline constexpr std::array<int, skinCount> skinTypeIndex = {6, 4, 1, 3, 2, 5, 3, 2, 1, 5, 4, 3, 2, 1, 5, 4};

// clang-format off
/// By `ipId` and `ipSkinId`.
inline constexpr std::string_view skinNames[1][skinCount] = {{
    "default",
    "a_monk_1",    "a_monk_2",    "a_monk_3",    "a_monk_4",    "a_monk_5",
    "a_initial_1", "a_initial_2", "a_initial_3", "a_initial_4", "b_initial_5",
    "b_cowboy_1",  "b_cowboy_2",  "b_cowboy_3",  "b_cowboy_4",  "cowboy_5"}};
inline constexpr std::string_view skinAniNames[1][skinCount] = {{
    "monk_change_1",
    "monk_change_1",    "monk_change_2",    "monk_change_3",    "monk_change_4",    "monk_change_5",
    "initial_change_1", "initial_change_2", "initial_change_3", "initial_change_4", "initial_change_5",
    "initial_change_1", "initial_change_2", "initial_change_3", "initial_change_4", "initial_change_5"}};
// clang-format on

/// From four failed checks down to none.
inline constexpr std::array<std::string_view, 5> encourageAudios = {"word_18", "word_19", "word_20", "word_21",
                                                                    "word_22"};

/// The five questions of a level, on roads that are drawn anew. None, and a log line, if the pack lacks any of them.
std::optional<Level> GetData(int index, const PagePayload& payload);

} // namespace Zelto::CardAlphabet::Common

namespace Zelto::CardAlphabet::MathUtils {

/// Whether a letter reaches below the line.
inline bool HasDropChar(std::string_view s)
{
    return s.find_first_of("gjpqy") != s.npos;
}

} // namespace Zelto::CardAlphabet::MathUtils
