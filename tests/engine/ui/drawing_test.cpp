/*
 * Builds small scenes, draws them and compares the colors at chosen points. Most cases stand in
 * one table of scene texts, which a single test goes through; each entry pins the edges of a shape
 * with points just inside and just outside. The other tests cover missing and failing graphics,
 * the measuring of text, and how notch, viewport and camera move the picture.
 */
#include "tests/support/drawing_test.h"

#include "engine/input/hit_test.h"
#include "engine/ui/image.h"
#include "engine/ui/mesh_graphic.h"
#include "engine/ui/text.h"

namespace engine {
namespace {

constexpr unsigned kBlack = 0, kRed = 0xFF0000, kGreen = 0x00FF00, kBlue = 0x0000FF, kWhite = 0xFFFFFF;

struct Sight
{
    std::string what;
    std::string objects; ///< Under a canvas. QUARTERS is red, green above blue, white; HOLE has a round hole.
    // Points are in canvas units from the middle, with y upwards, and colors are 0xRRGGBB. The
    // quarters are 200 wide by nature, so 90 is inside and 110 shows the black behind.
    std::vector<std::pair<Vec2, unsigned>> colors;
};

// Sliced: the left 150 of the picture keep their width from -300 on, so its middle, 100 further,
// lies at -200, between the points -210 and -190. Filled round: .375 of a turn is 135 degrees
// clockwise from the top; (80, -60) lies at about 127 and is filled, (60, -80) at about 143 and is
// not. Narrow camera: at 5 degrees and a distance of 300 about 26 units are seen, so a speck of 4
// fills about 153 of 1000 and ends near 76, between 68 and 86.
const Sight kSights[] = {
    {"native size, upright", "A [Image QUARTERS]", {{{-90, 90}, kRed}, {{90, -90}, kWhite}, {{110, -90}, kBlack}}},
    {"mirrored", "A turn=0,180,0 [Image QUARTERS]", {{{90, 90}, kRed}}},
    {"tinted", "A [Image QUARTERS color=#FF000080]", {{{50, -50}, 0x800000}, {{50, 50}, kBlack}}},
    {"of a sheet", "A [Image sprite=\"Tests/Pictures/letters?index=2\"]", {{{26, 16}, kBlue}, {{-26, -16}, kBlue}}},
    {"rounded", "A size=400,400 [Image radius=200]", {{{190, 0}, kWhite}, {{160, 160}, kBlack}}},
    {"sliced", "A size=600,600 [Image QUARTERS border=150,0,0,0]", {{{-210, 90}, kRed}, {{-190, 90}, kGreen}}},
    {"inside", "A size=600,200 [Image QUARTERS fit=Inside]", {{{90, 90}, kGreen}, {{110, 90}, kBlack}}},
    {"cover", "A size=600,200 [Image HOLE fit=Cover]", {{{0, 95}, kBlack}, {{250, 0}, kWhite}, {{250, 110}, kBlack}}},
    {"tiled",
     "A size=500,100 [Image QUARTERS fit=Tile]",
     {{{-25, 25}, kRed}, {{75, 25}, kRed}, {{240, 25}, kGreen}, {{-240, 25}, kRed}, {{260, 25}, kBlack}}},
    {"a strip",
     "A at=1000,0 size=50,100 [Image QUARTERS fit=Strip]\nB at=2000,-200 size=50,100 [Image color=#FF0000 fit=Strip]",
     {{{-725, 25}, kRed}, {{725, 25}, kGreen}, {{725, 75}, kBlack}, {{-740, -200}, kRed}, {{740, -300}, kBlack}}},
    {"endless",
     "A at=100,0 [Image QUARTERS fit=Endless]",
     {{{50, 50}, kRed}, {{-150, 50}, kGreen}, {{650, 50}, kGreen}, {{50, 1300}, kRed}, {{-50, -1300}, kBlue}}},
    {"endless without a picture", "A scale=.5 [Image color=#FF0000 fit=Endless]", {{{740, -1300}, kRed}}},
    {"filled straight", "A [Image QUARTERS fillAmount=.25 fill=FromTop]", {{{50, 60}, kGreen}, {{50, 40}, kBlack}}},
    {"filled and rounded",
     "A size=800,200 [Image radius=100 fillAmount=.5]",
     {{{-20, 90}, kWhite}, {{20, 0}, kBlack}, {{-390, 90}, kBlack}}},
    {"filled round",
     "A [Image QUARTERS fillAmount=.375 fill=Clockwise]",
     {{{95, 95}, kGreen}, {{80, -60}, kWhite}, {{60, -80}, kBlack}, {{-20, 80}, kBlack}}},
    {"closing hole",
     "A size=800,800 [Image mask=Tests/Pictures/hole,4,4,-1.5,-1.5]",
     {{{60, 0}, kBlack}, {{100, 0}, kWhite}, {{200, 200}, kWhite}}},
    {"raw", "A size=400,400 [RawImage texture=Tests/Pictures/quarters]\nB fill [RawImage]", {{{-190, 190}, kRed}}},
    {"line",
     "A [PolyLine points=0,0,200,0,200,200 width=40]",
     {{{100, 15}, kWhite}, {{200, 210}, kWhite}, {{100, 25}, kBlack}}},
    {"later above earlier, hidden not at all",
     "A size=400,400 [Image color=#FF0000]\n  B size=100,100 [Image color=#00FF00]\n"
     "C at=50,0 size=100,100 [Image color=#0000FF]\nD hidden fill [Image]",
     {{{-100, 0}, kRed}, {{-25, 0}, kGreen}, {{25, 0}, kBlue}}},
    {"own order",
     "A fill [Canvas hasOwnOrder sortingOrder=1] [Image color=#FF000080]\nB fill [Image color=#0000FF]",
     {{{0, 0}, 0x80007F}}},
    {"nested rectangles",
     "A size=400,400 [RectMask]\n  B at=200,0 size=400,800 [RectMask]\n    C size=2000,2000 [Image]\n"
     "D at=-500,0 [Image QUARTERS]",
     {{{100, 0}, kWhite}, {{-10, 0}, kBlack}, {{210, 0}, kBlack}, {{100, 210}, kBlack}, {{-550, 50}, kRed}}},
    {"turned rectangle",
     "A size=400,400 turn=45 [RectMask]\n  B size=2000,2000 [Image]",
     {{{260, 0}, kWhite}, {{180, 180}, kBlack}}},
    {"nested shapes",
     "A size=400,400 [Image radius=200 color=#FF0000] [Mask]\n  B [Image HOLE] [Mask showsGraphic=false]\n"
     "    C size=2000,70 [Image color=#00FF00]",
     {{{0, 0}, kRed}, {{90, 0}, kGreen}, {{0, 90}, kRed}, {{150, 0}, kRed}, {{180, 180}, kBlack}}},
    {"faded as a group, through a mask and an own order",
     "A size=400,400 [CanvasGroup alpha=.5] [Image color=#FF0000]\n"
     "  B at=400,0 size=200,200 [Image] [Mask showsGraphic=false]\n    C fill [Image color=#00FF00]\n"
     "  D at=-400,0 size=200,200 [Canvas hasOwnOrder] [Image color=#0000FF]\nE at=0,400 size=99,99 [Image]",
     {{{0, 0}, 0x800000}, {{400, 0}, 0x008000}, {{-400, 0}, 0x000080}, {{0, 400}, kWhite}}},
    {"a camera's sheet, and not backstage",
     "A at=0,600 [Backstage]\n  Sheet [Image QUARTERS] [Camera]\nB size=800,400 [CameraView camera=../A/Sheet]",
     {{{-380, 180}, kRed}, {{380, -180}, kWhite}, {{420, -180}, kBlack}, {{50, 650}, kBlack}}},
    {"slanting away from a camera",
     "A [Backstage]\n  Sheet turn=90,0,180 [Image QUARTERS]\n"
     "  Eye at=0,200,200 turn=135,0,180 [Camera sheet=../Sheet fieldOfView=90]\n"
     "B size=1000,1000 [CameraView camera=../A/Eye]",
     {{{-120, 85}, kRed}, {{120, 85}, kGreen}, {{200, 85}, kBlack}, {{200, -150}, kWhite}, {{-200, -150}, kBlue}}},
    {"sharp through a narrow camera",
     "A [Backstage]\n  Sheet size=2000,2000\n    Speck at=500,0 size=4,4 [Image color=#00FF00]\n"
     "  Eye at=500,0,-300 [Camera sheet=../Sheet fieldOfView=5]\nB size=1000,1000 [CameraView camera=../A/Eye]",
     {{{68, 68}, kGreen}, {{-68, -68}, kGreen}, {{86, 0}, kBlack}}},
    {"text of two sizes, where the unseen takes its room",
     "A size=1000,1000 [Text text=\"<size=400><color=#00FF0000>■</color>■</size>■\" fontSize=100 align=TopLeft]",
     {{{-300, 250}, kBlack}, {{100, 350}, kWhite}, {{350, 140}, kWhite}, {{350, 250}, kBlack}}},
    {"text",
     "A size=1000,1000 [Text text=\"■<color=#00FF00>■</color>\" fontSize=200 align=TopLeft color=#FF0000]",
     {{{-400, 375}, kRed}, {{-200, 375}, kGreen}, {{0, 375}, kBlack}}},
};

// The search goes on behind what was put in, so a replacement may contain the word itself, as a
// line break with blanks does below. The word must not be empty, or it would be found without end.
std::string Replaced(std::string text, std::string_view word, std::string_view by)
{
    for (size_t at = 0; (at = text.find(word, at)) != text.npos; at += by.size())
        text.replace(at, word.size(), by);
    return text;
}

class Graphics : public DrawingTest
{
protected:
    static Ref<Object> UnderCanvas(std::string objects)
    {
        objects = Replaced(objects, "QUARTERS", "sprite=Tests/Pictures/quarters");
        objects = Replaced(objects, "HOLE", "sprite=Tests/Pictures/hole");
        // Each line break gets two blanks behind it, which puts all objects one level below the
        // canvas: "A\n  B" becomes "Canvas [Canvas]\n  A\n    B".
        return Scene::Build(Replaced("Canvas [Canvas]\n" + objects, "\n", "\n  "));
    }
};

TEST_F(Graphics, LookAsTheyAreLaidOut)
{
    for (const Sight& sight : kSights) {
        const Ref<Object> canvas = UnderCanvas(sight.objects);
        Look();
        // Half transparent colors are mixed with what is below: red with alpha 0x80 over blue
        // gives 0x80007F. Nested rectangles show only what they share: one from -200 to 200 and
        // one from 0 to 400 leave 0 to 200, so -10 and 210 stay black.
        for (const auto& [point, rgb] : sight.colors)
            EXPECT_THAT(ColorAt(point), LooksLike(rgb)) << sight.what << " at " << point.x << "," << point.y;
        // The next sight must begin with an empty scene.
        canvas->Destroy();
    }
}

TEST_F(Graphics, AMissingPictureIsNamedOnceAndSeen)
{
    UnderCanvas("A size=400,400 [Image sprite=Tests/Pictures/none]");
    Look();
    // What is drawn in place of the picture must not be one even color, or it could pass for a
    // plain area.
    EXPECT_NE(ColorAt({-50, 50}), ColorAt({50, 50}));
    EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("Tests/Pictures/none")));
}

