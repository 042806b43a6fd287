#pragma once

#include "games/books/frame/dialogs/take_picture_view.h"
#include "games/books/frame/scenes/book_scene.h"

namespace Zelto::PictureBook {

/// A game in which the child's work on the page is photographed. Somewhere below the root lies a TakePictureView.
/// The game calls ListenTo and StopListeningTo with its service, and hands that service's results to OnDraw.
class DrawingScene : public BookScene<BaseDrawGameScene>
{
public:
    using BookScene::BookScene;

    /// The cat asks the child to take its hands away, and then the photo is taken.
    void ShowPostureAndTakePicture(OnPicture onSuccess, OnNoPicture onFailure) override;

protected:
    // Overrides call OnGameInit and OnGameExit first.
    void OnGameInit() override;

    template <class Service>
    void ListenTo()
    {
        Service::AddOnDetectFinishedCallback({this, &DrawingScene::OnDetectFinished});
        Service::AddOnExceptionCallback({this, &DrawingScene::OnException});
    }

    template <class Service>
    void StopListeningTo()
    {
        Service::RemoveOnDetectFinishedCallback({this, &DrawingScene::OnDetectFinished});
        Service::RemoveOnExceptionCallback({this, &DrawingScene::OnException});
    }

    void OnDraw(const std::string& bookId, const std::string& pageId, const DrawPayload& payload);

private:
    std::string ToastFor(ExceptionType type) const override;
    void OnDetectFinished() { mTakePictureUIController->HideLoading(); }

    Ref<TakePictureView> mTakePictureUIController;
};

} // namespace Zelto::PictureBook
