#pragma once

#include "games/drawrenk/level/moving_background.h"
#include "games/drawrenk/timed/timed_view.h"

namespace Zelto::DrawRENK {

/// "邮递员的一天": the child draws the postman's hat; a wheel, after he has ridden into a sleeping turtle; and what he
/// delivers. He gets so good at throwing it that he delivers his hat too.
class PostmanView final : public TimedView
{
public:
    PostmanView() : TimedView({GameType::Postman_1, "postman", "draw2_bgm_carefree"}) {}

private:
    Routine OnLoadSkeleton() override;
    void LoadSkeleFinish() override;
    void OnFrame() override;

    Routine PlayStartPlot1() override;
    Routine TakePhotoComplete() override;
    Routine FirstPage();
    Routine SecondPage();
    Routine ThirdPage();
    /// The screen is white when this ends; FlashOut follows.
    Routine FlashIn();

    struct Road
    {
        Ref<Object> back, front;
        void Appear(bool isShown = true) const { back->SetActive(isShown), front->SetActive(isShown); }
    };
    void Scroll(const Road& road);

    // The rider, his wheels and his hat wear a drawing each, and so are three puppets.
    std::array<Ref<Puppet>, 3> Trio() const { return {bzkCSkele, lzBzkCSkele, mzBzkCSkele}; }
    void TrioEnters(float x, float y, bool isTurned = false) const;
    void TrioShown(bool isShown) const;
    void TrioPlays(Name animation, bool loop = Once) const;
    void TrioRides(float x) const;
    void Pedal(Name animation) const;

    Road town, fields, wood;
    MovingBackground moving{MovingBackground::kRight, 6144, 12288};
    Ref<Object> bg1Trans, bg2Trans, bg3Trans, bg3_1Trans, bg5Trans, stoneTrans;
    Ref<Image> bg4ImgTrans;
    Ref<Puppet> bzkCSkele, lzBzkCSkele, mzBzkCSkele;
    Ref<Puppet> bzkZSkele, bzkYSkele;                ///< The hero standing, and fallen.
    Ref<Puppet> bzkBSkele, mzBzkBSkele;              ///< From behind, and his hat there.
    Ref<Puppet> txxSkele, shuaidaoSkele;             ///< The turtle, and the crash.
    Ref<Puppet> tuziSkele, houziSkele, songshuSkele; ///< Rabbit, monkey, squirrel.
};

} // namespace Zelto::DrawRENK
