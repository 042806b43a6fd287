#pragma once

#include "engine/physics/physics.h"
#include "games/cardnumber/fishing/data/fishing_words.h"

namespace Zelto::Card::Number {

/// Rises with its number upright, and bursts into a fish when the answer bubble comes for it. One that is pushed
/// down to the end frame ends the level.
class Bubble final : public Component, private FishingWords
{
public:
    Ref<Body> rig;
    Ref<Object> textTrans;
    Ref<Template> fishObj, bubbleEffectObj;
    FIELDS(rig, textTrans, fishObj, bubbleEffectObj)

private:
    void OnStarted() override;
    void OnFrame() override;
    void OnInside(Ref<Object> area);
    void DestroyBubble();

    float mUprightFor = 0; ///< The own angle for which the number was last turned.
};

/// A burst, which removes itself.
class BubbleEffect final : public Component
{
private:
    void OnStarted() override;
};

/// The trigger area below the pile. A bubble that comes to rest on it brings up the warning.
class WarningLine final : public FishingPart<WarningLine>
{
public:
    std::vector<Ref<Object>> warningList;
    bool isInCreate = true;
    bool isMoveEnd = false; ///< The bubble that was updated last is at rest.

private:
    void OnCreated() override;
    void OnInside(Ref<Object> other);
    void OnLeft(Ref<Object> other);
    void OnHidden() override;
};

/// The blinking warning.
class Waring final : public FishingPart<Waring>
{
public:
    void Show();
    void Hide() { SetActive(false); }
};

} // namespace Zelto::Card::Number
