/*
 * Turns the console's fault commands into rules and applies them to requests. Add parses a rule
 * and appends it; Draw goes through the rules in that order for each request, moves their counters
 * and merges what applies into one Mishap. It is the server that acts out the delay, the refusal
 * or the cut.
 */
#include "desktop/backend/faults.h"

#include <cmath>

#include "desktop/backend/command_words.h"

namespace desk {
namespace {

// That is 41,943,040 opening brackets, each of which begins another nested array for a JSON
// reader.
constexpr size_t kHugeAnswerBytes = 40 << 20;
constexpr const char* kNonsense = "<html><body>Welcome to the hotel's network \xff\xfe";

Mishap ReadMishap(const std::string& kind, std::istream& words)
{
    if (kind == "slow")
        return {.delay = NextWord<double>(words, "the seconds")};
    if (kind == "refuse")
        return {.refuse = true};
    if (kind == "cut")
        return {.cut = true};
    // The server takes an endless delay as a sign to send the first half and then wait until the
    // client goes.
    if (kind == "stall")
        return {.delay = INFINITY, .cut = true};
    if (kind == "status")
        return {.answer = Answer{.status = NextWord<int>(words, "an HTTP status")}};
    if (kind == "code")
        return {.answer = Envelope(NextWord<int>(words, "the envelope's code"), "A fault on demand")};
    if (kind == "nonsense")
        return {.answer = Answer{.contentType = "text/html", .body = kNonsense}};
    if (kind == "huge")
        return {.answer = Answer{.body = std::string(kHugeAnswerBytes, '[')}};
    if (kind == "endless")
        return {.answer = Answer{.status = NextWord<int>(words, "an HTTP status"), .isEndless = true}};
    // Status 307 makes the client repeat its method and body, where others may turn a POST into a
    // GET.
    if (kind == "redirect")
        return {.answer = Answer{.status = 307, .location = NextWord(words, "the address")}};
    if (kind == "answer")
        return {.answer = Answer{.body = RestOfLine(words)}};
    engine::Fail("\"{}\" is no fault: say slow, refuse, cut, stall, status, code, nonsense, huge, endless, redirect or "
                 "answer",
                 kind);
}

} // namespace

void Faults::Add(std::istream& words)
{
    Fault fault{.pathStart = NextWord(words, "a path")};
    if (!fault.pathStart.starts_with('/'))
        engine::Fail("A path begins with \"/\"");
    // "after" and "times" may come in either order, as the kind ends the loop. Without "times" the
    // fault has no end. A command that fails on the way adds nothing.
    for (;;) {
        const std::string word = NextWord(words, "the kind of fault");
        if (word == "after") {
            fault.toSpare = NextWord<int>(words, "a count");
        } else if (word == "times") {
            fault.timesLeft = NextWord<int>(words, "a count");
        } else {
            fault.mishap = ReadMishap(word, words);
            break;
        }
    }
    mFaults.push_back(std::move(fault));
}

Mishap Faults::Draw(const std::string& path)
{
    Mishap all;
    for (Fault& fault : mFaults) {
        // The order matters: a request for another path, or one after the last time, must not use
        // up toSpare. With "after 2 times 1" the first two matching requests pass, the third is
        // spoiled, and the rest pass again.
        if (!path.starts_with(fault.pathStart) || fault.timesLeft == 0 || fault.toSpare-- > 0)
            continue;
        if (fault.timesLeft)
            --*fault.timesLeft;
        // Delays add up, so 2 and 3 seconds make 5, while the answer of the fault added last wins.
        all.delay += fault.mishap.delay;
        all.refuse |= fault.mishap.refuse;
        all.cut |= fault.mishap.cut;
        if (fault.mishap.answer)
            all.answer = fault.mishap.answer;
    }
    return all;
}

} // namespace desk
