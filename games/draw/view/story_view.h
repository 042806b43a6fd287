#pragma once

#include "engine/ui/image.h"
#include "games/draw/view/draw_game_view.h"

namespace Zelto::Draw {

/// The names of a clip that differs from question to question.
using ByQuestion = std::array<std::string_view, 3>;

/// What the sixteen stories share. A story finds its scene parts in OnCreated, loads its backgrounds in OnStarted, and
/// ends both with the step of this class; the rest are its two tables. FoodPancakeView is the model.
/// A figure with the animations "question1" and so on holds that of this play's question over all else that it plays.
class StoryView : public DrawGameView
{
public:
    void Init() override { OnPlayStartPlot(); }
    /// Dresses `skele[skin]`.
    void ChangeSkin(const std::string& image, int skin) override;

protected:
    using DrawGameView::DrawGameView;

    /// Ends by sending CMD_VEDIO_SHOW.
    virtual Routine PlayStartPlot() = 0;
    /// Ends by sending CMD_RESULT_SHOW, or by turning the page.
    virtual Routine TakePhotoComplete() = 0;
    /// The page's bundles are in: the place for Cast.
    virtual void OnLoadSkeleton(const EventArgument&) {}

    void OnCreated() override;
    void OnTakePhotoComplete(const EventArgument&) override;

    /// Tweens the local x by so much from where it is now.
    static Tween MovesX(Prop prop, float by, float seconds)
    {
        return TweenLocalX(prop, prop->LocalPosition().x + by, seconds);
    }
    /// The figure under "BG/IP", where most stories have their mascot. It is there by the time of Init.
    Ref<Puppet> MascotFigure() const;
    /// Puts the page's background n on the nth picture, one after the other. The first lifts the cover.
    void LoadBackgrounds(std::vector<Ref<Image>> pictures);

    /// For each frame: to the right, at this many world units a second.
    static void Drift(Prop prop, float speed);
    static void PutAtX(Prop prop, float x);
    /// Glides until the place is in the middle, or as near to it as the stage reaches up and down.
    /// `most` is the scale on a wide screen; a narrow one keeps so much of the stage's width.
    void CloseUp(Vec2 place, float most, float width, Over time) const;
    Vec3 Seen(Vec3 place) const { return SeenIn(object(), place); }
    /// By how much a shot of this width must shrink for a narrow screen to show all of it.
    float ShareFor(float width) const { return std::min(1.f, object().Size().x / width); }
    static void PutAtY(Prop prop, float y);
    static void PutAt(Prop prop, float x, float y, float scale = 1);

    void ChooseQuestion() override;
    /// Has the cast show this play's question, as after a figure's restart.
    void PoseForQuestion() const;
    /// The question's number as the names of clips have it: "1" for question 0.
    std::string Variant() const { return std::to_string(gameQuestion.questionId + 1); }
    /// The question's own of these clips; none if the page has more questions than the story knows.
    Name OfQuestion(const ByQuestion& clips) const
    {
        return gameQuestion.questionId < std::ssize(clips) ? At(clips, gameQuestion.questionId) : Name();
    }

    /// Who wears the drawing, in the order of the page's skin targets.
    std::vector<Ref<Puppet>> skele;

private:
    void OnPlayStartPlot();
    void LoadBackground(size_t index, std::vector<Ref<Image>> pictures);
};

} // namespace Zelto::Draw
