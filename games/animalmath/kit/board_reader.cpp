#include "games/animalmath/kit/board_reader.h"

#include "games/animalmath/data/game_data_manager.h"

namespace AnimalMath {
namespace {

constexpr double kLongestHidden = 3.5;
constexpr float kSecondsToMend = 3;

/// What lies on the board, as far as is known. It outlives the scenes, as the cards do.
MathCards sOnBoard;

/// With those that a moving hand may hide. What lies elsewhere by now, or under another card, isn't hidden.
MathCards WithHidden(const MathCards& seen)
{
    const auto overlaps = [](const MathCard& card) {
        return [place = Remembered(card)](const MathCard& other) {
            return Zelto::CardRows::Overlap(place, Remembered(other));
        };
    };
    MathCards cards = seen, pushed = seen;
    std::erase_if(pushed, [&](const MathCard& card) { return std::ranges::any_of(sOnBoard, overlaps(card)); });
    for (const MathCard& known : sOnBoard) {
        if (std::ranges::any_of(seen, overlaps(known)))
            continue;
        const auto moved = std::ranges::find(pushed, known.type, &MathCard::type);
        if (moved == pushed.end())
            cards.push_back(known);
        else
            pushed.erase(moved);
    }
    return cards;
}

/// So there is nothing new, though one may have been missed, or seen a bit beside its place.
bool AreKnown(const MathCards& seen)
{
    return Zelto::CardRows::Without(Remembered(seen), Remembered(sOnBoard)).empty();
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
    mHasMoved |= AnimalMathService::IsHandMoving() || Clock::TimeScale() == 0;
    mIsOutdated |= !IsQuestionOpen();
    if (!mIsOutdated || !mLying || !Zelto::CardMemory::Math.IsSure() || !IsQuestionOpen() || IsBusy())
        return;
    // Hidden cards may have been taken away: they may complete an answer, but never spoil it, nor are they one alone.
    if (mCardsHiddenSince && (Zelto::CardMemory::Math.Lying().empty() || !IsRight(*mLying)))
        return;
    mIsOutdated = false;
    TakeCards(*mLying, Zelto::CardMemory::Math.TakeAnswer());
}

void BoardReader::OnMath(const MathCards& seen)
{
    if (AnimalMathService::sRecognitionMode == AnimalMathService::RECOGNITION_MODE_LOOP)
        AnimalMathService::Watch();
    mTrouble = BoardTrouble::None;
    mIsHidden = false;
    mFailingSince.reset();
    const bool isMoving = AnimalMathService::IsHandMoving(), wasSure = Zelto::CardMemory::Math.IsSure();
    const double now = Clock::GameTime(), since = mCardsHiddenSince.value_or(now);
    const bool isGone = now > since + kLongestHidden; // What has been missed for so long.
    const bool hasMoved = std::exchange(mHasMoved, isMoving) || isGone;
    MathCards cards = seen;
    if (!isGone && !IsRight(seen)) {
        if (isMoving)
            cards = WithHidden(seen);
        else if (!hasMoved && AreKnown(seen))
            cards = sOnBoard;
    }
    mCardsHiddenSince = cards.size() == seen.size() ? std::nullopt : std::optional(since);
    // An arm covers some cards, but who clears the board takes all, and may lay new ones in their places.
    Zelto::CardMemory::Math.Notice<AnimalMathService>(Remembered(seen.empty() && hasMoved ? seen : cards));
    if (mCardsHiddenSince)
        AnimalMathService::LookNow();
    if (hasMoved || !wasSure || Zelto::CardMemory::Math.IsSure()) // Else only one look says so, and nothing has moved.
        sOnBoard = cards;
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
    mHasMoved = true;
    mIsHidden = isNew || Clock::GameTime() < *mFailingSince + kLongestHidden;
    if (isNew)
        AnimalMathService::LookTwice();
    if (mIsHidden)
        return;
    sOnBoard.clear();
    mCardsHiddenSince.reset();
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
    while ((mIsHidden || mCardsHiddenSince) && !Zelto::AiCore::IsCameraAway());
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
