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

struct Outfit
{
    std::string_view skin;   ///< The puppy's "outfit-SKIN".
    std::string_view change; ///< The animation in which it puts the outfit on.
    std::string_view kind;   ///< Of the item that this outfit adds; "img_KIND" shows it.
};
/// By `ipSkinId`.
inline constexpr Outfit kOutfits[] = {
    {"default", "monk_change_1", "all"},
    {"a_monk_1", "monk_change_1", "prop"},
    {"a_monk_2", "monk_change_2", "cloth"},
    {"a_monk_3", "monk_change_3", "hat"},
    {"a_monk_4", "monk_change_4", "eyeglass"},
    {"a_monk_5", "monk_change_5", "shoes"},
    {"a_initial_1", "initial_change_1", "hat"},
    {"a_initial_2", "initial_change_2", "eyeglass"},
    {"a_initial_3", "initial_change_3", "cloth"},
    {"a_initial_4", "initial_change_4", "shoes"},
    {"b_initial_5", "initial_change_5", "prop"},
    {"b_cowboy_1", "initial_change_1", "hat"},
    {"b_cowboy_2", "initial_change_2", "eyeglass"},
    {"b_cowboy_3", "initial_change_3", "cloth"},
    {"b_cowboy_4", "initial_change_4", "shoes"},
    {"cowboy_5", "initial_change_5", "prop"},
};
inline constexpr int skinCount = std::size(kOutfits), kSkinsInSet = 5;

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
