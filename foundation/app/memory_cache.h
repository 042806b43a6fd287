#pragma once

namespace Zelto {

/// Decisions that one scene hands to the next. They start fresh at every launch and are never stored.
struct MemoryCache
{
    /// The set-up guide (bracket, then mirror) runs before a planet is entered.
    static inline bool ShouldInstallDevice = true;
    /// The level that the one just completed has unlocked; 0 is none.
    static inline int RecentUnlockedLevelIndex = 0;
    /// The book, counted from 1, whose last level was just completed; 0 is none.
    static inline int RecentComplishedBookIndex = 0;
    /// The book's end story plays on the level map.
    static inline bool ShouldPlayEndPlot = false;
    /// Skipping the login then leads back to the home screen.
    static inline bool IsLoginFromHomeScene = false;

    /// Called when the app returns from a pause. All of the above stays true across one.
    static void CleanCacheWhenOnPause() {}
};

} // namespace Zelto
