/*
 * Runs a drawing level between the paint service and the level's view. OnGameInit subscribes to
 * the service, attaches the view and orders its layers; Reset does the binding again for another
 * page. InitPos tells the service which part of the page to photograph, and OnPaint passes the
 * photo on. MakeSkins then starts DressAll, which asks for one atlas image at a time, waits on
 * `mAtlas` for the answer and gives the result to the view. The atlas paths kept between pages let
 * a later drawing be painted over an earlier one.
 */
#include "games/frame/drawing/base_draw_game_ctrl.h"

#include <fmt/format.h>

#include "games/frame/drawing/draw_events.h"
#include "recognition/services/book_service.h"
#include "recognition/services/paint_service.h"

namespace Zelto::Draw {
namespace {

/// Of the drawing area's width and height, on each side: keeps its printed frame out of the photo.
constexpr double kCaptureInset = 0.1;

/// The parts of the view that lie above whatever a level adds to it, lowest first.
constexpr const char* kUpperLayers[] = {"Game", "Transfer", "Menu"};

using SkinTarget = PagePayload::AniSkeletonPoint;

// For the log only. A page without skin targets gives an empty point here.
std::string FirstSkinPoint(const PagePayload& page)
{
    return EntryOrEmpty(EntryOrEmpty(page.animationSkeletonPoints, 0).geometry, 0).ToString();
}

} // namespace

/// The codes with which the vision library fits a drawing into a skin target.
struct BaseDrawGameCtrl::SkinFit
{
    // Each setting holds one value per variant of the drawing. The variant is chosen first, and
    // the words for alignment and resizing are then turned into codes; `rotate` is a number
    // already.
    SkinFit(const DrawingPack& pack, const SkinTarget& target, int variant)
        : rotate(pack.OfVariant(target.rotate, variant)),
          horizontal(PagePayload::ConvertAlignHorizontal(pack.OfVariant(target.alignHorizontal, variant))),
          vertical(PagePayload::ConvertAlignVertical(pack.OfVariant(target.alignVertical, variant))),
          resize(PagePayload::ConvertResizeType(pack.OfVariant(target.resizeType, variant)))
    {
    }

