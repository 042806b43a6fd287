#pragma once

#include "engine/ui/camera.h"
#include "games/books/frame/drawing/drawing_panel.h"

namespace Zelto::TOLV {

/// A camera closes in on a sheet, and a hand joins three of its dots over and over (TOLV/Drawing/LineTutorial).
class GameLineTutorialController final : public Component, private StoryWords<PictureBook::kPanelSounds>
{
public:
    bool _PlayOnAwake = false; ///< It plays whenever it is shown.
    FIELDS(_PlayOnAwake)

    void Play();
    void Reset();
    void Stop();
    /// Runs once when all has been said. The hand draws on.
    void SetPlayEndCallback(Action callback) { mPlayEndCallback = std::move(callback); }

private:
    void OnCreated() override;
    void OnShown() override;
    Routine Explain();
    Tween Focus();
    Routine DrawLine();
    void RubOut() const;

    Ref<Camera> mRenderCamera;
    Ref<Object> mShape, mLine1, mLine2, mHandPen;
    Vec3 mCameraPosition;
    float mFOV = 0;
    Vec2 mHandPenPosition;
    Action mPlayEndCallback;
    Tween mSequence;
};

} // namespace Zelto::TOLV
