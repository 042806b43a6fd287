#pragma once

#include "games/drawrenk/timed/timed_view.h"

namespace Zelto::DrawRENK {

/// "尴尬的黑爪熊": the bear shows off his new trousers and his speed, though the tortoise is faster. The child draws
/// him a flying car. It has no brakes, and the door keeps his trousers.
class AwkwardRustFoxView final : public TimedView
{
public:
    AwkwardRustFoxView();

private:
    Routine OnLoadSkeleton() override;
    void LoadSkeleFinish() override;

    Routine PlayStartPlot1() override;
    Routine TakePhotoComplete() override;
    Routine ShowingOff();
    Routine NoBrakes();
    /// Cuts from that figure to the hero's face.
    void HeroCloseUp(Name animation, Thing instead);
    void CloseUpEnd() const { Hide(bg1Trans, bzkSSSkele); }
    void Crash() const;

    Ref<Object> bg1Trans, bg1_1Trans; ///< The hero's corner, behind and before the cast.
    Ref<Object> bg2Trans;             ///< The hall.
    Ref<Object> bg3Trans;             ///< Behind the bear's blush.
    Ref<Object> bg4Trans, bg4_1Trans; ///< The street, and the trousers coming down.
    Ref<Image> bg5Trans;              ///< The flash.
    Ref<Object> bg6Trans;             ///< His dream of fame.
    Ref<Object> doorTrans;
    Ref<Puppet> bzkSSSkele, dvrSSSkele, dvrCSkele, dvrZSkele;
    Ref<Puppet> zjSkele; ///< The stars of a crash.
};

} // namespace Zelto::DrawRENK
