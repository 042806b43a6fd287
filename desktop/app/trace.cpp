/*
 * Receives the engine's trace lines, cleans them of folders and hidden texts, and passes each to
 * the output and to one listener. OpenTrace installs the hook and decides about printing; the
 * listener gets its lines even when nothing is printed.
 */
#include "desktop/app/trace.h"

#include "desktop/app/door.h"
#include "engine/base/log.h"
#include "engine/storage/folders.h"
#include "engine/time/clock.h"

namespace desk {
namespace {

bool sPrintsTrace = false;
std::function<void(std::string)> sTraceListener;
std::vector<std::pair<std::string, std::string>> sHiddenTexts;

void ReplaceAll(std::string& text, std::string_view old, std::string_view with)
{
    for (size_t at = 0; (at = text.find(old, at)) != text.npos; at += with.size())
        text.replace(at, old.size(), with);
}

void TakeTraceLine(std::string_view kind, std::string_view text)
{
    std::string line = engine::WithoutMachineFolders(fmt::format("{} {}", kind, text));
    line.erase(line.find_last_not_of(" \n") + 1);
    for (const auto& [hidden, standIn] : sHiddenTexts)
        ReplaceAll(line, hidden, standIn);
    // Comes before the breaks are escaped, so a person reads the error on several lines.
    if (!sPrintsTrace && line.starts_with(kErrorLineStart))
        fmt::print(stderr, "{}\n", line.substr(kErrorLineStart.size()));
    // One event stays one line; WithLineBreaks undoes this for messages.
    ReplaceAll(line, "\n", "\\n");
    ReplaceAll(line, "\r", "\\r");
    PrintInTrace(line);
    if (sTraceListener)
        sTraceListener(std::move(line));
}

} // namespace

void OpenTrace(bool prints)
{
    sPrintsTrace = prints;
    // By lines, so that the trace is whole up to a crash.
    std::setvbuf(stdout, nullptr, _IOLBF, 0);
    engine::SetTraceHook(TakeTraceLine);
}

void ListenToTrace(std::function<void(std::string)> listener)
{
    sTraceListener = std::move(listener);
}

void PrintInTrace(std::string_view line)
{
    if (sPrintsTrace)
        fmt::print("{:8.3f} {}\n", engine::Clock::RealTime(), line);
}

void HideInTrace(std::string text, std::string standIn)
{
    // An empty text would be found at every place, and ReplaceAll would never end.
    if (!text.empty())
        sHiddenTexts.emplace_back(std::move(text), std::move(standIn));
}

std::string WithLineBreaks(std::string line)
{
    ReplaceAll(line, "\\n", "\n    ");
    return line;
}

} // namespace desk
