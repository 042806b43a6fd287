#pragma once

#include "games/drawrenk/level/ensemble.h"
#include "games/drawrenk/level/moving_background.h"
#include "games/drawrenk/timed/timed_view.h"

namespace Zelto::DrawRENK {

/// "邮递员的一天": the child draws the postman's hat; a wheel, after he has ridden into a sleeping turtle; and what he
/// delivers. He gets so good at throwing it that he throws his hat too.
class PostmanView final : public TimedView
{
public:
    PostmanView();

private:
    Routine OnLoadSkeleton() override;
    void LoadSkeleFinish() override;
    void OnFrame() override;

    Routine PlayStartPlot1() override;
    Routine TakePhotoComplete() override;
    Routine FirstPage();
    Routine SecondPage();
    Routine ThirdPage();

    struct Road
    {
        Ref<Object> back, front;
        void Appear(bool isShown = true) const { back->SetActive(isShown), front->SetActive(isShown); }
    };
    void Scroll(const Road& road);

    /// Where nobody sees the hero on foot.
    static float BesidePicture();
    void Pedal(Name animation) const;
    /// A copy takes the hat's place for the rest of the story.
    void KeepHatOn() const;
    void RideIn(float x) const { trio.GlideX(x, 3, Ease::OutCubic); }
    void RideOff(float x) const { trio.GlideX(x, 3, Ease::InCubic); }

    Road town, fields, wood;
    MovingBackground moving{MovingBackground::kRight, 6144, 12288};
    Ref<Object> bg1Trans, bg2Trans, bg3Trans, bg3_1Trans, bg5Trans, stoneTrans;
    Ref<Image> bg4ImgTrans;
    Ref<Puppet> bzkCSkele, lzBzkCSkele, mzBzkCSkele; ///< The hero riding, his wheels, and his hat.
    Ref<Puppet> bzkZSkele, bzkYSkele;                ///< Standing, and fallen.
    Ref<Puppet> bzkBSkele, mzBzkBSkele;              ///< On foot, and his hat there.
    Ref<Puppet> txxSkele, shuaidaoSkele;             ///< The turtle, and the crash.
    Ref<Puppet> tuziSkele, houziSkele, songshuSkele; ///< Rabbit, monkey, squirrel.
    Ensemble trio, walker;                           ///< The hero with all that he wears, riding and on foot.
};

} // namespace Zelto::DrawRENK
