// What comes while the child thinks: the countdown, the guide of the very first word, and the hint.

#include "engine/time/clock.h"
#include "games/cardalphabet/runner/play/alphabet_game_view.h"

namespace Zelto::CardAlphabet {
namespace {

// Seconds.
constexpr int countdownNumber = 90;
constexpr float kHintAfter = 15, kWarningAt = 3;
constexpr float kLeastForHint = 10; ///< Until its hands have laid the first cards.
constexpr float kBoardInSeconds = 1, kBoardOutSeconds = 0.8f;
constexpr float kHintOpeningSeconds = 4.68f;

constexpr char kGuideVoice[] = "word_5";

// The guide's and the hint's board, and the cards that hands push onto it.
constexpr float kBoardAwayY = -2000, kBoardY = -1366;
constexpr float kCardInHandY = -400, kCardLaidY = -50, kCardSpacing = 200;
constexpr int kGuideCards = 5;
constexpr float kFirstGuideCardX = -402;
constexpr Color kHandHolds{1, 1, 1, 1}, kHandGone{0, 0, 0, 0};

} // namespace

void AlphabetGameView::ShowCountdownPanel()
{
    mClockComing = Start(BringInClock());
}

Routine AlphabetGameView::BringInClock()
{
    Show(countdownPanel);
    mClockShake.KillAtEnd();
    clockTrans->SetScale(0);
    tempCountdownNumber = countdownNumber;
    countdownText->text = std::to_string(countdownNumber);
    Effect("word_popup");
    co_await TweenScale(clockTrans, 1, 0.5f);
    isShowOvertimeUI = isShowWarnTips = false;
    isStartCountdown = true;
    overtimeNumber = 0;
}

void AlphabetGameView::HideCountdownPanel()
{
    mClockComing.Stop();
    isStartCountdown = false;
    TweenScale(clockTrans, 0, 0.3f).OnComplete({this, [this] { Hide(countdownPanel); }});
}

void AlphabetGameView::UpdateCountdownData()
{
    if (!isStartCountdown)
        return;
    tempCountdownNumber -= Clock::FrameTime();
    overtimeNumber = Data().HasTooManyLetters() ? 0 : overtimeNumber + Clock::FrameTime();
    const bool canHelp = tempCountdownNumber > kLeastForHint && !mPresentation.IsRunning() && !IsHelping();
    if (overtimeNumber >= kHintAfter && canHelp && !std::exchange(isShowOvertimeUI, true)) {
        overtimeNumber = 0;
        if (!tipsUIRectTrans->OwnActiveFlag() && !overtimeUITrans->OwnActiveFlag())
            curShowOvertime = Start(ShowOvertimeUI());
    }
    if (mPatience.IsOver(canHelp))
        AskAgain();
    if (tempCountdownNumber <= kWarningAt && !std::exchange(isShowWarnTips, true))
        ShowCountdownWarnTips();
    countdownText->text = std::to_string(int(tempCountdownNumber));
    if (tempCountdownNumber <= 0)
        mOvertime = Start(AnswerOvertime());
}

/// In the words of whichever help is on the screen.
void AlphabetGameView::AskAgain()
{
    if (Data().HasTooManyLetters())
        SharedWords::Voice(kTooMany);
    else if (tipsUIRectTrans->IsActive())
        Voice(kGuideVoice);
    else
        curShowOvertime = Start(SpellHint());
}

void AlphabetGameView::ShowCountdownWarnTips()
{
    Effect("word_countdown");
    mClockShake = ShakePosition(clockTrans, 10, {.strength = {20, 20, 0}});
}

/// The guide's cards show as much of this word as there are cards.
Routine AlphabetGameView::ShowTipsPanel()
{
    Show(tipsPanel, tipsUIRectTrans);
    tipsUIRectTrans->SetAnchoredPosition({0, kBoardAwayY});
    std::vector<Ref<Image>> hands;
    for (int i = 0; i < kGuideCards; ++i) {
        const Ref<Object> card = tipsUIRectTrans->Get(fmt::format("Answer{}", i));
        card->SetAnchoredPosition({kFirstGuideCardX + kCardSpacing * float(i), kCardInHandY});
        card->SetActive(i < Length());
        if (i < Length()) {
            ShowLetter(card->Get<Image>("alphaImage"), word.Cards()[i]);
            hands.emplace_back(card->Get<Image>(fmt::format("Hand{}", i)))->color = kHandHolds;
        }
    }
    co_await TweenAnchoredY(tipsUIRectTrans, kBoardY, kBoardInSeconds);
    co_await Until([this] { return !mPresentation.IsRunning(); }); // The child may have asked for the word again.
    Voice(kGuideVoice);
    LoopCards(hands, 0);
}

Routine AlphabetGameView::HideTipsPanel()
{
    mGuide.Stop();
    sequence.Kill();
    if (!tipsUIRectTrans->OwnActiveFlag())
        co_return;
    co_await TweenAnchoredY(tipsUIRectTrans, kBoardAwayY, kBoardOutSeconds);
    Hide(tipsUIRectTrans, tipsPanel);
}

/// Each hand lays its card, which is its parent, and lets go.
void AlphabetGameView::LoopCards(const std::vector<Ref<Image>>& hands, float pause)
{
    const Sequence laying;
    for (const Ref<Image>& hand : hands)
        laying.Append(TweenAnchoredY(hand->object().Parent(), kCardLaidY, 0.5f))
            .AppendPause(0.5f)
            .Append(TweenColor(hand, kHandGone, 0.01f))
            .AppendPause(pause);
    sequence = laying.SetLoops(kEndless);
}

// clang-format off
Routine AlphabetGameView::ShowOvertimeUI()
{
    ShowOvertimeData();
    overtimeUITrans->SetLocalPosition({0, kBoardAwayY, 0});
    Hide(identifyBgTrans);  Show(overtimeUITrans);
        TweenLocalY(overtimeUITrans, kBoardY, kBoardInSeconds);     co_await CardService::LookAgain(kBoardInSeconds);
    Voice("word_6");                                                co_await Seconds(kHintOpeningSeconds);
                                                                    co_await Voice(word.audioName);
    std::vector<Ref<Image>> hands;
    for (int i = 0; i < Length() && HintItem(i); ++i)
        hands.push_back(HintItem(i)->Child(1)->Get<Image>());
    LoopCards(hands, 0.01f);                                        co_await SpellHint();
}

Routine AlphabetGameView::SpellHint()
{
    for (const char letter : wordName)                              co_await Voice(NameOf(letter));
    Voice(word.audioName);
}
// clang-format on

void AlphabetGameView::ShowOvertimeData()
{
    for (int i = 0; i < Length() && HintItem(i); ++i) {
        const Ref<Object> item = HintItem(i);
        item->SetScale(1);
        item->SetLocalPosition({(float(i) - float(Length() - 1) / 2) * kCardSpacing, kCardInHandY, 0});
        Show(item);
        ShowLetter(item->Get<Image>("alphaImage"), word.Cards()[i]);

        const bool isLeft = i < Length() / 2;
        const Ref<Image> hand = item->Get<Image>(isLeft ? "leftHand" : "rightHand");
        Hide(item->Get(isLeft ? "rightHand" : "leftHand"));
        Show(hand);
        hand->color = kHandHolds;
        hand->object().SetPlace(1);
    }
}

Routine AlphabetGameView::HideOvertimeUI(bool stopsVoice)
{
    sequence.Kill();
    curShowOvertime.Stop();
    if (stopsVoice)
        StopVoice();
    TweenLocalY(overtimeUITrans, kBoardAwayY, kBoardOutSeconds);
    co_await Seconds(overtimeUITrans->OwnActiveFlag() ? kBoardOutSeconds : 0);
    Show(identifyBgTrans);
    Hide(overtimeUITrans);
    for (int i = 0; HintItem(i); ++i)
        Hide(HintItem(i));
}

} // namespace Zelto::CardAlphabet
