/*
 * Checks which upgrade the app stores after asking the backend, and when a stored one is offered.
 * Check() writes the answer into the preferences, and GetUpgradeInfo() reads it from there and
 * compares it with the running version. The first test goes through the backend, the second writes
 * the preference itself.
 */
#include "shell/start/app_version.h"

#include "engine/storage/preferences.h"
#include "foundation/app/host_values.h"
#include "tests/support/backend_test.h"

namespace Zelto {

using AppVersionTest = BackendTest;

TEST_F(AppVersionTest, EveryReplyReplacesTheStoredUpgradeAndNoReplyKeepsIt)
{
    const auto check = [&](const std::string& fault) {
        // Clears the fault of the previous call, so that each check meets just its own.
        backend.Tell("mend");
        backend.Tell("fault /api/version/update " + fault);
        AppVersion::Check();
        RunSeconds(1);
        const auto info = AppVersion::GetUpgradeInfo();
        return info ? info->version : "none";
    };
    const auto answer = [](int code, const char* version, const char* url) {
        return fmt::format(R"(answer {{"code":{},"data":{{"update_info":"new","url":"{}","version":"{}"}}}})", code,
                           url, version);
    };
    EXPECT_FALSE(AppVersion::GetUpgradeInfo());

    // A reply without a usable upgrade, be it a bad code, an empty url or nonsense, wipes the
    // stored version 2. A refused connection or status 500 leaves it.
    const std::pair<std::string, const char*> cases[] = {
        {answer(100, "3", "u"), "3"},
        {answer(500, "3", "u"), "none"},
        {answer(100, "3", ""), "none"},
        {R"(answer {"code":100})", "none"},
        {"nonsense", "none"},
        {"refuse", "2"},
        {"status 500", "2"},
    };
    for (const auto& [fault, version] : cases) {
        // Every case starts from a stored version 2; otherwise "none" could be left over from the
        // case before.
        ASSERT_EQ(check(answer(100, "2", "u")), "2");
        EXPECT_EQ(check(fault), version) << fault;
    }
    EXPECT_EQ(Preferences::GetString("app_upgrade_info"),
              R"({"version":"2","url":"u","need_force_update":false,"need_update":false,"update_info":"new"})");
}

TEST_F(AppVersionTest, AnInstalledVersionIsNotOffered)
{
    // Parts are compared as numbers, so 1.10 is above 1.9.3, and a missing part counts as zero, so
    // 2.0 equals 2. Over an empty running version, 3 is offered.
    const std::tuple<const char*, const char*, bool> cases[] = {
        {"9.9.9", "9.9.9", false}, {"9.9.9", "9.9.8", true}, {"1.10", "1.9.3", true}, {"1.9", "1.10", false},
        {"2.0", "2", false},       {"2.0.1", "2", true},     {"v3", "3.1", false},    {"3", "", true},
    };
    for (const auto& [offered, running, isOffered] : cases) {
        Preferences::SetString("app_upgrade_info", ToJson(UpgradeInfo{.version = offered, .need_force_update = true}));
        HostValues::VERSION = running;
        EXPECT_EQ(AppVersion::GetUpgradeInfo().has_value(), isOffered) << offered << " over " << running;
    }
}

} // namespace Zelto
