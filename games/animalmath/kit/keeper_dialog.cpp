#include "games/animalmath/kit/keeper_dialog.h"

#include "engine/scene/template.h"
#include "engine/widgets/button.h"

namespace AnimalMath {
namespace {

constexpr float kDialogBelow = -2200, kDialogOvershoot = 40;
constexpr int kReminderRounds = 3;

} // namespace

COMPONENT(KeeperDialog);
COMPONENT(GamePlayTipsDialog);

Ref<KeeperDialog> KeeperDialog::Open(std::string_view name, Ref<Object> parent)
{
    return Template::Load(fmt::format("AnimalMath/Prefabs/UI/{}", name))->Copy(parent)->Get<KeeperDialog>("");
}

Routine KeeperDialog::Play()
{
    Keeper()->timeScale = 0;
    SlideIn(Get("Bg"), {kDialogBelow, restY + kDialogOvershoot, restY, 0.4f, 0.2f});
    co_await Seconds(0.6);
    Keeper()->timeScale = 1;
    SpeakFirst();
    if (animation.empty())
        co_return;

    for (int round = 0; round < kReminderRounds; ++round) {
        Plays(Keeper(), animation);
        co_await Seconds(playSeconds > 0 ? playSeconds : Keeper()->CurrentLength());
    }
    Keeper()->timeScale = 0;
    Close();
}

void KeeperDialog::SpeakFirst()
{
    mHasSpoken = true;
    Speak();
}

void KeeperDialog::OnFrame()
{
    if (mPatience.IsOver(!mIsClosing))
        Start(AnimalMathService::AskAfterRest({this, &KeeperDialog::Speak}));
}

void KeeperDialog::Replay(Name loop, Name newVoice)
{
    StopTasks();
    KillTweens(Get("Bg"));
    voice = newVoice;
    mHasSpoken = false;
    Plays(Keeper(), loop, Looping);
    Start(Play());
}

void KeeperDialog::Close(bool speaksOn)
{
    if (std::exchange(mIsClosing, true))
        return;
    if (!speaksOn)
        Retract(voice);
    StopTasks();
    KillTweens(Get("Bg"));
    TweenLocalY(Get("Bg"), kDialogBelow, 0.3f).OnComplete({this, [this] { object().Destroy(); }});
}

bool GamePlayTipsDialog::Teach(Ref<GamePlayTipsDialog>& dialog, Component& host, Lesson lesson, bool hasChanged)
{
    if (dialog && !dialog->IsClosing() && hasChanged && dialog->mLesson.voices == lesson.voices) {
        dialog->mRepetition.Stop();
        dialog->mRepetition = dialog->Start(dialog->SpeakOnceMore());
    }
    if (dialog && (dialog->IsClosing() || dialog->mLesson.voices == lesson.voices))
        return false;
    if (dialog && dialog->mLesson.voices.front() == lesson.voices.front() &&
        (dialog->IsAboutToSpeak() || IsSaying(lesson.voices.front()))) {
        dialog->mLesson = std::move(lesson);
        return false;
    }
    if (dialog)
        dialog->object().Destroy();
    dialog = Open("GamePlayTips", host.object())->Get<GamePlayTipsDialog>();
    dialog->mLesson = std::move(lesson);
    return true;
}

Routine GamePlayTipsDialog::Play()
{
    Get<Button>("Bg/ConfirmBtn")->onClick.Add({this, &GamePlayTipsDialog::Dismiss});
    Keeper()->timeScale = 0;
    Get("Bg")->SetLocalPosition({0, kDialogBelow});
    co_await TweenLocalY(Get("Bg"), 0, 0.4f);
    Keeper()->timeScale = 1;
    Plays(Keeper(), mLesson.animation, Looping);
    SpeakFirst();
}

Routine GamePlayTipsDialog::SpeakOnceMore()
{
    co_await Until([this] { return !IsAboutToSpeak() && !AudioManager::GetInstance()->IsDubAudioPlaying(); });
    Speak();
}

void GamePlayTipsDialog::SpeakFrom(size_t sentence)
{
    if (sentence < mLesson.voices.size() && !IsClosing())
        Voice(mLesson.voices[sentence], {this, [this, sentence] { SpeakFrom(sentence + 1); }});
}

void GamePlayTipsDialog::Dismiss()
{
    if (IsClosing())
        return;
    Close();
    StopVoice();
}

} // namespace AnimalMath
