#pragma once

#include "games/books/frame/dialogs/result_dialog.h"

namespace Zelto::PictureBook {

/// The photo of the child's colouring rises, is named, and is hung up on a wall (Books/Drawing/ColorResult).
class ColorResultDialog : public ResultDialog
{
public:
    Ref<Image> BGImage;    ///< The wall. Its child "Image" marks the empty place.
    Ref<Image> FrameImage; ///< Comes over the photo once it hangs.
    Ref<Object> detectivObj;
    FIELDS(BGImage, FrameImage, detectivObj)

    /// `img` is a full path.
    void ShowColorResult(std::string img, BookPage::Answer answer, int newStars, Action doneCallback);

    /// An answer's place on a wall of this size, from the wall's upper left corner. All of it without three corners.
    static Rect PlaceInBackground(const Geometry& answerRectPoints, Vec2 wallSize);

protected:
    /// From the moment when the photo has risen. The text shows the English word so far.
    virtual Routine Tell(BookPage::Answer answer, Ref<Text> text) = 0;

private:
    Routine ShowColorResultThread(std::string img, BookPage::Answer answer, int newStars, Action doneCallback);
};

} // namespace Zelto::PictureBook
