#pragma once

#include "games/cardalphabet/tree/data/tree_words.h"

namespace Zelto::Card::Alphabet {

/// The score bar, from which a badge flies up at every change.
class ProgressUI final : public Component, private TreeWords
{
public:
    std::vector<SpritePtr> spriteAddScore; ///< For +10, +20, -1 and -2.
    float min = 140, max = 600;            ///< The fill's height.
    FIELDS(spriteAddScore, min, max)

    void Init(const Level& level) { data = level; }
    void ShowProgressInitAnimation(int score);
    void ProgressChange(int curScore, int add);

private:
    void FillTo(int score) const;

    Level data;
};

} // namespace Zelto::Card::Alphabet
