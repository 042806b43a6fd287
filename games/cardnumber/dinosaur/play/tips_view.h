#pragma once

#include "games/cardnumber/dinosaur/data/actor.h"
#include "games/kit/pause/patience.h"

namespace Zelto::CardNumber {

/// The hints: the question spoken aloud, and a panel on which hands lay the cards that answer it.
class TipsView final : public Actor
{
public:
    static constexpr char kJoinLesson[] = "dinosaur_16";

    /// The cards that answer the current question.
    static Solution SolutionFor(int target);

    /// Or is about to repeat the panel's lesson. After a pause the question is said in its place.
    bool IsSayingQuestion() const { return mSaying.IsRunning(); }
    void StopQuestion() { mSaying.Stop(); }
    /// The panel is on its way, and says what it shows once it is there.
    bool IsAboutToTeach() const { return mDemonstration.IsRunning() && mLesson.empty(); }

private:
    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;

    void PlaySoundTips(int target);
    Routine SayQuestion(int target);

    void OnShow(int target);
    void OnHide();
    Routine Demonstrate(Solution solution);
    std::vector<Ref<Object>> LayOut(const Solution& solution);

    Ref<Object> tipsUI;
    std::string mLesson; ///< What the panel's voice says.
    Patience mPatience;
    int mTimesAsked = 0; ///< Since the last answer.
    TaskHandle mSaying, mDemonstration;
};

} // namespace Zelto::CardNumber
