#pragma once

#include "games/draw/view/two_page_view.h"

namespace Zelto::Draw {

/// "过河啦": the bear rings for the child's boat, and crosses the river with three swimmers that the child has drawn.
class TrafficCrossRiverView final : public TwoPageView
{
public:
    TrafficCrossRiverView();

    void Init() override;
    void ChangeSkin(const std::string& image, int skin) override;

private:
    void OnCreated() override;
    void OnStarted() override;
    void OnLoadSkeleton(const EventArgument&) override;

    Routine PlayStartPlot() override;
    Routine PlayStartPlot1();
    Routine PlayStartPlot2();
    Routine TakePhotoComplete() override { return IsFirstPage() ? FirstStory() : SecondStory(); }
    Routine FirstStory();
    Routine TakePhotoComplete1();
    void NextPage();
    Routine SecondStory();

    std::vector<Ref<Puppet>> Ducks() const { return {aniDuck1Object, aniDuck2Object, aniDuck3Object}; }
    /// Moves in on the bear, its boat and the swimmers, as far as the screen has room for all of them.
    void FrameFriends() const;
    void DucksHopIn() const;
    void DucksWait() const;
    static void Dive(const Ref<Puppet>& duck, float drift);
    /// A place of the river, as the swimmer's position has it.
    static Vec3 InLaneOf(Prop duck, Vec3 place);
    /// Out of the water, to a place of the river.
    static void HopTo(const Ref<Puppet>& duck, Vec3 place);
    /// The boat comes from beyond the edge of whatever screen this is.
    void SailInFromEdge(float seconds) const;
    /// Brings the bear down to where the child's boat carries it, and up again when it hops ashore.
    Routine RideInBoat();
    void AllSwimOff() const;

    Ref<Object> bg;  ///< The river from bank to bank.
    Ref<Image> bg_1; ///< The open water that the boat comes over.
    Ref<Object> lingdangParent, aniBoatParent, endTargetPos;
    Ref<Puppet> drawGameObj, lingdangSkele; ///< The mascot, and the ferry's bell.
    Ref<Puppet> aniBoatObject, aniDuck1Object, aniDuck2Object, aniDuck3Object;
    Vec2 mSeat{0.5f, 1};             ///< On the boat's drawing.
    std::vector<Ref<Puppet>> skele2; ///< Who wears the second page's drawing.
};

} // namespace Zelto::Draw
