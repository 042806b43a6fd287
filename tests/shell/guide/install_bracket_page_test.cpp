/*
 * Launches the bracket page twice and checks that its back button, invisible after the first run,
 * is opaque again during the second.
 */
#include "shell/guide/install_bracket_page.h"

#include "engine/ui/image.h"
#include "tests/support/engine_test.h"
#include "tests/support/recording_host.h"

namespace Zelto {

using BracketPage = EngineTest;

TEST_F(BracketPage, TheWayBackIsSeenAgainAtTheNextLaunch)
{
    const RecordingHost host;
    const auto page =
        Scene::Build("Canvas [Canvas]\n  Page use=App/Pages/InstallBracketPage")->Get<InstallBracketPage>("Page");
    const auto back = page->Get<Image>("BackHomeButton");
    page->Launch({});
    ASSERT_TRUE(RunUntil([&] { return !page->IsActive(); }));
    // Confirms the faded state first, or the final check would prove nothing.
    ASSERT_EQ(back->color.a, 0);

    page->Launch({});
    RunSeconds(6);
    EXPECT_EQ(back->color.a, 1);
}

} // namespace Zelto
