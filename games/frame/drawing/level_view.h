#pragma once

#include "foundation/behaviour/behaviour.h"
#include "games/frame/drawing/page_payload.h"

namespace Zelto::Draw {

class BaseDrawGameCtrl;

/// What the controller needs of the view on its child "Main".
class LevelView : public Behaviour
{
public:
    /// Called before the view's created step, and again for each new page.
    void AttachGameScene(Ref<BaseDrawGameCtrl> scene, Action doneCallback);

    Ref<BaseDrawGameCtrl> ctrl;
    std::shared_ptr<PagePayload> mPayload; ///< The current page; never null.
    Action mDoneCallback;                  ///< Never run: a level ends with its result.

    // Where the chain of skins stands. The view starts it with UpdateSkeleSkin(userImg, 0); the controller moves it on.
    enum class SkinType
    {
        Animation,
        Collection
    };
    SkinType updateSkinType = SkinType::Animation;
    int changeSkinID = 0, changeCollectSkinID = 0;
    std::string userImg; ///< The drawing that was captured last.

    /// Puts the atlas on the figures of the target `changeSkinID`.
    virtual void ChangeSkin(const std::string& /*image*/) {}
    // Each sets `updateSkinType`, and asks for the target's atlas with BaseDrawGameCtrl::GenAtlasImg.
    virtual void UpdateSkeleSkin(const std::string& img1, int skinId) = 0;
    virtual void UpdateCollectSkeleSkin(const std::string& img1, int skinId) = 0;
};

} // namespace Zelto::Draw
