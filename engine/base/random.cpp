/*
 * Holds the random state of the whole app: a stream for draws, a stream for ids and a queue of
 * scripted numbers. RandomInt and RandomFloat empty the queue before they advance their stream;
 * ids pass it by.
 */
#include "engine/base/random.h"

#include "engine/base/math.h"

#include <algorithm>
#include <deque>
#include <optional>

namespace engine {
namespace {

// The same states as after SeedRandom(0), so a run without a seed repeats too.
RandomStream sNumbers{0};
RandomStream sIds{~0ull};
std::deque<double> sScriptedNumbers;

std::optional<double> TakeScripted(double low, double high)
{
    if (sScriptedNumbers.empty())
        return {};
    const double number = sScriptedNumbers.front();
    sScriptedNumbers.pop_front();
    // Needs low <= high, so both callers sort their bounds first.
    return std::clamp(number, low, high);
}

} // namespace

std::uint64_t RandomStream::Bits()
{
    std::uint64_t bits = mState += 0x9E3779B97F4A7C15;
    bits = (bits ^ bits >> 30) * 0xBF58476D1CE4E5B9;
    bits = (bits ^ bits >> 27) * 0x94D049BB133111EB;
    return bits ^ bits >> 31;
}

float RandomStream::Between(float a, float b)
{
    // A float holds 24 bits exactly, so the fraction stays below 1.
    return Lerp(a, b, float(Bits() >> 40) / (1 << 24));
}

int RandomInt(int a, int b)
{
    // (1, 4) gives 1 to 3, (4, 1) gives 2 to 4. The width is taken in 64 bits, as that of all ints
    // overflows 32.
    const std::int64_t low = a > b ? b + 1 : a;
    const std::int64_t high = a < b ? b - 1 : a;
    if (const auto scripted = TakeScripted(double(low), double(high)))
        return int(*scripted);
    return int(low + std::int64_t(sNumbers.Bits() % std::uint64_t(high - low + 1)));
}

float RandomFloat(float a, float b)
{
    if (const auto scripted = TakeScripted(std::min(a, b), std::max(a, b)))
        return float(*scripted);
    return sNumbers.Between(a, b);
}

std::uint64_t RandomBits()
{
    return sIds.Bits();
}

void SeedRandom(std::uint64_t seed)
{
    sNumbers = RandomStream(seed);
    sIds = RandomStream(~seed);
}

void ScriptRandom(const std::vector<double>& numbers)
{
    // Replaces whatever an earlier script left over.
    sScriptedNumbers.assign(numbers.begin(), numbers.end());
}

} // namespace engine
