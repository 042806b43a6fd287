// How the feeding scene asks, and shows what the child has laid.

#include "engine/layout/layout.h"
#include "foundation/log/log.h"
#include "foundation/navigation/game_scene_manager.h"
#include "games/animalmath/data/game_save.h"
#include "games/animalmath/feed/animal_math_feed_conroller.h"
#include "games/animalmath/feed/feed_voices.h"
#include "games/animalmath/kit/zoo_sprites.h"
#include "games/animalmath/pad/animal_math_entity_plate.h"

namespace AnimalMath {
namespace {

constexpr int kMostLargePieces = 6;
constexpr float kLargeCell = 180, kLargeSpacing = 44, kSmallCell = 108, kSmallSpacing = 102;
/// Pieces are drawn larger than their cells, as far as their neighbours leave room.
constexpr float kScaleOfFew[] = {2, 1.4f, 1.15f}, kScaleOfMany = 1.15f;
constexpr float kAdditionRequestSeconds = 6.7f;
constexpr int kMostSecondsToFirstCard = 20;

using ReaderState = AnimalMathFeedCardService::ServiceState;

Ref<Object> CopyOf(std::string_view name, Ref<Object> parent)
{
    return Template::Load(fmt::format("AnimalMath/Prefabs/{}", name))->Copy(parent);
}

} // namespace

void AnimalMathFeedConroller::BeginQuestions()
{
    mHasBegunQuestions = true;
    Start(InitQuestionData());
}

Routine AnimalMathFeedConroller::InitQuestionData()
{
    if (dialogs->HasNoCardboardDialog())
        co_await Seconds(2);
    if (GameDataManager::instance.IsAddition()) {
        _nextPlusPadQuestion = Start(NextPlusPadQuestion());
        co_await _nextPlusPadQuestion;
    } else {
        co_await ShowRandomFood();
    }
    SetState(State::Playing);
}

void AnimalMathFeedConroller::SetQuestion(Order question)
{
    mQuestion = std::move(question);
    if (mPlate)
        mPlate->ClearThingsPlate();
    mFoodsOnPlate.clear();
    Reader().BeginQuestion();
    Zelto::CardMemory::Math.BeginQuestion();
}

void AnimalMathFeedConroller::AwaitAnswer()
{
    mIsQuestionOpen = !mIsSettled && !GameDataManager::instance.IsPadPhase();
    _bgBtn->clickable = true;
    mAnimal->StartPlayAni();
    mAnimal->StartCheckSleepState();
}

// Feeding.

// clang-format off
Routine AnimalMathFeedConroller::ShowRandomFood()
{
    const std::string animal = GameDataManager::instance.curAnimalName;
    const int food = FoodDataManager::GetSingleFoodId(animal);
    SetQuestion({{food, FoodDataManager::GetSingleFoodCounts(animal)}});

    if (mThought) {
        TweenScale(mThought, 0, 0.3f);                                          co_await Seconds(0.3);
    }
    MakeFoodPanel();                                                            co_await Seconds(0.3);
    FillFoodPanel();                                                            co_await Seconds(0.5);
    ShowNumberBadge();  Say(FeedVoices::PlayRequest(animal, mQuestion));        co_await Seconds(4.5);
    while (voiceRoutine.IsRunning()) // A pause has had it begun anew.
                                                                                co_await NextFrame();
    HideNumberBadge();                                                          co_await Seconds(0.3);

    Reader().SetServiceState(ReaderState::AllRight);
    _firstPutCardTime = Clock::UtcMilliseconds();
    AwaitAnswer();
}
// clang-format on

void AnimalMathFeedConroller::ShowNumberGuideFood(Portion portion)
{
    mHasBegunQuestions = true;
    SetQuestion({portion});
    GameSave::Read()->preSingleFoodName = GetFoodName(); // The next question is another.
    MakeFoodPanel();
    FillFoodPanel();
    for (const Ref<Image>& piece : mThought->Get("Type0")->AllInTree<Image>())
        FadeIn(piece, 0.3f);
}

void AnimalMathFeedConroller::MakeFoodPanel()
{
    if (mThought)
        mThought->Destroy();
    mThought = CopyOf("ThingsFoodPanel0", object());
    mThought->name = "ThingsFoodPanel";
    mThought->SetAnchoredPosition(kThoughtCorner);
    mThought->SetPlace(1);
    highlight = mThought->Get<Image>("Image");
    PopIn(mThought, 0.5f);
}

void AnimalMathFeedConroller::FillFoodPanel()
{
    const int food = GetFoodIndex(), count = GetFoodCounts();
    const Ref<GridLayout> grid = mThought->Get<GridLayout>("Type0");
    const bool isLarge = count <= kMostLargePieces;
    grid->cellSize = Vec2{1, 1} * (isLarge ? kLargeCell : kSmallCell);
    grid->spacing = {isLarge ? kLargeSpacing : kSmallSpacing, 0};
    for (int piece = 0; piece < count; ++piece) {
        Object& item = AddFoodItem(grid->object(), food, 0, piece)->object();
        item.name = fmt::format("Food{}", piece);
        item.SetScale(count <= std::ssize(kScaleOfFew) ? kScaleOfFew[count - 1] : isLarge ? 1 : kScaleOfMany);
    }
}

void AnimalMathFeedConroller::ShowNumberBadge()
{
    const Ref<Image> number = Get<Image>("WrongNumberImage/Image");
    number->sprite = NumberSprite("plain", GetFoodCounts());
    number->SetNativeSize();
    Show(Get("WrongNumberImage"), number);
}

void AnimalMathFeedConroller::HideNumberBadge()
{
    FadeAway(Get<Image>("WrongNumberImage"), 0.3f);
    FadeAway(Get<Image>("WrongNumberImage/Image"), 0.3f);
}

// Addition.

Routine AnimalMathFeedConroller::NextPlusPadQuestion()
{
    GameDataManager& game = GameDataManager::instance;
    if (plusPlate)
        plusPlate->Destroy();
    const std::array<int, 2> foods = FoodDataManager::GetPlusFoodId(game.curAnimalName);
    game.SetQuestionInfo(foods, FoodDataManager::GetPlusFoodCounts(game.curAnimalName));
    SetQuestion(CurrentAddition());

    if (mThought) {
        mThought->Get<AnimalMathEntityPad>("")->RetractPad();
        co_await Seconds(0.2);
    }
    MakePad(object());
    co_await Seconds(1.3);

    if (game.IsPadPhase()) {
        After(0.01, [this] { SetGoToPlusScene(true); });
    } else {
        Say(FeedVoices::PlayRequest(game.curAnimalName, mQuestion));
        // After a pause the child may answer while the request is being repeated.
        const Clock::Deadline spoken(kAdditionRequestSeconds);
        const int pausesBefore = mPausesEnded;
        const auto isOver = [&] { return spoken.HasCome() || mPausesEnded != pausesBefore; };
        co_await Until(isOver);
        Reader().SetServiceState(ReaderState::AllRight);
        SetState(State::Show);
    }
    AwaitAnswer();
}

Ref<Object> AnimalMathFeedConroller::LoadPlusGuideQuestion(const Order& order, Ref<Object> parent)
{
    mHasBegunQuestions = true;
    SetQuestion(order);
    GameSave::Read()->prePlusFoodAName = FoodDataManager::GetFoodName(order[0].food);
    GameSave::Read()->prePlusFoodBName = FoodDataManager::GetFoodName(order[1].food);
    GameDataManager::instance.SetQuestionInfo({order[0].food, order[1].food}, {order[0].count, order[1].count});
    MakePad(parent);
    return mThought;
}

void AnimalMathFeedConroller::MakePad(Ref<Object> parent)
{
    mThought = CopyOf("EntityQuestionPad", parent);
    if (parent == Ref<Object>(object()))
        mThought->SetPlace(1);
    const Ref<AnimalMathEntityPad> pad = mThought->Get<AnimalMathEntityPad>("");
    pad->SetQuestionPad(mQuestion[0].food, mQuestion[1].food, mQuestion[0].count, mQuestion[1].count, true);
    highlight = pad->Highlight();
}

Routine AnimalMathFeedConroller::GoToPlusScene()
{
    co_await Seconds(0);
    goToPlusScene = false;
    GameSceneManager::LoadSceneAsync("AnimalMathPlus");
}

void AnimalMathFeedConroller::ShowPlusPlateFood()
{
    mQuestion = CurrentAddition();
    plusPlate = CopyOf("EntityPlate", object());
    plateFoods = plusPlate->Get<AnimalMathEntityPlate>("")->SetPlate(mQuestion[0].food, mQuestion[1].food,
                                                                     mQuestion[0].count, mQuestion[1].count);
    const Vec3 place = plusPlate->WorldPosition();
    plusPlate->SetWorldPosition(GameDataManager::instance.bigPlatePos);
    TweenWorldPosition(plusPlate, place, 0.3f);
}

// The plate.

void AnimalMathFeedConroller::ShowThingsPlate()
{
    mFoodsOnPlate.clear();
    if (mPlate)
        mPlate->object().Destroy();
    mPlate = CopyOf("ThingsPlate", object())->Get<ThingsPlate>("");
    mPlate->object().name = "ThingsPlate";
    mPlate->object().SetPlace(_feedBtn->object().Place());
}

void AnimalMathFeedConroller::PlayPlateShakeAni()
{
    Effect("effect_bigplateshow");
    ShakePosition(mPlate->object(), 0.5f, {.strength = {40, 50, 0}});
    StopVoice();
}

void AnimalMathFeedConroller::ShowTypesThingsPlate(std::vector<int> foods)
{
    if (!mPlate)
        ShowThingsPlate();
    if (std::exchange(mFoodsOnPlate, foods) == foods) { // The same cards have been read once more.
        if (!mLayOut.IsRunning())
            EndLayOut();
        return;
    }
    Retract(mHint);
    mLayOut.Stop();
    mLayOut = Start(LayOutPlate(std::move(foods)));
}

Routine AnimalMathFeedConroller::LayOutPlate(std::vector<int> foods)
{
    mAnimal->EndCheckSleepState();
    HideFeedBtn();
    if (prompt->IsActive())
        co_await Seconds(0.5);
    if (const std::optional<std::int64_t> asked = std::exchange(_firstPutCardTime, {}))
        Commons::SendGameEvent(
            "animalmath_question_appear_and_put_card_time",
            std::min<std::int64_t>((Clock::UtcMilliseconds() - *asked) / 1000, kMostSecondsToFirstCard));

    mPlate->ClearThingsPlate();
    co_await Seconds(0.3);
    const bool isTooLong = std::ssize(foods) > GameDataManager::maxShowNumber;
    if (isTooLong)
        foods.resize(GameDataManager::maxShowNumber);
    co_await mPlate->Lay(foods);

    if (isTooLong) {
        Log::I("overMaxShowNumber:True");
        StopRequest();
        Voice("zuri_82");
        co_await Seconds(3);
    }
    co_await Seconds(0.1);
    EndLayOut();
    mAnimal->StartCheckSleepState();
}

void AnimalMathFeedConroller::EndLayOut()
{
    if (Reader().GetIsShowFeedBtn() && mIsQuestionOpen && !_feedBtn->IsActive())
        ShowFeedBtn();
}

void AnimalMathFeedConroller::ShowNumberGuidePlate(const std::vector<int>& foods)
{
    if (!mPlate)
        ShowThingsPlate();
    mPlate->LayAtOnce(foods);
}

void AnimalMathFeedConroller::RefreshThingsPlate()
{
    ShowNumberGuidePlate(std::vector(GetFoodCounts(), GetFoodIndex()));
}

void AnimalMathFeedConroller::ShowFeedBtn()
{
    _feedBtn->clickable = true;
    Show(_feedBtn);
    _feedBtnKeepTime = Clock::UtcMilliseconds();
}

} // namespace AnimalMath
