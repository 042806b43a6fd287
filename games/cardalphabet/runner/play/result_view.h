#pragma once

#include "engine/ui/text.h"
#include "games/cardalphabet/runner/data/runner_words.h"
#include "games/kit/effects/closing_circle.h"

namespace Zelto::CardAlphabet {

/// The settlement: the level's letter comes out of the box, the five words pass once more, and the outfit is shown.
class ResultView final : public Component, private RunnerWords
{
    void OnCreated() override;
    void OnStarted() override;

    Routine Settle();
    Routine OpenBox();
    Routine PopUp(Word word);
    Routine ShowSucessUI();
    void ShowNext();
    void Leave();

    Ref<Object> nextTrans, nextTitleTrans, progressTrans;
    Ref<ClosingCircle> _maskShaderTrans;
    Ref<Object> sucessUITrans;
    Ref<Puppet> sucessSkele, sucessEffectSkele;
    Ref<Object> alphabetUITrans, alphabetPopupUITrans;
    Ref<Puppet> alphabetSkele, alphabetBoxSkele, alphabetImgSkele;
    Ref<Image> alphabetWordImg;
    Ref<Text> wordTxt;
};

} // namespace Zelto::CardAlphabet
