/*
 * Shows a sheet of objects, as a camera sees it, inside a rectangle of the interface. Draw finds
 * the part of the sheet that can be seen, has it drawn into a picture, and puts that picture into
 * the rectangle. Without a field of view this is a plain quad; otherwise Perspective turns it into
 * a mesh. Picture and mesh must cover the same part, or the image would shift.
 */
#include "engine/ui/camera.h"

#include "engine/base/rotation.h"
#include "engine/ui/draw_scene.h"
#include "engine/ui/mesh_graphic.h"

namespace engine {
namespace {

/// The painter knows no depth, so a slanting sheet is drawn as so many flat cells each way.
constexpr int kSheetCells = 16;
// Also keeps the division by the depth away from zero.
constexpr float kNearestSeen = 0.01f;

/// Between the plane of the sheet and the view, whose corners are −1,−1 and 1,1.
class Perspective
{
public:
    Perspective(const Camera& camera, const Object& sheet, float widthByHeight)
    {
        // Brings the sheet's axes and origin into the camera's space, then narrows x and y so that
        // the view's edges lie where they equal the depth. With 90 degrees the reach is 1, and a
        // point 10 away and 10 up lands on the upper edge. The local positions are subtracted
        // directly, so camera and sheet must be placed in the same space.
        const Rotation toCamera = Rotation::OfAngles(camera.object().Angles()).Inverse();
        const Rotation axes = toCamera * Rotation::OfAngles(sheet.Angles());
        const float reach = std::tan(camera.fieldOfView / 2 * kRadiansPerDegree);
        const auto narrowed = [&](Vec3 v) { return Vec3{v.x / (reach * widthByHeight), v.y / reach, v.z}; };
        mRight = narrowed(axes.right * sheet.Scale().x);
        mUp = narrowed(axes.up * sheet.Scale().y);
        mOrigin = narrowed(toCamera * (sheet.LocalPosition() - camera.object().LocalPosition()));
    }

    /// None for what lies behind the camera.
    std::optional<Vec2> ToView(Vec2 onSheet) const
    {
        const Vec3 point = mOrigin + mRight * onSheet.x + mUp * onSheet.y;
        return point.z < kNearestSeen ? std::nullopt : std::optional(point.xy() / point.z);
    }

    /// The part of the sheet that can be in view. Only that is drawn, so a close look stays sharp.
    Rect SeenOf(const Rect& whole) const
    {
        // Begins inside out, so the first corner sets both ends. A sheet wholly to one side of the
        // view ends with no width or height, at which Draw stops.
        Rect seen{whole.max, whole.min};
        for (const Vec2 corner : {Vec2{-1, -1}, Vec2{1, -1}, Vec2{1, 1}, Vec2{-1, 1}}) {
            // A sheet point appears in this corner when its x and y equal the corner times its
            // depth. The difference is linear in the point, so the inverse of that map, taken at
            // zero, gives the point itself.
            const auto across = [corner](Vec3 v) { return v.xy() - corner * v.z; };
            const Affine missesBy{across(mRight), across(mUp), across(mOrigin)};
            const Vec2 met = missesBy.Inverse().origin;
            if (missesBy.Determinant() == 0 || !ToView(met))
                return whole; // the horizon is in view
            for (const int axis : {0, 1}) {
                seen.min[axis] = std::max(whole.min[axis], std::min(seen.min[axis], met[axis]));
                seen.max[axis] = std::min(whole.max[axis], std::max(seen.max[axis], met[axis]));
            }
        }
        return seen;
    }

    Mesh MeshOf(const Rect& seen, const Rect& uv) const
    {
        Mesh mesh;
        for (int cell = 0; cell < kSheetCells * kSheetCells; ++cell) {
            const int first = int(mesh.vertices.size());
            for (const Vec2 corner : {Vec2{0, 0}, Vec2{1, 0}, Vec2{1, 1}, Vec2{0, 1}}) {
                // Cell 17 is column 1 of row 1; its far corner lies at 2/16 of the way in both
                // directions.
                const Vec2 share = (corner + Vec2{float(cell % kSheetCells), float(cell / kSheetCells)}) / kSheetCells;
                if (const auto position = ToView(seen.min + seen.Size() * share))
                    mesh.vertices.push_back({*position, uv.min + uv.Size() * share});
            }
            // A cell with a corner behind the camera is left out whole. Its other vertices stay in
            // the list, unused.
            if (std::ssize(mesh.vertices) == first + 4)
                mesh.triangles.insert(mesh.triangles.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
        }
        return mesh;
    }

private:
    Vec3 mRight, mUp, mOrigin;
};

/// Takes 0,0 and 1,1 to the rectangle's corners.
Affine Spanning(const Rect& rect)
{
    return {{rect.Size().x, 0}, {0, rect.Size().y}, rect.min};
}

} // namespace

COMPONENT(Camera);
COMPONENT(CameraView);
COMPONENT(Backstage);

void CameraView::Draw(Painter& painter, const Placed& placed)
{
    // `mIsDrawing` ends the recursion when the view itself stands on the sheet that it shows.
    if (!camera || !camera->IsActive() || mIsDrawing || !painter.CanShow(placed.toWorld, placed.rect))
        return;
    Object& sheet = camera->sheet ? *camera->sheet : camera->object();
    std::optional<Perspective> perspective;
    if (camera->fieldOfView > 0)
        perspective.emplace(*camera, sheet, placed.rect.Size().x / placed.rect.Size().y);
    const Rect seen = perspective ? perspective->SeenOf(sheet.LocalRect()) : sheet.LocalRect();
    // An empty part must stop here, since its span is inverted below.
    if (!sheet.IsActive() || seen.Size().x <= 0 || seen.Size().y <= 0)
        return;

    const auto drawSheet = [&] {
        mIsDrawing = true;
        painter.SetView(painter.View() * Spanning(seen).Inverse());
        DrawObject(painter, sheet, {});
        mIsDrawing = false;
    };
    const auto show = [&](Texture* picture, const Rect& uv) {
        if (!perspective)
            return painter.Quad(picture, placed.toWorld, placed.rect, uv, color);
        const Mesh mesh = perspective->MeshOf(seen, uv);
        // Spanning from the centre to the upper right corner makes −1,−1 the lower left one, as
        // the mesh's coordinates require.
        const Affine place = placed.toWorld * Spanning({placed.rect.Center(), placed.rect.max});
        // Cells at the border may reach out of the view, hence the clipping.
        painter.Clip(placed.toWorld, placed.rect,
                     [&] { painter.Triangles(picture, place, mesh.vertices, mesh.triangles, color); });
    };
    // The lengths of the two axes are the rectangle's sides in pixels: 400 by 300 at a scale of 2
    // asks for a picture of 800 by 600.
    const Affine toPixels = painter.View() * placed.toWorld * Spanning(placed.rect);
    painter.ThroughPicture({Length(toPixels.right), Length(toPixels.up)}, drawSheet, show);
}

} // namespace engine
