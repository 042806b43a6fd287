/*
 * Plays the animations of a figure frame by frame and checks its pose, its pixels and the moments
 * its completions run. Most expected numbers follow from the test figure: "right" shifts the body
 * by 100 in 60 frames, "up" lasts 30 frames, and "greet" turns the arm a quarter turn about
 * 40,130. Completions are noted with frames counted from the opening of the scene, and OpenDolls()
 * restarts that count.
 */
#include "engine/puppet/puppet.h"

#include "engine/assets/bundle.h"
#include "engine/scene/template.h"
#include "tests/support/drawing_test.h"
#include "tests/support/probe.h"
#include "tests/support/zip_maker.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

/// The open scene of two dolls, and a diary of completions.
struct Dolls
{
    Dolls() { OpenDolls(); }

    // A load is carried out by the next frame, so the dolls can be looked up only after
    // RunFrame().
    void OpenDolls()
    {
        Scene::Load("Tests/Puppets/dolls");
        RunFrame();
        doll = Scene::Find("A")->Get<Puppet>();
        twin = Scene::Find("B")->Get<Puppet>();
        firstFrame = Clock::FrameNumber();
    }

    /// Notes the name with the number of frames since the scene opened.
    Action Note(std::string name)
    {
        return {this, [this, name] { notes.push_back(fmt::format("{} {}", name, Clock::FrameNumber() - firstFrame)); }};
    }

    Vec2 BodyShift() const { return doll->Pose().at(2).transform.origin; }

    Ref<Puppet> doll, twin;
    std::vector<std::string> notes;
    std::int64_t firstFrame = 0;
};

struct PuppetTest : EngineTest, Dolls
{
};

struct PuppetDrawingTest : DrawingTest, Dolls
{
    Pixel Seen(Vec2 place) { return Look(), ColorAt(place); }
};

TexturePtr PlainSkin(unsigned rgb)
{
    return std::make_shared<Texture>(Bitmap(1, 1, ToPixel(Color::Hex(rgb))));
}

// The second Play(), at frame 30, drops both earlier entries with their completions, and its own
// note comes at 30 + 60 = 90. The loop starts at 150 and notes 180 and 210; Clear() at 225
// forestalls 240.
TEST_F(EngineRule, R12_ACompletionBelongsToOneEntry)
{
    Dolls dolls;
    const Ref<Puppet> doll = dolls.doll;
    doll->Play("right").OnComplete(dolls.Note("replaced"));
    doll->Queue("up").OnComplete(dolls.Note("queued behind it"));
    RunFrames(30);
    doll->Play("right").OnComplete(dolls.Note("once"));
    RunFrames(120);
    doll->Loop("up").OnComplete(dolls.Note("cycle"));
    RunFrames(75);
    doll->Clear();
    RunFrames(60);
    EXPECT_THAT(dolls.notes, ElementsAre("once 90", "cycle 180", "cycle 210"));
}

TEST_F(PuppetTest, QueuedEntriesWaitForTheCycleOrTheirDelay)
{
    doll->Loop("up").OnComplete(Note("cycle"));
    RunFrames(40);
    doll->Queue("right").OnComplete(Note("cut short"));
    doll->Queue("up", false, 0.25).OnComplete(Note("last"));
    RunFrames(34);
    EXPECT_EQ(doll->Current(), "right");
    RunFrames(126);
    EXPECT_THAT(notes, ElementsAre("cycle 30", "cycle 60", "last 105"));

    notes.clear();
    // The first entry finds its track finished and starts at once, ending at 230. On track 1 the
    // delay passes first, though nothing plays there: 200 + 60 + 30 = 290.
    doll->Queue("up").OnComplete(Note("after one long over"));
    doll->Queue("up", false, 1, 1).OnComplete(Note("on an empty track"));
    EXPECT_EQ(doll->Current(1), "");
    RunFrames(100);
    EXPECT_THAT(notes, ElementsAre("after one long over 230", "on an empty track 290"));
}

// One frame of 10 seconds spans 20 cycles of "up", but the first completion replaces the entry,
// and the rest of that time is not passed on to the new one. In the next frame the handlers run in
// the order added, and the second destroys the puppet, so the remaining cycles leave no note.
TEST_F(PuppetTest, ACompletionMayReplaceItsEntryOrDestroyThePuppet)
{
    doll->Loop("up").OnComplete(
        {this, [this] {
             doll->Loop("right").OnComplete(Note("second")).OnComplete({this, [this] { doll->object().Destroy(); }});
         }});
    RunFrame(10);
    EXPECT_EQ(doll->CurrentTime(), 0);
    RunFrame(10);
    EXPECT_THAT(notes, ElementsAre("second 2"));
}

