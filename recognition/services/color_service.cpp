#include "recognition/services/color_service.h"

#include "recognition/native/zelto_lib_bridge.h"

namespace Zelto {
namespace {

/// Whether these lengths, laid end to end, stay inside a list of that size.
bool FitInto(const std::vector<int32_t>& lengths, size_t size)
{
    for (const int32_t length : lengths) {
        if (length < 0 || size_t(length) > size)
            return false;
        size -= length;
    }
    return true;
}

} // namespace

ColorService::ColorService()
{
    ZeltoLibBridge::zeltoopt_color_service_set_callback(MarshalHelper::ConvertObjToPtr(
        Native::ColorServiceCallback{OnDetectStarted, OnDetectFinished, OnDraw, OnException}));
    ZeltoLibBridge::zeltoopt_color_service_set_result_image_crop_enabled(true);
}

void ColorService::SetOfflineData(const std::vector<double>& points, const std::vector<int32_t>& eachGridLengths,
                                  const std::vector<int32_t>& eachGridBlockLengths)
{
    // The lists come from a pack, and the library is told no sizes: it would read beyond their ends.
    if (!FitInto(eachGridLengths, points.size()) || !FitInto(eachGridBlockLengths, eachGridLengths.size()))
        Fail("The blocks and regions of a colouring don't fit its {} regions and {} numbers", eachGridLengths.size(),
             points.size());
    ZeltoLibBridge::zeltoopt_color_service_set_offline_data(
        points.data(), eachGridLengths.data(), eachGridBlockLengths.data(), int32_t(eachGridBlockLengths.size()));
}

void ColorService::OnDraw(const Native::ColorDetectResult* record)
{
    using namespace MarshalHelper;
    TakeResult("color result", [&] {
        const Native::ColorDetectResult& result = RecordAt(record, "Color result is invalid!");
        CheckPicture(result.imageBuffer, result.imageSize, "User color image is invalid!");
        const std::vector<float> scores = NumbersAt(result.score, result.scoreCounts);
        Post(sOnColorCallback, Text(result.bookId), Text(result.pageId),
             SaveImage(result.imageBuffer, result.imageSize), scores);
    });
}

} // namespace Zelto
