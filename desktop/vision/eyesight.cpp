/*
 * Spoils what a look at the table finds, as far as the share of misses demands. See first drops
 * covered cards; then it shifts the others, has Read miss or mistake them, and may lose the finger
 * or take the page for the next. All chances come from one seeded generator, so errors repeat only
 * if the calls come in the same order.
 */
#include "desktop/vision/eyesight.h"

#include <algorithm>
#include <utility>

namespace desk {
namespace {

constexpr float kCardsShake = 0.03f;       ///< By so much of their width at most,
constexpr float kFingertipShakes = 0.015f; ///< and by so much of the page's.

/// A card whose middle is covered can't be read.
std::vector<Card> Uncovered(const std::vector<Card>& cards)
{
    // Later cards lie on top of earlier ones. A card covered only at its edge stays.
    std::vector<Card> uncovered;
    for (auto card = cards.begin(); card != cards.end(); ++card)
        if (std::none_of(card + 1, cards.end(),
                         [&](const Card& upper) { return upper.Outline().Contains(card->centre); }))
            uncovered.push_back(*card);
    return uncovered;
}

PagePtr PageAfter(const Page& page)
{
    // A copy, as other holders share the page. Page "12" becomes "13".
    Page next = page;
    next.pageId = std::to_string(std::atoi(page.pageId.c_str()) + 1);
    return std::make_shared<const Page>(next);
}

} // namespace

Layout Eyesight::See(Layout frame)
{
    if (frame.mirror == Seat::Missing)
        return {.mirror = Seat::Missing}; // Only the ceiling.
    frame.cards = Uncovered(frame.cards);
    // Returns before any random number is drawn.
    if (mMissed == 0)
        return frame;

    // Empties the frame's list while walking through the old one, so missed cards are simply not
    // put back.
    for (Card& card : std::exchange(frame.cards, {})) {
        card.centre = Shaken(card.centre, card.Outline().Size() * kCardsShake);
        if (const std::optional<std::string> face = Read(card.deck, card.face)) {
            card.face = *face;
            frame.cards.push_back(card);
        }
    }
    if (frame.finger)
        frame.finger = Happens(mMissed) ? std::nullopt
                                        : std::optional(Shaken(*frame.finger, kPagePlace.Size() * kFingertipShakes));
    if (frame.page && Happens(mMissed))
        frame.page = PageAfter(*frame.page);
    return frame;
}

std::optional<std::string> Eyesight::Read(Deck deck, const std::string& face)
{
    if (Happens(mMissed))
        return {};
    // With a share of 0.2, a fifth is missed and a tenth of the rest mistaken: 8 cards in 100.
    if (!Happens(mMissed / 2))
        return face;
    const std::vector<std::string>& faces = Faces(deck);
    // With five faces this is 1 to 4, so the sum modulo 5 never comes back to the true face.
    const int away = 1 + int(Between(0, double(faces.size() - 1)));
    return faces[size_t(Card{deck, face}.Index() + away) % faces.size()];
}

Vec2 Eyesight::Shaken(Vec2 place, Vec2 most)
{
    // Braces evaluate from left to right, so x is drawn before y on every compiler.
    return place + most * Vec2{float(Between(-1, 1)), float(Between(-1, 1))};
}

} // namespace desk
