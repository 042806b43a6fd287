#pragma once

#include "games/books/detective/frame/scenes.h"

namespace Zelto::TOLV {

/// The museum's hall: a painting for each of the book's last three pages leads into that room.
class GameMuseumPreface final : public PictureBook::BookScene<BaseGameScene>
{
public:
    GameMuseumPreface() : BookScene(GameDataManager::GetInstance()) {}

    /// Spares the child the greeting when the hall comes up next.
    static void SetBackFromMuseum(bool value) { sBackFromMuseum = value; }

    /// Asks for that page, and then opens its room.
    void ShowOpenBookDialog(const std::string& pageId);

private:
    void OnGameInit() override;
    void OnGameExit() override {}
    void OnStarted() override;
    void HangPainting(const Ref<Object>& painting, const std::string& pageId);

    static inline bool sBackFromMuseum = false;
};

} // namespace Zelto::TOLV
