#include "games/animalmath/kit/board_reader.h"

#include "games/animalmath/data/game_data_manager.h"

namespace AnimalMath {
namespace {

constexpr double kLongestHidden = 3.5;
constexpr float kSecondsToMend = 3;

struct SeenCard
{
    MathCard card;
    std::optional<double> hiddenSince = {};
};
/// What lies on the board, as far as is known. It outlives the scenes, as the cards do.
std::vector<SeenCard> sOnBoard;

/// With those that a moving hand may hide. What lies elsewhere by now, or under another card, isn't hidden.
MathCards WithHidden(const MathCards& seen)
{
    const auto overlaps = [](const MathCard& card) {
        return [place = Remembered(card)](const MathCard& other) {
            return Zelto::CardRows::Overlap(place, Remembered(other));
        };
    };
    MathCards pushed = seen;
    std::erase_if(pushed,
                  [&](const MathCard& card) { return std::ranges::any_of(sOnBoard, overlaps(card), &SeenCard::card); });
    const double now = Clock::GameTime();
    for (SeenCard& known : sOnBoard)
        known.hiddenSince = known.hiddenSince.value_or(now);
    std::erase_if(sOnBoard, [&](const SeenCard& known) {
        if (!AnimalMathService::IsHandMoving() || now > *known.hiddenSince + kLongestHidden ||
            std::ranges::any_of(seen, overlaps(known.card)))
            return true;
        const auto moved = std::ranges::find(pushed, known.card.type, &MathCard::type);
        if (moved == pushed.end())
            return false;
        pushed.erase(moved);
        return true;
    });

    MathCards cards = seen;
    for (const SeenCard& hidden : sOnBoard)
        cards.push_back(hidden.card);
    for (const MathCard& card : seen)
        sOnBoard.push_back({card});
    return cards;
}

} // namespace

void BoardReader::OnCreated()
{
    AnimalMathService::AddOnMathCallback({this, &BoardReader::OnMath});
    AnimalMathService::AddOnExceptionCallback({this, &BoardReader::OnException});
}

void BoardReader::OnShown()
{
    AnimalMathService::sWaitsForHand = false;
    AnimalMathService::SetRecognitionMode(AnimalMathService::RECOGNITION_MODE_LOOP);
    AnimalMathService::Enable();
}

void BoardReader::OnHidden()
{
    StopMathRecognition();
    AnimalMathService::sWaitsForHand = true;
}

void BoardReader::OnFrame()
{
    mIsOutdated |= !IsQuestionOpen();
    if (mIsOutdated && mLying && Zelto::CardMemory::Math.IsSure() && IsQuestionOpen() && !IsBusy()) {
        mIsOutdated = false;
        TakeCards(*mLying, !mAreCardsHidden && Zelto::CardMemory::Math.TakeAnswer());
    }
}

void BoardReader::OnMath(const MathCards& seen)
{
    if (AnimalMathService::sRecognitionMode == AnimalMathService::RECOGNITION_MODE_LOOP)
        AnimalMathService::Watch();
    mTrouble = BoardTrouble::None;
    mIsHidden = false;
    mFailingSince.reset();
    const MathCards cards = WithHidden(seen);
    mAreCardsHidden = cards.size() > seen.size();
    // An arm covers some cards, but who clears the board takes all, and may lay new ones in their places.
    Zelto::CardMemory::Math.Notice<AnimalMathService>(Remembered(seen.empty() ? seen : cards));
    if (mAreCardsHidden)
        AnimalMathService::LookNow();
    if (!Zelto::CardMemory::Math.IsSure())
        return;
    mLying = GameDataManager::instance.TakesCardPairs() ? WithPartnersBeneath(cards) : cards;
    mIsOutdated = true;
    OnLooked();
    BoardReader::OnFrame();
}

void BoardReader::OnException(ExceptionType type, ExceptionCode code, const std::string& message)
{
    AnimalMathService::SetRecognitionMode(AnimalMathService::RECOGNITION_MODE_LOOP);
    const BoardTrouble trouble = ReportFailure(type, code, message);
    const bool isNew = std::exchange(mTrouble, trouble) != trouble;
    if (!mFailingSince)
        mFailingSince = Clock::GameTime();
    mIsHidden = isNew || Clock::GameTime() < *mFailingSince + kLongestHidden;
    if (isNew)
        AnimalMathService::LookTwice();
    if (mIsHidden)
        return;
    sOnBoard.clear();
    if (trouble == BoardTrouble::Missing)
        Zelto::CardMemory::Math = {}; // With the board the cards were taken away.
    mLying.reset();
    mIsOutdated = false;
    OnLooked();
    TakeTrouble(mTrouble);
}

Routine BoardReader::LookAgain()
{
    co_await Until([this] { return !IsBusy(); });
    do
        co_await AnimalMathService::LookAgain();
    while (mIsHidden && !Zelto::AiCore::IsCameraAway());
    co_await Until([this] { return !IsBusy() && (IsUpToDate() || !IsQuestionOpen()); });
}

Routine BoardReader::LookBeforeVerdict()
{
    co_await LookAgain(); // While the board is hidden, nobody knows whether a hand moves.
    co_await AnimalMathService::LetHandRest(kSecondsToMend);
    co_await LookAgain();
}

Routine BoardReader::AskAfterLook(Action ask)
{
    StopVoice();
    co_await AnimalMathService::LetHandRest(Zelto::kBeforeRequest);
    co_await LookAgain();
    if (!AudioManager::GetInstance()->IsDubAudioPlaying())
        ask();
}

} // namespace AnimalMath
