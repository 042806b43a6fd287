/*
 * Tests the home scene and small widgets that appear around it. OpenCarousel loads the real scene
 * on a given planet, and the tests then look at card sizes, arrows, the curtain, the account
 * button and the account page. State that outlives a scene, such as the account, the preferences
 * and the page wish, is set before each opening. The mask and the star are tried without the home
 * scene.
 */
#include "engine/device/screen.h"
#include "engine/scene/template.h"
#include "engine/storage/preferences.h"
#include "foundation/account/player_account_manager.h"
#include "foundation/navigation/game_tmp_data_manager.h"
#include "foundation/saves/global_game_save.h"
#include "shell/account/account_profile_page.h"
#include "shell/home/planet_carousel.h"
#include "shell/kit/widgets/star.h"
#include "shell/kit/widgets/transparent_mask.h"
#include "shell/loading/scene_transfer.h"
#include "tests/support/engine_test.h"
#include "tests/support/recording_host.h"

namespace Zelto {
namespace {

class HomeWidgets : public EngineTest
{
protected:
    HomeWidgets() { GlobalGameSave::Register(); }

    /// The real scene, opened on the planet of a series.
    static Ref<PlanetCarousel> OpenCarousel(int recentSeries)
    {
        // Written before the scene loads, so that the carousel finds it when it picks the planet
        // to open on.
        Preferences::SetInt("PlanetRecentEntered", recentSeries);
        Scene::Load("03.Home");
        RunFrames(1);
        const Ref<PlanetCarousel> carousel = Scene::First<PlanetCarousel>();
        carousel->InitNewPlanet();
        RunFrames(2);
        return carousel;
    }

