/*
 * Plays the closing scene of a level as a chain of coroutines. OnCreated looks up the parts,
 * copies two puppets from their templates and hides the stage; CMD_SETTLEMENT_SHOW then starts
 * Settle, which waits in turn for the box, each word and the outfit. Closing the circle gets
 * ShowNext as its callback, and the button shown there ends in Leave. In the coroutines, what
 * stands on the left starts and runs on, while an awaited step on the right holds up all that
 * follows.
 */
#include "games/cardalphabet/runner/play/result_view.h"

#include "engine/base/names.h"
#include "engine/ui/text.h"
#include "shell/kit/click_action.h"

namespace Zelto::CardAlphabet {
namespace {

constexpr float kShownCharacterScale = 1.5f;
constexpr Vec3 kShownCharacterPlace{-136, -476, 0}, kMaskCentre{-80, -458, 0};

Ref<Puppet> MakePuppet(const Ref<Template>& original, const Ref<Object>& parent, const char* name, int place,
                       float scale, Vec3 position)
{
    const Ref<Object> copy = RunnerWords::Make(original, parent, name);
    copy->SetPlace(place);
    copy->SetScale(scale);
    copy->SetLocalPosition(position);
    return copy->Get<Puppet>();
}

} // namespace

COMPONENT(ResultView);

void ResultView::OnCreated()
{
    nextTrans = Get("Next");
    nextTitleTrans = nextTrans->Get("Image");
    // ShowNext lets the title grow, so it has to start from nothing.
    nextTitleTrans->SetScale(0);
    ClickAction::Bind(nextTrans->Get<Button>("Button"), {this, &ResultView::Leave});
    _maskShaderTrans = Get<ClosingCircle>("MaskShader");
    progressTrans = Get("progress");

    sucessUITrans = progressTrans->Get("sucessUI");
    sucessSkele = MakePuppet(Data().ipAni, sucessUITrans, "skele", 0, kShownCharacterScale, kShownCharacterPlace);
    sucessEffectSkele = sucessUITrans->Get<Puppet>("SkeleEffect");

    alphabetUITrans = progressTrans->Get("alphabetUI");
    alphabetSkele = alphabetUITrans->Get<Puppet>("alphabetSkele");
    alphabetBoxSkele = alphabetUITrans->Get<Puppet>("boxSkele");
    alphabetPopupUITrans = alphabetUITrans->Get("popupUI");
    alphabetImgSkele = MakePuppet(Data().wordAni, alphabetPopupUITrans, "imgSkele", 1, 1.25f, {0, 170, 0});
    alphabetWordImg = alphabetPopupUITrans->Get<Image>("wordImg");
    wordTxt = alphabetPopupUITrans->Get<Text>("word");

    Hide(nextTrans, _maskShaderTrans, progressTrans, sucessUITrans, sucessEffectSkele, alphabetUITrans,
         alphabetPopupUITrans);
}

void ResultView::OnStarted()
{
    Listen(CMD_SETTLEMENT_SHOW, {this, [this](const EventArgument&) { Start(Settle()); }});
}

// clang-format off
Routine ResultView::Settle()
{
    // The parent must be shown first, since the box, the words and the outfit all lie under it.
    Show(progressTrans);                                                    co_await OpenBox();
    // The list is walked across many waits, so the level's questions must not change until the
    // last word has passed.
    for (const Question& question : Data().curLevel.questions) {            co_await PopUp(question.word); }
                                                                            co_await TweenScale(alphabetUITrans, 0, 0.3f);
                                                                            co_await ShowSucessUI();
                                                                            co_await Seconds(1);
    Hide(sucessUITrans, progressTrans);
    _maskShaderTrans->object().SetLocalPosition(kMaskCentre);
    _maskShaderTrans->Close({this, &ResultView::ShowNext});
}

Routine ResultView::OpenBox()
{
    const Word& first = At(Data().curLevel.questions, 0).word;
    // The level's letter is taken from its first question, which must exist and have its index
    // within the text: "CAT" with index 0 gives "C".
    const char letter = first.text[first.missingLetterIndex];
    const Ref<Object> figure = alphabetSkele->object();

    Show(alphabetUITrans);  figure->SetLocalPosition({0, -230, 0});  figure->SetScale(0);
        alphabetBoxSkele->Restart();  Plays(alphabetBoxSkele, "open2");     co_await Seconds(1);
    Effect("word_openbox");                                                 co_await Seconds(1.167);
    Plays(alphabetSkele, Speak(letter), Looping);                           co_await TweenScale(figure, 2, 0.5f);
    Voice(NameOf(letter));                                                  co_await Seconds(1);
    // Shrinking and rising run side by side for half a second. The wait of a whole second covers
    // both, so the figure has arrived before the first word pops up.
    TweenScale(figure, 1, 0.5f);  TweenLocalY(figure, 544, 0.5f);
        Plays(alphabetBoxSkele, "dis2");                                    co_await Seconds(1);
}

// The word is taken by value, so the coroutine keeps its own copy through the waits.
Routine ResultView::PopUp(Word word)
{
    // "CAT" becomes "Cat". The text must not be empty, or substr(1) throws.
    wordTxt->text = Capital(word.text[0]) + LowerCase(word.text.substr(1));
    // The panel isn't hidden between words, so its scale is set back to 0 to let each one grow
    // anew.
    Show(alphabetPopupUITrans);  alphabetPopupUITrans->SetScale(0);
        alphabetImgSkele->Restart();
        Depict(word, alphabetImgSkele, alphabetWordImg);                    co_await TweenScale(alphabetPopupUITrans, 1, 0.5f);
    // The text swells while the word is spoken, and the pause after it begins only when the voice
    // is done.
    Swell(wordTxt, 1.2f, 1, 1.28f);                                         co_await Voice(word.audioName);
                                                                            co_await Seconds(1.5);
}

/// A level is a success if it has completed a set, or if there was none left to complete.
Routine ResultView::ShowSucessUI()
{
    const int before = Data().lastIpSkinId;
    // This comes before the skin is compared and the puppet is dressed, so both go by what is left
    // in the save.
    Save().DropLooseItems();
    Log::I("----lastSkinId:{0} ----curSkinId:{1}", before, Save().ipSkinId);
    // Going from skin 2 to 3 is a success, and staying at 2 is a failure. With the last id,
    // skinCount - 1, no higher one can follow, so `hadAll` makes that a success by itself.
    const bool hadAll = before == Common::skinCount - 1, hasNewSet = before < Save().ipSkinId;
    if (!hadAll)
        Log::D(hasNewSet ? "成功" : "失败");

    Dress(sucessSkele);  Plays(sucessSkele, "1currency_idle", Looping);
        Show(sucessUITrans);  sucessSkele->object().SetScale(0);            co_await TweenScale(sucessSkele->object(), kShownCharacterScale, 0.5f);
    if (hadAll || hasNewSet) {
        Show(sucessEffectSkele);  Plays(sucessEffectSkele, "animation");
            Effect("word_success");                                         co_await Seconds(1.733);
        Hide(sucessEffectSkele);                                            co_await Voice("word_32");
    } else {
        Effect("word_fail");                                                co_await Seconds(1.306);
                                                                            co_await Voice("word_33");
    }
}
// clang-format on

void ResultView::ShowNext()
{
    Show(nextTrans);
    // The steps follow each other: the height overshoots to 1.2, drops to 0.9 and settles at 1,
    // while the width reaches 1 in the first step and stays there.
    Sequence()
        .Append(TweenScale(nextTitleTrans, Vec3{1, 1.2f, 0}, 0.5f))
        .Append(TweenScale(nextTitleTrans, Vec3{1, 0.9f, 0}, 0.3f))
        .Append(TweenScale(nextTitleTrans, Vec3{1, 1, 0}, 0.3f));
    Effect("word_success");
}

void ResultView::Leave()
{
    StopVoice();
    Data().ReturnToMap(ReturnType::Settlement);
}

} // namespace Zelto::CardAlphabet
