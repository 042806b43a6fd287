/*
 * Holds the preferences in memory as a map from key to Json, behind one mutex. The functions that
 * read or change values first call Open, which takes the lock and loads the file when its path
 * isn't the loaded one. Changes only set sChanged; Save turns the map into text under the lock and
 * writes it after unlocking.
 */
#include "engine/storage/preferences.h"

#include <map>
#include <mutex>

#include "engine/base/log.h"
#include "engine/storage/files.h"
#include "engine/storage/folders.h"
#include "engine/storage/json.h"

namespace engine::Preferences {
namespace {

constexpr const char* kPreferencesFile = "/preferences.json";

using Values = std::map<std::string, Json, std::less<>>;

std::mutex sMutex;
Values sValues;
// Empty means that nothing is loaded.
std::string sLoadedPath;
bool sChanged = false;

/// Locks the values, and reads them at their first use.
std::unique_lock<std::mutex> Open()
{
    std::unique_lock lock(sMutex);
    const std::string path = DataFolder() + kPreferencesFile;
    // Also true after the data folder has changed.
    if (path != sLoadedPath) {
        // A missing file or broken JSON gives an empty map instead of a failure.
        sValues = TryFromJson<Values>(TryReadFile(path).value_or("{}")).value_or(Values());
        sLoadedPath = path;
        sChanged = false;
    }
    return lock;
}

Json Get(std::string_view key, Json fallback)
{
    const auto lock = Open();
    const auto found = sValues.find(key);
    // The kinds must match exactly: an integer 3 stored by SetInt gives GetFloat its fallback.
    return found != sValues.end() && found->second.GetKind() == fallback.GetKind() ? found->second : fallback;
}

void Set(std::string_view key, Json value)
{
    const auto lock = Open();
    // A new key starts as null, which differs from the numbers and texts set here, so it counts as
    // a change.
    Json& place = sValues[std::string(key)];
    sChanged |= place != value;
    place = std::move(value);
}

} // namespace

int GetInt(std::string_view key, int fallback)
{
    return int(Get(key, fallback).AsInteger());
}

float GetFloat(std::string_view key, float fallback)
{
    return float(Get(key, fallback).AsDouble());
}

std::string GetString(std::string_view key, std::string_view fallback)
{
    return Get(key, fallback).AsString();
}

void SetInt(std::string_view key, int value)
{
    Set(key, value);
}

void SetFloat(std::string_view key, float value)
{
    Set(key, value);
}

void SetString(std::string_view key, std::string_view value)
{
    Set(key, value);
}

bool HasKey(std::string_view key)
{
    const auto lock = Open();
    return sValues.contains(key);
}

void DeleteKey(std::string_view key)
{
    const auto lock = Open();
    sChanged |= sValues.erase(std::string(key)) > 0;
}

void DeleteAll()
{
    const auto lock = Open();
    sValues.clear();
    sChanged = true;
}

void Save()
{
    // Readers don't wait for the disk; writers wait for each other, so that the newest values come last.
    static std::mutex writing;
    const std::lock_guard turn(writing);
    auto lock = Open();
    // Cleared under the same lock that covers the copy below, so a change made during the write
    // sets it again for the next Save.
    if (!std::exchange(sChanged, false))
        return;
    const std::string path = sLoadedPath, text = ToJson(sValues);
    lock.unlock();
    try {
        WriteFile(path, text);
    } catch (const Failure& failure) {
        LogError("The preferences are not saved. {}", failure.what());
        lock.lock();
        sChanged = true;
    }
}

void Reload()
{
    // Doesn't use Open, which could read the file only to forget it. The next access reads it, and
    // unsaved changes are lost.
    const std::lock_guard lock(sMutex);
    sLoadedPath.clear();
}

} // namespace engine::Preferences
