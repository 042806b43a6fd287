#include "shell/kit/hints/ui_depth.h"

#include "engine/ui/canvas.h"

namespace Zelto {
namespace {

/// The layer that the engine leaves unnamed.
constexpr char kDefaultLayer[] = "Default";

} // namespace

COMPONENT(UIDepth);

void UIDepth::OnStarted()
{
    if (Find<Canvas>())
        return;
    if (layer.empty())
        layer = kDefaultLayer;
    const Ref<Canvas> canvas = object().Add<Canvas>();
    canvas->hasOwnOrder = true;
    canvas->sortingOrder = order;
    canvas->sortingLayer = layer == kDefaultLayer ? "" : layer;
}

} // namespace Zelto
