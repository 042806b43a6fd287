// What the feed button sets off.

#include "engine/base/random.h"
#include "games/animalmath/feed/animal_math_feed_conroller.h"
#include "games/animalmath/feed/animal_math_number_guide.h"
#include "games/animalmath/feed/feed_voices.h"
#include "games/animalmath/kit/zoo_sprites.h"

namespace AnimalMath {
namespace {

std::string OneOfThreeVoices(int first)
{
    return fmt::format("zuri_{}", RandomInt(first, first + 3));
}

int PiecesOf(const Order& order)
{
    return order.size() == 1 ? order[0].count : order[0].count + order[1].count;
}

void MoveFoodsToAnimal(const std::vector<Ref<Object>>& foods, Vec3 mouth)
{
    const bool areMany = foods.size() > 2 && !GameDataManager::instance.IsPadPhase();
    for (const Ref<Object>& food : foods) {
        TweenScale(food, areMany ? 0.1f : 0.2f, 1);
        TweenWorldPosition(food, mouth, 1).OnComplete(Unowned([food] { food->SetActive(false); }));
    }
}

} // namespace

void AnimalMathFeedConroller::OnClickFeedBtn()
{
    if (!mIsQuestionOpen || mLastLook.IsRunning())
        return;
    if (Reader().IsCanEat())
        Answer();
    else
        mLastLook = Start(AnswerAfterLook());
}

/// The missing card may just have been laid, or lie under the child's arm.
Routine AnimalMathFeedConroller::AnswerAfterLook()
{
    const TaskHandle lastLook = Start(Reader().LookBeforeVerdict());
    co_await Until([&] { return (Reader().IsCanEat() && _feedBtn->IsActive()) || lastLook.HasFinished(); });
    if (mIsQuestionOpen && _feedBtn->IsActive())
        Answer();
}

void AnimalMathFeedConroller::Answer()
{
    mIsQuestionOpen = false;
    // A quick child answers an addition while it is still being asked.
    _nextPlusPadQuestion.Stop();
    voiceRoutine.Stop();

    mAnimal->EndCheckSleepState();
    _feedBtn->clickable = _bgBtn->clickable = false;
    _returnBtn->Disappear();
    Commons::SendGameEvent("animalmath_click_feed_btn");
    Commons::SendGameEvent("animalmath_btn_appear_and_click_feed_time",
                           Commons::RoundedDuration(Clock::UtcMilliseconds() - _feedBtnKeepTime, 3, 60));
    Reader().SetServiceState(AnimalMathFeedCardService::ServiceState::Playing);
    _isCanEat = Reader().IsCanEat();
    if (_isCanEat)
        Visit::EarnHeart();
    Start(_isCanEat ? FeedEvent() : ErrorEvent());
}

// clang-format off
Routine AnimalMathFeedConroller::FeedEvent()
{
    const GameDataManager& game = GameDataManager::instance;
    const Ref<Image> number = Get<Image>("NumberImage");

    Commons::SendGameEvent("animalmath_feed_success");  Swell(_feedBtn);                co_await Seconds(0.6);
    Effect("effect_right");                                                             co_await Seconds(0.4);
    Voice(OneOfThreeVoices(149));                                                       co_await Seconds(1.8);
    Hide(_feedBtn);
    if (mThought)
        TweenScale(mThought, 0, 0.5f);
                                                                                        co_await Seconds(0.5);
    if (!game.IsPadPhase()) {
        number->sprite = NumberSprite("large", PiecesOf(mQuestion));
            number->SetNativeSize();  PopIn(number, 0.5f, 1.2f);                        co_await Seconds(0.5);
        Say(FeedVoices::PlayFoodVoice(mQuestion));                                      co_await Seconds(game.IsAddition() ? 4.2 : 2);
                                                                                        co_await Seconds(0.5);
        TweenScale(number->object(), 0, 0.3f);
    }
    co_await Eat(game.IsPadPhase() ? plateFoods : mPlate->Pieces());
    OnCompletedFeedButNotGrowth();
}

Routine AnimalMathFeedConroller::ClickFeedNumberGuide()
{
    Visit::EarnHeart();
    Hide(_feedBtn);                                                                     co_await Seconds(0.2);
    co_await Eat(mPlate->Pieces());
    if (AnimalMathNumberGuide::instance)
        AnimalMathNumberGuide::instance->object().Destroy();
    OnCompletedFeedButNotGrowth();
}

Routine AnimalMathFeedConroller::Eat(std::vector<Ref<Object>> foods)
{
    MoveFoodsToAnimal(foods, mAnimal->Mouth());                                         co_await Seconds(0.6);
    Effect("effect_foodflyanimal01");                                                   co_await Seconds(0.3);
    mAnimal->SetAnimalAnimation("eat", 2.3f);                                           co_await Seconds(0.2);
    Effect("effect_eat");                                                               co_await Seconds(2.8);
    co_await mAnimal->Grow();                                                           co_await Seconds(0.2);
    Effect("effect_happy02");  mAnimal->SetAnimalAnimation("happy", 1.7f);              co_await Seconds(0.5);
    Get("HeartPoof")->SetWorldPosition(mAnimal->Mouth());
        Get<Particles>("HeartPoof/TinyHearts")->Play();                                 co_await Seconds(1.5);
    co_await FlyHeart();                                                                co_await Seconds(2);
    if (mAnimal->HasJustGrownUp()) {
        Voice("zuri_161");                                                              co_await Seconds(2.4);
    } else if (!mIsSettled && Hearts() < GameDataManager::instance.curQuestionTimes) {
        Voice(OneOfThreeVoices(157));                                                   co_await Seconds(3.4);
    }
}

Routine AnimalMathFeedConroller::FlyHeart()
{
    const Ref<Object> heart = Template::Load("AnimalMath/Prefabs/HeartAppera")->Copy(object());
    const Ref<Puppet> figure = heart->Get<Puppet>("");

    heart->SetWorldPosition({});  Plays(figure, "2");                                   co_await Seconds(1.233);
    Plays(figure, "3").OnComplete(Unowned([heart] { heart->Destroy(); }));
        TweenWorldPosition(heart, HeartOfAnswer(Hearts())->WorldPosition(), 0.4f);      co_await Seconds(0.45);
    Effect("effect_progressbaractive");                                                 co_await Seconds(0.117);
    RefreshProgress(Hearts());
}

Routine AnimalMathFeedConroller::ErrorEvent()
{
    const GameDataManager& game = GameDataManager::instance;
    const ErrorReason reason = Reader().GetErrorReson();
    const std::vector<bool> marks = GetShowHighFood(mPlate->Foods(), mQuestion, reason);
    const bool showsBadge = !game.IsAddition() && !reason.wrongFood;

    Commons::SendGameEvent("animalmath_feed_fail");  Hide(_feedBtn);
        mAnimal->SetAnimalAnimation("sad", 2);  mPlate->Animate(marks, "r_");
        const Speaking verdict = Voice(FeedVoices::VoiceOf(reason));                    co_await Seconds(2.5);
                                                                                        co_await verdict;
    if (!Reader().LiesRight()) {
        Voice("zuri_84");                                                               co_await Seconds(1.4);
    }
    if (!Reader().LiesRight())
        co_await RepeatRequest(showsBadge, !reason.wrongFood);
    mPlate->Animate(marks, "idle_");
    mIsQuestionOpen = _bgBtn->clickable = true; // The button comes with what lies there by now.
    Reader().SetServiceState(AnimalMathFeedCardService::ServiceState::AllRight);
    mAnimal->StartCheckSleepState();
    if (Reader().LiesRight())
        AskOnceShown();
}

Routine AnimalMathFeedConroller::RepeatRequest(bool showsBadge, bool namesCount)
{
    const GameDataManager& game = GameDataManager::instance;
    if (showsBadge) {
        ShowNumberBadge();                                                              co_await Seconds(0.3);
    }
    Show(highlight);
        Say(FeedVoices::PlayRequest(game.curAnimalName, mQuestion, namesCount));
    const Clock::Deadline spoken(game.IsAddition() ? 7.1 : 4.9);
    const auto isOver = [&] { return spoken.HasCome() || Reader().LiesRight(); };       co_await Until(isOver);
    if (!spoken.HasCome())
        StopRequest();
    HighLightHide();
    if (showsBadge) {
        HideNumberBadge();                                                              co_await Seconds(0.5);
    }
}
// clang-format on

} // namespace AnimalMath
