#pragma once

#include "engine/motion/tween.h"
#include "foundation/behaviour/behaviour.h"
#include "games/books/frame/data/series.h"

namespace Zelto::PictureBook {

/// A page of the current book rises and is stamped as a clue (Books/Clues).
class CluesDialog : public Behaviour
{
public:
    void Show(const std::string& bookId, const std::string& pageId, Action doneCallback);

protected:
    virtual Series& Books() const = 0;

private:
    void OnCreated() override;
    void LoadPicture(const std::string& pageId);
    Tween StartIpMove(const Ref<Object>& card) const;
    Tween StartNewMove(const Ref<Object>& stamp) const;
    void Stamp();
    void Think();

    Action mDoneCallback;
    Ref<Object> mImageBackground, mClues, mNextButton;
};

} // namespace Zelto::PictureBook
