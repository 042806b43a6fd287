#pragma once

#include "engine/ui/text.h"
#include "foundation/behaviour/behaviour.h"
#include "recognition/core/ai_service.h"

/// The panels of the scene "SDKTest", on which a tester tries each recognition service without a game.
namespace Test {

using namespace Zelto;

/// A panel drives its service while it is shown, and writes what comes back into its child "Text".
class ServicePanel : public Behaviour
{
protected:
    // Light enough for the panels' dark board.
    static constexpr Color kRed{1, .45f, .4f, 1}, kGreen{.5f, .9f, .55f, 1}, kYellow{1, .85f, .3f, 1},
        kBlue{.45f, .72f, 1, 1};
    /// Margins of the camera preview, which the host lays over the lower left corner.
    static constexpr char kSmallPreview[] = "0,0.8,0.8,0", kLargePreview[] = "0,0.75,0.5,0";

    /// Adds a handler to a service's list until the panel is destroyed.
    template <class Handler>
    void Listen(void (*add)(Handler), void (*remove)(const Handler&), std::type_identity_t<Handler> handler)
    {
        add(handler);
        mRemovals.push_back([=] { remove(handler); });
    }

    void Say(std::string line);
    void Say(std::string line, Color color);

    void SayStarted() { Say("开始识别..."); }
    void SayFailure(ExceptionType type, ExceptionCode code, const std::string& message);

    static void ShowPreview(const char* margins = kSmallPreview);
    static void HidePreview();
    /// Into the child "Image". The library writes the picture only in debug mode.
    void ShowCardPicture();

    void OnDestroyed() override;

private:
    std::vector<std::function<void()>> mRemovals;
};

} // namespace Test
