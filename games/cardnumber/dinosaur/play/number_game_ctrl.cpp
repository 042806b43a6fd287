#include "games/cardnumber/dinosaur/play/number_game_ctrl.h"

#include "engine/time/clock.h"
#include "foundation/analytics/event_tracker.h"
#include "foundation/host/message_bridge.h"
#include "foundation/host/message_schemas.h"
#include "games/cardnumber/dinosaur/data/math_utils.h"
#include "games/cardnumber/dinosaur/play/car.h"
#include "games/cardnumber/dinosaur/play/end_line_ctrl.h"
#include "games/cardnumber/dinosaur/play/number_game_view.h"
#include "shell/kit/toast.h"

namespace Zelto::CardNumber {
namespace {

constexpr float kSecondsToUrge = 10;
constexpr int kMostCardsInNumber = 3;
constexpr float kFarthestJoined = 1.1f; ///< From middle to middle of two digits of one number, in cards.

bool AreJoined(const CardService::Card& card, const CardService::Card& other)
{
    return CardRows::AreLevel(card, other) && std::abs(CardRows::Way(card, other).x) < kFarthestJoined;
}

} // namespace

COMPONENT(NumberGameCtrl);

void NumberGameCtrl::OnCreated()
{
    CardService::AddOnDetectStartedCallback({this, [] { Log::D("开始识别..."); }});
    CardService::AddOnCardCallback({this, &NumberGameCtrl::OnCard});
    CardService::AddOnExceptionCallback({this, &NumberGameCtrl::OnException});
    Listen(CMD_OPEN_CARD_SERVICE, &NumberGameCtrl::OpenCardService);
    Listen(CMD_CLOSE_CARD_SERVICE, &NumberGameCtrl::CloseCardService);
}

void NumberGameCtrl::OnShown()
{
    CardService::Reset();
    CardService::SetCardType(CardService::CardType::CARD_NUMBER16);
}

void NumberGameCtrl::OnStarted()
{
    CardService::SetCardType(CardService::CardType::CARD_NUMBER16);
    CardService::Watch();
}

void NumberGameCtrl::OnHidden()
{
    CloseCardService();
    CardService::Disable();
    Varnoki::MessageBridge::SendMessage(MessageSchemas::UNITY_PREVIEW_HIDE);
}

void NumberGameCtrl::OnFrame()
{
    if (!isStartRefresh || Data().isGameOver)
        return;
    timeNoCard += Clock::FrameTime();
    if (timeNoCard > kSecondsToUrge) {
        Car::Instance->ShowPlayAnimation();
        timeNoCard = 0;
    }
}

void NumberGameCtrl::ClearCardsPre()
{
    const auto begin = [this] {
        mTable.TakeAnswer();
        mTable.BeginQuestion();
        mCalledWrong.clear();
        CardService::LookNow(); // What lies there may be right all the same.
    };
    mLastLookBefore = Start(CardService::AfterLook({this, begin}));
}

void NumberGameCtrl::OpenCardService(const EventArgument& recognitionMode)
{
    if (std::exchange(isCloseCardService, false))
        CardService::SetMotionOneshot(); // What lies there may have been read meanwhile.
    CardService::SetRecognitionMode(recognitionMode.has_value() ? ArgumentAs<int>(recognitionMode)
                                                                : CardService::RECOGNITION_MODE_MOTION);
    CardService::Enable();
    Log::I("OpenCardService");
}

void NumberGameCtrl::CloseCardService()
{
    isCloseCardService = true;
    Log::I("CloseCardService");
}

void NumberGameCtrl::OnCard(const Cards& seen)
{
    Cards numbers;
    for (const CardService::Card& card : seen) {
        if (card.text.empty())
            break;
        if (MathUtils::IsInteger(card.text))
            numbers.push_back(card);
    }
    mTable.Notice(numbers);
    if (mTable.IsSure())
        std::erase_if(mCalledWrong, [&](const CardService::Card& card) { return !CardRows::Has(numbers, card); });
    if (!IsReading())
        return;
    if (seen.empty()) {
        if (!mTable.IsSure() || !mTable.TakeChange())
            return;
        Send(CMD_REFRESH_QUESTION, true);
        Send(CMD_STOP_PROGRESS);
        return;
    }

    // Between two questions there is nothing to judge; the next one reads the table afresh.
    if (numbers.empty() || !EndLineCtrl::instance->HasTarget())
        return;
    const bool isTidied = mTable.New().empty();
    const auto isMeant = [this](const Cards& some) { // An untouched number goes with a new one only in small sums.
        return Data().mCurrentGameMode == GAME_MODE_ADD_20 || NumbersOf(some).size() == 1 ||
               std::ranges::none_of(some, std::bind_front(&CardMemory::IsUntouched, &mTable));
    };
    Cards answer = mTable.AnswerAmong([&](const Cards& some) { return IsRight(some) && isMeant(some); });
    if (answer.empty())
        return;
    if (MergesDigits(Data().mCurrentGameMode) && !IsRight(answer)) { // An old digit may belong to it.
        const Cards joined = CardRows::WithJoined(answer, numbers, AreJoined);
        if (NumbersOf(joined).size() <= NumbersOf(answer).size())
            answer = joined;
    }
    if (isTidied && !IsRight(answer))
        return;
    timeNoCard = 0;
    Log::I("GameMode:{}", NameOf(Data().mCurrentGameMode));
    if (IsRight(answer))
        CloseCardService(); // So that the child may take the cards away.
    Send(CMD_ONCARD, ReadingOf(answer));
}

std::string NumberGameCtrl::ReadingOf(const Cards& numbers)
{
    if (MergesDigits(Data().mCurrentGameMode))
        return GetMergeCard(numbers);
    std::string reading;
    for (const CardService::Card& card : numbers)
        reading += card.text + "_";
    return reading;
}

std::vector<int> NumberGameCtrl::NumbersOf(const Cards& cards)
{
    return Equation(ReadingOf(cards), Data().mCurrentOperator, Data().mEachQuestionNumber).laid;
}

bool NumberGameCtrl::IsBegun(const Solution& solution) const
{
    return solution.IsBegunBy(NumbersOf(MeantCards()));
}

bool NumberGameCtrl::MustBeJoined(const Solution& solution) const
{
    const Cards laid = mTable.Laid();
    if (!solution.isOneNumber)
        return false;
    for (const Cards& some : CardRows::ChoicesOf(laid)) {
        if (some.size() != solution.cards.size())
            continue;
        const std::vector<int> numbers = NumbersOf(some);
        const bool isAnswer = CardRows::RowsOf(some).size() == 1 ? numbers == solution.cards
                                                                 : std::ranges::is_permutation(numbers, solution.cards);
        if (isAnswer && CardRows::WithJoined(some, laid, AreJoined).size() == some.size())
            return true;
    }
    return false;
}

NumberGameCtrl::Cards NumberGameCtrl::MeantCards() const
{
    const Cards laid = mTable.Laid(), offered = OfferedCards();
    const bool countsAll = offered.empty() || !MergesDigits(Data().mCurrentGameMode);
    return countsAll ? laid : CardRows::WithJoined(offered, laid, AreJoined);
}

NumberGameCtrl::Cards NumberGameCtrl::OfferedCards() const
{
    return CardRows::Without(mTable.Laid(), mCalledWrong);
}

void NumberGameCtrl::CallWrong()
{
    std::ranges::copy(MeantCards(), std::back_inserter(mCalledWrong));
}

bool NumberGameCtrl::IsRight(const Cards& numbers)
{
    return NumberGameView::IsRight({ReadingOf(numbers), Data().mCurrentOperator, Data().mEachQuestionNumber});
}

std::string NumberGameCtrl::GetMergeCard(Cards cards)
{
    std::ranges::stable_sort(
        cards, {}, [](const CardService::Card& card) { return CardService::Card::GetRect(card.coordinates).left; });
    std::string reading;
    while (!cards.empty()) {
        const int most = cards.front().text == "0" ? 1 : kMostCardsInNumber;
        auto next = cards.begin();
        for (int count = 0; count < most && next != cards.end(); ++count) {
            const CardService::Card last = *next;
            reading += last.text;
            cards.erase(next);
            next = std::ranges::find_if(cards, std::bind_front(AreJoined, last));
        }
        reading += "_";
    }
    return reading;
}

void NumberGameCtrl::OnException(ExceptionType type, ExceptionCode, const std::string& message)
{
    Log::W("Reading the cards failed ({}): {}", int(type), message);
    if (isCloseCardService)
        return;
    const char* notice = type == ExceptionType::TYPE_NETWORK_ERROR      ? "网络异常"
                         : type == ExceptionType::TYPE_SERVER_ERROR     ? "服务器错误"
                         : type == ExceptionType::TYPE_SERVICE_PIPELINE ? "SDK异常"
                                                                        : nullptr;
    if (!notice)
        return;
    Toast::Show(object(), notice);
    EventTracker::SendEvent("fish_net_error");
}

} // namespace Zelto::CardNumber
