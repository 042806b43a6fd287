#pragma once

#include "engine/scene/component.h"
#include "foundation/prelude.h"

namespace Zelto {

/// Lays roads, signs and footprints on a page of dots (Books/Drawing/PathDrawer). All pieces become its children, and
/// all points are their anchored positions.
class PathDrawer final : public Component
{
public:
    static inline Ref<PathDrawer> instance;

    // The originals of the pieces. They point upwards, and a strip has its pivot at its lower end.
    Ref<Object> GoodPath, BrokenPath, disconnectSign, pathPoint, footParent, footLeft, footRight;
    float footHeight = 56; ///< From one footprint to the next.
    FIELDS(GoodPath, BrokenPath, disconnectSign, pathPoint, footParent, footLeft, footRight, footHeight)

    void DrawSinglePath(Vec2 startPoint, Vec2 endPoint, float duration, bool isGoodPath);
    void DrawSignInRoadCenter(Vec2 startPoint, Vec2 endPoint);
    /// At the first point, facing the second.
    void DrawPathPoint(Vec2 startPoint, Vec2 endPoint);
    /// For the caller to start. The footprints appear within the duration, and fade away by themselves.
    Routine DrawFootPrint(Vec2 startPoint, Vec2 endPoint, float duration);

    /// Both kinds of strip, and nothing else.
    void ClearAllLines() const;
    /// Broken strips and signs.
    void ClearAllBadRoads() const;

private:
    void OnCreated() override;
    Ref<Object> Lay(const Ref<Object>& original, Vec2 place, Vec2 way, std::string_view name = "");
    void Clear(std::initializer_list<std::string_view> names) const;

public:
    // Nothing calls what follows.
    void ClearAllFoot() const;
    void DrawGoodPathWithNoAnimation(Vec2 startPoint, Vec2 endPoint) { DrawSinglePath(startPoint, endPoint, 0, true); }
};

} // namespace Zelto
