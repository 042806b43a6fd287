#pragma once

/// Preference keys that more than one part of the app uses.
namespace Zelto::PlayerPrefKeys {

constexpr const char* KEY_SERVICE_HOST = "service_host";
constexpr const char* KEY_SERVICE_HOST_INDEX = "service_host_index";
constexpr const char* KEY_SERVICE_QUIC_ENABLED = "service_quic_enabled";

} // namespace Zelto::PlayerPrefKeys
