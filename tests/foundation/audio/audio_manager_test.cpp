/*
 * Checks the four channels of the audio manager: one for music, one for voices and two for
 * effects. Voices are started mostly by Say, with completions that write into a Probe's diary;
 * EXPECT_DIARY then shows which ran and in what order. The trace lists the sounds that really
 * began, and SourceOf gives a channel's momentary volume during fades. Exact frame counts rest on
 * 60 frames making one second.
 */
#include "foundation/audio/audio_manager.h"

#include "engine/assets/asset_source.h"
#include "engine/storage/preferences.h"
#include "foundation/audio/dub_audio_player.h"
#include "tests/support/probe.h"

namespace Zelto {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

constexpr const char* kClips = "Tests/Audios";
// The values are positions in the manager's list of audio sources, so their order must match the
// order of the sources in its tree.
enum Channel
{
    Music,
    Voice,
    Major,
    Minor
};

AudioManager& Manager()
{
    // Asked for anew on each call, because some tests destroy the manager and go on with its
    // successor.
    return *AudioManager::GetInstance();
}

AudioSource& SourceOf(Channel channel)
{
    return *Manager().object().AllInTree<AudioSource>().at(channel);
}

/// "one" lasts 1 s, "two" 2 s.
void Say(const char* name, Action action = {})
{
    Manager().PlayAudioFromResource(kClips, name, std::move(action));
}

std::vector<std::string> SoundsIn(std::vector<std::string> trace)
{
    std::erase_if(trace, [](const std::string& line) { return !line.starts_with("sound "); });
    return trace;
}

TEST_F(EngineRule, R11_ANewVoiceOrAStopRunsTheOldCompletionInsideTheCall)
{
    const Ref<Probe> story = Probe::Make("story");
    // With 0 frames neither voice gets to sound, with 10 both do. The completions must run in
    // either case, once each and before the cutting call returns; the second stop finds nothing
    // left to complete.
    for (int framesBeforeCut : {0, 10}) { // While it loads, and while it sounds.
        Say("two", story->Noting("first"));
        RunFrames(framesBeforeCut);
        Say("two", story->Noting("second"));
        EXPECT_DIARY("story first");
        RunFrames(framesBeforeCut);
        Manager().StopDubAudio();
        EXPECT_DIARY("story second");
        Manager().StopDubAudio();
        RunSeconds(3);
        EXPECT_DIARY();
        EXPECT_EQ(SoundsIn(TakeTrace()).size(), framesBeforeCut ? 2 : 0);
    }
}

TEST_F(EngineRule, R11_ACompletionMayItselfStartAVoice)
{
    const Ref<Probe> story = Probe::Make("story");
    const auto startChain = [&] {
        Say("two", {story.get(), [=] { Say("one", story->Noting("chain ends")); }});
        RunFrames(5);
        TakeTrace();
    };

    startChain();
    // Stopping "two" runs its completion, which starts "one". The stop must not reach that new
    // voice, so the chain ends only when "one" has played out.
    Manager().StopDubAudio();
    EXPECT_DIARY();
    RunSeconds(3);
    EXPECT_DIARY("story chain ends");
    EXPECT_THAT(SoundsIn(TakeTrace()), ElementsAre("sound voice Tests/Audios/one"));

    startChain();
    // Here the new voice cuts "two", whose completion starts "one", and then cuts "one" as well.
    // The chain thus ends inside the call, and "one" does not get to sound.
    Say("ding", story->Noting("intruder ends"));
    EXPECT_DIARY("story chain ends");
    RunSeconds(3);
    EXPECT_DIARY("story intruder ends");
    EXPECT_THAT(SoundsIn(TakeTrace()), ElementsAre("sound voice Tests/Audios/ding"));
}

TEST_F(EngineRule, R13_AVoiceCompletesForAHiddenAskerButNotForOneThatIsLeaving)
{
    const Ref<Probe> hidden = Probe::Make("hidden"), leaving = Probe::Make("leaving");
    Say("one", hidden->Noting("completed"));
    hidden->SetActive(false);
    RunSeconds(2);
    EXPECT_DIARY("hidden hidden", "hidden completed");

    // The asker stops the voice while it is being destroyed. The voice falls silent, but no
    // completion may run for an object that is going away.
    Probe::script["leaving destroyed"] = [](Probe&) { Manager().StopDubAudio(); };
    Say("one", leaving->Noting("completed"));
    RunFrames(5);
    leaving->object().Destroy();
    EXPECT_FALSE(Manager().IsDubAudioPlaying());
    RunSeconds(2);
    EXPECT_DIARY("leaving hidden", "leaving destroyed");
}

TEST_F(EngineRule, R15_AtTimeScaleZeroAVoiceSoundsOnButItsCompletionWaits)
{
    const Ref<Probe> story = Probe::Make("story");
    Say("one", story->Noting("completed"));
    RunUntil([] { return Manager().IsDubAudioPlaying(); });
    Clock::SetTimeScale(0);
    RunFrames(59);
    EXPECT_TRUE(Manager().IsDubAudioPlaying());
    RunFrames(100);
    EXPECT_FALSE(Manager().IsDubAudioPlaying());

    Clock::SetTimeScale(1);
    // The one-second voice ended while time stood still, yet its completion needs a full 60 frames
    // of running time. None of the 159 frames at scale zero counted.
    RunFrames(59);
    EXPECT_DIARY();
    RunFrames(1);
    EXPECT_DIARY("story completed");
}

class AudioChannels : public EngineTest
{
protected:
    static void PlayMusic(const char* name)
    {
        // The extra frame lets the clip be loaded; a test that wants music still loading calls the
        // manager directly.
        Manager().PlayBackgroundMusic(name);
        RunFrames(1);
    }

