#pragma once

#include <vector>

#include "foundation/utils/geometry.h"
#include "recognition/core/detections.h"

namespace Zelto {

/// Turns the child's drawing into picture files. Each AiCore::SetMode(MODE_PAINT_SERVICE) is one photo.
/// A path that a handler gets is empty when its file could not be written.
class PaintService : public BaseDrawService, public Detections<PaintService>
{
public:
    /// img1 is the drawing without colour, img2 as the child coloured it.
    HANDLER_LIST(OnPaintCallback, const std::string& /*bookId*/, const std::string& /*pageId*/,
                 const std::string& /*img1*/, const std::string& /*img2*/, const Rect2f&)
    /// Always the same path.
    HANDLER_LIST(OnPaintRecolorCallback, const std::string& /*path*/)
    HANDLER_LIST(OnPaintAtlasCallback, const std::string& /*path*/)

    /// The outline of the page's drawing area, as x, y pairs.
    static void SetOfflineData(const std::vector<double>& points);
    static void SetIsRecolor(bool enable);
    /// The sample picture that the child chose.
    static void SetImageId(const std::string& imageId);
    /// Colours the last drawing anew.
    static void Recolor();

    /// Makes a copy of an atlas with the drawing `sketcherImagePath` in the region `points` (x, y pairs).
    /// Alignments are 0 left or top, 1 centre, 2 right or bottom; resizeType is 0 to fill, 1 to keep proportions.
    static void GenAtlasImage(const std::vector<double>& points, const std::string& atlasImagePath,
                              const std::string& sketcherImagePath, const std::string& textImagePath, int rotate,
                              int alignHorizontal, int alignVertical, int resizeType);

    PaintService();
    static constexpr int64_t kServiceBit = ServiceBits::SERVICE_PAINT;
    int64_t GetMode() const override { return kServiceBit; }
    bool GiveUp() override { return FailWithoutPicture(ExceptionCode::SERVICE_PIPELINE_NO_RESULT); }

private:
    static void OnPaint(const Native::PaintDetectResult* record);
    static void OnPaintRecolor(const Native::PaintRecolorResult* record);
    static void OnPaintAtlas(const Native::PaintAtlasResult* record);
};

} // namespace Zelto
