/*
 * Deletes an account once while copying the state on disk just before each rename or removal, as
 * if the app were killed there. Every copy is then put back, the account manager is initialised
 * and the deletion resumed. Each start must end either logged in with the save present or logged
 * out with no trace of the family.
 */
#include "shell/account/deletion.h"

#include <filesystem>
#include <list>

#include <fcntl.h>
#include <sys/syscall.h>
#include <unistd.h>

#include "engine/storage/files.h"
#include "engine/storage/preferences.h"
#include "engine/storage/secure_store.h"
#include "foundation/account/player_account_manager.h"
#include "foundation/app/host_values.h"
#include "foundation/saves/player_save_data_manager.h"
#include "tests/support/backend_test.h"

// Whatever is written or deleted on disk passes one of these two.

static std::function<void()> sBeforeChange;

// Defined in the test program, this takes the place of the C library's function of the same name.
// It passes the work on to renameat, a different function, so it does not call itself.
extern "C" int rename(const char* from, const char* to) noexcept
{
    if (sBeforeChange)
        sBeforeChange();
    return renameat(AT_FDCWD, from, AT_FDCWD, to);
}

extern "C" int unlinkat(int folder, const char* path, int flags) noexcept
{
    if (sBeforeChange)
        sBeforeChange();
    // The system call is made directly, because calling unlinkat by name would enter this function
    // again without end.
    return int(syscall(SYS_unlinkat, folder, path, flags));
}

namespace Zelto {
namespace {

/// What a tablet finds when it starts after a kill.
struct Remains
{
    std::string folder;
    // An empty optional records that the key was absent, and Restore then deletes it instead of
    // storing an empty text.
    std::map<std::string, std::optional<std::string>> secrets;

    explicit Remains(std::string copy) : folder(std::move(copy))
    {
        std::filesystem::copy(DataFolder(), folder, std::filesystem::copy_options::recursive);
        for (const char* key : {"user-session", "user-deletions"})
            secrets[key] = SecureStore::Get(key);
    }

    void Restore() const
    {
        DeletePath(DataFolder());
        std::filesystem::copy(folder, DataFolder(), std::filesystem::copy_options::recursive);
        for (const auto& [key, secret] : secrets)
            secret ? SecureStore::Set(key, *secret) : SecureStore::Delete(key);
        // The files were exchanged underneath the preferences, so they are read again.
        Preferences::Reload();
    }
};

using DeletionTest = BackendTest;

/// The files that tell of the family.
std::string TracesOf(const std::string& phone)
{
    // A file counts if it lies under a player folder, is a PNG, or contains the phone number. An
    // empty result means none of the three was found.
    std::string traces;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(DataFolder()))
        if (entry.is_regular_file() &&
            (entry.path().native().find("/player/") != std::string::npos || entry.path().extension() == ".png" ||
             ReadFile(entry.path()).find(phone) != std::string::npos))
            traces += entry.path().filename().native() + " ";
    return traces;
}

TEST_F(DeletionTest, IsWholeOrNotBegunWheneverTheAppIsKilled)
{
    const std::string phone = "13812345678";
    PlayerAccountManager& accounts = PlayerAccountManager::GetInstance();
    LogIn(phone);
    const std::string player = PlayerSaveDataManager::GetInstance().GetPlayerDataDir();
    WriteFile(DataFolder() + "/tmp/drawing.png", "a drawing");
    WriteFile(player + "/draw.save", R"({"collectImgPath":"/tmp/drawing.png"})");
    WriteFile(player + "/agreed/draw.save", "{}");

    // The backend refuses the delete request, so the local files must vanish without its consent.
    backend.Tell("fault /api/member/delete refuse");
    std::list<Remains> kills;
    sBeforeChange = [&] { kills.emplace_back(fmt::format("{}/kill-{}", CacheFolder(), kills.size())); };
    Deletion::Begin();
    // Cleared before the replay, since Restore deletes files too and would add new copies to the
    // list being walked.
    sBeforeChange = {};
    // The finished deletion is replayed as well, as the last possible moment of a kill.
    kills.emplace_back(CacheFolder() + "/whole");
    EXPECT_EQ(TracesOf(phone), "");

    int notBegun = 0;
    for (const Remains& remains : kills) {
        // A fresh app object stands for a new process, so nothing attached to the old one reaches
        // into the next replay.
        HostValues::sApp->object().Destroy();
        HostValues::sApp = Object::Make("App")->Add<Component>();
        remains.Restore();
        accounts.Init();
        Deletion::Resume();
        notBegun += accounts.IsLogin();
        EXPECT_EQ(FileExists(player + "/draw.save"), accounts.IsLogin()) << remains.folder;
        EXPECT_TRUE(accounts.IsLogin() || TracesOf(phone).empty()) << TracesOf(phone);
    }
    // The first copy is taken before anything has changed, so that start still finds the login.
    // From the second copy on, the deletion has to be carried through.
    EXPECT_EQ(notBegun, 1);
    // Without any call of the hook the list would hold just the finished state, and the loop would
    // prove very little.
    EXPECT_GT(kills.size(), 6u);
}

} // namespace
} // namespace Zelto
