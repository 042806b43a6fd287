#pragma once

// The looks of the things on the table, made from the files in art/. Each is drawn at its first use and then kept.

#include "desktop/table/cards.h"
#include "desktop/table/shelf.h"

namespace desk {

/// The file art/NAME.svg.
PicturePtr ArtOf(std::string_view name);

/// To be stretched over ArtPlaceOf(card), which leaves room for its shadow and a piece's knobs.
PicturePtr ArtOf(const Card& card);
Rect ArtPlaceOf(const Card& card);

PicturePtr ArtOf(Board board);

/// So many times smaller. Only the pages that were asked for last are kept. A damaged print leaves blank paper.
PicturePtr ArtOf(const PagePtr& page, int shrunk = 1);

/// The dark lines of that print, which show through every colour.
PicturePtr LinesOf(const PagePtr& page);

PicturePtr CrayonOf(Rgb colour);

/// Letters and digits in one round line, for labels.
PicturePtr LetteringOf(std::string_view text, Rgb colour);

} // namespace desk
