/*
 * Drives the picture that the guide pages share: a step puppet, a star puppet for success, and a
 * cat whose mood is worked out anew on each frame.
 */
#include "shell/guide/guide_animator.h"

namespace Zelto {

void GuideAnimator::OnCreated()
{
    mStepSkele = Get<Puppet>("StepSkele");
    mStarSkele = Get<Puppet>("StepStarSkele");
    mCat = Get<Puppet>("../Cat");
}

void GuideAnimator::OnShown()
{
    mStarSkele->SetActive(false);
}

void GuideAnimator::OnFrame()
{
    // The star puppet's active flag doubles as the celebrating state: Celebrate sets it and
    // OnShown clears it. It outranks the voice, so joy wins over talk.
    const bool isCelebrating = mStarSkele->IsActive();
    const std::string_view mood = isCelebrating ? "joy" : IsDubAudioPlaying() ? "talk" : "idle";
    if (mCat->Current() != mood)
        mCat->Loop(mood);
}

void GuideAnimator::ShowTip(std::string_view name)
{
    for (const Ref<Object>& tip : Get("Tip")->Children())
        tip->SetActive(tip->name == name);
}

void GuideAnimator::Celebrate(std::string_view animation)
{
    // In this order, because a voice that is cut may start one more wait.
    StopDubAudio();
    StopTasks();
    PlayMajorEffectAudio("Au#_HL_07");
    mStepSkele->Loop(animation);
    mStarSkele->SetActive(true);
    mStarSkele->Play("star");
}

} // namespace Zelto
