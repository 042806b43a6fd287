#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/gfx/bitmap.h"

namespace desk {

/// The command line; kUsage explains it.
struct Options
{
    struct Film
    {
        std::filesystem::path file;
        double every = 2;
        std::string from = "0", to; ///< Seconds, or a line of the trace.
    };

    bool help = false;
    bool listVerbs = false;
    bool headless = false;
    bool debug = false;
    bool trace = false;
    std::filesystem::path play;
    std::optional<int> seed;
    std::filesystem::path shot;
    std::optional<double> at;
    Film film;
    std::string scene;
    engine::PixelSize screen{1600, 2560};
    std::filesystem::path data;

    bool IsStepped() const { return !play.empty() || !shot.empty(); }
};

extern const char kUsage[];

/// Fails in plain words.
Options ParseOptions(const std::vector<std::string>& arguments);

/// "1080x2400"
engine::PixelSize ParseScreenSize(std::string_view text);

} // namespace desk
