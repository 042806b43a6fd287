#pragma once

#include "engine/motion/tween.h"
#include "engine/ui/mesh_graphic.h"
#include "games/frame/packs/book_data_manager.h"

namespace Zelto::PictureBook {

/// The magnifier of a find game (Books/Find/Magnifier). `host` is a layer as large as the page on the screen, and
/// points are fractions of the page.
class DynamicClickAnimator final : public Component
{
public:
    /// The game's one magnifier, made at the first call.
    static Ref<DynamicClickAnimator> MakeDynamicClickAnimator(const Ref<Object>& host, Point2f point);
    static Ref<DynamicClickAnimator> Show(const Ref<Object>& host, Point2f point, bool isAnswerTure, float newSizeScale,
                                          bool changeSizeWithAnimation = false, bool isMoveAnimation = false,
                                          Action changeSizeCallBack = {});

    void SetMagnifierContent(Point2f point, bool isAnswerTure);
    void GlideTo(Point2f point);
    /// Without animation the callback is not run.
    void ChangeSize(float newScale, bool isWithAnimaton, Action callback);

    // The rim: that of a right answer, or the usual one.
    void SetCorrect(Action callback) const;
    void SetUsualSprite() const;

    Ref<MeshGraphic> Content() const { return Get<MeshGraphic>("Mask/MagnifierContent"); }

private:
    void KeepPage(BookDataManager& books);
    void Cut() const;

    TexturePtr mPage; ///< Read once. The lens shows a part of it, so a move copies no pixel.
    bool mHasAskedForPage = false;
    Point2f mPoint;
    Tween mGlide;

public:
    // Nothing calls what follows.
    static Ref<DynamicClickAnimator> ShowOutsideSupportImage(const Ref<Object>& parent, Point2f point)
    {
        return MakeDynamicClickAnimator(parent, point);
    }
    /// In units of its layer.
    static void UpdateDynamicClickLocalPosition(Vec3 point, DynamicClickAnimator& clicker)
    {
        clicker.object().SetLocalPosition(point);
    }
};

} // namespace Zelto::PictureBook
