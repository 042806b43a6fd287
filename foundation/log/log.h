#pragma once

#include <exception>
#include <string_view>

#include <fmt/core.h>

#include "foundation/prelude.h"

namespace Varnoki::Utils {

/// The app's log, for any thread. Lines go to the host with hidden phone numbers and otherwise unchanged: at once from
/// the main thread, else a frame later.
///
///     Log::I("Account is login!");
///     Log::E("Failed to load {}: {}", name, reason);
class Log
{
    template <char level>
    struct Writer
    {
        void operator()(std::string_view text) const { Write(level, text); }
        /// The message, a line feed and the stack trace.
        void operator()(const std::exception& exception) const { Write(level, exception); }

        template <class First, class... Rest>
        void operator()(fmt::format_string<First, Rest...> format, First&& first, Rest&&... rest) const
        {
            Write(level, fmt::vformat(format, fmt::make_format_args(first, rest...)));
        }
    };

    static void Write(char level, std::string_view text);
    static void Write(char level, const std::exception& exception);

public:
    static constexpr Writer<'v'> V{};
    static constexpr Writer<'d'> D{};
    static constexpr Writer<'i'> I{};
    static constexpr Writer<'w'> W{};
    static constexpr Writer<'e'> E{};
};

} // namespace Varnoki::Utils

namespace Zelto {
using Varnoki::Utils::Log;
}
