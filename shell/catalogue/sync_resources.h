#pragma once

#include "foundation/net/response.h"
#include "shell/kit/game_navi_back_button.h"

namespace Zelto {

/// A waiting page that refreshes the catalogue whenever it is shown, and offers to try again when that fails.
/// Its template is App/Prefabs/SyncResources.
class SyncResources final : public Component
{
public:
    /// Shows the page. `action` runs once the books are there, unless the page has been closed before.
    void launch(Action action, bool autoClose);

    /// Brings the faded back button back.
    void OnBGClick();

private:
    void OnCreated() override;
    void OnStarted() override;
    void OnShown() override;

    void Fetch();
    void OnReply(const Response& response);
    void ShowFailure(const std::string& message);

    Ref<Object> mLoading, mLoadingFailed;
    Ref<GameNaviBackButton> mBackButton;
    Action mNextStep;
    bool mAutoClose = false;
};

} // namespace Zelto
