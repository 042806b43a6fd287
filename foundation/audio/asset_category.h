#pragma once

#include <string_view>

namespace Zelto {

/// The content area whose folder holds an asset.
enum class AssetCategory
{
    App,
    TOLV,
    DRAW,
    ANIMALMATH,
    CardNumber,
    CardAlphabet
};

/// Which is also the name of its folder.
constexpr std::string_view NameOf(AssetCategory category)
{
    constexpr std::string_view kNames[] = {"App", "TOLV", "DRAW", "ANIMALMATH", "CardNumber", "CardAlphabet"};
    return kNames[int(category)];
}

} // namespace Zelto
