#pragma once

#include "games/books/frame/scenes/drawing_scene.h"
#include "recognition/core/ai_core.h"

namespace Zelto::PictureBook {

/// The root of the dots, colour and paint games. It talks to the recognition service and keeps the stars; all that the
/// child sees is done by the DrawingPanel on its child "Main", which is laid out hidden.
class DrawingGame : public DrawingScene
{
public:
    int oldStars = 0, newStars = 0;

    void OnStarUpdate(int newComingStars);
    /// "enter" becomes "detective_line_enter", by series and game.
    void SendOwnEvent(std::string_view what, std::optional<std::int64_t> duration = {}) const;

protected:
    /// The service's bit, and its mode of the AiCore.
    DrawingGame(Series& books, std::string_view eventWord, std::int64_t service, int serviceMode)
        : DrawingScene(books), mEventWord(eventWord), mService(service), mServiceMode(serviceMode)
    {
    }

    void OnGameInit() override;
    void OnGameExit() override;
    int GetServiceMode() const override { return mServiceMode; }
    void ShowPanel();

private:
    void OnGameDone();

    std::string_view mEventWord;
    std::int64_t mService;
    int mServiceMode;
};

} // namespace Zelto::PictureBook
