/*
 * Runs a countdown as two linear tweens of the same length, one that empties the bar and one that
 * carries the head past three stars. StartProgress builds both and has to come first, as
 * SecondsLeft works out the time from the bar's fill, and Pause and Resume act on the stored pair.
 * Stopping one without the other would let the clock and the stars drift apart.
 */
#include "games/books/detective/pair/star_progress_bar.h"

#include "shell/kit/widgets/star.h"

namespace Zelto::TOLV {

COMPONENT(StarProgressBar);

void StarProgressBar::StartProgress(float countdownSeconds, Action done)
{
    mSeconds = countdownSeconds;
    const Ref<Object> head = Get("IpHead");
    const Ref<Image> progress = Get<Image>("Group/Progress");
    const std::vector<Ref<Star>> stars = object().AllInTree<Star>();
    const float start = head->AnchoredPosition().x, margin = start - head->Size().x / 2;
    const float way = progress->object().Size().x - 2 * margin;
    mFill = TweenFillAmount(progress, 0, countdownSeconds).SetEase(Ease::Linear);

    const Sequence journey;
    float reached = 0;
    // A leg lasts for the share of time added since the last one: 60 seconds give legs of 18, 18,
    // 12 and 12.
    const auto travelTo = [&](float share) {
        const float seconds = (share - std::exchange(reached, share)) * countdownSeconds;
        journey.Append(TweenAnchoredX(head, start + way * share, seconds).SetEase(Ease::Linear));
    };
    int index = 0;
    for (const float share : {PERCENT1, PERCENT2, PERCENT3}) {
        const Ref<Star> star = At(stars, index++);
        star->object().SetAnchoredPosition({margin + way * share, 0});
        star->SetHighlighted(true);
        travelTo(share);
        journey.AppendCall({this, [this, star] {
                                --mStarCount;
                                star->SetHighlighted(false);
                            }});
    }
    travelTo(1);
    mJourney = journey.OnComplete(std::move(done));
}

float StarProgressBar::SecondsLeft() const
{
    return Get<Image>("Group/Progress")->fillAmount * mSeconds;
}

void StarProgressBar::Pause() const
{
    mFill.Pause();
    mJourney.Pause();
}

void StarProgressBar::Resume() const
{
    mFill.Resume();
    mJourney.Resume();
}

} // namespace Zelto::TOLV
