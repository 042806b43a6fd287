/*
 * Steps a prop straight towards a target without overshooting; a prop already there skips the
 * division by zero length.
 */
#include "games/cardnumber/fishing/data/fishing_words.h"

namespace Zelto::Card::Number {

void FishingWords::MoveTowards(Prop prop, Prop target, float distance)
{
    const Vec3 from = prop->WorldPosition(), way = target->WorldPosition() - from;
    prop->SetWorldPosition(from + (Length(way) <= distance ? way : way * (distance / Length(way))));
}

} // namespace Zelto::Card::Number
