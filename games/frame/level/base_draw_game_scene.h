#pragma once

#include "games/frame/level/base_game_scene.h"
#include "recognition/native/zelto.h"
#include "recognition/services/book_service.h"

namespace Zelto {

/// What a photo of the child's work has given.
struct DrawPayload
{
    virtual ~DrawPayload() = default;
};

struct PaintPayload final : DrawPayload
{
    PaintPayload() = default;
    PaintPayload(std::string img1, std::string img2, Rect2f rect)
        : img1(std::move(img1)), img2(std::move(img2)), rect(rect)
    {
    }

    std::string img1, img2; ///< The files of the drawing: as it was drawn, and coloured.
    Rect2f rect;
};

/// A scene in which the child's work on the page is photographed.
class BaseDrawGameScene : public BaseGameScene
{
public:
    using OnPicture = Callback<const DrawPayload&>;
    using OnNoPicture = Callback<ExceptionType, ExceptionCode>;

    /// Asks for one photo, which is answered by one of the two, once. The child has been told of a failure by then: by
    /// a toast, or by the open-book dialog. If the photo has only missed the right page, as behind a hand, neither
    /// comes, and the code is SERVICE_PIPELINE_NO_RESULT.
    virtual void ShowPostureAndTakePicture(OnPicture onSuccess, OnNoPicture onFailure);
    /// Asks the child to open the book at the scene's page.
    void ShowGamePageVerifyDialog(Action doneAction) const;

    /// If another page lies there at the end of these seconds, asks for the right one, and ends when that has come. A
    /// child may draw with the book in its lap, so nobody misses a page before the photo.
    Routine AskForTurnedPage(float seconds = 0);
    /// The child draws from now on, until a photo is taken: as long as a hand moves over the page, no reminder comes.
    static void WatchDrawing();
    /// Meanwhile. Then the child is to be asked for the right one.
    bool IsOtherPageOpen() const { return mOpen == Open::OtherPage; }
    /// The child is being told to draw. If the page is turned meanwhile, asks for it, and then has it said again.
    Routine RepeatIfTurned(Action say);
    /// Ends at once if none is being asked for.
    Routine PageFound();

protected:
    /// AiCore's mode for the service that takes the photo.
    virtual int GetServiceMode() const = 0;
    /// What the child is told of a failure other than a wrong page or an empty sheet; empty for nothing.
    virtual std::string ToastFor(ExceptionType type) const = 0;
    void OnGameInit() override;
    void OnGameExit() override;

    // For that service's results and failures.
    void OnDraw(const std::string& bookId, const std::string& pageId, const DrawPayload& payload);
    void OnException(ExceptionType type, ExceptionCode code, const std::string& message);

private:
    void OnMotion(MotionState motion);
    void OnBook(const BookService::Book& book);
    void OnBookException(ExceptionType type, ExceptionCode code, const std::string& message);
    Routine LookForPage(OnNoPicture onFailure);

    // Set while a photo is being taken. The first answer clears both.
    OnPicture mOnTakePictureSuccessCallback;
    OnNoPicture mOnTakePictureFailureCallback;
    enum class Open
    {
        Nothing,
        RightPage,
        OtherPage
    } mOpen = Open::Nothing; ///< As last seen.
};

} // namespace Zelto
