/*
 * Plays a short clip through a VideoPlayer in a drawn scene and judges it by the colours on
 * screen, the trace and the error log. The fixture builds the scene and sets the url; a test then
 * calls Play, runs frames until the player is prepared, and lets time pass from there. Taking the
 * trace or the errors empties them, so a check covers what came since the last one.
 */
#include "engine/video/video_player.h"

#include "engine/assets/asset_source.h"
#include "engine/storage/files.h"
#include "engine/storage/folders.h"
#include "engine/video/video_file.h"
#include "tests/support/drawing_test.h"

#include <fstream>

namespace engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// Two seconds. Its lower half is green, its upper half first red, and blue from 1 s.
const std::string kColours = "Tests/Videos/colours";

class Video : public DrawingTest
{
protected:
    Video() { mPlayer->url = kColours; }

    // Being prepared is also reached by a file that cannot be played, so it says nothing about
    // success. A failed ASSERT here leaves this helper but not the calling test.
    void PlayUntilPrepared()
    {
        mPlayer->Play();
        ASSERT_TRUE(RunUntil([&] { return mPlayer->IsPrepared(); }));
    }

    Pixel UpperHalf()
    {
        Look();
        return ColorAt({0, 150});
    }

    Ref<VideoPlayer> mPlayer =
        Scene::Build("Canvas [Canvas]\n  Video size=800,600 [VideoPlayer]")->Get<VideoPlayer>("Video");
    const std::string mFile = BuiltInAssets().DiskPath(kColours + ".webm").value();
};

TEST_F(Video, PlaysWithoutAGapFromBeingPreparedToItsEndAndCanBeReplayed)
{
    for (int round = 0; round < 2; ++round) {
        PlayUntilPrepared();
        // Read after preparation, so that the 2 s below measure playback alone. At 0.95 s the
        // upper half is still red; 0.3 s later, at 1.25 s, it is past the change to blue.
        const double start = Clock::RealTime();
        EXPECT_THAT(UpperHalf(), LooksLike(0xFF0000));
        EXPECT_THAT(ColorAt({0, -150}), LooksLike(0x00FF00));
        RunSeconds(0.95);
        EXPECT_THAT(UpperHalf(), LooksLike(0xFF0000));
        RunSeconds(0.3);
        EXPECT_THAT(UpperHalf(), LooksLike(0x0000FF));

        RunUntil([&] { return !mPlayer->IsPlaying(); });
        EXPECT_NEAR(Clock::RealTime() - start, 2, 0.001);
        EXPECT_TRUE(mPlayer->IsPrepared());
        EXPECT_THAT(TakeTrace(), ElementsAre("video play " + kColours, "video end"));
    }
    mPlayer->ReleaseTexture();
    EXPECT_THAT(UpperHalf(), LooksLike(0x000000));
}

TEST_F(Video, HidingStopsItAlsoWhileItIsBeingPrepared)
{
    PlayUntilPrepared();
    mPlayer->SetActive(false);
    EXPECT_THAT(TakeTrace(), ElementsAre(HasSubstr("play"), "video stop"));

    mPlayer->SetActive(true);
    mPlayer->Play();
    // Hidden in the same frame as Play, before anything is prepared. The five frames below would
    // reveal a preparation that lived on and started the video.
    mPlayer->SetActive(false);
    mPlayer->SetActive(true);
    RunFrames(5);
    EXPECT_FALSE(mPlayer->IsPlaying());
}

TEST_F(Video, ABadFileLogsOneLineAndEndsAtOnce)
{
    const std::string folder = DataFolder();
    WriteFile(folder + "/rubbish", std::string(5000, 'x'));
    WriteFile(folder + "/header", ReadFile(mFile).substr(0, 300));
    CopyFile(mFile, folder + "/good.webm");
    // A playlist for FFmpeg that names a file which does play, so the refusal is due to the list
    // itself and not to a missing entry.
    WriteFile(folder + "/list", "ffconcat version 1.0\nfile good.webm\n");
    for (const std::string& url : {folder + "/missing", folder + "/rubbish", "file://" + folder + "/header",
                                   folder + "/list", std::string("No/such")}) {
        mPlayer->url = url;
        PlayUntilPrepared();
        EXPECT_TRUE(mPlayer->HasFailed()) << url;
        EXPECT_FALSE(mPlayer->IsPlaying());
        Look();
        EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr(url + "\" cannot be played")));
    }
}

