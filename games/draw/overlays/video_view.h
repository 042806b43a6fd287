#pragma once

#include "games/draw/overlays/teaching_overlay.h"

namespace Zelto::Draw {

/// The first pack's teaching overlay: what is said before each page's video.
class VideoView final : public TeachingOverlay
{
private:
    BookDataManager& Books() const override;
    std::optional<Introduction> IntroductionOf(GameQuestion question) const override;
    int GameId() const override;
};

} // namespace Zelto::Draw
