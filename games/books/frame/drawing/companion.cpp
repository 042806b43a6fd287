/*
 * Moves and voices the cat and fades its bubble. OpenBubble shows the pieces without words, which
 * Speak brings in, so a bubble is opened once, spoken into for as many lines as needed, then
 * closed.
 */
#include "games/books/frame/drawing/companion.h"

#include "games/books/frame/dialogs/dimming.h"

namespace Zelto::PictureBook {
namespace {

constexpr const char* kBubblePieces[] = {"Image_24_1c", "Image_24_1b", "Image_24_1a"};
constexpr float kOpenSeconds = 0.1f, kCloseSeconds = 0.5f;

} // namespace

COMPONENT(Companion);

void Companion::Loop(std::string_view animation) const
{
    Plays(object().FindInTree<Puppet>(Hidden::Include), animation, Looping);
}

Tween Companion::WalkIn(Vec2 place, float seconds)
{
    // Half of both widths from the middle: a parent of 1000 and a cat of 200 start it at 600.
    object().SetLocalPosition({(object().Parent()->Size().x + object().Size().x) / 2, place.y});
    SetActive(true);
    return TweenLocalX(object(), place.x, seconds).SetEase(Ease::Linear);
}

Routine Companion::OpenBubble()
{
    for (const char* piece : kBubblePieces) {
        MinorEffect("Au_#33");
        co_await TweenAlpha(Get<Image>(piece), 1, kOpenSeconds);
    }
}

Routine Companion::CloseBubble()
{
    // The words wait 1 second, the time the first two pieces take, and so fade together with the
    // third, which holds them.
    TweenAlpha(Words(), 0, kCloseSeconds).SetDelay(2 * kCloseSeconds);
    for (const char* piece : kBubblePieces)
        co_await TweenAlpha(Get<Image>(piece), 0, kCloseSeconds);
}

Routine Companion::Speak(Chat chat)
{
    Words()->text = chat.text;
    FadeIn(Words(), 0.7f);
    Loop("Ani_IP_Speak");
    co_await Voice(chat.audio);
    Loop("Ani_IP_Idle");
    co_await Seconds(1);
}

} // namespace Zelto::PictureBook
