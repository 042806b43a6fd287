#pragma once

#include <optional>

#include "foundation/utils/geometry.h"
#include "recognition/core/motion_driven.h"

namespace Zelto {

/// Which page of which book lies under the mirror, and where the child points.
///
/// Any look may take a page for another, or miss it behind a hand. So while the service is enabled, a page that wasn't
/// there before, or is gone, is told only once two looks in a row agree.
class BookService : public BaseBookService, public MotionDriven<BookService>
{
public:
    static constexpr int LOOP_INTERVAL_SECOND = 3;

    struct Book
    {
        float detectionScore = 0;
        std::string bookId, pageId;                 ///< Never empty: that is the failure SERVICE_PIPELINE_NO_BOOK.
        float fingerXInPage = 0, fingerYInPage = 0; ///< Only if HasFinger().
        std::string extInfo;
        int32_t resultIsCache = 0;
        std::string qrcode;

        bool HasFinger() const
        {
            return fingerXInPage >= 0 && fingerXInPage <= 1 && fingerYInPage >= 0 && fingerYInPage <= 1;
        }
    };

    struct Finger
    {
        float x = 0, y = 0; ///< In the camera preview, 0 to 1. The other values stay 0.
        float width = 0, height = 0, score = 0;

        /// In the page that was recognised last; none when it lies outside.
        std::optional<Point2f> GetSupportFinger() const;
        std::string ToString() const;
    };

    HANDLER_LIST(OnBookCallback, const Book&)
    HANDLER_LIST(OnMotionCallback, MotionState)
    /// With every motion report; none when no fingertip is seen.
    HANDLER_LIST(OnFingerCallback, const std::optional<Finger>&)

    static void ConfigMotionService();
    static void ResetMotionState();
    /// The page that is expected. None reaches the library as a null pointer.
    static void SetBookInfo(const std::string& bookId, const std::optional<std::string>& pageId);
    static void SetBookType(BookDetectionType type);
    /// Changes what the host feeds, so set it before Enable. It outlives scenes.
    static void SetRegionReadModeEnabled(bool enabled);
    static void SetFingerHighAccuracyEnabled(bool enabled);
    static void SetCacheEnabled(bool enabled);
    /// From the camera preview into the page that was recognised last.
    static Point2f ConvertPreview2AnswerCoordinates(float x, float y);

    BookService();
    static constexpr int64_t kServiceBit = ServiceBits::SERVICE_BOOK;
    int64_t GetMode() const override;
    bool IsOneshot() const override { return false; }

private:
    friend MotionDriven;
    static constexpr int kMode = AiCore::MODE_BOOK_SERVICE;

    /// Who draws, rather than points, may have the book in the lap for long.
    static bool HasFailed(ExceptionCode code)
    {
        return sRegionReadModeEnabled || code != ExceptionCode::SERVICE_PIPELINE_NO_BOOK;
    }

    static bool IsComingToRest(const MotionResult& report);
    static void OnBook(const Native::Book* record);
    static void OnException(ExceptionType type, ExceptionCode code, const char* message);
    template <class... Args, class... Values>
    static void ReportOnceSure(std::string page, const Event<Args...>& handlers, Values... values);
    static void OnMotion(const MotionResult* record);
    /// Fingertips reach the app with the motion reports.
    static void OnFinger(const void*) {}

    static inline bool sRegionReadModeEnabled = false;
    static inline std::string sPageSeen, sPageTold; ///< Book and page; empty without a book.
};

} // namespace Zelto
