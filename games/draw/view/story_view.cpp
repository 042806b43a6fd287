/*
 * Holds the steps that stories have in common, from the opening to the backgrounds, and small
 * moves for staging. Init poses the cast for the question and starts PlayStartPlot; the finished
 * photo starts TakePhotoComplete. The last background reports to LoadImgFinish, one of the two
 * reports that CMD_INITIAL_FINISH waits for.
 */
#include "games/draw/view/story_view.h"

#include "engine/device/screen.h"
#include "engine/gfx/close_ups.h"
#include "engine/time/clock.h"
#include "games/draw/level/draw_game_ctrl.h"
#include "games/frame/drawing/cast.h"
#include "games/frame/packs/list_entry.h"

namespace Zelto::Draw {
namespace {

constexpr int kQuestionTrack = 1;

} // namespace

void StoryView::OnCreated()
{
    // This early, because a level without bundles reports them inside its started step.
    EventManager::AddListener(CMD_LOADED_SKELETON, {this, &StoryView::OnLoadSkeleton});
    DrawGameView::OnCreated();
}

void StoryView::ChooseQuestion()
{
    DrawGameView::ChooseQuestion();
    // Comes after the base's choice, since the pose's name is built from gameQuestion.
    PoseForQuestion();
}

void StoryView::PoseForQuestion() const
{
    PoseCast(object(), "question" + Variant(), kQuestionTrack);
}

void StoryView::OnPlayStartPlot()
{
    Log::I("开头剧情");
    PoseForQuestion();
    Start(PlayStartPlot());
}

void StoryView::OnTakePhotoComplete(const EventArgument&)
{
    Start(TakePhotoComplete());
}

void StoryView::ChangeSkin(const std::string& image, int skin)
{
    Dress(EntryOrEmpty(skele, skin), image, skin);
}

void StoryView::Drift(Prop prop, float speed)
{
    // Scaled by the frame's time, so the speed is the same at any frame rate.
    prop->SetLocalPosition(prop->LocalPosition() + Vec3{speed * Clock::FrameTime() * kCanvasUnitsPerWorldUnit, 0, 0});
}

void StoryView::CloseUp(Vec2 place, float most, float width, Over time) const
{
    // With `most` at 2 the shot asks for half of the stage's height.
    Framing(object(), {place.x, place.y, width, object().Size().y / most}, time);
}

void StoryView::PutAtX(Prop prop, float x)
{
    prop->SetLocalPosition({x, prop->LocalPosition().y, prop->LocalPosition().z});
}

void StoryView::PutAtY(Prop prop, float y)
{
    prop->SetLocalPosition({prop->LocalPosition().x, y, prop->LocalPosition().z});
}

void StoryView::PutAt(Prop prop, float x, float y, float scale)
{
    // Sets z to 0, whereas PutAtX and PutAtY keep it.
    prop->SetLocalPosition({x, y, 0});
    prop->SetScale({scale, scale, 1});
}

Ref<Puppet> StoryView::MascotFigure() const
{
    return Get("BG/IP")->FindInTree<Puppet>(Hidden::Include);
}

void StoryView::LoadBackgrounds(std::vector<Ref<Image>> pictures)
{
    PrepareSceneryForCloseUps(object());
    LoadBackground(0, std::move(pictures));
}

void StoryView::LoadBackground(size_t index, std::vector<Ref<Image>> pictures)
{
    // Also ends an empty list at once, so a story without pictures still reports.
    if (index == pictures.size())
        return LoadImgFinish();

    // The list is captured by value, because the callback may run after this call has returned.
    const auto putUp = [this, index, pictures](SpritePtr loaded) {
        if (loaded)
            PrepareForCloseUps(*loaded->texture);
        // A picture that failed to load leaves a null sprite, and the chain goes on; stopping here
        // would hold back LoadImgFinish.
        pictures[index]->sprite = loaded;
        Hide(transferPage);
        LoadBackground(index + 1, pictures);
    };
    ctrl->LoadImageFromBook(EntryOrEmpty(mPayload->backgroundImage, index), Callback<SpritePtr>(this, putUp), false);
}

} // namespace Zelto::Draw
