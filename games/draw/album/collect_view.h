#pragma once

#include "engine/assets/pictures.h"
#include "engine/motion/tween.h"
#include "foundation/behaviour/behaviour.h"

namespace Zelto::Draw {

/// The album on the map: a page for each chapter, on which the played levels' pictures move with the child's own
/// drawings in them. It opens when its object is shown.
class CollectView final : public Behaviour
{
public:
    std::vector<SpritePtr> titleArray; ///< One for each chapter.
    FIELDS(titleArray)

    /// Fills the pages, which the map has put under it as "bg1".
    void Init();
    /// Puts the drawings into the pictures of the selected page.
    void changeSkin();

private:
    void OnCreated() override;
    void OnShown() override;
    void OnFrame() override;

    void BuildItem(int chapter, int level);
    void Select(int chapter);
    void HangPictures() const;
    void LayOutPages();
    void OnClickArrow(int direction);
    Routine TurnPage(int direction);
    Routine Reveal(bool keepsEffects);
    Routine Celebrate(Ref<Object> item, bool keepsEffect);

    void OnClickItem(int chapter, int level);
    void SetZoomed(std::optional<int> level);
    void Close();
    Routine CloseToChapters();

    Ref<Object> Page(int chapter) const;
    Ref<Object> Item(int chapter, int level) const;

    Ref<Object> mTitle, mShadow;
    int select = 0;
    bool mWasLying = false;
    bool lockMove = false; ///< A page is turning, or its pictures are being revealed.
    TaskHandle mOpeningReveal;
    Tween mPageTurn;
};

} // namespace Zelto::Draw
