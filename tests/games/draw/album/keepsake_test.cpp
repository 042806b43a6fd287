/*
 * Checks that a keepsake's puppet loses a printed face where the child's drawing already has one.
 * The test paints two sheets side by side in one picture, saves it as a PNG and dresses the puppet
 * with that file.
 */
#include "games/draw/album/keepsake.h"

#include "engine/storage/files.h"
#include "engine/storage/folders.h"
#include "tests/support/engine_test.h"
#include "tests/support/recording_host.h"

namespace Zelto::Draw {
namespace {

struct KeepsakeTest : EngineTest
{
    RecordingHost host;
};

TEST_F(KeepsakeTest, ADrawingHasTheStorysFaceUnlessTheChildHasDrawnOne)
{
    // Two sheets, each with a dark frame; on the second one are eyes and a mouth.
    Bitmap drawings(256, 128);
    const auto fill = [&](int left, int top, int width, int height, Pixel colour) {
        for (int row = top; row < top + height; ++row)
            for (int x = left; x < left + width; ++x)
                drawings(x, row) = colour;
    };
    constexpr Pixel kInk{50, 30, 60, 255}, kPaper{255, 247, 232, 255};
    // Ink from 10 to 118 with paper from 14 to 114 on top leaves a frame 4 pixels wide, so a frame
    // alone must not pass for a face.
    for (const int left : {0, 128}) {
        fill(left + 10, 10, 108, 108, kInk);
        fill(left + 14, 14, 100, 100, kPaper);
    }
    fill(160, 40, 8, 8, kInk), fill(200, 40, 8, 8, kInk), fill(164, 80, 44, 6, kInk);
    const std::string file = DataFolder() + "/drawings.png";
    WriteFile(file, EncodePng(drawings));

    const auto pair = Scene::Build("Pair [Puppet figure=Tests/Puppets/pair]")->Get<Puppet>();
    DressKeepsake(pair, file);
    const auto face = [&](const char* name) { return pair->Pose()[pair->PartNamed(name)].transform; };
    // A determinant of 0 means that the part is scaled to nothing and cannot be seen.
    ASSERT_TRUE(RunUntil([&] { return face("face2").Determinant() == 0; }, 5))
        << "The child's own face has a second one";
    EXPECT_GT(face("face1").Determinant(), 0);
}

} // namespace
} // namespace Zelto::Draw
