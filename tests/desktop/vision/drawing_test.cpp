/*
 * Tests the drawing services of the vision library through their C functions, from the photograph
 * of a page to stickers, recoloured pictures, atlas skins and scores. The fixture sets the drawing
 * area and the book page that is expected; a test then draws on the table and asks for a service.
 * Results come back as short texts, from Ask for one service or from Run for calls made directly,
 * and the pictures that go with them are gathered in sPictures. Later steps often feed such a
 * picture back in as a file.
 */
#include <fstream>

#include "desktop/table/ink.h"
#include "tests/desktop/vision/vision_test.h"
#include "tests/support/temporary_folders.h"

namespace desk {
namespace {

using namespace Zelto::Native;
using testing::ElementsAre;

// Whole pixels with alpha on top, unlike the colours that the table takes, so they are masked with
// 0xFFFFFF before they are used for drawing.
constexpr uint32_t kClear = 0, kPaper = 0xFF000000 | kCream, kLine = 0xFF000000 | kInk, kRed = 0xFFDB5547,
                   kBlue = 0xFF82C5E8, kCloth = 0xFF112233;

class VisionDrawing : public VisionTest
{
protected:
    VisionDrawing()
    {
        // Four corners as x and y pairs, in fractions of the page. The length counts numbers, not
        // points, so it is 8 for this one area.
        const double area[] = {0.18, 0.36, 0.82, 0.36, 0.82, 0.84, 0.18, 0.84};
        const int32_t length = 8;
        zeltoopt_paint_service_set_offline_data(area, &length, 1);
        zeltoopt_set_book_info_1("tale", "3", SERVICE_PAINT | SERVICE_LINE | SERVICE_COLOR);
    }

    /// A flag twice as wide as high, in three parts: red, left blank, blue.
    void DrawFlag()
    {
        OpenPage();
        // The last point repeats the first, which closes the outline. A page is higher than it is
        // wide, so 0.6 by 0.21 comes to about two to one.
        table.Draw(Polygon{{0.2f, 0.5f}, {0.8f, 0.5f}, {0.8f, 0.71f}, {0.2f, 0.71f}, {0.2f, 0.5f}}, {});
        for (const float x : {0.4f, 0.6f})
            table.Draw(Polygon{{x, 0.5f}, {x, 0.71f}}, {});
        table.Fill({0.3f, 0.6f}, kRed & 0xFFFFFF);
        table.Fill({0.7f, 0.6f}, kBlue & 0xFFFFFF);
    }

    // The services take file names, so pictures have to be on disk. The stream closes at the end
    // of its statement, before the path is handed out.
    std::string Saved(const std::string& name, const Picture& picture) const
    {
        const std::string path = mFolders.Root() + "/" + name;
        std::ofstream(path, std::ios::binary) << picture.Png();
        return path;
    }

    static Picture Cloth()
    {
        // Twice as wide as high and in a colour that no drawing here uses, so untouched cloth can
        // be told by its pixels.
        Picture picture(400, 200);
        std::ranges::fill(picture.pixels, kCloth);
        return picture;
    }

    static uint32_t At(const Picture& picture, float x, float y)
    {
        return picture(int(x * picture.Size().x), int(y * picture.Size().y));
    }

