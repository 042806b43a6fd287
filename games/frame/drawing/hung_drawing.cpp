#include "games/frame/drawing/hung_drawing.h"

#include <algorithm>

#include "engine/time/answers.h"
#include "games/frame/drawing/drawn_shape.h"

namespace Zelto::Draw {

void HangByBody(const Ref<Puppet>& figure, const std::string& skin)
{
    constexpr std::string_view kDrawing = "drawing";
    const auto body = std::make_shared<Vec2>();
    const auto hang = [=] {
        const Rect place = figure->PieceOf(kDrawing).place;
        const Vec2 joint = std::ranges::find(figure->figure->figure().parts, kDrawing, &Figure::Part::name)->joint;
        figure->Seat(kDrawing, joint * 2 - (place.min + *body * place.Size()), 1);
    };
    RunOnWorker([=] { *body = BodyOf(skin); }, {figure.get(), hang});
}

} // namespace Zelto::Draw
