/*
 * Plays the login scene through taps and stepped time against the local backend, then judges it by
 * the notice on screen, the body of the last request, the events and the account that the app
 * holds. A test first tells the backend which fault to give, then taps, then runs frames so that
 * the answer can arrive. What the scene shows at its start is chosen through GameTmpDataManager
 * before it is loaded. The area codes are checked apart from this, without a scene.
 */
#include "engine/puppet/puppet.h"
#include "foundation/account/player_account_manager.h"
#include "foundation/app/host_values.h"
#include "foundation/navigation/game_tmp_data_manager.h"
#include "foundation/settings.h"
#include "shell/login/area_codes.h"
#include "shell/login/login_scene.h"
#include "tests/support/backend_test.h"
#include "tests/support/tapping.h"

namespace Zelto {
namespace {

using testing::Contains;
using testing::StartsWith;

// The end of the text decides: 8613800000000 passes for area 0 because its last eleven digits are
// a number of that area, while a trailing x spoils the same number. In area 3 the leading zero
// belongs to the number, so 912345678 is refused.
TEST(AreaCodeTest, AcceptsWhatEndsInANumberOfItsArea)
{
    const std::tuple<int, const char*, bool> cases[] = {
        {0, "13800000000", true},   {0, "12800000000", false},  {0, "16800000000", false}, {0, "1380000000", false},
        {0, "8613800000000", true}, {0, "13800000000x", false}, {1, "91234567", true},     {1, "81234567", false},
        {2, "61234567", true},      {2, "51234567", false},     {3, "0912345678", true},   {3, "912345678", false},
    };
    for (const auto& [area, number, isGood] : cases)
        EXPECT_EQ(kAreaCodes[area].Accepts(number), isGood) << number;
}

class LoginTest : public BackendTest
{
protected:
    // The base class has already made the app object, and it has to outlive the scene loads in
    // these tests.
    LoginTest() { Scene::KeepAcrossLoads(HostValues::sApp->object()); }

    void Open()
    {
        Scene::Load("02.Login");
        RunSeconds(0.6);
        login = Scene::First<LoginScene>();
    }
    // Leaves the page ready for GetCode, with the terms agreed to and a number filled in. The name
    // of the page has to be set before Open, as the scene is loaded there.
    void OpenPhonePage(std::string_view number = "13800000000")
    {
        GameTmpDataManager::instance.mLoginSubSceneName = "PhonePage";
        Open();
        login->agreeToggle->SetOn(true);
        login->phoneInput->SetValue(number);
    }
    static void TapAndWait(std::string_view button, double seconds = 0.6)
    {
        TapOn(button);
        RunSeconds(seconds);
    }
    static std::string Notice() { return Scene::Find("Toast(Clone)")->FindInTree<Text>()->text; }
    static bool IsShown(std::string_view path) { return Scene::Find(path)->IsActive(); }
    // Takes all requests received so far and keeps the last, so a second call needs a new request
    // in between. With none received, back() would have nothing to return.
    std::string LastBody() { return TakeReceived().back()["body"].AsString(); }

