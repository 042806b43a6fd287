/*
 * Checks audio clips and the source that plays them, first on the test clock and then through a
 * real device thread. The Audio fixture gives a source the clip "one", and its tests measure how
 * long that goes on playing as frames are run. AudioThreads lets SDL write its output to a file
 * instead of a loudspeaker, so its tests wait in real time and judge the bytes that arrive there.
 * Clips that cannot be read, or only in part, are expected to give one error line each.
 */
#include "engine/audio/audio_source.h"

#include "engine/storage/files.h"
#include "engine/storage/folders.h"
#include "tests/support/engine_test.h"

#include <chrono>
#include <cstring>
#include <thread>

namespace engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class Audio : public EngineTest
{
protected:
    Audio() { mSource->SetClip(LoadAudioClip("Tests/Audios/one")); }

    // Runs frames until the source stops, so the result is what was left of the clip, to within a
    // frame.
    double SecondsUntilSilent()
    {
        const double start = Clock::RealTime();
        RunUntil([&] { return !mSource->IsPlaying(); });
        return Clock::RealTime() - start;
    }

    Ref<AudioSource> mSource = Object::Make("Speaker")->Add<AudioSource>();
};

/// Silent frames of 1152 samples in two channels at 44.1 kHz.
std::string MpegFrames(int count)
{
    std::string bytes;
    // 4 bytes of header and 413 zeros make frames of 417 bytes, which lie end to end so that each
    // header is found where the frame before it ends. The zeros need the counting constructor, as
    // a literal would end at the first of them.
    while (count-- > 0)
        bytes += "\xFF\xFB\x90\x04" + std::string(413, '\0');
    return bytes;
}

TEST_F(Audio, ClipsKnowTheirTrueLengthWhateverTheirChannels)
{
    EXPECT_EQ(LoadAudioClip("tests/AUDIOS/two")->Length(), 2);
    EXPECT_EQ(LoadAudioClip("Tests/Audios/ding")->channels, 2);
    EXPECT_EQ(LoadAudioClip("Tests/Audios/ding")->Length(), 0.5);
    // 100 frames of 1152 samples are 115200 for each channel, about 2.61 s; counting both channels
    // would double it.
    EXPECT_NEAR(ReadAudioClip("song", MpegFrames(100), AudioFormat::Mpeg)->Length(), 115200 / 44100., 0.001);
}

TEST_F(Audio, ABadClipGivesNoneAndOneLine)
{
    const std::string good = *mSource->GetClip()->bytes;
    // Nothing, rubbish and two beginnings that are too short are each read as both formats. Eight
    // times that must give no clip and exactly one line.
    for (const std::string& bytes : {std::string(), std::string(9000, 'x'), good.substr(0, 60), good.substr(0, 2000)}) {
        for (AudioFormat format : {AudioFormat::OggVorbis, AudioFormat::Mpeg}) {
            EXPECT_FALSE(ReadAudioClip("bad", bytes, format));
            EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("\"bad\"")));
        }
    }
    EXPECT_FALSE(LoadAudioClip("Tests/Audios/none"));
    // A path that ends in a slash names no clip and stays silent, so the single line below belongs
    // to "none".
    EXPECT_FALSE(LoadAudioClip("Tests/Audios/"));
    EXPECT_THAT(TakeErrors(), ElementsAre("The clip \"Tests/Audios/none\" is missing"));
}

TEST_F(Audio, AClipThatIsCutOffOrDamagedGivesOneLineAndWhatThereIs)
{
    // "TAG" and 125 more bytes form the 128 byte tag that may end an MP3 file, and it must not
    // pass for damage. With 101 frames and the tag there are 42245 bytes, so the cut at 21122
    // falls inside the 51st frame.
    const std::pair<std::string, AudioFormat> clips[] = {
        {*LoadAudioClip("App/Audios/Background/Au_bg_1")->bytes, AudioFormat::OggVorbis},
        {MpegFrames(101) + "TAG" + std::string(125, ' '), AudioFormat::Mpeg}};
    for (const auto& [bytes, format] : clips) {
        const float length = ReadAudioClip("whole", bytes, format)->Length();
        EXPECT_THAT(TakeErrors(), ElementsAre());

        const AudioClipPtr half = ReadAudioClip("half", bytes.substr(0, bytes.size() / 2), format);
        ASSERT_TRUE(half);
        EXPECT_LT(half->Length(), length);
        EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("\"half\" is cut off")));

        // 900 bytes are overwritten without changing the size, more than two whole MPEG frames of
        // 417, so a decoder has to find its way back to a later header.
        EXPECT_TRUE(ReadAudioClip("holed", std::string(bytes).replace(bytes.size() / 2, 900, 900, 'x'), format));
        EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("\"holed\" is damaged")));
    }
}

TEST_F(Audio, APauseHoldsTheClipButHidingDoesNot)
{
    mSource->Play();
    RunSeconds(0.25);
    mSource->Pause();
    RunSeconds(3);
    EXPECT_FALSE(mSource->IsPlaying());
    mSource->Resume();
    // Hidden only after it has resumed: the 0.75 s left of the clip of 1 s must run on, and the 3
    // s of the pause must not count.
    mSource->SetActive(false);
    EXPECT_NEAR(SecondsUntilSilent(), 0.75, 0.001);
}

