#include "games/cardalphabet/runner/play/word_text.h"

namespace Zelto::CardAlphabet {
namespace {

constexpr const char* kInks[] = {"#A4B3BFFF", "#A4B3BF00", "#73B063FF", "#FF0000FF"};
constexpr float kLeastSize = 100, kMostSize = 999;

/// From the rectangle's lower edge, on which the line rests, down to where the letter puppet has its feet.
constexpr float kFeetBelowLine = 4;

} // namespace

void WordText::Write(std::string_view word)
{
    mLetters.clear();
    for (const char letter : word)
        mLetters.push_back({letter});
    mText->text = Tagged(mLetters);
}

void WordText::Set(int index, Ink ink)
{
    At(mLetters, index).ink = ink;
    mText->text = Tagged(mLetters);
}

void WordText::Resize(int index, float size)
{
    At(mLetters, index).size = int(std::clamp(size, kLeastSize, kMostSize));
    mText->text = Tagged(mLetters);
}

void WordText::Rest()
{
    for (Letter& letter : mLetters)
        letter.size = kRestSize;
    mText->text = Tagged(mLetters);
}

void WordText::FitAround(int index, Vec2 anchoredPosition) const
{
    const float fromMiddle = (WidthOfFirst(index) + WidthOfFirst(index + 1) - WidthOfFirst(std::ssize(mLetters))) / 2;
    const float edge = fromMiddle - anchoredPosition.x;
    const bool isAnchoredLeft = anchoredPosition.x > 0;
    object().SetSize({2 * (isAnchoredLeft ? -edge : edge), 2 * (-anchoredPosition.y - kFeetBelowLine)});
}

float WordText::WidthOfFirst(int count) const
{
    const std::string whole = std::exchange(mText->text, Tagged(std::span(mLetters).first(count)));
    const float width = mText->PreferredWidth();
    mText->text = whole;
    return width;
}

std::string WordText::Tagged(std::span<const Letter> letters)
{
    std::string text;
    for (const Letter& letter : letters)
        text += fmt::format("<size={}><color={}>{}</color></size>", letter.size, kInks[int(letter.ink)], letter.letter);
    return text;
}

} // namespace Zelto::CardAlphabet
