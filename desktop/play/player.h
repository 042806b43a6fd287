#pragma once

#include <optional>
#include <vector>

#include "desktop/play/judge.h"
#include "desktop/play/script.h"
#include "engine/time/frame.h"

namespace desk {

/// Plays the steps of a playthrough on the running Program. Every failure begins with the file and line it belongs to.
class Player
{
public:
    struct Rules
    {
        bool failsOnErrors = true;
        std::optional<int> seed; ///< In place of the playthrough's own.
    };

    explicit Player(Rules rules);
    ~Player();
    static Player& Get();

    /// From the step `first` on, after the lasting steps before it. At a restart it gives the step to go on with.
    std::optional<size_t> Play(const std::vector<Step>& steps, size_t first);
    /// Judges what has come since the last expectation.
    void Finish(const std::vector<Step>& steps);

    /// For whoever follows the trace beside the judge.
    std::function<void(const std::string&)> onTraceLine;

    // For the verbs.

    /// A line that a verb has made up.
    void PlayStep(const Step& step);

    const Rules rules;
    Judge judge;
    /// When the last move ended or the last expected line came; expectations count their times from there.
    double mark = 0;
    double frameSeconds = engine::kSteppedFrameSeconds;
    bool wantsRestart = false;
    /// A verb that restarts the app and leaves a note here is played again in the new process, and finds it there.
    std::string unfinished;

private:
    void Blame(const Step& step, const std::function<void()>& work);

    static inline Player* sInstance = nullptr;
};

} // namespace desk
