#pragma once

#include <functional>
#include <string>

namespace desk {

/// Begins to take the engine's trace. Unless it is printed, only its error lines show, on standard error.
void OpenTrace(bool prints);

/// The listener gets every line as it is printed, without its time: "scene 03.Home".
void ListenToTrace(std::function<void(std::string line)> listener);

/// Prints a line among those of the trace that the listener does not get.
void PrintInTrace(std::string_view line);

inline constexpr std::string_view kErrorLineStart = "log e ";

/// The line breaks that the trace has written as \n, for a message to a person.
std::string WithLineBreaks(std::string line);

} // namespace desk
