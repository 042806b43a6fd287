#include "games/cardnumber/dinosaur/play/number_game_view.h"

#include "engine/device/screen.h"
#include "engine/time/clock.h"
#include "engine/ui/image.h"
#include "games/cardnumber/dinosaur/play/car.h"
#include "games/cardnumber/dinosaur/play/end_line_ctrl.h"
#include "games/cardnumber/dinosaur/play/number_game_ctrl.h"
#include "games/cardnumber/dinosaur/play/tips_view.h"
#include "games/kit/camera/camera_switch_util.h"
#include "shell/kit/fit/fits_screen.h"

namespace Zelto::CardNumber {
namespace {

struct StartCard
{
    const char *title, *animation;
};
constexpr StartCard kStartCards[kModeCount] = {
    {"加法", "jiafa"}, {"加减法", "jiafa_pro"}, {"乘法", "chenfa"}, {"乘法", "chenfa_pro"}};

constexpr float kWidestBackground = 0.75f; // Of the screen's height.
// Where they stand on the screen: the dinosaur when the view has gone down to it, and the speech box.
constexpr float kShownDinosaurY = -500, kDialogY = -1100;
constexpr float kPanSeconds = 1.5f;
constexpr float kPanShare = 0.04f, kZoomShare = 0.1f; // Of the remaining way, in each frame.
constexpr float kRescueZoom = 3;
/// From the ice's middle to the upper edge of its close-up, which leaves out the car.
constexpr float kRescueTop = 315;

void EaseLayer(Object& layer, Vec2 offset, float scale, float share)
{
    Draw::CameraSwitchUtil::UpdateRectCameraSwitch(layer, offset.x, offset.y, offset.x, offset.y, scale, 1, share);
}

} // namespace

COMPONENT(NumberGameView);

void NumberGameView::OnCreated()
{
    Music("Au_Card_Fish_GameBgMusic");
    FitBackground();
    animalPanel = Get("Game/AnimalPanel/BG");
    mObjectView = Get<ObjectView>("Game/ObstaclePanel");
    mMask = Get("Game/ObstaclePanel/mask");
    mBar = Get<QuestionBar>("Game/IdentifyPanel");
    mNaviBack = Get("Menu/NaviBack");
    OnClick("Menu/NaviBack", [] { Send(CMD_SHOW_PAUSE); });
    Hide(mNaviBack);

    Data().gameState = GAME_INIT;
    Data().isScreenMoved = Data().isGameOver = false;
    Data().ClearObstacles();
}

void NumberGameView::OnStarted()
{
    if (!LoadDragon()) {
        Log::E("The level cannot be played: the map has not loaded the dinosaurs");
        return ReturnToMap();
    }
    Start(ShowTipsUI());
    OnClick("Pop-Up/tips/confirmBtn", {this, &NumberGameView::OnClickTipsConfirm});
    Listen(CMD_ONCARD, &NumberGameView::OnAnswer);
    Listen(CMD_GAME_OVER, &NumberGameView::OnGameOver);
    Listen(CMD_REFRESH_QUESTION, &NumberGameView::RefreshQuestion);
    Listen(CMD_MOVE_SCREEN, &NumberGameView::ScreenMove);
    Listen(CMD_STOP_RESULTAUDIO, &NumberGameView::StopPlayResultAduio);
}

void NumberGameView::OnFrame()
{
    if (Data().gameState == GAME_ENDING_ZOOM) {
        const float zoom = kRescueZoom * ScaleOnScreen(1, true);
        const Vec2 top = (animalPanel->LocalPosition().xy() + Vec2{0, kRescueTop}) * zoom;
        EaseLayer(object(), Vec2{0, CanvasSize().y / 2} - top, zoom, kZoomShare);
    } else if (Data().gameState == GAME_ENDING_RESET) {
        EaseLayer(object(), {}, 1, kZoomShare);
    } else if (Data().gameState == GAME_INIT) {
        // The walls hang on the background: moved later, they would cut through the pile or let it out.
        FitBackground();
    }
}

void NumberGameView::FitBackground()
{
    const Ref<Object> background = Get("BG");
    background->SetSize({std::min(CanvasSize().x, kCanvasHeight * kWidestBackground), background->Size().y});
}

// The start

bool NumberGameView::LoadDragon()
{
    const int id = Data().dragonId;
    Log::D("----dragonID:{}", id);
    if (!At(Data().dragon, id) || !At(Data().realDragon, id) || !Data().boom)
        return false;
    const Common::Dinosaur& dinosaur = Common::kDinosaurs[id];
    const auto place = [](Ref<Object> object, Vec2 position, float scale) {
        object->SetLocalPosition(position);
        object->SetScale(scale);
        return object;
    };

    const Ref<Object> frozen = place(Data().dragon[id]->Copy(animalPanel->Get("animalTrans")), {}, 1);
    frozen->name = "iceDragon";
    for (const auto& asOnTheMap : std::vector(frozen->ComponentList()))
        asOnTheMap->SetEnabled(false);
    iceSkele = place(frozen->Get("iceDinosaur"), dinosaur.iceDragonPos, dinosaur.iceDragonScale)->Get<Puppet>();

    const Ref<Object> free = Data().realDragon[id]->Copy(frozen->Parent());
    free->name = "realDragon";
    realSkele = place(free, dinosaur.dragonPos, dinosaur.dragonScale)->Get<Puppet>();
    Hide(realSkele);
    return true;
}

Routine NumberGameView::ShowTipsUI()
{
    const int mode = int(Save()->Mode());
    const Ref<Object> tips = Get("Pop-Up/tips"), confirmBtn = tips->Get("confirmBtn");
    Show(tips);
    confirmBtn->SetScale(0);
    tips->Get<Image>("image")->sprite = At(tipsSprite, mode);
    Get<Text>("BG/img_title/Text")->text = kStartCards[mode].title;
    Effect("effcet_titleshow");
    After(1.5, [] { Effect("effect_tipstar"); });
    co_await Plays(tips->Get<Puppet>("skele"), kStartCards[mode].animation);
    TweenScale(confirmBtn, 1, 0.5f);
}

void NumberGameView::OnClickTipsConfirm()
{
    Hide(Get("Pop-Up/tips"));
    Data().mCurrentLevelId = Save()->levelIndexList[int(Data().mCurrentGameMode)];
    Log::D("Level {} begins", Data().mCurrentLevelId);
    Data().InitLevelData();
    Send(CMD_QUESTION_ICE, QuestionCtrl::GenLevelQuestion(Data().mCurrentLevelId));
}

Routine NumberGameView::Pan(bool isDown)
{
    const auto aim = [=, this] { return Vec2{0, isDown ? kShownDinosaurY - animalPanel->LocalPosition().y : 0}; };
    Effect("effect_dinosaur_movepage");
    for (const Clock::Deadline end(kPanSeconds); !end.HasCome();) {
        EaseLayer(object(), aim(), 1, kPanShare);
        co_await NextFrame();
    }
    EaseLayer(object(), aim(), 1, 1);
}

void NumberGameView::ShowDialog(std::string text)
{
    if (!curDialogObj) {
        curDialogObj = Template::Load("CardNumber/dialog")->Copy(Get("Menu"));
        curDialogObj->name = "dialog";
    }
    curDialogObj->SetLocalPosition({0, kDialogY - object().OffsetMax().y});
    curDialogObj->Get<Text>("Text")->text = std::move(text);
    Show(curDialogObj);
}

void NumberGameView::PlayLevelTwoAndThreeTip(Action callback)
{
    if (mLevelTip.IsRunning())
        return;
    const auto isOnLine = [](ObstacleType type) {
        return std::ranges::any_of(Data().eliminateList,
                                   [=](const auto& block) { return block->obstacleType == type; });
    };
    if (EndLineCtrl::IsBombTipDue() && isOnLine(ObstacleType::Bomb))
        mLevelTip = Start(PlayBombTip(std::move(callback)));
    else if (Data().mCurrentLevelId == kLightningLevel && !Save()->isPlayedLightGuide &&
             isOnLine(ObstacleType::Lightning))
        mLevelTip = Start(PlayLightningTip(std::move(callback)));
    else
        callback();
}

void NumberGameView::SpotlightFirst(ObstacleType type)
{
    Show(mMask);
    for (const Ref<Obstacle>& block : Data().eliminateList)
        if (block->obstacleType == type)
            return block->SetHighlight();
}

// clang-format off
Routine NumberGameView::LookAtDinosaur()
{
    const int id = Data().dragonId;
    Data().isScreenMoved = true;  Hide(mNaviBack);  EndLineCtrl::PauseAllObstacles();     co_await Pan(true);
    ShowDialog(Common::kDinosaurs[id].dragonOpen);                                        co_await Voice(fmt::format("dinosaur_{}", id + 17));
                                                                                          co_await Seconds(0.5);
    Hide(curDialogObj);                                                                   co_await Pan(false);
    Show(mNaviBack);
    if (!Save()->isPlayedScreenMoveUpTip) {
        ShowDialog("用卡片计算出冰块里的数字，就可以解救恐龙");  Voice("dinosaur_10");
        const Ref<Object> plan = curDialogObj->Get("Plan");
        Show(plan);  Plays(plan->Get<Puppet>("Lesson"), kStartCards[int(Save()->Mode())].animation);
                                                                                          co_await Seconds(4);
        Hide(curDialogObj, plan);  Save()->isPlayedScreenMoveUpTip = true;
    }
    EndLineCtrl::instance->RandomIceInEliminatelist();
    Car::Instance->ResetCarPosition();
    EndLineCtrl::ResumAllObstacles();
}

Routine NumberGameView::PlayLightningTip(Action callback)
{
                                                                                          co_await Seconds(1);
    SpotlightFirst(ObstacleType::Lightning);  Voice("dinosaur_52");
        ShowDialog("这个冰块有些不一样，让我们来消除它看看会发生什么。");                 co_await Seconds(4.7);
    Hide(curDialogObj, mMask);  Save()->isPlayedLightGuide = true;  callback();
}

Routine NumberGameView::PlayBombTip(Action callback)
{
                                                                                          co_await Seconds(1);
    SpotlightFirst(ObstacleType::Bomb);  Voice("dinosaur_53");
        ShowDialog("哇哦，这里有一个炸弹，炸弹能做什么呢？");                             co_await Seconds(3.4);
    Hide(curDialogObj, mMask);  Save()->isPlayedBoomGuide = true;
    for (const Ref<Obstacle>& block : Data().eliminateList)
        if (block->IsBomb())
            block->Bomb();
                                                                                          co_await Seconds(2);
    callback();
}
// clang-format on

// Questions

bool NumberGameView::IsAsking() const
{
    return mBar->IsUp() && EndLineCtrl::instance->HasTarget() && !mSpeech.IsRunning() &&
           !mObjectView->IsFillingAnswer() && object().FindInAncestors<NumberGameCtrl>()->IsReading();
}

void NumberGameView::RefreshQuestion(const EventArgument& keepsOperand)
{
    GameDataManager& data = Data();
    if (data.isGameOver || !EndLineCtrl::instance->HasTarget())
        return;
    if (!keepsOperand.has_value() || !ArgumentAs<bool>(keepsOperand))
        lastEachQuestionNumber =
            QuestionCtrl::GenEachQuestionNumber(data.mCurrentLevelId, EndLineCtrl::instance->answerNumber);
    data.SetEachQuestionNumber(std::abs(lastEachQuestionNumber));
    data.SetOperator(data.mCurrentGameMode >= GAME_MODE_MULTI_SINGLEDIGIT ? Operator::MUL
                     : lastEachQuestionNumber < 0                         ? Operator::SUB
                                                                          : Operator::ADD);
    mBar->InitQuestion(data.mCurrentOperator, data.mEachQuestionNumber);
    After(0.1, {this, &NumberGameView::QuestionShow});
}

void NumberGameView::InitOperatorStr(Operator op)
{
    Data().SetOperator(op);
    mBar->ShowNoCards();
    After(0.1, {this, &NumberGameView::QuestionShow});
}

void NumberGameView::QuestionShow()
{
    if (Data().isGameOver || !EndLineCtrl::instance->HasTarget())
        return;
    mBar->Unfold();
    Send(CMD_OPEN_CARD_SERVICE);
}

bool NumberGameView::CheckAnswerIsInEliminateList(int answerNum)
{
    return std::ranges::any_of(Data().eliminateList, [=](const auto& block) { return block->number == answerNum; });
}

bool NumberGameView::IsRight(const Equation& equation)
{
    const int value = equation.Value();
    return value == EndLineCtrl::instance->answerNumber && CheckAnswerIsInEliminateList(value);
}

void NumberGameView::OnAnswer(const std::string& reading)
{
    if (Data().gameState != GAME_QUESTION)
        Data().gameState = GAME_CHECK_ELIMINATE;
    Log::I(reading);
    HundredAdd(reading);
    mObjectView->SetStartUpdateStatus(false);
}

void NumberGameView::HundredAdd(const std::string& reading)
{
    const Equation equation(reading, Data().mCurrentOperator, Data().mEachQuestionNumber);
    mBar->ShowEquation(reading, equation);
    Effect("effect_numcard");
    if (equation.op != Operator::MUL) {
        for (const int term : equation.laid)
            Log::I("{}", term);
        Log::I("{}", equation.operand);
    }
    if (reading.empty())
        return;
    Send(CMD_TIPSUI_HIDE);

    const bool isRight = IsRight(equation);
    if (!isRight)
        Send(CMD_STOP_PROGRESS);
    StopPlayResultAduio();
    mSpeech = Start(PlayResultAduio(equation, isRight));
}

Routine NumberGameView::PlayResultAduio(Equation equation, bool isRight)
{
    const Ref<NumberGameCtrl> reader = object().FindInAncestors<NumberGameCtrl>();
    const size_t count = reader->OfferedCards().size();
    mIsCorrecting = false;
    co_await Seconds(0.2);
    for (const std::string& clip : equation.Spoken(isRight)) {
        if (clip == Equation::kThinkAgain) {
            co_await CardService::LetHandRest(kBeforeCorrection);
            const Solution solution = TipsView::SolutionFor(EndLineCtrl::instance->answerNumber);
            const bool isTakenBack = reader->OfferedCards().size() < count;
            if (CardService::IsHandMoving() || isTakenBack)
                break;
            if (reader->MustBeJoined(solution)) {
                co_await Voice(TipsView::kJoinLesson);
                break;
            }
            if (reader->IsBegun(solution))
                break;
            reader->CallWrong();
            mIsCorrecting = true;
        }
        co_await Say(clip);
    }
    if (isRight)
        Send(CMD_ELIMINATE_START, equation.Value());
    else
        mObjectView->SetStartUpdateStatus(true);
}

void NumberGameView::StopPlayResultAduio()
{
    mSpeech.Stop();
    StopVoice();
}

// The rescue

void NumberGameView::OnGameOver()
{
    Data().isGameOver = true;
    // At once, since the child can still leave by the pause overlay.
    Save()->AddRescue(Data().dragonId, Data().mCurrentGameMode, Data().mCurrentLevelId);
    PlayerSaveDataManager::GetInstance().WriteChanged();
    // The dinosaur may come up while a question is open.
    mSpeech.Stop();
    for (const InternalEvt event :
         {CMD_HIDE_QUESTION, CMD_CLOSE_CARD_SERVICE, SLEEP_DRAGON_ANIMAL, CMD_STOP_PROGRESS, CMD_TIPSUI_HIDE})
        Send(event);
    Start(FreeDinosaur());
}

// clang-format off
Routine NumberGameView::FreeDinosaur()
{
    GameDataManager& data = Data();
    Car::Instance->ShowPlay2Animation();  Effect("effect_car_success");                   co_await Seconds(2.5);
    data.gameState = GAME_ENDING_ZOOM;                                                    co_await Seconds(1.5);
    data.gameState = GAME_OVER;  data.mCurrentLevelId = Save()->levelIndexList[int(data.mCurrentGameMode)];
        Effect("effect_gameover");                                                        co_await Plays(iceSkele, "sui");
    Hide(iceSkele);  Show(realSkele, animalPanel->Get("Joy"));
        realSkele->object().SetLocalPosition(iceSkele->object().LocalPosition());
        Effect(Common::kDinosaurs[data.dragonId].cry);
        Voice(fmt::format("dinosaur_41_{}", data.dragonId + 1));                          co_await Plays(realSkele, "success");
    Plays(realSkele, "idle", Looping);  data.gameState = GAME_ENDING_RESET;               co_await Seconds(0.5);
    Send(CMD_CLEAR_ALL_OBSTACLE);                                                         co_await Seconds(3);
    Send(CMD_SETTLEMENT_SHOW, animalPanel->LocalPosition());
}
// clang-format on

} // namespace Zelto::CardNumber
