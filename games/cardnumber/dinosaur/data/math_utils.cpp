/*
 * Checks digit strings and draws different numbers that are spread over a range.
 */
#include "games/cardnumber/dinosaur/data/math_utils.h"

#include "engine/base/random.h"

namespace Zelto::CardNumber::MathUtils {

bool IsInteger(std::string_view text)
{
    return !text.empty() && text.find_first_not_of("0123456789") == text.npos;
}

std::vector<int> RandowSelectInRange(int range, int num, int p)
{
    std::vector<int> pool, picked;
    for (int value = 0; value < range; ++value)
        if (value != p)
            pool.push_back(value);
    if (std::ssize(pool) < num)
        return {};
    for (int k = 0; k < num; ++k) {
        const int size = int(pool.size());
        // Takes one from each of `num` equal slices of what is left: with `range` 10, `num` 2 and
        // nothing excluded, first 0 to 4, then 5 to 9.
        const auto value = pool.begin() + RandomInt(size * k / num, size * (k + 1) / num);
        picked.push_back(*value);
        pool.erase(value);
    }
    return picked;
}

} // namespace Zelto::CardNumber::MathUtils