    RecordingHost mHost;
};

TEST_F(HomeWidgets, TheCentreCardIsLargeAndOpaqueAndCardsGrowWhileTheRowMoves)
{
    const Ref<Object> cards = OpenCarousel(5)->Get("CardScrollView/Viewport/Content");
    // The card of series 5 is at place 3, and each place moves the row 438 units to the left.
    EXPECT_EQ(cards->AnchoredPosition().x, 3 * -438);
    for (const Ref<Object>& card : cards->Children()) {
        const float expected = card->Place() == 3 ? 1 : 0.5f;
        EXPECT_EQ(card->Scale().x, expected) << card->name;
        EXPECT_EQ(card->Get<Image>()->color.a, expected) << card->name;
    }

    // Halfway between places 2 and 3 both cards are equally far from the centre, so they must have
    // the same size. It is 0.775, a little above the 0.75 midway between 0.5 and 1.
    cards->SetAnchoredPosition({2.5f * -438, 0});
    RunFrames(1);
    EXPECT_FLOAT_EQ(cards->Child(2)->Scale().x, 0.775f);
    EXPECT_FLOAT_EQ(cards->Child(3)->Scale().x, 0.775f);
}

TEST_F(HomeWidgets, TheArrowsFollowTheScreensShape)
{
    const Ref<PlanetCarousel> carousel = OpenCarousel(5);
    const Ref<Object> next = carousel->Get("Arrows/LeftBtn"), previous = carousel->Get("Arrows/RightBtn");
    const struct
    {
        ScreenSize screen;
        float fromEdge;
    } cases[] = {{{1600, 2560}, 147.75f}, {{1080, 2400}, 84.56f}, {{2560, 1600}, 1448.4f}};
    for (const auto& [screen, fromEdge] : cases) {
        SetScreen(screen);
        RunFrames(1);
        EXPECT_NEAR(next->AnchoredPosition().x, fromEdge, 0.01);
        EXPECT_NEAR(previous->AnchoredPosition().x, -fromEdge, 0.01);
        // The button called LeftBtn belongs on the right: counted from the middle of the canvas,
        // it lies half the width minus `fromEdge` away.
        EXPECT_NEAR(next->WorldPosition().x * kCanvasUnitsPerWorldUnit, CanvasSize().x / 2 - fromEdge, 0.1);
    }
}

TEST_F(HomeWidgets, ACurtainThatAGameLeftClosedOpens)
{
    const Ref<Object> curtain =
        Scene::Build(R"(Curtain [Canvas] [Zelto.SceneTransfer left1=Panel left2=Panel right=Panel]
  Panel
  Left1In
  Left1Out
  Left2In
  Left2Out
  RightIn
  RightOut)");
    // Opening the carousel loads a scene, which would otherwise take the curtain with it.
    Scene::KeepAcrossLoads(*curtain);
    curtain->Get<SceneTransfer>()->Show();
    RunSeconds(1);

    OpenCarousel(1);
    // The curtain is still up just after the scene opens and must be gone within the next second,
    // so it opens over time and not at once.
    EXPECT_TRUE(curtain->IsActive());
    RunSeconds(1);
    EXPECT_FALSE(curtain->IsActive());
}

TEST_F(HomeWidgets, TheAccountButtonShowsABoyAsABoy)
{
    for (const std::string sex : {"boy", "girl"}) {
        PlayerAccountManager::GetInstance().SetAccount(Account{.session = "s", .id = "1", .sex = sex});
        const Ref<PlanetCarousel> mainView = OpenCarousel(1);
        EXPECT_FALSE(mainView->Get("LoginBtn")->IsActive());
        EXPECT_TRUE(mainView->Get("UserBtn")->IsActive());
        // The girl's picture is the one that is switched, so for "boy" it must be hidden.
        EXPECT_EQ(mainView->Get("UserBtn/GrilsImg")->IsActive(), sex == "girl");
    }
}

TEST_F(HomeWidgets, TheAccountPageReopensOnceAndOnlyWithAnAccount)
{
    const auto arrivesWithPageOpen = [] {
        OpenCarousel(1);
        return Scene::First<AccountProfilePage>()->IsActive();
    };
    GameTmpDataManager::instance.mIsOpenUserInfo = true;
    EXPECT_FALSE(arrivesWithPageOpen());
    PlayerAccountManager::GetInstance().SetAccount(Account{.session = "s", .id = "1"});
    // The wish was set while nobody was logged in. That opening used it up, so logging in later
    // must not bring the page up.
    EXPECT_FALSE(arrivesWithPageOpen()) << "the guest's wish was kept";

    GameTmpDataManager::instance.mIsOpenUserInfo = true;
    EXPECT_TRUE(arrivesWithPageOpen());
    // The wish is spent by the first opening, and a second arrival finds the page closed.
    EXPECT_FALSE(arrivesWithPageOpen());
}

TEST_F(HomeWidgets, TheFirstShowingsEndTakesTheOneMaskDown)
{
    const Ref<Component> owner = Scene::Build("Canvas [Canvas]")->Get<Component>();
    TransparentMask::Show(owner, 1.5f);
    RunSeconds(1);
    // This second showing starts at 1 second and would last until 2.5, but the first ends at 1.5.
    // The mask is therefore expected up at 1.4 seconds and down at 1.6.
    TransparentMask::Show(owner, 1.5f);
    ASSERT_EQ(Scene::All<TransparentMask>().size(), 1u);
    RunSeconds(0.4);
    EXPECT_TRUE(Scene::First<TransparentMask>()->IsActive());
    RunSeconds(0.2);
    EXPECT_FALSE(Scene::First<TransparentMask>()->IsActive());
}

TEST_F(HomeWidgets, AStarWakesAndSleepsAgain)
{
    const Ref<Object> star = Template::Load("App/Kit/Star")->Copy();
    const SpritePtr asleep = star->Get<Image>()->sprite;
    star->Get<Star>()->SetHighlighted(true);
    // Textures are compared because the sprite objects themselves may differ while showing the
    // same picture.
    EXPECT_NE(star->Get<Image>()->sprite->texture, asleep->texture);
    star->Get<Star>()->SetHighlighted(false);
    EXPECT_EQ(star->Get<Image>()->sprite->texture, asleep->texture);
}

} // namespace
} // namespace Zelto
