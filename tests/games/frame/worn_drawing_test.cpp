/*
 * Checks that a drawing is worn on a puppet as if it had been drawn alone, although a sun or a
 * name shares its picture. The tests write a crayon picture to the atlas file, dress the hero with
 * it, let the engine run for a second, and then compare where the body of the main part is with
 * where it should be. The fixture's BodyWorn does the measuring for both placement tests.
 */
#include "games/frame/drawing/worn_drawing.h"

#include <gtest/gtest.h>

#include "engine/storage/files.h"
#include "engine/storage/folders.h"
#include "games/frame/drawing/drawn_shape.h"
#include "games/frame/drawing/hung_drawing.h"
#include "games/frame/drawing/main_part.h"
#include "tests/support/engine_test.h"
#include "tests/support/in_crayon.h"

namespace Zelto::Draw {
namespace {

// Members are set up in the order in which they are declared, so hero has to stay above piece,
// which refers to a part of it.
struct WornDrawingTest : EngineTest
{
    const std::string atlas = DataFolder() + "/atlas.png";
    Ref<Puppet> hero = Scene::Build("Hero [Puppet figure=Art/drawn-hero]")->Get<Puppet>();
    const Figure::Piece& piece = hero->PieceOf("drawing");

    /// On the figure at rest.
    Vec2 BodyWorn(const Bitmap& picture) const
    {
        // BodyOf gives a share of the picture, which is scaled to the place the whole picture
        // takes up now: a share of (.5, .5) is the centre of that place. MainPartOf comes first,
        // or the sun would pull the body towards itself.
        const Rect place = hero->PlaceOf(piece);
        return place.min + BodyOf(MainPartOf(picture)) * place.Size();
    }
};

TEST_F(WornDrawingTest, OfManyThingsNoneIsTheDrawing)
{
    // The radii are 50, 55 and 58, so the largest ball has only about a third more area than the
    // smallest. None stands out, and the picture must come back whole.
    const Bitmap balls = InCrayon(
        R"(<g fill="#DB5547"><circle cx="60" cy="60" r="55"/><circle cx="330" cy="90" r="50"/><circle cx="190" cy="320" r="58"/></g>)");
    EXPECT_EQ(MainPartOf(balls).pixels, balls.pixels);
}

TEST_F(WornDrawingTest, ASunBesideACarChangesNeitherItsPlaceNorItsSize)
{
    // At scale 1 the car is 400 wide and 200 high. At ".5" and (200, 300) it takes up x 200 to 400
    // and y 300 to 400, and has to be worn as if it were the full-sized one beside it in the
    // table.
    const auto carAt = [](float left, float top, const char* scale) {
        return fmt::format(R"-(<path d="M0 200V90H100V0H300V90H400V200Z" transform="translate({} {}) scale({})"/>)-",
                           left, top, scale);
    };
    const struct
    {
        const char* what;
        Vec2 align;
        std::string sunny, alone;
        bool fills = false;
    } kCases[] = {
        {"a sun above it at the left, all on the ground",
         {.5f, 0},
         carAt(200, 300, ".5") + R"(<circle cx="30" cy="230" r="30"/><path d="M60 240L210 350" stroke="#FFF7E8"/>)",
         carAt(0, 200, "1")},
        {"a name below it, all in the middle",
         {.5f, .5f},
         carAt(0, 100, ".5") + R"(<path d="M340 250v50h60"/><path d="M340 260L190 180" stroke="#FFF7E8"/>)",
         carAt(0, 100, "1")},
        {"a sun above it, stretched to fill its place",
         {.5f, .5f},
         carAt(0, 150, "1 1.25") + R"(<circle cx="30" cy="30" r="30"/><path d="M30 60V270" stroke="#FFF7E8"/>)",
         carAt(0, 0, "1 2"),
         true},
        {"nothing", {.5f, 0}, carAt(0, 200, "1"), carAt(0, 200, "1")},
    };
    for (const auto& [what, align, sunny, shapes, fills] : kCases) {
        const Bitmap alone = InCrayon(shapes);
        WriteFile(atlas, EncodePng(InCrayon(sunny)));
        const WornDrawing worn{.atlas = atlas, .align = align, .fills = fills};
        EXPECT_NEAR(HeightInMiddle(PictureAsIfAlone(worn)), HeightInMiddle(alone), .02f) << what;

        WearAsIfAlone(hero, worn);
        RunSeconds(1);
        // Where the car's body is in the atlas, and where it has to be on the figure.
        const Vec2 wanted = piece.place.min + BodyOf(alone) * piece.place.Size();
        // The tolerance is two hundredths of the piece's width. The wanted point comes from
        // piece.place, while BodyWorn asks the hero for its present place, so both the shift and
        // the scaling are put to the test.
        EXPECT_LT(Length(BodyWorn(InCrayon(sunny)) - wanted), .02f * piece.place.Size().x) << what;
    }
}

TEST_F(WornDrawingTest, AKiteHangsByItsBodyAlsoWithASunBesideIt)
{
    const Bitmap picture = InCrayon(
        R"(<path d="M290 160L390 270L290 390L190 270Z"/><circle cx="40" cy="40" r="30"/><path d="M60 60L230 230" stroke="#FFF7E8"/>)");
    WriteFile(atlas, EncodePng(picture));
    WearAsIfAlone(hero, {atlas});
    HangByBody(hero, {atlas});
    RunSeconds(1);
    const Vec2 joint = hero->figure->figure().parts[piece.part].joint;
    // BodyWorn gives the point on the figure at rest, and the pose of the part carries it to where
    // it hangs. The kite spans x 190 to 390, far from the sun, so hanging it by the middle of
    // everything drawn would miss the joint.
    EXPECT_LT(Length(hero->Pose()[piece.part].transform * BodyWorn(picture) - joint), .02f * piece.place.Size().x);
}

} // namespace
} // namespace Zelto::Draw
