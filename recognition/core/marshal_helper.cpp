#include "recognition/core/marshal_helper.h"

#include <algorithm>
#include <cmath>

#include "engine/base/failure.h"
#include "engine/codec/utf8.h"
#include "engine/gfx/bitmap.h"
#include "foundation/log/log.h"

namespace Zelto::MarshalHelper {
namespace {

// Far above any table of cards, page of dots or photo, yet low enough to catch a count that is really something else.
constexpr int32_t kMostRecords = 4096;
constexpr int32_t kMostPictureBytes = 128 << 20;

struct Refusal
{
    std::string reason, message;
};

/// Bytes that are not UTF-8 become U+FFFD: these texts end up in JSON and on the screen.
std::string Decoded(std::string_view bytes)
{
    return EncodeUtf8(DecodeUtf8(bytes));
}

} // namespace

std::optional<std::string> Take(std::string_view what, const std::function<void()>& body)
{
    try {
        body();
        return {};
    } catch (const Refusal& refusal) {
        Log::E("Refused a {} of the vision library: {}", what, refusal.reason);
        return refusal.message;
    } catch (...) {
        LogCurrentException();
        return fmt::format("Failed to take a {}", what);
    }
}

std::string Text(const char* text)
{
    return text ? Decoded(text) : "";
}

std::string InlineText(std::span<const char> field)
{
    return Decoded({field.begin(), std::ranges::find(field, '\0')});
}

void Refuse(std::string reason, const char* message)
{
    throw Refusal{reason, message ? message : reason};
}

void CheckCount(const void* first, int32_t count)
{
    if (count < 0 || count > kMostRecords)
        Refuse(fmt::format("the count {} is impossible", count));
    if (count > 0 && !first)
        Refuse(fmt::format("its list of {} is missing", count));
}

void CheckFinite(std::span<const float> numbers)
{
    for (const float number : numbers)
        if (!std::isfinite(number))
            Refuse(fmt::format("the number {} is not finite", number));
}

void CheckPicture(const uint8_t* bytes, int32_t size, const char* message)
{
    if (!bytes)
        Refuse("its picture is missing", message);
    if (size <= 0 || size > kMostPictureBytes)
        Refuse(fmt::format("a picture of {} bytes is impossible", size), message);
    if (!MeasurePicture({reinterpret_cast<const char*>(bytes), size_t(size)}))
        Refuse(fmt::format("its {} bytes are not a picture", size), message);
}

std::vector<float> NumbersAt(const float* first, int32_t count)
{
    const std::span numbers = ListAt(first, count);
    CheckFinite(numbers);
    return {numbers.begin(), numbers.end()};
}

} // namespace Zelto::MarshalHelper
