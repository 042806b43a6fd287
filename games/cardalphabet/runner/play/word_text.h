#pragma once

#include "engine/ui/text.h"
#include "foundation/prelude.h"

namespace Zelto::CardAlphabet {

/// The word on the question panel, in which every letter has a colour and a size of its own.
class WordText
{
public:
    static constexpr float kRestSize = 200, kSwollenSize = 240;
    enum class Ink
    {
        Grey,
        Unseen, ///< Takes its room, for the letter puppet to stand in.
        Right,
        Wrong
    };

    WordText() = default;
    explicit WordText(Ref<Text> text) : mText(std::move(text)) {}

    /// All grey and at rest.
    void Write(std::string_view word);
    void Set(int index, Ink ink);
    void Resize(int index, float size);
    /// Each letter keeps its colour.
    void Rest();

    /// Gives the text's rectangle the size at which a child that is anchored at its left or right edge, with this
    /// anchored position, stands at the foot of that letter.
    void FitAround(int index, Vec2 anchoredPosition) const;

    Object& object() const { return mText->object(); }

private:
    struct Letter
    {
        char letter;
        Ink ink = Ink::Grey;
        int size = kRestSize;
    };

    static std::string Tagged(std::span<const Letter> letters);
    float WidthOfFirst(int count) const;

    Ref<Text> mText;
    std::vector<Letter> mLetters;
};

} // namespace Zelto::CardAlphabet
