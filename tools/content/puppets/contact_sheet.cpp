/*
 * Builds a puppet in memory and draws it at several moments of its animations into one PNG, a grid
 * with a caption over each pose. The figure and its pictures are read back from the files that the
 * job made, so the sheet shows the finished pieces and not the SVG. Each cell samples its
 * animation into fresh poses, and DrawPose paints the pieces one over the other in the figure's
 * order.
 */
#include <algorithm>

#include "engine/puppet/figure.h"
#include "tools/content/pictures/raster.h"
#include "tools/content/puppets/puppets.h"

namespace content {

namespace {

constexpr int kSheetMoments = 9;
constexpr int kSheetCellWidth = 220, kSheetTallestCell = 300, kSheetCaption = 22;
/// Of a cell, so that there is room to jump and turn.
constexpr float kSheetFrameShare = 0.8f;

using SheetPicture = std::shared_ptr<cairo_surface_t>;

// The view is this function's own copy and serves as the reading position: each call takes the
// next bytes and drops them from its front.
SheetPicture DecodeForSheet(std::string_view png)
{
    const auto read = [](void* closure, unsigned char* out, unsigned count) {
        auto& rest = *static_cast<std::string_view*>(closure);
        rest.remove_prefix(rest.copy(reinterpret_cast<char*>(out), count));
        return CAIRO_STATUS_SUCCESS;
    };
    return {cairo_image_surface_create_from_png_stream(read, &png), cairo_surface_destroy};
}

void DrawPose(cairo_t* pen, const engine::Figure& figure, const std::vector<SheetPicture>& pictures,
              std::span<const engine::PartPose> poses)
{
    const auto placements = figure.Place(poses);
    for (const engine::Figure::Piece& piece : figure.pieces) {
        const auto& [transform, alpha] = placements[piece.part];
        // Cairo refuses a matrix that can't be inverted and then ignores all further drawing with
        // that pen, so a piece squashed flat must be left out.
        if (alpha == 0 || std::abs(transform.Determinant()) < 1e-4f)
            continue;
        cairo_surface_t* picture = pictures[piece.picture].get();
        const engine::Vec2 pixels{float(cairo_image_surface_get_width(picture)),
                                  float(cairo_image_surface_get_height(picture))};
        const engine::Vec2 size = piece.source.Size() * pixels;
        const cairo_matrix_t matrix{transform.right.x, transform.right.y,  transform.up.x,
                                    transform.up.y,    transform.origin.x, transform.origin.y};
        cairo_save(pen);
        cairo_transform(pen, &matrix);
        cairo_translate(pen, piece.place.min.x, piece.place.max.y);
        // The pen now stands at the piece's top left corner. Picture rows run down while the
        // figure's y runs up, hence the minus.
        cairo_scale(pen, piece.place.Size().x / size.x, -piece.place.Size().y / size.y);
        cairo_rectangle(pen, 0, 0, size.x, size.y);
        cairo_clip(pen);
        // `source` is a share of the picture, measured from the bottom. With its top at 0.75 in a
        // picture 400 pixels high, the piece begins at row 100 and the picture is moved up by 100.
        cairo_set_source_surface(pen, picture, -piece.source.min.x * pixels.x, -(1 - piece.source.max.y) * pixels.y);
        cairo_paint_with_alpha(pen, alpha);
        cairo_restore(pen);
    }
}

} // namespace

std::string ContactSheet(const std::string& source, const std::vector<std::string>& animations)
{
    Job::Inputs unused;
    Job job(source, unused);
    const Files files = job.Make();
    engine::Figure figure = engine::Figure::Read(source, files.at(job.Stem() + ".puppet"));
    std::vector<SheetPicture> pictures;
    // Kept in the figure's order, because each piece names its picture by index.
    for (const std::string& name : figure.pictures)
        pictures.push_back(DecodeForSheet(files.at(name + ".png")));

    for (const std::string& name : animations)
        if (!figure.FindAnimation(name))
            job.Fail(0, "there is no animation \"{}\".", name);
    // An empty list keeps all animations.
    if (!animations.empty())
        std::erase_if(figure.animations, [&](const engine::Animation& animation) {
            return !std::ranges::count(animations, animation.name);
        });
    if (figure.animations.empty())
        figure.animations.push_back({"(as drawn)", 1});

    // A frame of 440 by 300 gets a fit of 0.5, so rows are 150 + 22 pixels high, while the figure
    // itself is drawn at 0.4.
    const engine::Vec2 frame = figure.frame.Size();
    const float fit = std::min(kSheetCellWidth / frame.x, kSheetTallestCell / frame.y), scale = fit * kSheetFrameShare;
    const int rowHeight = frame.y * fit + kSheetCaption;
    // A single animation is shown more closely.
    const int rowsEach = figure.animations.size() == 1 ? 3 : 1, moments = kSheetMoments * rowsEach;

    Raster sheet(kSheetMoments * kSheetCellWidth, figure.animations.size() * rowsEach * rowHeight);
    cairo_t* pen = sheet.Pen();
    cairo_set_font_size(pen, kSheetCaption * 0.7);
    // Cells are numbered through all animations. The first moment of each is at 0 and the last at
    // its full length; the fifth of nine falls at 0.44 of it.
    for (int cell = 0; cell < std::ssize(figure.animations) * moments; ++cell) {
        const engine::Animation& animation = figure.animations[cell / moments];
        // Slightly uneven, or a motion that repeats would be caught in the same pose each time.
        const float time = animation.length * std::pow(float(cell % moments) / (moments - 1), 1.17f);
        cairo_save(pen);
        cairo_translate(pen, cell % kSheetMoments * kSheetCellWidth, cell / kSheetMoments * rowHeight);
        cairo_rectangle(pen, 0, 0, kSheetCellWidth, rowHeight);
        cairo_clip(pen);
        // Nine columns are an odd number, so the two shades form a checkerboard.
        cairo_set_source_rgb(pen, 0.66, 0.72 + cell % 2 * 0.03, 0.82);
        cairo_paint(pen);
        cairo_set_source_rgb(pen, 0.2, 0.13, 0.25);
        cairo_move_to(pen, 4, kSheetCaption * 0.75);
        cairo_show_text(pen, fmt::format("{} {:.2f}", animation.name, time).c_str());

        // The middle of the space below the caption becomes the centre of the frame.
        cairo_translate(pen, kSheetCellWidth / 2.0, (rowHeight + kSheetCaption) / 2.0);
        cairo_scale(pen, scale, -scale);
        cairo_translate(pen, -figure.frame.Center().x, -figure.frame.Center().y);
        std::vector<engine::PartPose> poses(figure.parts.size());
        animation.Sample(time, poses);
        DrawPose(pen, figure, pictures, poses);
        cairo_restore(pen);
    }
    return sheet.Png();
}

} // namespace content
