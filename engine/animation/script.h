#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/animation.h"

namespace engine {

/// A run of words that knows where it was written, so that it can complain there.
struct Phrase
{
    std::string where; ///< "file:line"
    std::vector<std::string> words;

    [[noreturn]] void Reject(std::string_view why) const;
    const std::string& Word(std::size_t place) const;
    float Number(std::size_t place) const { return ToNumber(Word(place)); }
    float ToNumber(std::string_view text) const;
};

/// Something that a script can move. The first of a list is the whole, which scripts call `it`; parents come first.
struct ScriptPart
{
    std::string name;
    int parent = -1;
    float drawnTurn = 0; ///< Against its parent; what `angle` replaces.
};

/// The places of the parts that "a", "star*", "a+b" (both) or "a|b" (the first that exists) mean inside `scope`.
std::vector<int> FindParts(std::span<const ScriptPart> parts, std::string_view pattern, int scope = 0);

/// Texts in the language of docs/puppets.md. Every fault is a Failure that names file and line.
struct Script
{
    struct Definition
    {
        enum class Kind
        {
            Animation,
            Once,
            Loop
        };

        Kind kind;
        std::string name;
        float length;
        std::string where;
        std::vector<Phrase> steps;
    };

    std::vector<Phrase> settings; ///< The lines without a colon, which mean something only to the reader.
    std::vector<Definition> definitions;

    /// Adds a text, which can use the motions of those read before it.
    void Read(std::string_view file, std::string_view text);

    /// All animations in their order, with every motion fitted in.
    std::vector<Animation> Animations(std::span<const ScriptPart> parts) const;
};

} // namespace engine
