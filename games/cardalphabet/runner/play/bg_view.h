#pragma once

#include "engine/ui/text.h"
#include "games/cardalphabet/runner/data/runner_words.h"

namespace Zelto::CardAlphabet {

/// Rolls the landscape and each word's road past the character, and lets the road's monster act.
class BGView final : public Component, private RunnerWords
{
    void OnCreated() override;
    void OnFrame() override;
    void InviteGuests();

    void OnRefreshRoad(const EventArgument& argument);
    Routine IntroduceMonster();
    void OnCards(const EventArgument& laid);
    void OnEndAnswer(const EventArgument& argument);
    Routine LetMonsterGo();
    void NextQuestion(const EventArgument&);
    void OnOpenBox(const EventArgument&);

    Ref<Object> bgMap, roadRoot, curRoad;
    Ref<Puppet> skeleMonster;
    Ref<Text> wordText;
    bool mIsStoneMonster = false;
};

} // namespace Zelto::CardAlphabet
