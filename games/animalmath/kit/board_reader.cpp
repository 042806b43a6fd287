#include "games/animalmath/kit/board_reader.h"

#include "games/animalmath/data/game_data_manager.h"
#include "games/animalmath/kit/cards_on_board.h"

namespace AnimalMath {
namespace {

constexpr float kSecondsToMend = 3;

CardsOnBoard sOnBoard; ///< They outlive the scenes.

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

std::optional<MathCards> BoardReader::Lying() const
{
    if (!mHasBoard)
        return std::nullopt;
    return GameDataManager::instance.TakesCardPairs() ? WithPartnersBeneath(sOnBoard.All()) : sOnBoard.All();
}

void BoardReader::OnFrame()
{
    mHasMoved |= AnimalMathService::IsHandMoving() || Clock::TimeScale() == 0;
    mIsOutdated |= !IsQuestionOpen();
    if (!mIsOutdated || !mHasBoard || !Zelto::CardMemory::Math.IsSure() || !IsQuestionOpen() || IsBusy())
        return;
    const MathCards lying = *Lying();
    // Hidden cards may have been taken away. So they can complete a right answer, but make no wrong one, and one card
    // at least must be seen.
    if (sOnBoard.AreSomeHidden() && (Zelto::CardMemory::Math.Lying().empty() || !IsRight(lying)))
        return;
    mIsOutdated = false;
    TakeCards(lying, Zelto::CardMemory::Math.TakeAnswer());
}

void BoardReader::OnMath(const MathCards& seen)
{
    if (AnimalMathService::sRecognitionMode == AnimalMathService::RECOGNITION_MODE_LOOP)
        AnimalMathService::Watch();
    mTrouble = BoardTrouble::None;
    mIsOutOfSight = false;
    mFailingSince.reset();

    using Hand = CardsOnBoard::Hand;
    const bool isMoving = AnimalMathService::IsHandMoving(), hasMoved = std::exchange(mHasMoved, isMoving);
    const Hand hand = isMoving ? Hand::Moving : hasMoved ? Hand::HasMoved : Hand::Still;
    sOnBoard.Look(seen, hand, IsRight(seen));
    // If none is seen, an arm may hide them all. But who clears the board may lay new ones in the same places, and the
    // memory knows these as new only if it has heard of the empty board.
    const bool mayBeCleared = seen.empty() && hand != Hand::Still;
    Zelto::CardMemory::Math.Notice<AnimalMathService>(Remembered(mayBeCleared ? seen : sOnBoard.All()));
    if (sOnBoard.AreSomeHidden())
        AnimalMathService::LookNow();
    if (!Zelto::CardMemory::Math.IsSure())
        return;
    mHasBoard = mIsOutdated = true;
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
    mIsOutOfSight = isNew || Clock::GameTime() < *mFailingSince + CardsOnBoard::kLongestHidden;
    if (isNew)
        AnimalMathService::LookTwice();
    if (mIsOutOfSight)
        return;
    sOnBoard.Clear();
    if (trouble == BoardTrouble::Missing)
        Zelto::CardMemory::Math.Notice({}); // What then lies elsewhere hasn't just been pushed there.
    mHasBoard = mIsOutdated = false;
    OnLooked();
    TakeTrouble(mTrouble);
}

Routine BoardReader::LookAgain()
{
    co_await Until([this] { return !IsBusy(); });
    do
        co_await AnimalMathService::LookAgain();
    while ((mIsOutOfSight || sOnBoard.AreSomeHidden()) && !Zelto::AiCore::IsCameraAway());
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
