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
        mIsOutdated = true;
    else if (mIsOutdated && !IsBusy())
        AnimalMathService::SetMotionOneshot();
}

void BoardReader::OnMath(const MathCards& seen)
{
    if (AnimalMathService::sRecognitionMode == AnimalMathService::RECOGNITION_MODE_LOOP)
        AnimalMathService::Watch();
    mTrouble = BoardTrouble::None;
    Zelto::CardMemory::Math.Notice<AnimalMathService>(Remembered(seen));
    const size_t before = mLying ? mLying->size() : 0;
    mLying = GameDataManager::instance.TakesCardPairs() ? WithPartnersBeneath(seen) : seen;
    OnLooked();
    const bool isSure = Zelto::CardMemory::Math.IsSure();
    if (IsQuestionOpen() && IsBusy() && !mIsOutdated && isSure)
        return; // That is being shown.
    mIsOutdated = !IsQuestionOpen() || IsBusy() || !(isSure || (mLying->size() >= before && FitsAnswer()));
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
