/*
 * Walks the tree under each canvas from CanvasesInDrawOrder and lets the graphics draw themselves.
 * DrawTree, DrawGraphicAndChildren and DrawChildren call each other in a ring, and Placed carries
 * the transform and rectangle down from parent to child. Groups fade and clips cut whatever is
 * drawn inside their callbacks.
 */
#include "engine/ui/draw_scene.h"

#include "engine/base/prefetch.h"
#include "engine/device/screen.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"

namespace engine {
namespace {

// At child i the object of child i + 4 and the graphic of child i + 2 are fetched. The graphic's
// address is read from the object, which was therefore asked for two steps before.
constexpr size_t kChildrenAhead = 2;

void DrawTree(Painter& painter, Object& object, const Placed& placed);

void DrawChildren(Painter& painter, Object& parent, const Placed& placed)
{
    const std::vector<std::shared_ptr<Object>>& children = parent.ChildList();
    for (size_t i = 0; i < children.size(); ++i) {
        if (i + 2 * kChildrenAhead < children.size())
            Prefetch<sizeof(Object)>(children[i + 2 * kChildrenAhead].get());
        if (i + kChildrenAhead < children.size())
            Prefetch<sizeof(Image)>(children[i + kChildrenAhead]->graphic());
        Object& child = *children[i];
        // A canvas sorted by itself has its own turn in DrawScene and would otherwise be drawn
        // twice.
        if (child.IsActive() && !(child.canvas() && child.canvas()->IsSortedByItself()))
            DrawTree(painter, child,
                     {placed.toWorld * child.DrawnToParent(placed.rect), child.LocalRectIn(placed.rect)});
    }
}

/// Scenery is laid out as high as the usual canvas. On a slender screen, whose canvas is higher, it reaches over that,
/// and above any canvas over the notch. What is twice as high does so anyway, and may turn about its middle.
Placed Outreaching(Placed placed)
{
    constexpr float kRounding = 1;
    const float height = placed.rect.Size().y;
    if (height < kCanvasHeight - kRounding || height > 2 * kCanvasHeight)
        return placed;
    // On a canvas 100 higher than the rectangle, 50 is added below, and 50 plus the notch above.
    const float gap = std::max(0.f, CanvasSize().y - height) / 2;
    placed.rect.min.y -= gap;
    placed.rect.max.y += gap + NotchOverCanvas();
    return placed;
}

void DrawGraphicAndChildren(Painter& painter, Object& object, const Placed& placed)
{
    Clip* clip = object.clip() && object.clip()->IsEnabled() ? object.clip() : nullptr;
    Graphic* graphic = object.graphic();
    if (graphic && graphic->IsEnabled() && !(clip && clip->HidesGraphic()))
        if (!Guarded([&] { graphic->Draw(painter, Outreaching(placed)); }))
            graphic->SetEnabled(false); // or it would fail again in every frame

    // Only the graphic and the clip's shape reach out. The children get the rectangle as it was,
    // or their layout would shift.
    if (clip)
        Guarded(
            [&] { clip->DrawInside(painter, Outreaching(placed), [&] { DrawChildren(painter, object, placed); }); });
    else
        DrawChildren(painter, object, placed);
}

void DrawTree(Painter& painter, Object& object, const Placed& placed)
{
    // A scale of 0 flattens the object and all below it, so the whole branch can be left out.
    if (placed.toWorld.Determinant() == 0)
        return;
    if (const CanvasGroup* group = object.group(); group && group->IsEnabled())
        painter.Faded(group->alpha, [&] { DrawGraphicAndChildren(painter, object, placed); });
    else
        DrawGraphicAndChildren(painter, object, placed);
}

float AlphaOfGroupsAbove(const Object& object)
{
    float alpha = 1;
    // DrawScene enters the tree at the canvas, so the groups above it must be gathered here. The
    // walk starts at the parent because DrawTree applies the object's own group. Two groups of 0.5
    // give 0.25.
    for (Ref<Object> above = object.Parent(); above; above = above->Parent())
        if (const CanvasGroup* group = above->group(); group && group->IsEnabled())
            alpha *= Clamp01(group->alpha);
    return alpha;
}

} // namespace

void DrawObject(Painter& painter, Object& object, const Affine& place)
{
    DrawTree(painter, object, {place, object.LocalRect()});
}

void DrawScene(Painter& painter, const Rect& screen)
{
    // The walk goes in canvas units from the middle, not in world units: text takes its sharpness from the view.
    const Affine toCanvas{{kCanvasUnitsPerWorldUnit, 0},
                          {0, kCanvasUnitsPerWorldUnit},
                          -ScreenCameraPosition() * kCanvasUnitsPerWorldUnit};
    // The rectangle holds the canvas and the notch above it, so the canvas's middle lies half a
    // notch below the rectangle's.
    const Vec2 scale{screen.Size().x / CanvasSize().x, screen.Size().y / (CanvasSize().y + NotchOverCanvas())};
    const Vec2 middle = screen.Center() - Vec2{0, NotchOverCanvas() * scale.y / 2};
    const Affine outerView = painter.View();
    painter.Clip({}, screen, [&] {
        painter.SetView(outerView *
                        Affine{{scale.x, 0}, {0, scale.y}, middle + screen.Size() * ViewportOffset()});
        for (const Ref<Canvas>& canvas : CanvasesInDrawOrder()) {
            Object& top = canvas->object();
            painter.Faded(AlphaOfGroupsAbove(top), [&] { DrawObject(painter, top, toCanvas * top.ToWorld()); });
        }
    });
    painter.SetView(outerView);
}

Bitmap PictureOfScene(Painter& painter, Color background)
{
    Surface surface(Screen().width, Screen().height);
    painter.Begin(surface, background);
    DrawScene(painter, {{}, surface.AsTexture()->Size()});
    painter.End();
    return surface.Read();
}

} // namespace engine
