#include "recognition/services/book_service.h"

#include "recognition/analysis/performance_analyser.h"

namespace Zelto {
namespace {

// The fingertip detector looks at every so-manieth frame.
constexpr int kFingerInterval = 3;
constexpr int kFingerIntervalOnSlowDevices = 5;
constexpr int kStillReportsUntilLook = 5; // Two more than until a finger counts as pointing.
constexpr int kReportsToComeToRest = 5;

bool LiesInside(float x, float y)
{
    return x > 0 && x < 1 && y > 0 && y < 1;
}

} // namespace

std::optional<Point2f> BookService::Finger::GetSupportFinger() const
{
    const Point2f point = ConvertPreview2AnswerCoordinates(x, y);
    return LiesInside(point.x, point.y) ? std::optional(point) : std::nullopt;
}

std::string BookService::Finger::ToString() const
{
    return fmt::format("({},{}) => score: {}", x, y, score);
}

BookService::BookService()
{
    RepeatFailedLooks();
    const bool isSlow = PerformanceAnalyser::GetLevel() == PerformanceLevel::LOW;
    ZeltoLibBridge::zeltoopt_set_handle_image_interval(isSlow ? kFingerIntervalOnSlowDevices : kFingerInterval,
                                                       ServiceBits::SERVICE_FINGER);
    ZeltoLibBridge::zeltoopt_book_service_set_callback(MarshalHelper::ConvertObjToPtr(
        Native::BookServiceCallback{OnDetectStarted, ResetDetectorAndFinish, OnBook, OnException}));
    ZeltoLibBridge::zeltoopt_finger_service_set_callback(
        MarshalHelper::ConvertObjToPtr(Native::FingerServiceCallback{OnFinger}));
}

int64_t BookService::GetMode() const
{
    return ServiceBits::SERVICE_MOTION | (sRegionReadModeEnabled ? ServiceBits::SERVICE_FINGER : 0);
}

void BookService::ConfigMotionService()
{
    ResetMotionState();
    TakeOverDetector(MotionDetectionType::FINGER, OnMotion, /*sensitivity*/ 1, /*usesModel*/ true);
}

void BookService::ResetMotionState()
{
    ZeltoLibBridge::zeltoopt_motion_service_reset_state();
}

void BookService::SetBookInfo(const std::string& bookId, const std::optional<std::string>& pageId)
{
    ZeltoLibBridge::zeltoopt_set_book_info_1(bookId, pageId, kServiceBit);
}

void BookService::SetBookType(BookDetectionType type)
{
    ZeltoLibBridge::zeltoopt_book_service_set_detection_type(type);
}

void BookService::SetRegionReadModeEnabled(bool enabled)
{
    sRegionReadModeEnabled = enabled;
    ZeltoLibBridge::zeltoopt_book_service_set_region_read_enabled(enabled);
    ZeltoLibBridge::zeltoopt_set_page_detection_offline_enabled(!enabled, kServiceBit);
}

void BookService::SetFingerHighAccuracyEnabled(bool enabled)
{
    ZeltoLibBridge::zeltoopt_book_service_set_finger_high_precision_enabled(enabled);
}

void BookService::SetCacheEnabled(bool enabled)
{
    ZeltoLibBridge::zeltoopt_set_cache_enabled(enabled, kServiceBit);
}

Point2f BookService::ConvertPreview2AnswerCoordinates(float x, float y)
{
    double pageX = x, pageY = y;
    ZeltoLibBridge::zeltofun_utils_transform_position(&pageX, &pageY, x, y);
    return {float(pageX), float(pageY)};
}

void BookService::OnBook(const Native::Book* record)
{
    using namespace MarshalHelper;
    TakeResult("book result", [&] {
        const Native::Book& seen = RecordAt(record);
        Book book{seen.detectionScore, Text(seen.bookId),  Text(seen.pageId),  seen.fingerXInPage,
                  seen.fingerYInPage,  Text(seen.extInfo), seen.resultIsCache, Text(seen.qrcode)};
        if (book.bookId.empty() || book.pageId.empty())
            return OnException(ExceptionType::TYPE_SERVICE_PIPELINE, ExceptionCode::SERVICE_PIPELINE_NO_BOOK, "");
        CheckFinite({{book.detectionScore, book.fingerXInPage, book.fingerYInPage}});
        const std::string page = book.bookId + " " + book.pageId;
        ReportOnceSure(page, sOnBookCallback, std::move(book));
    });
}

void BookService::OnException(ExceptionType type, ExceptionCode code, const char* message)
{
    if (code != ExceptionCode::SERVICE_PIPELINE_NO_BOOK)
        return Detections::OnException(type, code, message);
    ReportOnceSure("", sOnExceptionCallback, type, code, MarshalHelper::Text(message));
}

template <class... Args, class... Values>
void BookService::ReportOnceSure(std::string page, const Event<Args...>& handlers, Values... values)
{
    AttachToMainThread([=, &handlers] {
        Presence::NoteSeen(page);
        const bool isNews = std::exchange(sPageSeen, page) != page && page != sPageTold;
        if (isNews && IsEnabled())
            return LookTwice();
        sPageTold = page;
        Tell(handlers, values...);
    });
}

/// Where a finger moves says nothing, and on a slow tablet it may be gone before the next look.
bool BookService::IsComingToRest(const MotionResult& report)
{
    static int reports = 0;
    reports = report.state == MotionState::MOVING && LiesInside(report.fingerX, report.fingerY) ? reports + 1 : 0;
    return reports > 0 && reports <= kReportsToComeToRest;
}

void BookService::OnMotion(const MotionResult* record)
{
    TakeMotion(record, [](const MotionResult& report) {
        MarshalHelper::CheckFinite({{report.fingerX, report.fingerY}});
        // The detector picks only frames with a finger that points, but the page can be turned without one.
        static int stillReports = 0;
        if (report.state == MotionState::MOVING)
            stillReports = 0;
        else if (report.state == MotionState::POINT)
            stillReports = kStillReportsUntilLook;
        else if (++stillReports == kStillReportsUntilLook && IsInMotionMode())
            sMotionOneshot = true;
        AttachToMainThread([state = report.state, x = report.fingerX, y = report.fingerY] {
            sLogPrinter.Print(state, x, y);
            sOnMotionCallback.Send(state);
            sOnFingerCallback.Send(LiesInside(x, y) ? std::optional(Finger{x, y}) : std::nullopt);
        });
    });
}

} // namespace Zelto
