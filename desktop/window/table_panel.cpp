/*
 * Draws the table, the tablet and the tray on a surface of its own and turns what the pointer does
 * into moves on the Table. Press chooses a grip by what lies under the pointer, Move draws or
 * points while the grip lasts, and Release puts the held thing down and frees the hand. Pixels
 * become panel units through mToPixels, which Refresh sets. Changes add to one stale rectangle;
 * Refresh repaints just that part, and Draw copies the surface to the window.
 */
#include "desktop/window/table_panel.h"

#include <algorithm>
#include <utility>

#include "desktop/doors/eyes/eyes_door.h"
#include "desktop/table/art.h"
#include "desktop/table/photograph.h"
#include "engine/gfx/shapes.h"
#include "engine/text/draw_text.h"
#include "engine/time/clock.h"

namespace desk {
namespace {

using engine::Color;

constexpr Rect kWholePanel{{0, 0}, TablePanel::kSize};
constexpr Rect kTableView{{28, 128}, Vec2{28, 128} + kViewSize};
constexpr Rect kAdviceLines{{28, 1100}, {1136, 1170}};
constexpr float kAdviceSize = 30, kHintSize = 24, kAdviceMiddle = 1120, kHintMiddle = 1153;
constexpr Vec2 kLens{kTableView.Center().x, 70}, kMirrorSize{112, 112};
constexpr float kMirrorOffsets[] = {0, -104, 104, 300}; // By Seat.
constexpr float kUnseenStretch = 1.15f;
// In panel units. A press that ends nearer than the first is a click; a board has to be dragged
// further than the second to be pushed aside.
constexpr float kSmallestDrag = 12, kBoardDrag = 90;
constexpr double kComplaintSeconds = 10;
// What is marked stale has to cover what is painted, or traces stay behind. The glow of an item
// reaches 12 beyond it and sits 3 lower, so 15 at its foot, which 20 covers.
constexpr float kCrayonReach = 24, kGlowReach = 20;
constexpr Rgb kTrayBehind = 0x3D2F78, kHoneyGlow = 0xFFC23D;

// Grows the rectangle on each side and then moves it down; a negative `lower` lifts it. (0, 0) to
// (10, 10) widened by 4 and lowered by 8 is (-4, 4) to (14, 22).
Rect Widened(const Rect& rect, float by, float lower = 0)
{
    return Around(rect.Center() + Vec2{0, lower}, rect.Size() + Vec2{2 * by, 2 * by});
}

Rect InTableView(const Rect& place)
{
    return {kTableView.min + place.min * kViewSize, kTableView.min + place.max * kViewSize};
}

Rect MirrorPlace(Seat seat)
{
    return Around(kLens + Vec2{kMirrorOffsets[size_t(seat)], 0}, kMirrorSize);
}

void Pebble(engine::Painter& painter, const Rect& rect, float radius, Rgb colour, float alpha = 1)
{
    DrawRoundedRect(painter, {}, rect, radius, Color::Hex(colour, alpha));
}

} // namespace

void TablePanel::PrepareArt(Table& table)
{
    LayersOf(table.Look());
    TableTray(table).Items();
}

Vec2 TablePanel::PointerOnTable() const
{
    return (mPointer - kTableView.min) * Vec2{1 / kViewSize.x, 1 / kViewSize.y};
}

void TablePanel::MakeStale(const Rect& part)
{
    // There is one stale rectangle, so two small parts in opposite corners make everything between
    // them stale as well.
    const Rect before = mStale.value_or(part);
    mStale = BoundsOf(std::array{before.min, before.max, part.min, part.max});
}

/// A move that the table refuses is explained under the advice.
void TablePanel::Try(const std::function<void()>& move)
{
    try {
        move();
    } catch (const std::exception& error) {
        Complain(error.what());
    }
}

void TablePanel::Complain(const std::string& complaint)
{
    // The same complaint made again stays for another ten seconds, but the lines are repainted
    // only when the text changes.
    mComplaintEnd = engine::Clock::RealTime() + kComplaintSeconds;
    if (std::exchange(mComplaint, complaint) != complaint)
        MakeStale(kAdviceLines);
}

void TablePanel::FollowApp(std::string sentence, bool isGameRunning, const PageName& page, std::string hint)
{
    if (!mComplaint.empty() && engine::Clock::RealTime() > mComplaintEnd)
        Complain("");
    if (std::exchange(mHintOfApp, hint) != hint)
        MakeStale(kAdviceLines);
    // An empty name is passed over, so the tray keeps the page that was asked for last.
    if (!page.first.empty() && std::exchange(mTray.askedPage, page) != page)
        MakeStale(kWholePanel);
    if (std::exchange(mTray.sentence, sentence) != sentence) {
        MakeStale(kAdviceLines);
        // Something else is asked for: the finger has given its answer, and would hide the next.
        if (mGrip == Grip::Nothing && mTable.Look().finger)
            mTable.Point({});
    }
    if (std::exchange(mTray.isGameRunning, isGameRunning) != isGameRunning)
        MakeStale(kWholePanel);
}

void TablePanel::Press(Vec2 pixel, bool rightButton)
{
    if (mGrip != Grip::Nothing)
        return;
    // Brings mPointer to the place of the press. The hand is still empty here, so this draws
    // nothing.
    Move(pixel);
    MakeStale(kWholePanel);
    mPressedAt = mPointer;
    mComplaint.clear();
    Try([&] {
        if (kTableView.Contains(mPointer))
            return PressOnTable(rightButton);
        if (MirrorPlace(mTable.Look().mirror).Contains(mPointer))
            mGrip = Grip::Mirror;
        for (const TrayItem& item : mTray.Items()) {
            if (!item.place.Contains(mPointer))
                continue;
            if (rightButton)
                return item.card ? LayWhereMeant(*item.card, true) : void();
            if (item.press)
                return item.press();
            if (item.card) {
                mGrip = Grip::Card;
                mHeldCard = *item.card;
                // A card from the tray hangs by its centre, while one from the table keeps the
                // spot where it was gripped.
                mHeldAt = {};
            }
        }
    });
    if (mGrip != Grip::Nothing)
        mTable.SetHandBusy(true);
}

// Cards come first, then the board, then the wanted page, and the tools last. So a stroke can't
// begin while a board is there, and the click that opens a page leaves no mark on it.
void TablePanel::PressOnTable(bool rightButton)
{
    const Layout layout = mTable.Look();
    const Vec2 place = PointerOnTable();
    const auto card = std::find_if(layout.cards.rbegin(), layout.cards.rend(),
                                   [&](const Card& candidate) { return candidate.Outline().Contains(place); });
    // While a board lies aside no card can be taken off it, and the press falls through to
    // gripping the board.
    if (card != layout.cards.rend() && layout.boardSeat == Seat::Right) {
        mTable.Take(card->id);
        mGrip = rightButton ? Grip::Nothing : Grip::Card;
        mHeldCard = *card;
        // Subtracted again when the card is drawn and laid: gripped at 0.52 with its centre at
        // 0.5, it keeps the 0.02 and doesn't jump.
        mHeldAt = place - card->centre;
    } else if (rightButton)
        mTable.Point({});
    else if (layout.board)
        mGrip = Grip::Board;
    else if (!layout.page && mTray.WantedPage())
        mTable.Open(mTray.WantedPage());
    else if (mTray.tool == TableTray::Tool::Finger) {
        mTable.Point(place);
        mGrip = Grip::Finger;
    } else if (mTray.tool == TableTray::Tool::Fill)
        mTable.Fill(TableToPage(place), mTray.crayon.colour);
    else {
        mTable.Draw(std::array{TableToPage(place)}, mTray.crayon);
        mGrip = Grip::Crayon;
    }
}

void TablePanel::Move(Vec2 pixel)
{
    // `from` has to be worked out before the exchange, as PointerOnTable reads mPointer.
    const Vec2 from = PointerOnTable(), before = std::exchange(mPointer, mToPixels.Inverse() * pixel);
    // A stroke or an empty hand over the table changes just the strip between the two positions.
    // Other moves repaint the panel, unless an empty hand stays outside it.
    if (mGrip == Grip::Crayon ||
        (mGrip == Grip::Nothing && kTableView.Contains(before) && kTableView.Contains(mPointer)))
        MakeStale(Widened(BoundsOf(std::array{before, mPointer}), kCrayonReach));
    else if (mGrip != Grip::Nothing || kWholePanel.Contains(before) || kWholePanel.Contains(mPointer))
        MakeStale(kWholePanel);
    Try([&] {
        if (mGrip == Grip::Finger)
            mTable.Point(kTableView.Contains(mPointer) ? std::optional(PointerOnTable()) : std::nullopt);
        // Adds the stretch since the last position to the dot that PressOnTable drew. A repeated
        // event at the same place draws nothing.
        if (mGrip == Grip::Crayon && PointerOnTable() != from)
            mTable.Draw(std::array{TableToPage(from), TableToPage(PointerOnTable())}, mTray.crayon, true);
    });
}

void TablePanel::Release(Vec2 pixel)
{
    // Comes while the grip still holds, so the last stretch of a stroke is drawn too.
    Move(pixel);
    const Grip grip = std::exchange(mGrip, Grip::Nothing);
    if (grip == Grip::Nothing)
        return;
    MakeStale(kWholePanel);
    mTable.SetHandBusy(false);

    const Layout layout = mTable.Look();
    const float dragged = mPointer.x - mPressedAt.x;
    if (grip == Grip::Card)
        PutCardDown();
    else if (grip == Grip::Mirror) {
        // The index of the nearest offset is the Seat. At 80 left of the lens the distances are
        // 80, 24, 184 and 380, so it is the second.
        const auto nearest = std::ranges::min_element(
            kMirrorOffsets, {}, [&](float offset) { return std::abs(kLens.x + offset - mPointer.x); });
        const bool clicked = Length(mPointer - mPressedAt) < kSmallestDrag;
        // A click puts the mirror back in place, and one dropped lower than 240, which is 112
        // below the table's upper edge, is missing. Otherwise the nearest offset decides.
        mTable.SetMirror(clicked                                         ? Seat::Right
                         : mPointer.y > kTableView.min.y + kMirrorSize.y ? Seat::Missing
                                                                         : Seat(nearest - kMirrorOffsets));
    } else if (grip == Grip::Board && layout.board) {
        // A board that already lies aside comes back with any release, a mere click included.
        const bool pushedAside = layout.boardSeat == Seat::Right && std::abs(dragged) > kBoardDrag;
        mTable.LayBoard(*layout.board, !pushedAside ? Seat::Right : dragged < 0 ? Seat::TooFarLeft : Seat::TooFarRight);
    }
}

/// No game is played with cards on a book.
void TablePanel::PutBookAway()
{
    if (mTable.Look().page)
        mTable.Clear();
}

void TablePanel::LayWhereMeant(const Card& card, bool otherwise)
{
    PutBookAway();
    mTable.LayWhereMeant(card, otherwise);
}

void TablePanel::PutCardDown()
{
    // Dropped on the table, the card is laid there; clicked in the tray, it goes where it is
    // meant. Dropped elsewhere it isn't laid at all, so a card dragged off the table stays off.
    if (kTableView.Contains(mPointer)) {
        PutBookAway();
        mHeldCard.centre = PointerOnTable() - mHeldAt;
        mTable.Settle(mTable.Lay(mHeldCard));
    } else if (TableTray::kPlace.Contains(mPressedAt) && Length(mPointer - mPressedAt) < kSmallestDrag) {
        Try([this] { LayWhereMeant(mHeldCard, false); });
    }
}

void TablePanel::DropFile(const std::filesystem::path& file, Vec2 pixel)
{
    Move(pixel);
    mComplaint.clear();
    MakeStale(kWholePanel);
    // A file dropped outside the drawing areas goes to the first; where areas overlap, the last
    // one wins.
    int area = 0;
    if (const PagePtr page = mTable.Look().page)
        for (int i = 0; i < std::ssize(page->drawingAreas); ++i)
            if (Encloses(page->drawingAreas[i], TableToPage(PointerOnTable())))
                area = i;
    Try([&] { mTable.CopyPicture(Picture::FromFile(file), area); });
}

std::optional<Rect> TablePanel::Refresh(engine::Painter& painter, const Rect& pixels)
{
    const int width = std::max(1, int(pixels.Size().x)), height = std::max(1, int(pixels.Size().y));
    if (!mSurface || mSurface->Width() != width || mSurface->Height() != height) {
        mSurface.emplace(width, height);
        painter.Begin(*mSurface, Color::Hex(kBehind));
        painter.End();
        MakeStale(kWholePanel);
    }
    // Draw copies to whole pixels, so the corner is rounded here and the view agrees with it.
    mPixels.min = {std::round(pixels.min.x), std::round(pixels.min.y)};
    mPixels.max = mPixels.min + mSurface->AsTexture()->Size();
    const Rect fitted = Fitted(kSize, mPixels);
    const float scale = fitted.Size().x / kSize.x;
    // Turns y over, as it grows downwards in the panel: with a scale of 0.5 and fitted.max.y at
    // 600, a y of 100 lands at 550.
    mToPixels = {{scale, 0}, {0, -scale}, {fitted.min.x, fitted.max.y}};

    const Layout layout = mTable.Look();
    const Wanted wanted = mTable.WhatIsWanted();
    // A crayon stroke makes moves all the time, but Move has already marked its strips, so the
    // whole panel is spared until Release.
    if ((layout.moves != mMovesShown && mGrip != Grip::Crayon) || wanted != mWantedShown)
        MakeStale(kWholePanel);
    mMovesShown = layout.moves;
    mWantedShown = wanted;
    // Emptied before painting, because Paint marks glowing items stale for the next frame and that
    // must not be lost.
    const std::optional<Rect> stale = std::exchange(mStale, std::nullopt);
    if (!stale)
        return {};
    painter.Begin(*mSurface, std::nullopt);
    // The surface starts at its own corner, so the panel's place in the window is taken off.
    painter.SetView({mToPixels.right, mToPixels.up, mToPixels.origin - mPixels.min});
    painter.Clip({}, kWholePanel, [&] { painter.Clip({}, *stale, [&] { Paint(painter, layout); }); });
    painter.End();
    return BoundsOf(std::array{mToPixels * stale->min, mToPixels * stale->max});
}

void TablePanel::Draw(engine::Painter& painter) const
{
    if (mSurface)
        painter.Copy(*mSurface, int(mPixels.min.x), int(mPixels.min.y));
}

void TablePanel::Paint(engine::Painter& painter, const Layout& layout)
{
    // DrawPicture fetches back what is still shown. A texture that one whole painting doesn't use
    // is let go at the next, so the store doesn't grow with old sizes and pictures.
    mTexturesBefore = std::exchange(mTextures, {});
    painter.Quad(nullptr, {}, Widened(kWholePanel, 4), engine::kWholeTexture, Color::Hex(kBehind));
    DrawTablet(painter, layout);
    DrawTable(painter, layout);
    DrawPicture(painter, ArtOf("icon-mirror"),
                mGrip == Grip::Mirror ? Around(mPointer, kMirrorSize) : MirrorPlace(layout.mirror));

    Pebble(painter, TableTray::kPlace, 32, kTrayBehind);
    // The hint of the app is the weakest: an item under the pointer replaces it, and so do the
    // cards and the mirror.
    std::string advice, hint = mHintOfApp;
    Try([&] {
        const std::vector<TrayItem> items = mTray.Items();
        advice = mTray.Advice();
        for (const TrayItem& item : items) {
            DrawItem(painter, item);
            // Keeps the pulse going: without it nothing would be stale in the next frame and the
            // glow would stand still.
            if (item.calls)
                MakeStale(Widened(item.place, kGlowReach));
            // Who has clicked there knows it, and by now may be asked for something else.
            if (item.place.Contains(mPointer) && !item.place.Contains(mPressedAt) && !item.hint.empty() &&
                mGrip == Grip::Nothing)
                hint = item.hint;
        }
        if (kTableView.Contains(mPointer) && !layout.cards.empty())
            hint = "Cards can be dragged. A right click takes one off";
        if (layout.mirror == Seat::Right && MirrorPlace(layout.mirror).Contains(mPointer))
            hint = "The mirror shows the table to the camera. It can be dragged aside";
    });
    if (mGrip == Grip::Card) {
        Card held = mHeldCard;
        held.centre = PointerOnTable() - mHeldAt;
        DrawPicture(painter, ArtOf(held), Widened(InTableView(ArtPlaceOf(held)), 4, -6));
    }
    DrawAdvice(painter, advice, hint);
}

void TablePanel::DrawAdvice(engine::Painter& painter, const std::string& advice, const std::string& hint)
{
    const auto write = [&](const std::string& text, float size, float middle, Rgb colour) {
        engine::TextLayout line = engine::LayOutText(text, {.size = size, .tags = false});
        // Too long a text is laid out again in a smaller size: the lines are 1108 wide, so one
        // that takes 1385 at size 30 gets 24. Rounding down keeps it from running over.
        if (line.size.x > kAdviceLines.Size().x)
            line = engine::LayOutText(text,
                                      {.size = std::floor(size * kAdviceLines.Size().x / line.size.x), .tags = false});
        DrawText(painter, line, {{1, 0}, {0, -1}, {kAdviceLines.Center().x, middle}}, Around({}, kAdviceLines.Size()),
                 {0.5f, 0.5f}, Color::Hex(colour));
    };
    write(advice, kAdviceSize, kAdviceMiddle, kCream);
    write(mComplaint.empty() ? hint : mComplaint, kHintSize, kHintMiddle, mComplaint.empty() ? 0xB9AEEA : 0xFFA98F);
}

/// The upper edge of the tablet looks over the table's far end.
void TablePanel::DrawTablet(engine::Painter& painter, const Layout& layout)
{
    Pebble(painter, Around(kLens + Vec2{0, 60}, {400, 180}), 40, kTabletCase);
    Pebble(painter, Around(kLens + Vec2{0, 80}, {352, 80}), 16, kTrayBehind);
    if (layout.mirror != Seat::Right)
        Pebble(painter, Around(kLens, {60, 60}), 30, kHoneyGlow);
    Pebble(painter, Around(kLens, {40, 40}), 20, 0x82C5E8);
    Pebble(painter, Around(kLens, {22, 22}), 11, kInk);
}

void TablePanel::DrawTable(engine::Painter& painter, const Layout& layout)
{
    Pebble(painter, Widened(kTableView, 4, 8), 20, 0xA9562A);
    Pebble(painter, Widened(kTableView, 4), 14, 0xF5A850);
    painter.Clip({}, kTableView, [&] {
        for (const auto& [picture, place] : LayersOf(layout))
            DrawPicture(painter, picture, InTableView(place));
    });
    if (layout.mirror == Seat::Missing)
        Pebble(painter, Widened(kTableView, 4), 14, kBehind, 0.5f);

    if (layout.page && mTray.tool != TableTray::Tool::Finger && mGrip != Grip::Card && kTableView.Contains(mPointer)) {
        const float width =
            mTray.tool == TableTray::Tool::Fill ? 24 : mTray.crayon.width * InTableView(kPagePlace).Size().x;
        Pebble(painter, Around(mPointer, {width, width}), width / 2, mTray.crayon.colour);
    }
}

void TablePanel::DrawItem(engine::Painter& painter, const TrayItem& item)
{
    const bool hovered = (item.press || item.card) && item.place.Contains(mPointer) && mGrip == Grip::Nothing;
    // One pulse takes 1.2 seconds, since 1.2 times 300 is a full turn: 0 at the start, 1 after
    // 0.6. The remainder is taken as a double, so a long running time doesn't make it jerky.
    const float call =
        item.calls
            ? 0.5f - 0.5f * std::cos(float(std::fmod(engine::Clock::RealTime(), 1.2)) * 300 * engine::kRadiansPerDegree)
            : 0;
    const Rect place = Widened(item.place, 4 * call, hovered ? -3 : 0);
    const float radius = std::min(18.f, place.Size().x * 0.26f);

    if (item.calls)
        Pebble(painter, Widened(place, 8, 3), radius + 8, kHoneyGlow);
    if (item.colour) {
        Pebble(painter, Widened(item.place, 0, 6), radius, kBehind, 0.6f);
        if (item.chosen)
            Pebble(painter, Widened(place, 4), radius + 4, kCream);
        Pebble(painter, place, radius, item.chosen ? 0x1B8089 : *item.colour);
    }
    DrawPicture(painter, item.picture,
                Fitted(item.picture->Size(), Around(place.Center(), place.Size() * item.pictureShare)));
}

void TablePanel::DrawPicture(engine::Painter& painter, const PicturePtr& picture, const Rect& place)
{
    // A texture holds its picture more than twice over, and most of these are shown far smaller than they are.
    const float shownWidth = std::max(1.f, place.Size().x * mToPixels.right.x);
    // Shrinks by a whole number, and so far that the texture is stretched by 1.15 at most: 1000
    // pixels shown 220 wide give 5.2, thus 5, and 200 pixels are stretched by 1.1. The upper limit
    // leaves at least one pixel of the shorter side.
    const int times = std::clamp(int(float(picture->width) * kUnseenStretch / shownWidth), 1,
                                 std::min(picture->width, picture->height));
    engine::TexturePtr& texture = mTextures[{picture, times}];
    if (!texture)
        texture = mTexturesBefore[{picture, times}];
    if (!texture)
        texture = std::make_shared<engine::Texture>(times > 1 ? ToBitmap(picture->Shrunk(times)) : ToBitmap(*picture));
    // The texture's y runs against the panel's, so it is turned over here.
    painter.Quad(texture.get(), {}, place, {{0, 1}, {1, 0}});
}

} // namespace desk
