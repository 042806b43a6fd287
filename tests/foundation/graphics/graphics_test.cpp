/*
 * Checks the texture helpers on small pictures, the triangulator by the area it covers, and the
 * two drawers by the colours that end up on screen. The triangulator returns indices into the
 * given points, three to a triangle. The drawer tests build a scene from text, render it with Look
 * and probe single positions, with the origin in the middle and y pointing up.
 */
#include "foundation/graphics/polygon_drawer.h"
#include "foundation/graphics/texture_utils.h"
#include "foundation/graphics/triangulator.h"
#include "tests/support/drawing_test.h"
#include "tests/support/recording_host.h"

namespace Zelto {
namespace {

using testing::ElementsAre;
using Varnoki::Triangulator;

TEST(TextureUtilities, SubCutsAroundTheCentre)
{
    Texture source(16, 8);
    source.SetPixel(8, 1, {1, 0, 0});
    // The arguments are width, height and centre. With whole-number halves the cut starts at 10 -
    // 5 / 2 = 8 and 2 - 3 / 2 = 1, which is the red pixel.
    EXPECT_EQ(TextureUtils::Sub(source, 5, 3, 10, 2)->GetPixel(0, 0), (Color{1, 0, 0}));
    EXPECT_EQ(TextureUtils::Sub(source, {{8, 1}, {13.9f, 4}})->GetPixel(0, 0), (Color{1, 0, 0}));
    // Around x = 14 the cut would run from 12 to 17, beyond the width of 16.
    EXPECT_THROW(TextureUtils::Sub(source, 5, 3, 14, 2), Failure);
}

TEST(TextureUtilities, MergeTakesEveryPixelThatIsNotWhollyTransparent)
{
    // An alpha of 3 is enough for the upper pixel to replace the lower one unblended; an alpha of
    // 0 lets the lower one stand.
    const Pixel below{1, 2, 3, 255}, faint{9, 9, 9, 3};
    Texture first(Bitmap(2, 1, below)), second(Bitmap(2, 1, {9, 9, 9, 0})), taller(2, 2);
    second.EditPixels()(1, 0) = faint;
    EXPECT_THAT(TextureUtils::Merge(first, second)->Pixels().pixels, ElementsAre(below, faint));

    RecordingHost host;
    EXPECT_EQ(TextureUtils::Merge(first, taller), nullptr);
    EXPECT_THAT(host.errors, ElementsAre("Unable to merge two textures with different size."));
}

TEST(TextureUtilities, SelectSpriteComparesExactly)
{
    const SpriteSheet sheet = LoadSheet("Tests/Pictures/letters");
    EXPECT_EQ(TextureUtils::SelectSprite(sheet, "a"), sheet.at(1));
    EXPECT_EQ(TextureUtils::SelectSprite(sheet, "b"), nullptr);
}

TEST(Triangulating, CoversAPolygonWithClockwiseTriangles)
{
    // The same square comes in both windings. The third shape is a U, a 3 by 3 square less a notch
    // of 1 by 2, which leaves 7. Points on one line and an empty list give no triangles.
    const std::pair<std::vector<Vec2>, float> polygonsAndAreas[] = {
        {{{0, 0}, {2, 0}, {2, 2}, {0, 2}}, 4},
        {{{0, 2}, {2, 2}, {2, 0}, {0, 0}}, 4},
        {{{0, 0}, {3, 0}, {3, 3}, {2, 3}, {2, 1}, {1, 1}, {1, 3}, {0, 3}}, 7},
        {{{0, 0}, {1, 1}, {2, 2}}, 0},
        {{}, 0},
    };
    for (const auto& [points, area] : polygonsAndAreas) {
        const std::vector<int> corners = Triangulator(points).Triangulate();
        // A polygon of n points takes n - 2 triangles, so the U with its 8 points gives 6
        // triangles and 18 indices.
        EXPECT_EQ(corners.size(), area > 0 ? 3 * (points.size() - 2) : 0);
        float covered = 0;
        for (size_t at = 0; at < corners.size(); at += 3) {
            const Vec2 a = points[corners[at]], b = points[corners[at + 1]], c = points[corners[at + 2]];
            // Half the determinant is the signed area, positive for clockwise corners. For the
            // square's corners 3, 2, 1 it is (2 * 0 + 2 * 2) / 2 = 2.
            const float clockwise = Affine{c - a, b - a}.Determinant() / 2;
            EXPECT_GT(clockwise, 0);
            covered += clockwise;
        }
        EXPECT_FLOAT_EQ(covered, area);
    }
    EXPECT_THAT(Triangulator(polygonsAndAreas[0].first).Triangulate(), ElementsAre(3, 2, 1, 1, 0, 3));
}

using Drawers = DrawingTest;

TEST_F(Drawers, PolygonsShowTheirPartsOfThePageAndAddUpUntilTheyAreCleared)
{
    const Ref<Object> camera = Scene::Build(R"(
Canvas [Canvas] [Camera]
  Page scale=1000 [MeshGraphic texture=Tests/Pictures/quarters] [Varnoki.PolygonDrawer]
)");
    const auto drawer = camera->Get<Varnoki::PolygonDrawer>("Page");
    // Points run from 0 to 1 across the page. This is the upper right half, and the next call adds
    // the lower left one without removing it.
    drawer->Draw({{0, 1}, {1, 1}, {1, 0}});
    drawer->Draw({{0, 0}, {1, 0}, {0, 1}});
    Look();
    EXPECT_THAT(ColorAt({-490, 490}), LooksLike(0xFF0000));
    EXPECT_THAT(ColorAt({400, 490}), LooksLike(0x00FF00));
    EXPECT_THAT(ColorAt({400, -400}), testing::Not(LooksLike(0)));

    drawer->Clear();
    // The cleared picture is looked at after another frame. The upper left corner is still red
    // then, while the lower right is black.
    RunFrame();
    Look();
    EXPECT_THAT(ColorAt({-490, 490}), LooksLike(0xFF0000));
    EXPECT_THAT(ColorAt({400, -400}), LooksLike(0));
}

TEST_F(Drawers, PointsAreMarkedWithSquares)
{
    Scene::Build("Canvas [Canvas] [Zelto.GraphicDrawer lineWidth=20 points=0,0,100,0 color=#00FF00]");
    Look();
    // The position is 16 units right of and below the second point, so the square reaches further
    // than half the line width of 20. Nothing is drawn between the points.
    EXPECT_THAT(ColorAt({116, -16}), LooksLike(0x00FF00));
    EXPECT_THAT(ColorAt({50, 0}), LooksLike(0));
}

} // namespace
} // namespace Zelto
