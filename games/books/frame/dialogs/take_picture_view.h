#pragma once

#include "engine/puppet/puppet.h"
#include "foundation/behaviour/behaviour.h"

namespace Zelto::PictureBook {

/// Shown while a photo is taken (Books/TakePicture): the cat asks for hands off the page, and the flash goes off.
class TakePictureView : public Behaviour
{
public:
    static constexpr float kPoseSeconds = 2.8f;

    Ref<Puppet> ani;
    Ref<Object> takePicMask;
    FIELDS(ani, takePicMask)

    void ShowLoading();
    void HideLoading() { SetActive(false); }

protected:
    explicit TakePictureView(std::string_view pose) : mPose(pose) {}

private:
    void SetIPAnimation();
    void ShowTakePhotoAnimation();

    std::string_view mPose;
};

} // namespace Zelto::PictureBook
