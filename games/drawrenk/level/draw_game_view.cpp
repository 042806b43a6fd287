/*
 * Runs what the cartoon stories have in common, from loading to the photo. OnCreated finds the
 * fixed parts of the stage and waits for CMD_LOADED_SKELETON. Load then lets the story fetch its
 * templates and set its stage before the cover goes, and Init starts the plot. During the story,
 * TakeDrawing records each drawing and ChangeSkin puts it on the figures in `skele`. At the end
 * ResultView takes the scenery and the posing figures out of this view, so they must still exist
 * then.
 */
#include "games/drawrenk/level/draw_game_view.h"

#include "engine/device/screen.h"
#include "games/drawrenk/data/question_manager.h"
#include "games/frame/drawing/base_draw_game_ctrl.h"
#include "games/frame/drawing/cast.h"
#include "games/frame/drawing/drawn_shape.h"
#include "games/frame/drawing/grown_face.h"
#include "games/kit/skeletons/skeleton_bundle_loader.h"

namespace Zelto::DrawRENK {
namespace {

constexpr char kTransitionSound[] = "draw2_effect_blacktrans01";
constexpr float kBeforeSecondTransitionSound = 0.9f;
constexpr int kFlatTrack = 1;                    ///< No figure of this pack has the track's "drawn-face1".
constexpr char kOnlyInStory[] = "only-in-story"; ///< What the paintings would half cover.

} // namespace

// Setting the stage.

void DrawGameView::OnCreated()
{
    if (mStory.music)
        Music(mStory.music);

    bgTrans = Get("BG");
    starSkele = Get<Puppet>("BG/starEffect");
    transAni = Get<StatePlayer>("BG/TransCamera");
    // They come from the level's template, and belong above what a scene adds.
    starSkele->object().MakeLast();
    // Moved after the stars, so that the transition covers them as well.
    transAni->object().MakeLast();

    // Subscribed before the base class sets itself up, so that an event raised from there would
    // find its listener.
    Draw::EventManager::AddListener(CMD_LOADED_SKELETON, {this, [this](const EventArgument&) { Start(Load()); }});
    // Empties the lists of all levels. ResultView picks its layouts by the number of entries, so
    // drawings left from an earlier visit would appear in the photo.
    RENKDataManager::GetInstance().mUserPaintings.clear();
    BaseDrawGameView::OnCreated();
}

Routine DrawGameView::Load()
{
    // LoadSkeleFinish may use what was loaded here, so the whole routine has to end first. The
    // page that covers the stage is hidden only when the stage is set.
    co_await OnLoadSkeleton();
    Guarded([this] { LoadSkeleFinish(); });
    Hide(transferPage);
    LoadImgFinish();
}

void DrawGameView::Init()
{
    Log::I("剧情");
    OnPlayStartPlot();
}

// Returns at once with a promise that putUp fulfils when the template arrives. It is fulfilled
// after a failure too, with an empty object, so a story that awaits it does not hang.
Pending<Ref<Object>> DrawGameView::LoadScenery(const std::string& name, const std::string& called, int place)
{
    const Pending<Ref<Object>> placed;
    const auto putUp = [=, this](Ref<Template> loaded) {
        // A bundle that is known to have failed is not reported again here; the error is for a
        // template that is missing for another reason.
        if (!loaded && !SkeletonBundleLoader::HasFailed(name))
            Log::E("The level's bundles have no scenery {}", name);
        const Ref<Object> scenery = loaded ? loaded->Copy(bgTrans) : Object::Make(called, bgTrans);
        // The copy gets the name the story asks for, so that paths do not depend on the template's
        // name.
        scenery->name = called;
        scenery->SetPlace(place);
        // Remembered for MoveSceneryTo, which carries every piece into the photo.
        mScenery.push_back(scenery);
        Draw::PrepareSceneryForCloseUps(*scenery);
        placed.Set(scenery);
    };
    SkeletonBundleLoader::LoadAsset(SkeletonBundleLoader::Find(name, true), name, {this, putUp});
    return placed;
}

Pending<Ref<Puppet>> DrawGameView::LoadFigure(const std::string& name, Ref<Object> parent, bool comesClose)
{
    const Pending<Ref<Puppet>> placed;
    Draw::Cast(name, parent, placed.Setter(), comesClose);
    return placed;
}

// Looks the path up below the parent. When nothing is there, the new child has the whole path as
// its name and no components; ComponentAt then adds the one it needs.
Ref<Object> DrawGameView::Layer(Prop parent, Name path)
{
    if (const Ref<Object> found = parent->Find(path))
        return found;
    Log::W("{} has no part {}", parent->name, path);
    return Object::Make(std::string(path), parent);
}

// The picture.

void DrawGameView::CloseUpOf(const Shot& shot, float seconds)
{
    // The shot and the canvas size it was framed for are kept together, so that OnFrame can notice
    // a change. CloseUp and WholeStage clear the shot, which ends this watch.
    mShot = shot;
    mShotCanvas = CanvasSize();
    Framing(bgTrans, shot, Over(seconds));
}

void DrawGameView::OnFrame()
{
    BaseDrawGameView::OnFrame();
    if (mShot && mShotCanvas != CanvasSize()) {
        // A framing that is still under way aims at the old canvas and would pull against the new
        // one. The shot is then taken again with 0 seconds, without a visible move.
        KillTweens(bgTrans);
        CloseUpOf(*mShot);
    }
}

// From page to page.

void DrawGameView::TakeDrawing(const std::string& drawing)
{
    BaseDrawGameView::TakeDrawing(drawing);
    Log::I("RENK----DrawGameView img1:{}", userImg);
    // Added in the order of drawing. ResultView relies on it: entry 0 goes to "img0" and is
    // matched with the pose "photo1".
    RENKDataManager::GetInstance().UserPaintings().push_back(userImg);
}

void DrawGameView::ChangeSkin(const std::string& image, int skin)
{
    // A page or skin without an entry in `skele` gives an empty figure. Dress is still called for
    // it, but the face and the pose need a real one.
    const Ref<Puppet> figure = EntryOrEmpty(EntryOrEmpty(skele, PageOfStory()), skin);
    Dress(figure, image, skin);
    if (!figure)
        return;
    // PageOfStory counts from 0, the animations from 1: the first page uses "flat1".
    const int page = PageOfStory() + 1;
    Draw::GrowFace(figure, page, Worn(image, skin));
    // The pose is held at the share that the drawing lacks in height. A height of 0.75 holds it at
    // 0.25, and a full height of 1 holds it at 0. It has a track of its own, so that the figure's
    // other animations can go on beside it.
    if (const std::string flat = fmt::format("flat{}", page); figure->Has(flat))
        figure->Hold(flat, 1 - Draw::HeightInMiddle(Draw::PictureAsIfAlone({userImg})), kFlatTrack);
}

void DrawGameView::NextPage(Action done)
{
    // When there is no further page, no dialog is shown and `done` is dropped without being run.
    if (GoToNextPage())
        ctrl->ShowGamePageVerifyDialog(std::move(done));
}

void DrawGameView::ShowResult(Vec3 point)
{
    BackToFirstPage();
    Send(CMD_RESULT_SHOW, point);
}

void DrawGameView::SetChapterAndLevelLockData()
{
    RENKDataManager::GetInstance().SavedLevel().complished = true;
}

void DrawGameView::MoveSceneryTo(const Ref<Object>& photo) const
{
    // Each piece keeps its local position and scale, and so takes on those of the photo. Parts
    // tagged "only-in-story" are hidden for good, since the scenery does not come back.
    for (const Ref<Object>& scenery : mScenery) {
        for (const Ref<Graphic>& part : scenery->AllInTree<Graphic>())
            if (part->object().tag == kOnlyInStory)
                Hide(part);
        scenery->SetParent(photo, Keep::Local);
    }
}

Ref<Puppet> DrawGameView::PoseForPhoto(int page) const
{
    const std::string pose = fmt::format("photo{}", page + 1);
    // Hidden figures count too, as the story may have sent the figure away by its end. The first
    // one with the pose starts looping it at once; the caller has to place and show it.
    for (const Ref<Puppet>& figure : object().AllInTree<Puppet>(Hidden::Include)) {
        if (figure->Has(pose)) {
            figure->Loop(pose);
            return figure;
        }
    }
    return {};
}

// Effects.

void DrawGameView::TimeDelay(float time, Action callback)
{
    // The values from 2 to 0 are ignored; only the duration and the completion matter.
    TweenValue(2, 0, time, Unowned([](float) {})).OnComplete(std::move(callback));
}

void DrawGameView::Star() const
{
    Show(starSkele);
    Plays(starSkele, "card");
    KitEffect("effect_gatheractive01_1");
}

// `seconds` sets when the transition is hidden, not how fast "trans" plays. A value shorter than
// the animation cuts it off.
void DrawGameView::TransCamera(float seconds)
{
    MinorEffect(kTransitionSound);
    WaitMoment(kBeforeSecondTransitionSound, [] { MinorEffect(kTransitionSound); });
    Show(transAni);
    transAni->PlayFromStart("trans");
    WaitMoment(seconds, [this] { Hide(transAni); });
}

} // namespace Zelto::DrawRENK
