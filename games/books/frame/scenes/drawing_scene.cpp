#include "games/books/frame/scenes/drawing_scene.h"

#include "games/books/frame/dialogs/network_toast.h"
#include "games/frame/level/open_book_dialog.h"

namespace Zelto::PictureBook {

void DrawingScene::OnGameInit()
{
    mTakePictureUIController = object().FindInTree<TakePictureView>(Hidden::Include);
    BaseDrawGameScene::OnGameInit();
    BookService::AddOnBookCallback({this, &DrawingScene::OnBook});
}

void DrawingScene::OnGameExit()
{
    BaseDrawGameScene::OnGameExit();
    BookService::RemoveOnBookCallback({this, &DrawingScene::OnBook});
}

void DrawingScene::OnBook(const BookService::Book& book)
{
    mIsOtherPageOpen = book.bookId != GetGameBookId() || book.pageId != GetGamePageId();
}

Routine DrawingScene::AskForTurnedPage()
{
    mIsOtherPageOpen = false;
    co_await OpenBookDialog::LookOnceMore();
    if (!mIsOtherPageOpen)
        co_return;
    ShowGamePageVerifyDialog({});
    co_await PageFound();
}

Routine DrawingScene::PageFound()
{
    const auto dialog = object().FindInTree<OpenBookDialog>(Hidden::Include);
    co_await Until([&] { return !dialog->IsActive(); });
}

void DrawingScene::ShowGamePageVerifyDialog(Action doneAction) const
{
    BaseDrawGameScene::ShowGamePageVerifyDialog(doneAction ? std::move(doneAction) : Action([] {}));
}

void DrawingScene::ShowPostureAndTakePicture(OnPicture onSuccess, OnNoPicture onFailure)
{
    mTakePictureUIController->ShowLoading();
    WaitMoment(TakePictureView::kPoseSeconds,
               [=, this] { BaseDrawGameScene::ShowPostureAndTakePicture(onSuccess, onFailure); });
}

void DrawingScene::OnDraw(const std::string& bookId, const std::string& pageId, const DrawPayload& payload)
{
    Log::I("bookId:{}, {}", bookId, GetGameBookId());
    Log::I("pageId:{}, {}", pageId, GetGamePageId());
    BaseDrawGameScene::OnDraw(bookId, pageId, payload);
}

std::string DrawingScene::ToastFor(ExceptionType) const
{
    return kNetworkTrouble;
}

} // namespace Zelto::PictureBook
