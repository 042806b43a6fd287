#pragma once

#include "engine/particles/particles.h"
#include "games/draw/view/story_view.h"

namespace Zelto::Draw {

/// "快来喂企鹅": the bear's pail is empty, until the child's fish leaps out of it and feeds three penguins.
class FoodFeedPenguinsView final : public StoryView
{
public:
    FoodFeedPenguinsView();

private:
    void OnCreated() override;
    void OnStarted() override;
    void OnLoadSkeleton(const EventArgument&) override;

    Routine PlayStartPlot() override;
    Routine TakePhotoComplete() override;

    /// Whoever has this animation holds it over what he plays, until he is told to play something else.
    void PoseAll(const std::string& animation) const;

    Ref<Object> ipTrans, penguinTrans, fishTrans, endTrans;
    Ref<Image> bgImg;
    Ref<Image> bg1Img; ///< The sky through which the fish flies.
    Ref<Particles> heartParticle;
    Ref<Puppet> fishEffectSkele;
};

} // namespace Zelto::Draw
