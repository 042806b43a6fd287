/*
 * Covers the time before a photo with the picture view: it goes up, the pose time passes, and then
 * the base class takes the picture. OnGameInit has to run first, as it finds that view.
 */
#include "games/books/frame/scenes/drawing_scene.h"

#include "games/books/frame/dialogs/network_toast.h"

namespace Zelto::PictureBook {

void DrawingScene::OnGameInit()
{
    mTakePictureUIController = object().FindInTree<TakePictureView>(Hidden::Include);
    BaseDrawGameScene::OnGameInit();
}

void DrawingScene::ShowPostureAndTakePicture(OnPicture onSuccess, OnNoPicture onFailure)
{
    mTakePictureUIController->ShowLoading();
    // The callbacks are captured by copy, because this call returns long before they are used.
    WaitMoment(TakePictureView::kPoseSeconds,
               [=, this] { BaseDrawGameScene::ShowPostureAndTakePicture(onSuccess, onFailure); });
}

void DrawingScene::OnDraw(const std::string& bookId, const std::string& pageId, const DrawPayload& payload)
{
    // Logs the result's ids beside the game's own. A mismatch is not filtered here: the result
    // goes on either way.
    Log::I("bookId:{}, {}", bookId, GetGameBookId());
    Log::I("pageId:{}, {}", pageId, GetGamePageId());
    BaseDrawGameScene::OnDraw(bookId, pageId, payload);
}

std::string DrawingScene::ToastFor(ExceptionType) const
{
    // Whatever the type of the exception, the child gets the same toast.
    return kNetworkTrouble;
}

} // namespace Zelto::PictureBook