TEST_F(Graphics, OneThatFailsIsLoggedOnceAndTheRestIsDrawn)
{
    const Ref<Object> canvas = UnderCanvas("A size=9,9 [RectMask]\n  Bad [MeshGraphic]\nB [Image QUARTERS]");
    // The triangle names three corners that the mesh does not have, so drawing it fails inside an
    // open mask. B comes later and lies mostly outside that mask, so it is only seen if the mask
    // is closed in spite of the failure.
    canvas->Get<MeshGraphic>("A/Bad")->SetMesh({.triangles = {0, 1, 2}});
    Look();
    // The second drawing fails in the same way but may not log a second error.
    Look();
    EXPECT_THAT(ColorAt({-50, 50}), LooksLike(kRed));
    EXPECT_EQ(TakeErrors().size(), 1);
}

TEST_F(Graphics, TextKnowsItsSizeAtOnceAlsoWhenHidden)
{
    // Nothing is drawn in this test, so the sizes must be worked out when they are asked for.
    const Ref<Text> label = UnderCanvas("A hidden size=300,10 [Text text=一 fontSize=100]")->Get<Text>("A");
    const float oneLine = label->PreferredHeight();
    label->text = "一二三四五";
    // The preferred width is that of one unbroken line, 5 x 100. The height goes by the width the
    // object has: 300 holds three characters, so five need two lines. Once the object is 500 wide,
    // one line is enough.
    EXPECT_FLOAT_EQ(label->PreferredWidth(), 500);
    EXPECT_FLOAT_EQ(label->PreferredHeight(), 2 * oneLine);
    label->object().SetSize({label->PreferredWidth(), 10});
    EXPECT_FLOAT_EQ(label->PreferredHeight(), oneLine);
}

