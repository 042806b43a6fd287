#pragma once

/// The kinds of envelope that pass between the app and its host.
namespace Zelto::MessageSchemas {

// From the host.
inline constexpr char APP_VERSION[] = "app/version";
inline constexpr char APP_CHANNEL[] = "app/channel";
inline constexpr char APP_PHASE[] = "app/phase"; ///< Also sent back by the debug page.
inline constexpr char APP_BUILD_TIME[] = "app/build/time";
inline constexpr char DEVICE_ID[] = "device/id";
inline constexpr char DEVICE_MODEL[] = "device/model";
inline constexpr char DEVICE_NOTCH_HEIGHT[] = "device/notch/height";
inline constexpr char SYSTEM_NETWORK[] = "system/network";
inline constexpr char SYSTEM_VERSION[] = "system/version";
inline constexpr char SYSTEM_PLATFORM[] = "system/platform";
inline constexpr char UNITY_DEBUG[] = "unity/debug";
inline constexpr char SYSTEM_CAMERA_DATA_PATH[] = "system/camera/data/path"; ///< The file of the picture taken.
inline constexpr char SYSTEM_CAMERA_ERROR_INIT[] = "system/camera/error/init";
inline constexpr char SYSTEM_CAMERA_ERROR_DRAIN[] = "system/camera/error/drain";
inline constexpr char SYSTEM_CAMERA_FPS[] = "system/camera/fps";
inline constexpr char PERMISSION_GRANT_OK[] = "permission/grant/ok";
inline constexpr char PERMISSION_GRANT_NOT_OK[] = "permission/grant/not-ok";

// To the host.
inline constexpr char APP_EVENT[] = "app/event"; ///< An EventMessage.
inline constexpr char APP_EVENT_INIT[] = "app/event/init";
inline constexpr char UNITY_LOADED[] = "unity/loaded";
inline constexpr char UNITY_PREVIEW_SHOW[] = "unity/preview/show"; ///< Four fractions that place the window.
inline constexpr char UNITY_PREVIEW_HIDE[] = "unity/preview/hide";
inline constexpr char SYSTEM_CAMERA_SET_OK[] = "system/camera/set/ok";     ///< "rotation,flip,camera,portrait,mode".
inline constexpr char SYSTEM_CAMERA_SET_TEST[] = "system/camera/set/test"; ///< The same, to try without keeping.
inline constexpr char SYSTEM_CAMERA_RESET[] = "system/camera/reset";
inline constexpr char SYSTEM_CAMERA_TAKE_PICTURE[] = "system/camera/take-picture"; ///< The camera mode.
inline constexpr char SYSTEM_SCREEN_ROTATE_OPEN[] = "system/screen/rotate/open";
inline constexpr char SYSTEM_SCREEN_ROTATE_CLOSE[] = "system/screen/rotate/close";
inline constexpr char SYSTEM_SCREEN_ROTATE_SET[] = "system/screen/rotate/set"; ///< 0 to 3.
inline constexpr char AI_RECOGNIZE_ENABLE[] = "ai/recognize/enable";
inline constexpr char AI_RECOGNIZE_DISABLE[] = "ai/recognize/disable";
inline constexpr char AI_RECOGNIZE_MODE[] = "ai/recognize/mode"; ///< A ModeMessage.
inline constexpr char PERMISSION_GRANT_QUERY[] =
    "permission/grant/query"; ///< A request; the reply is "1" when granted.
inline constexpr char PERMISSION_GRANT_REQUEST[] = "permission/grant/request";

// Reserved by the protocol.
inline constexpr char APP_EXIT[] = "app/exit";
inline constexpr char WX_INSTALL[] = "wx/install";
inline constexpr char WX_MINI_PROGRAM[] = "wx/mini/program";
inline constexpr char WX_SHARE_PICTURE_TIMELINE[] = "wx/share/picture/timeline";
inline constexpr char WX_SHARE_PICTURE_SESSION[] = "wx/share/picture/session";
inline constexpr char SYSTEM_VOLUME_GET[] = "system/volume/get";
inline constexpr char SYSTEM_VOLUME_NOTIFY[] = "system/volume/notify";

} // namespace Zelto::MessageSchemas
