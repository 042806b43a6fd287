/*
 * Checks Eyesight, which looks at a Layout and returns it with errors at a given rate. The first
 * test counts misses and misreadings over many looks and holds two equally seeded instances
 * against each other, with Describe turning each Layout into text for the comparison. The second
 * test looks at two overlapping cards.
 */
#include "desktop/vision/eyesight.h"

#include <algorithm>

#include <fmt/format.h>
#include <gtest/gtest.h>

namespace desk {
namespace {

Layout FourCardsAndAFinger()
{
    Layout table;
    table.cards = ArrangeInRow(Deck::Letters, {"d", "u", "c", "k"}, {0.5f, 0.5f});
    table.finger = Vec2{0.5f, 0.5f};
    table.page = std::make_shared<const Page>("tale", "3");
    return table;
}

std::string Describe(const Layout& seen)
{
    std::string text = seen.page->pageId;
    for (const Card& card : seen.cards)
        text += fmt::format(" {}@{:.4f}", card.face, card.centre.x);
    return seen.finger ? text + fmt::format(" {:.4f}", seen.finger->x) : text;
}

TEST(Eyesight, ErrsAnewInEachLookAndAlikeWithEqualSeeds)
{
    const Layout table = FourCardsAndAFinger();
    constexpr int kLooks = 10'000;
    Eyesight eyes(0.04, 7), twin(0.04, 7);
    int cards = 0, others = 0, fingers = 0, pages = 0;
    for (int look = 0; look < kLooks; ++look) {
        const Layout seen = eyes.See(table);
        ASSERT_EQ(Describe(seen), Describe(twin.See(table)));
        cards += int(seen.cards.size());
        for (const Card& card : seen.cards) {
            const auto there = std::ranges::find(table.cards, card.id, &Card::id);
            // Counts faces that no card on the table bears, so a misreading as another of the four
            // letters would not show here.
            others += std::ranges::count(table.cards, card.face, &Card::face) == 0;
            EXPECT_LT(std::abs(card.centre.y - there->centre.y), 0.0301f * card.Outline().Size().y);
        }
        fingers += seen.finger.has_value();
        pages += seen.page->pageId == "3";
    }
    EXPECT_NEAR(cards, kLooks * 4 * 0.96, 150);
    // Of 40,000 cards about 38,400 are seen, and 2 % of those, about 768, bear a strange face.
    EXPECT_NEAR(others, kLooks * 4 * 0.96 * 0.02, 100);
    EXPECT_NEAR(fingers, kLooks * 0.96, 80);
    EXPECT_NEAR(pages, kLooks * 0.96, 80);
    EXPECT_EQ(Describe(Eyesight(0).See(table)), Describe(table));
}

TEST(Eyesight, ACardThatIsMissedStillCoversWhatLiesUnderIt)
{
    Layout table;
    // The centres lie only 0.01 apart, so b covers a; a must stay unseen even in a look that
    // misses b.
    table.cards = {{Deck::Letters, "a", {0.5f, 0.5f}}, {Deck::Letters, "b", {0.51f, 0.5f}}};
    for (const Card& card : Eyesight(0.5, 1).See(table).cards)
        EXPECT_NE(card.face, "a");
    EXPECT_TRUE(Eyesight(1).See(table).cards.empty());
}

} // namespace
} // namespace desk
