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

    /// The child's drawing, turned as the story needs it. Its skins follow.
    virtual void TakeDrawing(const std::string& /*drawing*/) {}
    /// Puts the atlas on the figures of that skin target of the page.
    virtual void ChangeSkin(const std::string& /*image*/, int /*skin*/) {}
    virtual bool IsOnLastPage() const { return true; }
};

} // namespace Zelto::Draw
