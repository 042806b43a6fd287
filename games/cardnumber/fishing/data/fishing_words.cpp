#include "games/cardnumber/fishing/data/fishing_words.h"

namespace Zelto::Card::Number {
namespace {

constexpr float kPopScale = 1.2f, kPopSeconds = 0.2f;

} // namespace

Sequence FishingWords::PopIn(Prop prop, float growSeconds)
{
    prop->SetScale(0);
    return Sequence().Append(TweenScale(prop, kPopScale, growSeconds)).Append(TweenScale(prop, 1, kPopSeconds));
}

Sequence FishingWords::PopOut(Prop prop, float shrinkSeconds)
{
    return Sequence().Append(TweenScale(prop, kPopScale, kPopSeconds)).Append(TweenScale(prop, 0, shrinkSeconds));
}

void FishingWords::MoveTowards(Prop prop, Prop target, float distance)
{
    const Vec3 from = prop->WorldPosition(), way = target->WorldPosition() - from;
    prop->SetWorldPosition(from + (Length(way) <= distance ? way : way * (distance / Length(way))));
}

void FishingWords::DestroyChildren(Prop parent)
{
    for (const Ref<Object>& child : parent->Children())
        child->Destroy();
}

} // namespace Zelto::Card::Number
