/*
 * Plays the tablet's side of the app's message channel. OnMessage decodes and traces a message,
 * Handle acts on it by its schema, and answers collect in an outbox until Deliver hands them to
 * the app. Camera state, preview and permission are kept here and decide how later messages are
 * answered. Log lines and events are written as they come up to a limit per frame, and EndFrame
 * makes up for what was held back.
 */
#include "desktop/host/desk_host.h"

#include "desktop/host/payload.h"
#include "engine/base/log.h"
#include "engine/scene/scene.h"
#include "engine/storage/files.h"
#include "engine/storage/folders.h"
#include "engine/time/answers.h"
#include "engine/time/clock.h"
#include "engine/ui/draw_scene.h"
#include "foundation/host/message_manager.h"
#include "foundation/host/message_schemas.h"
#include "recognition/core/ai_core.h"

namespace desk {

using namespace engine;
using namespace Zelto::MessageSchemas;
using Varnoki::Message;
using Varnoki::UniqueMessage;

namespace {

// These are the values the app receives as soon as it reports itself loaded, unless SetValue has
// replaced them by then.
constexpr std::pair<const char*, const char*> kStartValues[] = {
    {APP_VERSION, "1.0.0"},     {APP_CHANNEL, "000"},
    {APP_PHASE, "production"},  {APP_BUILD_TIME, "2026-01-01 00:00:00"},
    {DEVICE_ID, "desk"},        {DEVICE_MODEL, "Desk Tablet"},
    {DEVICE_NOTCH_HEIGHT, "0"}, {SYSTEM_NETWORK, "wifi"},
    {SYSTEM_VERSION, "12"},     {SYSTEM_PLATFORM, "android"},
};

// Used twice: it is told to the app, and it sets the pace of RefreshPreview.
constexpr int kPreviewFramesPerSecond = 10;
constexpr int kMostWritesAFrame = 8;

/// Log lines that say what the trace's line for the envelope says better.
constexpr std::string_view kEchoes[] = {"Message to native:  ", "Event message: "};

/// For the trace: records decoded, without what differs from run to run or is the same in every event.
std::string Readable(const Message& message)
{
    // The raw text stands unless one of the schemas below has a more readable form.
    std::string text = message.message;
    if (message.schema == PERMISSION_GRANT_QUERY) {
        text = message.GetData<UniqueMessage>().data;
    } else if (message.schema == AI_RECOGNIZE_MODE) {
        const auto request = message.GetData<Zelto::ModeMessage>();
        text = fmt::format("{}{}", request.mode, request.isReset ? " once" : "");
    } else if (message.schema == APP_EVENT) {
        // An event arrives as JSON in Base64; its name comes first, then its values as key=value,
        // without the three keys skipped below.
        const Json event = Json::Parse(DecodeBase64(text));
        text = event["name"].AsString();
        if (const Json& values = event["values"]; !values.IsNull())
            for (const std::string& key : values.Keys())
                if (key != "network" && key != "system_version" && key != "model")
                    text += fmt::format(" {}={}", key, values[key].AsString());
    }
    return text.empty() ? message.schema : message.schema + " " + text;
}

} // namespace

DeskHost::DeskHost(std::string folder) : mFolder(std::move(folder))
{
    for (const auto& [schema, text] : kStartValues)
        mValues.emplace_back(schema, text);
}

DeskHost::~DeskHost()
{
    // Writes what the limit of the last frame may have held back.
    EndFrame();
}

void DeskHost::OnMessage(const std::string& json)
{
    // A message that cannot be decoded or handled ends here as an error in the log, cut to 200
    // characters, and the host goes on. Fail in any handler therefore means refusing the message.
    try {
        const auto message = FromJson<Message>(json);
        Trace("to-host", Readable(message));
        Handle(message);
    } catch (const std::exception& exception) {
        OnLog('e', "Host", fmt::format("The host refuses {:.200}: {}", json, exception.what()));
    }
}

void DeskHost::Handle(const Message& message)
{
    const auto& [schema, text] = message;
    if (schema == UNITY_LOADED) {
        // From now on SetValue also sends what it keeps; values set earlier reach the app with
        // this loop.
        mAppHasLoaded = true;
        for (const Message& value : mValues)
            Send(value);
    } else if (schema == APP_PHASE) {
        SetValue(message);
    } else if (schema == APP_EVENT_INIT) {
        // Events that came before this message have been waiting in memory and may now go to the
        // file.
        mMayRecordEvents = true;
        WriteUnlessFlooded();
    } else if (schema == APP_EVENT) {
        // The time is taken on arrival, so it stays right even if the line is written much later.
        mUnrecordedEvents += fmt::format("{} {}\n", Clock::UtcMilliseconds(), DecodeBase64(text));
        WriteUnlessFlooded();
    } else if (schema == PERMISSION_GRANT_QUERY) {
        const bool isGranted = permission == Permission::Granted;
        // The answer repeats the id of the question, so that the app can tell which one it belongs
        // to.
        Send(Message(schema, UniqueMessage{message.GetData<UniqueMessage>().id, isGranted ? "1" : "0"}));
    } else if (schema == PERMISSION_GRANT_REQUEST) {
        // Asking changes the state for good: a query before the request is answered with 0, one
        // after it with 1. A refused permission stays refused.
        if (permission == Permission::GrantedWhenAsked)
            permission = Permission::Granted;
        Send(Message(permission == Permission::Granted ? PERMISSION_GRANT_OK : PERMISSION_GRANT_NOT_OK));
    } else if (schema == AI_RECOGNIZE_MODE) {
        const auto request = message.GetData<Zelto::ModeMessage>();
        // A forgetful camera loses requests made with a reset: the feed gets -1 in place of the
        // mode.
        const bool isLost = request.isReset && mCameraState == CameraState::Forgetful;
        if (eyes.feed)
            eyes.feed(isLost ? -1 : request.mode, request.isReset);
    } else if (schema == AI_RECOGNIZE_ENABLE || schema == AI_RECOGNIZE_DISABLE) {
        mIsFeedPaused = schema == AI_RECOGNIZE_DISABLE;
        // Setting the same state again passes the changed pause on to the eyes.
        SetCamera(mCameraState);
    } else if (schema == SYSTEM_CAMERA_SET_TEST || schema == SYSTEM_CAMERA_SET_OK) {
        // Nothing needs keeping here: the app sends the kept choice again whenever it matters.
        mCamera.Configure(text);
    } else if (schema == SYSTEM_CAMERA_RESET) {
        mCamera.Reset();
    } else if (schema == SYSTEM_CAMERA_TAKE_PICTURE) {
        TakePicture(text);
    } else if (schema == UNITY_PREVIEW_SHOW) {
        ShowPreview(text);
    } else if (schema == UNITY_PREVIEW_HIDE) {
        mPreviewPlace.reset();
        mPreview.reset();
        // The future comes from std::async, so emptying it waits for an exposure that is still
        // under way.
        mNextPreview = {};
    } else if (schema == SYSTEM_SCREEN_ROTATE_OPEN) {
        display.Follow();
    } else if (schema == SYSTEM_SCREEN_ROTATE_CLOSE) {
        display.Lock();
    } else if (schema == SYSTEM_SCREEN_ROTATE_SET) {
        display.LockAt(NumbersOf<1>(text)[0]);
    } else {
        Fail("No such schema is known");
    }
}

void DeskHost::SetCamera(CameraState state)
{
    mCameraState = state;
    // Two independent reasons pause the eyes: the app has disabled recognition, or the camera is
    // not there. Ending one of them does not end the other.
    if (eyes.setPaused)
        eyes.setPaused(mIsFeedPaused || state != CameraState::There);
}

void DeskHost::OnLog(char level, std::string_view tag, std::string_view text)
{
    // Echoes are kept out of the trace alone; the log file below still receives them.
    if (std::ranges::none_of(kEchoes, [&](std::string_view echo) { return text.starts_with(echo); }))
        Trace("log", fmt::format("{} {}", level, text));
    // The trace shows the size of an uploaded log, which must not depend on where the run's folder lies.
    mLogFiles.Add(level, tag, WithoutMachineFolders(std::string(text)));
    level == 'e' ? WriteLogAndEvents() : WriteUnlessFlooded(); // after an error the frame may never end
}

void DeskHost::Send(const Message& message)
{
    SendRaw(message.ToString());
}

void DeskHost::SendRaw(std::string json)
{
    mOutbox.push_back(std::move(json));
}

void DeskHost::Deliver()
{
    if (mOutbox.empty())
        return;
    const Ref<Zelto::MessageManager> entry = Scene::First<Zelto::MessageManager>();
    // The outbox stays as it is until a scene has a message manager, so early messages are delayed
    // and not lost.
    if (!entry)
        return;
    // The outbox is emptied before the loop, because the app may send messages while it receives
    // one. Their answers go into the fresh outbox and wait for the next delivery, and the list
    // being walked does not change.
    for (const std::string& json : std::exchange(mOutbox, {})) {
        std::string line = json;
        try {
            line = Readable(FromJson<Message>(json));
        } catch (const Failure&) { // rubbish shows as it is
        }
        Trace("from-host", line);
        entry->OnMessage(json.c_str());
    }
}

void DeskHost::SetValue(const Message& value)
{
    // There is one value for each schema: a new one replaces the old in its place, so the order of
    // sending stays the same.
    if (const auto old = std::ranges::find(mValues, value.schema, &Message::schema); old != mValues.end())
        *old = value;
    else
        mValues.push_back(value);
    if (mAppHasLoaded)
        Send(value);
}

/// Nothing reaches the disk before the parent has agreed.
void DeskHost::WriteUnlessFlooded()
{
    // The count goes on past the limit, and that surplus tells EndFrame that something is still
    // unwritten.
    if (++mWritesInFrame <= kMostWritesAFrame)
        WriteLogAndEvents();
}

void DeskHost::WriteLogAndEvents()
{
    try {
        mLogFiles.Flush();
        // Until events may be recorded they stay in memory, while the log is flushed regardless.
        if (mMayRecordEvents && !mUnrecordedEvents.empty())
            AppendToFile(mFolder + "/events.txt", std::exchange(mUnrecordedEvents, {}));
        mLogFilesFail = false;
    } catch (const Failure& failure) {
        // Of several failures in a row the first alone is reported; a successful write arms the
        // report again. It goes to stderr because a log line would lead back into this method.
        if (!std::exchange(mLogFilesFail, true))
            fmt::print(stderr, "The log is not being kept: {}\n", failure.what());
    }
}

void DeskHost::EndFrame()
{
    // The count starts again at 0 for the next frame. With 20 ordinary log lines in a frame, 8 are
    // written at once and the other 12 together here.
    if (std::exchange(mWritesInFrame, 0) > kMostWritesAFrame)
        WriteLogAndEvents();
}

DeskHost::Exposure DeskHost::Photograph(Camera::Mode mode) const
{
    // The camera is copied and the exposure obtained now, on the calling thread. The returned
    // function needs nothing of the host, so it can run on another thread, and later corrections
    // do not change it.
    return [camera = mCamera, develop = eyes.photograph(), mode] { return camera.Correct(develop(), mode); };
}

void DeskHost::TakePicture(std::string_view mode)
{
    if (mode != "0" && mode != "1")
        Fail("\"{}\" is no camera mode", mode);
    // A camera that cannot be used is a regular answer to the app, while a wrong mode above
    // refuses the message.
    if (permission == Permission::Refused || IsCameraAway() || !eyes.photograph)
        return Send(Message(SYSTEM_CAMERA_ERROR_INIT, "The camera cannot be opened"));
    const Exposure develop = Photograph(mode == "0" ? Camera::Preview : Camera::Picture);
    // Shared by the worker, which fills it, and by deliver, which reads it afterwards; it lives as
    // long as either needs it.
    const auto png = std::make_shared<std::string>();
    // Holds the host by a bare pointer, so the host must still exist when the worker has finished.
    const auto deliver = [this, png] {
        // No picture data means no file and no message.
        if (png->empty())
            return;
        const std::string path = CacheFolder() + "/camera/picture.png";
        WriteFile(path, *png);
        Send(Message(SYSTEM_CAMERA_DATA_PATH, path));
    };
    RunOnWorker([develop, png] { *png = EncodePng(develop()); }, Unowned(deliver));
}

/// The four numbers are the window's margins in fractions of the screen: left, top, right, bottom.
void DeskHost::ShowPreview(std::string_view margins)
{
    const auto [left, top, right, bottom] = NumbersOf<4>(margins);
    // Margins that meet or cross, such as 0.5 left and 0.5 right, would leave a window without
    // width.
    if (std::min({left, top, right, bottom}) < 0 || left + right >= 1 || top + bottom >= 1)
        Fail("These margins leave no room");
    if (permission == Permission::Refused || IsCameraAway() || !eyes.photograph)
        return Send(Message(SYSTEM_CAMERA_ERROR_INIT, "The camera cannot be opened"));
    // Told when the preview opens; moving an open one sends nothing.
    if (!mPreviewPlace)
        Send(Message(SYSTEM_CAMERA_FPS, std::to_string(kPreviewFramesPerSecond)));
    // Margins become corners, with y counted from the bottom. Left 0.1, top 0.2, right 0.3 and
    // bottom 0.4 give (0.1, 0.4) and (0.7, 0.8).
    mPreviewPlace = {{float(left), float(bottom)}, {float(1 - right), float(1 - top)}};
}

void DeskHost::RefreshPreview(bool mayWait)
{
    // Due if there is no picture yet, or a tenth of a second after the last exposure began.
    const bool isDue = !mPreview || Clock::RealTime() >= mPreviewTime + 1.0 / kPreviewFramesPerSecond;
    // Without waiting, a new exposure begins only when none is pending, so a slow camera lowers
    // the rate and does not pile up work.
    if (mayWait || (isDue && !mNextPreview.valid())) {
        mNextPreview = std::async(std::launch::async, Photograph(Camera::Preview));
        mPreviewTime = Clock::RealTime();
    }
    // With mayWait, get() blocks until the picture is there. Otherwise it is called once the
    // future is ready, and the old picture stays until then. Afterwards the future is invalid,
    // which lets the next exposure begin.
    if (mayWait ||
        (mNextPreview.valid() && mNextPreview.wait_for(std::chrono::seconds(0)) == std::future_status::ready))
        mPreview = std::make_shared<Texture>(mNextPreview.get());
}

void DeskHost::DrawScreen(Painter& painter, const Rect& screen)
{
    DrawScene(painter, screen);
    // A running picture must not stall for the camera; a single shot must show it.
    const bool isRunning = std::exchange(mLastDrawnFrame, Clock::FrameNumber()) == Clock::FrameNumber() - 1;
    if (mPreviewPlace)
        RefreshPreview(!isRunning);
    // A picture is made only while there is a place for it, and hiding clears both, so the place
    // can be read below.
    if (!mPreview)
        return;
    const Rect room{screen.min + screen.Size() * mPreviewPlace->min, screen.min + screen.Size() * mPreviewPlace->max};
    const Vec2 size = mPreview->Size();
    // The smaller ratio makes the whole picture fit without distortion: 400 by 300 in a room of
    // 200 by 300 is scaled by 0.5, and half its size is 100 by 75.
    const Vec2 half = size * std::min(room.Size().x / size.x, room.Size().y / size.y) / 2;
    // The picture stands in the middle of the screen if it stays within the room there, otherwise
    // in the middle of the room. This concerns the width alone; the height follows the room.
    const bool fitsInMiddle = room.min.x <= screen.Center().x - half.x && screen.Center().x + half.x <= room.max.x;
    const Vec2 centre{(fitsInMiddle ? screen : room).Center().x, room.Center().y};
    painter.Quad(mPreview.get(), {}, {centre - half, centre + half});
}

} // namespace desk
