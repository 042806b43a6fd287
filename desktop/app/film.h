#pragma once

#include <map>

#include "desktop/app/flash_finder.h"
#include "desktop/app/options.h"
#include "desktop/app/program.h"
#include "engine/time/frame.h"
#include "engine/ui/dissolve.h"

namespace desk {

/// While it lives, takes small pictures of the screen and pastes them on sheets, each with its time and the sentence
/// being spoken.
class Film
{
public:
    /// Sheets are numbered on from those of the processes before a restart.
    Film(Options::Film plan, int sheetsBefore);
    /// Also after a failure, when the last pictures matter most.
    ~Film();

    /// Of the trace, at whose lines it may start and stop.
    void TakeLine(const std::string& line);
    /// Saves the sheet that is begun, and gives the number of all so far.
    int SaveSheet();

private:
    struct Still
    {
        engine::Bitmap picture;
        std::string caption;
    };

    void OnFrame();
    engine::Bitmap Picture(int wantedLongSide);
    std::string SentenceBeingSpoken() const;

    const Options::Film mPlan;
    /// By the clip's path without its ending, and by every end of that path.
    std::map<std::string, std::string, std::less<>> mSentences;
    std::vector<Still> mStills;
    int mSheets;
    std::optional<double> mStart, mEnd;
    double mNextStill = 0;
    FlashFinder mFlashes;
    engine::Dissolve mDissolve{Program::Get().GetPainter(), {0, 0, 0}}; ///< As in the window.
    const engine::FrameWork mWork{engine::Phase::Sweep, [this] { OnFrame(); }};
};

} // namespace desk
