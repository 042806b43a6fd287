#pragma once

#include "games/frame/drawing/overlays/teaching_overlay.h"

namespace Zelto::DrawRENK {

/// The cartoon pack's teaching overlay: what is said before each page's video.
class VideoView final : public Draw::TeachingOverlay
{
private:
    std::optional<Introduction> IntroductionOf(Draw::GameQuestion question) const override;
};

} // namespace Zelto::DrawRENK
