/*
 * Pins down small helpers for geometry, MD5, time stamps, JSON files and looping lists by exact
 * results, with edge cases beside ordinary values. A recording host collects what some of them
 * log, so the tests also settle which failures are reported and which throw.
 */
#include <gmock/gmock.h>

#include "engine/storage/files.h"
#include "engine/storage/folders.h"
#include "engine/time/clock.h"
#include "foundation/utils/geometry.h"
#include "foundation/utils/json_utils.h"
#include "foundation/utils/md5.h"
#include "foundation/utils/time_utils.h"
#include "foundation/utils/value_looper.h"
#include "tests/support/engine_test.h"
#include "tests/support/recording_host.h"

namespace Zelto {
namespace {

using testing::ElementsAre;
using testing::StartsWith;
using FileUtils = EngineTest;

// (9, 1) lies past the end of the segment, so its distance is the 4 to (5, 1) and not the 0 to the
// line. A segment of no length is a point. Parallel lines cross nowhere, which shows as a
// coordinate that is not finite.
TEST(Maths, MeasuresToTheSegmentAndCrossesLines)
{
    EXPECT_FLOAT_EQ(Maths::Distance({2, 4}, {1, 1}, {5, 1}), 3);
    EXPECT_FLOAT_EQ(Maths::Distance({9, 1}, {1, 1}, {5, 1}), 4);
    EXPECT_FLOAT_EQ(Maths::Distance({-2, 5}, {1, 1}, {5, 1}), 5);
    EXPECT_FLOAT_EQ(Maths::Distance({4, 5}, {1, 1}, {1, 1}), 5);

    EXPECT_EQ(Maths::CrossPoint({1, 2}, {5, 4}, {5, 2}, {1, 4}).ToString(), "(3,3)");
    EXPECT_FALSE(std::isfinite(Maths::CrossPoint({0, 0}, {1, 1}, {0, 1}, {1, 2}).x));
    EXPECT_EQ((Rect2f{0.1f, 0, 1, 0.25f}).ToString(), "[(0.1, 0) (1, 0.25)]");
}

TEST_F(FileUtils, Md5DigestsTextsAndFilesAndLogsAMissingOne)
{
    RecordingHost host;
    WriteFile(DataFolder() + "/a", std::string(1'000'000, 'a'));
    EXPECT_EQ(Md5::ComputeString("a"), "0cc175b9c0f1b6a831c399e269772661");
    EXPECT_EQ(Md5::ComputeFile(DataFolder() + "/a"), "7707d6ae4e027c70eea2a935c2296f21");
    EXPECT_EQ(Md5::ComputeFile(DataFolder() + "/b"), "");
    EXPECT_THAT(host.log, ElementsAre(StartsWith("i Failed to compute file md5: ")));
}

TEST(TimeUtils, StampsAreLocalAndPadded)
{
    Clock::SetUtc(1'704'038'645'007); // 2023-12-31 16:04:05.007
    // The offset is in minutes: eight hours take 16:04:05 into the next day and year.
    Clock::SetUtcOffset(8 * 60);
    EXPECT_EQ(TimeUtils::CurrentTimestamp(), "2024-01-01 00:04:05");
    EXPECT_EQ(TimeUtils::CurrentTimestampWithMs(), "20240101000405007");
}

TEST_F(FileUtils, ParseFromFileGivesNoneForMissingAndEmptyButFailsOnRubbish)
{
    RecordingHost host;
    const std::string file = DataFolder() + "/point.json";
    EXPECT_FALSE(ParseFromFile<Point2f>(file));
    WriteFile(file, "");
    EXPECT_FALSE(ParseFromFile<Point2f>(file));
    EXPECT_THAT(host.errors, ElementsAre("File not exists: " + file, "File content is empty: " + file));
    WriteFile(file, "[1,2,3]");
    EXPECT_THROW(ParseFromFile<Point2f>(file), Failure);
    // The byte order mark is skipped, and x, which the text leaves out, stays 0.
    WriteFile(file, "\xEF\xBB\xBF{\"y\":2}"); // as some editors save it
    EXPECT_EQ(ParseFromFile<Point2f>(file), (Point2f{0, 2}));
}

TEST(ValueLooper, StartsAgainAfterTheLast)
{
    ValueLooper<int> looper({4, 5});
    for (const int expected : {4, 5, 4})
        EXPECT_EQ(looper.GetValue(), expected);
    // With no values there is nothing to step through, and the result must test as false.
    EXPECT_FALSE(ValueLooper<int>({}).GetValue());
}

} // namespace
} // namespace Zelto
