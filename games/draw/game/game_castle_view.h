#pragma once

#include "games/draw/view/two_page_view.h"

namespace Zelto::Draw {

/// "堆沙堡": the castle takes the shape of the child's bucket, and a wave brings the child's flag for it.
class GameCastleView final : public TwoPageView
{
public:
    GameCastleView();

    void Init() override;
    void ChangeSkin(const std::string& image, int skin) override;

private:
    void OnCreated() override;
    void OnStarted() override;
    void OnLoadSkeleton(const EventArgument&) override;

    Routine PlayStartPlot() override;
    Routine TakePhotoComplete() override { return IsFirstPage() ? FirstStory() : SecondStory(); }
    Routine FirstStory();
    Routine SecondStory();

    void PlaceWave() const;

    Ref<Object> bgTrans, gameTrans; ///< The beach with all that lies on it, and the sea.
    Ref<Puppet> drawObject1;        ///< The mascot.
    Ref<Puppet> waveSkele, bucketSkele, flagSkele, sandCastleSkele, shoveSkele;
};

} // namespace Zelto::Draw
