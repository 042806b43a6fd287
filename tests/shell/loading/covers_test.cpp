/*
 * Checks the two covers that hide a change of scene: the curtain that slides shut and open, and
 * the transfer scene whose puppet plays while the target is loaded. The curtain tests measure how
 * much of the black background shows and keep the callbacks in a story. The transfer tests put the
 * target into shared navigation data, load the transfer scene and follow the cover until it lets
 * the target in. In both, a callback or a message decides when the cover may go.
 */
#include "engine/device/screen.h"
#include "engine/input/finger.h"
#include "foundation/navigation/game_tmp_data_manager.h"
#include "games/frame/drawing/draw_events.h"
#include "shell/loading/scene_transfer.h"
#include "shell/loading/scene_transfer_util.h"
#include "tests/support/drawing_test.h"
#include "tests/support/recording_host.h"

#include <fstream>
#include <sstream>

namespace Zelto {
namespace {

/// The app's own curtain, without the app object that stands before it in the boot scene.
class CurtainTest : public DrawingTest
{
protected:
    CurtainTest()
    {
        const std::string boot = (std::ostringstream() << std::ifstream("assets/Scenes/Boot.scene").rdbuf()).str();
        // Takes everything from the line that begins with SceneTransfer to the end of the scene.
        // If there is no such line, find gives npos and substr throws, so the fixture fails at
        // once.
        Scene::Build(boot.substr(boot.find("\nSceneTransfer ")));
        curtain = SceneTransfer::instance;
        curtain->SetActive(false);
    }

    void Close(std::string word = "closed ")
    {
        curtain->SetActive(true);
        curtain->Show({this, [this, word] { story += word; }});
    }
    void Open()
    {
        curtain->SetActive(true);
        curtain->Hide({this, [this] { story += "open "; }});
    }
    // Taking the trace also empties it, so each call counts the sounds since the one before.
    long TakeSounds() { return std::ranges::count(TakeTrace(), "sound major App/Audios/Effect/Au#_HL_59_1"); }
    /// The part of the screen, 0 to 1, where the black background shows.
    double Uncovered()
    {
        const auto& pixels = Look().pixels;
        // A pixel counts as background when its three channels add up to less than 40, which
        // allows for slight shading.
        return double(std::ranges::count_if(pixels, [](Pixel pixel) { return pixel.r + pixel.g + pixel.b < 40; })) /
               pixels.size();
    }

    RecordingHost host;
    Ref<SceneTransfer> curtain;
    std::string story;
};

TEST_F(CurtainTest, CoversScreensOfEveryShapeAndLeavesThemWhole)
{
    for (const ScreenSize size : {ScreenSize{108, 240}, {160, 256}, {256, 160}, {240, 108}}) {
        SCOPED_TRACE(fmt::format("{}x{}", size.width, size.height));
        SetScreen(size);
        RunFrames(1);
        story.clear();
        Close();
        EXPECT_EQ(Uncovered(), 1);
        // A slide takes between 0.78 and 0.85 seconds, and the callback must not come before its
        // end.
        RunSeconds(0.78);
        EXPECT_EQ(story, "");
        RunSeconds(0.07);
        EXPECT_EQ(story, "closed ");
        EXPECT_EQ(Uncovered(), 0);

        Open();
        RunSeconds(0.78);
        EXPECT_EQ(story, "closed ");
        // The screen is already clear a little before the callback comes.
        EXPECT_EQ(Uncovered(), 1);
        RunSeconds(0.07);
        EXPECT_EQ(story, "closed open ");
        EXPECT_FALSE(curtain->IsActive());
        // One sound for closing and one for opening.
        EXPECT_EQ(TakeSounds(), 2);
    }
}

TEST_F(CurtainTest, AnswersAtOnceAndInSilenceWhenThereIsNothingToMove)
{
    Open();
    EXPECT_FALSE(curtain->IsActive());
    Close("first ");
    // The curtain is already closing, so this request is answered at once, while the first one
    // still waits for the slide to end. That is why second stands before first in the story.
    Close("second ");
    EXPECT_EQ(story, "open second ");
    RunSeconds(1);
    Close("third ");
    EXPECT_EQ(story, "open second first third ");
    // Of the four requests only the first closing moved the curtain, so there is a single sound.
    EXPECT_EQ(TakeSounds(), 1);
}

TEST_F(CurtainTest, AfterASlideThatWasCutTheNextOneStartsAfresh)
{
    Close("never ");
    RunSeconds(0.3);
    // Opening in the middle of a closing ends it there: the curtain is inactive at once, and the
    // callback of the cut slide is dropped.
    Open();
    EXPECT_FALSE(curtain->IsActive());

    Close();
    RunSeconds(0.1);
    // The right part stands at its outer place again, not where the cut slide left it.
    EXPECT_EQ(curtain->right->LocalPosition().x, curtain->Get("RightOut")->LocalPosition().x);
    RunSeconds(0.8);
    EXPECT_EQ(story, "open closed ");
    EXPECT_EQ(Uncovered(), 0);
}

TEST_F(CurtainTest, OpensAgainWhenTheSceneThatItWaitsForIsMissing)
{
    Close();
    RunSeconds(1);
    // The load fails and no new scene will ask for the curtain to open, so it has to open by
    // itself or the screen would stay covered.
    Scene::Load("NoSuchScene");
    RunSeconds(1);
    EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("NoSuchScene")));
    EXPECT_EQ(Uncovered(), 1);
    EXPECT_FALSE(curtain->IsActive());
}

