#include "games/animalmath/feed/feed_dialogs.h"

#include "games/animalmath/data/game_data_manager.h"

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

void FeedDialogs::CloseReminder(bool silences)
{
    if (IsOpen(mReminder)) {
        if (silences)
            StageWords::StopVoice();
        mReminder->Close();
    }
}

void FeedDialogs::ShowGamePlayTipDialog(bool areOldCardsInTheWay, Action lookAgain)
{
    const GameDataManager& game = GameDataManager::instance;
    GamePlayTipsDialog::Lesson lesson{
        game.IsAddition() ? "sw_caozuo2" : "sw_caozuo1", {"wrong_card", "zuri_104"}, lookAgain};
    if (areOldCardsInTheWay)
        lesson = {"old_cards", {"old_cards"}, lookAgain};
    else if (game.TakesCardPairs())
        lesson = {"sw_caozuo3", {"zuri_79", "zuri_104", "zuri_148", "zuri_105"}, lookAgain};
    GamePlayTipsDialog::Replace(gamePlayDialog, *this, lesson);
}

void FeedDialogs::DestoryGamePlayTipsDialog()
{
    if (gamePlayDialog)
        gamePlayDialog->Dismiss();
}

} // namespace AnimalMath
