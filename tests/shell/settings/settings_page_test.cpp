#include "tests/support/backend_test.h"
#include "tests/support/tapping.h"

namespace Zelto {
namespace {

using SettingsPageTest = BackendTest;

TEST_F(SettingsPageTest, GivesUpOnAnUploadOfWhichNothingIsHeard)
{
    LogIn();
    Scene::Build("Canvas [Canvas]\n  Settings use=App/Prefabs/Settings");
    RunFrames(2);
    TapOn("SubmitBtn"); // Here the host keeps no logs, and the uploader finds no folder.
    RunSeconds(59);
    EXPECT_TRUE(Scene::Find("UnloadTrans")->IsActive());
    RunSeconds(2);
    EXPECT_FALSE(Scene::Find("UnloadTrans")->IsActive());
    EXPECT_TRUE(Scene::Find("SubmitFeedbackTrans/Failed")->IsActive());
}

} // namespace
} // namespace Zelto
