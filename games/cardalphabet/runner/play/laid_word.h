#pragma once

#include "games/kit/cards/judged_cards.h"

namespace Zelto::CardAlphabet {

/// What the child means by the word among all letters that lie on the table: the word itself, or else how it begins, or
/// else what is most like it.
JudgedCards::Cards FindLaidWord(const JudgedCards::Cards& cards, const JudgedCards& judged);

} // namespace Zelto::CardAlphabet
