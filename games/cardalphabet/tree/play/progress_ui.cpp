/*
 * Shows the score as a column that fills and a number beside it. Both entry points fill the column
 * through FillTo; a change also sends up a badge with the points added.
 */
#include "games/cardalphabet/tree/play/progress_ui.h"

#include "engine/ui/image.h"
#include "engine/ui/text.h"

namespace Zelto::Card::Alphabet {
namespace {

constexpr Vec2 kFullFill{100, 600};
constexpr std::array kBadgeScores = {10, 20, -1, -2};
constexpr Vec2 kBadgeFrom{-167, 100}, kBadgeTo{-167, 700};

} // namespace

COMPONENT(ProgressUI);

void ProgressUI::FillTo(int score) const
{
    // The column never starts empty: with min 20, max 100 and half the share, the height is 600 x
    // 60 / 100 = 360.
    const float height = kFullFill.y * Lerp(min, max, data.ShareOf(score)) / max;
    TweenRelativeSize(Get("Fill"), {kFullFill.x, height}, 0.6f);
}

void ProgressUI::ShowProgressInitAnimation(int score)
{
    Get("CurBg")->SetScale(0);
    TweenScale(Get("CurBg"), 1, 0.2f);
    Get<Text>("CurBg/CurScore")->text = std::to_string(score);
    FillTo(score);
}

void ProgressUI::ProgressChange(int curScore, int add)
{
    MinorEffect("Au#_card_15");
    FillTo(curScore);

    const Ref<Image> badge = Get<Image>("AddScore");
    // Points without a badge of their own keep the sprite shown last.
    if (const auto known = std::ranges::find(kBadgeScores, add); known != kBadgeScores.end())
        badge->sprite = At(spriteAddScore, known - kBadgeScores.begin());
    badge->object().SetScale(0);
    badge->object().SetLocalPosition({kBadgeFrom, 0});
    // The last badge ended faded out, so its colour is reset.
    badge->color = Color();
    // The number changes only when the badge has gone, a second after the column began to move.
    Sequence()
        .Append(TweenScale(badge->object(), 1, 0.2f))
        .Append(TweenAlpha(badge, 0, 0.8f))
        .Join(TweenAnchoredPosition(badge->object(), kBadgeTo, 0.8f))
        .OnComplete({this, [this, curScore] { Get<Text>("CurBg/CurScore")->text = std::to_string(curScore); }});
    Log::D("ProgressChange");
}

} // namespace Zelto::Card::Alphabet
