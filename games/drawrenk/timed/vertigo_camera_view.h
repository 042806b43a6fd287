#pragma once

#include "games/drawrenk/timed/timed_view.h"

namespace Zelto::DrawRENK {

/// "黑爪熊照相机": the child draws the bear's camera, whose flash makes a duck dizzy. 小白团 is next, so the child
/// draws him a mirror, and the bear takes a picture of himself.
class VertigoCameraView final : public TimedView
{
public:
    VertigoCameraView();

private:
    Routine OnLoadSkeleton() override;
    void LoadSkeleFinish() override;
    void OnFrame() override;

    Routine PlayStartPlot1() override;
    Routine TakePhotoComplete() override;
    Routine TheDuck();
    Routine TheMirror();

    Ref<Object> bg1Trans;             ///< The duck pond.
    Ref<Object> bg2Trans, bg2_1Trans; ///< The hero's garden from the gate, behind and before the cast.
    Ref<Object> bg3Trans;             ///< Among his sunflowers.
    Ref<Object> bg4Trans, bg4_1Trans; ///< The fence, with the bear behind it.
    Ref<Object> bg5Trans;             ///< Inside the fence.
    Ref<Object> bg6Trans;             ///< The flash gathers.
    Ref<Object> bg7Trans;             ///< What turns in the viewfinder.
    Ref<Object> bg8Trans;             ///< The bank.
    Ref<Object> bg9Trans;             ///< The photo.
    Ref<Puppet> bzkZSkele, bzkBSkele, dvrZSkele, dvrBSkele, dvrCSkele, duckSkele;
    Ref<Object> dvrCamreaImgTrans; ///< The viewfinder.
    Ref<Image> flashImg;
    bool isScreenRotate = false;
};

} // namespace Zelto::DrawRENK
