/*
 * Dresses an album puppet in a saved drawing, then goes through its parts: a "face" part is
 * emptied if the drawing has its own face there, and a "string" part makes the drawing hang. The
 * search for a face runs on a worker, and its answer is applied to the puppet afterwards.
 */
#include "games/draw/album/keepsake.h"

#include "engine/time/answers.h"
#include "games/frame/drawing/drawn_face.h"
#include "games/frame/drawing/hung_drawing.h"
#include "games/kit/skeletons/change_skin_util.h"

namespace Zelto::Draw {
namespace {

void HideWhereDrawn(const Ref<Puppet>& keepsake, const std::string& face, std::string_view drawing,
                    const std::string& skin)
{
    // Shared by the worker, which writes it, and the answer, which reads it later; both outlive
    // this call.
    const auto isDrawn = std::make_shared<bool>();
    const auto hide = [=] {
        if (*isDrawn)
            keepsake->Seat(face, {}, 0);
    };
    RunOnWorker([isDrawn, skin, part = keepsake->PieceOf(drawing).source] { *isDrawn = FoodHasFace(skin, part); },
                {keepsake.get(), hide});
}

} // namespace

void DressKeepsake(const Ref<Puppet>& keepsake, const std::string& skin)
{
    if (!keepsake)
        return;
    const auto fit = [keepsake, skin] {
        constexpr std::string_view kFace = "face";
        for (const Figure::Part& part : keepsake->figure->figure().parts)
            if (part.name.starts_with(kFace))
                HideWhereDrawn(keepsake, part.name, "drawing" + part.name.substr(kFace.size()), skin);
            else if (part.name == "string")
                HangByBody(keepsake, {skin, keepsake->PieceOf("drawing").source, std::nullopt});
    };
    // Not at once, since each step holds the whole picture in memory.
    ChangeSkinUtil::ChangeSkeletonSkin(keepsake, skin, {keepsake.get(), fit});
}

} // namespace Zelto::Draw
