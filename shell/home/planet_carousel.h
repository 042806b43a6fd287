#pragma once

#include "engine/motion/tween.h"
#include "engine/widgets/scroll_view.h"
#include "shell/home/planet.h"

namespace Zelto {

/// The home screen's row of planets and the row of cards below it. They follow a finger or the arrows, and always come
/// to rest together, with one planet in the centre.
class PlanetCarousel final : public Component
{
public:
    Event<Ref<Planet>> onPlanetTapped;

    /// Shows the main view and builds both rows anew, with the recent planet in the centre.
    void InitNewPlanet();

    int CenterIndex() const { return centerChapterIndex; }
    Ref<Planet> CenterPlanet() const { return PlanetAt(centerChapterIndex); }

    /// The step of a frame. The home screen runs it, because the back key may take its turn.
    void Update();

private:
    void OnBuilt() override;
    void AddPlanet(int seriesId);
    void SetScrollrectContentData(int index);
    void ResetLastScrollrectXPos();

    void OnClickLeftBtn() { StepBy(+1); }
    void OnClickRight() { StepBy(-1); }
    void StepBy(int planets);
    void ShowArrowsFor(int index);

    void MoveTo(int index);
    void MoveToChapterIndex(int index);
    void OnPlanetArrived(int index);
    void MoveToCardIndex(int index);
    void OnRowGrabbed();

    void UpdateScrollrect();
    void UpdateCardScrollrect();
    void UpdateScreenScale();
    void ShrinkDistantPlanets();

    Ref<Planet> PlanetAt(int index) const { return mNewContent->Child(index)->Get<Planet>(); }
    int LastIndex() const { return mNewContent->ChildCount() - 1; }

    Ref<ScrollView> mNewScrollrect, mNewCardScrollrect;
    Ref<Object> mNewContent, mNewCardContent, mStartGameBtn;
    Ref<Object> mLeftBtn, mRightBtn; ///< Named for the way they move the rows: "LeftBtn" stands on the right.
    Tween mPlanetMove, mCardMove;
    int mMoveTarget = 0;
    float mUnfinishedX = 0; ///< What the planet row had left of its move when a finger caught it.

    int centerChapterIndex = 0;
    bool mIsClickBtn = false;                                   ///< An arrow's move is under way.
    bool moving = false;                                        ///< The planet row is on its way to a planet.
    bool mIsClickPlanetScrollrect = false;                      ///< The row that moved last is that of the planets.
    float mLastPlanetScrollrectX = 0, mLastCardScrollrectX = 0; ///< Where the rows last came to rest.
    double mScreenWidthproportion = 0;
};

} // namespace Zelto