    int rotate, horizontal, vertical, resize;
};

// `part` must sit below a BaseDrawGameCtrl, as the search result is used without a check.
DrawingPack& PackOfLevel(const Component& part)
{
    return part.object().FindInAncestors<BaseDrawGameCtrl>()->Pack();
}

std::string BaseDrawGameCtrl::ToastFor(ExceptionType type) const
{
    using enum ExceptionType;
    switch (type) {
    case TYPE_NETWORK_ERROR: return "网络异常";
    case TYPE_SERVER_ERROR: return "服务器操作";
    case TYPE_INTERNAL_ERROR: return "SDK内部错误";
    case TYPE_INVALID_ARGUMENT: return "参数错误";
    case TYPE_SERVICE_PIPELINE: return "";
    default: return "未知错误";
    }
}

int BaseDrawGameCtrl::GetServiceMode() const
{
    return AiCore::MODE_PAINT_SERVICE;
}

void BaseDrawGameCtrl::ChoosePage()
{
    Books().SetGamePage(std::nullopt);
}

void BaseDrawGameCtrl::OnGameInit()
{
    BaseDrawGameScene::OnGameInit();
    PaintService::AddOnExceptionCallback({this, &BaseDrawGameCtrl::OnPaintException});
    PaintService::AddOnPaintCallback({this, &BaseDrawGameCtrl::OnPaint});
    PaintService::AddOnPaintAtlasCallback({this, &BaseDrawGameCtrl::OnGenAtalsImage});

    mView = Get<LevelView>("Main");
    Init(ServiceBits::SERVICE_BOOK);
    // Runs after Init, when the level's parts have been attached. Each layer in turn goes to the
    // top, so parts X end up lowest: X, Game, Transfer, Menu.
    for (const char* layer : kUpperLayers)
        mView->Get(layer)->MakeLast();
    mView->SetActive(true);
}

void BaseDrawGameCtrl::OnPageMissing()
{
    // The transfer's cover waits for this, and would else outlive the level.
    EventManager::SendMessage(InternalEvt::CMD_INITIAL_FINISH);
    Pack().LeaveToLevels();
}

void BaseDrawGameCtrl::OnGameExit()
{
    BaseDrawGameScene::OnGameExit();
    // The service is reached through static calls and outlasts this controller, so each callback
    // added in OnGameInit has to be taken out with the same object and method.
    PaintService::RemoveOnExceptionCallback({this, &BaseDrawGameCtrl::OnPaintException});
    PaintService::RemoveOnPaintCallback({this, &BaseDrawGameCtrl::OnPaint});
    PaintService::RemoveOnPaintAtlasCallback({this, &BaseDrawGameCtrl::OnGenAtalsImage});
}

void BaseDrawGameCtrl::Init(std::int64_t service)
{
    SetBookInfo(service);
    mView->AttachGameScene(this, {});
    // Grows and never shrinks: after a page with three targets, a page with one still keeps three
    // entries, and a later page can build on them.
    lastAtlas.resize(std::max(lastAtlas.size(), mView->mPayload->animationSkeletonPoints.size()));
}

bool BaseDrawGameCtrl::Reset()
{
    // Comes first, so that skins still being made for the old page cannot reach the view on the
    // new one.
    mSkins.Stop();
    BookService::SetBookType(BookDetectionType::ORDINARY_BOOK);
    if (!BindPage()) {
        Pack().LeaveToLevels();
        return false;
    }
    Log::I("base.mPayload:{}", FirstSkinPoint(*GetPagePayload()));
    Init(ServiceBits::SERVICE_BOOK);
    return true;
}

void BaseDrawGameCtrl::InitPos() const
{
    Geometry corners = EntryOrEmpty(Page()->realArea, 0).geometry;
    // Three points are needed because the rectangle is spanned by corners 0 and 2; the others are
    // not read.
    if (corners.size() < 3) {
        Log::E("Game page {} has no drawing area!", GetGamePageId());
        corners = {{0, 0}, {1, 0}, {1, 1}};
    }
    const Point2f from = corners[0], to = corners[2];
    // With the stand-by corners, (0, 0) to (1, 1), each inset is 0.1 and the area runs from 0.1 to
    // 0.9 both ways, which is 64% of the surface.
    const double insetX = (double(to.x) - from.x) * kCaptureInset, insetY = (double(to.y) - from.y) * kCaptureInset;
    const double left = from.x + insetX, top = from.y + insetY, right = to.x - insetX, bottom = to.y - insetY;

    const std::vector<double> area{left, top, right, top, right, bottom, left, bottom};
    for (const double number : area)
        Log::I("{:g}", number);
    Log::I("init points:{}", FirstSkinPoint(*GetPagePayload()));
    PaintService::SetOfflineData(area);
    PaintService::SetIsRecolor(false);
}

void BaseDrawGameCtrl::OnPaint(const std::string& bookId, const std::string& pageId, const std::string& img1,
                               const std::string& img2, const Rect2f& rect)
{
    Log::D("paint rect: {}", rect.ToString());
    OnDraw(bookId, pageId, PaintPayload(img1, img2, rect));
}

void BaseDrawGameCtrl::OnPaintException(ExceptionType type, ExceptionCode code, const std::string& message)
{
    OnException(type, code, message);
    // Wakes a DressAll that waits on `mAtlas`. The empty path counts as not made, so it goes on to
    // the next figure and does not wait for an answer that will not come.
    mAtlas.Set("");
}

// The skins.

void BaseDrawGameCtrl::MakeSkins(const std::string& drawing, int variant, Turn turn)
{
    // Two runs would wait on the same `mAtlas` and could take each other's images.
    mSkins.Stop();
    mSkins = Start(DressAll(drawing, variant, turn));
}

// `drawing` is a copy, since the routine outlives the call and may replace it with the turned
// picture. `page` is held for the same reason: the payload must last through the waits.
Routine BaseDrawGameCtrl::DressAll(std::string drawing, int variant, Turn turn)
{
    const std::shared_ptr<PagePayload> page = GetPagePayload();
    if (turn != Turn::AsDrawn) {
        std::vector<std::string> lesson;
        for (const std::string& picture : page->Teaching().realImage)
            lesson.push_back(Pack().GetResource(picture).value_or(""));
        // The lambda copies what it needs, so the worker shares nothing with this routine. The
        // view and the skins below get the turned picture.
        const auto turning = OnWorker([=] { return TurnDrawing(drawing, turn, lesson); });
        drawing = co_await turning;
    }
    mView->TakeDrawing(drawing);
    const bool hasAlbum = Pack().facts.hasAlbum;
    // With an album, a page that dresses nobody still has one atlas made.
    const int figures = std::max<int>(std::ssize(page->animationSkeletonPoints), hasAlbum);
    for (int skin = 0; skin < figures; ++skin) {
        const SkinTarget target = EntryOrEmpty(page->animationSkeletonPoints, skin);
        Log::I("points:{:g}", fmt::join(BookPage::FlatGeometry(target.geometry), ", "));
        Log::I("ctrl.latestAtlasImagePath:{}", latestAtlasImagePath);
        for (const auto& words : {target.alignHorizontal, target.alignVertical, target.resizeType})
            Log::I("=====>{}", Pack().OfVariant(words, variant));

        // Strictly one request at a time: there is a single `mAtlas`, and the next figure may
        // build on the image this one yields.
        AskForAtlas(target, drawing, SkinFit(Pack(), target, variant), latestAtlasImagePath,
                    EntryOrEmpty(lastAtlas, skin), skin);
        const std::string image = co_await mAtlas;
        if (!IsMade(image, skin))
            continue;
        // Stored under two names: the newest image of any figure, and the newest of this one. A
        // failed image changes neither, so the last good one remains the base.
        latestAtlasImagePath = EntryOrAdded(lastAtlas, skin) = image;
        Guarded([&] { mView->ChangeSkin(image, skin); });
    }

    for (int picture = 0; hasAlbum && picture < std::ssize(page->collectSkeletonPoints); ++picture) {
        const SkinTarget& target = page->collectSkeletonPoints[picture];
        const SkinFit fit(Pack(), target, 0);
        Log::I("collect alignh:{} alignV:{}  resizeType:{}  rotate:{}", fit.horizontal, fit.vertical, fit.resize,
               fit.rotate);

        // Both atlas arguments are the album's own path, so whichever flag AskForAtlas consults, a
        // picture is laid over the previous album picture. `figures` serves only as a number in
        // the log.
        AskForAtlas(target, drawing, fit, latestCollectAtlasImagePath, latestCollectAtlasImagePath, figures);
        const std::string image = co_await mAtlas;
        if (!IsMade(image, figures))
            continue;
        // Kept even when the saved level is not updated, so that the next page can still build on
        // it. In a replay of a finished level only the last page is saved; in a first play each
        // page is.
        latestCollectAtlasImagePath = image;
        // Of a story that is played again and left half way, the album keeps the whole picture.
        if (mView->IsOnLastPage() || !Pack().SavedLevel().complished)
            Pack().SavedLevel().collectImgPath = image;
    }
}

/// A target with a texture of its own may build on `latestAtlas`, one that takes the drawing on `earlierAtlas`.
/// While there is no such atlas, it starts from the page's.
void BaseDrawGameCtrl::AskForAtlas(const SkinTarget& target, const std::string& drawing, const SkinFit& fit,
                                   const std::string& latestAtlas, const std::string& earlierAtlas, int skin)
{
    const auto fileOfPage = [this](const std::string& name) { return Pack().GetResource(name).value_or(""); };
    // For example, a second figure with its own texture and `useLatestAtlasImage` is painted onto
    // the image just made for the first. Without a texture of its own, it would need
    // `useGenAtlasImage` and would build on what it last wore.
    const bool buildsOn = target.useTextureImage ? target.useLatestAtlasImage : target.useGenAtlasImage;
    const std::string& made = target.useTextureImage ? latestAtlas : earlierAtlas;
    const std::string atlas = buildsOn && !made.empty() ? made : fileOfPage(target.atlasImage);
    const std::string texture = target.useTextureImage ? fileOfPage(target.textureImage) : drawing;
    Log::I("view.changeSkinID:{}", skin);
    // Emptied before the request goes out, so that the wait cannot end on the previous image and
    // an early answer is not wiped.
    mAtlas = {};
    PaintService::GenAtlasImage(BookPage::FlatGeometry(target.geometry), atlas, drawing, texture, fit.rotate,
                                fit.horizontal, fit.vertical, fit.resize);
    Log::I("GenAtlasImg:{},{}", atlas, drawing);
}

bool BaseDrawGameCtrl::IsMade(const std::string& image, int skin) const
{
    if (image.empty())
        return false;
    Log::I("paint image:{}", image);
    Log::I("view.changeSkinID:{}", skin);
    Log::I("latestAtlasImagePath:{}", latestAtlasImagePath);
    return true;
}

} // namespace Zelto::Draw
