#pragma once

#include "games/cardnumber/fishing/data/fishing_words.h"

namespace Zelto::Card::Number {

/// Shows and saves a level's score and its gold fish, which are its stars.
class NumberResult final : public FishingPart<NumberResult>
{
public:
    Ref<Object> resultUI, resultCat, animationParent;
    Ref<Object> catObj, yugangObj; ///< Of the play field.
    Ref<Text> resultscoreText, resultHighestscoreText;
    std::vector<Ref<Object>> resultFish, resultFishFail;
    Ref<Puppet> resultSkeletonGraphic;
    Ref<Image> title;
    std::vector<SpritePtr> titleSprites; ///< Won, and not won.
    FIELDS(resultUI, resultCat, animationParent, catObj, yugangObj, resultscoreText, resultHighestscoreText, resultFish,
           resultFishFail, resultSkeletonGraphic, title, titleSprites)

    /// To be called before the child hears of the last gold fish: the tablet may be put away before the result comes.
    void KeepWin();
    void ShowResult();
    /// Also ends what is still to come on it.
    void ClearResultPanel();
    bool IsSaved() const { return mIsSaved; }

private:
    Routine ShowResultUI(int stars);
    void ShowResultAnim(bool isWon);
    void ShowScore(int score);
    void ShowBest(int score);

    bool mIsSaved = false, mOpensNext = false;
};

} // namespace Zelto::Card::Number
