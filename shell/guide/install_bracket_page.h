#pragma once

#include "shell/guide/guide_page.h"

namespace Zelto {

class BracketInstallAnimator;
class GameNaviBackButton;

/// The first page of the set-up guide: stand the tablet in its bracket. It goes on by itself once the tablet is
/// upright.
class InstallBracketPage final : public GuidePage
{
private:
    void OnCreated() override;
    void OnShown() override;
    void OnFrame() override;
    void OnHidden() override;

    void Begin() override;
    void Close() override;
    void OnUpright();
    void OnClickEnter();

    Ref<BracketInstallAnimator> mAnimator;
    Ref<GameNaviBackButton> mBackButton;
    bool isSucess = false; ///< Set however the page was closed.
};

} // namespace Zelto
