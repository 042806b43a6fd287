/*
 * Shows and voices a level for GameAlphabet, which fills in data, questionId and scoreNum before
 * the start and then awaits these routines one after another. News goes back through bDeskCleaned,
 * a flag that the game polls in each frame. KeepPlace brings score and place up to date here as
 * well as in the save, so that the back button can hand them on at any moment. Talking routines
 * quiet the farmer at their end, so whoever stops one early has to call TalkIpFamerEnd.
 */
#include "games/cardalphabet/tree/play/game_alphabet_ui_controller.h"

#include <ranges>

#include "engine/assets/pictures.h"
#include "engine/base/random.h"
#include "engine/input/input.h"
#include "engine/time/clock.h"
#include "engine/widgets/button.h"
#include "shell/kit/click_action.h"
#include "shell/parents/game_play_time_manager.h"

namespace Zelto::Card::Alphabet {
namespace {

constexpr Vec2 kFarmerPlace{-105, -934.38f}, kBasketPlace{151.5f, -839};
constexpr int kOptions = 3;
constexpr double kBetweenWiggles = 2;

} // namespace

COMPONENT(GameAlphabetUIController);

void GameAlphabetUIController::OnStarted()
{
    texSpell = LoadSheet("Card/Alphabet/Sprites/Image_Alp_Alp_A_Z_a_z");
    gameTrans = Get("Game");
    basketTrans = gameTrans->Get("Basket2");
    basketTransFront = gameTrans->Get("Basket1");
    answerTrans = gameTrans->Get("Answers");
    wrongRoot = gameTrans->Get("RecordWrong");
    ipFamer = gameTrans->Get<Puppet>("IP/zm");
    ipThink = gameTrans->Get("IP/Think");
    ipTale = gameTrans->Get<Puppet>("IP/Tale");
    // The objects are numbered from 1 and the vector from 0, so "option1" becomes options[0].
    for (int number = 1; number <= kOptions; ++number)
        options.push_back(ipThink->Get<Image>(fmt::format("option{}/option", number)));
    tipsTrans = Get("Popup/Tips");
    guideTrans = Get("Popup/Guide");
    tipsCleanDesk = Get<PrefaceCleanDesktopDialog>("Popup/PrefaceCleanDesktopDialog");
    backBtn = Get<GameNaviBackButton>("Menu/BackBtn");
    ClickAction::Bind(backBtn->Get<Button>(), {this, &GameAlphabetUIController::OnBack});
    viewProgress = gameTrans->Get<ProgressUI>("Progress");
    viewResult = Get<ResultUI>("Popup/Result");

    Hide(basketTransFront, tipsTrans, ipThink, ipTale, guideTrans);
    ResetGame();
    viewProgress->Init(data);
    viewResult->Init(data);
    RefillBasket();
    // Counts as a wiggle just made, so the first one comes 2 seconds from now at the earliest.
    thinkTime = Clock::GameTime();
}

void GameAlphabetUIController::OnFrame()
{
    if (Input::IsTouched() && !viewResult->IsActive())
        backBtn->Appear();
}

void GameAlphabetUIController::OnDestroyed()
{
    KillAllTweens();
    StopVoice();
}

void GameAlphabetUIController::OnBack()
{
    // Score and place are those of the last KeepPlace, or of the game's start if no card has been
    // judged yet. Points counted in a verdict still being shown are therefore included.
    LeaveLevel(data.StarsOf(scoreNum), scoreNum, questionId);
    GamePlayTimeManager::SetGameEnded();
    Report("tree_alphabet_back");
}

// clang-format off
Routine GameAlphabetUIController::ShowInitAnimation(int curQuestionId)
{
    backBtn->Show();  TweenAnchoredPosition(ipFamer->object(), kFarmerPlace, 0.2f);
                                                        // -1 marks a level with no place to resume, and it
                                                        // gets a greeting of its own.
                                                        co_await Say(curQuestionId == -1 ? "Au_Card_IP2_11" : "Au_Card_IP2_9", 3.5);
                                                        co_await Seconds(1);
    // Started and not awaited: after half a second the basket has landed and is still swinging
    // while the progress bar comes in.
    Start(DropBasket());                                co_await Seconds(0.5);
    viewProgress->ShowProgressInitAnimation(scoreNum);  co_await Seconds(0.7);
}

Routine GameAlphabetUIController::DropBasket()
{
    MinorEffect("Au#_card_25");                         co_await TweenAnchoredPosition(basketTrans, kBasketPlace, 0.5f).SetEase(Ease::InCubic);
    MinorEffect("Au#_card_25_1");                       co_await TweenAngles(basketTrans, {}, 0.5f).SetEase(Ease::OutElastic);
    // The tweens move only the back part. The front is an object of its own and appears when the
    // basket has come to rest.
    Show(basketTransFront);
}

Routine GameAlphabetUIController::EndShowInitAnimation()
{
                                                        co_await Seconds(0.1);
    // Ends both the opening and a guide: OnCard heeds cards again, and ShowTips may show its
    // panel.
    Data().SetGameState(GameState::Question);
    tipsCleanDesk->SetCheck(true);
}

Routine GameAlphabetUIController::Say(std::string_view voice, double seconds)
{
    // A line already being spoken goes on and is not begun anew; the wait below still lasts its
    // full time.
    if (!IsSaying(voice)) { Voice(voice); }
    TalkIpFamerStart();
    // Only some lines have a picture tale, found under the name of the voice.
    if (ipTale->Has(voice)) {
        Show(ipTale);  Plays(ipTale, voice);
    }
                                                        co_await Seconds(seconds);
    TalkIpFamerEnd();  Hide(ipTale);
}
// clang-format on

Routine GameAlphabetUIController::ShowGuide(bool show)
{
    if (show) {
        Show(guideTrans);
        BounceIn(guideTrans);
    } else {
        TweenScale(guideTrans, 1.2f, 0.2f).OnComplete({this, [this] { Hide(guideTrans); }});
    }
    co_await Seconds(0.6);
}

Routine GameAlphabetUIController::ShowTips(std::string_view tipStr)
{
    if (tipStr == ConfigTips::TIPS_PUT_RIGHT) {
        Voice("Au_Card_IP2_10f");
        TalkIpFamerStart();
    } else {
        if (tipStr == ConfigTips::TIPS_TOO_MUCH) {
            // The earlier reminder is stopped first, so that changed cards do not leave two of
            // them waiting. HideTips stops the same task once the cards are in order.
            mTooMany.Stop();
            mTooMany = Start(SayTooMany());
        }
        if (!tipsTrans->IsActive() && Data().GetGameState() != GameState::Guide) { // That has a panel of its own.
            MinorEffect("Au#_card_06");
            tipsTrans->Get<Text>("Text")->text = tipStr;
            Show(tipsTrans);
            BounceIn(tipsTrans);
        }
    }
    co_await Seconds(3);
    TalkIpFamerEnd();
}

/// Who has taken one away while hearing it, and has too many still, hears it once more.
Routine GameAlphabetUIController::SayTooMany()
{
    co_await Until([] { return !IsSaying("Au_Card_IP2_10d"); });
    co_await CardService::LetHandRest(kBeforeCorrection);
    // Asked again after the wait, so that nobody is told of too many cards while a hand is still
    // at them.
    if (!CardService::IsHandMoving())
        co_await Say("Au_Card_IP2_10d", 3);
}

void GameAlphabetUIController::HideTips()
{
    mTooMany.Stop();
    Retract("Au_Card_IP2_10d");
    if (tipsTrans->IsActive())
        BounceOut(tipsTrans).OnComplete({this, [this] { Hide(tipsTrans); }});
}

void GameAlphabetUIController::ShowTipsCleanDesk()
{
    // The callback only raises the flag, and the question itself is started by
    // GameAlphabet::OnFrame.
    tipsCleanDesk->Show({this, [this] { bDeskCleaned = true; }});
}

void GameAlphabetUIController::SetDeskClean(bool cleaned)
{
    bDeskCleaned = cleaned;
    if (cleaned)
        Hide(tipsCleanDesk);
}

void GameAlphabetUIController::TalkIpFamerStart()
{
    ipFamer->Loop("shuohua_nongfu", 1);
}

void GameAlphabetUIController::TalkIpFamerEnd()
{
    ipFamer->Clear(1);
}

/// The missing letter between two others, of the level or else of the word, and all in one size: either would do.
void GameAlphabetUIController::IpThinkAni(const std::string& s)
{
    const bool isCapital = LowerCase(s) != s;
    std::string candidates = s;
    // For "B" with the label "Aa" and the word "bag", A joins first, the next a and b are there
    // already, and g joins as G, which makes "BAG". Anything that is not a letter is skipped.
    for (const char letter : data.Label() + mQuestion.text) {
        const char alike = char(isCapital ? std::toupper(letter) : std::tolower(letter));
        if (candidates.size() < kOptions && std::isalpha(letter) && candidates.find(alike) == std::string::npos)
            candidates += alike;
    }

    for (const Ref<Image>& option : options) {
        // Where label and word give fewer than three different letters, the options left over are
        // hidden.
        option->object().Parent()->SetActive(!candidates.empty());
        if (candidates.empty())
            continue;
        // Each letter is drawn at random and then taken out, so it shows up once and the missing
        // one has no fixed place. The iterator must be used before erase, which makes it invalid.
        const auto drawn = candidates.begin() + RandomInt(0, int(candidates.size()));
        ShowLetter(option, {&*drawn, 1});
        candidates.erase(drawn);
    }
    Show(ipThink);
}

void GameAlphabetUIController::IpThinkAgain(bool bAll)
{
    // OnCard calls this for each empty reading, so without the pause the options would wiggle
    // without rest.
    if (Clock::GameTime() - thinkTime < kBetweenWiggles || !ipThink->IsActive())
        return;
    thinkTime = Clock::GameTime();
    // With bAll no single option is drawn, and -1 matches no index.
    const int chosen = bAll ? -1 : RandomInt(0, kOptions);
    for (int index = 0; index < kOptions; ++index)
        if (bAll || index == chosen)
            options[index]->Get<StatePlayer>()->PlayFromStart("thinkAni");
}

void GameAlphabetUIController::KeepPlace(int score, int question)
{
    scoreNum = score;
    questionId = question;
    // A negative question stands for a finished level, which is saved with its stars; otherwise
    // only score and place are kept. The game calls this before it shows a verdict, so leaving
    // during the show loses nothing.
    if (question < 0)
        Data().SaveLevel(data.StarsOf(score), score, question);
    else
        Data().SetLevelPlace(score, question);
}

Routine GameAlphabetUIController::ShowResult(int curScore, int recordScore)
{
    Hide(backBtn, gameTrans);
    Show(viewResult);
    co_await viewResult->ShowResult(curScore, recordScore);
}

} // namespace Zelto::Card::Alphabet
