#pragma once

#include "engine/motion/tween.h"
#include "engine/ui/image.h"
#include "shell/kit/slide_component.h"

namespace Zelto {

/// The back button of the games. It starts off the screen, slides in once, and fades away when it is left alone, so
/// that a child doesn't leave by accident; a game calls Appear when the screen is touched.
class GameNaviBackButton final : public SlideButton
{
public:
    /// Leaves the opacity as it is.
    void Show(Action callback = {}) override;

    /// Active, opaque and clickable at once, where it stands.
    void Appear();
    void Disappear();
    /// Left alone, it has gone until the next touch.
    bool HasFaded() const { return mImage && !mImage->takesTouches; }

    void StartDisappearTask();
    void CancelDisappearTask() { CancelCalls({this, &GameNaviBackButton::Disappear}); }

private:
    void OnCreated() override;

    Ref<Image> mImage;
    Tween mFade;
};

} // namespace Zelto
