#pragma once

#include <cstdint>
#include <vector>

namespace engine {

/// A small generator (SplitMix64) that gives the same numbers with every compiler. Decoration keeps one of its own, so
/// that it never shifts the numbers that a game draws.
class RandomStream
{
public:
    explicit RandomStream(std::uint64_t seed = 0) : mState(seed) {}

    std::uint64_t Bits();
    float Between(float a, float b);

private:
    std::uint64_t mState;
};

// The app's own source. Main thread only.

/// a to b − 1; a when both are equal; b + 1 to a when a is above b.
int RandomInt(int a, int b);
float RandomFloat(float a, float b);
/// For ids. A stream apart from the two above, which follows the same seed.
std::uint64_t RandomBits();

void SeedRandom(std::uint64_t seed);
/// The next draws give these numbers, brought into the range asked for; after them the seeded source goes on.
void ScriptRandom(const std::vector<double>& numbers);

} // namespace engine
