/*
 * Runs the exchange between a game and the recognition of its printed page: one photo request at a
 * time, and the reminders to open the right page. The two stored callbacks are the pending
 * request, and OnDraw or OnException empties them before answering. Separately, OnBook and
 * OnBookException keep mOpen at what was last seen, and the routines read it after LookAgain to
 * decide whether the open-book dialog is due. The book callbacks are held from OnGameInit to
 * OnGameExit.
 */
#include "games/frame/level/base_draw_game_scene.h"

#include "games/frame/level/open_book_dialog.h"
#include "games/kit/pause/patience.h"
#include "shell/kit/toast.h"

namespace Zelto {
namespace {

using enum ExceptionType;
using enum ExceptionCode;

// Modes without a text of their own give an empty string, which ShowToastIfAny passes over.
std::string ToastForEmptySheet(int serviceMode)
{
    switch (serviceMode) {
    case AiCore::MODE_LINE_SERVICE: return "看不到连的线哦";
    case AiCore::MODE_COLOR_SERVICE: return "一个格子都没有涂哦";
    case AiCore::MODE_PAINT_SERVICE: return "纸上什么都没有画哦";
    default: return "";
    }
}

/// The pipeline's codes lie beyond the values whose names MarshalHelper::NameOf finds by itself.
template <ExceptionCode... codes>
std::string NameAmong(ExceptionCode code)
{
    // The pack unfolds into a list of pairs of code and name; a code that is not among them falls
    // through to NameOf.
    for (const auto& [known, name] : {std::pair(codes, EnumeratorName<codes>())...})
        if (known == code)
            return std::string(name);
    return MarshalHelper::NameOf(code);
}

constexpr auto NameOfCode =
    NameAmong<SERVICE_PIPELINE_NO_BOOK, SERVICE_PIPELINE_NO_MATCH_PAGE, SERVICE_PIPELINE_NO_RESULT,
              SERVICE_PIPELINE_EMPTY_RESULT, SERVICE_PIPELINE_NO_PAINT_RESPONSE_RECT,
              SERVICE_PIPELINE_NO_PAINT_RECOLOR_DEPEND_IMAGE>;

void ShowToastIfAny(Object& owner, const std::string& text)
{
    if (!text.empty())
        Toast::Show(owner, text, Toast::DURATION_LONG);
}

} // namespace

void BaseDrawGameScene::OnGameInit()
{
    BookService::SetBookType(BookDetectionType::ORDINARY_BOOK);
    BookService::AddOnBookCallback({this, &BaseDrawGameScene::OnBook});
    BookService::AddOnExceptionCallback({this, &BaseDrawGameScene::OnBookException});
    BookService::AddOnMotionCallback({this, &BaseDrawGameScene::OnMotion});
}

void BaseDrawGameScene::OnGameExit()
{
    // Must name the same three pairs of object and method that OnGameInit added.
    BookService::RemoveOnBookCallback({this, &BaseDrawGameScene::OnBook});
    BookService::RemoveOnExceptionCallback({this, &BaseDrawGameScene::OnBookException});
    BookService::RemoveOnMotionCallback({this, &BaseDrawGameScene::OnMotion});
    if (BookService::IsEnabled())
        BookService::Disable();
    BaseDrawService::DeleteImages();
}

void BaseDrawGameScene::ShowPostureAndTakePicture(OnPicture onSuccess, OnNoPicture onFailure)
{
    // Stored before the mode is set, since OnDraw drops a result while no failure callback is
    // there. A second request before the answer replaces the first, whose callbacks then never
    // run.
    mOnTakePictureSuccessCallback = std::move(onSuccess);
    mOnTakePictureFailureCallback = std::move(onFailure);
    BookService::Disable();
    AiCore::SetMode(GetServiceMode());
}

void BaseDrawGameScene::ShowGamePageVerifyDialog(Action doneAction) const
{
    BookService::SetRecognitionMode(BookService::RECOGNITION_MODE_LOOP);
    ShowOpenBookDialog(doneAction, BookService::Enable, BookService::Disable);
}

Routine BaseDrawGameScene::AskForTurnedPage(float seconds)
{
    WatchDrawing();
    co_await BookService::LookAgain(seconds);
    // Only a wrong page brings the dialog. If no page is seen at all, PageFound finds the dialog
    // closed and the routine ends.
    if (IsOtherPageOpen())
        ShowGamePageVerifyDialog({});
    co_await PageFound();
}

void BaseDrawGameScene::WatchDrawing()
{
    BookService::SetRecognitionMode(BookService::RECOGNITION_MODE_MOTION);
    BookService::Enable();
}

void BaseDrawGameScene::OnMotion(MotionState motion)
{
    if (motion == MotionState::MOVING)
        Patience::EndSilence();
}

Routine BaseDrawGameScene::RepeatIfTurned(Action say)
{
    // The first round only listens, as the child is already being told; say runs after a turned
    // page has been dealt with.
    for (;; say()) {
        // Set anew in each round, because the dialog has switched recognition to loop mode.
        WatchDrawing();
        co_await Until([this] { return IsOtherPageOpen() || !IsDubAudioPlaying(); });
        // A page turned during the last words may not have been noticed yet, so mOpen is refreshed
        // before it is judged.
        co_await BookService::LookAgain();
        if (!IsOtherPageOpen())
            co_return;
        ShowGamePageVerifyDialog({});
        co_await PageFound();
    }
}

Routine BaseDrawGameScene::PageFound()
{
    // A closed dialog is inactive, so the search has to include hidden objects.
    const auto dialog = object().FindInTree<OpenBookDialog>(Hidden::Include);
    co_await Until([&] { return !dialog->IsActive(); });
}

void BaseDrawGameScene::OnBook(const BookService::Book& book)
{
    const bool isRight = book.bookId == GetGameBookId() && book.pageId == GetGamePageId();
    mOpen = isRight ? Open::RightPage : Open::OtherPage;
}

void BaseDrawGameScene::OnDraw(const std::string& bookId, const std::string& pageId, const DrawPayload& payload)
{
    if (!mOnTakePictureFailureCallback) // It comes so late that it had been given up.
        return;
    // Both callbacks are still set here, so OnException can answer the request as a failed photo.
    if (bookId != GetGameBookId() || pageId != GetGamePageId())
        return OnException(TYPE_SERVICE_PIPELINE, SERVICE_PIPELINE_NO_MATCH_PAGE,
                           "Current book or page has been changed!");
    mOnTakePictureFailureCallback = {};
    // The member is emptied before the callback runs, so the callback may ask for the next photo
    // without having that request erased.
    std::exchange(mOnTakePictureSuccessCallback, {})(payload);
}

void BaseDrawGameScene::OnException(ExceptionType type, ExceptionCode code, const std::string& message)
{
    Log::E("{} {} => {}", MarshalHelper::NameOf(type), NameOfCode(code), message);
    const bool isPipeline = type == TYPE_SERVICE_PIPELINE;
    if (isPipeline && !mOnTakePictureFailureCallback) // A late photo, or a skin that could not be made.
        return;
    mOnTakePictureSuccessCallback = {};
    const OnNoPicture onFailure = std::exchange(mOnTakePictureFailureCallback, {});
    // The answer waits for another look. The routine takes onFailure along, and as the members are
    // already empty, a result that comes meanwhile is dropped.
    if (isPipeline && (code == SERVICE_PIPELINE_NO_BOOK || code == SERVICE_PIPELINE_NO_MATCH_PAGE)) {
        Start(LookForPage(onFailure));
        return;
    }
    // An empty sheet gets the text for the service mode, the remaining failures whatever the
    // subclass says for their type.
    const bool isEmpty = isPipeline && code == SERVICE_PIPELINE_EMPTY_RESULT;
    ShowToastIfAny(object(), isEmpty ? ToastForEmptySheet(GetServiceMode()) : ToastFor(type));
    onFailure(type, code);
}

/// The photo hasn't found it. But a hand may have lain there, or the page was misread.
Routine BaseDrawGameScene::LookForPage(OnNoPicture onFailure)
{
    WatchDrawing();
    co_await BookService::LookAgain();
    if (mOpen != Open::RightPage)
        ShowGamePageVerifyDialog({});
    // Reports what the second look saw instead of the photo's own code, and doesn't wait for the
    // dialog to close. If the photo gave SERVICE_PIPELINE_NO_BOOK but the right page is seen now,
    // the game gets SERVICE_PIPELINE_NO_RESULT and no dialog comes.
    onFailure(TYPE_SERVICE_PIPELINE, mOpen == Open::RightPage   ? SERVICE_PIPELINE_NO_RESULT
                                     : mOpen == Open::OtherPage ? SERVICE_PIPELINE_NO_MATCH_PAGE
                                                                : SERVICE_PIPELINE_NO_BOOK);
}

void BaseDrawGameScene::OnBookException(ExceptionType type, ExceptionCode, const std::string&)
{
    // Seeing no page is an ordinary state here and gets no toast; other failures leave mOpen as it
    // was.
    if (type == TYPE_SERVICE_PIPELINE)
        mOpen = Open::Nothing;
    else
        ShowToastIfAny(object(), ToastFor(type));
}

} // namespace Zelto
