#pragma once

#include <string>

namespace Zelto {

namespace AppConfig {

/// The screen that the layouts were made for, in canvas units.
constexpr int UI_WIDTH = 1500;
constexpr int UI_HEIGHT = 2668;

// Functions, because their hosts are settings of the build.
std::string URL_OFFICIAL_WEB();
std::string URL_TERMS();
std::string URL_PRIVACY();

} // namespace AppConfig

/// Where this copy of the app was handed out: the values of HostValues::CHANNEL.
namespace AppChannels {

inline constexpr char CHANNLE_DEV[] = "000";
inline constexpr char CHANNEL_YINGYONGBAO[] = "001";
inline constexpr char CHANNEL_M360[] = "002";
inline constexpr char CHANNEL_BAIDU[] = "003";
inline constexpr char CHANNEL_XIAOMI[] = "004";
inline constexpr char CHANNEL_HUAWEI[] = "005";
inline constexpr char CHANNEL_OPPO[] = "006";
inline constexpr char CHANNEL_VIVO[] = "007";
inline constexpr char CHANNEL_OFFICIAL[] = "008";
inline constexpr char CHANNEL_PARTNER_1[] = "009";
inline constexpr char CHANNEL_PARTNER_2[] = "010";
inline constexpr char CHANNEL_PARTNER_3[] = "011";
inline constexpr char CHANNEL_APP_STORE[] = "200";

/// The set-up guide closes at once, as if done.
bool SkipDeviceInstallation();
/// The mirror counts as installed, whatever the camera reports.
bool IsDeviceInstallationDefaultOK();

} // namespace AppChannels
} // namespace Zelto
