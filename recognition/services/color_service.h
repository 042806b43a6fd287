#pragma once

#include <vector>

#include "recognition/core/detections.h"

namespace Zelto {

/// Judges a colouring. Each AiCore::SetMode(MODE_COLOR_SERVICE) is one photo.
class ColorService : public BaseDrawService, public Detections<ColorService>
{
public:
    /// One score a block. The next line or colour result replaces the file `img`.
    HANDLER_LIST(OnColorCallback, const std::string& /*bookId*/, const std::string& /*pageId*/,
                 const std::string& /*img*/, const std::vector<float>& /*scores*/)

    /// The outlines of all regions as x, y pairs; how many of these numbers each region has; how many of the regions
    /// each block has.
    static void SetOfflineData(const std::vector<double>& points, const std::vector<int32_t>& eachGridLengths,
                               const std::vector<int32_t>& eachGridBlockLengths);

    ColorService();
    static constexpr int64_t kServiceBit = ServiceBits::SERVICE_COLOR;
    int64_t GetMode() const override { return kServiceBit; }
    bool GiveUp() override { return FailWithoutPicture(ExceptionCode::SERVICE_PIPELINE_NO_RESULT); }

private:
    static void OnDraw(const Native::ColorDetectResult* record);
};

} // namespace Zelto