TEST_F(PuppetTest, StandsStillWhileHiddenOrAtTimeScaleZero)
{
    doll->timeScale = 0.5;
    doll->Play("right");
    RunFrames(60);
    Clock::SetTimeScale(0);
    RunFrames(60);
    EXPECT_NEAR(BodyShift().x, 50, 0.01);
    EXPECT_EQ(twin->Current(), "up");
    EXPECT_EQ(twin->CurrentTime(), 0);
}

// Freeze() empties the track but keeps the pose. Clear(0, 1) fades track 0 over one second, so
// half the shift is left after half of it, and plain Clear() resets the pose without a frame.
TEST_F(PuppetTest, ATrackIsFrozenFadedOrCleared)
{
    doll->Play("right");
    RunSeconds(0.5);
    doll->Freeze();
    RunSeconds(1);
    EXPECT_EQ(doll->Current(), "");
    EXPECT_NEAR(BodyShift().x, 50, 0.01);
    doll->Clear(0, 1);
    RunSeconds(0.5);
    EXPECT_NEAR(BodyShift().x, 25, 0.01);
    doll->Clear();
    EXPECT_EQ(BodyShift(), Vec2());
}

// The new pose takes over gradually, from 50 to exactly 0 within about 0.3 seconds. A change made
// while the object is inactive has no glide, so "up" is played between the two SetActive() calls.
TEST_F(PuppetTest, LimbsGlideIntoTheNextAnimationWhileTheyAreSeen)
{
    doll->Play("right");
    RunSeconds(0.5);
    doll->Play("up");
    RunFrame();
    EXPECT_NEAR(BodyShift().x, 50, 1);
    RunSeconds(0.1);
    EXPECT_NEAR(BodyShift().x, 25, 10);
    RunSeconds(0.2);
    EXPECT_EQ(BodyShift().x, 0);

    doll->Play("right");
    RunSeconds(0.5);
    doll->object().SetActive(false);
    doll->Play("up");
    doll->object().SetActive(true);
    RunFrame();
    EXPECT_EQ(BodyShift().x, 0) << "nobody saw it where it was";
}

// Names compare exactly, so "Up" is missing. Its completion still runs, one frame later, so code
// that waits for it can go on, and "right" keeps playing to its end.
TEST_F(PuppetTest, AMissingNameChangesNothingAndTheStoryGoesOn)
{
    EXPECT_THAT(doll->Names(), ElementsAre("right", "up", "greet"));
    doll->Play("right").OnComplete(Note("right"));
    doll->Play("Up").OnComplete(Note("missing"));
    RunSeconds(2);
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("no animation \"Up\"")));
    EXPECT_THAT(notes, ElementsAre("missing 1", "right 60"));
}

TEST_F(PuppetDrawingTest, PartsAreDrawnWhereTheirJointsTakeThem)
{
    EXPECT_THAT(Seen({0, 30}), LooksLike(0x0000FF));
    EXPECT_THAT(Seen({0, 100}), LooksLike(0xFF0000));
    EXPECT_THAT(Seen({80, 130}), LooksLike(0x00FF00));
    EXPECT_THAT(Seen({0, 160}), LooksLike(0));

    // The arm's point 80,130 turns about 40,130 to 40,170, and the shift takes it to 140,170. The
    // legs stay, and 180,130, where the shift alone would put the arm, is empty.
    doll->Play("right");
    doll->Play("greet", false, 1);
    RunSeconds(1);
    EXPECT_THAT(Seen({0, 30}), LooksLike(0x0000FF));
    EXPECT_THAT(Seen({140, 170}), LooksLike(0x00FF00));
    EXPECT_THAT(Seen({100, 160}), LooksLike(0xFFFF00));
    EXPECT_THAT(Seen({180, 130}), LooksLike(0));
}

TEST_F(PuppetDrawingTest, ASeatedPartMovesWithTheFigureFromThere)
{
    doll->Seat("arm", {-40, 130}, 0.5f);
    EXPECT_THAT(Seen({80, 130}), LooksLike(0));
    EXPECT_THAT(Seen({-25, 130}), LooksLike(0x00FF00));
    EXPECT_THAT(Seen({-25, 138}), LooksLike(0xFF0000)) << "it is half as thick";

    // The shift of 100 counts from the new seat: the green at -25 is found at 75.
    doll->Play("right");
    RunSeconds(1);
    EXPECT_THAT(Seen({75, 130}), LooksLike(0x00FF00));
}

