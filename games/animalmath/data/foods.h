#pragma once

#include <string_view>

#include "recognition/native/zelto.h"

namespace AnimalMath {

using MathCardType = Zelto::Native::MathCardType;

struct Food
{
    std::string_view name; ///< In the menus, and of its picture in AnimalMath/Foods.
    MathCardType card;
    const char *measure, *voice; ///< The voices that count it and name it.
    float voiceSeconds;
};

/// By food id.
inline constexpr Food kFoods[] = {
    {"food_banana", MathCardType::BANANA, "zuri_58", "zuri_68", 0.7f},
    {"food_beef", MathCardType::BEAF, "zuri_63", "zuri_75", 0.7f},
    {"food_leaf", MathCardType::TREE_LEAF, "zuri_58", "zuri_66", 0.72f},
    {"food_carrot", MathCardType::CARROT, "zuri_58", "zuri_69", 0.76f},
    {"food_greens", MathCardType::CAULIFLOWER, "zuri_64", "zuri_76", 0.87f},
    {"food_cherry", MathCardType::CHERRY, "zuri_59", "zuri_71", 0.7f},
    {"food_chicken", MathCardType::CHECKEN, "zuri_58", "zuri_70", 0.7f},
    {"food_egg", MathCardType::EGG, "zuri_58", "zuri_67", 0.7f},
    {"food_fish", MathCardType::FISH, "zuri_60", "zuri_72", 0.5f},
    {"food_grass", MathCardType::GRASS, "zuri_62", "zuri_74", 0.8f},
    {"food_locust", MathCardType::LOCUST, "zuri_61", "zuri_73", 0.62f},
    {"food_peanut", MathCardType::PEANUT, "zuri_58", "zuri_65", 0.65f},
};

} // namespace AnimalMath
