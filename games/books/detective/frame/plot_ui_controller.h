#pragma once

#include "foundation/behaviour/behaviour.h"

namespace Zelto::TOLV {

/// One moving picture of the thief, caught or running off, with a line and a button (TOLV/StoryPicture). No shipped
/// scene has it.
class PlotUIController final : public Behaviour
{
public:
    enum class AnimType
    {
        Imprison,
        Runaway
    };

    void ShowPlotEndAnim(Action doneCallback) { Show(AnimType::Imprison, std::move(doneCallback)); }
    void ShowPlotPushAnim(Action doneCallback) { Show(AnimType::Runaway, std::move(doneCallback)); }

private:
    void OnCreated() override;
    void Show(AnimType type, Action doneCallback);
    void SetPlaying(bool isPlaying) const;

    Action mNextButClickCallback;
    AnimType mCurrentAnim = AnimType::Imprison;
};

} // namespace Zelto::TOLV
