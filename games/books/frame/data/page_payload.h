#pragma once

#include "games/frame/packs/book_page.h"

namespace Zelto::PictureBook {

/// The "label.json" of a detective or nature page. docs/pages.md tells how it is made.
struct PagePayload : BookPage
{
    std::string plotImage, pageAudio; ///< In the nature book only.
    FIELDS_AFTER(BookPage, plotImage, pageAudio)

    /// The question that holds the point, else the nearest. Null without questions, and left of or above the page.
    const Question* FindMatchedQuestion(float x, float y) const;
    /// To the rim of its rectangle; −1 if it has none.
    static float CalculateDistance(const Question& question, float x, float y);

    /// False for a page on which its game could not even begin.
    bool IsPlayable() const;

    // Nothing calls what follows.
    /// Around all valid areas, which must have been converted.
    Rect2f GetValidateRect() const;
};

} // namespace Zelto::PictureBook
