#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace content {

/// Colours that a child would paint with one crayon, as 0xRRGGBB.
struct Family
{
    std::string_view name;
    uint32_t light, base, shade;
};

constexpr Family kFamilies[] = {
    {"honey", 0xFFE08A, 0xFFC23D, 0xF09A23},  {"coral", 0xFFA98F, 0xFF7D62, 0xDB5547},
    {"teal", 0x7FE0D0, 0x2FB6AC, 0x1B8089},   {"violet", 0xD9D2F7, 0x8F82D8, 0x6A5BBB},
    {"ginger", 0xF5A850, 0xD27C34, 0xA9562A}, {"leaf", 0xB9E58A, 0x7CCB5E, 0x46A05A},
    {"ice", 0xF0FBFF, 0xBDE9F7, 0x82C5E8},    {"dusk", 0xC587A8, 0x96639F, 0x6A4A93},
    {"cream", 0xFFF7E8, 0xFFD9AE, 0xF3DFC1},  {"cocoa", 0x9C6748, 0x87543F, 0x33223F},
};

/// The family with the nearest colour.
const Family& FamilyOf(uint32_t colour);

/// These shapes with one family's colours replaced by another's.
std::string Swapped(std::string shapes, const Family& from, const Family& to);

/// These shapes as if their colours had been stolen. Eyes and mouths stay dark.
std::string Bleached(std::string shapes);

} // namespace content
