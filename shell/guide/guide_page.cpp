/*
 * Takes a guide page from Launch to its stored next step. Launch either shows the page and calls
 * Begin, or hands on at once when the guide isn't wanted. Success, after a pause, and the skip
 * button both end in HandOn, while the back button only closes the page and leaves the next step
 * unrun.
 */
#include "shell/guide/guide_page.h"

#include "foundation/app/app_config.h"
#include "foundation/app/memory_cache.h"
#include "shell/debug/debug_switches.h"
#include "shell/kit/click_action.h"

namespace Zelto {
namespace {

constexpr float kSuccessSeconds = 2;

bool IsGuideWanted()
{
    return MemoryCache::ShouldInstallDevice && !AppChannels::SkipDeviceInstallation() &&
           !DebugSwitches::IsSkipInstallDevice();
}

} // namespace

void GuidePage::Launch(Action action)
{
    mNextStep = std::move(action);
    if (!IsGuideWanted())
        return HandOn();
    SetActive(true);
    Begin();
}

void GuidePage::OnCreated()
{
    mSkipButton = Get("SkipBtn");
    ClickAction::Bind(Get<Button>("BackHomeButton"), {this, &GuidePage::Close});
    ClickAction::Bind(mSkipButton->Get<Button>(), {this, &GuidePage::OnClickSkip});
}

void GuidePage::OnShown()
{
    mSkipButton->SetActive(false);
}

void GuidePage::OnHidden()
{
    StopDubAudio();
}

void GuidePage::OnClickSkip()
{
    MemoryCache::ShouldInstallDevice = false; // So the pages after this one are skipped too.
    mSkipButton->SetActive(false);
    HandOn();
}

void GuidePage::HandOnAfterSuccess()
{
    WaitMoment(kSuccessSeconds, {this, &GuidePage::HandOn});
}

void GuidePage::HandOn()
{
    Close();
    // The action is taken out of the member before it runs, so it can't run twice, and a new
    // Launch from inside it isn't overwritten afterwards.
    std::exchange(mNextStep, {})();
}

} // namespace Zelto
