#pragma once

#include "foundation/behaviour/behaviour.h"

namespace Zelto {

/// Says one line each time its object is shown, for a child who cannot read the page. Hiding the object cuts the
/// line, but never a voice that has taken over since.
class SpokenLine final : public Behaviour
{
public:
    std::string voice;  ///< Of App/Audios/Dub.
    float delay = 0.5f; ///< Lets the page arrive first.
    FIELDS(voice, delay)

private:
    void OnShown() override { WaitMoment(delay, {this, &SpokenLine::Speak}); }
    void OnHidden() override;
    void Speak();

    bool mIsSpeaking = false;
};

} // namespace Zelto
