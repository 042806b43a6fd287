/*
 * Gives the engine's Base64 functions a second name by reference, without code of its own.
 */
#pragma once

#include "engine/codec/base64.h"

namespace Varnoki::Utils::Base64 {

inline constexpr auto& Encode = engine::EncodeBase64;
inline constexpr auto& Decode = engine::DecodeBase64;

} // namespace Varnoki::Utils::Base64

namespace Zelto {
namespace Base64 = Varnoki::Utils::Base64;
}
