/*
 * Measures how far cards lie from each other in units of a card's size, and sorts them into rows,
 * joined groups and choices. The tests for overlapping, level and neighbouring cards all rest on
 * Way, while Has goes by SameAs. Nothing is kept between calls.
 */
#include "games/kit/cards/card_rows.h"

#include <algorithm>

namespace Zelto::CardRows {

constexpr size_t kMostToCombine = 10; ///< Each more doubles the time.

bool Has(const Cards& cards, const Card& card)
{
    return std::ranges::any_of(cards, std::bind_front(&Card::SameAs, &card));
}

Cards Without(Cards cards, const Cards& others)
{
    std::erase_if(cards, std::bind_front(Has, others));
    return cards;
}

Vec2 Way(const Card& card, const Card& other)
{
    const auto one = Card::GetRect(card.coordinates), two = Card::GetRect(other.coordinates);
    return {(two.CenterX() - one.CenterX()) / one.Width(), (two.CenterY() - one.CenterY()) / one.Height()};
}

bool Overlap(const Card& card, const Card& other)
{
    const Vec2 way = Way(card, other);
    return std::abs(way.x) < 0.9f && std::abs(way.y) < 0.9f;
}

bool AreLevel(const Card& card, const Card& other)
{
    return std::abs(Way(card, other).y) < 0.5f;
}

bool AreNeighbours(const Card& card, const Card& other)
{
    // Middles less than 1.5 widths apart leave a gap of less than half a card.
    return AreLevel(card, other) && std::abs(Way(card, other).x) < 1.5f;
}

std::vector<Cards> RowsOf(const Cards& cards)
{
    std::vector<Cards> rows;
    for (const Card& card : cards) { // They are told from left to right.
        // Only the last card of a row is compared, so a row may slope: cards at heights 0, 0.3 and
        // 0.6 still make one. A distance of 1 means no fit.
        const auto distance = [&](const Cards& row) {
            const Vec2 way = Way(row.back(), card);
            return way.x > 0.5f ? std::abs(way.y) : 1;
        };
        const auto nearest = std::ranges::min_element(rows, {}, distance);
        if (nearest != rows.end() && distance(*nearest) < 1)
            nearest->push_back(card);
        else
            rows.push_back({card});
    }
    std::ranges::stable_sort(rows, {}, [](const Cards& row) { return Card::GetRect(row.front().coordinates).top; });
    return rows;
}

Cards WithJoined(Cards group, Cards cards, bool (*areJoined)(const Card&, const Card&))
{
    // The group grows while it is gone through, so that cards joined through others are reached
    // too.
    for (size_t known = 0; known < group.size(); ++known)
        for (const Card& card : cards)
            if (areJoined(group[known], card) && !Has(group, card))
                group.push_back(card);
    return Without(cards, Without(cards, group)); // In their order on the table.
}

std::vector<Cards> ChoicesOf(const Cards& cards)
{
    std::vector<Cards> choices(1);
    // The inner loop counts down from the size before this card, so no choice takes it twice.
    // Cards a and b give a, ab, b.
    for (const Card& card : cards.size() > kMostToCombine ? Cards() : cards)
        for (size_t known = choices.size(); known-- > 0;)
            choices.emplace_back(choices[known]).push_back(card);
    choices.erase(choices.begin()); // The empty one.
    return choices;
}

} // namespace Zelto::CardRows
