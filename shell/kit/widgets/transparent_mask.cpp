/*
 * Finds or creates the mask on the owner's canvas, shows it and hides it after the given seconds.
 */
#include "shell/kit/widgets/transparent_mask.h"

#include "foundation/behaviour/behaviour.h"
#include "foundation/behaviour/scene_object_generator.h"

namespace Zelto {

COMPONENT(TransparentMask);

void TransparentMask::Show(const Ref<Component>& owner, float seconds)
{
    const Ref<TransparentMask> mask =
        SceneObjectGenerator::FindOrCreate<TransparentMask>(owner->object(), "App/Prefabs/Components/TransparentMask");
    if (!mask)
        return;
    mask->SetActive(true);
    // An earlier wait runs on: shown for 2 seconds at 0 and again at 1, the mask goes at 2.
    BehaviourExtension::WaitMoment(owner, seconds, {&*mask, [mask] { mask->SetActive(false); }});
}

} // namespace Zelto
