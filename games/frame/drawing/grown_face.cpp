#include "games/frame/drawing/grown_face.h"

#include "engine/time/answers.h"
#include "games/frame/drawing/drawn_face.h"

namespace Zelto::Draw {
namespace {

constexpr float kFaceBreadth = 105;

} // namespace

void GrowFace(const Ref<Puppet>& figure, std::string_view drawing, const std::string& face, const std::string& skin)
{
    const Figure::Piece piece = figure->PieceOf(drawing);
    const auto found = std::make_shared<std::optional<FacePlace>>();
    const auto seat = [=] {
        if (const std::optional<FacePlace>& place = *found)
            figure->Seat(face, piece.place.min + place->middle * piece.place.Size(),
                         place->isDrawn ? 0 : place->breadth * piece.place.Size().x / kFaceBreadth);
    };
    RunOnWorker([=] { *found = PlaceForFace(skin, piece.source); }, {figure.get(), seat});
}

} // namespace Zelto::Draw
