/*
 * Checks the built content pack against what the game expects of it. The archive is unpacked into
 * the resource cache and opened through the resource manager, and the resulting page names the
 * bundles and images to check. Templates are loaded from their bundles and copied onto a stage,
 * where sizes, child objects and animation names can be read. Errors that the host has recorded by
 * the end fail a test too.
 */
#include "engine/codec/zip.h"
#include "engine/puppet/puppet.h"
#include "games/animalmath/data/animal_data_manager.h"
#include "games/animalmath/data/commons.h"
#include "games/animalmath/data/game_resource_manager.h"
#include "games/kit/skeletons/skeleton_bundle_loader.h"
#include "tests/support/engine_test.h"
#include "tests/support/recording_host.h"

namespace AnimalMath {

// An empty component that serves as the owner LoadBundles asks for. It is registered so that the
// stage's description can name it.
struct BundleHost : Component
{
};
COMPONENT(BundleHost);

namespace {

using Loader = Zelto::SkeletonBundleLoader;

/// The pack that the content step has built, unpacked where the app keeps it.
struct AnimalMathPack : EngineTest
{
    RecordingHost host;
    GameResourceManager& pack = GameResourceManager::GetInstance();
    const Ref<Object> stage = Scene::Build("Stage [AnimalMath.BundleHost]");
    std::shared_ptr<PagePayload> page;

    void SetUp() override
    {
        // The folder carries the same name as the payload's md5sum, and it must be filled before
        // OpenPack looks for the pack.
        ZipArchive::FromFile("build/packs/animalmath.zip").UnpackInto(pack.GetResourceCacheDir() + "/built");
        pack.SetGamePayload({{.book_name = GameResourceManager::kBookId, .md5sum = "built"}});
        page = pack.OpenPack();
        // A fatal failure in SetUp keeps the test body from running, so the tests can use page
        // without checking it for null.
        ASSERT_TRUE(page);
        Loader::SetBasePath(pack.GetResourceBasePath().value_or(""));
    }

    void TearDown() override { EXPECT_THAT(host.errors, testing::IsEmpty()); }

    /// A copy of the template `name`, from the bundle of that name.
    Ref<Object> CopyOf(const AnimalResource& resource, const std::string& name)
    {
        bool isLoaded = false;
        const Ref<BundleHost> owner = stage->Get<BundleHost>();
        Loader::LoadBundles(*owner, resource.androidUrls, {this, [&] { isLoaded = true; }}, false);
        // Loading ends in a callback, so frames have to run until the flag is set. Only then can
        // the bundle be found by name.
        EXPECT_TRUE(RunUntil([&] { return isLoaded; }));
        const Ref<Bundle> bundle = Loader::Find(name, false);
        // A missing bundle or template gives a null reference, which the callers report as a
        // failed expectation.
        const Ref<Template> found = bundle ? bundle->LoadTemplate(name) : Ref<Template>();
        return found ? found->Copy(stage) : Ref<Object>();
    }
};

TEST_F(AnimalMathPack, EachFigureHasTheSizeThatTheTablesScaleByAndAllThatTheScenesLookUp)
{
    // The loop indexes both lists with the same number, so a difference in length must stop the
    // test here.
    ASSERT_EQ(page->animalsAni.size(), kSpecies.size());
    for (size_t species = 0; species < kSpecies.size(); ++species) {
        for (const bool isChild : {true, false}) {
            const std::string name = kSpecies[species].FigureName(isChild);
            SCOPED_TRACE(name);
            const Ref<Object> figure = CopyOf(page->animalsAni[species], name);
            ASSERT_TRUE(figure);
            // The size table is asked by animal and not by species, with four animals to a
            // species: species 3 is looked up as 12.
            const auto [size, position, baseSize] = Commons::GetSceneAnimalSizeDelta(isChild, species * 4);
            EXPECT_EQ(figure->Size(), baseSize);
            EXPECT_TRUE(figure->Find("TargetTrans") && figure->Find("StateTrans"));
            // Further animations are allowed; only a missing one of these fails.
            EXPECT_THAT(figure->Get<Puppet>()->Names(),
                        testing::IsSupersetOf({"idle", "play", "eat", "happy", "sad", "sleep_2"}));
        }
    }
}

TEST_F(AnimalMathPack, ItHoldsTheLandscapesAndBackgroundsThatItsPageNames)
{
    EXPECT_TRUE(CopyOf(page->sceneMap1, "map1"));
    EXPECT_TRUE(CopyOf(page->sceneRainforest, "scene_rainforest"));
    EXPECT_TRUE(CopyOf(page->sceneGrassland, "scene_grassland"));
    EXPECT_TRUE(CopyOf(page->sceneDesert, "scene_desert"));
    EXPECT_EQ(page->feedBgImage.size(), kSpecies.size() + 1);
    // A name in the list is not enough: it must lead to a file that exists on disk.
    for (const std::string& name : page->feedBgImage)
        EXPECT_TRUE(FileExists(pack.GetResource(name).value_or(""))) << name;
}

} // namespace
} // namespace AnimalMath
