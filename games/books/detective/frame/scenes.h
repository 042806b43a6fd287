#pragma once

#include "games/books/detective/data/game_data_manager.h"
#include "games/books/frame/scenes/drawing_scene.h"
#include "games/books/frame/scenes/pointing_scene.h"

namespace Zelto::TOLV {

/// Makes a dialog or page of the frame the detective's.
template <class Base>
class WithBooks : public Base
{
public:
    using Base::Base;
    GameDataManager& Books() const override { return GameDataManager::GetInstance(); }
};

/// Opens the game of the book's next page; without one, the level select.
void PlayNextPage();
/// Notes whether the book is finished, and opens the level select.
void EndLevel();

/// Makes a game of the frame the detective's.
template <class Game>
class InSeries : public WithBooks<Game>
{
public:
    using WithBooks<Game>::WithBooks;
    void LoadNextPage() override { PlayNextPage(); }
    void SetGameEnd(bool) override { EndLevel(); }
};

using BaseGameScene = InSeries<PictureBook::BookScene<Zelto::BaseGameScene>>;
using BaseBookServiceGameScene = InSeries<PictureBook::PointingScene>;
using BaseDrawGameScene = InSeries<PictureBook::DrawingScene>;

namespace BehaviourExtension {

inline void PlayDubAudioFromBook(const Ref<Component>& behaviour, const std::string& name, Action action = {},
                                 const std::string& pageId = "")
{
    PictureBook::PlayDubAudioFromBook(GameDataManager::GetInstance(), behaviour, name, std::move(action), pageId);
}

} // namespace BehaviourExtension
} // namespace Zelto::TOLV
