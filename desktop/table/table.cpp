/*
 * Keeps what lies on a play table (cards, a board, or an open page with its ink) as one Layout and
 * carries out the moves made on it. Changes to the layout run under one lock through MakeMove,
 * which counts them, and Look hands out a copy. Marks on a page also pass through MarkPage, which
 * keeps the earlier ink folded for Undo. Sweep puts the open page's drawing away in mDrawings,
 * where Open finds it again. The lock isn't recursive, so nothing that runs inside a move may call
 * a method that locks.
 */
#include "desktop/table/table.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

namespace desk {
namespace {

constexpr float kSlideToNeighbour = 0.035f, kSlideHome = 0.09f;
constexpr size_t kUndoSteps = 8;
/// No hand lays a card on the same spot twice, nor a row in the same way. In heights of a card, all lie higher or lower
/// than the last ones did, and every other one a bit more so.
struct Slip
{
    float all, everyOther;
};
constexpr Slip kSlip{0.165f, 0.07f}, kSlipInField{0.12f, 0}; ///< Full fields have just room for it.

Vec2 KeptInView(Vec2 place)
{
    // Clamping would hide an infinite place, so these throw. A finite place outside is brought to
    // the edge: (1.2, -0.1) becomes (1, 0).
    if (!std::isfinite(place.x) || !std::isfinite(place.y))
        throw std::runtime_error("This is no place on the table");
    return {engine::Clamp01(place.x), engine::Clamp01(place.y)};
}

const Page& OpenPageOf(const Layout& layout)
{
    if (!layout.page)
        throw std::runtime_error("No book lies open on the table");
    return *layout.page;
}

} // namespace

// If the change throws, the move isn't counted. What may throw has to come before anything in
// mLayout is altered.
template <class Change>
void Table::MakeMove(Change change)
{
    const std::scoped_lock lock(mMutex);
    change();
    ++mLayout.moves;
}

/// Marks a copy, since whoever has looked at the table may still be reading the old ink.
template <class Mark>
void Table::MarkPage(bool goesOn, Mark mark)
{
    MakeMove([&] {
        const Page& page = OpenPageOf(mLayout);
        auto ink = std::make_shared<Picture>(mLayout.ink ? *mLayout.ink : BlankInk());
        // If the mark throws, neither the ink nor the undo steps have been touched yet.
        mark(*ink, page);
        // A stroke that goes on adds no step, so the newest one is still the ink from before the
        // first stroke.
        if (!goesOn)
            mEarlierInk.emplace_back(mLayout.ink);
        if (mEarlierInk.size() > kUndoSteps)
            mEarlierInk.erase(mEarlierInk.begin());
        mLayout.ink = std::move(ink);
    });
}

// The iterator is good only under the lock, and until cards are added, taken or reordered.
std::vector<Card>::iterator Table::CardWith(int id)
{
    const auto card = std::ranges::find(mLayout.cards, id, &Card::id);
    if (card == mLayout.cards.end())
        throw std::runtime_error("This card doesn't lie on the table");
    return card;
}

void Table::Sweep()
{
    // Has to come before the reset below, which lets go of page and ink.
    if (mLayout.page)
        mDrawings.insert_or_assign(mLayout.page, FoldedPicture(mLayout.ink));
    mEarlierInk.clear();
    mLayout = {
        .mirror = mLayout.mirror, .handIsBusy = mLayout.handIsBusy, .light = mLayout.light, .moves = mLayout.moves};
}

/// Puzzle pieces have a frame to guide them.
float Table::NextSlip(const Card& card)
{
    if (mLayout.cards.empty())
        mSide = -mSide;
    const Slip slip = mLayout.board ? kSlipInField : kSlip;
    // With mSide at -1 the first card gets -(0.165 + 0.07) = -0.235 and the second -(0.165 - 0.07)
    // = -0.095; on a board each gets -0.12. Cards are counted without the new one, so ask before
    // adding it.
    return card.deck == Deck::Pieces ? 0 : mSide * (slip.all + (mLayout.cards.size() % 2 ? -1 : 1) * slip.everyOther);
}

Layout Table::Look() const
{
    const std::scoped_lock lock(mMutex);
    return mLayout;
}

size_t Table::BytesOfInk() const
{
    const std::scoped_lock lock(mMutex);
    size_t bytes = mLayout.ink ? std::span(mLayout.ink->pixels).size_bytes() : 0;
    for (const FoldedPicture& ink : mEarlierInk)
        bytes += ink.Bytes();
    for (const auto& [page, ink] : mDrawings)
        bytes += ink.Bytes();
    return bytes;
}

void Table::Clear()
{
    MakeMove([&] { Sweep(); });
}

void Table::SetMirror(Seat seat)
{
    MakeMove([&] { mLayout.mirror = seat; });
}

void Table::SetLight(Light light)
{
    MakeMove([&] { mLayout.light = light; });
}

void Table::SetHandBusy(bool busy)
{
    MakeMove([&] { mLayout.handIsBusy = busy; });
}

void Table::Point(std::optional<Vec2> place)
{
    MakeMove([&] { mLayout.finger = place ? std::optional(KeptInView(*place)) : std::nullopt; });
}

void Table::Open(PagePtr page)
{
    MakeMove([&] {
        Sweep();
        // Sweep has just put the old ink away, so opening the same page again gets it back, though
        // without its undo steps.
        if (const auto drawing = mDrawings.extract(page))
            mLayout.ink = drawing.mapped().Unfolded();
        mLayout.page = std::move(page);
    });
}

void Table::TurnPages(int count)
{
    const Layout layout = Look();
    const Page& page = OpenPageOf(layout);
    const std::vector<std::string> pages = shelf.Pages(page.bookId);
    // From the third of five pages, index 2, a count of 2 leads to the last; 3 gives 5 and throws,
    // as does -3 with -1.
    const auto target = std::ranges::find(pages, page.pageId) - pages.begin() + count;
    if (target < 0 || target >= std::ssize(pages))
        throw std::runtime_error("The book ends here");
    Open(shelf.Find(page.bookId, pages[target]));
}

void Table::LayBoard(Board board, Seat seat)
{
    MakeMove([&] {
        // The same board in another seat is only shifted, and its cards stay. A missing board
        // leaves the table empty.
        if (mLayout.board != board || seat == Seat::Missing)
            Sweep();
        if (seat != Seat::Missing) {
            mLayout.board = board;
            mLayout.boardSeat = seat;
        }
    });
}

int Table::Lay(Card card, bool isByHand)
{
    card.Index();
    card.centre = KeptInView(card.centre);
    MakeMove([&] {
        if (isByHand)
            card.slip = NextSlip(card);
        card.centre.y += card.HeightOfSlip();
        card.id = ++mLastCardId;
        mLayout.cards.push_back(card);
    });
    return card.id;
}

void Table::LayWhereMeant(Card card, bool otherwise)
{
    card.Index();
    MakeMove([&] {
        card.id = ++mLastCardId;
        card.slip = NextSlip(card);
        std::vector<Card> cards = mLayout.cards;
        // Cards are compared at the places they were meant for, so the slips come off first and go
        // back on afterwards. This happens on a copy, so a throw in between leaves the cards as
        // they lay.
        for (Card& other : cards)
            other.centre.y -= other.HeightOfSlip();
        AddWhereMeant(cards, card, mLayout.board, otherwise);
        for (Card& other : cards)
            other.centre.y += other.HeightOfSlip();
        mLayout.cards = std::move(cards);
    });
}

void Table::Move(int cardId, Vec2 centre)
{
    MakeMove([&] {
        const auto card = CardWith(cardId);
        card->centre = KeptInView(centre);
        // The new place is exact, so LayWhereMeant has no slip to take off it later.
        card->slip = 0;
        std::rotate(card, card + 1, mLayout.cards.end());
    });
}

void Table::Settle(int cardId)
{
    MakeMove([&] {
        Card& card = *CardWith(cardId);
        // Distances are measured from here, since an accepted offer already moves the card. The
        // nearest place within the limit wins.
        const Vec2 dropped = card.centre;
        float nearest = card.deck == Deck::Pieces ? kSlideHome : kSlideToNeighbour;
        const auto offer = [&](Vec2 place) {
            if (const float distance = Length(place - dropped); distance < nearest) {
                nearest = distance;
                card.centre = KeptInView(place);
            }
        };

        if (card.deck == Deck::Pieces)
            return mLayout.board == Board::Puzzle ? offer(card.Home()) : void();
        for (const Card& other : mLayout.cards) {
            // Half of both sizes together is the distance between centres at which the two cards
            // just touch.
            const Vec2 step = (card.Outline().Size() + other.Outline().Size()) / 2;
            if (&other != &card)
                for (const Vec2 side : {Vec2{-1, 0}, {1, 0}, {0, -1}, {0, 1}})
                    offer(other.centre + step * side);
        }
    });
}

void Table::Take(int cardId)
{
    MakeMove([&] { mLayout.cards.erase(CardWith(cardId)); });
}

void Table::TakeAllCards()
{
    // An empty table stays still.
    if (!Look().cards.empty())
        MakeMove([&] { mLayout.cards.clear(); });
}

void Table::PushCards(Vec2 by)
{
    MakeMove([&] {
        // Each card cuts the push down to what it has room for, before any card moves. With cards
        // at x = 0.5 and 0.9, a push of 0.3 shrinks to 0.1 for both.
        for (const Card& card : mLayout.cards)
            by = KeptInView(card.centre + by) - card.centre;
        for (Card& card : mLayout.cards)
            card.centre += by;
    });
}

void Table::Draw(std::span<const Vec2> points, Crayon crayon, bool goesOn)
{
    MarkPage(goesOn, [&](Picture& ink, const Page&) { DrawStroke(ink, points, crayon); });
}

void Table::Fill(Vec2 start, Rgb colour)
{
    MarkPage(false, [&](Picture& ink, const Page& page) { FillFrom(ink, page, start, colour); });
}

void Table::CopyPicture(Picture picture, int area)
{
    MarkPage(false, [&](Picture& ink, const Page& page) {
        const auto& areas = page.drawingAreas;
        if (area < 0 || area >= std::max<int>(1, int(areas.size())))
            throw std::runtime_error("This page has no drawing area " + std::to_string(area));
        CopyInto(ink, areas.empty() ? Polygon{{0, 0}, {1, 0}, {1, 1}, {0, 1}} : areas[area], std::move(picture));
    });
}

void Table::Undo()
{
    MakeMove([&] {
        if (mEarlierInk.empty())
            return;
        mLayout.ink = mEarlierInk.back().Unfolded();
        mEarlierInk.pop_back();
    });
}

void Table::Erase()
{
    // Goes through MarkPage, so erasing can be undone like any other mark.
    MarkPage(false, [](Picture& ink, const Page&) { std::ranges::fill(ink.pixels, 0); });
}

Wanted Table::WhatIsWanted() const
{
    const std::scoped_lock lock(mMutex);
    return mWanted;
}

// Doesn't count as a move, since nothing on the table changes.
void Table::SetWanted(Wanted wanted)
{
    const std::scoped_lock lock(mMutex);
    mWanted = std::move(wanted);
}

} // namespace desk
