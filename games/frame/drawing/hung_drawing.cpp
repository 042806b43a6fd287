#include "games/frame/drawing/hung_drawing.h"

#include "engine/time/answers.h"
#include "games/frame/drawing/drawn_shape.h"
#include "games/frame/drawing/main_part.h"

namespace Zelto::Draw {

void HangByBody(const Ref<Puppet>& figure, const WornDrawing& drawing)
{
    constexpr std::string_view kDrawing = "drawing";
    const Figure::Piece& piece = figure->PieceOf(kDrawing);
    const Vec2 joint = figure->figure->figure().parts[piece.part].joint;
    const auto body = std::make_shared<Vec2>(0.5f, 0.5f);
    const auto hang = [=, place = piece.place] {
        figure->Seat(kDrawing, joint * 2 - (place.min + *body * place.Size()), 1);
    };
    RunOnWorker([=] { *body = BodyOf(MainPartOf(PictureAsIfAlone(drawing))); }, {figure.get(), hang});
}

} // namespace Zelto::Draw
