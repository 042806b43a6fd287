/*
 * Checks how files, preferences and secrets are kept, using temporary folders. Files must be
 * replaced as a whole or not at all, also while two threads write and a third reads. Preferences
 * live in memory until they are saved to a file in the data folder. Secrets go to the system
 * keyring if there is one, apart for each data folder, and otherwise stay in memory.
 */
#include <cstdlib>
#include <filesystem>
#include <thread>

#include <gmock/gmock.h>

#include "engine/base/failure.h"
#include "engine/storage/files.h"
#include "engine/storage/folders.h"
#include "engine/storage/preferences.h"
#include "engine/storage/secure_store.h"
#include "tests/support/temporary_folders.h"

namespace engine {
namespace {

struct Storage : testing::Test
{
    TemporaryFolders folders;
};
using StorageThreads = Storage;

TEST_F(Storage, AFailedWriteLeavesTheOldFileAndNothingElse)
{
    // Nothing else makes new/folder, so WriteFile has to.
    const std::string file = DataFolder() + "/new/folder/a";
    WriteFile(file, "old");
    EXPECT_THROW(CopyFile(DataFolder() + "/missing", file), Failure);
    EXPECT_EQ(ReadFile(file), "old");
    // Counts the entries of the folder: one means that the failed copy left no partial file beside
    // the old one.
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(FolderOf(file)), {}), 1);
}

TEST_F(StorageThreads, AReaderNeverMeetsAHalfWrittenFile)
{
    // The two contents differ in letter and length, so a mixture or a cut file equals neither.
    const std::string file = DataFolder() + "/picture", black(300'000, 'b'), white(200'000, 'w');
    WriteFile(file, black);
    const auto write = [&](const std::string& bytes) {
        for (int i = 0; i < 20; ++i) {
            WriteFile(file, bytes);
            // The key is "b" or "w", and its value tells the reading loop how far that thread is.
            // At 19 it has written its last file.
            Preferences::SetInt(bytes.substr(0, 1), i);
            Preferences::Save();
        }
    };
    // The threads are joined when they go out of scope, also if the assertion below leaves the
    // test early. They are declared after the file name and the lambda that they use, so they end
    // before these.
    std::jthread first(write, black), second(write, white);
    while (Preferences::GetInt("b") < 19 || Preferences::GetInt("w") < 19) {
        const std::string bytes = ReadFile(file);
        ASSERT_TRUE(bytes == black || bytes == white);
    }
}

TEST_F(Storage, TracesNameNoFolderOfTheMachine)
{
    // The cache lies inside the data folder. If the data folder were replaced first, the cache
    // path would begin with <data>.
    SetFolders({.data = folders.Root() + "/app/", .cache = folders.Root() + "/app/cache"});
    EXPECT_EQ(WithoutMachineFolders(fmt::format("{0}/a, {1}/b, {0}", DataFolder(), CacheFolder())),
              "<data>/a, <cache>/b, <data>");
}

TEST_F(Storage, PreferencesOutliveTheRunOnceSaved)
{
    Preferences::SetInt("count", -3);
    Preferences::SetFloat("volume", 1);
    Preferences::SetString("name", "7");
    Preferences::SetInt("gone", 1);
    Preferences::DeleteKey("gone");
    Preferences::Save();
    Preferences::SetInt("unsaved", 1);

    Preferences::Reload();
    EXPECT_EQ(Preferences::GetInt("count"), -3);
    EXPECT_EQ(Preferences::GetFloat("volume"), 1);
    EXPECT_EQ(Preferences::GetString("name"), "7");
    // A text is not converted even if it looks like a number, so the fallback 5 comes back.
    EXPECT_EQ(Preferences::GetInt("name", 5), 5);
    EXPECT_FALSE(Preferences::HasKey("gone") || Preferences::HasKey("unsaved"));

    // The file breaks off in the middle. Reload must neither throw nor keep the values from
    // before.
    WriteFile(DataFolder() + "/preferences.json", "{\"count\":");
    Preferences::Reload();
    EXPECT_FALSE(Preferences::HasKey("count"));
}

TEST_F(Storage, WithoutAKeyringSecretsStayInMemory)
{
    // Points to a socket that does not exist and overwrites the address of a real session, so that
    // the keyring of whoever runs the test is not reached.
    setenv("DBUS_SESSION_BUS_ADDRESS", ("unix:path=" + folders.Root() + "/no-bus").c_str(), true);
    EXPECT_FALSE(SecureStore::UseSystemKeyring());
    SecureStore::Set("token", "secret");
    EXPECT_EQ(SecureStore::Get("token"), "secret");
    EXPECT_THAT(ListFiles(DataFolder()), testing::IsEmpty());
    SecureStore::DeleteAll();
    EXPECT_EQ(SecureStore::Get("token"), std::nullopt);
}

// Starts itself again inside a session bus and a keyring of its own.
TEST_F(Storage, TheKeyringKeepsTheSecretsOfEachDataFolder)
{
    // The variable tells the inner run from the outer one. Without it the inner run would start
    // yet another.
    if (!getenv("ZELTO_TEST_KEYRING")) {
        // The program's own path is passed behind the script, where the shell knows it as $0. HOME
        // is temporary and XDG_DATA_HOME unset, so the keyring's files land in the temporary
        // folder. The script ends with the inner run's exit code, which makes a failure there fail
        // the outer test too.
        const std::string command = fmt::format(
            R"(env -u XDG_DATA_HOME ZELTO_TEST_KEYRING=1 HOME='{0}' XDG_RUNTIME_DIR='{0}' dbus-run-session -- sh -c '
                   printf x | gnome-keyring-daemon --foreground --unlock --components=secrets & keyring=$!
                   "$0" --gtest_filter=Storage.TheKeyringKeeps*; result=$?
                   kill $keyring; wait; exit $result' '{1}')",
            folders.Root(), std::filesystem::canonical("/proc/self/exe").native());
        ASSERT_EQ(std::system(command.c_str()), 0);
        return;
    }
    // The keyring starts in the background and may not answer yet. 3000 tries 20 milliseconds
    // apart give it at least a minute.
    for (int tries = 0; !SecureStore::UseSystemKeyring(); ++tries) {
        ASSERT_LT(tries, 3000) << "The keyring did not start";
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
    }
    // Stands for a new start of the program with this data folder: what is found afterwards must
    // come from the keyring.
    const auto startIn = [&](const char* data) {
        SetFolders({.data = folders.Root() + data, .cache = CacheFolder()});
        EXPECT_TRUE(SecureStore::UseSystemKeyring()); // forgets what is in memory
    };
    startIn("/a");
    SecureStore::Set("token", "of a");
    SecureStore::Set("other", "of a too");
    SecureStore::Delete("other");
    startIn("/b");
    EXPECT_EQ(SecureStore::Get("token"), std::nullopt);
    SecureStore::Set("token", "of b");
    // Must delete only what belongs to /b; the token of /a is looked up again at the end.
    SecureStore::DeleteAll();
    startIn("/b");
    EXPECT_EQ(SecureStore::Get("token"), std::nullopt);
    startIn("/a");
    EXPECT_EQ(SecureStore::Get("token"), "of a");
    EXPECT_EQ(SecureStore::Get("other"), std::nullopt);
}

} // namespace
} // namespace engine
