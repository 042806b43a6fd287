#pragma once

#include <string>
#include <vector>

#include "tools/content/frame/job.h"
#include "tools/content/sound/synthesiser.h"
#include "tools/content/speech/sentence.h"

namespace content {

struct Point
{
    double x = 0, y = 0;

    bool operator==(const Point&) const = default;
};

/// Something that happens to one layer, that is, to an element at the top of the picture.
struct Cue
{
    enum Verb
    {
        Draw,
        Show,
        Hide,
        Move
    };

    Verb verb;
    std::string layer;
    double start = 0, seconds = 0;
    Point by; ///< For Move.

    /// 0 before it starts, 1 after it has ended.
    double ProgressAt(double time) const;
};

struct Storyboard
{
    std::string picture; ///< An SVG that stands alone.
    std::string hand;    ///< Another, with the pen's tip at 0,0. Empty for none.
    double seconds = 0;
    std::vector<Cue> cues; ///< In the order of their starts.
    std::vector<std::pair<double, Sentence>> sentences;
    std::vector<std::pair<double, Score>> effects;
};

Storyboard ReadStoryboard(Job& job);

} // namespace content
