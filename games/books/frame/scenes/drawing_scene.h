#pragma once

#include "games/books/frame/dialogs/take_picture_view.h"
#include "games/books/frame/scenes/book_scene.h"
#include "recognition/services/book_service.h"

namespace Zelto::PictureBook {

/// A game in which the child's work on the page is photographed. Somewhere below the root lies a TakePictureView.
/// The game calls ListenTo and StopListeningTo with its service, and hands that service's results to OnDraw.
class DrawingScene : public BookScene<BaseDrawGameScene>
{
public:
    using BookScene::BookScene;

    /// The cat asks the child to take its hands away, and then the photo is taken.
    void ShowPostureAndTakePicture(OnPicture onSuccess, OnNoPicture onFailure) override;
    /// Always looks whose page lies there before it asks.
    void ShowGamePageVerifyDialog(Action doneAction) const override;

    /// If another page lies there, asks for the right one, and ends when that has come. A child may draw with the book
    /// in its lap, so nobody misses a page before the photo.
    Routine AskForTurnedPage();
    /// Ends at once if none is being asked for.
    Routine PageFound();

protected:
    // Overrides call OnGameInit and OnGameExit first.
    void OnGameInit() override;
    void OnGameExit() override;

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
    void OnBook(const BookService::Book& book);
    void OnDetectFinished() { mTakePictureUIController->HideLoading(); }

    Ref<TakePictureView> mTakePictureUIController;
    bool mIsOtherPageOpen = false; ///< As last seen.
};

} // namespace Zelto::PictureBook
