#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace desk {

/// What a door may know about this run of the program.
struct Run
{
    /// This run's own folder, which outlives a restart. A door keeps its files in a sub-folder of its name.
    std::filesystem::path folder;
    /// Where the programs and libzelto.so lie; "../content" and "../packs" are found from there.
    std::filesystem::path programFolder;
    /// The clock is stepped by a playthrough or a shot; else it is the real one and a person plays.
    bool stepped = true;
};

/// The desk's side of one of the app's doors. Declared at file level, it starts and stops with the program:
///
///     const Door kBackendDoor{"backend", {.open = Launch, .close = Stop}};
///
/// Doors open in the order of their names, before the first line of a playthrough, and close in reverse.
struct Door
{
    struct Steps
    {
        std::function<void(const Run&)> open; ///< A failure ends the program with its message.
        std::function<void()> frame;          ///< In each frame, before its input, at any time scale.
        std::function<void()> close;          ///< Also before a restart and after a failure.
    };

    Door(std::string_view name, Steps steps);
    static const std::vector<const Door*>& All();

    std::string_view name;
    Steps steps;
};

/// From now on the trace shows the stand-in wherever a line holds the text: for ports, addresses and folders.
void HideInTrace(std::string text, std::string standIn);

} // namespace desk
