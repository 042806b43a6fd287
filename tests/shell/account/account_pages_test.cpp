/*
 * Builds the account pages from their templates and reads the labels a player would see, first as
 * a guest and then logged in. The information page is driven by taps, and the trace tells which
 * address each row hands to the browser.
 */
#include "engine/ui/text.h"
#include "foundation/account/player_account_manager.h"
#include "foundation/app/app_config.h"
#include "foundation/app/host_values.h"
#include "tests/support/backend_test.h"
#include "tests/support/tapping.h"

namespace Zelto {
namespace {

using AccountPagesTest = BackendTest;

std::string LineAt(std::string_view path)
{
    return Scene::Find(path)->Get<Text>()->text;
}

TEST_F(AccountPagesTest, ShowsBareLabelsForAGuestAndUnderstandsTheNumberedSex)
{
    constexpr char kPage[] = "Canvas [Canvas]\n  Page use=App/Pages/AccountProfilePage";
    const Ref<Object> canvas = Scene::Build(kPage);
    EXPECT_EQ(LineAt("Board/Phone"), "<color=#999999>账号：</color>");
    EXPECT_EQ(LineAt("Board/Sex"), "<color=#999999>性别：</color>未设置");
    EXPECT_EQ(LineAt("Board/Age"), "<color=#999999>年龄：</color>未设置");
    // The guest's page has to go first, because LineAt searches the whole scene by path and could
    // otherwise read the old labels.
    canvas->Destroy();

    LogIn();
    // The sex is stored as the text "0" before the page is built, and the page has to turn it into
    // a word.
    PlayerAccountManager::GetInstance().GetAccount()->sex = "0";
    Scene::Build(kPage);
    EXPECT_EQ(LineAt("Board/Sex"), "<color=#999999>性别：</color>男");
}

TEST_F(AccountPagesTest, EveryRowOfTheInformationPageLeadsWhereItSays)
{
    HostValues::DEVICE_ID = "abc123";
    Scene::Build("Canvas [Canvas]\n  Page use=App/Pages/MoreInformationPage");
    RunFrames(2);
    EXPECT_EQ(LineAt("DeviceNumberBg/ID"), "设备ID：abc123");

    for (const auto& [row, url] : {std::pair{"BtnZelto", AppConfig::URL_OFFICIAL_WEB()},
                                   {"BtnUserAgreement", AppConfig::URL_TERMS()},
                                   {"BtnPrivacyPolicy", AppConfig::URL_PRIVACY()}}) {
        TapOn(row);
        // Taking the trace after each tap ties the address to the row just tapped.
        EXPECT_THAT(TakeTrace(), testing::Contains("browser " + url));
    }

    // The way back is covered until the code is closed.
    TapOn("BtnCustomerService");
    RunFrames(1);
    TapOn("ButtonClose");
    TapOn("NaviBack");
    EXPECT_FALSE(Scene::Find("Page")->IsActive());
}

} // namespace
} // namespace Zelto
