/*
 * Plays a fixed chain of steps, each begun when the one before completes: the card rises, the
 * stamp flies in, the puppet thinks, and the button appears. Show resets the stamp and the button
 * and stores the callback, which runs only when the button is clicked. The picture loads alongside
 * the chain, which does not wait for it.
 */
#include "games/books/frame/dialogs/clues_dialog.h"

#include "engine/puppet/puppet.h"
#include "games/books/frame/dialogs/dimming.h"
#include "games/frame/packs/pack_picture.h"
#include "shell/kit/click_action.h"

namespace Zelto::PictureBook {
namespace {

constexpr float ENTER_TIME = 0.5f, DEBOUNCE_Time = 0.3f;
constexpr float SEALIN_Time = 0.6f, SEALZOOMIN_Time = 0.8f, SEALZOOMDOWN_Time = 0.2f;
constexpr float kCardOvershoot = 100, kStampBeyondEdge = 300, kRaisedStampScale = 3;
constexpr float kThoughtAfter = 0.5f, kThinkingSeconds = 2;

} // namespace

void CluesDialog::OnCreated()
{
    mImageBackground = Get("ImageBackground");
    mClues = Get("ImageBackground/BookImage/NewBack");
    mNextButton = Get("ImageBackground/Button_1");
    const auto close = [this] {
        // Hidden before the callback runs, so a callback that shows the dialog again is not
        // undone.
        SetActive(false);
        mDoneCallback();
    };
    ClickAction::Bind(mNextButton->Get<Button>(), {this, close});
}

void CluesDialog::Show(const std::string&, const std::string& pageId, Action doneCallback)
{
    mDoneCallback = std::move(doneCallback);
    SetActive(true);
    Dim(Get<Image>("mask"), MASKFADE_Time);
    mClues->SetActive(false);
    mNextButton->SetActive(false);
    LoadPicture(pageId);

    StartIpMove(mImageBackground).OnComplete({this, &CluesDialog::Stamp});
}

Tween CluesDialog::StartIpMove(const Ref<Object>& card) const
{
    const Vec2 home = card->AnchoredPosition();
    // Half of both heights puts the card just under the lower edge, if it is anchored at its
    // centre: with a screen of 1000 and a card of 600 it starts at −800, its top at −500.
    card->SetAnchoredPosition({home.x, -(object().Size().y + card->Size().y) / 2});
    return Sequence()
        .Append(TweenAnchoredY(card, home.y + kCardOvershoot, ENTER_TIME).SetEase(Ease::Linear))
        .Append(TweenAnchoredY(card, 0, DEBOUNCE_Time).SetEase(Ease::Linear));
}

void CluesDialog::LoadPicture(const std::string& pageId)
{
    const std::shared_ptr<PagePayload> page = Books().GetPagePayload(pageId);
    // A page that is missing or names no picture of its own gets the support image instead.
    const bool hasOwn = page && !page->pageImage.empty();
    const auto show = [this](SpritePtr picture) { Get<Image>("ImageBackground/BookImage")->SetLoaded(picture); };
    LoadPackPicture(hasOwn ? Books().GetResource(pageId, page->pageImage) : Books().GetSupportImagePath(pageId),
                    Callback<SpritePtr>(this, show));
}

void CluesDialog::Stamp()
{
    // The sound waits as long as the stamp's slide takes, so it falls together with the moment
    // when the stamp starts to shrink onto the card.
    TweenWait(SEALZOOMIN_Time, {this, [this] { PlayMinorEffectAudio("Au_#14"); }});
    StartNewMove(mClues).OnComplete({this, &CluesDialog::Think});
}

Tween CluesDialog::StartNewMove(const Ref<Object>& stamp) const
{
    // Read before the stamp is moved, as the slide has to end here.
    const Vec2 home = stamp->AnchoredPosition();
    stamp->SetActive(true);
    // For a centred stamp this puts its right edge 300 beyond the screen's: with widths of 1920
    // and 200 its middle starts at 1160.
    stamp->SetAnchoredPosition({(object().Size().x - stamp->Size().x) / 2 + kStampBeyondEdge, home.y});
    return Sequence()
        .Append(TweenScale(stamp, kRaisedStampScale, SEALIN_Time))
        .Join(TweenAnchoredX(stamp, home.x, SEALZOOMIN_Time).SetEase(Ease::Linear))
        .Append(TweenScale(stamp, 1, SEALZOOMDOWN_Time));
}

void CluesDialog::Think()
{
    const Ref<Puppet> thinker = mImageBackground->Get<Puppet>("IPImage");
    const auto finish = [this, thinker] {
        thinker->Loop("daiji");
        mNextButton->SetActive(true);
    };
    thinker->Loop("yihuo");
    // Both waits start now, so the button comes 2 seconds after the stamping, not 2.5.
    TweenWait(kThoughtAfter, {this, [this] { PlayMinorEffectAudio("Au_#15"); }});
    TweenWait(kThinkingSeconds, {this, finish});
}

} // namespace Zelto::PictureBook
