/*
 * Show takes the lines, darkens the background and runs the figure in from the left. Once it
 * rests, the text box fades in and NextDialog goes through the lines by index, each line starting
 * the next from its audio callback. The index past the last line brings up the button, which
 * undoes the entry in reverse: text box out, figure out, object hidden, callback run.
 */
#include "games/books/frame/dialogs/task_guide.h"

#include "engine/motion/tween.h"
#include "engine/ui/text.h"
#include "games/books/frame/dialogs/dimming.h"
#include "shell/kit/click_action.h"

namespace Zelto::PictureBook {
namespace {

// The three parts of the run-in share one second, so the way back gets 1 - 0.6 - 0.2 = 0.2.
constexpr float IP_ENTER_TIME = 0.6f, IP_Wait_Time = 0.2f, IP_RETURN_TIME = 1 - IP_ENTER_TIME - IP_Wait_Time;
constexpr float IP_OUT_TIME = 1, INFO_FADE_TIME = 0.5f;
constexpr float kPauseBetweenLines = 1;
constexpr char kRunningEffect[] = "Au_#05";

} // namespace

void TaskGuide::OnCreated()
{
    mMascot = Get("IPImage");
    mIPSpeak = Get<Puppet>(mManner.figure);
    mNextButton = Get("Button_1");
    group = Get<CanvasGroup>("DiaLogBack");
    ClickAction::Bind(mNextButton->Get<Button>(), {this, &TaskGuide::OnNextButton});
    Get<Button>("mask")->onClick.Add({this, [this] {
                                          // The flag is set before the audio stops, so a callback
                                          // run by the stop already finds it and skips the pause.
                                          mChatSkipped = true;
                                          StopDubAudio();
                                      }});
}

void TaskGuide::Show(std::vector<Chat> chats, Action doneCallback)
{
    mChats = std::move(chats);
    mDoneCallback = std::move(doneCallback);
    SetActive(true);
    Dim(Get<Image>("mask"), MASKFADE_Time);
    mIPSpeak->Loop(mManner.idle);
    if (!mManner.greeting.empty())
        PlayDubAudioFromResource(std::string(mManner.greeting));

    const auto begin = [this] {
        StartInfoFade();
        NextDialog(0);
    };
    StartIpMove(mMascot).OnComplete({this, begin});
}

Tween TaskGuide::StartIpMove(const Ref<Object>& mascot)
{
    PlayMajorEffectAudio(kRunningEffect);
    mascot->SetAnchoredPosition({BeyondLeftEdge(), mascot->AnchoredPosition().y});
    return Sequence()
        .Append(TweenAnchoredX(mascot, object().Size().x / 2, IP_ENTER_TIME).SetEase(Ease::Linear))
        .AppendPause(IP_Wait_Time)
        .Append(TweenAnchoredX(mascot, mManner.restingX, IP_RETURN_TIME).SetEase(Ease::Linear));
}

Tween TaskGuide::StartIpOut(const Ref<Object>& mascot)
{
    PlayMajorEffectAudio(kRunningEffect);
    return TweenAnchoredX(mascot, BeyondLeftEdge(), IP_OUT_TIME);
}

Tween TaskGuide::StartInfoFade() const
{
    return TweenAlpha(group, 1, INFO_FADE_TIME);
}

Tween TaskGuide::EndInfoFade() const
{
    return TweenAlpha(group, 0, INFO_FADE_TIME);
}

// An empty list of lines goes straight to the button, as index 0 is already past the end.
void TaskGuide::NextDialog(size_t index)
{
    if (index >= mChats.size())
        return mNextButton->SetActive(true);
    mChatSkipped = false;
    Get<Text>("DiaLogBack/DiaLog")->text = mChats[index].text;
    mIPSpeak->Loop(mManner.speak);
    PlayDubAudioFromResource(mChats[index].audio, [this, index] {
        mIPSpeak->Loop(mManner.idle);
        TweenWait(mChatSkipped ? 0 : kPauseBetweenLines, {this, [this, index] { NextDialog(index + 1); }});
    });
}

void TaskGuide::OnNextButton()
{
    // The object is hidden before the callback runs, so what the callback shows is not hidden
    // after it.
    const auto finish = [this] {
        SetActive(false);
        mDoneCallback();
    };
    mNextButton->SetActive(false);
    EndInfoFade().OnComplete({this, [this, finish] { StartIpOut(mMascot).OnComplete({this, finish}); }});
}

// Half of both widths, as positions count from the middle: a screen of 1000 and a figure of 200
// give -600, just out of sight.
float TaskGuide::BeyondLeftEdge() const
{
    return -(object().Size().x + mMascot->Size().x) / 2;
}

} // namespace Zelto::PictureBook
