#pragma once

#include "games/frame/drawing/drawing_pack.h"
#include "games/frame/drawing/level_view.h"
#include "games/frame/drawing/turned_drawing.h"
#include "games/frame/level/base_draw_game_scene.h"

namespace Zelto::Draw {

/// The root of a drawing level. It shows the view on its child "Main", has the drawing photographed, and turns it into
/// skins.
class BaseDrawGameCtrl : public BaseDrawGameScene
{
public:
    virtual DrawingPack& Pack() const = 0;

    // The atlases made in this scene, also for an earlier page; empty while there is none.
    std::vector<std::string> lastAtlas; ///< By animation target, at least one for each of the current page.
    std::string latestAtlasImagePath, latestCollectAtlasImagePath;

    std::shared_ptr<PagePayload> GetPagePayload() const { return std::static_pointer_cast<PagePayload>(Page()); }

    /// Tells the service of the page, and hands the page to the view.
    void Init(std::int64_t service);
    /// After the data manager has turned the page. False if that cannot be read; the level is then being left.
    bool Reset();
    /// Before a photo: tells the paint service where on the page the drawing is.
    void InitPos() const;

    /// Turns the drawing into one atlas after the other: first for the story's figures, whom the view dresses, then for
    /// the album. A turn of the page drops what is still to come.
    void MakeSkins(const std::string& drawing, int variant, Turn turn = Turn::AsDrawn);

private:
    BookDataManager& Books() const override { return Pack(); }
    std::string ToastFor(ExceptionType type) const override;
    int GetServiceMode() const override;
    void ChoosePage() override;
    void OnGameInit() override;
    void OnPageMissing() override;
    void OnGameExit() override;

    void OnPaint(const std::string& bookId, const std::string& pageId, const std::string& img1, const std::string& img2,
                 const Rect2f& rect);
    void OnPaintException(ExceptionType type, ExceptionCode code, const std::string& message);
    void OnGenAtalsImage(const std::string& image) { mAtlas.Set(image); }

    struct SkinFit;
    Routine DressAll(std::string drawing, int variant, Turn turn);
    void AskForAtlas(const PagePayload::AniSkeletonPoint& target, const std::string& drawing, const SkinFit& fit,
                     const std::string& latestAtlas, const std::string& earlierAtlas, int skin);
    bool IsMade(const std::string& image, int skin) const;

    Ref<LevelView> mView;
    TaskHandle mSkins;
    Pending<std::string> mAtlas; ///< The one that was asked for last; empty if it could not be made.
};

/// For the overlays of a level: the pack of the controller that they lie under.
DrawingPack& PackOfLevel(const Component& part);

} // namespace Zelto::Draw
