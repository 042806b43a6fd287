#pragma once

#include "engine/scene/component.h"
#include "foundation/prelude.h"
#include "games/kit/pause/patience.h"

namespace Zelto {

/// Speaks to a child who has heard nothing for half a minute while its object is shown. On a button it says what a tap
/// would do, as long as that can be tapped. On a page it says what to do there, and on a hand why that points; of these
/// only the one that was shown last speaks, and so one that has nothing to say silences the page beneath it.
/// A hand that repeats a line means one of its own page, the nearest reminder above it. If nothing has been said since
/// that came, the page speaks for it.
///
/// Its words end as soon as they are no longer its turn: when the page has gone or another covers it, or the button has
/// been tapped.
class Reminder final : public Component
{
public:
    std::string voice;    ///< A clip's path.
    bool repeats = false; ///< First choice: the last line that was said to its end on this page.
    FIELDS(voice, repeats)

    /// Before it speaks: on a map that scrolls, what it speaks of may be out of sight.
    Event<> onSpeaking;
    /// Brings who has scrolled away from all of these parts of a scroll view back to the nearest.
    static void ComeBackTo(const std::vector<Ref<Object>>& parts);

private:
    void OnShown() override;
    void OnHidden() override;
    void OnFrame() override;
    static Reminder* Speaker();
    void Listen();
    Ref<Reminder> PageBelow() const;
    void Speak() const;
    static void FallSilent();

    static inline std::vector<Reminder*> sShown;
    static inline const Reminder* sSpeaker = nullptr; ///< Of the words that are being said, if any.
    static inline int sSpokenLine = 0;

    int mLinesBefore = 0;  ///< Those that were said before it was shown.
    int mForeignLines = 0; ///< Those up to the last of a page that lay over it.
    std::string mLine;     ///< What it repeats.

    Patience mPatience{30, Patience::Time::Real}; ///< A dialog may have stopped the game's time.
};

} // namespace Zelto
