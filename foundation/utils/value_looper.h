#pragma once

#include <optional>
#include <utility>
#include <vector>

namespace Varnoki::Utils {

/// Hands out its items in turn, and starts again after the last. Nothing here uses it.
template <class T>
class ValueLooper
{
public:
    explicit ValueLooper(std::vector<T> values) : mValues(std::move(values)) {}

    /// None when there are no items.
    std::optional<T> GetValue()
    {
        if (mValues.empty())
            return std::nullopt;
        return mValues[std::exchange(mNext, (mNext + 1) % mValues.size())];
    }

private:
    std::vector<T> mValues;
    std::size_t mNext = 0;
};

} // namespace Varnoki::Utils

namespace Zelto {
using Varnoki::Utils::ValueLooper;
}
