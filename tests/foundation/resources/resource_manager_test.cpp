/*
 * Pictures and clips are loaded from built-in assets, local files and a test web server, and
 * compared by size, pixels or length. Loaded runs frames until the callback has come, since a load
 * that misses the memory cache answers later; a hit answers inside the call, which is how the
 * cache test tells them apart. A failed load still calls back, with a null pointer, and leaves one
 * error line. Tests of the disk cache move the clock to let its files grow old.
 */
#include "foundation/resources/resource_manager.h"

#include "engine/storage/files.h"
#include "foundation/utils/md5.h"
#include "tests/support/backend_test.h"

namespace Zelto {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;

constexpr std::int64_t kMillisecondsADay = 86'400'000;

/// Loads and waits, for what does not come from the memory cache.
template <class Item>
Item Loaded(const std::string& url, bool disableCache = true)
{
    // The optional tells "no answer yet" from an answer of null, which a failed load gives. After
    // 600 frames without an answer value() throws and ends the test.
    std::optional<Item> result;
    EXPECT_TRUE(ResourceManager::Load(url, Unowned([&](const Item& item) { result = item; }), disableCache));
    EXPECT_FALSE(result) << url << " answered inside the call";
    for (int frame = 0; frame < 600 && !result; ++frame)
        RunFrame();
    return result.value();
}

std::string WritePicture(const std::string& path, int size)
{
    WriteFile(path, EncodePng(Bitmap(size, size)));
    return path;
}

class Resources : public EngineTest
{
protected:
    RecordingHost host;
};

TEST_F(Resources, ComeFromAssetsSheetsAndFiles)
{
    // Folder and file names are written in other capitals than elsewhere in these tests, and the
    // picture must be found all the same.
    EXPECT_EQ(Loaded<SpritePtr>("resource:///tests/pictures/Quarters")->Size(), (Vec2{200, 200}));
    // Index -1 gives a picture 200 wide, whereas index 2 gives one piece of 61 by 40 pixels, here
    // all blue.
    EXPECT_EQ(Loaded<TexturePtr>("resource:///Tests/Pictures/letters?index=-1")->Width(), 200);

    const auto third = Loaded<TexturePtr>("resource:///Tests/Pictures/letters?index=2");
    EXPECT_EQ(third->Pixels().pixels, Bitmap(61, 40, {0, 0, 255, 255}).pixels);

    // The name must be taken as it stands: # starts no fragment and %41 does not become A. The
    // second picture replaces the first at the same path, so its width of 5 also shows that the
    // file was read again.
    const std::string path = CacheFolder() + "/a#%41 .png";
    EXPECT_EQ(Loaded<TexturePtr>(WritePicture(path, 3))->Width(), 3);
    EXPECT_EQ(Loaded<TexturePtr>("file://" + WritePicture(path, 5))->Width(), 5);
    EXPECT_THAT(host.errors, IsEmpty());
}

TEST_F(Resources, ThatFailGiveNoneAndALogLine)
{
    const std::string rubbish = "file://" + CacheFolder() + "/rubbish.png";
    WriteFile(CacheFolder() + "/rubbish.png", "no picture");
    const std::pair<std::string, std::string> urlsAndLines[] = {
        {"resource:///Tests/Pictures/none", "Failed to load texture: "},
        {"resource:///Tests/Pictures/letters?index=9", "Failed to load texture: "},
        {"resource:///Tests/Pictures/letters?size=1", "Failed to load texture: "},
        {"file:///no/such/file.png", "Failed to load sprite: "},
        {rubbish, "Failed to load sprite: "},
        {"", "Failed to load sprite: "},
    };
    for (const auto& [url, line] : urlsAndLines) {
        EXPECT_EQ(Loaded<TexturePtr>(url), nullptr);
        // Taking the lines out after each address keeps one case from answering for the next.
        EXPECT_THAT(std::exchange(host.errors, {}), ElementsAre(line + url));
    }
    // Without an address Load returns false and the action must not run, not even in the following
    // frames.
    EXPECT_FALSE(ResourceManager::Load(std::nullopt, Ref<Image>(), [] { FAIL(); }));
    RunFrames(2);
}

TEST_F(Resources, ClipsAreDecodedByTheEndOfTheirUrl)
{
    EXPECT_NEAR(Loaded<AudioClipPtr>("resource:///Tests/Audios/ding")->Length(), 0.5, 0.01);

    const std::string path = CacheFolder() + "/ding";
    // Both files hold the same Ogg data. Under .mp3 it goes to the wrong decoder and gives null.
    for (const char* ending : {".ogg", ".mp3"})
        WriteFile(path + ending, *BuiltInAssets().Read("Tests/Audios/ding.ogg"));
    EXPECT_NEAR(Loaded<AudioClipPtr>(path + ".ogg")->Length(), 0.5, 0.01);
    EXPECT_EQ(Loaded<AudioClipPtr>(path + ".mp3"), nullptr);
    EXPECT_EQ(TakeErrors().size(), 1);

    EXPECT_EQ(Loaded<AudioClipPtr>(path + "-dong.ogg"), nullptr);
    EXPECT_THAT(host.errors, ElementsAre("Failed to load audio clip: file://" + path + "-dong.ogg"));
}

TEST_F(Resources, ReachTheirWidgetUnlessItIsGoneAndTheActionRunsWhileTheAskerLives)
{
    const auto image = [] { return Object::Make("Picture")->Add<Image>(); };
    const Ref<Image> staying = image(), leaving = image();
    std::vector<std::string> actions;
    // The action is bound to the asker, which need not be the widget that gets the picture.
    const auto noting = [&](const Ref<Image>& asker, std::string name) {
        return Action(asker.get(), [&actions, name] { actions.push_back(name); });
    };
    ResourceManager::LoadFromResources("Tests/Pictures/quarters", leaving, noting(staying, "widget gone"));
    ResourceManager::LoadFromResources("Tests/Pictures/letters", 2, staying, noting(leaving, "asker gone"));
    // The widget of the first load and the asker of the second are gone before any answer. The
    // first action still runs, the second doesn't, though its picture arrives.
    leaving->object().Destroy();
    // Loading must go on while the game's time stands still.
    Clock::SetTimeScale(0);
    RunFrames(1);
    EXPECT_THAT(actions, ElementsAre("widget gone"));
    EXPECT_EQ(staying->sprite->Size(), (Vec2{61, 40}));
    EXPECT_TRUE(Scene::IsKept(ResourceManager::GetInstance()->object()));
}

TEST_F(Resources, TheMemoryCacheStopsAtItsCapacityAndIsTrimmedToWhatWasUsedLast)
{
    // The flag is shared because a miss answers after this function has returned and still needs
    // somewhere to write.
    const auto isHit = [](const std::string& url) {
        const auto answered = std::make_shared<bool>();
        ResourceManager::Load(url, Unowned([answered](TexturePtr) { *answered = true; }), false);
        return *answered;
    };
    const auto cached = [](const char* name, int size) {
        return Loaded<TexturePtr>(WritePicture(CacheFolder() + name, size), false);
    };
    const TexturePtr small = cached("/small", 100), first = cached("/first", 512), second = cached("/second", 512);
    const TexturePtr tooLate = cached("/late", 512);
    // This hit makes the oldest picture the one used last, which saves it from the trimming below.
    EXPECT_TRUE(isHit(CacheFolder() + "/small"));

    ResourceManager::CheckCache();
    EXPECT_TRUE(first->IsDestroyed() && second->IsDestroyed());
    // The late picture came when the cache was full, so it isn't the cache's to destroy.
    EXPECT_FALSE(small->IsDestroyed() || tooLate->IsDestroyed());
    EXPECT_THAT(host.log, Contains("w TextureLoader clean element: file://" + CacheFolder() + "/first"));
    EXPECT_FALSE(isHit(CacheFolder() + "/first"));
}

TEST_F(Resources, ACachedBuiltInPictureSurvivesALoadPastTheCache)
{
    Loaded<TexturePtr>("resource:///Tests/Pictures/quarters", false);
    // The second load goes past the cache and must not spoil the picture that the cache still
    // holds.
    EXPECT_FALSE(Loaded<TexturePtr>("resource:///Tests/Pictures/quarters")->IsDestroyed());
}

using WebResources = BackendTest;

TEST_F(WebResources, APictureIsFetchedOnceInThirtyDays)
{
    const std::string url = "https://api.zelto.test/packs/cover.png";
    // There is no such file yet. The failure is not remembered: the next load fetches the picture.
    EXPECT_EQ(Loaded<TexturePtr>(url), nullptr);
    EXPECT_THAT(host.errors, ElementsAre("Failed to load sprite: " + url));

    WritePicture(packsFolder + "/cover.png", 3);
    EXPECT_EQ(Loaded<TexturePtr>(url)->Width(), 3);
    // The disk copy, named by the MD5 of its address, is looked for a frame after the answer.
    RunFrames(1);
    EXPECT_TRUE(FileExists(DataFolder() + "/cache/texture/" + Md5::ComputeString(url)));

    WritePicture(packsFolder + "/cover.png", 5);
    // After 29 days the stored picture, 3 wide, is still given although the server has a new one;
    // one day more and the new one, 5 wide, is fetched.
    Clock::SetUtc(Clock::UtcMilliseconds() + 29 * kMillisecondsADay);
    EXPECT_EQ(Loaded<TexturePtr>(url)->Width(), 3);
    EXPECT_THAT(host.log, Contains(StartsWith("i Sprite cache hit: " + url + " => file:///")));

    Clock::SetUtc(Clock::UtcMilliseconds() + kMillisecondsADay);
    EXPECT_EQ(Loaded<TexturePtr>(url)->Width(), 5);
    RunFrames(1);
}

} // namespace
} // namespace Zelto
