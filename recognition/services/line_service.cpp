#include "recognition/services/line_service.h"

#include "recognition/native/zelto_lib_bridge.h"

namespace Zelto {

LineService::LineService()
{
    ZeltoLibBridge::zeltoopt_line_service_set_callback(MarshalHelper::ConvertObjToPtr(
        Native::LineServiceCallback{OnDetectStarted, OnDetectFinished, OnLine, OnException}));
}

void LineService::SetOfflineData(const std::vector<double>& points)
{
    ZeltoLibBridge::zeltoopt_line_service_set_offline_data(points.data(), int32_t(points.size() / 2));
}

void LineService::OnLine(const uint8_t* ptr, int32_t bytes, const float* scorePtr, int32_t score_nums,
                         const char* bookId, const char* pageId)
{
    using namespace MarshalHelper;
    TakeResult("line result", [&] {
        CheckPicture(ptr, bytes, "User line image is invalid!");
        const std::vector<float> scores = NumbersAt(scorePtr, score_nums);
        Post(sOnLineCallback, Text(bookId), Text(pageId), SaveImage(ptr, bytes), scores);
    });
}

} // namespace Zelto
