/*
 * Checks the model of a book page: reading its label from JSON, testing whether a point lies in an
 * outline, and converting outlines into the page's background area. Coordinates are fractions of
 * the page from 0 to 1. An answer is tested against its converted outline, so the tests of touch
 * set that one directly.
 */
#include "games/frame/drawing/page_payload.h"
#include "tests/support/engine_test.h"
#include "tests/support/recording_host.h"

namespace Zelto::Draw {
namespace {

const Geometry kMiddleSquare{{0.4f, 0.4f}, {0.6f, 0.4f}, {0.6f, 0.6f}, {0.4f, 0.6f}};

struct DrawPageModel : EngineTest
{
    RecordingHost host;
};

TEST_F(DrawPageModel, ReadsALabelWhateverItLacksOrAdds)
{
    // Covers an unknown key, an explicit null, absent fields and a point without y. None of them
    // may keep the rest from being read.
    auto page = FromJson<PagePayload>(R"({"pageImage": "p.png", "unknown": [1], "answer": [{"id": 4}, {"id": 7,
        "answerbackgroundImage": "b.png"}], "questionLevel2": [{"answersID": [7]}], "animationRealImage": null,
        "collectSkeletonPoints": [{"geometry": [{"x": 1, "y": 2}, {"x": 3}], "rotate": [90]}]})");

    EXPECT_EQ(page.pageImage, "p.png");
    EXPECT_EQ(page.FindAnswer(7)->answerbackgroundImage, "b.png");
    EXPECT_EQ(page.FindAnswer(5), nullptr);
    EXPECT_EQ(page.GetQuestions(Difficulty::Medium)->size(), 1u);
    EXPECT_EQ(page.GetQuestions(Difficulty(7)), nullptr);
    // Points are laid out as x, y, x, y; the missing y becomes 0.
    EXPECT_THAT(page.FlatGeometry(page.collectSkeletonPoints.at(0).geometry), testing::ElementsAre(1, 2, 3, 0));
    EXPECT_THAT(page.Teaching().video, testing::IsEmpty());
    EXPECT_THAT(page.FlatBackgroundArea(), testing::IsEmpty());
}

TEST_F(DrawPageModel, AnOutlineHoldsNeitherItsEdgeNorAnythingWithTooFewCorners)
{
    // The order of the corners must not matter, so the same square is walked in both directions.
    const Geometry clockwise{{0, 0}, {1, 0}, {1, 1}, {0, 1}}, anticlockwise(clockwise.rbegin(), clockwise.rend());
    for (const Geometry& square : {clockwise, anticlockwise}) {
        EXPECT_TRUE(BookPage::Contains(square, 0.5f, 0.5f));
        EXPECT_FALSE(BookPage::Contains(square, 1, 0.5f));
        EXPECT_FALSE(BookPage::Contains(square, 1.5f, 0.5f));
    }
    // The point does lie within this triangle, but an outline with three corners holds nothing.
    EXPECT_FALSE(BookPage::Contains({{0, 0}, {1, 0}, {1, 1}}, 0.9f, 0.1f));
}

TEST_F(DrawPageModel, AFingerMayMissAnAnswerByMoreBesideItThanAboveIt)
{
    BookPage::Answer answer;
    answer.convertedGeometry = kMiddleSquare;
    // Each pair lies just inside and just outside the tolerance. The right edge is at 0.6, so
    // 0.655 is off by 0.055 and counts, while 0.66 is off by 0.06 and does not.
    const std::tuple<float, float, bool> fingers[] = {
        {0.5f, 0.5f, true},                         // inside
        {0.655f, 0.5f, true}, {0.66f, 0.5f, false}, // beside: 0.05625
        {0.5f, 0.365f, true}, {0.5f, 0.36f, false}, // above: the least, 0.0375
        {0.5f, 0.645f, true}, {0.5f, 0.65f, false}, // below: about 0.048
    };
    for (const auto& [x, y, counts] : fingers)
        EXPECT_EQ(answer.ApproximateContains(x, y), counts) << x << ", " << y;

    answer.convertedGeometry = {{0, 0}, {1, 0}, {1, 1}, {0, 1}};
    // Only 0.01 beside the edge, which the tolerance would allow, but the point is off the page
    // and is refused with a warning.
    EXPECT_FALSE(answer.ApproximateContains(1.01f, 0.5f));
    EXPECT_EQ(host.log.back(), "w Position out of range: (1.01, 0.5)");
}

TEST_F(DrawPageModel, OutlinesAreConvertedIntoTheBackgroundAreaOnceAndClamped)
{
    BookPage page;
    page.backgroundArea.emplace_back().geometry = {{0.5f, 0}, {1, 0}, {1, 1}, {0.5f, 1}};
    BookPage::Area area;
    area.geometry = kMiddleSquare;
    area.ConvertGeometry(page);
    // The area is the right half, so x becomes (x - 0.5) / 0.5: 0.6 gives 0.2, and 0.4 gives -0.2,
    // clamped to 0. Their middle is 0.1.
    EXPECT_NEAR(area.Center().x, 0.1, 1e-4);
    EXPECT_NEAR(area.Center().y, 0.5, 1e-4);

    // A second conversion changes nothing: the four corners from before remain although the
    // outline now has one point.
    area.geometry = {{1, 1}};
    area.ConvertGeometry(page);
    EXPECT_EQ(area.convertedGeometry.size(), 4u);
}

} // namespace
} // namespace Zelto::Draw
