#pragma once

#include "engine/widgets/scroll_view.h"
#include "foundation/prelude.h"

namespace Zelto {

/// Makes a pager of the horizontal scroll view on its object: pages shrink as they leave the middle, and after a drag
/// the view glides to the nearest one. The pages are the children of "Viewport/Content" when it starts.
/// No shipped scene has it.
class ScalePageScrollView : public Component
{
public:
    float CURRENTSCALE = 1;
    float OTHERSCALE = 0.6f;
    float MOVETIME = 0.3f; ///< Seconds of the glide.
    FIELDS(CURRENTSCALE, OTHERSCALE, MOVETIME)

    /// Of two that are equally near, the lower.
    int CaculateMinDistancePage() const;
    void ScollToPage(int page);

protected:
    virtual void OnEndDrag();
    virtual void OnBeginDrag() {}

    void OnStarted() override;
    void OnFrame() override;

private:
    float Position() const { return rect->NormalisedPosition().x; }
    int PageCount() const { return int(mItem.size()); }
    void ScalePages();

    Ref<ScrollView> rect;
    std::vector<float> pages; ///< The normalised position of each; empty while the pager is inert.
    std::vector<Ref<Object>> mItem;

    bool isMove = false;
    float timer = 0, startMovePage = 0;
    int currentPage = 0;
};

} // namespace Zelto
