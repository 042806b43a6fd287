/*
 * Checks that Guarded turns an exception into false and a log entry whose stack trace leads to the
 * place of the throw. Small functions throw in different ways, and a log hook catches what is
 * written. They are kept from being inlined, since the trace must show each under its own name.
 */
#include "engine/base/failure.h"
#include "engine/base/log.h"

#include <optional>
#include <thread>

#include <gmock/gmock.h>

namespace engine {

[[gnu::noinline]] void ReadPastTheEnd()
{
    std::vector<int> list{1, 2};
    At(list, 2) = 0;
}

TEST(Failure, IsLoggedOnceWithWhereItWasThrown)
{
    std::vector<LogEntry> entries;
    SetLogHook([&](const LogEntry& entry) { entries.push_back(entry); });

    EXPECT_FALSE(Guarded(ReadPastTheEnd));

    // The hook refers to the local list, so it is taken off before an assertion can leave the
    // test.
    SetLogHook({});
    ASSERT_EQ(entries.size(), 1u);
    EXPECT_EQ(entries[0].text, "Place 2 lies outside a list of 2");
    EXPECT_THAT(entries[0].stackTrace, testing::HasSubstr("ReadPastTheEnd (failure_test.cpp:"));
}

[[gnu::noinline]] void ThrowInsideTheLibrary()
{
    (void)std::vector<int>().at(3);
}

[[gnu::noinline]] void ThrowInsideAHeader()
{
    (void)std::optional<int>().value();
}

[[gnu::noinline]] void ThrowOnAnotherThread()
{
    std::exception_ptr failure;
    std::thread([&] {
        try {
            // The exception crosses to the calling thread with the trace of its first throw. A
            // trace taken at the rethrow would name ThrowOnAnotherThread, which is not what the
            // table expects. The join makes failure ready to be read.
            ThrowInsideTheLibrary();
        } catch (...) {
            failure = std::current_exception();
        }
    }).join();
    EXPECT_ANY_THROW(ThrowInsideAHeader()); // must not be taken for the one that is still on its way
    std::rethrow_exception(failure);
}

TEST(FailureThreads, StandardExceptionsAreLoggedWithWhereTheyWereThrownToo)
{
    const std::pair<void (*)(), std::string> cases[] = {{ThrowInsideTheLibrary, "ThrowInsideTheLibrary"},
                                                        {ThrowInsideAHeader, "ThrowInsideAHeader"},
                                                        {ThrowOnAnotherThread, "ThrowInsideTheLibrary"}};
    std::string stackTrace;
    SetLogHook([&](const LogEntry& entry) { stackTrace = entry.stackTrace; });
    for (const auto& [step, thrower] : cases) {
        EXPECT_FALSE(Guarded(step));
        EXPECT_THAT(stackTrace, testing::HasSubstr(thrower + " ("));
        // The trace must not show the frames of the code that records it.
        EXPECT_THAT(stackTrace, testing::Not(testing::HasSubstr("(failure.cpp:")));
    }
    SetLogHook({});
}

} // namespace engine
