#pragma once

#include "games/animalmath/feed/feed_judge.h"
#include "games/animalmath/kit/keeper_dialog.h"
#include "games/animalmath/kit/math_cards.h"

namespace AnimalMath {

/// The keeper's help in the feeding scene: at most one dialog about the board, one reminder, and the game-play tips.
class FeedDialogs final : public Component
{
public:
    // Those of an addition for the machine show nothing once the board has been seen: the machine asks for it itself.
    void PlayNoCardboard() { noCardboardDialog = OpenBoardDialog("FeedNoBoardDialog"); }
    void PlayPlusNoCardboard() { noCardboardDialog = OpenBoardDialog("FeedNoPlusBoardDialog"); }
    void PlayNoFeed() { _feedTipDialog = OpenBoardDialog("FeedWrongBoardDialog"); }
    void PlayErrorBoardDialog() { _feedTipDialog = OpenBoardDialog("FeedWrongPlusBoardDialog"); }
    /// Whichever of them the trouble and the phase call for.
    void AskForBoard(BoardTrouble trouble);
    /// Brings an open dialog about the wrong board up again, now asking for the right one.
    void PlayFeedTipDialog();

    void DestroyNoCardboardDialog();
    void DestoryFeedTipDialog();
    /// Whichever of the two is open.
    void CloseBoardDialog();
    /// Also while it slides out.
    bool HasNoCardboardDialog() const { return bool(noCardboardDialog); }
    /// Any of them, so that another voice would be mixed with its.
    bool IsAboutToSpeak() const;

    // The reminders, of which each takes the place of the one before.
    void PlayNoFood1Dialog() { PlayReminder("FeedNoFood1Dialog"); }   ///< Food cards are to be laid.
    void PlayNoFood2Dialog1() { PlayReminder("FeedNoFood2Dialog1"); } ///< Of a pair, the food card is missing,
    void PlayNoFood2Dialog2() { PlayReminder("FeedNoFood2Dialog2"); } ///< the number card is,
    void PlayNoFood2Dialog3() { PlayReminder("FeedNoFood2Dialog3"); } ///< or the two lie apart.
    void PlayOldCards() { PlayReminder("FeedOldCardsDialog"); }       ///< Those of the last meal are in the way.
    void CloseReminder(bool speaksOn = false);
    /// By a reminder, and not for old ones to go.
    bool IsAskingForCards() const;

    /// Says why the cards can't be used. False if that dialog stands there, or the last one is just leaving.
    bool ShowGamePlayTipDialog(ErrorReason reason, bool isFoodMissing, bool hasChanged);
    void DestoryGamePlayTipsDialog();
    bool IsShowGamePlayDialog() const { return bool(gamePlayDialog); }

private:
    Ref<KeeperDialog> OpenBoardDialog(std::string_view name);
    void PlayReminder(std::string_view name);

    Ref<KeeperDialog> noCardboardDialog, _feedTipDialog, mReminder;
    Ref<GamePlayTipsDialog> gamePlayDialog;
};

} // namespace AnimalMath
