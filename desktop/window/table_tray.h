#pragma once

#include <functional>

#include "desktop/table/table.h"

namespace desk {

/// Something in the tray that can be seen and, mostly, pressed.
struct TrayItem
{
    Rect place;
    PicturePtr picture; ///< Fitted into the place.
    std::string hint;
    std::function<void()> press;
    std::optional<Rgb> colour; ///< Of the thick card that the picture lies on.
    float pictureShare = 1;
    bool chosen = false;
    bool calls = false;       ///< It is what the game waits for.
    std::optional<Card> card; ///< Is picked up instead of being pressed.
};

using PageName = std::pair<std::string, std::string>; ///< Book and page.

/// What lies at hand beside the table, in drawers; the running game's drawer opens by itself. Places are in the
/// panel's units, y downwards.
class TableTray
{
public:
    enum class Tool
    {
        Finger,
        Crayon,
        Fill
    };
    static constexpr Rect kPlace{{776, 24}, {1136, 1092}};

    explicit TableTray(Table& table) : mTable(table) {}

    /// Good until the next call.
    std::vector<TrayItem> Items();
    /// What one might do next.
    std::string Advice() const;
    /// The page that the game is played on, if it is played with a book.
    PagePtr WantedPage() const;

    /// What the app has to say. Without it, the tray advises by what lies on the table.
    std::string sentence;
    /// The library remembers the last game's wishes when that has long ended.
    bool isGameRunning = true;
    /// The page that the app asks for, as long as the library has not been told of another since.
    PageName askedPage;
    Tool tool = Tool::Finger;
    Crayon crayon;

private:
    enum class Drawer
    {
        Books,
        Letters,
        Pinyin,
        Numbers,
        Math,
        Puzzle,
        Feeding
    };

    void FollowGame();
    std::optional<Drawer> WantedDrawer() const;
    PagePtr PageOf(const std::string& bookId, const std::string& pageId) const;
    void Browse(int books, int pages);
    void AddHandles(std::vector<TrayItem>& items);
    void AddBook(std::vector<TrayItem>& items);
    void AddTools(std::vector<TrayItem>& items);
    void AddBoards(std::vector<TrayItem>& items, const std::vector<Board>& boards);

    Table& mTable;
    Wanted mTold, mWanted;
    Drawer mDrawer = Drawer::Books;
    PagePtr mOffered, mLastNamed, mLastOpen;
    bool mHasLookedAtShelf = false;
};

} // namespace desk
