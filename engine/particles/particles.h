#pragma once

#include "engine/gfx/sprite.h"
#include "engine/ui/graphic.h"

namespace engine {

/// Each particle draws its own number between the two. One number in a scene file means both.
struct Range
{
    float low = 0, high = low;

    bool operator==(const Range&) const = default;
};
void ReadField(FieldText& text, Range& value);

/// Small pictures that are born inside the object's rectangle and fly in its plane. Examples: assets/Effects.
class Particles : public Graphic
{
public:
    std::vector<SpritePtr> sprites; ///< Each particle takes one of these,
    std::vector<Color> colors;      ///< and one of these.
    float rate = 0;                 ///< Particles a second,
    int burst = 0;                  ///< and so many at the start of a round.
    float duration = 1;             ///< Of a round.
    bool loop = false;
    bool playsWhenShown = true;
    Range lifetime{1}; ///< Can change while it plays; those in the air keep theirs.
    Range speed;
    Range direction{0, 360}; ///< Degrees, anticlockwise from the right.
    Vec2 gravity;
    float drag = 0;                   ///< How fast speed is lost, a second.
    float flutter = 0;                ///< How far it swings to the sides; it also tumbles then, like paper.
    Range size{40};                   ///< Its width,
    float growth = 1;                 ///< which ends multiplied by this.
    Range spin;                       ///< Degrees a second.
    float fadeIn = 0, fadeOut = 0.3f; ///< Shares of its life.
    FIELDS_AFTER(Graphic, sprites, colors, rate, burst, duration, loop, playsWhenShown, lifetime, speed, direction,
                 gravity, drag, flutter, size, growth, spin, fadeIn, fadeOut)

    struct Particle
    {
        Affine place; ///< Of a picture one unit wide.
        Color color;
        int sprite;
    };

    Particles();

    /// Goes on after a pause, and else starts afresh unless it is still giving off particles.
    void Play();
    void Pause() { mIsPaused = true; }
    /// Those in the air live out their time. Hiding the object takes them away as well.
    void Stop() { mEnd = std::min(mEnd, mTime); }
    bool IsPlaying() const { return !mIsPaused && mTime < mEnd; }

    /// Worked out from the time alone, so an effect that nobody draws costs nothing.
    std::vector<Particle> InTheAir() const;
    void Draw(Painter& painter, const Placed& placed) override;

protected:
    void OnShown() override;
    void OnFrame() override;
    void OnHidden() override;

private:
    struct FormerLifetime
    {
        Range lifetime;
        double lastBirth;
    };

    Range LifetimeOfBirthAt(double time) const;
    void AddIfAlive(std::uint64_t number, double birth, std::vector<Particle>& particles) const;

    std::uint64_t mSeed = 0;
    double mTime = 0;
    double mEnd = 0; ///< Nothing is born from then on.
    Range mLifetime; ///< Of the latest births.
    std::vector<FormerLifetime> mFormerLifetimes;
    bool mIsPaused = false;
};

} // namespace engine