    TemporaryFolders mFolders;
};

TEST_F(VisionDrawing, APhotoSaysWhatIsWrongWithThePage)
{
    // Three states of the table, told apart by the last number: no page is open, page 4 lies there
    // instead of 3, and the right page has no drawing.
    EXPECT_EQ(Ask(SERVICE_PAINT), "failure 6 4097");
    OpenPage("4");
    EXPECT_EQ(Ask(SERVICE_PAINT), "failure 6 4098");
    OpenPage();
    EXPECT_EQ(Ask(SERVICE_PAINT), "failure 6 4100");
    // At 0.1 down, well above the area, which begins at 0.36.
    table.Draw(Polygon{{0.1f, 0.1f}, {0.9f, 0.1f}}, {});
    EXPECT_EQ(Ask(SERVICE_PAINT), "failure 6 4100") << "a scribble beside the drawing area is no drawing";

    // A NaN among the numbers makes the area useless, which is reported with codes of its own.
    const double nonsense[] = {0, 0, NAN, 0, 1, 1};
    const int32_t length = 6;
    zeltoopt_paint_service_set_offline_data(nonsense, &length, 1);
    EXPECT_EQ(Ask(SERVICE_PAINT), "failure 5 3");
    // Nothing has been recognised in this test so far, so there is no drawing to recolour.
    zeltoopt_paint_service_recolor();
    EXPECT_THAT(Run(30), ElementsAre("failure 6 8194"));
}

TEST_F(VisionDrawing, ADrawingComesBackAsAStickerInItsOwnColours)
{
    DrawFlag();
    ASSERT_EQ(Ask(SERVICE_PAINT), "paint tale 3");
    const Picture& sticker = sPictures[0];
    // The flag is two to one, but the sticker is square with the flag across its middle, so the
    // point at 0.1 down is clear. Along the middle follow the rim of paper, the outline, red, the
    // blank part and blue.
    EXPECT_EQ(sticker.width, sticker.height);
    EXPECT_THAT((std::vector{At(sticker, 0.5f, 0.1f), At(sticker, 0.02f, 0.5f), At(sticker, 0.05f, 0.5f),
                             At(sticker, 0.2f, 0.5f), At(sticker, 0.5f, 0.5f), At(sticker, 0.8f, 0.5f)}),
                ElementsAre(kClear, kPaper, kLine, kRed, kPaper, kBlue));
    // The outline runs at 0.2 and 0.71; half the width of the line and the rim of paper add about
    // 0.01 on each side.
    EXPECT_NEAR(sPaintRect.min.x, 0.19, 0.01);
    EXPECT_NEAR(sPaintRect.max.y, 0.72, 0.01);
}

TEST_F(VisionDrawing, AKitchensLampYellowsAndShadesAPhotoTheSameWayEachTime)
{
    DrawFlag();
    ASSERT_EQ(Ask(SERVICE_PAINT), "paint tale 3");
    // A copy, because the next Ask adds to sPictures.
    const Picture clean = sPictures.back();
    table.SetLight(Light::Kitchen);
    ASSERT_EQ(Ask(SERVICE_PAINT), "paint tale 3");
    const Picture photo = sPictures.back();
    ASSERT_EQ(Ask(SERVICE_PAINT), "paint tale 3");
    // Whatever the light does to the photo, it may not vary from one to the next.
    EXPECT_EQ(sPictures.back().pixels, photo.pixels);

    // Shift 16 gives red and shift 0 blue.
    const auto channel = [](uint32_t pixel, int shift) { return int(pixel >> shift & 255); };
    // Both points lie on the rim of paper at the two ends of the flag, so only the light can make
    // them differ.
    const uint32_t left = At(photo, 0.02f, 0.5f), right = At(photo, 0.98f, 0.5f);
    EXPECT_GT(channel(left, 16), channel(left, 0) + 40) << "paper in yellow light";
    EXPECT_GT(channel(left, 16), channel(right, 16) + 40) << "and away from the lamp";
    // Compares the alpha alone, since the lamp changes the colours but must not change the
    // outline.
    EXPECT_TRUE(std::ranges::equal(
        clean.pixels, photo.pixels, {}, [](uint32_t p) { return p >> 24; }, [](uint32_t p) { return p >> 24; }))
        << "cut out alike";
}

TEST_F(VisionDrawing, ARingThatWasLeftOpenKeepsItsPaperAndABowlIsOpen)
{
    // A full turn is 6.28. Ending at 5.9 leaves a small gap of 0.38, and the ring still counts as
    // closed; ending at 4.2 leaves a third of it open, and the inside is cut away.
    for (const auto& [end, inside] : {std::pair{5.9f, kPaper}, {4.2f, kClear}}) {
        Polygon arc;
        for (float angle = 0; angle < end; angle += 0.1f)
            arc.push_back({0.5f + 0.2f * std::cos(angle), 0.6f + 0.15f * std::sin(angle)});
        OpenPage();
        // The second arc needs an empty page, or the first ring would still be there.
        table.Erase();
        table.Draw(arc, {});
        ASSERT_EQ(Ask(SERVICE_PAINT), "paint tale 3");
        EXPECT_EQ(At(sPictures.back(), 0.55f, 0.45f), inside) << end;
    }
}

TEST_F(VisionDrawing, WithRecolouringThePicturesAreOfThePageAndEachRoundDiffers)
{
    zeltoopt_paint_service_set_is_recolor_enabled(true);
    DrawFlag();
    ASSERT_EQ(Ask(SERVICE_PAINT), "paint tale 3");
    zeltoopt_paint_service_recolor();
    zeltoopt_paint_service_recolor();
    // Two texts for the two calls above; the answer to the drawing itself was already taken by
    // Ask.
    ASSERT_THAT(Run(60), ElementsAre("recoloured", "recoloured"));

    std::set<uint32_t> leftParts;
    for (const Picture& picture : sPictures) {
        leftParts.insert(At(picture, 0.3f, 0.6f));
        // These pictures show the whole page, so places count as on the page and not as on a
        // sticker: 0.4 is the line between red and blank.
        EXPECT_EQ(At(picture, 0.4f, 0.6f), kLine);
        // A step of 0.004 to either side of the left edge goes from the rim of paper to nothing.
        EXPECT_EQ(At(picture, sPaintRect.min.x + 0.004f, 0.6f), kPaper);
        EXPECT_EQ(At(picture, sPaintRect.min.x - 0.004f, 0.6f), kClear);
    }
    EXPECT_EQ(At(sPictures[0], 0.3f, 0.6f), kPaper);
    EXPECT_EQ(At(sPictures[1], 0.3f, 0.6f), kRed);
    // Four different colours in the same spot: the uncoloured drawing, the child's red and one for
    // each of the two rounds.
    EXPECT_EQ(leftParts.size(), 4u);
    EXPECT_NE(At(sPictures[2], 0.5f, 0.6f), kPaper) << "what the child left blank is coloured in";
}

TEST_F(VisionDrawing, ASkinTakesItsPlaceInTheAtlasAndNothingElseChanges)
{
    DrawFlag();
    ASSERT_EQ(Ask(SERVICE_PAINT), "paint tale 3");
    const std::string sticker = Saved("sticker.png", sPictures[0]), cloth = Saved("cloth.png", Cloth());
    // In pixels of the atlas this time: the left square of a cloth of 400 by 200.
    const double leftHalf[] = {0, 0, 200, 0, 200, 200, 0, 200};

    struct Case
    {
        // What they do shows in the cases. Without resize the flag is stretched over the whole
        // square; with it the flag stays two to one and fills 200 by 100, at the top for vertical
        // 1 and at the bottom for 2. Turned by 90 it is 100 by 200, on the right for horizontal 2,
        // with red above blue.
        int rotate, horizontal, vertical, resize;
        std::string texture;
        std::array<uint32_t, 4> quarters; ///< Upper left, upper right, lower left, lower right.
    };
    for (const Case& c : {Case{0, 1, 1, 0, sticker, {kRed, kBlue, kRed, kBlue}},
                          {0, 1, 0, 1, sticker, {kRed, kBlue, kClear, kClear}},
                          {0, 1, 2, 1, sticker, {kClear, kClear, kRed, kBlue}},
                          {90, 2, 1, 1, sticker, {kClear, kRed, kClear, kBlue}},
                          {0, 1, 2, 1, cloth, {kClear, kClear, kCloth, kCloth}}}) {
        zeltoopt_paint_service_gen_atlas_image(leftHalf, 8, cloth.c_str(), sticker.c_str(), c.texture.c_str(), c.rotate,
                                               c.horizontal, c.vertical, c.resize);
        ASSERT_THAT(Run(30), ElementsAre("atlas"));
        const Picture& atlas = sPictures.back();
        // One point in each quarter, away from the middle of the flag, which was left blank.
        EXPECT_EQ((std::array{atlas(45, 45), atlas(155, 45), atlas(45, 155), atlas(155, 155)}), c.quarters);
        // The right half of row 100 lies outside the square, so all its 200 pixels must still be
        // cloth.
        EXPECT_EQ(std::count(&sPictures.back()(200, 100), &sPictures.back()(0, 101), kCloth), 200);
    }
}

TEST_F(VisionDrawing, AnyDrawingBecomesOneBodyUnderFaceAndLimbs)
{
    // Runs to 6.5, a little past a full turn of 6.28, so that the ends overlap. The 0.77 makes up
    // for the page being higher than wide.
    const auto ring = [](float x, float y, float radius) {
        Polygon points;
        for (float angle = 0; angle < 6.5f; angle += 0.2f)
            points.push_back({x + radius * std::cos(angle), y + radius * 0.77f * std::sin(angle)});
        return points;
    };
    struct Case
    {
        const char* name;
        std::vector<Polygon> strokes;
        // For the stray mark this is the ring alone, 2 * 0.06 = 0.12; for the leaf it reaches from
        // 0.25 to 0.63, so 0.38 with the leaf included.
        float width; ///< Of what counts as the drawing.
    };
    const Case cases[] = {
        {"a stray mark", {ring(0.3f, 0.5f, 0.06f), {{0.72f, 0.8f}, {0.78f, 0.77f}}}, 0.12f},
        {"a small one beside an old large one", {ring(0.35f, 0.5f, 0.2f), ring(0.82f, 0.8f, 0.06f)}, 0.73f},
        {"a leaf that doesn't touch", {ring(0.4f, 0.6f, 0.15f), {{0.6f, 0.45f}, {0.63f, 0.44f}}}, 0.38f},
        {"an open scribble", {{{0.2f, 0.8f}, {0.25f, 0.4f}, {0.75f, 0.42f}, {0.3f, 0.45f}, {0.8f, 0.5f}}}, 0.6f},
        {"grapes", {ring(0.3f, 0.45f, 0.05f), ring(0.7f, 0.45f, 0.04f), ring(0.5f, 0.75f, 0.05f)}, 0.49f},
        {"tiny, in the corner of the printed frame", {ring(0.14f, 0.33f, 0.02f)}, 0.04f},
        {"one flat line", {{{0.2f, 0.6f}, {0.8f, 0.6f}}}, 0.6f},
    };
    const std::string blank = Saved("blank.png", Picture(200, 200));
    // Two areas of 8 numbers each: the whole square, and a torso from 46 to 154 across and 84 to
    // 200 down.
    const double withTorso[] = {0, 0, 200, 0, 200, 200, 0, 200, 46, 84, 154, 84, 154, 200, 46, 200};
    OpenPage();
    float heightOfThing = 0;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        table.Erase();
        for (const Polygon& stroke : c.strokes)
            table.Draw(stroke, {});
        ASSERT_EQ(Ask(SERVICE_PAINT), "paint tale 3");
        // The stroke sticks out by half its width at either end, hence one crayon's width more.
        EXPECT_NEAR(sPaintRect.Size().x, c.width + Crayon().width, 0.01);

        const std::string sticker = Saved("sticker.png", sPictures.back());
        // With 16 numbers both areas are passed, with 8 the square alone, and then no body is
        // asked for.
        const auto dress = [&](int32_t numbers) {
            zeltoopt_paint_service_gen_atlas_image(withTorso, numbers, blank.c_str(), sticker.c_str(), sticker.c_str(),
                                                   0, 1, 2, 1);
        };
        dress(16);
        ASSERT_THAT(Run(30), ElementsAre("atlas"));
        const Picture& skin = sPictures.back();
        // Solid whatever was drawn, since the face and the limbs are laid over these places.
        for (const Vec2 place : {Vec2{0.33f, 0.58f}, {0.67f, 0.58f}, {0.5f, 0.76f}, {0.43f, 0.8f}, {0.57f, 0.8f}})
            EXPECT_EQ(At(skin, place.x, place.y) >> 24, 255u) << "eyes, mouth and hips";
        // Spreads from a point in the torso over all that is not clear. If as many pixels stay
        // unreached as are clear, the skin is in one piece.
        const auto body = Flood(200, 200, 100, 150, [&](int x, int y) { return skin(x, y) != kClear; });
        EXPECT_EQ(std::ranges::count(body, 0), std::ranges::count(skin.pixels, kClear));
        dress(8);
        ASSERT_THAT(Run(30), ElementsAre("atlas"));
        // Overwritten in each round, so after the loop it holds the height for the last case, the
        // flat line.
        heightOfThing = sPictures.back().InkBounds(sPictures.back().Whole()).Size().y;
    }
    EXPECT_LT(heightOfThing, 20) << "a mere thing has no paper but its own";
}

TEST_F(VisionDrawing, AnAtlasThatCannotBeMadeIsAFailure)
{
    const std::string cloth = Saved("cloth.png", Cloth()), rubbish = mFolders.Root() + "/rubbish.png";
    // The first 60 bytes of a real picture: it begins like one but cannot be read.
    std::ofstream(rubbish) << Cloth().Png().substr(0, 60);
    // Given as two corners; the second one reaches 500, past the cloth's width of 400.
    const double inside[] = {0, 0, 100, 100}, outside[] = {300, 0, 500, 100};

    zeltoopt_paint_service_gen_atlas_image(inside, 4, nullptr, cloth.c_str(), nullptr, 0, 1, 1, 1);
    zeltoopt_paint_service_gen_atlas_image(inside, 4, cloth.c_str(), rubbish.c_str(), nullptr, 0, 1, 1, 1);
    zeltoopt_paint_service_gen_atlas_image(outside, 4, cloth.c_str(), cloth.c_str(), nullptr, 0, 1, 1, 1);
    zeltoopt_paint_service_gen_atlas_image(inside, -4, cloth.c_str(), cloth.c_str(), nullptr, 0, 1, 1, 1);
    // In the order of the calls: a missing or broken picture gives 5 1, and an area beyond the
    // atlas or a negative count gives 6 8193.
    EXPECT_THAT(Run(60), ElementsAre("failure 5 1", "failure 5 1", "failure 6 8193", "failure 6 8193"));
}

TEST_F(VisionDrawing, LinesAreScoredBySegmentAndColoursByBlock)
{
    // Four dots make three segments, so each answer has three scores.
    const double dots[] = {0.2, 0.4, 0.8, 0.4, 0.8, 0.8, 0.2, 0.8};
    zeltoopt_line_service_set_offline_data(dots, 4);
    // Two squares and a triangle, with 8, 8 and 6 numbers. The blocks group them: the two squares
    // are the first, the triangle, which lies within the first square, is the second.
    const double fields[] = {0, 0, 0.2, 0, 0.2, 0.2, 0, 0.2, 0.4, 0, 0.6, 0, 0.6, 0.2, 0.4, 0.2, 0, 0, 0.2, 0, 0, 0.2};
    const int32_t lengths[] = {8, 8, 6}, blocks[] = {2, 1};
    zeltoopt_color_service_set_offline_data(fields, lengths, blocks, 2);
    zeltoopt_color_service_set_result_image_crop_enabled(true);

    OpenPage();
    // The first segment sags by 0.015 and still counts in full. The second is drawn for 0.17 of
    // its 0.4 and scores 0.5, and the third is not drawn at all.
    table.Draw(Polygon{{0.2f, 0.4f}, {0.5f, 0.415f}, {0.8f, 0.4f}, {0.8f, 0.57f}}, {});
    EXPECT_EQ(Ask(SERVICE_LINE), "lines 1.0 0.5 0.0");
    // The lines lie below the fields, which end at 0.2, so nothing has been coloured yet.
    EXPECT_EQ(Ask(SERVICE_COLOR), "failure 6 4100");
    table.Fill({0.1f, 0.1f}, kRed & 0xFFFFFF);
    // One of the two squares is coloured, 1 / 2 = 0.5, and so is the only field of the second
    // block.
    EXPECT_EQ(Ask(SERVICE_COLOR), "colours 0.5 1.0");
    EXPECT_EQ(At(sPictures.back(), 0.1f, 0.1f), kRed);

    // A zigzag of 40 points across the page, from 0.05 down to 0.9275, under which no single line
    // stands out any more.
    Polygon scribble;
    for (int stroke = 0; stroke < 40; ++stroke)
        scribble.push_back({stroke % 2 ? 0.95f : 0.05f, 0.05f + 0.0225f * float(stroke)});
    table.Draw(scribble, {});
    EXPECT_EQ(Ask(SERVICE_LINE), "lines 0.0 0.0 0.0");
    table.Draw(Polygon{{0.2f, 0.4f}, {0.8f, 0.4f}, {0.8f, 0.57f}}, {kRed & 0xFFFFFF});
    EXPECT_EQ(Ask(SERVICE_LINE), "lines 1.0 0.5 0.0") << "a line over a scribble is told by its colour";
}

} // namespace
} // namespace desk
