#pragma once

#include "games/cardnumber/fishing/data/fishing_words.h"

namespace Zelto::Card::Number {

/// Lays the child's calculation out in a row of slots. A right one folds into the answer bubble, which then flies to
/// each struck bubble in turn. Its routines are awaited by whoever judges the reading, and end with that.
class AniCalculate final : public Component, private FishingWords
{
public:
    /// Of the answer bubble: while it waits, for a right answer, and as it strikes.
    SpritePtr waitSprite, answerSprite, hitSprite;
    SpritePtr hitBubbleSprite, plusSprite, mulSprite;
    FIELDS(waitSprite, answerSprite, hitSprite, hitBubbleSprite, plusSprite, mulSprite)

    // A wrong calculation stays until the card panel is cleared.
    Routine Play(Vec3 posAnswer, int value, bool isRight);
    Routine Play(std::vector<int> readCardList, int gameType, Vec3 posAnswer, int value, bool isRight);
    // The closing of a right one, of one number and of several.
    Routine SingleEndPlay();
    Routine EndPlay();

    void Strike(std::vector<Ref<Object>> strike);
    /// Whether the answer bubble is heading for this one.
    bool IsVerify(const Ref<Object>& bubble) const { return Target() && Target() == bubble; }
    /// The target has been reached.
    void StrikeBack();

    bool IsStrike() const { return bStrike; }
    bool IsCalcuteAni() const { return bCalculateAni; }
    void ResetAniCalculate();
    /// The strip behind the row, which a wrong calculation leaves standing.
    void HideStrip() { endImage->SetAlpha(0); }

private:
    void OnBuilt() override;
    void OnStarted() override;
    void OnDestroyed() override { KillAllTweens(); }

    void Begin(Vec3 posAnswer, int value);
    Ref<Object> Slot(int number) const { return Get(fmt::format("endPos/endPos{}", number)); }
    void FlyIn(int number, int slot);
    void FoldNumbers(Vec3 target);
    void ShowAnswerBubble(SpritePtr sprite);
    Routine ShowWrong();
    Routine SetBubbleAnswerChange();
    Ref<Object> Target() const;
    void MoveStriker(float seconds);

    Ref<Image> endImage, equalText, bubbleAnswer;
    Ref<Text> numAnswerText;
    Ref<Template> numText, signImage;

    std::vector<Ref<Object>> numTextList, optImageList; ///< Clearing the card panel destroys them.
    Vec3 tarPos;                                        ///< Where the answer bubble stands.
    int valueAnswer = 0;
    std::vector<Ref<Object>> strikeList;
    int strikeIndex = 0;
    bool bStrike = false, bCalculateAni = false;
};

} // namespace Zelto::Card::Number
