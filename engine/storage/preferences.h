#pragma once

#include <string>
#include <string_view>

/// Small values that outlive the run, in one file of the data folder. For any thread.
/// A key that is missing or holds another type gives the fallback. Changes reach the disk with Save.
namespace engine::Preferences {

int GetInt(std::string_view key, int fallback = 0);
float GetFloat(std::string_view key, float fallback = 0);
std::string GetString(std::string_view key, std::string_view fallback = "");

void SetInt(std::string_view key, int value);
void SetFloat(std::string_view key, float value);
void SetString(std::string_view key, std::string_view value);

bool HasKey(std::string_view key);
void DeleteKey(std::string_view key);
void DeleteAll();

/// Does nothing when nothing has changed. A write that fails is logged, and the next call tries again.
void Save();

/// Forgets what is in memory, as a new start of the app does.
void Reload();

} // namespace engine::Preferences