    Ref<Probe> mStory = Probe::Make("story");
};

TEST_F(AudioChannels, AVoiceThatCannotBeLoadedCompletesInALaterFrameAndAnEmptyFilePathAtOnce)
{
    for (const char* name : {"none", ""}) {
        Say(name, mStory->Noting("completed"));
        EXPECT_DIARY();
        RunFrames(1);
        EXPECT_DIARY("story completed");
    }
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("Tests/Audios/none")));

    // The empty path completes its own request inside the call and leaves the voice under way
    // alone, so "cut" is not written.
    Say("one", mStory->Noting("cut"));
    Manager().PlayDubAudioFromFile("", mStory->Noting("empty"));
    EXPECT_DIARY("story empty");
}

TEST_F(AudioChannels, AVoiceFromAFileCompletesAfterItsLengthAlsoWhenPaused)
{
    Manager().PlayDubAudioFromFile(BuiltInAssets().DiskPath("Tests/Audios/ding.ogg"), mStory->Noting("completed"));
    EXPECT_TRUE(Manager().IsDubAudioPlaying());
    // Waits until the clip sounds, since its half second, 30 frames, counts from there. The pause
    // does not lengthen it.
    ASSERT_TRUE(RunUntil([this] { return !SoundsIn(TakeTrace()).empty(); }));
    Manager().PauseDubAudio();
    RunFrames(29);
    EXPECT_DIARY();
    RunFrames(1);
    EXPECT_DIARY("story completed");
}

TEST_F(AudioChannels, AHeldLineIsSaidAgainAndWhatFollowsItWaits)
{
    const auto hold = [this] {
        Clock::SetTimeScale(0);
        DubAudioPlayer::Get()->HoldLine();
        // Another voice takes the channel while the line is held. It must not set off the
        // completion of the held line.
        Say("ding");
        RunSeconds(5);
        Clock::SetTimeScale(1);
        TakeTrace();
        return DubAudioPlayer::Get()->SayHeldLine();
    };
    Say("two", mStory->Noting("completed"));
    RunSeconds(1.5);
    EXPECT_TRUE(hold());
    // The line had run for 1.5 of its 2 seconds, but it is said again from the start. What follows
    // therefore comes after about 2 seconds, not after the remaining 0.5.
    RunSeconds(1.9);
    EXPECT_DIARY();
    RunSeconds(0.3);
    EXPECT_DIARY("story completed");
    EXPECT_EQ(Clock::TimeScale(), 1);
    EXPECT_THAT(SoundsIn(TakeTrace()), ElementsAre("sound voice Tests/Audios/two"));

    // False means that nothing was cut short, not that silence follows: the ended line is said
    // again, but only after roughly a second.
    EXPECT_FALSE(hold()) << "it had ended";
    RunSeconds(0.9);
    EXPECT_THAT(SoundsIn(TakeTrace()), IsEmpty());
    RunSeconds(0.3);
    EXPECT_THAT(SoundsIn(TakeTrace()), ElementsAre("sound voice Tests/Audios/two"));
}

