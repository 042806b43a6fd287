/*
 * Brings a story's figures onto the stage and prepares large pictures for close-ups. `Cast`
 * returns before its figure is there: the bundle is found, the template loaded and copied, its
 * pictures prepared, and only then is the puppet handed over. The callback gets a puppet even when
 * loading fails.
 */
#include "games/frame/drawing/cast.h"

#include "engine/gfx/close_ups.h"
#include "engine/ui/image.h"
#include "foundation/log/log.h"
#include "games/kit/skeletons/skeleton_bundle_loader.h"

namespace Zelto::Draw {
namespace {

constexpr int kFewestPixelsPrepared = 1 << 20;

/// The others are many, and would take much memory for a close-up that may not come. One of them is refined in a frame.
void PrepareIfLarge(const Texture& picture)
{
    // Strictly more: 1024 by 1024 is exactly the limit and is left alone, 2048 by 1024 is
    // prepared.
    if (picture.Width() * picture.Height() > kFewestPixelsPrepared)
        PrepareForCloseUps(picture);
}

} // namespace

void Cast(const std::string& name, Ref<Object> parent, Callback<Ref<Puppet>> arrived, bool comesClose)
{
    // "fox.prefab" gives "fox"; a name without a dot is its own key.
    const std::string key = name.substr(0, name.find('.'));
    const auto place = [key, parent, arrived, comesClose](Ref<Template> loaded) {
        Ref<Puppet> puppet = loaded ? loaded->Copy(parent)->Find<Puppet>() : nullptr;
        if (!puppet) {
            // A bundle already known to have failed is not reported again for its figure.
            if (!SkeletonBundleLoader::HasFailed(key))
                Log::E("The level's bundles have no figure {}", key);
            puppet = Object::Make(key + "(Clone)", parent)->Add<Puppet>();
        }
        if (const auto& data = puppet->figure; data && comesClose)
            for (int number = 0; number < std::ssize(data->figure().pictures); ++number)
                PrepareIfLarge(*data->Picture(number));
        arrived(puppet);
    };
    SkeletonBundleLoader::LoadAsset(SkeletonBundleLoader::Find(key, true), name, {parent.get(), place});
}

void PrepareSceneryForCloseUps(Object& stage)
{
    for (const Ref<Image>& picture : stage.AllInTree<Image>(Hidden::Include))
        if (picture->sprite)
            PrepareIfLarge(*picture->sprite->texture);
}

void PoseCast(Object& stage, const std::string& animation, int track)
{
    for (const Ref<Puppet>& puppet : stage.AllInTree<Puppet>(Hidden::Include))
        if (puppet->Has(animation))
            puppet->Play(animation, false, track);
}

} // namespace Zelto::Draw
