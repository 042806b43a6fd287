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
    int64_t GetMode() const override { return ServiceBits::SERVICE_COLOR; }

private:
    static void OnDraw(const Native::ColorDetectResult* record);
};

} // namespace Zelto
