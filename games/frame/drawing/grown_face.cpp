#include "games/frame/drawing/grown_face.h"

#include <algorithm>

#include "engine/time/answers.h"
#include "games/frame/drawing/drawn_face.h"

namespace Zelto::Draw {
namespace {

constexpr float kFaceBreadth = 200;

} // namespace

void GrowFace(const Ref<Puppet>& figure, int page, const WornDrawing& drawing)
{
    const std::string face = fmt::format("face{}", page);
    const auto isFace = [&](const Figure::Part& part) { return part.name == face; };
    if (!figure->figure || std::ranges::none_of(figure->figure->figure().parts, isFace))
        return;
    const Figure::Piece piece = figure->PieceOf(fmt::format("drawing{}", page));
    const auto found = std::make_shared<std::optional<FacePlace>>();
    const auto seat = [=] {
        if (const std::optional<FacePlace>& place = *found)
            figure->Seat(face, piece.place.min + place->middle * piece.place.Size(),
                         place->IsDrawn() ? 0 : place->breadth * piece.place.Size().x / kFaceBreadth);
    };
    RunOnWorker([=] { *found = PlaceForFace(PictureAsIfAlone(drawing)); }, {figure.get(), seat});
}

} // namespace Zelto::Draw
