#pragma once

#include <functional>
#include <future>
#include <optional>
#include <vector>

#include "desktop/host/camera.h"
#include "desktop/host/display.h"
#include "desktop/host/log_files.h"
#include "engine/gfx/painter.h"
#include "engine/time/frame.h"
#include "foundation/host/host.h"
#include "foundation/host/message.h"

namespace desk {

/// The host of the app at a desk. What it has to say waits until the next call of Deliver.
class DeskHost : public Varnoki::Host
{
public:
    enum class Permission
    {
        Granted,
        GrantedWhenAsked,
        Refused
    };

    enum class CameraState
    {
        There,
        Away,      ///< Another app holds it, or it fails. A look that is asked for meanwhile is taken afterwards,
        Forgetful, ///< or is lost.
    };

    /// One moment of the table. Calling it develops the picture, which takes long and may be left to any thread.
    using Exposure = std::function<engine::Bitmap()>;

    /// The camera's way to the table and to the vision library.
    struct Eyes
    {
        std::function<Exposure()> photograph;
        std::function<void(std::int64_t mask, bool oneShot)> feed;
        std::function<void(bool paused)> setPaused;
    };

    /// Analytics events are recorded in this folder.
    explicit DeskHost(std::string folder);
    ~DeskHost();

    void OnMessage(const std::string& json) override;
    void OnLog(char level, std::string_view tag, std::string_view text) override;

    void Send(const Varnoki::Message& message);
    /// Any text, envelope or not.
    void SendRaw(std::string json);
    void Deliver();

    /// Replaces or adds one of the values that the app is told when it has loaded; afterwards it is told at once.
    void SetValue(const Varnoki::Message& value);

    /// The app, and over it the camera's preview window, fitted into a rectangle of the painter's view.
    void DrawScreen(engine::Painter& painter, const engine::Rect& screen);

    void SetCamera(CameraState state);
    bool IsCameraAway() const { return mCameraState != CameraState::There; }

    Display display;
    Permission permission = Permission::Granted;
    Eyes eyes;

private:
    void Handle(const Varnoki::Message& message);
    void TakePicture(std::string_view mode);
    void ShowPreview(std::string_view margins);
    Exposure Photograph(Camera::Mode mode) const;
    void RefreshPreview(bool mayWait);
    /// Log and events go to the disk at once, except in a frame that has a flood of them: there, at its end.
    void WriteUnlessFlooded();
    void WriteLogAndEvents();
    void EndFrame();

    std::string mFolder;
    std::vector<Varnoki::Message> mValues;
    std::vector<std::string> mOutbox;
    bool mAppHasLoaded = false;

    LogFiles mLogFiles;
    bool mLogFilesFail = false;
    std::string mUnrecordedEvents;
    bool mMayRecordEvents = false;
    int mWritesInFrame = 0;
    const engine::FrameWork mFrameEnd{engine::Phase::Sweep, [this] { EndFrame(); }};

    CameraState mCameraState = CameraState::There;
    bool mIsFeedPaused = false; ///< By the app.
    Camera mCamera;
    std::optional<engine::Rect> mPreviewPlace; ///< In fractions of the screen.
    engine::TexturePtr mPreview;
    std::future<engine::Bitmap> mNextPreview;
    double mPreviewTime = 0;
    std::optional<std::int64_t> mLastDrawnFrame;
};

/// The host of the running program, whose door opens before all others.
DeskHost& GetDeskHost();

} // namespace desk
