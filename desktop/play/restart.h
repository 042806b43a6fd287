#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "desktop/app/run_folder.h"
#include "engine/base/fields.h"

namespace desk {

/// What one process of a playthrough hands to the next: all that would outlive the app on a tablet but is in no file.
struct Restart
{
    std::string folder;
    bool folderIsTemporary = false;
    int nextStep = 0;
    std::int64_t utcMilliseconds = 0;
    std::map<std::string, std::string> secrets; ///< A stepped run has no keyring.
    std::string unfinished;
    int filmSheets = 0;
    FIELDS(folder, folderIsTemporary, nextStep, utcMilliseconds, secrets, unfinished, filmSheets)

    static Restart Capture(const RunFolder& folder, size_t nextStep);
    /// Replaces this process by a new one with the same arguments.
    [[noreturn]] void Execute(std::vector<std::string> arguments) const;

    static std::optional<Restart> FromEarlierProcess();
    void Restore() const;
};

} // namespace desk
