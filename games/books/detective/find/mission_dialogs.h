#pragma once

#include "games/books/frame/find/mission_dialogs.h"

namespace Zelto::TOLV {

/// A board with a button that calls back and then hides the dialog.
class MissionBoard : public PictureBook::RisingBoard
{
protected:
    void OfferButton(Action doneCallback);
};

/// Counts a score up (TOLV/MissionScore).
class MissionAccomplished2UIController final : public MissionBoard
{
public:
    void Show(int score, Action doneCallback);

private:
    Routine Count(int score, Action doneCallback);
};

/// Shows one picture (TOLV/MissionPicture).
class MissionAccomplished3UIController final : public MissionBoard
{
public:
    void Show(SpritePtr img, Action doneCallback);

private:
    Routine Present(SpritePtr img, Action doneCallback);
};

} // namespace Zelto::TOLV
