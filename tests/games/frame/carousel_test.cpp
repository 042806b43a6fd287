#include "games/frame/drawing/map/carousel.h"

#include <gtest/gtest.h>

namespace Zelto::Draw {
namespace {

TEST(Carousel, ATenthOfTheWayGoesToTheNeighbour)
{
    constexpr float kSpacing = 1170;
    const struct
    {
        float restedAt, y;
        std::optional<int> target;
    } kDrags[] = {
        {0, 100, 0},  {0, 150, 1},  {0, 1400, 2},
        {1, 1170, 1}, {1, 1100, 1}, {1, 1000, 0},
        {3, 3510, 3}, {3, 3800, 3}, {0, -1170, std::nullopt},
        {0, -300, 0},
    };
    for (const auto& drag : kDrags)
        EXPECT_EQ(Carousel::SnapTarget(drag.y / kSpacing, drag.restedAt, 4), drag.target)
            << "from card " << drag.restedAt << " to " << drag.y;
}

} // namespace
} // namespace Zelto::Draw
