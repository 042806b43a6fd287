/*
 * Keeps secrets in a map by data folder and key, and mirrors them to the desktop's keyring through
 * libsecret once UseSystemKeyring has found it open. Get asks the keyring only about keys the map
 * doesn't know; Set and Delete change the map first, so the run sees the new state even if the
 * keyring fails. AskKeyring guards these accesses and logs their errors. One mutex covers it all
 * and is held during keyring calls, so a slow answer delays other callers.
 */
#include "engine/storage/secure_store.h"

#include <map>
#include <mutex>

#include <libsecret/secret.h>

#include "engine/base/log.h"
#include "engine/storage/folders.h"

namespace engine::SecureStore {
namespace {

constexpr int kKeyringAnswerMs = 1000;
// The lookups below pass these attribute names as plain text, so both must agree.
const SecretSchema kSchema{"app.SecureStore",
                           SECRET_SCHEMA_NONE,
                           {{"folder", SECRET_SCHEMA_ATTRIBUTE_STRING}, {"key", SECRET_SCHEMA_ATTRIBUTE_STRING}}};

std::mutex sMutex;
bool sUsesKeyring = false;
/// By data folder and key: what this run has read or written. It stands in when the keyring fails.
std::map<std::string, std::map<std::string, std::optional<std::string>>> sKnown;

/// libsecret waits over a minute for a service that hangs, and asks the user to open one that is locked.
bool IsKeyringOpen()
{
    g_autoptr(GDBusConnection) bus = g_bus_get_sync(G_BUS_TYPE_SESSION, nullptr, nullptr);
    if (!bus)
        return false;
    // GLib otherwise ends the process when the shared session bus closes.
    g_dbus_connection_set_exit_on_close(bus, false);
    // Reads the Locked property of the default collection, without starting the service and with a
    // time limit.
    g_autoptr(GVariant) answer = g_dbus_connection_call_sync(
        bus, "org.freedesktop.secrets", "/org/freedesktop/secrets/aliases/default", "org.freedesktop.DBus.Properties",
        "Get", g_variant_new("(ss)", "org.freedesktop.Secret.Collection", "Locked"), G_VARIANT_TYPE("(v)"),
        G_DBUS_CALL_FLAGS_NO_AUTO_START, kKeyringAnswerMs, nullptr, nullptr);
    if (!answer)
        return false;
    g_autoptr(GVariant) locked = nullptr;
    g_variant_get(answer, "(v)", &locked);
    // Only a plain "false" counts as open.
    return g_variant_is_of_type(locked, G_VARIANT_TYPE_BOOLEAN) && !g_variant_get_boolean(locked);
}

template <class Call>
void AskKeyring(Call call)
{
    if (!sUsesKeyring)
        return;
    // Asked before each access, since the user may lock the keyring during the run.
    if (!IsKeyringOpen())
        return LogWarning("The keyring is locked or does not answer");
    g_autoptr(GError) error = nullptr;
    call(DataFolder().c_str(), &error);
    if (error)
        LogWarning("The keyring failed: {}", error->message);
}

} // namespace

bool UseSystemKeyring()
{
    const std::lock_guard lock(sMutex);
    // Forgets earlier answers so that Get asks the keyring; secrets set before this call are
    // dropped too.
    sKnown.clear();
    return sUsesKeyring = IsKeyringOpen();
}

bool OutlastsRun()
{
    const std::lock_guard lock(sMutex);
    return sUsesKeyring;
}

std::optional<std::string> Get(const std::string& key)
{
    const std::lock_guard lock(sMutex);
    // The new entry stays even when nothing is found or the keyring fails, so a second Get for
    // that key returns none without asking again.
    const auto [entry, isNew] = sKnown[DataFolder()].try_emplace(key);
    std::optional<std::string>& secret = entry->second;
    if (isNew) {
        AskKeyring([&](const char* folder, GError** error) {
            if (char* found = secret_password_lookup_sync(&kSchema, nullptr, error, "folder", folder, "key",
                                                          key.c_str(), nullptr)) {
                secret = found;
                // The text belongs to libsecret's allocator and is released here after the copy.
                secret_password_free(found);
            }
        });
    }
    return secret;
}

void Set(const std::string& key, const std::string& secret)
{
    const std::lock_guard lock(sMutex);
    sKnown[DataFolder()][key] = secret;
    AskKeyring([&](const char* folder, GError** error) {
        // The label is for people: key "token" in "/d" shows as "token (/d)". Lookups go by the
        // attributes, whose list ends with the null pointer.
        secret_password_store_sync(&kSchema, SECRET_COLLECTION_DEFAULT, fmt::format("{} ({})", key, folder).c_str(),
                                   secret.c_str(), nullptr, error, "folder", folder, "key", key.c_str(), nullptr);
    });
}

void Delete(const std::string& key)
{
    const std::lock_guard lock(sMutex);
    // The entry stays, but empty, so Get answers none even if the keyring still holds the secret.
    sKnown[DataFolder()][key].reset();
    AskKeyring([&](const char* folder, GError** error) {
        secret_password_clear_sync(&kSchema, nullptr, error, "folder", folder, "key", key.c_str(), nullptr);
    });
}

void DeleteAll()
{
    const std::lock_guard lock(sMutex);
    sKnown.erase(DataFolder());
    AskKeyring([](const char* folder, GError** error) {
        // Without a "key" attribute this matches the secrets of the whole folder; those of other
        // folders stay.
        secret_password_clear_sync(&kSchema, nullptr, error, "folder", folder, nullptr);
    });
}

} // namespace engine::SecureStore
