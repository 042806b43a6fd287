/*
 * Holds a cairo picture in memory and packs it as PNG or JPEG. The pen keeps the picture alive,
 * and both encoders read it through Pixels(). Cairo stores colours already multiplied by alpha, so
 * each encoder converts them in its own way: PNG divides the alpha out again, JPEG lays the
 * colours on white.
 */
#include "tools/content/pictures/raster.h"

#include <stdexcept>
#include <vector>

#include <fmt/core.h>
#include <jpeglib.h>
#include <png.h>

namespace content {

namespace {

constexpr int kJpegQuality = 90;
constexpr int kChannelShifts[] = {16, 8, 0};

} // namespace

Raster::Raster(int width, int height) : mPen(nullptr, cairo_destroy)
{
    if (width < 1 || height < 1 || width > kLargestSide || height > kLargestSide)
        throw std::runtime_error(fmt::format("a picture of {} × {} cannot be made. Keep each side within 1 to {}.",
                                             width, height, kLargestSide));
    cairo_surface_t* surface = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height);
    mPen.reset(cairo_create(surface));
    // The pen holds its own reference to the surface, so this gives up only ours, and the surface
    // lives on with the pen.
    cairo_surface_destroy(surface);
}

int Raster::Width() const
{
    return cairo_image_surface_get_width(Surface());
}

int Raster::Height() const
{
    return cairo_image_surface_get_height(Surface());
}

const uint32_t* Raster::Pixels() const
{
    // Cairo may still hold back some drawing, so it must be flushed before the memory is read.
    cairo_surface_flush(Surface());
    return reinterpret_cast<const uint32_t*>(cairo_image_surface_get_data(Surface()));
}

std::string Raster::Png() const
{
    std::vector<uint8_t> straight(size_t(Width()) * Height() * 4);
    const uint32_t* pixel = Pixels();
    for (auto out = straight.begin(); out != straight.end(); ++pixel) {
        const uint32_t alpha = *pixel >> 24;
        for (int shift : kChannelShifts) {
            // Rounds to the nearest: value 64 at alpha 128 gives (16320 + 64) / 128 = 128. Alpha 0
            // must not reach the division.
            const uint32_t value = *pixel >> shift & 255;
            *out++ = alpha == 0 || alpha == 255 ? value : (value * 255 + alpha / 2) / alpha;
        }
        *out++ = alpha;
    }

    // Flat colours pack well without row filters, and the app unpacks them faster.
    png_image image{.version = PNG_IMAGE_VERSION,
                    .width = uint32_t(Width()),
                    .height = uint32_t(Height()),
                    .format = PNG_FORMAT_RGBA,
                    .flags = PNG_IMAGE_FLAG_FAST};
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    const auto bytes = std::make_unique_for_overwrite<char[]>(size);
    if (!png_image_write_to_memory(&image, bytes.get(), &size, false, straight.data(), 0, nullptr))
        throw std::runtime_error(image.message);
    return {bytes.get(), size};
}

std::string Raster::Jpeg() const
{
    jpeg_compress_struct jpeg;
    jpeg_error_mgr errors;
    jpeg.err = jpeg_std_error(&errors);
    jpeg_create_compress(&jpeg);
    unsigned char* buffer = nullptr;
    unsigned long size = 0;
    jpeg_mem_dest(&jpeg, &buffer, &size);
    jpeg.image_width = Width();
    jpeg.image_height = Height();
    jpeg.input_components = 3;
    jpeg.in_color_space = JCS_RGB;
    jpeg_set_defaults(&jpeg);
    jpeg_set_quality(&jpeg, kJpegQuality, true);
    jpeg_start_compress(&jpeg, true);

    std::vector<JSAMPLE> row(Width() * 3);
    for (const uint32_t* pixel = Pixels(); jpeg.next_scanline < jpeg.image_height;) {
        // White shows through by 255 - alpha: value 64 at alpha 128 becomes 64 + 127 = 191. The
        // pixel pointer runs on from row to row, as ARGB32 rows have no padding.
        for (auto out = row.begin(); out != row.end(); ++pixel)
            for (int shift : kChannelShifts)
                *out++ = (*pixel >> shift & 255) + 255 - (*pixel >> 24);
        JSAMPROW rows = row.data();
        jpeg_write_scanlines(&jpeg, &rows, 1);
    }
    jpeg_finish_compress(&jpeg);
    jpeg_destroy_compress(&jpeg);
    std::string bytes(reinterpret_cast<char*>(buffer), size);
    // The library allocated this buffer with malloc and leaves it to the caller, so it is freed
    // once copied.
    free(buffer);
    return bytes;
}

} // namespace content
