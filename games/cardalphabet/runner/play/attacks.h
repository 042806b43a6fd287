#pragma once

#include <algorithm>
#include <optional>
#include <string_view>

#include "games/cardalphabet/runner/data/common.h"

namespace Zelto::CardAlphabet {

/// How the character drives a monster off the road; that depends on what it holds. Seconds count from the word's end.
struct Attack
{
    struct Pan
    {
        float outAt, backAt;
    };

    int firstOutfit;
    std::string_view character, monster; ///< Their animations.
    std::optional<Pan> pan;
    float soundAt;
    std::string_view sound;
};

inline constexpr Attack kAttacks[] = {
    {Common::skinCount - 1, "cowboy_suc2", "cowboy_suc2", {}, 3.5f, "word_IP_gunattack01"},
    {10, "b_initial_suc", "initial_suc", {{2.3f, 4.4f}}, 2.6f, "word_IP_role1_attack01"},
    {1, "a_monk_suc", "monk_suc", {{2.3f, 5.7f}}, 2.48f, "word_IP_quanattackend"},
    {0, "none_suc", "none_suc", {{1.8f, 4.2f}}, 2.3f, "word_IP_role1_attack01"},
};

inline const Attack& AttackOf(int outfit)
{
    return *std::ranges::find_if(kAttacks, [&](const Attack& attack) { return outfit >= attack.firstOutfit; });
}

} // namespace Zelto::CardAlphabet
