#pragma once

#include "engine/scene/component.h"

namespace engine {

/// Only what lies under a canvas is drawn and touched. On a top-level object it fills the screen.
class Canvas final : public Component
{
public:
    /// Takes a canvas inside a canvas out of the tree's order, to be sorted like a top-level one.
    bool hasOwnOrder = false;
    /// Higher is drawn later. A named layer lies above the unnamed one, whatever the orders.
    int sortingOrder = 0;
    std::string sortingLayer;
    FIELDS(hasOwnOrder, sortingOrder, sortingLayer)

    /// Whether a walk down the tree stops here, because CanvasesInDrawOrder lists this canvas by itself.
    bool IsSortedByItself() const { return IsEnabled() && (hasOwnOrder || IsRoot()); }
    bool IsRoot() const;

private:
    void OnShown() override;
    void OnHidden() override;
};

/// The shown canvases that are sorted by themselves, lowest first: kept ones above the scene's, then by layer and
/// order, then by their place in the tree.
std::vector<Ref<Canvas>> CanvasesInDrawOrder();

} // namespace engine
