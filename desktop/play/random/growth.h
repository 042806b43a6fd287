#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/time/frame.h"

namespace desk {

/// While it lives, weighs the program at like places: each time a scene has just come up.
class GrowthWatch
{
public:
    /// Drawing fills caches of the graphics driver, among which only a larger leak shows.
    explicit GrowthWatch(bool isDrawing) : mIsDrawing(isDrawing) {}

    struct Verdict
    {
        bool canTell = false; ///< A scene has come up often enough.
        std::string growth;   ///< What has kept growing from visit to visit of one scene, if anything.
    };

    Verdict Judge() const;
    /// The first and the last weighing of each scene, on standard error: unlike the trace, they differ between runs.
    void Report() const;

private:
    struct Weighings
    {
        std::vector<double> heapKb, objects;
    };

    void Weigh();

    const bool mIsDrawing;
    std::map<std::string, Weighings> mOfScene;
    int mLoadCount = 0;
    const engine::FrameWork mWeighing{engine::Phase::Sweep, [this] { Weigh(); }};
};

} // namespace desk
