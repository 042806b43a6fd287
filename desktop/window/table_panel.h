#pragma once

#include "desktop/window/table_tray.h"
#include "engine/gfx/painter.h"

namespace desk {

/// The table as the window shows it beside the tablet, with its tray, and the moves that a mouse makes on it.
/// Rectangles and points from outside are the target's pixels, from its lower left corner.
class TablePanel
{
public:
    /// It keeps these proportions inside its rectangle.
    static constexpr Vec2 kSize{1160, 1170};
    static constexpr Rgb kBehind = 0x231C4B, kTabletCase = kCream; ///< No scene ends in cream.

    explicit TablePanel(Table& table) : mTable(table), mTray(table) {}

    /// Renders the pictures that a panel of this table shows first, so that it finds them ready. For any thread.
    static void PrepareArt(Table& table);

    /// Keeps a picture of its own for the rectangle, and paints only what has changed in it: without a graphics card
    /// its many layers would cost more than the app's frame. Call it while the painter has no target. Returns the part
    /// of the target that now looks different.
    std::optional<Rect> Refresh(engine::Painter& painter, const Rect& pixels);
    /// Shows that picture.
    void Draw(engine::Painter& painter) const;

    /// See the tray's `sentence`, `isGameRunning` and `askedPage`. The hint stands below the sentence while the mouse
    /// is over nothing that has its own.
    void FollowApp(std::string sentence, bool isGameRunning, const PageName& page = {}, std::string hint = "");
    /// Says under the advice what went wrong, for some seconds or until the next press on the panel.
    void Complain(const std::string& complaint);

    void Press(Vec2 pixel, bool rightButton = false);
    void Move(Vec2 pixel);
    void Release(Vec2 pixel);
    /// Copies a picture file into the open page's drawing area under the pointer, or else into its first.
    void DropFile(const std::filesystem::path& file, Vec2 pixel);

private:
    enum class Grip
    {
        Nothing,
        Card,
        Mirror,
        Board,
        Finger,
        Crayon
    };

    void PressOnTable(bool rightButton);
    void PutCardDown();
    void PutBookAway();
    void LayWhereMeant(const Card& card, bool otherwise);
    void Try(const std::function<void()>& move);
    Vec2 PointerOnTable() const;
    void MakeStale(const Rect& part);

    void Paint(engine::Painter& painter, const Layout& layout);
    void DrawAdvice(engine::Painter& painter, const std::string& advice, const std::string& hint);
    void DrawTablet(engine::Painter& painter, const Layout& layout);
    void DrawTable(engine::Painter& painter, const Layout& layout);
    void DrawItem(engine::Painter& painter, const TrayItem& item);
    void DrawPicture(engine::Painter& painter, const PicturePtr& picture, const Rect& place);

    Table& mTable;
    TableTray mTray;
    engine::Affine mToPixels;
    Rect mPixels;
    std::optional<engine::Surface> mSurface;
    uint64_t mMovesShown = 0;
    Wanted mWantedShown;
    std::optional<Rect> mStale; ///< What must be painted again, in the panel's units.
    Vec2 mPointer{-1, -1}, mPressedAt;
    Grip mGrip = Grip::Nothing;
    Card mHeldCard{};
    Vec2 mHeldAt; ///< From the held card's centre, on the table.
    std::string mComplaint, mHintOfApp;
    double mComplaintEnd = 0;
    /// Of this frame and the one before, by the picture and how many times it was shrunk.
    std::map<std::pair<PicturePtr, int>, engine::TexturePtr> mTextures, mTexturesBefore;
};

} // namespace desk
