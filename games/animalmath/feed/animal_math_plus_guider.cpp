#include "games/animalmath/feed/animal_math_plus_guider.h"

#include "foundation/navigation/game_scene_manager.h"
#include "games/animalmath/feed/animal_math_feed_conroller.h"
#include "games/animalmath/kit/machine_lesson.h"
#include "games/animalmath/kit/speaker_button.h"
#include "games/animalmath/kit/visit.h"

namespace AnimalMath {
namespace {

constexpr ZooWords::Slide kRecipeTip{-1570, -423, -463};

AnimalMathFeedCardService& Reader()
{
    return *AnimalMathFeedCardService::instance;
}

} // namespace

COMPONENT(AnimalMathPlusGuider);

void AnimalMathPlusGuider::OnCreated()
{
    const GameDataManager& game = GameDataManager::instance;
    if (!game.IsPadPhase() || game.preSceneName == "AnimalMathPlus")
        return object().Destroy();
    StopVoice();
    if (!Visit::IsGuideDue())
        return object().Destroy();

    instance = this;
    mRequest = Get<AnimalMathPlusGuideNoCardboard>("NoCardboard");
    const Ref<SpeakerButton> speaker = mRequest->object().FindInTree<SpeakerButton>(Hidden::Include);
    speaker->sentenceForTable = [own = speaker->voice] {
        return Reader().Lying() ? "" : Reader().Trouble() == BoardTrouble::Slipped ? "slipped" : own;
    };
    Start(FindBoard());
}

// clang-format off
Routine AnimalMathPlusGuider::FindBoard()
{
                                                                                        co_await Seconds(5.1);
    if (!Reader().Lying()) {
        mRequest->Come();                                                               co_await Seconds(1.1);
        co_await AnimalMathService::LookAgain();
    }
    if (!Reader().Lying())
        mRequest->Ask();
                                                                                        co_await Until([] { return Reader().Lying().has_value(); });
                                                                                        co_await SetGuideFoodTips();
}

Routine AnimalMathPlusGuider::SetGuideFoodTips()
{
    const Ref<AnimalMathFeedConroller> feed = AnimalMathFeedConroller::instance;
    const MachineLesson& lesson = MachineLesson::OfVisit();
    const Ref<Object> tip = Get("Step3_1/Bg");
    const Ref<SpeakerButton> speaker = lesson.recipe.WriteOn(tip);

    Show(Get("Mask"));  AnimalMathService::Disable();
        feed->ShowThingsPlate();  feed->PlayPlateShakeAni();                            co_await Seconds(0.5);
    mRequest->Leave();                                                                  co_await Seconds(0.5);
    const Ref<Object> pad = feed->LoadPlusGuideQuestion(lesson.order, object());        co_await Seconds(0.8);
    feed->HighLightShow();  Show(Get("BlackMask"));  Voice("zuri_121");                 co_await Seconds(2);
    feed->HighLightHide();  Hide(Get("BlackMask"));                                     co_await Seconds(0.3);
    Voice(speaker->voice);  Show(Get("Step3_1"));  SlideIn(tip, kRecipeTip);            co_await Seconds(1.1);
    speaker->Talk();                                                                    co_await Seconds(3.9);
    pad->Destroy();  SlideAway(tip, kRecipeTip);  Hide(Get("Mask"));                    co_await Seconds(0.9);

    GameDataManager::instance.isCardboardPlaceRight = true;
    GameSceneManager::LoadSceneAsync("AnimalMathPlus");
}
// clang-format on

} // namespace AnimalMath
