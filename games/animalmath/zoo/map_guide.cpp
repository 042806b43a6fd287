// The map's locks, and the keeper who opens the first of them.

#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "foundation/log/log.h"
#include "games/animalmath/zoo/animal_math_map.h"
#include "games/animalmath/zoo/zoo_rules.h"

namespace AnimalMath {
namespace {

// Indexed by int(area), so the rows must keep the order rainforest, grassland, desert.
constexpr struct MapLock
{
    const char *cover, *stars;
} kMapLocks[kAreaCount] = {
    {"LockMap/LockForest", "sl_xxx"}, {"LockMap/LockGrassland", "cy_xxxx"}, {"LockMap/LockDesert", "sm_xxx"}};

constexpr float kWelcomeSlideSeconds = 0.4f;
constexpr float kWelcomeKeeperY = -927, kWelcomeKeeperAwayY = -2200, kWelcomeBoxY = -872, kWelcomeBoxAwayY = -2000;
/// The forest opens between these two lines.
constexpr int kLastLineBeforeForest = 2, kLastWelcomeLine = 4;

} // namespace

Ref<Image> AnimalMathMap::CoverOf(Area area) const
{
    return mMap->Get<Image>(kMapLocks[int(area)].cover);
}

// Puts the covers into their resting state, whatever was running before. It can be called again at
// any time, and is after each change of difficulty.
void AnimalMathMap::InitMap()
{
    for (const Area area : {Area::Rainforest, Area::Grassland, Area::Desert}) {
        const bool isForest = area == Area::Rainforest;
        // The forest has no unlock flag of its own; the finished welcome opens it.
        const bool isOpen = isForest ? kFirstGuide.IsSet() : UnlockFlag(area).IsSet();
        const Ref<Image> cover = CoverOf(area);
        // An opening may still run for the difficulty that was in force until now.
        mOpenings[int(area)].Stop();
        // Stopping the routine doesn't end the tweens it began. A fade still running would go on
        // against the colour set next.
        KillTweens(cover->object());
        cover->color = {};
        cover->Get<Puppet>("Lock")->Clear();
        Show(cover->Get("Lock"));
        // An open area stays covered until its opening has been shown. Grassland unlocked but not
        // shown: covered, ready for the animation. Grassland unlocked and shown, or the forest
        // after the welcome: no cover.
        cover->SetActive(!isOpen || (!isForest && !UnlockShownFlag(area).IsSet()));
    }
    Hide(mMap->Get("LockMap/StarEffect"));
    if (!kFirstGuide.IsSet())
        Show(mGuider->Get("Mask"));
}

// InitMap comes first because it stops old openings; the handles kept here are what it stops next
// time. Both areas may open at once.
void AnimalMathMap::InitLockMap()
{
    InitMap();
    for (const Area area : {Area::Grassland, Area::Desert})
        if (UnlockFlag(area).IsSet() && !UnlockShownFlag(area).IsSet())
            mOpenings[int(area)] = Start(PlayUnlockAnimation(area));
}

// Takes 3.4 seconds in all: 1.2 for the lock, 1 for the fading cover, 0.7 more for the stars and
// 0.5 of rest. Then the forest hands over to the keeper's second speech, while the others get a
// spoken line.
Routine AnimalMathMap::PlayUnlockAnimation(Area area)
{
    const Ref<Image> cover = CoverOf(area);
    const Ref<Puppet> lock = cover->Get<Puppet>("Lock"), stars = mMap->Get<Puppet>("LockMap/StarEffect");
    // clang-format off
    Plays(lock, "open");  Effect("effect_lock");                                          co_await Seconds(1.2);
    Hide(lock);  TweenAlpha(cover, 0, 1);
        Show(stars);  Plays(stars, kMapLocks[int(area)].stars);
        Effect("effect_mapactive");                                                       co_await Seconds(1);
    // Only now, as the fade above takes the whole second.
    Hide(cover);                                                                          co_await Seconds(0.7);
    Hide(stars);                                                                          co_await Seconds(0.5);
    // clang-format on
    if (area == Area::Rainforest) {
        RaiseKeeper();
        mDialog = Start(PlayIpDialog2());
    } else {
        // The line would otherwise speak over the settings, which may be open at this point.
        while (mSettings->IsActive())
            co_await NextFrame();
        Voice(area == Area::Grassland ? "zuri_13" : "zuri_14");
        // Stored at the very end, so an opening that was interrupted plays again on the next
        // visit.
        UnlockShownFlag(area).Store();
    }
}

void AnimalMathMap::PlayMapGuide()
{
    // A speech still running would share dialogTxtIndex with the new one and skip lines.
    mDialog.Stop();
    if (kFirstGuide.IsSet())
        return Hide(mGuider);
    Show(mGuider, mGuider->Get("Dialog"));
    Hide(mGuider->Get("ClickAnimation"));
    RaiseKeeper();
    dialogTxtIndex = 0;
    mDialog = Start(PlayIpDialog1());
}

Routine AnimalMathMap::PlayIpDialog1()
{
    co_await SayLinesUpTo(kLastLineBeforeForest);
    // Not awaited: the lock opens while the keeper sinks. The sinking takes 0.4 seconds and the
    // opening 3.4, so he is gone, and his text cleared, before PlayIpDialog2 brings him back.
    mOpenings[int(Area::Rainforest)] = Start(PlayUnlockAnimation(Area::Rainforest));
    co_await LowerKeeper();
    mGuider->Get<Text>("Dialog/Text")->text.clear();
}

Routine AnimalMathMap::PlayIpDialog2()
{
    co_await SayLinesUpTo(kLastWelcomeLine);
    // The mask stays through both speeches; with it gone, the pointing animation shows where to
    // press.
    Hide(mGuider->Get("Mask"));
    Show(mGuider->Get("ClickAnimation"));
    co_await LowerKeeper();
    Hide(mGuider->Get("Dialog"));
    mGuider->Get<Text>("Dialog/Text")->text.clear();
}

Routine AnimalMathMap::SayLinesUpTo(int last)
{
    for (; dialogTxtIndex <= last; ++dialogTxtIndex) {
        if (last == kLastLineBeforeForest)
            Log::I("dialogTxtIndex1:{}", dialogTxtIndex);
        // The last line of a speech can't be skipped, so the button never carries the index past
        // the line before which the forest must open, nor past the end.
        if (dialogTxtIndex == last)
            Hide(mGuider->Get("Dialog/NextBtn"));
        const Commons::KeeperLine line = At(Commons::dialog1, dialogTxtIndex);
        mGuider->Get<Text>("Dialog/Text")->text = line.text;
        Voice(line.voice);
        co_await Seconds(line.seconds);
    }
}

void AnimalMathMap::RaiseKeeper()
{
    // The last line of the speech before has hidden it.
    Show(mGuider->Get("Dialog/NextBtn"));
    TweenLocalY(mGuider->Get("Bipo"), kWelcomeKeeperY, kWelcomeSlideSeconds);
    TweenLocalY(mGuider->Get("Dialog"), kWelcomeBoxY, kWelcomeSlideSeconds);
    Plays(mGuider->Get<Puppet>("Bipo"), "speak2_2", Looping);
}

Tween AnimalMathMap::LowerKeeper()
{
    TweenLocalY(mGuider->Get("Bipo"), kWelcomeKeeperAwayY, kWelcomeSlideSeconds);
    // The keeper and his box move for the same time, so waiting for the box covers both.
    return TweenLocalY(mGuider->Get("Dialog"), kWelcomeBoxAwayY, kWelcomeSlideSeconds);
}

void AnimalMathMap::OnClickNext()
{
    StopVoice();
    mDialog.Stop();
    ++dialogTxtIndex;
    mDialog = Start(dialogTxtIndex <= kLastLineBeforeForest ? PlayIpDialog1() : PlayIpDialog2());
}

} // namespace AnimalMath
