#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "desktop/play/words.h"

namespace desk {

/// What a line of a playthrough can say. A door declares its verbs at file level, in its own folder:
///
///     const Verb kCover{"camera cover", "[SECONDS]", "covers the lens", Verb::Move, [](Words& words) { … }};
///
/// The function reads its words (left-over ones are a fault) and fails with engine::Fail; the player adds file and
/// line. A verb that takes time calls PassFrames or PassSeconds.
struct Verb
{
    enum Kind
    {
        SetUp,   ///< Only before the app has started.
        Move,    ///< What somebody does. Starts the app; later expectations look and count from here.
        Setting, ///< A set-up before the app has started, a move afterwards.
        Lasting, ///< A setting that is made again after a restart, because it tells of the device.
        Look,    ///< Waits or checks. Starts the app, but expectations go on from where they were.
        Rule,    ///< What holds for the trace from here on, also after a restart.
    };

    /// The name may be several words; the longest that fits a line wins. "check X" also serves "wait until X".
    Verb(std::string_view name, std::string_view usage, std::string_view meaning, Kind kind,
         std::function<void(Words&)> run);

    /// In the order of their names.
    static const std::vector<const Verb*>& All();

    bool StartsApp() const { return kind == Move || kind == Look; }

    std::string_view name, usage, meaning;
    Kind kind;
    std::function<void(Words&)> run;
};

/// Lets the app run on.
void PassFrames(int count = 1);
void PassSeconds(double seconds);

} // namespace desk
