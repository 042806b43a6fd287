/*
 * Draws a sprite or a plain rectangle in the way that fit, border, fill and mask ask for. Draw
 * puts the mask around everything, and DrawShape picks the sprite and gathers what is needed in an
 * ImageDrawing. Its methods turn each fit into quads whose parts are given as fractions, so the
 * same arithmetic serves the rectangle and the sprite. A straight fill clips the finished drawing,
 * while a round one replaces it.
 */
#include "engine/ui/image.h"

namespace engine {
namespace {

constexpr int kMostTiles = 500; ///< To each side; a strip without height would need no end of them.

/// What is to be drawn, with ways to draw a part of it. Parts are fractions of the rectangle or the sprite.
struct ImageDrawing
{
    Painter& painter;
    const Affine& place;
    Rect rect;
    Texture* texture;
    Rect uv;
    Color color;

    // Fractions below 0 or above 1 are allowed and lie outside the whole; AcrossScreen relies on
    // that.
    static Vec2 PointIn(const Rect& whole, Vec2 fraction) { return whole.min + whole.Size() * fraction; }
    static Rect PartOf(const Rect& whole, const Rect& part)
    {
        return {PointIn(whole, part.min), PointIn(whole, part.max)};
    }

    void Part(const Rect& ofRect, const Rect& ofSprite) const
    {
        painter.Quad(texture, place, PartOf(rect, ofRect), PartOf(uv, ofSprite), color);
    }

    /// `width` is that of one tile.
    void Tiles(float width) const
    {
        // Tile 0 stands in the middle. With a width of 0.4 it covers 0.3 to 0.7 and reach is 1.
        // Tile -1 would begin at -0.1, so it is cut at 0 and shows the sprite only from 0.25 on. A
        // width of 1 or more gives a reach of 0: a single tile.
        const int reach = int(std::min<float>(kMostTiles, std::ceil(0.5f / width - 0.5f)));
        for (int tile = -reach; tile <= reach; ++tile) {
            const auto edge = [&](int number) { return 0.5f + (float(number) - 0.5f) * width; };
            const float left = std::max(0.f, edge(tile)), right = std::min(1.f, edge(tile + 1));
            Part({{left, 0}, {right, 1}}, {{(left - edge(tile)) / width, 0}, {(right - edge(tile)) / width, 1}});
        }
    }

    /// Repeats the rectangle to both edges of the screen.
    void AcrossScreen(float bottom, float top, bool mirrors) const
    {
        const Rect seen = painter.Seen(place);
        const float width = rect.Size().x;
        // With a rectangle from 0 to 100 and a view from -250 to 350, the tiles run from -3 to 3.
        const int first = int(std::floor((seen.min.x - rect.min.x) / width));
        for (int tile = first; float(tile) * width < seen.max.x - rect.min.x && tile - first < kMostTiles; ++tile) {
            // Every other tile is flipped, so neighbours meet at the same edge of the sprite and
            // no seam shows. The remainder of a negative odd number is -1, hence the comparison
            // with 0.
            const float left = mirrors && tile % 2 != 0 ? 1 : 0;
            Part({{float(tile), bottom}, {float(tile + 1), top}}, {{left, bottom}, {1 - left, top}});
        }
    }

    void Endless() const
    {
        const Rect seen = painter.Seen(place);
        const float height = rect.Size().y;
        // The texture's edges are clamped.
        AcrossScreen(std::min(0.f, (seen.min.y - rect.min.y) / height),
                     std::max(1.f, (seen.max.y - rect.min.y) / height), true);
    }

    /// `width` is that of one tile.
    void Strip(float width) const
    {
        // Narrows a copy's rectangle to one tile, because AcrossScreen steps by the rectangle's
        // width. A share of 0.4 in a rectangle 200 wide makes tiles of 80.
        const Vec2 middle = rect.Center(), reach = rect.Size() / 2 * Vec2{width, 1};
        ImageDrawing tile = *this;
        tile.rect = {middle - reach, middle + reach};
        tile.AcrossScreen(0, 1, false);
    }

    /// A fan from the middle to the rim, with a point at each eighth of the round so that it takes the corners in.
    void Sector(float turns) const
    {
        const auto at = [&](Vec2 fraction) { return Vertex{PointIn(rect, fraction), PointIn(uv, fraction)}; };
        std::vector<Vertex> fan{at({0.5f, 0.5f})};
        std::vector<int> indices;
        // The last point lies at the exact end: 0.3 turns give points at 0, 0.125, 0.25 and 0.3,
        // and three triangles. With 0 turns there is one rim point and no triangle.
        for (int eighth = 0; float(eighth - 1) / 8 < std::abs(turns); ++eighth) {
            const float angle = std::copysign(std::min(eighth / 8.f, std::abs(turns)), turns) * 360 * kRadiansPerDegree;
            const Vec2 way{std::sin(angle), std::cos(angle)};
            // Dividing by the larger part moves the point from a circle out to the rim. At 45
            // degrees both parts are equal, which gives the corner {1, 1}.
            fan.push_back(at(Vec2{0.5f, 0.5f} + way / (2 * std::max(std::abs(way.x), std::abs(way.y)))));
            // The middle is vertex 0, so the newest rim point is vertex eighth + 1 and the one
            // before it is vertex eighth.
            if (eighth > 0)
                indices.insert(indices.end(), {0, eighth, eighth + 1});
        }
        painter.Triangles(texture, place, fan, indices, color);
    }

