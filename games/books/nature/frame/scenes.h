#pragma once

#include "games/books/frame/scenes/drawing_scene.h"
#include "games/books/frame/scenes/pointing_scene.h"
#include "games/books/nature/data/game_data_manager.h"
#include "games/frame/packs/pack_picture.h"

namespace Zelto::Nature {

/// Completes the current level.
void CompleteLevel();
/// Each page to draw on has a background of its own. Without a page id it is that of the type.
std::string BackgroundOf(const std::string& pageType, const std::string& pageId);

/// Makes a game of the frame the nature book's.
template <class Game>
class InSeries : public WithBooks<Game>
{
public:
    void LoadNextPage() override { this->Books().LoadLevelScene(); }
    void SetGameEnd(bool) override { this->Books().NoteWhetherBookIsFinished(); }

private:
    void OnWon() override { CompleteLevel(); }
    std::string BackgroundName(const std::string& pageType, const std::string& pageId) const override
    {
        return BackgroundOf(pageType, pageId);
    }

public:
    // Nothing calls what follows.
    /// As a picture: none unless the entry of `questionVideos` names a still.
    void LoadQuestionVideoAtIndex(int index, Callback<SpritePtr> callback) const
    {
        LoadPackPicture(this->GetQuestionVideoURLAtIndex(index), std::move(callback));
    }
};

using BaseGameScene = InSeries<PictureBook::BookScene<Zelto::BaseGameScene>>;
using BaseBookServiceGameScene = InSeries<PictureBook::PointingScene>;
using BaseDrawGameScene = InSeries<PictureBook::DrawingScene>;
using BehaviourExtension = PictureBook::BookVoices<GameDataManager>;

} // namespace Zelto::Nature
