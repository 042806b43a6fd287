#pragma once

#include "engine/puppet/puppet.h"
#include "engine/time/clock.h"
#include "foundation/prelude.h"

namespace Zelto::PictureBook {

/// Where the find game stands. The screen writes it.
class FindStates : public Component
{
public:
    enum class FindGameState
    {
        WaitStart,
        StartAnimation,
        ShowQuestion,
        ShowTutorial,
        ShowTip,
        ShowGuestureTutorial,
        ShowQuestionBig,
        Answering,
        AnswerFailed,
        AnswerSuccess,
        ShowAnswer
    };
    /// Whether the line after a wrong answer is being spoken.
    enum class SubState
    {
        Switching,
        Done,
        PlayingDubAudio
    };

    FindGameState gameState = FindGameState::WaitStart;
    SubState subState = SubState::Switching;
    Ref<Puppet> targetSkeleton;
    FIELDS(targetSkeleton)

    bool IsAnswering() const
    {
        return gameState == FindGameState::Answering || gameState == FindGameState::AnswerFailed;
    }
};

/// Adds the cat's mood, and keeps that from flickering: for a while after each change a higher mood waits, and a lower
/// one is dropped. The lowest cannot wait.
template <class Mood>
class FindStatesWith : public FindStates
{
public:
    using FindIPState = Mood;
    static constexpr float kGuardSeconds = 1.5f;

    static inline Ref<FindStatesWith> instance;

    Mood ipState{}; ///< The last that was asked for, whether or not it is shown.

    void ChangeIPState(Mood newState)
    {
        if (newState == prevState)
            return;
        ipState = newState;
        if (switchingTimer <= 0) {
            SetIPSwitching();
            ShowMood(newState);
            prevState = newState;
        } else if (newState > prevState) {
            pendingState = newState;
        }
    }

    void SetIPSwitching() { switchingTimer = kGuardSeconds; }

protected:
    virtual void ShowMood(Mood mood) = 0;

private:
    void OnCreated() override
    {
        if (!instance)
            instance = this;
    }

    void OnFrame() override
    {
        if (switchingTimer > 0 && (switchingTimer -= Clock::FrameTime()) <= 0 && pendingState != Mood{})
            ChangeIPState(std::exchange(pendingState, Mood{}));
    }

    Mood prevState{}, pendingState{};
    float switchingTimer = 0;
};

} // namespace Zelto::PictureBook
