#pragma once

#include "games/books/detective/data/game_data_manager.h"
#include "games/books/frame/scenes/drawing_scene.h"
#include "games/books/frame/scenes/pointing_scene.h"

namespace Zelto::TOLV {

/// Opens the game of the book's next page; without one, the level select.
void PlayNextPage();

/// Makes a game of the frame the detective's.
template <class Game>
class InSeries : public WithBooks<Game>
{
public:
    using WithBooks<Game>::WithBooks;
    void LoadNextPage() override { PlayNextPage(); }
    void SetGameEnd(bool) override
    {
        this->Books().NoteWhetherBookIsFinished();
        this->Books().LoadLevelScene();
    }
};

using BaseGameScene = InSeries<PictureBook::BookScene<Zelto::BaseGameScene>>;
using BaseBookServiceGameScene = InSeries<PictureBook::PointingScene>;
using BaseDrawGameScene = InSeries<PictureBook::DrawingScene>;
using BehaviourExtension = PictureBook::BookVoices<GameDataManager>;

} // namespace Zelto::TOLV
