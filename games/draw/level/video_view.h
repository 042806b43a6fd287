#pragma once

#include "games/frame/drawing/overlays/teaching_overlay.h"

namespace Zelto::Draw {

/// The first pack's teaching overlay: what is said before each page's video.
class VideoView final : public TeachingOverlay
{
private:
    std::optional<Introduction> IntroductionOf(GameQuestion question) const override;
};

} // namespace Zelto::Draw