    Ref<LoginScene> login;
};

TEST_F(LoginTest, EachRefusalHasItsWordsAndFreesTheButtonAgain)
{
    // Each fault is set for one request, so it is used up by its own tap and the next case starts
    // from a working backend. That the next tap gets its own notice also shows that the button
    // works again.
    const auto tryAll = [&](const std::string& path, const char* button,
                            std::initializer_list<std::pair<const char*, const char*>> cases) {
        for (const auto& [fault, notice] : cases) {
            backend.Tell("fault " + path + " times 1 " + fault);
            TapAndWait(button);
            EXPECT_EQ(Notice(), notice) << fault;
            // Notice() looks the toast up by name, so the old one gets time to go before the next
            // case.
            RunSeconds(1.6);
        }
    };
    OpenPhonePage();
    tryAll("/api/member/verify/code", "GetCode",
           {{"code 121", "发送失败"}, {"code 7", "发送失败，请检查网络"}, {"nonsense", "发送失败，请检查网络"}});
    // All faults are used up by now, so this request succeeds and brings the page on which the
    // second group of cases taps.
    TapAndWait("GetCode");
    login->codeInput->SetValue("123456");
    tryAll("/api/member/login", "VerifyCodePage/Login",
           {{"code 7", "登录失败，请检查网络"},
            {"code 101", "验证码错误，请重新输入"},
            {"nonsense", "登录失败，请检查网络"},
            {R"(answer {"code":100})", "登录失败，请检查网络"}});
    // The last case answered with code 100, which means success elsewhere, but without any data;
    // that must not count as a login.
    EXPECT_FALSE(PlayerAccountManager::IsLogin());
}

// Code 122 refuses a new message, yet the scene still has to move on to the code page, since an
// earlier code may be in the user's hands. The login on that page then succeeds.
TEST_F(LoginTest, WhoAsksTooOftenCanEnterTheCodeThatHasArrived)
{
    OpenPhonePage();
    backend.Tell("fault /api/member/verify/code code 122");
    TapAndWait("GetCode");
    EXPECT_EQ(Notice(), "发送的太频繁了哦");
    login->codeInput->SetValue("123456");
    TapAndWait("VerifyCodePage/Login");
    EXPECT_TRUE(PlayerAccountManager::IsLogin());
}

// The answer takes two seconds and the scene is replaced right after the tap, so the reply finds
// no login scene. Three seconds of frames leave room for it, and the event must be sent all the
// same.
TEST_F(LoginTest, ACodeThatArrivesAfterTheSceneIsStillReported)
{
    OpenPhonePage();
    backend.Tell("fault /api/member/verify/code slow 2");
    TapOn("GetCode");
    Scene::Load("01.Permission");
    RunSeconds(3);
    EXPECT_THAT(TakeEvents(), Contains(StartsWith("login_send_code_success")));
}

// The prefix goes into the request but not into the text for the user: 91234567 is sent as
// 85291234567, while the description shows the number as typed.
TEST_F(LoginTest, ThePickerPutsItsPrefixBeforeTheNumber)
{
    OpenPhonePage();
    Scene::Find("AreacodeBtn")->Get<Button>()->onClick.Send();
    RunSeconds(0.6);
    TapAndWait("areacodeUI/Button1");
    EXPECT_FALSE(IsShown("AreacodePage"));

    login->phoneInput->SetValue("91234567");
    TapAndWait("GetCode");
    EXPECT_THAT(LastBody(), testing::AllOf(testing::HasSubstr("\"85291234567\""), testing::HasSubstr("overseas")));
    EXPECT_EQ(login->txtVerifyCodeDesc->text, "验证码已发送至：91234567");
}

// The stored sex "1" must tick the girl's box, and confirming writes it back as "girl". "Confirm"
// is no age range, so no age is chosen, the age button stays locked, and skipping stores an empty
// age: together "girl/".
TEST_F(LoginTest, EditingUnderstandsTheNumberedSexAndLeavesAnUnknownAgeOpen)
{
    LogIn();
    PlayerAccountManager::GetInstance().GetAccount()->sex = "1";
    PlayerAccountManager::GetInstance().GetAccount()->ageRange = "Confirm";
    GameTmpDataManager::instance.mIsOpenSexAndAgePage = true;
    Open();
    EXPECT_TRUE(IsShown("girl/Background/Checkmark"));
    TapAndWait("SexPage/Confirm");
    EXPECT_FALSE(login->btnConfirmAge->clickable);

    TapOn("AgePage/Skip");
    const Account& account = *PlayerAccountManager::GetInstance().GetAccount();
    EXPECT_EQ(account.sex + "/" + account.ageRange, "girl/");
}

TEST_F(LoginTest, AFailedSessionCheckCanBeRepeatedOrGivenUp)
{
    LogIn();
    OpenPhonePage();
    backend.Tell("fault /api/member/session/check status 500");
    login->AutoLogin();
    RunSeconds(0.2);
    EXPECT_EQ(Scene::Find("Failed/Cat")->Get<Puppet>()->Current(), "yihuo");

    TapAndWait("Failed/ReloadButton");
    // Drops the requests of the first reload, so that the count below covers the second tap alone.
    // If each failure added another handler to the button, that tap would send two requests.
    TakeReceived();
    TapAndWait("Failed/ReloadButton");
    EXPECT_EQ(TakeReceived().size(), 1u) << "handlers must not pile up";

    TapAndWait("Failed/BackHomeButton");
    EXPECT_FALSE(PlayerAccountManager::IsLogin());
    TapOn("PhonePage/Skip"); // Fails while the panel covers it.
}

TEST_F(LoginTest, TheSessionCheckTellsOfAnExpiredSession)
{
    LogIn();
    OpenPhonePage();
    backend.Tell("expire");
    login->AutoLogin();
    RunSeconds(0.2);
    EXPECT_EQ(Notice(), "登录已过期，请重新登录！");
}

TEST_F(LoginTest, TheSampleTriesTheTestLoginAndKeepsNoAccount)
{
    // The settings are put in before the canvas is built, so each run starts a new sample with its
    // own code. The notice is read while that canvas still stands.
    const auto tryCode = [&](const char* code) {
        BuildSettings settings = GetBuildSettings();
        settings.testPhone = "13800000000";
        settings.testCode = code;
        SetBuildSettings(settings);
        const Ref<Object> canvas = Scene::Build("Canvas [Canvas] [Zelto.LoginRequestSample]");
        RunSeconds(0.2);
        const std::string notice = Notice();
        canvas->Destroy();
        return notice;
    };
    EXPECT_EQ(tryCode("000000"), "验证码错误");
    EXPECT_EQ(tryCode("123456"), "登录成功");
    backend.Tell(R"(fault /api/member/login answer {"code":100})");
    EXPECT_EQ(tryCode("123456"), "网络异常");
    EXPECT_FALSE(PlayerAccountManager::IsLogin());
}

} // namespace
} // namespace Zelto
