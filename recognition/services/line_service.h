#pragma once

#include <vector>

#include "recognition/core/detections.h"

namespace Zelto {

/// Judges a connect-the-dots drawing. Each AiCore::SetMode(MODE_LINE_SERVICE) is one photo.
class LineService : public BaseDrawService, public Detections<LineService>
{
public:
    /// Score k is for the line from dot k to dot k + 1. The next line or colour result replaces the file `img`.
    HANDLER_LIST(OnLineCallback, const std::string& /*bookId*/, const std::string& /*pageId*/,
                 const std::string& /*img*/, const std::vector<float>& /*scores*/)

    /// The dots as x, y pairs, in the order in which they are to be connected.
    static void SetOfflineData(const std::vector<double>& points);

    LineService();
    static constexpr int64_t kServiceBit = ServiceBits::SERVICE_LINE;
    int64_t GetMode() const override { return kServiceBit; }
    bool GiveUp() override { return FailWithoutPicture(ExceptionCode::SERVICE_PIPELINE_NO_RESULT); }

private:
    static void OnLine(const uint8_t* ptr, int32_t bytes, const float* scorePtr, int32_t score_nums, const char* bookId,
                       const char* pageId);
};

} // namespace Zelto
