/*
 * Gives the frame's colouring game its nature wording, companion moves and result. TaskChats feeds
 * both the scene's guide and the panel's speech bubble, so the two agree on the lines. The panel
 * steps the companion through SetIPState, and the result dialog shows and speaks the answer
 * through Tell.
 */
#include "games/books/nature/drawing/game_color.h"

#include "games/frame/packs/list_entry.h"

namespace Zelto::Nature {
namespace {

std::vector<Chat> TaskChats(bool isGameTypePlayed)
{
    const std::vector<Chat> again{{"为带星星的区域上色，复原照片色彩！", "Au_2_k"}};
    const std::vector<Chat> first{{"怪盗又整出了没有色彩的失物照片！", "Au_2_j1"},
                                  {"你看这图中有星星的地方像不像...?", "Au_2_j2"},
                                  {"为带星星的区域涂色，看看是什么？", "Au_2_j3"}};
    return isGameTypePlayed ? again : first;
}

} // namespace

COMPONENT(GameColor);
COMPONENT(GameColorUIController);
COMPONENT(ColorTakePictureResultUIController);

void GameColor::ShowIpTaskGuide(Action done) const
{
    ColorGame::ShowIpTaskGuide(TaskChats(IsGameTypePlayed()), std::move(done));
}

void GameColorUIController::AttachGameScene(Ref<PictureBook::DrawingGame> scene, Action doneCallback)
{
    ColorPanel::AttachGameScene(std::move(scene), std::move(doneCallback));
    // The lines are picked once, here, so the set stays the same even if the game type is marked
    // as played later on.
    mChats = TaskChats(mGameScene->IsGameTypePlayed());
}

Routine GameColorUIController::SetIPState(IPState state)
{
    // Speak and ShowSupport hold up the caller until they are over; the other states finish at
    // once.
    switch (state) {
    case IPState::LeftToRight:
        mCompanion->Loop("Ani_IP_Idle");
        mIP->SetLocalPosition({90, -440.5f});
        break;
    case IPState::ShowSpeak: mCompanion->Loop("idle"); break;
    case IPState::Speak: co_await mCompanion->Speak(EntryOrEmpty(mChats, mCurrentChats)); break;
    case IPState::ShowSupport: co_await JumpIn(959, "idle"); break;
    default: break;
    }
}

Routine GameColorUIController::Present()
{
    co_await SetIPState(IPState::ShowSupport);
    co_await Seconds(0.5 + 2); // The answer fades in, and stays.
}

Routine ColorTakePictureResultUIController::Tell(BookPage::Answer answer, Ref<Text> text)
{
    // The word is set before the wait, so it can be read while the sentence is spoken.
    text->text = answer.answerCNText;
    co_await Say(answer.answerDescAudio);
}

} // namespace Zelto::Nature
