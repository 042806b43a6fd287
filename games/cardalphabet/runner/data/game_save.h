#pragma once

#include "foundation/saves/saveable.h"
#include "games/cardalphabet/runner/data/common.h"

namespace Zelto::CardAlphabet {

/// Stays on the device: the cloud does not keep it.
struct GameSave : Saveable<GameSave>
{
    static constexpr char NAME[] = "cardalphabet.save";

    int rightNum = 0; ///< Over all plays.
    int diamondNum = 0;
    int ipId = 0;
    int ipSkinId = 0;
    bool wasRight = false;
    bool isPlayGuideTips = false;                         ///< The answer guide has been shown.
    bool isFirstEnterMap = false, isFirstBackMap = false; ///< These guides have run.
    float lastScrollrectX = 0;
    FIELDS(rightNum, diamondNum, ipId, ipSkinId, wasRight, isPlayGuideTips, isFirstEnterMap, isFirstBackMap,
           lastScrollrectX)

    /// `ipSkinId`, or 0 if that names no outfit. There is only one row of them, whatever `ipId` says.
    int Outfit() const { return ipSkinId >= 0 && ipSkinId < Common::skinCount ? ipSkinId : 0; }
    std::string SkinName() const { return std::string(Common::kOutfits[Outfit()].skin); }
    std::string_view SkinAniName() const { return Common::kOutfits[Outfit()].change; }
    /// Of the item that this outfit has added.
    std::string_view ItemKind() const { return Common::kOutfits[Outfit()].kind; }

    /// Only whole sets are kept from level to level.
    void DropLooseItems() { ipSkinId = Outfit() / Common::kSkinsInSet * Common::kSkinsInSet; }

    using GameSaveFactory = FreshSaveableFactory<GameSave>;
};

} // namespace Zelto::CardAlphabet
