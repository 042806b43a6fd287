/*
 * Works out how the main part of a child's drawing would have been scaled and placed had nothing
 * been drawn beside it, and applies that to a figure or to a bitmap. WayToAlone gives the
 * transform that both paths share, in shares of the picture with y upwards. WearAsIfAlone finds it
 * on a worker and then lays the figure's pieces anew, while PictureAsIfAlone redraws the pixels
 * within the call.
 */
#include "games/frame/drawing/worn_drawing.h"

#include <algorithm>

#include "engine/time/answers.h"
#include "games/frame/drawing/drawn_shape.h"
#include "games/frame/drawing/main_part.h"

namespace Zelto::Draw {
namespace {

/// Takes shares of the rectangle to their places.
Affine Into(const Rect& rect)
{
    return {{rect.Size().x, 0}, {0, rect.Size().y}, rect.min};
}

/// Takes the main part to where it would lie if it had been drawn alone, in shares of the picture. None if it stays.
std::optional<Affine> WayToAlone(const Bitmap& drawing, const Bitmap& mainPart, const WornDrawing& worn)
{
    // Equal pixels mean that nothing was left out beside the main part, so there is nothing to
    // make up for.
    if (!worn.align || mainPart.pixels == drawing.pixels)
        return {};
    const auto shareOf = [](const Bitmap& picture) {
        // Bitmap rows count down from the top but shares count up, so the bottom row gives the
        // lower y.
        const auto [left, top, right, bottom] = ExtentOf(picture);
        const float width = float(picture.width), height = float(picture.height);
        return Rect{{float(left) / width, 1 - float(bottom) / height}, {float(right) / width, 1 - float(top) / height}};
    };
    const Rect all = shareOf(drawing), main = shareOf(mainPart);
    const Vec2 whole = all.Size(), part = main.Size();
    // Either would be as large as the place lets it be.
    const float same = std::max(whole.x, whole.y) / std::max(part.x, part.y);
    const Vec2 scale = worn.fills ? Vec2{whole.x / part.x, whole.y / part.y} : Vec2{same, same};
    // Keeps the align point of the main part on that of the whole. With all at x 0.1 to 0.9, main
    // at 0.1 to 0.5, scale 2 and align 0.5, the offset is 0.5 - 0.3 * 2 = -0.1, which takes main
    // to 0.1 to 0.9.
    return Affine{{scale.x, 0}, {0, scale.y}, Into(all) * *worn.align - Into(main) * *worn.align * scale};
}

} // namespace

void WearAsIfAlone(const Ref<Puppet>& figure, const WornDrawing& drawing)
{
    // Shared, because find and lay each hold a copy of the pointer: find fills what it points to,
    // lay reads it.
    const auto way = std::make_shared<std::optional<Affine>>();
    const auto find = [=] {
        const Bitmap picture = LoadPart(drawing.atlas, drawing.place);
        *way = WayToAlone(picture, MainPartOf(picture), drawing);
    };
    const auto lay = [=] {
        if (!figure->figure)
            return;
        for (const Figure::Piece& piece : figure->figure->figure().pieces)
            if (piece.picture == 0 && drawing.place.Contains(piece.source.Center())) {
                // Leads from shares of the drawing through the atlas to the figure. Its inverse in
                // the next line lets the way act on figure coordinates.
                const Affine onFigure = Into(piece.place) * Into(piece.source).Inverse() * Into(drawing.place);
                const Affine there = onFigure * way->value_or(Affine{}) * onFigure.Inverse();
                figure->Lay(piece, {there * piece.place.min, there * piece.place.max});
            }
    };
    RunOnWorker(find, {figure.get(), lay});
}

Bitmap PictureAsIfAlone(const WornDrawing& drawing)
{
    const Bitmap picture = LoadPart(drawing.atlas, drawing.place), mainPart = MainPartOf(picture);
    const std::optional<Affine> way = WayToAlone(picture, mainPart, drawing);
    if (!way)
        return picture;
    Bitmap alone(picture.width, picture.height);
    const Affine back = way->Inverse();
    const float width = float(alone.width), height = float(alone.height);
    for (int row = 0; row < alone.height; ++row)
        for (int x = 0; x < alone.width; ++x) {
            // Goes from each target pixel's centre back to its source, so that enlarging leaves no
            // holes.
            const Vec2 from = back * Vec2{(float(x) + 0.5f) / width, 1 - (float(row) + 0.5f) / height};
            // A share of exactly 1 would give an index equal to the width or height, hence the
            // min.
            if (Rect{{0, 0}, {1, 1}}.Contains(from))
                alone(x, row) = mainPart(std::min(int(from.x * width), alone.width - 1),
                                         std::min(int((1 - from.y) * height), alone.height - 1));
        }
    return alone;
}

} // namespace Zelto::Draw
