/*
 * Keeps a seed and a clock instead of a list of particles. Play draws the seed and sets when
 * births end, OnFrame moves the clock, and Draw asks InTheAir, which goes through the births
 * recent enough to be alive and has AddIfAlive rebuild each from the seed and its number. A
 * particle thus keeps its look from frame to frame, and only changes of lifetime need a record.
 */
#include "engine/particles/particles.h"

#include "engine/assets/pictures.h"
#include "engine/base/random.h"
#include "engine/gfx/painter.h"
#include "engine/time/clock.h"

namespace engine {
namespace {

/// Effects also come in downloaded bundles.
constexpr int kMostParticleBirths = 4000;
// InTheAir divides by the length of a round, which therefore must not be 0.
constexpr float kShortestParticleRound = 0.02f;
constexpr Range kFlutterPace{4, 8}; // radians a second

/// Apart from the app's source, whose numbers decide questions and answers.
RandomStream sParticleSeeds;

float Highest(Range range)
{
    return std::max(range.low, range.high);
}

} // namespace

COMPONENT(Particles);

// A lone 90 turns a default of 0 to 360 into 90 to 90.
void ReadField(FieldText& text, Range& value)
{
    ReadField(text, value.low);
    value.high = value.low;
    if (text.Left())
        ReadField(text, value.high);
}

Particles::Particles()
{
    takesTouches = false;
}

void Particles::Play()
{
    // Lifts a pause in any case. An effect that had been started then goes on even past its last
    // birth, so that those in the air can finish.
    if (std::exchange(mIsPaused, false) ? mEnd > 0 : IsPlaying())
        return;
    mSeed = sParticleSeeds.Bits();
    mTime = 0;
    mFormerLifetimes.clear();
    mEnd = loop ? INFINITY : std::max(duration, kShortestParticleRound);
}

void Particles::OnShown()
{
    if (playsWhenShown)
        Play();
}

void Particles::OnFrame()
{
    // Has to come before the clock moves: births up to mTime had the former lifetime, later ones
    // get the new one.
    if (const Range former = std::exchange(mLifetime, lifetime); former != lifetime && mTime > 0)
        mFormerLifetimes.push_back({former, mTime});
    if (!mIsPaused)
        mTime += Clock::FrameTime();
}

Range Particles::LifetimeOfBirthAt(double time) const
{
    // The entries are in rising order, as the clock only goes forward until Play clears them.
    // After changes at 2 and 5 seconds a birth at 3 finds the entry of 5.
    const auto former = std::ranges::lower_bound(mFormerLifetimes, time, {}, &FormerLifetime::lastBirth);
    return former != mFormerLifetimes.end() ? former->lifetime : mTime > 0 ? mLifetime : lifetime;
}

void Particles::OnHidden()
{
    mTime = mEnd = 0;
    mIsPaused = false;
}

std::vector<Particles::Particle> Particles::InTheAir() const
{
    std::vector<Particle> particles;
    int births = 0;
    float longest = Highest(LifetimeOfBirthAt(mTime));
    for (const FormerLifetime& former : mFormerLifetimes)
        longest = std::max(longest, Highest(former.lifetime));
    // `count` particles are born every `interval`; `series` keeps the numbers of the stream and the bursts apart.
    const auto add = [&](double interval, int count, int series) {
        const double oldest = std::max(0.0, mTime - longest);
        // At 10 a second, 2.05 seconds in and with a longest life of 0.5, n runs from 16 to 20,
        // for births from 1.6 to 2.0.
        for (double n = std::ceil(oldest / interval); n * interval <= mTime && n * interval < mEnd; ++n) {
            for (int each = 0; each < count; ++each) {
                if (++births > kMostParticleBirths)
                    return;
                AddIfAlive((std::uint64_t(n) * count + each) * 2 + series, n * interval, particles);
            }
        }
    };
    if (rate > 0)
        add(1.0 / std::min(rate, float(kMostParticleBirths)), 1, 0);
    if (burst > 0)
        add(std::max(duration, kShortestParticleRound), burst, 1);
    return particles;
}

void Particles::AddIfAlive(std::uint64_t number, double birth, std::vector<Particle>& particles) const
{
    // The order of the draws below is part of the result: one more or less changes those that
    // follow it.
    RandomStream random(RandomStream(mSeed + number).Bits());
    const auto pick = [&](Range range) { return random.Between(range.low, range.high); };
    const float age = mTime - birth, life = pick(LifetimeOfBirthAt(birth));
    if (age >= life)
        return;

    const Rect area = object().LocalRect();
    const Vec2 start{pick({area.min.x, area.max.x}), pick({area.min.y, area.max.y})};
    const float heading = pick(direction) * kRadiansPerDegree;
    const Vec2 velocity = Vec2{std::cos(heading), std::sin(heading)} * pick(speed);
    // Way and fall under drag, in closed form. With drag 2 and age 1 they are about 0.43 and 0.28,
    // against 1 and 0.5 without drag.
    const float coasted = drag > 0 ? -std::expm1(-drag * age) / drag : age;
    const float fallen = drag > 0 ? (age - coasted) / drag : age * age / 2;

    const float swingStart = pick({0, 360}) * kRadiansPerDegree, swing = swingStart + pick(kFlutterPace) * age;
    const float lived = age / life, width = pick(size) * Lerp(1.f, growth, lived);
    const float turnSpeed = pick(spin) * kRadiansPerDegree, turn = turnSpeed == 0 ? 0 : swingStart + turnSpeed * age;
    const Vec2 right = Vec2{std::cos(turn), std::sin(turn)} * width;
    const Affine place{right, Vec2{-right.y, right.x} * (flutter > 0 ? std::cos(swing) : 1),
                       start + velocity * coasted + gravity * fallen +
                           Vec2{flutter * (std::sin(swing) - std::sin(swingStart)), 0}};

    Color tint = colors.empty() ? Color() : colors[random.Bits() % colors.size()];
    // A share of 0 skips its division. With fadeOut at 0.3, a particle at 0.85 of its life has
    // half its alpha.
    tint.a *= (lived < fadeIn ? lived / fadeIn : 1) * (1 - lived < fadeOut ? (1 - lived) / fadeOut : 1);
    particles.push_back({place, tint, sprites.empty() ? 0 : int(random.Bits() % sprites.size())});
}

void Particles::Draw(Painter& painter, const Placed& placed)
{
    // Picture by picture, so that each is one batch.
    const std::vector<Particle> particles = InTheAir();
    for (int number = 0; number < std::ssize(sprites); ++number) {
        const Sprite& sprite = *sprites[number];
        // A picture of 200 by 100 gives 0.5 by 0.25, and so is one unit wide, as `place` expects.
        const Vec2 half = sprite.Size() / sprite.Size().x / 2;
        for (const Particle& particle : particles)
            if (particle.sprite == number)
                painter.Quad(sprite.texture.get(), placed.toWorld * particle.place, {-half, half}, sprite.Uv(),
                             particle.color * color);
    }
}

} // namespace engine