class TransferCoverTest : public EngineTest
{
protected:
    static Ref<SceneTransferUtil> Transfer(const char* target, const char* type = "")
    {
        // Both values have to be set before the load, because the transfer scene reads them when
        // it starts.
        GameTmpDataManager::instance.mTransferSceneName = target;
        GameTmpDataManager::instance.mCurTransferType = type;
        Scene::Load("SceneTransfer");
        RunFrames(1);
        return Scene::First<SceneTransferUtil>();
    }

    static constexpr char kPlainScene[] = "Tests/Scenes/Kit";
    RecordingHost host;
};

TEST_F(TransferCoverTest, LetsTheTargetInWhenTheClosingForTheScreensShapeHasEnded)
{
    // Only a screen wider than it is high gets zc4; a square one still counts as upright.
    const std::pair<ScreenSize, const char*> cases[] = {{{100, 200}, "zc3"}, {{200, 200}, "zc3"}, {{201, 200}, "zc4"}};
    for (const auto& [size, closing] : cases) {
        SetScreen(size);
        const auto cover = Transfer(kPlainScene);
        const auto skele = cover->Get<Puppet>("Skele");
        EXPECT_EQ(skele->Current(), closing);
        Draw::EventManager::SendMessage(InternalEvt::CMD_INITIAL_FINISH); // Not meant for this cover.
        RunSeconds(skele->Length(closing) - 0.1);
        EXPECT_TRUE(cover);
        // From 0.1 seconds before the end of the clip to 0.1 after it, which is when the target
        // has to take over.
        RunSeconds(0.2);
        EXPECT_EQ(Scene::Name(), kPlainScene);
        EXPECT_FALSE(cover);
    }

    // This type skips the closing clip: the target is open within a few frames.
    Transfer(kPlainScene, "LoadSceneNoLeave");
    RunFrames(2);
    EXPECT_EQ(Scene::Name(), kPlainScene);
}

TEST_F(TransferCoverTest, ArrivesAndHoversWhileItsTargetIsNotReady)
{
    const auto cover = Transfer("");
    const auto skele = cover->Get<Puppet>("Skele");
    EXPECT_EQ(skele->Current(), "zc1");
    // The arrival clip is over and the hovering one has taken its place, where it stays for as
    // long as the target is not ready.
    RunSeconds(skele->Length("zc1") + 0.1);
    EXPECT_EQ(skele->Current(), "zc2");
    RunSeconds(10);
    EXPECT_TRUE(cover);
}

TEST_F(TransferCoverTest, OutlivesItsSceneUntilADrawingLevelIsReady)
{
    const auto cover = Transfer("Food_Pancake");
    Scene::Load(kPlainScene); // In place of a level that takes its time.
    RunSeconds(0.5);
    ASSERT_EQ(Scene::Name(), kPlainScene);
    ASSERT_TRUE(cover);
    // The cover has survived the change of scene and still keeps every tap from what lies below
    // it.
    EXPECT_THAT(Finger::Tappables(), testing::IsEmpty());

    // Takes effect within the call: no frame runs before the cover is gone and taps work again.
    Draw::EventManager::SendMessage(InternalEvt::CMD_INITIAL_FINISH);
    EXPECT_FALSE(cover);
    EXPECT_THAT(Finger::Tappables(), testing::Not(testing::IsEmpty()));
}

} // namespace
} // namespace Zelto