TEST_F(AudioChannels, AStoryThatCountsTheSecondsOfAHeldLineDoesNotCutItEither)
{
    for (const float secondsUntilPause : {0.5f, 1.5f, 1.85f}) {
        Say("two");
        // The story counts two seconds itself instead of waiting for the voice. After a hold at
        // 1.85 s it would go on 0.15 s later, in the middle of the repeated line, so its wait has
        // to start over too.
        mStory->After(2, mStory->Noting("goes on"));
        RunSeconds(secondsUntilPause);
        DubAudioPlayer::Get()->HoldLine();
        EXPECT_TRUE(DubAudioPlayer::Get()->SayHeldLine());
        RunSeconds(1.9);
        EXPECT_DIARY();
        RunSeconds(0.3);
        EXPECT_DIARY("story goes on");
    }
}

void SayForEver()
{
    // Each completion starts the next voice, so cutting one only brings up another.
    Say("one", SayForEver);
}

TEST_F(AudioChannels, NeitherAnEndlessChainNorAFailingCompletionSwallowsTheVoiceThatCutsIt)
{
    Say("two", [] { Fail("broken story"); });
    Say("one", mStory->Noting("completed"));
    RunSeconds(2);
    EXPECT_DIARY("story completed");
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("broken story")));

    SayForEver();
    TakeTrace();
    // The manager has to give up on the chain at some point; otherwise this call would not return
    // or "ding" would be cut in its turn.
    Say("ding", mStory->Noting("completed"));
    RunSeconds(2);
    EXPECT_THAT(SoundsIn(TakeTrace()), ElementsAre(HasSubstr("ding")));
    EXPECT_DIARY("story completed");
}

TEST_F(AudioChannels, DestroyingTheManagerCompletesTheVoice)
{
    Say("two", mStory->Noting("completed"));
    RunFrames(5);
    Manager().object().Destroy();
    EXPECT_DIARY("story completed");
}

TEST_F(AudioChannels, MusicFadesInAndChangesOverAndAMissingTrackChangesNothing)
{
    Manager().SetBackgroundMusicVolume(0.8f);
    PlayMusic("Au_bg_1");
    RunSeconds(0.5);
    // Halfway through the fade of one second the source has 0.8 * 0.5 = 0.4, while the getter goes
    // on giving the setting.
    EXPECT_NEAR(SourceOf(Music).GetVolume(), 0.4, 0.001);
    EXPECT_EQ(Manager().GetBackgroundMusicVolume(), 0.8f);

    // Asking again for the track that is fading in ends the fade at full volume without starting
    // the sound anew.
    PlayMusic("Au_bg_1");
    EXPECT_EQ(SourceOf(Music).GetVolume(), 0.8f);
    PlayMusic("none");
    RunSeconds(100);
    EXPECT_TRUE(Manager().IsBackgroundMusicPlaying());
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("App/Audios/Background/none")));
    EXPECT_THAT(SoundsIn(TakeTrace()), ElementsAre("sound music App/Audios/Background/Au_bg_1"));

    PlayMusic("AU_BG_1"); // The same file, but by its name another track.
    // The old track fades out for a second before the new one starts at volume 0 and takes another
    // second to rise.
    RunFrames(59);
    EXPECT_THAT(SoundsIn(TakeTrace()), IsEmpty());
    RunFrames(1);
    EXPECT_THAT(SoundsIn(TakeTrace()), ElementsAre(HasSubstr("AU_BG_1")));
    EXPECT_EQ(SourceOf(Music).GetVolume(), 0);
    RunSeconds(1);
    EXPECT_EQ(SourceOf(Music).GetVolume(), 0.8f);
}

TEST_F(AudioChannels, PausedMusicFadesOutAndComesBackByAFadeOrAtOnce)
{
    PlayMusic("Au_bg_1");
    RunSeconds(1);
    Manager().PauseBackgroundMusic();
    RunFrames(59);
    EXPECT_TRUE(Manager().IsBackgroundMusicPlaying());
    RunFrames(1);
    EXPECT_FALSE(Manager().IsBackgroundMusicPlaying());

    Manager().ResumeBackgroundMusic();
    RunSeconds(0.25);
    EXPECT_NEAR(SourceOf(Music).GetVolume(), 0.25, 0.001);

    Manager().PauseBackgroundMusic();
    RunSeconds(1);
    PlayMusic("Au_bg_1");
    EXPECT_TRUE(Manager().IsBackgroundMusicPlaying());
    EXPECT_EQ(SourceOf(Music).GetVolume(), 1);
}

