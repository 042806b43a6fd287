#pragma once

#include "games/cardalphabet/runner/data/runner_words.h"

namespace Zelto::CardAlphabet {

/// The character: walks, leaps, drives the monsters off, and gains or loses an item of its outfit with every word.
class IPView final : public Component, private RunnerWords
{
    enum class Zoom
    {
        Still,
        In,
        Back
    };

    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;

    void OnIpWalk(const EventArgument&);
    void OnGetObstacle(const EventArgument& argument);
    void OnIpAnswer(const EventArgument&);
    void OnCards(const EventArgument& laid);
    void OnIpEndAnswer(const EventArgument& argument);
    void OnOpenBox(const EventArgument&) { Start(WalkToBox()); }

    Routine Greet();
    Routine Win();
    void PanTo(float x);
    void DropBall();
    Routine GetBall();
    Routine ChangeSkin();
    Routine Lose();
    Routine NextQuestion();
    Routine WalkToBox();

    Ref<Puppet> skele, effectGetSkin;
    Ref<Image> ball; ///< The item that a monster drops.
    Ref<Object> bgTrans, gameTrans;
    Zoom mZoom = Zoom::In;
};

} // namespace Zelto::CardAlphabet
