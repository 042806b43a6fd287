#pragma once

#include "engine/gfx/sprite.h"
#include "engine/ui/camera.h"
#include "foundation/utils/geometry.h"
#include "shell/kit/inertia_dialog.h"

namespace Zelto::PictureBook {

/// A looping film of a hand that finds the thing in the book (Books/Find/Tutorial). Its timeline calls the four steps.
class GameFindTutorialAnimator final : public Behaviour
{
public:
    Ref<Camera> _RenderCamera;
    FIELDS(_RenderCamera)

    /// Puts the real page and question into the film.
    void SetQuestion(SpritePtr page, SpritePtr thing, Point2f place) const;

    void PlayAudio1();
    void PlayAudio2() { PlayDubAudioFromResource("Au_Tutorial_Find_2"); }
    void PlayAudio3();
    void Point();
    void Stop() const;
    void Restart() const;

private:
    void OnCreated() override;
    bool Perform(std::string_view operation) override;

    float mFov = 0;
    Vec2 mPosition;
};

/// A hand that reminds of how to point (Books/Find/Gesture). It plays whenever it is shown, and then goes.
class GameFindTutorialSimpleAnimator final : public InertiaDialog
{
public:
    void SetDoneCallback(Action callback) { doneCallback = std::move(callback); }
    void Stop();

private:
    void OnShown() override { Start(Remind()); }
    void OnHidden() override { Stop(); }
    Routine Remind();
    Pending<bool> Say(const std::string& clip);

    Action doneCallback;
    bool mIsSpeaking = false;
};

} // namespace Zelto::PictureBook
