#pragma once

#include "games/cardnumber/fishing/data/fishing_words.h"

namespace Zelto::Card::Number {

/// Comes out of a burst bubble, swims to the hook with the others of its catch, and jumps into the tank. A gold fish
/// first shows itself in the middle of the screen, until it is tapped or its voice is over.
class Fish final : public Component, private FishingWords
{
public:
    std::vector<SpritePtr> fishSprites;
    SpritePtr goldSprite;
    Ref<Image> fishImage;
    Ref<Object> goldLight;
    Ref<Template> hockEffectObj, waterEffectObj;
    FIELDS(fishSprites, goldSprite, fishImage, goldLight, hockEffectObj, waterEffectObj)

    bool bMove = false, isGoldFish = false;

    /// Before it starts.
    void SetGoldFish(bool goldFish);
    void HockFish();

private:
    enum class GoldStep
    {
        Waiting,
        Showing,
        ToTheHook
    };

    void OnStarted() override;
    void OnFrame() override;
    float Speed() const;

    Routine ShowOff();
    Routine PlayVoice();
    void GoldFishOnClick();
    void EndShow();
    void FadeMask(float alpha, float seconds) const;
    void Splash();

    int fishType = 0;
    Ref<Object> target, hockEffect;
    bool bHock = false, isTutorial = false;
    GoldStep goldFishStep = GoldStep::Waiting;
    bool isDoScaleEnd = false, isFishClick = false;
    TaskHandle mShow;
    Tween mToTheMiddle;
};

/// The hook's trigger area.
class Hock final : public Component, private FishingWords
{
private:
    void OnCreated() override;
    void OnEntered(Ref<Object> other);
};

/// Wanders about for ever, between these local positions.
class FishSwimming final : public Component
{
public:
    int startX = -200, endX = 200, startY = -200, endY = 200;
    int startTime = 2; ///< The least seconds of a way.
    FIELDS(startX, endX, startY, endY, startTime)

private:
    void OnFrame() override;

    Tween mWay;
};

} // namespace Zelto::Card::Number
