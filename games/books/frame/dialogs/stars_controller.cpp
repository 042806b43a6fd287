/*
 * Plays the star award as one timed routine: the stars appear one by one, the bottle bounces and
 * opens, the stars fly in, and the cork closes again. The tweens run on their own, and the waits
 * between them set the pace. With n stars it takes 3.1 + 0.6n seconds, so 4.9 for three, before
 * the action is called.
 */
#include "games/books/frame/dialogs/stars_controller.h"

#include "foundation/utils/string_helper.h"
#include "games/kit/story/story_words.h"

namespace Zelto {
namespace {

void FlyInto(const Ref<Object>& bottle, const Ref<Object>& star)
{
    TweenAngles(star, {0, 0, 260}, 0.4f);
    TweenWorldPosition(star, bottle->WorldPosition(), 0.4f).OnComplete(Unowned([star] { star->SetActive(false); }));
    TweenScale(star, 0.2f, 0.4f);
}

} // namespace

COMPONENT(StarsController);

// clang-format off
Routine StarsController::Award(int starCount, Action showDoneAction)
{
    // The children are looked up by number from "0", so the count must not exceed the three that
    // the parent holds.
    std::vector<Ref<Object>> stars;
    for (int i = 0; i < starCount; ++i)
        stars.push_back(starParent->Get(std::to_string(i)));
    const Ref<Object> cork = bottle->Get("Image");
    // The closed place is kept before the cork moves, because the end of the award puts it back
    // there.
    const Vec3 shut = cork->LocalPosition(), open = bottle->Get("TargetPos")->LocalPosition();

    PlayDubAudioFromResource("Au_IP1_14" + StringHelper::GetIncreaseLetter('d', -starCount));
    for (const Ref<Object>& star : stars) {
        PlayMajorEffectAudio("Au#_HL_32");
            star->SetActive(true);  StageWords::BounceIn(star);                           co_await Seconds(0.4);
    }
                                                                                          co_await Seconds(0.6);
    StageWords::Bounce(bottle, 0.4, 0.2);                                                 co_await Seconds(1);
    TweenLocalPosition(cork, open, 0.2);  PlayMajorEffectAudio("Au#_HL_33_2");            co_await Seconds(0.2);
    for (const Ref<Object>& star : stars) {
        // A flight lasts 0.4 seconds but the next star leaves after 0.2, so flights overlap. The
        // last star has landed 0.3 seconds before the cork closes.
        FlyInto(bottle, star);  PlayMajorEffectAudio("Au#_HL_33_3");                      co_await Seconds(0.2);
    }
                                                                                          co_await Seconds(0.5);
    TweenLocalPosition(cork, shut, 0.2);  PlayMajorEffectAudio("Au#_HL_33_5");            co_await Seconds(0.2);
    StageWords::BounceOut(bottle);                                                        co_await Seconds(0.6);
    showDoneAction();
}
// clang-format on

} // namespace Zelto