TEST_F(PuppetDrawingTest, ALaidPieceTurnsWithItsPart)
{
    doll->Lay(doll->PieceOf("arm"), {{100, 120}, {160, 140}});
    EXPECT_THAT(Seen({80, 130}), LooksLike(0));
    EXPECT_THAT(Seen({140, 130}), LooksLike(0x00FF00));

    // The point 140,130 lies 100 to the right of the arm's joint, so a quarter turn takes it 100
    // above, to 40,230.
    doll->Play("greet");
    RunSeconds(1);
    EXPECT_THAT(Seen({140, 130}), LooksLike(0));
    EXPECT_THAT(Seen({40, 230}), LooksLike(0x00FF00));
}

TEST_F(PuppetTest, APinnedPartLiesAtItsPixels)
{
    Texture& skin = *doll->figure->Picture(0);
    ASSERT_EQ(skin.Size(), (Vec2{80, 64}));
    EXPECT_EQ(skin.GetPixel(8, 32).a, 0);
    EXPECT_EQ(skin.GetPixel(24, 32), (Color{1, 0, 0}));
}

// The skin is given to one puppet, but pixels are counted over the whole picture. Some blue has to
// remain, so the skin must not cover everything. Reopening the scene brings back the exact count
// of red.
TEST_F(EngineRule, R17_ASkinShowsOnEveryPuppetOfTheSameDataUntilTheSceneEnds)
{
    Dolls dolls;
    GlContext context;
    Painter painter;
    const auto pixelsOf = [&](unsigned rgb) {
        return std::ranges::count(PictureOfScene(painter).pixels, ToPixel(Color::Hex(rgb)));
    };
    const long shirt = pixelsOf(0xFF0000), legs = pixelsOf(0x0000FF);

    dolls.twin->SetSkin(PlainSkin(0xFF00FF));
    EXPECT_GT(pixelsOf(0xFF00FF), shirt);
    EXPECT_GT(pixelsOf(0x0000FF), legs / 2);
    dolls.OpenDolls();
    EXPECT_EQ(pixelsOf(0xFF00FF), 0);
    EXPECT_EQ(pixelsOf(0xFF0000), shirt);
}

class BundleTest : public PuppetDrawingTest
{
protected:
    // Does by hand what co_await would do: takes the awaiter, runs until it is ready, then fetches
    // the result, which is null if the bundle could not be loaded.
    static std::shared_ptr<Bundle> Open(std::string bytes)
    {
        const auto pending = Bundle::FromBytes(std::move(bytes), "toys");
        const auto wait = pending.operator co_await();
        EXPECT_TRUE(RunUntil(wait.holds));
        return wait.await_resume();
    }

    const std::string toys = BuiltInAssets().Read("Tests/Puppets/toys.bundle").value();
};

// A skin set on a bundle's puppet outlives the change of scene, unlike the one in R17. Unloading
// ends the template, yet a copy already made from it plays on to its completion.
TEST_F(BundleTest, ItsSkinAndTemplatesLastUntilItIsUnloaded)
{
    auto bundle = Open(toys);
    EXPECT_FALSE(bundle->LoadTemplate("Toy"));
    const Ref<Template> toy = bundle->LoadTemplate("toy");
    EXPECT_EQ(bundle->LoadTemplate("toy.template"), toy);
    toy->Copy()->Get<Puppet>()->SetSkin(PlainSkin(0x00FFFF));

    OpenDolls();
    const Ref<Object> copy = toy->Copy(Scene::Find("Canvas"));
    EXPECT_THAT(Seen({0, 100}), LooksLike(0x00FFFF));

    bundle->Unload();
    bundle.reset();
    EXPECT_FALSE(toy);
    copy->Get<Puppet>()->Play("right").OnComplete(Note("copy"));
    RunSeconds(1);
    EXPECT_THAT(Seen({0, 30}), LooksLike(0x0000FF));
    EXPECT_THAT(notes, ElementsAre("copy 60"));
}

TEST_F(BundleTest, BadBytesGiveNoneAndOneLine)
{
    for (const std::string& bytes : {std::string("no zip"), toys.substr(0, toys.size() / 2)}) {
        EXPECT_FALSE(Open(bytes));
        EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("Cannot load bundle toys")));
    }
}

// The two frames would never return if such times were worked off cycle by cycle. The comparison
// also fails for a time that is not a number.
TEST_F(BundleTest, AbsurdSettingsOfAPuppetDoNotHoldUpTheFrame)
{
    const auto bundle = Open(MakeZip(
        {{"toy.template", "Toy [Puppet figure=Tests/Puppets/doll animation=up loop phase=1e30 timeScale=1e30]"}}));
    const Ref<Puppet> toy = bundle->LoadTemplate("toy")->Copy()->Get<Puppet>();

    RunFrames(2);

    EXPECT_LT(toy->CurrentTime(), 10);
}

