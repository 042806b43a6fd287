/*
 * Keeps one lens for the game and fills it with a round cut-out of the page around a point. Show
 * finds or makes the lens, then sets its content and scale and, if asked, lets it glide. The
 * page's picture comes through a callback, and both its arrival and each new point run Cut, so
 * either may come first. GlideTo moves the lens and SetMagnifierContent what is seen in it, so
 * following a finger takes both.
 */
#include "games/books/frame/find/dynamic_click_animator.h"

#include "engine/gfx/close_ups.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "foundation/behaviour/scene_object_generator.h"
#include "games/books/frame/find/find_game.h"
#include "games/frame/packs/page_square.h"

namespace Zelto::PictureBook {
namespace {

constexpr float kLensReach = 0.08f; // Of the page, to each side.
constexpr float kGlideSeconds = 0.3f, kLensChangeSeconds = 0.2f;
constexpr int kLensCorners = 24;

/// A round mesh, as a mask would cost a pass of its own in every frame.
Mesh LensDisc(float radius, const Rect& cutOut)
{
    Mesh disc;
    for (int corner = 0; corner < kLensCorners; ++corner) {
        const float angle = float(corner) * 360 / kLensCorners * kRadiansPerDegree;
        const Vec2 outwards{std::cos(angle), std::sin(angle)};
        // Each corner pairs a point of the circle with the point of the cut-out that lies in the
        // same direction from its middle.
        disc.vertices.push_back({outwards * radius, cutOut.Center() + outwards * cutOut.Size() * 0.5f});
        // A fan around vertex 0: corner 2 adds 0, 1, 2 and corner 23 adds 0, 22, 23, so 24 corners
        // make 22 triangles.
        if (corner >= 2)
            disc.triangles.insert(disc.triangles.end(), {0, corner - 1, corner});
    }
    return disc;
}

} // namespace

COMPONENT(DynamicClickAnimator);

Ref<DynamicClickAnimator> DynamicClickAnimator::MakeDynamicClickAnimator(const Ref<Object>& host, Point2f point)
{
    const Ref<FindGame> game = host->FindInAncestors<FindGame>();
    const Ref<DynamicClickAnimator> magnifier = SceneObjectGenerator::FindOrCreate<DynamicClickAnimator>(
        host, PlaceOfPagePoint(point, host->Size()), game->magnifierTemplate);
    magnifier->KeepPage(game->Books());
    // A glide left from an earlier call would go on towards its old point.
    magnifier->mGlide.Kill();
    return magnifier;
}

Ref<DynamicClickAnimator> DynamicClickAnimator::Show(const Ref<Object>& host, Point2f point, bool isAnswerTure,
                                                     float newSizeScale, bool changeSizeWithAnimation,
                                                     bool isMoveAnimation, Action changeSizeCallBack)
{
    const Ref<DynamicClickAnimator> magnifier = MakeDynamicClickAnimator(host, point);
    // Set before the lens is activated, so that it does not come up with the cut-out of the last
    // point.
    magnifier->SetMagnifierContent(point, isAnswerTure);
    magnifier->ChangeSize(newSizeScale, changeSizeWithAnimation, std::move(changeSizeCallBack));
    magnifier->SetActive(true);
    if (isMoveAnimation)
        magnifier->GlideTo(point);
    return magnifier;
}

void DynamicClickAnimator::KeepPage(BookDataManager& books)
{
    const auto keep = [this](TexturePtr page) {
        mPage = page;
        if (page)
            PrepareForCloseUps(*page);
        Cut();
    };
    // The flag is set on asking and not on arrival, so calls during the loading do not ask again.
    // A null page is not asked for again either.
    if (!std::exchange(mHasAskedForPage, true))
        books.GetPageImage({0, 0, 1, 1}, {this, keep});
}

void DynamicClickAnimator::SetMagnifierContent(Point2f point, bool isAnswerTure)
{
    Get("Mask/MagnifierTure")->SetActive(isAnswerTure);
    Get<CanvasGroup>("Mask")->alpha = 1;
    mPoint = point;
    Cut();
}

void DynamicClickAnimator::Cut() const
{
    Content()->SetActive(mPage != nullptr);
    if (!mPage)
        return;
    // For the point 0.5, 0.5 this runs from 0.42 to 0.58 in both directions.
    const Rect2f around{mPoint.x - kLensReach, mPoint.y - kLensReach, mPoint.x + kLensReach, mPoint.y + kLensReach};
    const Rect cutOut = Sprite{.texture = mPage, .area = SquareAround(around, *mPage)}.Uv();
    Content()->texture = mPage;
    Content()->SetMesh(LensDisc(Content()->object().Size().x / 2, cutOut));
}

void DynamicClickAnimator::GlideTo(Point2f point)
{
    // The finger can give a new point every 0.1 seconds while a glide takes 0.3, so two tweens
    // would pull at the same position.
    mGlide.Kill();
    mGlide = TweenAnchoredPosition(object(), PlaceOfPagePoint(point, object().Parent()->Size()), kGlideSeconds);
}

void DynamicClickAnimator::ChangeSize(float newScale, bool isWithAnimaton, Action callback)
{
    if (isWithAnimaton)
        TweenScale(object(), newScale, kLensChangeSeconds).SetEase(Ease::Linear).OnComplete(std::move(callback));
    else
        object().SetScale(newScale);
}

void DynamicClickAnimator::SetCorrect(Action callback) const
{
    TweenAlpha(Get<Image>("Image"), 0, kLensChangeSeconds);
    // Both fades take the same time, so the end of this one stands for both.
    TweenAlpha(Get<Image>("RightImage"), 1, kLensChangeSeconds).OnComplete(std::move(callback));
}

void DynamicClickAnimator::SetUsualSprite() const
{
    // The lens is shared by all questions and keeps the right answer's rim after SetCorrect, so
    // this must be called before it searches again.
    Get<Image>("Image")->SetAlpha(1);
    Get<Image>("RightImage")->SetAlpha(0);
}

} // namespace Zelto::PictureBook
