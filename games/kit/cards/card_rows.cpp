#include "games/kit/cards/card_rows.h"

#include <algorithm>

namespace Zelto::CardRows {

Vec2 Way(const Card& card, const Card& other)
{
    const auto one = Card::GetRect(card.coordinates), two = Card::GetRect(other.coordinates);
    return {(two.CenterX() - one.CenterX()) / one.Width(), (two.CenterY() - one.CenterY()) / one.Height()};
}

bool AreNeighbours(const Card& card, const Card& other)
{
    const Vec2 way = Way(card, other);
    return std::abs(way.x) < 1.5f && std::abs(way.y) < 0.5f;
}

std::vector<Cards> RowsOf(const Cards& cards)
{
    std::vector<Cards> rows;
    for (const Card& card : cards) { // They are told from left to right.
        Cards* nearest = nullptr;
        float least = 1;
        for (Cards& row : rows) {
            const Vec2 way = Way(row.back(), card);
            if (way.x > 0.5f && std::abs(way.y) < least) {
                least = std::abs(way.y);
                nearest = &row;
            }
        }
        if (nearest)
            nearest->push_back(card);
        else
            rows.push_back({card});
    }
    std::ranges::stable_sort(rows, {}, [](const Cards& row) { return Card::GetRect(row.front().coordinates).top; });
    return rows;
}

} // namespace Zelto::CardRows