TEST_F(Audio, ALoopThatIsTurnedOffFinishesItsRoundAndWhatHasEndedStaysSo)
{
    mSource->SetLoop(true);
    mSource->Play();
    // 2.25 s is a quarter into the third round of a clip of 1 s, so 0.75 s are left once the loop
    // is off.
    RunSeconds(2.25);
    mSource->SetLoop(false);
    EXPECT_NEAR(SecondsUntilSilent(), 0.75, 0.001);
    mSource->SetLoop(true);
    EXPECT_FALSE(mSource->IsPlaying());
}

class AudioThreads : public Audio
{
protected:
    // The variables must be set before a test creates its SoundDevice, because SDL reads them when
    // it opens the audio. SDL's disk driver writes the raw samples to a file, whose folder has to
    // exist by then.
    AudioThreads()
    {
        MakeFolder(DataFolder());
        setenv("SDL_AUDIODRIVER", "disk", true);
        setenv("SDL_DISKAUDIOFILE", mOutput.c_str(), true);
    }

    bool BecomesLoud() { return Becomes(false); }
    bool BecomesSilent() { return Becomes(true); }

    /// Watches the last twentieth of a second that the device has put out.
    bool Becomes(bool silent)
    {
        // 44100 samples of two channels with 2 bytes each are 176400 bytes a second, and a
        // twentieth of that is 8820.
        constexpr size_t kWindow = 8820;
        const size_t before = TryReadFile(mOutput).value_or("").size();
        for (int tries = 0; tries < 3000; ++tries) {
            const std::string output = TryReadFile(mOutput).value_or("");
            // The file must have grown by more than the window since the call, so that nothing put
            // out earlier is judged. Silent means that the whole window is zero, loud that a
            // single byte is not. The wait ends after 3000 tries, at least a minute.
            if (output.size() > before + kWindow &&
                (output.find_first_not_of('\0', output.size() - kWindow) == output.npos) == silent)
                return true;
            std::this_thread::sleep_for(std::chrono::milliseconds(20));
        }
        return false;
    }

    const std::string mOutput = DataFolder() + "/output.raw";
};

TEST_F(AudioThreads, WholeAndStreamedClipsReachTheDevice)
{
    SoundDevice device;
    // Without the loop "ding", which lasts 0.5 s, could end before the waits are over and pass for
    // a pause.
    mSource->SetLoop(true);
    for (const char* path : {"Tests/Audios/ding", "App/Audios/Background/Au_bg_1"}) {
        SCOPED_TRACE(path);
        mSource->SetClip(LoadAudioClip(path));
        mSource->Play();
        ASSERT_TRUE(BecomesLoud());
        mSource->Pause();
        ASSERT_TRUE(BecomesSilent());
        mSource->Resume();
        ASSERT_TRUE(BecomesLoud());
        device.SetSuspended(true);
        ASSERT_TRUE(BecomesSilent());
        device.SetSuspended(false);
        ASSERT_TRUE(BecomesLoud());
        mSource->SetVolume(0);
        ASSERT_TRUE(BecomesSilent());
        mSource->SetVolume(1);
        ASSERT_TRUE(BecomesLoud());
        mSource->Stop();
        ASSERT_TRUE(BecomesSilent());
    }
}

TEST_F(AudioThreads, NothingThatIsTurnedDownOrCutClicks)
{
    SoundDevice device;
    size_t start = 0;
    const auto steepest = [&] {
        // Looks at the output from start onwards and finds the largest jump between neighbouring
        // samples of one ear. The ears alternate, hence the distance of 2.
        const std::string output = TryReadFile(mOutput).value_or("").substr(start);
        std::vector<std::int16_t> samples(output.size() / sizeof(std::int16_t));
        std::memcpy(samples.data(), output.data(), samples.size() * sizeof(std::int16_t));
        int steepest = 0;
        for (size_t i = 2; i < samples.size(); ++i) // Two ears.
            steepest = std::max(steepest, std::abs(samples[i] - samples[i - 2]));
        return steepest;
    };
    mSource->SetLoop(true);
    for (const char* path : {"Tests/Audios/one", "Tests/Audios/steady"}) { // The second is streamed.
        SCOPED_TRACE(path);
        // Rounded down to a whole pair of samples, 4 bytes, or the copy could begin in the middle
        // of a sample.
        start = TryReadFile(mOutput).value_or("").size() / 4 * 4;
        mSource->SetClip(LoadAudioClip(path));
        mSource->Play();
        std::this_thread::sleep_for(std::chrono::milliseconds(1500)); // It is heard whole.
        const int before = steepest();
        for (int times = 0; times < 10; ++times) {
            mSource->SetVolume(0.1f);
            std::this_thread::sleep_for(std::chrono::milliseconds(57));
            mSource->SetVolume(1);
            std::this_thread::sleep_for(std::chrono::milliseconds(61));
            mSource->Stop();
            ASSERT_TRUE(BecomesSilent());
            mSource->Play();
            ASSERT_TRUE(BecomesLoud());
        }
        // The second measurement covers the undisturbed stretch too, so it cannot be below before.
        // A click shows as a jump at least 1.3 times as steep as the clip's own. If nothing had
        // been heard, 0 < 0 would fail as well.
        EXPECT_LT(steepest(), 1.3 * before);
    }
}

} // namespace
} // namespace engine