TEST_F(Graphics, TextLooksTheSameAfterItsGlyphsWereCrowdedOut)
{
    const Ref<Text> label = UnderCanvas("A [Text text=一 fontSize=600]")->Get<Text>("A");
    const Bitmap first = Look();
    // These 24 other large characters are meant to take the room of the first one, which then has
    // to be made again and must give the same pixels.
    label->text = "天地玄黄宇宙洪荒日月盈昃辰宿列张寒来暑往秋收冬藏";
    Look();
    label->text = "一";
    EXPECT_TRUE(Look().pixels == first.pixels);
}

TEST_F(Graphics, BelowANotchTheCanvasBeginsLowerAndSceneryReachesOverIt)
{
    SetScreen({300, 600});
    SetNotch(60);
    const Ref<Object> canvas = Scene::Build(R"(Canvas [Canvas]
  Sky fill [Image color=#82C5E8]
  Sun anchor=top at=0,-100 size=200,200 [Image color=#FFC23D])");
    // The canvas has only 540 of the 600 rows but keeps its height in units.
    EXPECT_NEAR(canvas->Size().y, kCanvasHeight, 0.01);
    const Bitmap& picture = Look();
    const auto colorOfRow = [&](int fromTop) { return picture(picture.width / 2, fromTop); };
    // Rows 1 and 58 lie in the notch, where the sky still reaches. The sun touches the upper edge
    // of the canvas, so it begins just below row 60.
    EXPECT_THAT(colorOfRow(1), LooksLike(0x82C5E8));
    EXPECT_THAT(colorOfRow(58), LooksLike(0x82C5E8));
    EXPECT_THAT(colorOfRow(62), LooksLike(0xFFC23D));
    // The sun's middle is 100 units below the canvas's upper edge, which are 20 pixels here.
    // Screen y counts from below: 600 - 60 - 20 = 520.
    EXPECT_NEAR(WorldToScreen(canvas->Get("Sun")->WorldPosition().xy()).y, 600 - 60 - 20, 1);

    // So much higher a picture may turn: it stays where it is.
    const Ref<Object> rays = UnderCanvas("A size=6000,6000 [Image QUARTERS]");
    // The middle of the part below the notch is row 60 + 270 = 330. The picture must turn from red
    // to blue there, not at row 300.
    const int middle = 60 + (600 - 60) / 2;
    EXPECT_THAT(Look()(100, middle - 4), LooksLike(kRed));
    EXPECT_THAT(Look()(100, middle + 4), LooksLike(kBlue));
    rays->Destroy();

    SetScreen({600, 300}); // Now it is at a side.
    // With the notch at a side nothing is kept free above, and the sun reaches the first rows.
    EXPECT_THAT(Look()(300, 1), LooksLike(0xFFC23D));
}

TEST_F(Graphics, TheViewportShiftsThePictureAndTheCameraOnlyTheWorld)
{
    const Ref<Object> square = UnderCanvas("A [Image QUARTERS]")->Get("A");
    const Bitmap before = Look();
    SetScreenCameraPosition({3, -2});
    // The canvas moves along with the camera. So the world position changes, while the picture and
    // what a touch in the middle of the screen hits stay the same.
    EXPECT_EQ(square->WorldPosition(), Vec3(3, -2));
    EXPECT_EQ(ObjectTouchedAt(ScreenToWorld(Vec2{750, 1334} / 2)), square);
    EXPECT_TRUE(Look().pixels == before.pixels);

    // The camera goes back first, so that only the viewport acts on the next picture.
    SetScreenCameraPosition({});
    SetViewportOffset({0, 0.25});
    Look();
    // An offset of 0.25 lifts the picture by a quarter of the canvas height.
    EXPECT_THAT(ColorAt({-50, kCanvasHeight / 4 + 50}), LooksLike(kRed));

    // Offset and camera are both away from zero now, so the checks below show that loading a scene
    // resets them.
    SetScreenCameraPosition({1, 1});
    Scene::Load("Tests/Puppets/dolls");
    RunFrame();
    EXPECT_EQ(ViewportOffset(), Vec2{});
    EXPECT_EQ(ScreenCameraPosition(), Vec2{});
}

} // namespace
} // namespace engine
