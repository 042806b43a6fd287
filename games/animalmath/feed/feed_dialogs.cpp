#include "games/animalmath/feed/feed_dialogs.h"

#include "games/animalmath/data/game_data_manager.h"
#include "games/animalmath/feed/feed_voices.h"

namespace AnimalMath {
namespace {

bool IsOpen(const Ref<KeeperDialog>& dialog)
{
    return dialog && !dialog->IsClosing();
}

} // namespace

COMPONENT(FeedDialogs);

Ref<KeeperDialog> FeedDialogs::OpenBoardDialog(std::string_view name)
{
    CloseBoardDialog();
    if (GameDataManager::instance.isCardboardPlaceRight && GameDataManager::instance.IsPadPhase())
        return nullptr;
    return KeeperDialog::Open(name, object());
}

void FeedDialogs::AskForBoard(BoardTrouble trouble)
{
    const bool isPadPhase = GameDataManager::instance.IsPadPhase();
    if (trouble == BoardTrouble::Slipped)
        _feedTipDialog = OpenBoardDialog("FeedSlippedBoardDialog");
    else if (trouble == BoardTrouble::Missing)
        isPadPhase ? PlayPlusNoCardboard() : PlayNoCardboard();
    else
        isPadPhase ? PlayErrorBoardDialog() : PlayNoFeed();
}

bool FeedDialogs::IsAboutToSpeak() const
{
    return std::ranges::any_of(
        std::array{noCardboardDialog, _feedTipDialog, mReminder, Ref<KeeperDialog>(gamePlayDialog)},
        [](const Ref<KeeperDialog>& dialog) { return dialog && dialog->IsAboutToSpeak(); });
}

void FeedDialogs::PlayFeedTipDialog()
{
    if (IsOpen(_feedTipDialog))
        _feedTipDialog->Replay("sw_fr", "zuri_100");
}

void FeedDialogs::DestroyNoCardboardDialog()
{
    if (!IsOpen(noCardboardDialog))
        return;
    noCardboardDialog->Close();
    Commons::SendGameEvent(GameDataManager::instance.IsPadPhase() ? "animalmath_put_board_level2"
                                                                  : "animalmath_put_board_level1");
}

void FeedDialogs::DestoryFeedTipDialog()
{
    if (_feedTipDialog)
        _feedTipDialog->Close();
}

void FeedDialogs::CloseBoardDialog()
{
    DestoryFeedTipDialog();
    DestroyNoCardboardDialog();
}

void FeedDialogs::PlayReminder(std::string_view name)
{
    CloseReminder();
    mReminder = KeeperDialog::Open(name, object());
}

bool FeedDialogs::IsAskingForCards() const
{
    return IsOpen(mReminder) && mReminder->voice != "old_cards";
}

void FeedDialogs::CloseReminder(bool speaksOn)
{
    if (mReminder)
        mReminder->Close(speaksOn);
}

bool FeedDialogs::ShowGamePlayTipDialog(ErrorReason reason, bool isFoodMissing, bool hasChanged)
{
    const GameDataManager& game = GameDataManager::instance;
    const char* animation = reason.oldCards         ? "old_cards"
                            : game.TakesCardPairs() ? "sw_caozuo3"
                            : game.IsAddition()     ? "sw_caozuo2"
                                                    : "sw_caozuo1";
    std::vector<std::string> voices{std::string(FeedVoices::VoiceOf(reason))};
    if (isFoodMissing && !reason.oldCards)
        voices.emplace_back("zuri_104");
    return GamePlayTipsDialog::Teach(gamePlayDialog, *this, {animation, voices}, hasChanged);
}

void FeedDialogs::DestoryGamePlayTipsDialog()
{
    if (gamePlayDialog)
        gamePlayDialog->Dismiss();
}

} // namespace AnimalMath
