/*
 * Carries the objects of shown followers along with the parts of their parent's puppet, in the
 * layout phase. The first Follow notes the object's place as its rest, and later ones reckon from
 * that, so nothing adds up over the frames.
 */
#include "engine/puppet/part_follower.h"

#include "engine/time/frame.h"

namespace engine {

COMPONENT(PartFollower);

static std::vector<Ref<PartFollower>> sShownFollowers;

void FollowParts()
{
    // Goes over a copy, since OnShown and OnHidden change the list.
    for (const Ref<PartFollower>& follower : std::vector(sShownFollowers))
        if (follower && !Guarded([&] { follower->Follow(); }))
            follower->SetEnabled(false); // or it would fail again in every frame
}

static const FrameWork kFollowParts(Phase::Layout, FollowParts);

void PartFollower::OnCopied(const Component& original)
{
    // Otherwise a copy would take its already moved place for its rest.
    mRest = static_cast<const PartFollower&>(original).mRest;
}

void PartFollower::OnShown()
{
    sShownFollowers.push_back(this);
}

void PartFollower::OnHidden()
{
    std::erase(sShownFollowers, Ref<PartFollower>(this));
}

void PartFollower::Follow()
{
    if (!mRest)
        mRest = {object().LocalPosition(), object().Scale(), object().Angles()};
    const Ref<Puppet> puppet = Get<Puppet>("..");
    const int place = puppet->PartNamed(part);
    const Affine moved = puppet->Pose()[place].transform;

    object().SetLocalPosition({moved * mRest->position.xy(), mRest->position.z});
    if (!turns)
        return;
    // A part turned clockwise by 30 degrees has its up axis at (0.5, 0.87), which gives -30.
    object().SetAngles(mRest->angles + Vec3{0, 0, std::atan2(-moved.up.x, moved.up.y) / kRadiansPerDegree});
    object().SetScale({mRest->scale.xy() * Vec2{Length(moved.right), Length(moved.up)}, mRest->scale.z});
}

} // namespace engine
