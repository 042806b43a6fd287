/*
 * Binds the kit's StoryWords to a default StorySounds for the puzzle's components to inherit.
 */
#pragma once

#include "games/kit/story/story_words.h"

namespace Zelto::AnimalPuzzle {

inline constexpr StorySounds kPuzzleSounds;
using PuzzleWords = StoryWords<kPuzzleSounds>;

} // namespace Zelto::AnimalPuzzle
