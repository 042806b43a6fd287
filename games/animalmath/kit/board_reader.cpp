#include "games/animalmath/kit/board_reader.h"

#include "games/animalmath/data/game_data_manager.h"

namespace AnimalMath {
namespace {

constexpr double kLongestHidden = 4;
constexpr float kSecondsToMend = 3;

} // namespace

void BoardReader::OnCreated()
{
    mBoardSeenAt = Clock::GameTime(); // An arm may lie on it from the start.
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
        TakeCards(*mLying, Zelto::CardMemory::Math.TakeAnswer());
    }
}

void BoardReader::OnMath(const MathCards& seen)
{
    if (AnimalMathService::sRecognitionMode == AnimalMathService::RECOGNITION_MODE_LOOP)
        AnimalMathService::Watch();
    mTrouble = BoardTrouble::None;
    mBoardSeenAt = Clock::GameTime();
    Zelto::CardMemory::Math.Notice<AnimalMathService>(Remembered(seen));
    if (!Zelto::CardMemory::Math.IsSure())
        return;
    const MathCards cards = GameDataManager::instance.TakesCardPairs() ? WithPartnersBeneath(seen) : seen;
    const bool mayBeHidden = mLying && cards.size() < mLying->size() && AnimalMathService::IsHandMoving();
    if (!mayBeHidden)
        mCardsSeenAt = Clock::GameTime();
    else if (Clock::GameTime() < mCardsSeenAt + kLongestHidden)
        return AnimalMathService::LookTwice();
    mLying = cards;
    mIsOutdated = true;
    OnLooked();
    BoardReader::OnFrame();
}

void BoardReader::OnException(ExceptionType type, ExceptionCode code, const std::string& message)
{
    AnimalMathService::SetRecognitionMode(AnimalMathService::RECOGNITION_MODE_LOOP);
    const BoardTrouble trouble = ReportFailure(type, code, message);
    if (std::exchange(mTrouble, trouble) != trouble)
        return AnimalMathService::LookTwice();
    if (Clock::GameTime() < mBoardSeenAt + kLongestHidden)
        return;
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
    co_await AnimalMathService::LookAgain();
    co_await Until([this] { return !IsBusy() && (IsUpToDate() || !IsQuestionOpen()); });
}

Routine BoardReader::LookBeforeVerdict()
{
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
