#pragma once

#include "engine/ui/image.h"
#include "foundation/prelude.h"

namespace Zelto {

/// The fading trail of copies behind a guide's hand. Its owner steps it in every frame in which the trail should run.
class GhostEffect
{
public:
    /// The target carries an image of 401 × 401; the copies are made under `ghostTrans`.
    void Init(Ref<Object> targetTrans, Ref<Object> ghostTrans);
    void Tick();

    bool openGhostEffect = false, openFade = false;

private:
    void DrawGhost();
    void Fade();

    Ref<Image> sr;
    Ref<Object> _ghostTrans;
    float spawnTimer = 0;
    std::vector<Ref<Image>> ghostList; ///< Oldest first.
};

} // namespace Zelto
