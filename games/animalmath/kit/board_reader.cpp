#include "games/animalmath/kit/board_reader.h"

#include "games/animalmath/data/game_data_manager.h"

namespace AnimalMath {

void BoardReader::OnCreated()
{
    AnimalMathService::AddOnMathCallback({this, &BoardReader::OnMath});
    AnimalMathService::AddOnExceptionCallback({this, &BoardReader::OnException});
}

void BoardReader::OnFrame()
{
    if (!IsQuestionOpen())
        mIsOutdated = mIsLookDue = true;
    else if (!IsBusy() && std::exchange(mIsLookDue, false))
        AnimalMathService::LookNow();
}

void BoardReader::OnMath(const MathCards& seen)
{
    if (AnimalMathService::sRecognitionMode == AnimalMathService::RECOGNITION_MODE_LOOP)
        AnimalMathService::Watch();
    mTrouble = BoardTrouble::None;
    Zelto::CardMemory::Math.Notice<AnimalMathService>(Remembered(seen));
    if (seen.empty() && Zelto::CardMemory::Math.IsSure())
        Zelto::CardMemory::Math.ForgetHidden();
    const size_t before = mLying ? mLying->size() : 0;
    mLying = GameDataManager::instance.TakesCardPairs() ? WithPartnersBeneath(seen) : seen;
    OnLooked();
    if (IsQuestionOpen() && IsBusy() && !mIsOutdated && Zelto::CardMemory::Math.IsSure())
        return; // That is being shown.
    mIsLookDue = !IsQuestionOpen() || IsBusy();
    mIsOutdated = mIsLookDue || !(Zelto::CardMemory::Math.IsSure() || (mLying->size() >= before && FitsAnswer()));
    if (!mIsOutdated)
        TakeCards(*mLying, Zelto::CardMemory::Math.TakeAnswer());
}

void BoardReader::OnException(ExceptionType type, ExceptionCode code, const std::string& message)
{
    AnimalMathService::SetRecognitionMode(AnimalMathService::RECOGNITION_MODE_LOOP);
    const BoardTrouble trouble = ReportFailure(type, code, message);
    if (std::exchange(mTrouble, trouble) != trouble && trouble != BoardTrouble::None)
        return AnimalMathService::LookTwice();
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

Routine BoardReader::AskAfterLook(Action ask)
{
    StopVoice();
    co_await LookAgain();
    if (!AudioManager::GetInstance()->IsDubAudioPlaying())
        ask();
}

} // namespace AnimalMath
