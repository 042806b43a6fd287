/*
 * Checks how bundles of puppets are loaded, how templates are taken from them, and how a skin is
 * changed from a file. The fixture lays out good, empty, broken and misplaced bundles and points
 * the loader at the page folder. Requests end in callbacks, so the tests run frames and then look
 * at the counter, the templates received and the errors recorded.
 */
#include "games/kit/skeletons/change_skin_util.h"
#include "games/kit/skeletons/skeleton_bundle_loader.h"

#include "engine/storage/files.h"
#include "engine/storage/folders.h"
#include "tests/support/engine_test.h"
#include "tests/support/recording_host.h"

namespace Zelto::Draw {
namespace {

using Loader = SkeletonBundleLoader;
using testing::ElementsAre;
using testing::HasSubstr;

class SkeletonKitTest : public EngineTest
{
protected:
    SkeletonKitTest()
    {
        // The same toys go into three files. The last lies above the base path set below, so it is
        // a good bundle that still must not be loaded.
        for (const char* name : {"/page/a.bundle", "/page/sub/b.v2.bundle", "/outside.bundle"})
            WriteFile(DataFolder() + name, BuiltInAssets().Read("Tests/Puppets/toys.bundle").value());
        WriteFile(DataFolder() + "/page/empty.bundle", "");
        WriteFile(DataFolder() + "/page/bad.bundle", "nonsense");
        Loader::SetBasePath(DataFolder() + "/page");
    }

    void Load(std::vector<std::string> entries, bool inGame) { Loader::LoadBundles(*view, entries, Count(), inGame); }
    Action Count()
    {
        return {this, [this] { ++done; }};
    }

    RecordingHost host;
    Ref<Component> view = Object::Make("View")->Add<Component>();
    int done = 0;
};

TEST_F(SkeletonKitTest, TheEndIsReportedOnceWhateverFails)
{
    // The entries mix two good bundles with four that fail in different ways. A failure must
    // neither stop the ones after it nor add a report of its own.
    Load({"a.bundle", "empty.bundle", "bad.bundle", "../outside.bundle", "sub/b.v2.bundle", "missing.bundle"}, true);
    ASSERT_TRUE(RunUntil([&] { return done > 0; }));
    // The key is the file name up to its first dot, without its folder: "sub/b.v2.bundle" becomes
    // "b".
    EXPECT_THAT(Loader::bundlesDictGame, ElementsAre(testing::Key("a"), testing::Key("b")));
    EXPECT_THAT(host.errors,
                ElementsAre("COULDN'T DOWNLOAD ASSET BUNDLE FROM URL (0 bytes)", "assetBundle is null:bad.bundle",
                            HasSubstr("outside its pack"), HasSubstr("missing.bundle")));
    EXPECT_EQ(TakeErrors().size(), 1);
    RunFrames(10);
    EXPECT_EQ(done, 1);

    Load({}, true);
    Load({"a.bundle", "sub/b.v2.bundle"}, true);
    // No frame runs after these two calls, so an empty list and bundles already loaded must both
    // report before the call returns.
    EXPECT_EQ(done, 3);
}

TEST_F(SkeletonKitTest, TemplatesComeInOrderAndGoWithTheirOwnSet)
{
    for (const bool inGame : {false, true}) {
        Load({"a.bundle"}, inGame);
        RunFrames(10);
    }
    std::vector<Ref<Template>> got;
    // A missing template or bundle also answers, with an empty reference. Each request thus fills
    // one slot of got, and the slots can be compared in order.
    const Callback<Ref<Template>> take{this, [&](Ref<Template> loaded) { got.push_back(loaded); }};
    Loader::LoadAsset(Loader::Find("a", true), "toy", take);
    Loader::LoadAsset(Loader::Find("a", true), "nothing", take);
    Loader::LoadAsset(Loader::Find("nothing", true), "toy", take);
    Loader::LoadAsset(Loader::Find("a", false), "toy", take);
    RunFrames(1);
    const testing::Matcher<Ref<Template>> some = testing::IsTrue(), none = testing::IsFalse();
    EXPECT_THAT(got, ElementsAre(some, none, none, some));

    Loader::Unload(true);
    // The reference held in the first slot turns empty when its set is unloaded. The last came
    // from the other set and stays alive, although both were loaded from the same file.
    EXPECT_THAT(got, ElementsAre(none, none, none, some));
    EXPECT_TRUE(Loader::bundlesDictGame.empty());
}

TEST_F(SkeletonKitTest, ASkinFileIsReadAfreshAndABadOneChangesNothing)
{
    const auto doll = Scene::Build("Doll hidden [Puppet figure=Tests/Puppets/doll]")->Get<Puppet>();
    const std::string file = DataFolder() + "/skin.png";
    // Writes to one and the same path each time, so going from 3 to 5 shows that the file was read
    // again and not remembered.
    const auto widthWorn = [&](const std::string& bytes) {
        WriteFile(file, bytes);
        ChangeSkinUtil::ChangeSkeletonSkin(doll, file, Count());
        RunFrames(10);
        return doll->figure->Picture(0)->Width();
    };
    EXPECT_EQ(widthWorn(EncodePng(Texture(3, 3).Pixels())), 3);
    EXPECT_EQ(widthWorn(EncodePng(Texture(5, 5).Pixels())), 5);
    EXPECT_EQ(widthWorn("no picture"), 5);
    // Three changes were asked for and two reported: a file that is no picture keeps the old skin
    // and gives no report.
    EXPECT_EQ(done, 2);
}

} // namespace
} // namespace Zelto::Draw
