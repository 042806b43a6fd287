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
constexpr float kPageTallness = 783.f / 603;
constexpr Vec2 kSeamOverlap{6, 0}; // Else the soft edges of two panels let a line show through.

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

void StoryView::OnPhotoTaken(const DrawPayload& result)
{
    DrawGameView::OnPhotoTaken(result);
    const Rect2f& drawn = dynamic_cast<const PaintPayload&>(result).rect; // In shares of the page.
    if (drawn.Width() > 0)
        mTallness = drawn.Height() / drawn.Width() * kPageTallness;
}

void StoryView::OnTakePhotoComplete(const EventArgument&)
{
    Start(TakePhotoComplete());
}

void StoryView::ChangeSkin(const std::string& image, int skin)
{
    Dress(EntryOrEmpty(skele, skin), image, skin);
}

Ref<Image> StoryView::MakeMirror(const Ref<Image>& panel, Side side)
{
    const Object& original = panel->object();
    const Ref<Object> copy = Object::Make(original.name + "(Clone)", original.Parent());
    copy->SetAnchors(original.AnchorMin(), original.AnchorMax());
    copy->SetPivot(original.Pivot());
    copy->SetRelativeSize(original.RelativeSize() + kSeamOverlap);
    copy->SetScale(original.Scale());
    copy->SetLocalPosition(original.LocalPosition() + Vec3{float(side) * original.Size().x, 0, 0});
    copy->SetAngles({0, 180, 0});
    copy->SetPlace(original.Place());
    return copy->Add<Image>();
}

StoryView::Panels StoryView::MakeStrip(std::string_view path, Copies copies) const
{
    Panels strip{Get<Image>(path)};
    for (const Side side : {Side::Left, Side::Right}) {
        Object& copy = strip.emplace_back(MakeMirror(strip.front(), side))->object();
        copies == Copies::Behind ? copy.MakeFirst() : copy.MakeLast();
    }
    return strip;
}

void StoryView::Drift(Prop prop, float speed)
{
    prop->SetLocalPosition(prop->LocalPosition() + Vec3{speed * Clock::FrameTime() * kCanvasUnitsPerWorldUnit, 0, 0});
}

void StoryView::CloseUp(Vec2 place, float most, float width, Over time) const
{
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
    prop->SetLocalPosition({x, y, 0});
    prop->SetScale({scale, scale, 1});
}

void StoryView::SetShown(const Panels& panels, bool shown)
{
    for (const Ref<Image>& panel : panels)
        panel->object().SetActive(shown);
}

Ref<Puppet> StoryView::MascotFigure() const
{
    return Get("BG/IP")->FindInTree<Puppet>(Hidden::Include);
}

void StoryView::LoadBackgrounds(std::vector<Panels> panels)
{
    PrepareSceneryForCloseUps(object());
    LoadBackground(0, std::move(panels));
}

void StoryView::LoadBackground(size_t index, std::vector<Panels> panels)
{
    if (index == panels.size())
        return LoadImgFinish();

    const auto putUp = [this, index, panels](SpritePtr picture) {
        if (picture)
            PrepareForCloseUps(*picture->texture);
        for (const Ref<Image>& panel : panels[index])
            panel->sprite = picture;
        Hide(transferPage);
        LoadBackground(index + 1, panels);
    };
    ctrl->LoadImageFromBook(EntryOrEmpty(mPayload->backgroundImage, index), Callback<SpritePtr>(this, putUp), false);
}

} // namespace Zelto::Draw