    void Filled(Fill fill, float amount, const Painter::Drawing& whole) const
    {
        // Tiles and borders stay where they are while the amount grows, since only the clip moves.
        const auto straight = [&](const Rect& part) { painter.Clip(place, PartOf(rect, part), whole); };
        switch (fill) {
        case Fill::FromLeft: return straight({{0, 0}, {amount, 1}});
        case Fill::FromRight: return straight({{1 - amount, 0}, {1, 1}});
        case Fill::FromBottom: return straight({{0, 0}, {1, amount}});
        case Fill::FromTop: return straight({{0, 1 - amount}, {1, 1}});
        case Fill::Clockwise: return Sector(amount);
        case Fill::Anticlockwise: return Sector(-amount);
        }
    }

    /// Without a sprite: all of the screen, or a band across it.
    void Colour(Fit fit) const
    {
        Rect seen = painter.Seen(place);
        if (fit == Fit::Strip)
            seen.min.y = rect.min.y, seen.max.y = rect.max.y;
        painter.Quad(nullptr, place, seen, kWholeTexture, color);
    }

    void Fitted(Fit fit, Vec2 spriteSize) const
    {
        // The share of the rectangle's width that the sprite takes at the rectangle's height.
        const float width = std::abs(spriteSize.x / spriteSize.y * rect.Size().y / rect.Size().x);
        // A side of zero length makes this 0, infinite or not a number, and the fits below divide
        // by it.
        if (!std::isnormal(width))
            return;
        // Inside shrinks the part of the rectangle, Cover that of the sprite. For a sprite of 200
        // by 100 on a square, width is 2: Inside fills the middle half of the height, and Cover
        // shows the middle half of the sprite's width.
        const auto middle = [](float across) {
            const Vec2 half = across < 1 ? Vec2{across / 2, 0.5f} : Vec2{0.5f, 0.5f / across};
            return Rect{Vec2{0.5f, 0.5f} - half, Vec2{0.5f, 0.5f} + half};
        };
        if (fit == Fit::Endless)
            Endless();
        else if (fit == Fit::Tile)
            Tiles(width);
        else if (fit == Fit::Strip)
            Strip(width);
        else if (fit == Fit::Inside)
            Part(middle(width), kWholeTexture);
        else
            Part(kWholeTexture, middle(1 / width));
    }

    void Sliced(const Borders& border) const
    {
        // The borders are handed over as they are and as fractions of the texture: 16 on a texture
        // 64 wide is 0.25.
        const float u = 1.f / texture->Width(), v = 1.f / texture->Height();
        DrawSliced(painter, texture, place, rect, uv, border,
                   {border.left * u, border.bottom * v, border.right * u, border.top * v}, color);
    }
};

} // namespace

COMPONENT(Image);

void Image::OnBuilt()
{
    // A size already given, or anchors that lie apart, is left as it is.
    if (object().RelativeSize() == Vec2{} && object().AnchorMin() == object().AnchorMax())
        SetNativeSize();
}

void Image::SetLoaded(SpritePtr loaded)
{
    // Lets DrawShape tell a failed load from an image that never had a sprite. The next load that
    // succeeds clears it.
    mHasFailedToLoad = !loaded;
    sprite = std::move(loaded);
}

void Image::SetNativeSize()
{
    if (sprite)
        object().SetSize(sprite->Size());
}

void Image::Draw(Painter& painter, const Placed& placed)
{
    if (mask.texture)
        painter.WithMask(mask, [&] { DrawShape(painter, placed); });
    else
        DrawShape(painter, placed);
}

void Image::DrawShape(Painter& painter, const Placed& placed) const
{
    const Sprite* shown = sprite ? sprite.get() : mHasFailedToLoad ? StandInSprite().get() : nullptr;
    const ImageDrawing drawing{painter,
                               placed.toWorld,
                               placed.rect,
                               shown ? shown->texture.get() : nullptr,
                               shown ? shown->Uv() : kWholeTexture,
                               color};
    const auto whole = [&] {
        // The order matters: a border wins over any fit, and fit is asked only when there is none.
        if (!shown && (fit == Fit::Endless || fit == Fit::Strip))
            drawing.Colour(fit);
        else if (!shown)
            DrawRoundedRect(painter, placed.toWorld, placed.rect, radius, color);
        else if (border != Borders{})
            drawing.Sliced(border);
        else if (fit != Fit::Stretch)
            drawing.Fitted(fit, shown->Size());
        else
            painter.Quad(drawing.texture, placed.toWorld, placed.rect, drawing.uv, color);
    };
    if (fillAmount < 1)
        drawing.Filled(fill, Clamp01(fillAmount), whole);
    else
        whole();
}

} // namespace engine
