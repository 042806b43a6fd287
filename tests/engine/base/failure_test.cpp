#include "engine/base/failure.h"
#include "engine/base/log.h"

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

    SetLogHook({});
    ASSERT_EQ(entries.size(), 1u);
    EXPECT_EQ(entries[0].text, "Place 2 lies outside a list of 2");
    EXPECT_THAT(entries[0].stackTrace, testing::HasSubstr("ReadPastTheEnd (failure_test.cpp:"));
}

} // namespace engine
