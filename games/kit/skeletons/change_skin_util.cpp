/*
 * Puts a new texture on a puppet as its skin, either one already in hand or one first loaded from
 * a file, in which case `done` runs after the skin is on.
 */
#include "games/kit/skeletons/change_skin_util.h"

#include "foundation/log/log.h"
#include "foundation/resources/resource_manager.h"

namespace Zelto::ChangeSkinUtil {

void ChangeSkeletonSkin(Ref<Puppet> puppet, const std::string& imageFile, Action done)
{
    if (!puppet)
        return;
    Log::I("ske:{}, img:{}", puppet->object().name, imageFile);
    const auto putOn = [puppet, done](TexturePtr texture) {
        if (!texture)
            return;
        puppet->SetSkin(texture);
        Log::I("skele_texture_name{}", texture->Name());
        done();
    };
    // The puppet owns the callback, which is why putOn uses it without testing it again.
    ResourceManager::Load(imageFile, Callback<TexturePtr>(puppet.get(), putOn), true);
}

void ChangeSkeletonSkin(Ref<Puppet> puppet, TexturePtr texture)
{
    if (puppet && texture)
        puppet->SetSkin(std::move(texture));
}

} // namespace Zelto::ChangeSkinUtil
