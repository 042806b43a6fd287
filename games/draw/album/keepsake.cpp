#include "games/draw/album/keepsake.h"

#include "games/frame/drawing/grown_face.h"
#include "games/kit/skeletons/change_skin_util.h"

namespace Zelto::Draw {

void DressKeepsake(const Ref<Puppet>& keepsake, const std::string& skin)
{
    if (!keepsake)
        return;
    const auto growFaces = [keepsake, skin] {
        constexpr std::string_view kFace = "face";
        for (const Figure::Part& part : keepsake->figure->figure().parts)
            if (part.name.starts_with(kFace))
                GrowFace(keepsake, "drawing" + part.name.substr(kFace.size()), part.name, skin);
    };
    // Not at once, since each step holds the whole picture in memory.
    ChangeSkinUtil::ChangeSkeletonSkin(keepsake, skin, {keepsake.get(), growFaces});
}

} // namespace Zelto::Draw
