/*
 * Carries out the small movements and sounds that the screens share. The ones that show a prop put
 * it in its starting state first and then make it visible, so it never flashes up finished; the
 * ones that hide it do so when their tween completes.
 */
#include "games/animalmath/kit/zoo_words.h"

namespace AnimalMath {
namespace {

constexpr float kSlideAwaySeconds = 0.6f;
constexpr float kSecondsBetweenDemonstrations = 3;

} // namespace

void ZooWords::Effect(Name name, bool loop)
{
    AudioManager::GetInstance()->PlayMinorEffectAudio(Commons::kAudioPath, name, {}, loop);
}

Routine ZooWords::Silence()
{
    while (AudioManager::GetInstance()->IsDubAudioPlaying())
        co_await Seconds(0); // Not in a pause, which has its own voice.
}

Routine ZooWords::AskWhetherToLeave()
{
    co_await NextFrame();
    Voice("zuri_28");
}

Tween ZooWords::PopIn(Prop prop, float seconds, float scale)
{
    prop->SetScale(0);
    Show(prop);
    return TweenScale(prop, scale, seconds);
}

Tween ZooWords::Swell(Prop prop)
{
    return Bounce(prop, 0.3f, 0.3f);
}

Tween ZooWords::FadeIn(Ref<Graphic> graphic, float seconds)
{
    graphic->SetAlpha(0);
    Show(graphic);
    return TweenAlpha(graphic, 1, seconds);
}

void ZooWords::FadeAway(Ref<Graphic> graphic, float seconds)
{
    TweenAlpha(graphic, 0, seconds).OnComplete(Unowned([graphic] {
        Hide(graphic);
        // Only after hiding, or the picture would flash up once more.
        graphic->SetAlpha(1);
    }));
}

Tween ZooWords::SlideIn(Prop panel, const Slide& slide)
{
    KillTweens(panel); // It may just be sliding away.
    panel->SetLocalPosition({0, slide.below});
    Show(panel);
    // Rises past its place to the peak and then settles back, in 1.1 s with the default times.
    return Sequence()
        .Append(TweenLocalY(panel, slide.peak, slide.riseSeconds))
        .Append(TweenLocalY(panel, slide.rest, slide.settleSeconds));
}

Tween ZooWords::SlideAway(Prop panel, const Slide& slide, Ref<Object> whole)
{
    KillTweens(panel);
    // The movement stays with the panel; only what gets hidden at the end changes.
    const Prop hidden = whole ? Prop(whole) : panel;
    return TweenLocalY(panel, slide.below, kSlideAwaySeconds).OnComplete(Unowned([hidden] { Hide(hidden); }));
}

void ZooWords::Demonstrate(const std::vector<Move>& moves, float secondsEach)
{
    const Sequence sequence;
    for (const Move& move : moves)
        sequence.Append(TweenLocalPosition(move.card, move.to, secondsEach));
    // The pause belongs to the loop: two moves of 1 s each make a round of 5 s.
    sequence.AppendPause(kSecondsBetweenDemonstrations).SetLoops(kEndless);
}

} // namespace AnimalMath
