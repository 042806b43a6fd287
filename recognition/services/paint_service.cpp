#include "recognition/services/paint_service.h"

#include "foundation/log/log.h"
#include "foundation/utils/time_utils.h"
#include "recognition/native/zelto_lib_bridge.h"

namespace Zelto {

PaintService::PaintService()
{
    ZeltoLibBridge::zeltoopt_paint_service_set_callback(MarshalHelper::ConvertObjToPtr(Native::PaintServiceCallback{
        OnDetectStarted, OnDetectFinished, OnPaint, OnPaintRecolor, OnPaintAtlas, OnException}));
}

void PaintService::SetOfflineData(const std::vector<double>& points)
{
    const auto length = int32_t(points.size());
    ZeltoLibBridge::zeltoopt_paint_service_set_offline_data(points.data(), &length, 1);
}

void PaintService::SetIsRecolor(bool enable)
{
    ZeltoLibBridge::zeltoopt_paint_service_set_is_recolor_enabled(enable);
}

void PaintService::SetImageId(const std::string& imageId)
{
    ZeltoLibBridge::zeltoopt_paint_service_set_choose_image_id(imageId);
}

void PaintService::Recolor()
{
    ZeltoLibBridge::zeltoopt_paint_service_recolor();
}

void PaintService::GenAtlasImage(const std::vector<double>& points, const std::string& atlasImagePath,
                                 const std::string& sketcherImagePath, const std::string& textImagePath, int rotate,
                                 int alignHorizontal, int alignVertical, int resizeType)
{
    ZeltoLibBridge::zeltoopt_paint_service_gen_atlas_image(points.data(), int32_t(points.size()), atlasImagePath,
                                                           sketcherImagePath, textImagePath, rotate, alignHorizontal,
                                                           alignVertical, resizeType);
}

void PaintService::OnPaint(const Native::PaintDetectResult* record)
{
    using namespace MarshalHelper;
    TakeResult("paint result", [&] {
        const int64_t began = TimeUtils::TimeInMillseconds();
        Log::D("Do OnPaint Image Color ===>>{}", began);
        const Native::PaintDetectResult& result = RecordAt(record, "Paint result is invalid!");
        const Rect2f rect{result.rectX, result.rectY, result.rectX + result.rectWidth,
                          result.rectY + result.rectHeight};
        CheckFinite({{rect.left, rect.top, rect.right, rect.bottom}});

        CheckPicture(result.uncolorImageBufferIntPtr, result.uncolorImageSize, "User paint uncolor image is invalid!");
        const std::string uncolored = SaveImage(result.uncolorImageBufferIntPtr, result.uncolorImageSize,
                                                fmt::format("uncolor_paint_{}.png", began));

        const int64_t firstSaved = TimeUtils::TimeInMillseconds();
        Log::D("Do OnPaint Image uncolor_paint ===>>{}", firstSaved);
        CheckPicture(result.colorImageBufferIntPtr, result.colorImageSize, "User paint color image is invalid!");
        const std::string colored = SaveImage(result.colorImageBufferIntPtr, result.colorImageSize,
                                              fmt::format("color_paint_{}.png", firstSaved));

        Post(sOnPaintCallback, Text(result.bookId), Text(result.pageId), uncolored, colored, rect);
    });
}

void PaintService::OnPaintRecolor(const Native::PaintRecolorResult* record)
{
    TakeResult("recolor result", [&] {
        const auto [image, size] = MarshalHelper::RecordAt(record, "Paint recolor result is invalid!");
        MarshalHelper::CheckPicture(image, size, "User paint recolor image is invalid!");
        Post(sOnPaintRecolorCallback, SaveImage(image, size, "color_paint.png"));
    });
}

void PaintService::OnPaintAtlas(const Native::PaintAtlasResult* record)
{
    TakeResult("paint atlas", [&] {
        const auto [image, size] = MarshalHelper::RecordAt(record, "Paint atlas result is invalid!");
        MarshalHelper::CheckPicture(image, size, "User paint atlas image is invalid!");
        Post(sOnPaintAtlasCallback,
             SaveImage(image, size, fmt::format("color_atlas_{}.png", TimeUtils::TimeInMillseconds())));
    });
}

} // namespace Zelto