TEST_F(Video, OneThatIsCutOffOrDamagedLogsOneLineAndPlaysToItsEnd)
{
    const std::string bytes = ReadFile(mFile);
    const size_t middle = bytes.size() * 3 / 4;
    WriteFile(DataFolder() + "/cut", bytes.substr(0, middle));
    // Puts 1000 zeros over as many bytes, so the length and the place of all later bytes stay the
    // same.
    WriteFile(DataFolder() + "/holed", std::string(bytes).replace(middle, 1000, 1000, '\0'));
    for (const std::string& url : {DataFolder() + "/cut", DataFolder() + "/holed"}) {
        mPlayer->url = url;
        PlayUntilPrepared();
        EXPECT_TRUE(mPlayer->IsPlaying());
        Look();
        EXPECT_TRUE(RunUntil([&] { return !mPlayer->IsPlaying(); }));
        Look();
        EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr(url + "\" is cut off or damaged")));
    }
}

TEST_F(Video, OfAFileThatWasCutOffWhatIsThereIsPlayed)
{
    const std::string bytes = ReadFile(BuiltInAssets().DiskPath("Tests/Videos/apple.webm").value());
    WriteFile(DataFolder() + "/cut", bytes.substr(0, bytes.size() / 2));
    VideoFile cut(DataFolder() + "/cut", true);
    EXPECT_THAT(cut.Seconds(), testing::AllOf(testing::Gt(1), testing::Lt(7)));
    // Second 8 lies past the end of what is left, yet yields a picture. 0.01 still falls within
    // the first one, so nothing is new there.
    EXPECT_TRUE(cut.NewPictureAt(8));
    EXPECT_TRUE(cut.NewPictureAt(0));
    EXPECT_FALSE(cut.NewPictureAt(0.01));
}

TEST_F(Video, ItsSoundTrackIsAsLongAsItsPictures)
{
    const VideoFile file(mFile, true);
    ASSERT_TRUE(file.Sound());
    EXPECT_NEAR(file.Sound()->Length(), file.Seconds(), 0.05);
}

TEST_F(Video, ItsLibrariesAreLoadedOnlyWhenTheFirstOneIsPrepared)
{
    const auto areLoaded = [] {
        // Lists what is mapped into the whole process, so the first check also needs that nothing
        // run earlier in it has left the library loaded.
        std::ifstream maps("/proc/self/maps");
        return std::string(std::istreambuf_iterator<char>(maps), {}).find("libavcodec") != std::string::npos;
    };
    Look();
    EXPECT_FALSE(areLoaded());
    PlayUntilPrepared();
    EXPECT_TRUE(areLoaded());
}

TEST_F(Video, PausesAtAFrameAndGoesOnFromThere)
{
    PlayUntilPrepared();
    const int count = mPlayer->FrameCount();
    ASSERT_GT(count, 20);
    RunSeconds(1.5);
    mPlayer->Pause();
    // Longer than the whole clip, so a pause that did not hold would show. 1.5 s of 2 s is three
    // quarters: of 50 frames, number 37 or 38.
    RunSeconds(3);
    EXPECT_FALSE(mPlayer->IsPlaying());
    EXPECT_NEAR(mPlayer->CurrentFrame(), count * 0.75, 1);
    EXPECT_THAT(UpperHalf(), LooksLike(0x0000FF));

    mPlayer->Play();
    EXPECT_TRUE(RunUntil([&] { return !mPlayer->IsPlaying(); }, 0.6));
    EXPECT_EQ(mPlayer->CurrentFrame(), count - 1);

    mPlayer->Play();
    RunSeconds(1.5);
    mPlayer->Rewind();
    mPlayer->Pause();
    RunSeconds(3);
    EXPECT_EQ(mPlayer->CurrentFrame(), 0);
    EXPECT_THAT(UpperHalf(), LooksLike(0xFF0000));
}

} // namespace
} // namespace engine