TEST_F(BundleTest, AnEmptySheetGivesOneLine)
{
    const auto bundle = Open(MakeZip({{"toy.template", "Toy [Image sprite=\"bare?index=0\"]"},
                                      {"bare.png", *BuiltInAssets().Read("Tests/Pictures/letters.png")},
                                      {"bare.sheet", ""}}));

    bundle->LoadTemplate("toy")->Copy();

    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("bare.sheet:1: The sheet is empty")));
}

TEST_F(BundleTest, ABrokenPuppetGivesOneLineAndAStandIn)
{
    const std::string piece = "@picture p\n@piece 0 0 0 0 1 1 0 0 1 1\n";
    for (const std::string& text :
         {std::string(), std::string("\xFF\"\0", 3), piece, piece + "@piece 7 0 0 0 1 1 0 0 1 1",
          piece + "@part a 1 0 0 0 shown", piece + "@part a", piece + "idle 1: head turn 3"}) {
        const auto bundle =
            Open(MakeZip({{"toy.template", "Toy [Puppet figure=bad animation=idle]"}, {"bad.puppet", text}}));
        bundle->LoadTemplate("toy")->Copy();
        const Ref<Object> copy = bundle->LoadTemplate("toy")->Copy(Scene::Find("Canvas"));
        notes.clear();
        copy->Get<Puppet>()->Play("walk").OnComplete(Note("walk"));
        RunFrames(2);
        EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("Cannot load puppet bad"))) << text;
        EXPECT_EQ(notes.size(), 1);
        EXPECT_THAT(Seen({-70, 180}), testing::Not(LooksLike(0)));
        // A copy left on the canvas could make the next text's pixel check pass by itself.
        copy->Destroy();
    }
}

// From 0.6 there are 0.4 seconds left, so 24 frames. The stretch lasts 30 frames and, begun at 30,
// ends at 60 and 90. Frame 96 is 0.1 seconds into the next round, at 0.25 + 0.1 = 0.35, a shift of
// 35.
TEST_F(PuppetTest, PlaysFromPartOfTheWayInOrLoopsAStretch)
{
    doll->PlayFrom("right", 0.6f).OnComplete(Note("end"));
    EXPECT_NEAR(BodyShift().x, 60, 0.01);
    RunFrames(30);

    doll->LoopStretch("right", 0.25f, 0.75f).OnComplete(Note("cycle"));
    RunFrames(66);
    EXPECT_NEAR(BodyShift().x, 35, 0.01);
    EXPECT_THAT(notes, ElementsAre("end 24", "cycle 60", "cycle 90"));
}

TEST_F(PuppetTest, AnOutfitStaysOnUnderTheAnimationsOfOnePuppet)
{
    const int hat = doll->PartNamed("hat");
    doll->outfit = "party";
    doll->Restart();
    doll->Play("right");
    RunFrames(30);
    EXPECT_EQ(doll->Pose()[hat].alpha, 1);
    EXPECT_NEAR(BodyShift().x, 50, 0.01);
    EXPECT_EQ(twin->Pose()[hat].alpha, 0);

    doll->outfit = "";
    doll->Restart();
    EXPECT_EQ(doll->Pose()[hat].alpha, 0);
}

// Badge goes along with half the shift, from 5 to 55. Flag starts 60 to the right of the arm's
// joint and ends 60 above it, turned by 90. The unknown part gives one error, not one a frame.
TEST_F(PuppetTest, AFollowerKeepsItsPlaceOnAPart)
{
    const Ref<Object> owner = Scene::Build(R"(
Owner [Puppet figure=Tests/Puppets/doll animation=right]
  Badge at=5,70 [PartFollower part=shirt]
  Flag at=100,130 [PartFollower part=arm]
  Lost [PartFollower part=tail]
)");
    RunFrames(30);
    EXPECT_LT(Length(owner->Get("Badge")->LocalPosition() - Vec3(55, 70)), 0.01);
    owner->Get<Puppet>()->Play("greet");
    RunSeconds(0.25);
    EXPECT_LT(Length(owner->Get("Flag")->LocalPosition() - Vec3(40, 190)), 0.01);
    EXPECT_NEAR(owner->Get("Flag")->Angles().z, 90, 0.01);
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("no part \"tail\"")));
}

} // namespace
} // namespace engine
