/*
 * Draws by copying: Lay puts a copy of an original under this object and turns it along the way
 * between two points, and the caller then animates the copy. No list of pieces is kept. Clear
 * finds them by the names given in Lay, so marks from DrawPathPoint, laid without such a name,
 * outlast each of the clearing methods.
 */
#include "games/books/frame/dots/path_drawer.h"

#include "engine/motion/tween.h"
#include "engine/particles/particles.h"
#include "engine/ui/image.h"

namespace Zelto {
namespace {

constexpr Vec2 kSignPopSize{400, 400}, kSignSize{220, 220};
constexpr float kSignPopSeconds = 0.2f, kFootFadeSeconds = 3;
constexpr char kGoodStrip[] = "tmpLineGood", kBrokenStrip[] = "tmpLineBad";
constexpr char kSign[] = "tmpDisconnectSign", kTrail[] = "tmpFootParent";

} // namespace

COMPONENT(PathDrawer);

void PathDrawer::OnCreated()
{
    // The first one created stays the instance; later ones leave it alone.
    if (!instance)
        instance = this;
}

Ref<Object> PathDrawer::Lay(const Ref<Object>& original, Vec2 place, Vec2 way, std::string_view name)
{
    const Ref<Object> piece = original->Copy(object());
    if (!name.empty())
        piece->name = name;
    piece->SetActive(true);
    piece->SetScale(1);
    piece->SetAnchoredPosition(place);
    // The originals point upwards, so 270 is added to the angle of the way. Straight up is 90 +
    // 270 = 360, no turn; to the right is 0 + 270, a quarter turn clockwise.
    piece->SetAngles({0, 0, std::atan2(way.y, way.x) / kRadiansPerDegree + 270});
    return piece;
}

void PathDrawer::DrawSinglePath(Vec2 startPoint, Vec2 endPoint, float duration, bool isGoodPath)
{
    const Vec2 way = endPoint - startPoint;
    const Ref<Object> strip =
        Lay(isGoodPath ? GoodPath : BrokenPath, startPoint, way, isGoodPath ? kGoodStrip : kBrokenStrip);
    // Just the length changes. The pivot at the lower end stays on startPoint while the tip moves
    // to endPoint: a way of {300, 400} ends at length 500.
    TweenRelativeSize(strip, {strip->Size().x, Length(way)}, duration).SetEase(Ease::Linear);
}

void PathDrawer::DrawSignInRoadCenter(Vec2 startPoint, Vec2 endPoint)
{
    const Ref<Object> sign = Lay(disconnectSign, (startPoint + endPoint) / 2, endPoint - startPoint, kSign);
    sign->Get<Particles>("disconnectFx")->Play();
    // From nothing the sign shoots up to 400 and settles at 220, within 0.4 seconds.
    sign->SetSize({});
    TweenAlpha(sign->Get<Image>(), 1, 1);
    Sequence()
        .Append(TweenRelativeSize(sign, kSignPopSize, kSignPopSeconds).SetEase(Ease::Linear))
        .Append(TweenRelativeSize(sign, kSignSize, kSignPopSeconds).SetEase(Ease::Linear));
}

void PathDrawer::DrawPathPoint(Vec2 startPoint, Vec2 endPoint)
{
    TweenAlpha(Lay(pathPoint, startPoint, endPoint - startPoint)->Get<Image>(), 1, 1);
}

Routine PathDrawer::DrawFootPrint(Vec2 startPoint, Vec2 endPoint, float duration)
{
    const Vec2 way = endPoint - startPoint;
    const Ref<Object> trail = Lay(footParent, startPoint, way, kTrail);
    trail->SetSize({trail->Size().x, Length(way)});

    // A way of 200 with steps of 56 gives 3 prints. A way shorter than one step gives 0, and the
    // loop with its division by count is not entered.
    const int count = int(Length(way) / footHeight);
    // The trail is tested each round, as it may have been destroyed during the wait.
    for (int i = 0; i < count && trail; ++i) {
        const Ref<Object> step = (i % 2 == 0 ? footLeft : footRight)->Copy(trail);
        step->MakeFirst();
        step->SetActive(true);
        const Ref<Image> foot = step->Get<Image>("Foot");
        Sequence().Append(TweenAlpha(foot, 1, duration / count)).Append(TweenAlpha(foot, 0, kFootFadeSeconds));
        co_await Seconds(duration / count);
    }
}

void PathDrawer::Clear(std::initializer_list<std::string_view> names) const
{
    for (const Ref<Object>& piece : object().Children())
        if (std::ranges::count(names, piece->name))
            piece->Destroy();
}

void PathDrawer::ClearAllLines() const
{
    Clear({kGoodStrip, kBrokenStrip});
}

void PathDrawer::ClearAllBadRoads() const
{
    Clear({kBrokenStrip, kSign});
}

void PathDrawer::ClearAllFoot() const
{
    Clear({kTrail});
}

} // namespace Zelto
