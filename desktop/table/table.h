#pragma once

#include "desktop/table/cards.h"
#include "desktop/table/ink.h"

namespace desk {

enum class Seat
{
    Right,
    TooFarLeft,
    TooFarRight,
    Missing
};

/// In what light the camera takes its pictures. Clean is as even as a scan.
enum class Light
{
    Clean,
    Good,
    Kitchen,
    Bad
};

/// Where an open page lies.
constexpr Rect kPagePlace = Around({0.5f, 0.5f}, {0.9f, 0.9f * kViewSize.x / kViewSize.y* kPageSize.y / kPageSize.x});
constexpr Vec2 PageToTable(Vec2 point)
{
    return kPagePlace.min + kPagePlace.Size() * point;
}
constexpr Vec2 TableToPage(Vec2 point)
{
    return (point - kPagePlace.min) * Vec2{1 / kPagePlace.Size().x, 1 / kPagePlace.Size().y};
}

/// What lies where at one moment. A book and a board never lie there together.
struct Layout
{
    Seat mirror = Seat::Right;
    PagePtr page;
    PicturePtr ink; ///< What is drawn on that page; null if nothing.
    std::optional<Board> board;
    Seat boardSeat = Seat::Right;
    std::vector<Card> cards; ///< The uppermost last.
    std::optional<Vec2> finger;
    bool handIsBusy = false;
    Light light = Light::Clean;
    uint64_t moves = 0; ///< Counts every change.
};

/// What the running game is played with, as far as the vision library can tell.
struct Wanted
{
    enum class Kit
    {
        Nothing,
        Mirror,
        Pointing,
        Drawing,
        Colouring, ///< A page of printed fields, for the bucket.
        Cards,
        Board
    };

    Kit kit = Kit::Nothing;
    std::string bookId, pageId;
    Deck deck = Deck::Letters;
    Board board = Board::Number;
    int animalId = 0;

    bool operator==(const Wanted&) const = default;
};

/// The table under the tablet's mirror, and the moves that can be made on it. Safe on any thread.
/// A move that is impossible throws and changes nothing.
class Table
{
public:
    explicit Table(std::filesystem::path packsFolder = {}) : shelf(std::move(packsFolder)) {}

    const Shelf shelf;

    Layout Look() const;
    /// The memory that the drawings in all books take.
    size_t BytesOfInk() const;

    /// Takes everything off; mirror and light stay, and so do the drawings in the books.
    void Clear();
    void SetMirror(Seat seat);
    void SetLight(Light light);
    /// The motion detector sees movement for as long as a hand is busy.
    void SetHandBusy(bool busy);
    void Point(std::optional<Vec2> place);

    /// A book or board takes the place of whatever lay there.
    void Open(PagePtr page);
    void TurnPages(int count);
    void LayBoard(Board board, Seat seat = Seat::Right);

    /// Returns the card's id. A hand lays it beside its place, and never twice on the same spot.
    int Lay(Card card, bool isByHand = false);
    /// By hand, see AddWhereMeant.
    void LayWhereMeant(Card card, bool otherwise = false);
    /// Also brings it to the top.
    void Move(int cardId, Vec2 centre);
    /// Lets a card that nearly touches a neighbour, or a piece that is nearly home, slide into place.
    void Settle(int cardId);
    void Take(int cardId);
    void TakeAllCards();
    /// As if the tablet were pushed: in its view all cards move alike, until the first one would leave it.
    void PushCards(Vec2 by);

    /// Places are the page's. A stroke that goes on from the one before is undone with it.
    void Draw(std::span<const Vec2> points, Crayon crayon, bool goesOn = false);
    void Fill(Vec2 start, Rgb colour);
    /// A page without drawing areas counts as one.
    void CopyPicture(Picture picture, int area = 0);
    void Undo();
    void Erase();

    Wanted WhatIsWanted() const;
    void SetWanted(Wanted wanted);

private:
    template <class Change>
    void MakeMove(Change change);
    template <class Mark>
    void MarkPage(bool goesOn, Mark mark);
    std::vector<Card>::iterator CardWith(int id);
    void Sweep();
    float NextSlip(const Card& card);

    mutable std::mutex mMutex;
    Layout mLayout;
    Wanted mWanted;
    int mLastCardId = 0;
    float mSide = 1; ///< To which the hand has slipped as it laid those that lie there: 1 is down, -1 up.
    std::map<PagePtr, FoldedPicture> mDrawings; ///< Of the pages that aren't open.
    std::vector<FoldedPicture> mEarlierInk;     ///< Of the open page, for Undo.
};

} // namespace desk
