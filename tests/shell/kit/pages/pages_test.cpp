/*
 * Checks how pages come and go: the preface scales its title and entrance in and out, and a spoken
 * line ends with its page. The tests advance time in steps and look at scales, callbacks and the
 * playing voice in between.
 */
#include "shell/kit/pages/preface.h"
#include "tests/support/engine_test.h"
#include "tests/support/recording_host.h"

namespace Zelto {

class KitPages : public EngineTest
{
    RecordingHost mHost;
};

TEST_F(KitPages, ThePrefaceBringsTheTitleThenTheEntranceAndTakesBothAway)
{
    const Ref<Object> page = Scene::Build("Page hidden [Zelto.Preface _Title=Title _Entrance=Entrance]\n"
                                          "  Title [Image]\n  Entrance [Button]");
    const auto scale = [&](const char* name) { return page->Get(name)->Scale().x; };
    int done = 0;
    page->Get<Preface>()->Show({this, [&] { ++done; }});
    // Each row is a wait in seconds and the two scales due at its end. Added up, the title peaks
    // at 0.4 and rests at 0.8, the entrance is still at 0 at 1.2 and peaks at 1.6, and the
    // callback is due at 1.8.
    const std::array<float, 3> steps[] = {
        {0.4, 1.2, 0}, {0.2, 0.9, 0}, {0.2, 1, 0}, {0.4, 1, 0}, {0.4, 1, 1.1}, {0.2, 1, 1},
    };
    for (const auto& [seconds, title, entrance] : steps) {
        EXPECT_EQ(done, 0);
        // Rounded because 0.4f * 60 is not exactly 24.
        RunFrames(std::lround(seconds * 60));
        EXPECT_NEAR(scale("Title"), title, 1e-3);
        EXPECT_NEAR(scale("Entrance"), entrance, 1e-3);
    }
    EXPECT_EQ(done, 1);

    // Adds 1 only while the page is active, so a total of 2 shows that the callback runs before
    // the page is hidden.
    page->Get<Preface>()->Dismiss({this, [&] { done += page->IsActive(); }});
    RunSeconds(0.2);
    EXPECT_EQ(done, 2);
    EXPECT_EQ(scale("Title") + scale("Entrance"), 0);
    EXPECT_FALSE(page->IsActive());
}

TEST_F(KitPages, ALeavingPageCutsItsOwnLineButNotTheNextPages)
{
    const Ref<Object> first = Scene::Build("First [Zelto.SpokenLine voice=login_phone delay=0]");
    RunSeconds(0.5);
    const Ref<Object> second = Scene::Build("Second [Zelto.SpokenLine voice=login_code delay=0]");
    RunSeconds(0.5);
    // The voice playing now belongs to the second page, so the first one must leave it alone.
    first->SetActive(false);
    EXPECT_TRUE(Behaviour::IsDubAudioPlaying());
    second->Destroy();
    EXPECT_FALSE(Behaviour::IsDubAudioPlaying());
}

} // namespace Zelto
