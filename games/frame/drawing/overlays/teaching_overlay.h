#pragma once

#include "engine/motion/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "engine/video/video_player.h"
#include "engine/widgets/button.h"
#include "games/frame/drawing/story.h"

namespace Zelto::Draw {

/// Teaches what to draw. On CMD_VEDIO_SHOW a card pops up and is talked about, the page's video plays, and the card
/// shrinks into a corner, from where a tap plays the video again. Each time it then sends
/// CMD_GAME_VIEW_WAIT_FOR_TAKE_PHOTO. CMD_VEDIO_HIDE ends all of it, wherever it stands.
class TeachingOverlay : public Component
{
public:
    /// From the card's growth to its way into the corner.
    bool IsTeaching() const { return _videoMask->IsActive(); }
    /// While a photo is taken the card is silent in its corner. If that fails, one may look once more.
    void Rest();
    void OfferReplay() { _videoBgBtn->clickable = true; }

private:
    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;

    void OnShow(const EventArgument& argument);
    void OnHide(const EventArgument&);
    void OnSkip();
    /// Drops the running step and starts this one.
    void Begin(Routine step);
    void Halt();

    Routine Introduce(const Story::Page* page, int variant);
    Routine Replay();
    Routine PlayVideo();
    Routine Close();

    Ref<Object> _videoBgTrans; ///< The card.
    Ref<Object> _videoMask, _videoShadowTrans, _closeBtn, mPageTipsTrans;
    Ref<Text> mPageTipsTxt;
    Ref<Button> _videoBgBtn;
    Ref<Image> _showImage;
    Ref<VideoPlayer> _videoPlayer;
    Tween mCardMotion;
};

} // namespace Zelto::Draw
