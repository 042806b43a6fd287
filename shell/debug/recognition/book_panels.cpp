/*
 * Holds two panels on top of one base that drives the book service. The base registers the common
 * handlers, enables the service while the panel is shown and words the exceptions, and each panel
 * decides in OnBook what to write. Overrides of the lifecycle methods call the base version first,
 * or the service would not be started, stopped or listened to.
 */
#include "engine/motion/tween.h"
#include "foundation/log/log.h"
#include "recognition/services/book_service.h"
#include "shell/debug/recognition/service_panel.h"
#include "shell/kit/hints/ai_finger_animator.h"

namespace Test {

/// What the book panel and the finger panel share.
class BookPanel : public ServicePanel
{
protected:
    void OnCreated() override
    {
        Listen(BookService::AddOnDetectStartedCallback, BookService::RemoveOnDetectStartedCallback,
               {this, &BookPanel::SayStarted});
        Listen(BookService::AddOnBookCallback, BookService::RemoveOnBookCallback, {this, &BookPanel::OnBook});
        Listen(BookService::AddOnExceptionCallback, BookService::RemoveOnExceptionCallback,
               {this, &BookPanel::OnException});
        BookService::SetRegionReadModeEnabled(true);
    }

    void OnShown() override
    {
        BookService::Enable();
        ShowPreview();
    }

    void OnHidden() override
    {
        BookService::Disable();
        HidePreview();
    }

    virtual void OnBook(const BookService::Book& book) = 0;

private:
    void OnDestroyed() override
    {
        // This override hides the one that removes the handlers, so it has to be called by hand.
        ServicePanel::OnDestroyed();
        BookService::SetRegionReadModeEnabled(false);
    }

    void OnException(ExceptionType type, ExceptionCode code, const std::string& message)
    {
        // A missing book is an everyday case and gets its own words. The rest goes to the shared
        // texts.
        if (type == ExceptionType::TYPE_SERVICE_PIPELINE && code == ExceptionCode::SERVICE_PIPELINE_NO_BOOK)
            Say("未识别到书本！");
        else
            SayFailure(type, code, message);
    }
};

/// Names the book, the page and the place that is pointed at.
class BookServiceTest final : public BookPanel
{
    void OnStarted() override
    {
        mAnimator = object().FindInTree<AiFingerAnimator>();
        // The coordinates are not used: the sound alone tells that a finger point has arrived.
        mAnimator->SetFingerPointAction({this, [this](float, float) { PlayMajorEffectAudio("Au_#10"); }});
    }

    void OnShown() override
    {
        BookPanel::OnShown();
        ResetAnimator(); // it has heard what the finger panel was told
    }

    void OnHidden() override
    {
        BookPanel::OnHidden();
        ResetAnimator(); // hidden while it shows a result, it would keep recognition paused for the other panels
    }

    void ResetAnimator()
    {
        // Empty until OnStarted has found the animator.
        if (mAnimator)
            mAnimator->Reset();
    }

    void OnBook(const BookService::Book& book) override
    {
        std::string lines = fmt::format("书名：\n{}\n页码：\n{}\n", book.bookId, book.pageId);
        // A negative coordinate means that there is no finger to show, while 0 is still a valid
        // place at the edge.
        if (book.fingerXInPage >= 0 && book.fingerYInPage >= 0)
            lines += fmt::format("手指：\n{},{}", book.fingerXInPage, book.fingerYInPage);
        Say(lines);
    }

    Ref<AiFingerAnimator> mAnimator;
};

/// Follows the fingertip with a marker on the picture of a page.
class FingerServiceTest final : public BookPanel
{
    static constexpr float kFollowSeconds = 0.2f;

    void OnCreated() override
    {
        BookPanel::OnCreated();
        Listen(BookService::AddOnFingerCallback, BookService::RemoveOnFingerCallback,
               {this, &FingerServiceTest::OnFinger});
        mMarker = Get("Support/Finger");
        // Read once, so a later change of the picture's size would not reach the marker.
        mSupportViewWidth = mMarker->Parent()->Size().x;
        mSupportViewHeight = mMarker->Parent()->Size().y;
    }

    void OnBook(const BookService::Book& book) override { Say(book.bookId); }

    void OnFinger(const std::optional<BookService::Finger>& finger)
    {
        // Empty both when no finger was seen and when it has no place on the page.
        const std::optional<Point2f> inPage = finger ? finger->GetSupportFinger() : std::nullopt;
        // A tween still running would go on pulling the marker towards the old place.
        KillTweens(mMarker);
        if (!inPage)
            return mMarker->SetActive(false);

        // Reading finger is fine here, as inPage can only be set if finger was.
        Log::I("preview2answer: ({}, {}) => ({}, {})", finger->x, finger->y, inPage->x, inPage->y);
        // Scales fractions of the page to the size of the view, with y turned round because it
        // points up in the interface. In a view of 800 by 600, (0.25, 0.5) becomes (200, -300).
        const Vec2 place{mSupportViewWidth * inPage->x, -mSupportViewHeight * inPage->y};
        // A visible marker glides. A hidden one is placed at once, or it would slide in from where
        // it was last seen.
        if (mMarker->IsActive())
            TweenAnchoredPosition(mMarker, place, kFollowSeconds);
        else
            mMarker->SetAnchoredPosition(place);
        mMarker->SetActive(true);
    }

    Ref<Object> mMarker;
    float mSupportViewWidth = 0, mSupportViewHeight = 0;
};

COMPONENT(BookServiceTest);
COMPONENT(FingerServiceTest);

} // namespace Test
