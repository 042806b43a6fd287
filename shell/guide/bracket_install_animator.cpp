/*
 * Plays the bracket lesson in two stages of tip, voice line and puppet animation, the second
 * started by a timer and not by the end of the first.
 */
#include "shell/guide/bracket_install_animator.h"

namespace Zelto {
namespace {

constexpr float kPlaceBracketSeconds = 4.333f;

} // namespace

COMPONENT(BracketInstallAnimator);

void BracketInstallAnimator::PlayInstallAction()
{
    ShowTip("Text1");
    PlayDubAudioFromResource("Au_UniverseMaster_Guidance_12");
    mStepSkele->Restart();
    mStepSkele->Play("step1");
    // Celebrate stops this wait, so a success that comes early isn't followed by the second stage.
    WaitMoment(kPlaceBracketSeconds, {this, &BracketInstallAnimator::PlaySecondStage});
}

void BracketInstallAnimator::PlaySecondStage()
{
    PlayDubAudioFromResource("Au_UniverseMaster_Guidance_1");
    ShowTip("Text2");
    mStepSkele->Play("step2");
}

} // namespace Zelto
