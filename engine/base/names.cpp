/*
 * Turns the compiler's type names into dotted ones by demangling, stripping and replacing, in that
 * order; also lowers letters without asking the locale.
 */
#include "engine/base/names.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

namespace engine {

std::string ClassName(const std::type_info& type)
{
    // The demangler allocates with malloc, hence free. It gives null on failure, and the raw name
    // then serves.
    const std::unique_ptr<char, void (*)(void*)> readable(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr),
                                                          std::free);
    std::string name = readable ? readable.get() : type.name();
    // Must run while "::" still stands; only the first match of each goes.
    for (const std::string_view noise : {"(anonymous namespace)::", "engine::"})
        if (const auto at = name.find(noise); at != name.npos)
            name.erase(at, noise.size());
    for (auto at = name.find("::"); at != name.npos; at = name.find("::", at))
        name.replace(at, 2, ".");
    return name;
}

std::string LowerCase(std::string_view text)
{
    std::string lower(text);
    for (char& letter : lower)
        if (letter >= 'A' && letter <= 'Z')
            letter += 'a' - 'A';
    return lower;
}

} // namespace engine
