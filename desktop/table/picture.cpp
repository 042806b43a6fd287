/*
 * Loads, measures, draws and stores pictures whose pixels are premultiplied 32-bit values, the
 * form in which cairo can work on them in place. FromFile hands the bytes to the SVG, JPEG or PNG
 * reader, and each of these ends in that form; CopyRgba and Png turn it back into plain RGBA. A
 * Pen draws directly into the pixels of its target, so the picture must outlive the pen and keep
 * its size meanwhile. Reading JPEG and SVG takes turns under one lock. Input that can't be used
 * throws std::runtime_error.
 */
#include "desktop/table/picture.h"

#include <algorithm>
#include <fstream>
#include <mutex>
#include <sstream>
#include <stdexcept>

#include <cairo.h>
#include <librsvg/rsvg.h>
#include <png.h>

namespace desk {
namespace {

// A square of this side already takes 8192 * 8192 * 4 bytes, which is 256 MiB.
constexpr int kLargestSide = 8192;
constexpr Vec2 kRoomForSvgFiles{1024, 1024};

/// GLib orders its threads in ways that the thread sanitizer can't see.
std::mutex sGlibInUse;

Picture FromJpeg(std::string_view bytes)
{
    const std::scoped_lock lock(sGlibInUse);
    // The stream borrows the bytes without copying them, so they have to stay until the picture is
    // decoded.
    const std::unique_ptr<GInputStream, void (*)(void*)> stream(
        g_memory_input_stream_new_from_data(bytes.data(), gssize(bytes.size()), nullptr), g_object_unref);
    const std::unique_ptr<GdkPixbuf, void (*)(void*)> jpeg(gdk_pixbuf_new_from_stream(stream.get(), nullptr, nullptr),
                                                           g_object_unref);
    if (!jpeg)
        throw std::runtime_error("The JPEG picture is damaged");

    Picture picture(gdk_pixbuf_get_width(jpeg.get()), gdk_pixbuf_get_height(jpeg.get()));
    const int channels = gdk_pixbuf_get_n_channels(jpeg.get());
    for (int y = 0; y < picture.height; ++y) {
        // Rows may be padded at their ends, so each one is found by the row stride and not by
        // width times channels.
        const uint8_t* rgb = gdk_pixbuf_read_pixels(jpeg.get()) + size_t(y) * gdk_pixbuf_get_rowstride(jpeg.get());
        for (int x = 0; x < picture.width; ++x, rgb += channels)
            picture(x, y) = 0xFF000000 | rgb[0] << 16 | rgb[1] << 8 | rgb[2];
    }
    return picture;
}

/// Cairo only reads a picture that serves as a source.
cairo_surface_t* SurfaceOver(const Picture& picture)
{
    // The surface owns nothing: the pixels must stay where they are until it is destroyed.
    return cairo_image_surface_create_for_data(reinterpret_cast<uint8_t*>(const_cast<uint32_t*>(picture.pixels.data())),
                                               CAIRO_FORMAT_ARGB32, picture.width, picture.height, picture.width * 4);
}

} // namespace

Rect BoundsOf(std::span<const Vec2> points)
{
    // Starts from the first point, because an empty rectangle at the origin would pull (0, 0) into
    // every result.
    Rect bounds = points.empty() ? Rect{} : Rect{points[0], points[0]};
    for (const Vec2 point : points) {
        bounds.min = {std::min(bounds.min.x, point.x), std::min(bounds.min.y, point.y)};
        bounds.max = {std::max(bounds.max.x, point.x), std::max(bounds.max.y, point.y)};
    }
    return bounds;
}

// Counts the edges that a ray from the point to the right crosses; an odd number means inside. In
// the unit square the point (0.5, 0.5) has the edge at x = 1 to its right and the one at x = 0
// behind it: one crossing, so inside.
bool Encloses(std::span<const Vec2> polygon, Vec2 point)
{
    bool inside = false;
    for (size_t i = 0; i < polygon.size(); ++i) {
        const Vec2 a = polygon[i], b = polygon[(i + 1) % polygon.size()];
        // A corner at the height of the ray counts for one side only, so it isn't crossed twice.
        // Level edges fail the first test, which also keeps the division from being by zero.
        if ((a.y > point.y) != (b.y > point.y) && point.x < a.x + (b.x - a.x) * (point.y - a.y) / (b.y - a.y))
            inside = !inside;
    }
    return inside;
}

// Neither side of the shape may be 0. A shape of 2 by 1 in a room of 100 by 100 grows by min(50,
// 100) to 100 by 50; the 50 left over in height, times an align of 0.5, puts its corner at (0,
// 25).
Rect Fitted(Vec2 shape, const Rect& room, Vec2 align)
{
    const Vec2 size = shape * std::min(room.Size().x / shape.x, room.Size().y / shape.y);
    const Vec2 corner = room.min + (room.Size() - size) * align;
    return {corner, corner + size};
}

Picture::Picture(int width, int height) : width(width), height(height)
{
    // Checked before the pixels are set aside, as a negative side would turn into a huge size_t.
    if (width < 1 || height < 1 || width > kLargestSide || height > kLargestSide)
        throw std::runtime_error("No picture can be " + std::to_string(width) + " by " + std::to_string(height));
    pixels.resize(size_t(width) * height);
}

Picture Picture::FromBytes(std::string_view bytes)
{
    if (bytes.starts_with("\xFF\xD8"))
        return FromJpeg(bytes);

    png_image png{.version = PNG_IMAGE_VERSION};
    // Frees the reader's memory also when the size of the picture makes its constructor throw.
    const std::unique_ptr<png_image, void (*)(png_image*)> release(&png, png_image_free);
    if (!png_image_begin_read_from_memory(&png, bytes.data(), bytes.size()))
        throw std::runtime_error("This is no picture");
    Picture picture(int(png.width), int(png.height));
    // Set after the header is read, which fills in the file's own format. The bytes B, G, R, A
    // make 0xAARRGGBB on a little-endian machine.
    png.format = PNG_FORMAT_BGRA;
    if (!png_image_finish_read(&png, nullptr, picture.pixels.data(), 0, nullptr))
        throw std::runtime_error("The PNG picture is damaged");

    for (uint32_t& pixel : picture.pixels) {
        const uint32_t alpha = pixel >> 24;
        // Adding 127 rounds to the nearest value: 200 at an alpha of 128 gives (25600 + 127) / 255
        // = 100.
        const auto channel = [&](int shift) { return ((pixel >> shift & 255) * alpha + 127) / 255 << shift; };
        if (alpha != 255)
            pixel = alpha << 24 | channel(16) | channel(8) | channel(0);
    }
    return picture;
}

Picture Picture::FromSvg(std::string_view text, Vec2 room)
{
    const std::scoped_lock lock(sGlibInUse);
    const std::unique_ptr<RsvgHandle, void (*)(void*)> svg(
        rsvg_handle_new_from_data(reinterpret_cast<const uint8_t*>(text.data()), text.size(), nullptr), g_object_unref);
    if (!svg)
        throw std::runtime_error("This is no SVG picture");
    double width = 0, height = 0;
    // A drawing of 200 by 100 becomes 1024 by 512 in a room of 1024 by 1024; one that names no
    // usable size fills the whole room.
    const bool sized = rsvg_handle_get_intrinsic_size_in_pixels(svg.get(), &width, &height) && width > 0 && height > 0;
    const Vec2 size = sized ? Fitted({float(width), float(height)}, {{}, room}).Size() : room;

    Picture picture(int(std::lround(size.x)), int(std::lround(size.y)));
    const RsvgRectangle viewport{0, 0, double(picture.width), double(picture.height)};
    if (!rsvg_handle_render_document(svg.get(), Pen(picture), &viewport, nullptr))
        throw std::runtime_error("The SVG picture can't be drawn");
    return picture;
}

Picture Picture::FromFile(const std::filesystem::path& file)
{
    try {
        std::ostringstream bytes;
        // Inserting a stream buffer that yields no characters sets the fail bit, so an empty file
        // is caught here too.
        if (!std::filesystem::is_regular_file(file) || !(bytes << std::ifstream(file, std::ios::binary).rdbuf()))
            throw std::runtime_error("The file is missing or empty");
        return file.extension() == ".svg" ? FromSvg(bytes.view(), kRoomForSvgFiles) : FromBytes(bytes.view());
    } catch (const std::runtime_error& error) {
        // Errors from the readers pass through here as well, and gain the file's name without its
        // folder.
        throw std::runtime_error(error.what() + (": " + file.filename().string()));
    }
}

Rect Picture::InkBounds(const Rect& within) const
{
    // `within` may reach beyond the picture; fractions are cut off.
    const auto clamped = [](float value, int limit) { return int(std::clamp(value, 0.f, float(limit))); };
    const int left = clamped(within.min.x, width), right = clamped(within.max.x, width);
    const int top = clamped(within.min.y, height), bottom = clamped(within.max.y, height);
    // These start the wrong way round, so that the first inked pixel replaces them all and a maxY
    // of -1 afterwards means that there was none.
    int minX = right, maxX = -1, minY = bottom, maxY = -1;
    for (int y = top; y < bottom; ++y)
        for (int x = left; x < right; ++x)
            if (IsInked((*this)(x, y))) {
                minX = std::min(minX, x);
                maxX = std::max(maxX, x);
                minY = std::min(minY, y);
                maxY = y;
            }
    // The far edges are exclusive: a single pixel at (3, 5) gives the rectangle from (3, 5) to (4,
    // 6).
    return maxY < 0 ? Rect{} : Rect{{float(minX), float(minY)}, {float(maxX + 1), float(maxY + 1)}};
}

// Averaging premultiplied values lets transparent pixels add no colour of their own. Ten pixels
// shrunk three times give three, and the tenth is dropped. `times` must be at least 1, and a
// picture smaller than it throws in the constructor.
Picture Picture::Shrunk(int times) const
{
    Picture small(width / times, height / times);
    for (int y = 0; y < small.height; ++y) {
        for (int x = 0; x < small.width; ++x) {
            uint32_t sums[4] = {};
            for (int row = y * times; row < (y + 1) * times; ++row)
                for (int column = x * times; column < (x + 1) * times; ++column)
                    for (int channel = 0; channel < 4; ++channel)
                        sums[channel] += (*this)(column, row) >> 8 * channel & 255;
            for (int channel = 0; channel < 4; ++channel)
                small(x, y) |= sums[channel] / uint32_t(times * times) << 8 * channel;
        }
    }
    return small;
}

// The target needs room for width * height * 4 bytes.
void Picture::CopyRgba(uint8_t* target) const
{
    for (const uint32_t pixel : pixels) {
        const uint32_t alpha = pixel >> 24;
        for (const int shift : {16, 8, 0}) {
            // Divides the alpha out again, except where it is 0. The steps of 8 bits lose a
            // little: 100 at an alpha of 128 gives (25500 + 64) / 128 = 199, where 200 may have
            // gone in.
            const uint32_t value = pixel >> shift & 255;
            *target++ = uint8_t(alpha == 255 || alpha == 0 ? value : std::min(255u, (value * 255 + alpha / 2) / alpha));
        }
        *target++ = uint8_t(alpha);
    }
}

std::string Picture::Png() const
{
    std::vector<uint8_t> rgba(pixels.size() * 4);
    CopyRgba(rgba.data());
    png_image png{.version = PNG_IMAGE_VERSION,
                  .width = png_uint_32(width),
                  .height = png_uint_32(height),
                  .format = PNG_FORMAT_RGBA,
                  .flags = PNG_IMAGE_FLAG_FAST};
    // An upper bound for the file, so that one write is enough; the write then sets the true size,
    // to which the string is cut.
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(png);
    std::string bytes(size, '\0');
    if (!png_image_write_to_memory(&png, bytes.data(), &size, false, rgba.data(), 0, nullptr))
        throw std::runtime_error(png.message);
    bytes.resize(size);
    return bytes;
}

FoldedPicture::FoldedPicture(PicturePtr picture)
{
    // Without a picture both members stay empty, so Unfolded gives null again and Bytes gives 0.
    if (!picture)
        return;
    const std::vector<uint32_t>& pixels = picture->pixels;
    // Counted beforehand, to choose between the two forms and to reserve the exact room.
    size_t runs = 1;
    for (size_t i = 1; i < pixels.size(); ++i)
        runs += pixels[i] != pixels[i - 1];
    // A run takes 8 bytes and a pixel 4, so folding pays only if runs are longer than two pixels
    // on average. For 100 pixels, 49 runs take 392 bytes and are folded, while 50 runs take the
    // full 400 and are not.
    if (runs * sizeof(Run) >= std::span(pixels).size_bytes()) {
        mNoisy = std::move(picture);
        return;
    }

    mWidth = picture->width;
    mHeight = picture->height;
    mRuns.reserve(runs);
    for (const uint32_t pixel : pixels)
        if (!mRuns.empty() && mRuns.back().pixel == pixel)
            ++mRuns.back().length;
        else
            mRuns.push_back({pixel, 1});
}

size_t FoldedPicture::Bytes() const
{
    return mNoisy ? std::span(mNoisy->pixels).size_bytes() : mRuns.size() * sizeof(Run);
}

PicturePtr FoldedPicture::Unfolded() const
{
    // Having no runs means a picture kept whole, which is shared and not copied, or none at all.
    if (mRuns.empty())
        return mNoisy;
    auto picture = std::make_shared<Picture>(mWidth, mHeight);
    auto next = picture->pixels.begin();
    for (const auto& [pixel, length] : mRuns)
        next = std::fill_n(next, length, pixel);
    return picture;
}

Pen::Pen(Picture& target) : mContext(nullptr, cairo_destroy)
{
    cairo_surface_t* const surface = SurfaceOver(target);
    mContext.reset(cairo_create(surface));
    // The context holds its own reference to the surface, so this one can be given up at once.
    cairo_surface_destroy(surface);
    // Round caps are what makes a line of no length show as a dot, on which Trace relies.
    cairo_set_line_cap(*this, CAIRO_LINE_CAP_ROUND);
    cairo_set_line_join(*this, CAIRO_LINE_JOIN_ROUND);
}

void Pen::SetColour(Rgb colour)
{
    const auto parts = engine::Color::Hex(colour);
    cairo_set_source_rgb(*this, parts.r, parts.g, parts.b);
}

void Pen::Trace(std::span<const Vec2> points, Vec2 scale)
{
    if (points.empty())
        return;
    // The first point comes twice, so that a single one leaves a dot.
    cairo_move_to(*this, points[0].x * scale.x, points[0].y * scale.y);
    for (const Vec2 point : points)
        cairo_line_to(*this, point.x * scale.x, point.y * scale.y);
}

// Once moved and scaled, the context counts in pixels of the picture, with the corner of `from` at
// its origin. The operator that the caller has set still applies, while save and restore keep the
// transform and the source from leaking out. `from` must not be empty, as its size is divided by.
void Pen::Put(const Picture& picture, const Rect& from, const Rect& to)
{
    cairo_surface_t* const source = SurfaceOver(picture);
    cairo_save(*this);
    cairo_translate(*this, to.min.x, to.min.y);
    cairo_scale(*this, to.Size().x / from.Size().x, to.Size().y / from.Size().y);
    cairo_set_source_surface(*this, source, -from.min.x, -from.min.y);
    // Repeats the border pixels outwards; otherwise a stretched picture would fade into
    // transparency along its edges.
    cairo_pattern_set_extend(cairo_get_source(*this), CAIRO_EXTEND_PAD);
    // Cairo's better filter is ten times as slow, and needed only where pixels would be skipped.
    if (to.Size().x * 2 > from.Size().x && to.Size().y * 2 > from.Size().y)
        cairo_pattern_set_filter(cairo_get_source(*this), CAIRO_FILTER_BILINEAR);
    cairo_rectangle(*this, 0, 0, from.Size().x, from.Size().y);
    cairo_fill(*this);
    cairo_restore(*this);
    cairo_surface_destroy(source);
}

} // namespace desk
