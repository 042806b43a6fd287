#pragma once

#include <optional>
#include <string>

/// Secrets, apart from the preferences and never in a file of ours. Each data folder has its own. For any thread.
/// Until UseSystemKeyring succeeds they live in memory, as long as the run.
namespace engine::SecureStore {

/// Once at start-up. Returns false, within a second, where the system has no unlocked keyring.
bool UseSystemKeyring();
bool OutlastsRun();

std::optional<std::string> Get(const std::string& key);
void Set(const std::string& key, const std::string& secret);
void Delete(const std::string& key);
void DeleteAll();

} // namespace engine::SecureStore
