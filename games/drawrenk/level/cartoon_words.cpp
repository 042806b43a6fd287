/*
 * Carries out the story words that need this pack's sound folders or the frame clock. The sound
 * words turn a short folder name into a path under RENK_audioPath and hand it to the voice or
 * effect channel, while KitEffect goes by an asset category instead. Movement works on local
 * positions and angles. There is no state here, so the words can be used from any view or from an
 * Ensemble.
 */
#include "games/drawrenk/level/cartoon_words.h"

#include "engine/time/clock.h"
#include "games/drawrenk/data/stories.h"

namespace Zelto::DrawRENK {
namespace {

// A full turn takes 3.6 seconds.
constexpr float kSpinDegreesPerSecond = 100;

// "effect" becomes "DrawRENK/Audios/effect".
std::string SoundFolder(std::string_view name)
{
    return fmt::format("{}/{}", RENK_audioPath, name);
}

} // namespace

void CartoonWords::Spin(Thing thing)
{
    // Scaled by the frame time, so the speed does not depend on the frame rate: a frame of 0.02 s
    // turns the thing by 2 degrees.
    thing->SetAngles(thing->Angles() + Vec3{0, 0, Clock::FrameTime() * kSpinDegreesPerSecond});
}

Tween CartoonWords::Glide(Thing thing, float x, float y, float seconds)
{
    // The depth is part of the target too, so a thing with another z ends at 0.
    return TweenLocalPosition(thing, {x, y, 0}, seconds);
}

StageWords::Speaking CartoonWords::VoiceOf(std::string_view folder, std::string_view name, Action then)
{
    return StageWords::VoiceFrom(SoundFolder(folder), name, std::move(then));
}

void CartoonWords::Effect(std::string_view name)
{
    AudioManager::GetInstance()->PlayMajorEffectAudio(SoundFolder("effect"), name);
}

void CartoonWords::MinorEffect(std::string_view name, bool loop)
{
    AudioManager::GetInstance()->PlayMinorEffectAudio(SoundFolder("effect"), name, {}, loop);
}

void CartoonWords::KitEffect(std::string_view name)
{
    AudioManager::GetInstance()->PlayMajorEffectAudio(AssetCategory::DRAW, name);
}

} // namespace Zelto::DrawRENK
