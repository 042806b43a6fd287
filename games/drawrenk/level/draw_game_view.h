#pragma once

#include "engine/animation/state_player.h"
#include "engine/ui/image.h"
#include "games/drawrenk/data/stories.h"
#include "games/drawrenk/level/cartoon_words.h"
#include "games/frame/drawing/base_draw_game_view.h"

namespace Zelto::DrawRENK {

using Draw::GameType;

/// What the sixteen stories share: loading scenery and cast, who wears which drawing, the turn of the page and the end.
/// A story derives from ChainedView or TimedView; docs/games/drawrenk.md tells the rest.
class DrawGameView : public Draw::BaseDrawGameView, protected CartoonWords
{
public:
    void Init() final;
    void TakeDrawing(const std::string& drawing) override;
    /// Dresses the current page's `skele[skin]`, and holds its pose "flat1", after the page's number, as far as the
    /// drawing is less high than its picture: who stands on it comes down.
    void ChangeSkin(const std::string& image, int skin) override;
    /// The story is over, and its scenery goes into the photo.
    void MoveSceneryTo(const Ref<Object>& photo) const;
    /// Who stands in the photo for the drawing of this page (from 0), since it has come to life in him: the figure that
    /// has an animation "photo1", after the page's number. Mostly nobody.
    Ref<Puppet> PoseForPhoto(int page) const;

protected:
    using BaseDrawGameView::BaseDrawGameView;

    /// The page's bundles are in: loads the templates one after the other, with LoadScenery and LoadFigure.
    virtual Routine OnLoadSkeleton() = 0;
    /// Sets the stage, and fills `skele`. The covers lift afterwards.
    virtual void LoadSkeleFinish() = 0;
    /// The child has opened the book, and the stage is set.
    virtual void OnPlayStartPlot() = 0;

    void OnCreated() override;
    void OnFrame() override;

    // For what a pack brings: what is missing there is logged, and something empty takes its place, so that stories
    // need no checks. What the scene itself holds comes from Get.

    /// Copies the template, from the bundle of its name, under `bgTrans`.
    Pending<Ref<Object>> LoadScenery(const std::string& name, const std::string& called = "bg", int place = 0);
    /// See Draw::Cast. Most figures are never seen so large that it would pay to load them in full.
    Pending<Ref<Puppet>> LoadFigure(const std::string& name, Ref<Object> parent, bool comesClose = false);
    static Ref<Object> Layer(Prop parent, Name path);
    static Ref<Puppet> Figure(Prop parent, Name path) { return ComponentAt<Puppet>(parent, path); }
    static Ref<Image> Sheet(Prop parent, Name path) { return ComponentAt<Image>(parent, path); }

    /// Goes on to the book's next page, has the child open it, and then runs `done`.
    void NextPage(Action done);
    /// The circle closes on the point.
    void ShowResult(Vec3 point);
    void RequestTeaching() const { Send(CMD_VEDIO_SHOW, gameQuestion); }

    // The story words that know this pack's folders. Each hides the first pack's word of its name.

    /// Cuts the voice that is speaking. `then` runs when this one ends or is cut.
    Speaking Voice(Name name, Action then = {}) const { return VoiceOf(mStory.voiceFolder, name, std::move(then)); }
    using CartoonWords::Effect, CartoonWords::MinorEffect;

    void CloseUp(float x, float y, float scale) { mShot = {}, Framing(bgTrans, x, y, x, y, scale); }
    void WholeStage() { mShot = {}, RestFraming(bgTrans); }
    /// Frames the stage anew when the tablet is turned.
    void CloseUpOf(const Shot& shot, float seconds = 0);
    /// A burst of stars, with its sound.
    void Star() const;
    /// The screen goes dark and light again. It is darkest after 0.75 s.
    void TransCamera(float seconds);

    /// For each page, who wears its drawing, in the order of the page's skin targets.
    std::vector<std::vector<Ref<Puppet>>> skele;
    Ref<Object> bgTrans;
    Ref<Puppet> starSkele;

private:
    template <class T>
    static Ref<T> ComponentAt(Prop parent, Name path)
    {
        const Ref<Object> holder = Layer(parent, path);
        const Ref<T> found = holder->Find<T>();
        return found ? found : holder->Add<T>();
    }

    Routine Load();

    std::optional<Shot> mShot;
    Vec2 mShotCanvas;
    std::vector<Ref<Object>> mScenery;
    Ref<StatePlayer> transAni;

public:
    // Nothing calls what follows.
    /// Marks the level as finished in the save.
    static void SetChapterAndLevelLockData();
    /// A wait that is a tween: unlike WaitMoment, it ends unfinished when all tweens are killed.
    static void TimeDelay(float time, Action callback);
};

} // namespace Zelto::DrawRENK
