#pragma once

#include "engine/animation/state_player.h"
#include "games/cardalphabet/tree/play/judge.h"
#include "games/cardalphabet/tree/play/preface_clean_desktop_dialog.h"
#include "games/cardalphabet/tree/play/progress_ui.h"
#include "games/cardalphabet/tree/play/result_ui.h"
#include "shell/kit/game_navi_back_button.h"

namespace Zelto::Card::Alphabet {

/// Shows what GameAlphabet decides: the question on the tree, the cards' verdicts, the farmer, tips and score.
class GameAlphabetUIController final : public Component, private TreeWords
{
public:
    Ref<Object> closeUp; ///< The rays behind a right answer.
    FIELDS(closeUp)

    // The controller sets these before the first frame.
    Level data;
    int questionId = 0; ///< Where the level goes on if it is left now; -1 once it is over.
    int scoreNum = 0;

    bool bDeskCleaned = false; ///< Until the controller has taken note.
    Ref<PrefaceCleanDesktopDialog> tipsCleanDesk;

    // Around the questions: game_alphabet_ui_controller.cpp.
    Routine ShowInitAnimation(int curQuestionId);
    Routine EndShowInitAnimation();
    Routine ShowGuide(bool show);
    Routine ShowTips(std::string_view tipStr);
    void HideTips();
    void ShowTipsCleanDesk();
    void SetDeskClean(bool cleaned);
    /// The farmer talks for this long, whatever the clip's length.
    Routine Say(std::string_view voice, double seconds);
    void TalkIpFamerStart();
    void TalkIpFamerEnd();
    /// The farmer thinks of this letter and two others.
    void IpThinkAni(const std::string& s);
    void IpThinkAgain(bool bAll);
    /// To be called before an answer is shown: the tablet may be put away over that.
    void KeepPlace(int score, int question);
    void ProgressChange(int curScore, int add) { viewProgress->ProgressChange(curScore, add); }
    Routine ShowResult(int curScore, int recordScore);

    // A question: game_alphabet_ui_question.cpp.
    Routine NextQuestion(int id);
    Routine ShowAnswer(std::string card, Judge::Verdict verdict);
    Routine ShowAllRight(bool right);
    void ResetGame();

private:
    void OnStarted() override;
    void OnFrame() override;
    void OnDestroyed() override;
    void OnBack();
    Routine DropBasket();
    Routine SayTooMany();

    void BuildLetter();
    void BuildWord();
    Routine PresentWord();
    Routine PopUpWord();
    Routine SpellWord();
    Routine ShowRight(std::string s);
    Routine ShowWrong(Ref<Image> img, std::string s, int mark);
    Routine Celebrate();
    /// One fruit more shows above the basket's rim, until it is full.
    void HeapHarvest();
    /// With what was picked before the level was left.
    void RefillBasket();
    Routine Wiggle(double seconds);

    bool IsLetter() const { return mQuestion.playType == PlayType::RECONGNIZE; }
    float ScaleOfTile(int index) const;
    void ShowLetter(const Ref<Image>& image, std::string_view letter) const;
    /// One of the question's `audioClips`, if it has so many.
    void PackVoice(size_t index) const;

    Ref<Object> gameTrans, basketTrans, basketTransFront, answerTrans, wrongRoot, tipsTrans, guideTrans;
    Ref<Puppet> ipFamer, ipTale;
    Ref<Object> ipThink;
    std::vector<Ref<Image>> options;
    TaskHandle mTooMany;
    double thinkTime = 0; ///< Of their last wiggle.
    Ref<GameNaviBackButton> backBtn;
    Ref<ProgressUI> viewProgress;
    Ref<ResultUI> viewResult;
    SpriteSheet texSpell;

    Question mQuestion;
    Ref<Object> questionTrans;
    Ref<Object> mFruit; ///< What is picked: the letter, or the word's picture.
    Ref<Object> wordRoot;
    Ref<Text> wordPhrase;
    std::vector<Ref<Image>> imageSpellOrGuess; ///< The letter of each tile.
    int wrongSum = 0;
};

} // namespace Zelto::Card::Alphabet
