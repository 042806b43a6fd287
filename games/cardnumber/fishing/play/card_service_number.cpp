#include "games/cardnumber/fishing/play/card_service_number.h"

#include "engine/time/clock.h"
#include "foundation/app/app.h"
#include "foundation/host/message_bridge.h"
#include "foundation/host/message_schemas.h"
#include "foundation/log/log.h"
#include "games/cardnumber/fishing/menu/game_number.h"
#include "games/cardnumber/fishing/play/number_score.h"
#include "games/kit/cards/card_trouble.h"

namespace Zelto::Card::Number {
namespace {

constexpr char kPreviewPlace[] = "0,0.8,0.8,0";

/// By the tutorial's step.
struct Reminder
{
    float waitSeconds, additionSeconds, multiplicationSeconds;
};
constexpr Reminder kReminders[kTutorialSteps] = {{11.5f, 3.6f, 3.6f}, {12.6f, 5.5f, 5.7f}, {14.3f, 6, 6.6f}};

/// In one row, from left to right.
bool StandInOrder(const CardService::Card& card, const CardService::Card& next)
{
    return CardRows::Way(card, next).x > 0 && CardRows::AreLevel(card, next);
}

} // namespace

COMPONENT(CardServiceNumber);

void CardServiceNumber::OnCreated()
{
    CardService::AddOnDetectStartedCallback({this, [] { Log::D("开始识别..."); }});
    CardService::AddOnCardCallback({this, &CardServiceNumber::OnCard});
    CardService::AddOnExceptionCallback({this, &CardServiceNumber::OnException});
}

void CardServiceNumber::OnShown()
{
    if (HostValues::DEBUG)
        Varnoki::MessageBridge::SendMessage(MessageSchemas::UNITY_PREVIEW_SHOW, kPreviewPlace);
    CardService::Reset();
    CardService::SetCardType(CardService::CardType::CARD_NUMBER16);
}

void CardServiceNumber::OnStarted()
{
    CardService::SetCardType(CardService::CardType::CARD_NUMBER16);
}

void CardServiceNumber::OnHidden()
{
    Rest();
    Varnoki::MessageBridge::SendMessage(MessageSchemas::UNITY_PREVIEW_HIDE);
}

void CardServiceNumber::OpenCardService()
{
    mIsOpen = true;
    CardService::Watch(); // What lies there may have been read while it was closed.
}

void CardServiceNumber::ReadAgain()
{
    OpenCardService();
    mFirstLook = Start(CardService::LookAgain());
}

void CardServiceNumber::CloseCardService()
{
    mIsOpen = false;
    CardService::Enable(); // It goes on looking, so that it sees the cards go.
}

void CardServiceNumber::Rest()
{
    mIsOpen = false;
    CardService::Disable();
}

void CardServiceNumber::OnCard(const Cards& cards)
{
    Cards numbers;
    mSigns.clear();
    for (const Card& card : cards) {
        if (card.text.empty())
            break;
        (IsInteger(card.text) ? numbers : mSigns).push_back(card);
    }
    // A frame that was being read when the service closed still brings its result. Sums are laid card by card, so a new
    // card counts also while the first ones are shown to be wrong.
    mTable.Notice(numbers);
    if (!mIsOpen && !(NumberScore::instance->IsShowingMistake() && !mTable.New().empty()))
        return;
    if (cards.empty())
        return OnEmptyTable();

    const Ref<GameNumber> game = GameNumber::instance;
    const Ref<NumberScore> score = NumberScore::instance;
    game->bShowCleanTips = true;
    const bool isPlaying = game->gameState == GameNumber::GameState::Playing;
    if (!isPlaying && game->gameState != GameNumber::GameState::Tutorial)
        return;

    if (isPlaying && numbers.size() + mSigns.size() < cards.size()) // One couldn't be read.
        score->ClearCardUI();
    if (numbers.size() > kMostCards) {
        if (mTable.IsSure() && mTable.TakeAnswer() && isPlaying) {
            score->TooMuch();
            cardsPre.clear();
        }
        return;
    }
    if (numbers.empty())
        return;

    const Cards answer = TermsAmong(mTable.AnswerAmong(std::bind_front(&CardServiceNumber::IsRight, this)));
    if (answer.empty()) {
        if (game->isTooMuch && mTable.IsSure()) // They have been taken away again.
            score->ClearCardUI();
        return;
    }
    const bool isCalculated = CardService::IsCardsPositionUnchanged(cardsPre, answer);
    if (isCalculated && !IsRight(answer)) // Only older cards have gone.
        return;
    CloseCardService();
    if (isCalculated) { // A bubble that carries it has come.
        Start(score->ContinueClacNumber());
        return;
    }
    if (answer.size() > 1)
        MinorEffect("Au#_card_16");
    cardsPre = answer;
    if (isPlaying) {
        score->ClearCardUI();
    } else {
        score->ClearCardPanel();
        game->SetTutorialTipsText();
    }
    score->FindCardContent(ReadingOf(answer));
}

bool CardServiceNumber::IsRight(const Cards& numbers) const
{
    return NumberScore::instance->IsRight(ReadingOf(numbers));
}

bool CardServiceNumber::HasAnswer() const
{
    const Cards& lying = mTable.Lying();
    return lying.size() <= kMostCards && !mTable.RightAmong(std::bind_front(&CardServiceNumber::IsRight, this)).empty();
}

bool CardServiceNumber::AreCardsInTheWay() const
{
    const Ref<GameNumber> game = GameNumber::instance;
    if (game->gameState == GameNumber::GameState::Playing)
        return mTable.Lying().size() > 1; // To a single card the rest can still be laid.
    return game->gameState == GameNumber::GameState::Tutorial &&
           std::ranges::any_of(CardRows::ChoicesOf(mTable.Lying()), std::bind_front(&CardServiceNumber::IsRight, this));
}

/// Those that stand in a row between the first of these numbers and this one.
std::string CardServiceNumber::SignsBefore(const Card& number, const Cards& numbers) const
{
    std::string signs;
    for (const Card& sign : mSigns)
        if (StandInOrder(sign, number) &&
            std::ranges::any_of(numbers, [&](const Card& first) { return StandInOrder(first, sign); }))
            signs += sign.text;
    return signs;
}

/// Without a result behind "=". None of a sum with another course's sign; but the tutorial asks for cards, whatever
/// stands between them.
CardServiceNumber::Cards CardServiceNumber::TermsAmong(const Cards& numbers) const
{
    const Ref<GameNumber> game = GameNumber::instance;
    const bool isTutorial = game->gameState == GameNumber::GameState::Tutorial;
    const char* otherSigns = isTutorial ? "" : game->curGameType == GAME_TYPE_PLUS ? "-*/" : "+-/";
    Cards terms;
    for (const Card& number : numbers) {
        const std::string signs = SignsBefore(number, numbers);
        if (signs.find_first_of(otherSigns) != signs.npos)
            return {};
        if (signs.find('=') == signs.npos)
            terms.push_back(number);
    }
    return terms;
}

/// What still lies there from the tutorial's last step counts only if this one asks for it.
std::string CardServiceNumber::ReadingOf(const Cards& numbers) const
{
    const Ref<GameNumber> game = GameNumber::instance;
    const bool isTutorial = game->gameState == GameNumber::GameState::Tutorial;
    const std::vector<int> asked =
        isTutorial ? TutorialCards(game->curGameType, game->tutorialStep) : std::vector<int>();
    std::string reading;
    for (const Card& card : TermsAmong(numbers))
        if (!isTutorial || !mTable.IsOld(card) || std::ranges::count(asked, std::stoi(card.text)) > 0)
            reading += card.text + "_";
    return reading;
}

void CardServiceNumber::ClearCardsPre()
{
    mTable.BeginQuestion();
    cardsPre.clear();
    hasAskedToClear = false;
}

void CardServiceNumber::OnEmptyTable()
{
    const GameNumber::GameState state = GameNumber::instance->gameState;
    if (state == GameNumber::GameState::Tips)
        return GameNumber::instance->CloseEmptyTips();
    if (!mTable.IsSure() || !mTable.TakeChange())
        return;
    switch (state) {
    case GameNumber::GameState::Playing: NumberScore::instance->ClearCardUI(); break;
    case GameNumber::GameState::Tutorial: GameNumber::instance->SetTutorialTipsText(); break;
    default: return;
    }
    cardsPre.clear();
}

void CardServiceNumber::OnException(ExceptionType type, ExceptionCode, const std::string& message)
{
    Log::W("Reading the cards failed ({}): {}", int(type), message);
    if (mIsOpen && TellOfCardTrouble(scene, type))
        GameNumber::BuriedPointEvent("fish_net_error");
}

void CardServiceNumber::SetTutorialTipVoiceOn()
{
    tutorialTipVoice = true;
    RestTutorialTimer();
}

void CardServiceNumber::SetTutorialTipVoiceOff()
{
    tutorialTipVoice = false;
    GameNumber::instance->StopCatSpeakAnim();
    RestTutorialTimer();
}

void CardServiceNumber::OnFrame()
{
    const Ref<GameNumber> game = GameNumber::instance;
    const int step = game->tutorialStep;
    if (Clock::TimeScale() == 0) // Since a moment ago: the pause has just begun to speak.
        return;
    if (game->gameState != GameNumber::GameState::Tutorial || !tutorialTipVoice || step < 1 || step > kTutorialSteps)
        return;

    const Reminder& reminder = kReminders[step - 1];
    timer += Clock::FrameTime();
    if (timer >= reminder.waitSeconds && IsWaitingForCards()) {
        RestTutorialTimer();
        game->Start(CardService::AfterLook({game.get(), &GameNumber::AskAgain}));
        playTimer = game->curGameType == GAME_TYPE_PLUS ? reminder.additionSeconds : reminder.multiplicationSeconds;
    } else if (timer >= playTimer) {
        game->StopCatSpeakAnim();
    }
}

} // namespace Zelto::Card::Number
