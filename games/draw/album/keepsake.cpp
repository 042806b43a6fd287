#include "games/draw/album/keepsake.h"

#include "games/frame/drawing/grown_face.h"
#include "games/kit/skeletons/change_skin_util.h"

namespace Zelto::Draw {

void DressKeepsake(const Ref<Puppet>& keepsake, const std::string& skin)
{
    constexpr std::string_view kFace = "face";
    ChangeSkinUtil::ChangeSkeletonSkin(keepsake, skin);
    if (!keepsake || !keepsake->figure)
        return;
    for (const Figure::Part& part : keepsake->figure->figure().parts)
        if (part.name.starts_with(kFace))
            GrowFace(keepsake, "drawing" + part.name.substr(kFace.size()), part.name, skin);
}

} // namespace Zelto::Draw
