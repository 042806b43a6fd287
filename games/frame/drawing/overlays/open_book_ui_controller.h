#pragma once

#include "games/frame/level/open_book_dialog.h"

namespace Zelto::Draw {

/// The open-book dialog of a drawing level, a child of its controller. Its back button leads to the map.
class OpenBookUIController : public OpenBookDialog
{
public:
    /// The photo showed another page, or none: the child is asked for the right one, and then for another photo.
    void AskForNewPhoto(bool showedOtherPage);

private:
    BookDataManager& Books() const override;
    std::string EventPrefix(bool isSuccess) const override { return isSuccess ? "draw" : "detective"; }
    void OnOpened() override { mWantsPhoto = mHasAskedForPhoto = false; }
    void AskForPage() override;
    Routine Ask(bool isWrongPage) override;
    void OnMatched(Action done) override;
    void OnGivenUp() override;

    bool mWantsPhoto = false, mHasAskedForPhoto = false;
};

} // namespace Zelto::Draw