TEST_F(AudioChannels, TheNewestRequestWinsOverMusicThatIsLoadingOrChanging)
{
    for (auto silence : {&AudioManager::StopBackgroundMusic, &AudioManager::PauseBackgroundMusic}) {
        // No frame runs before the next call, so the silence is asked for while the track is still
        // loading and must win over it.
        Manager().PlayBackgroundMusic("Au_bg_1");
        (Manager().*silence)();
        RunSeconds(3);
        EXPECT_FALSE(Manager().IsBackgroundMusicPlaying());
    }

    PlayMusic("Au_bg_1");
    PlayMusic("AU_BG_1");
    Manager().SetBackgroundMusicVolume(0.3f);
    RunSeconds(3);
    EXPECT_TRUE(Manager().IsBackgroundMusicPlaying());
    EXPECT_THAT(SourceOf(Music).GetClip()->name, HasSubstr("AU_BG_1"));
    EXPECT_EQ(SourceOf(Music).GetVolume(), 0.3f);
}

TEST_F(AudioChannels, EffectsAreSofterWhileAVoiceSpeaksButTheSettingIsNot)
{
    const auto expectBoth = [](float volume) {
        for (const auto channel : {Major, Minor})
            EXPECT_NEAR(SourceOf(channel).GetVolume(), volume, 0.001);
    };
    Manager().SetEffectAudioVolume(0.8f);
    Manager().PlayMajorEffectAudio(kClips, "two");
    // The last argument makes the sound loop, so its completion does not come; the empty diary at
    // the end confirms it.
    Manager().PlayMinorEffectAudio(kClips, "ding", mStory->Noting("never"), true);
    Say("one");
    RunFrames(5);
    // A speaking voice lowers effects to three tenths, here 0.8 * 0.3 = 0.24. The getter and the
    // stored preference must keep 0.8, or the lowered value would return after a restart.
    expectBoth(0.24f);
    EXPECT_EQ(Manager().GetEffectAudioVolume(), 0.8f);
    EXPECT_EQ(Preferences::GetFloat("settings-effect-volume"), 0.8f);
    RunSeconds(1.5);
    expectBoth(0.8f);

    // What sounds already fades.
    Say("one");
    // From 0.8 to 0.24 is a drop of 0.56. With less than 0.1 allowed per frame it takes at least
    // six frames, so a sudden jump fails the test.
    for (int frame = 0; frame < 20; ++frame) {
        const float before = SourceOf(Minor).GetVolume();
        RunFrames(1);
        EXPECT_GT(SourceOf(Minor).GetVolume(), before - 0.1f);
    }
    expectBoth(0.24f);
    EXPECT_DIARY();
}

TEST_F(AudioChannels, VolumesAreThereAfterARestart)
{
    Manager().SetBackgroundMusicVolume(0.1f);
    Manager().SetDubAudioVolume(0.2f);
    Manager().SetEffectAudioVolume(0.3f);
    Scene::Clear();
    Preferences::Reload();
    EXPECT_EQ(Manager().GetBackgroundMusicVolume(), 0.1f);
    EXPECT_EQ(Manager().GetDubAudioVolume(), 0.2f);
    EXPECT_EQ(Manager().GetEffectAudioVolume(), 0.3f);
}

TEST_F(AudioChannels, EachOperationLooksInItsFolder)
{
    using enum AssetCategory;
    // No clip "x" exists, so the error tells the path that was tried. For ANIMALMATH the overload
    // decides: with a bare false the effect is sought in Audios/Effect, with a completion
    // argument, even an empty one, directly in Audios. Spaces and "#" stay in the name.
    const std::pair<void (*)(), std::string> cases[] = {
        {[] { Manager().PlayBackgroundMusic(DRAW, "x"); }, "DRAW/Audios/Background/x"},
        {[] { Manager().PlayDubAudioFromResource("x "); }, "App/Audios/Dub/x "},
        {[] { Manager().PlayDubAudioFromResource(TOLV, "#x"); }, "TOLV/Audios/Dub/#x"},
        {[] { Manager().PlayMajorEffectAudio(CardNumber, "x"); }, "CardNumber/Audios/Effect/x"},
        {[] { Manager().PlayMajorEffectAudio(ANIMALMATH, "x"); }, "ANIMALMATH/Audios/x"},
        {[] { Manager().PlayMinorEffectAudio(ANIMALMATH, "x", false); }, "ANIMALMATH/Audios/Effect/x"},
        {[] { Manager().PlayMinorEffectAudio(ANIMALMATH, "x", {}); }, "ANIMALMATH/Audios/x"},
        {[] { Manager().PlayMinorEffectAudio(ANIMALMATH, "x", nullptr, false); }, "ANIMALMATH/Audios/x"},
    };
    for (const auto& [play, path] : cases) {
        play();
        RunFrames(2);
        EXPECT_THAT(TakeErrors(), ElementsAre("The clip \"" + path + "\" is missing"));
    }
}

} // namespace
} // namespace Zelto
