#include "games/frame/drawing/base_draw_game_ctrl.h"

#include "games/frame/drawing/draw_events.h"
#include "recognition/services/book_service.h"
#include "recognition/services/paint_service.h"

namespace Zelto::Draw {
namespace {

/// Of the drawing area's width and height, on each side: keeps its printed frame out of the photo.
constexpr double kCaptureInset = 0.1;

/// The parts of the view that lie above whatever a level adds to it, lowest first.
constexpr const char* kUpperLayers[] = {"Game", "Transfer", "Menu"};

std::string FirstSkinPoint(const PagePayload& page)
{
    return EntryOrEmpty(EntryOrEmpty(page.animationSkeletonPoints, 0).geometry, 0).ToString();
}

} // namespace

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
    PaintService::RemoveOnExceptionCallback({this, &BaseDrawGameCtrl::OnPaintException});
    PaintService::RemoveOnPaintCallback({this, &BaseDrawGameCtrl::OnPaint});
    PaintService::RemoveOnPaintAtlasCallback({this, &BaseDrawGameCtrl::OnGenAtalsImage});
}

void BaseDrawGameCtrl::Init(std::int64_t service)
{
    SetBookInfo(service);
    mView->AttachGameScene(this, {});
    lastAtlas.resize(std::max(lastAtlas.size(), mView->mPayload->animationSkeletonPoints.size()));
}

bool BaseDrawGameCtrl::Reset()
{
    mIsAtlasAwaited = false;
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
    if (corners.size() < 3) {
        Log::E("Game page {} has no drawing area!", GetGamePageId());
        corners = {{0, 0}, {1, 0}, {1, 1}};
    }
    const Point2f from = corners[0], to = corners[2];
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
    const bool hasAtlasFailed = std::exchange(mIsAtlasAwaited, false);
    OnException(type, code, message);
    if (hasAtlasFailed)
        AskForNextAtlas();
}

void BaseDrawGameCtrl::GenAtlasImg(const Geometry& points, const std::string& atlasImage,
                                   const std::string& sketchImage, const std::string& textImage, int rotate,
                                   int alignHorizontal, int alignVertical, int resizeType)
{
    Log::I("view.changeSkinID:{}", mView->changeSkinID);
    mIsAtlasAwaited = true;
    PaintService::GenAtlasImage(BookPage::FlatGeometry(points), atlasImage, sketchImage, textImage, rotate,
                                alignHorizontal, alignVertical, resizeType);
    Log::I("GenAtlasImg:{},{}", atlasImage, sketchImage);
}

void BaseDrawGameCtrl::OnGenAtalsImage(const std::string& image)
{
    if (!std::exchange(mIsAtlasAwaited, false))
        return;
    if (!image.empty()) // Else its file could not be written.
        Guarded([&] { UseAtlas(image); });
    AskForNextAtlas();
}

void BaseDrawGameCtrl::UseAtlas(const std::string& image)
{
    Log::I("paint image:{}", image);
    Log::I("view.changeSkinID:{}", mView->changeSkinID);
    Log::I("latestAtlasImagePath:{}", latestAtlasImagePath);
    if (mView->updateSkinType == LevelView::SkinType::Animation) {
        latestAtlasImagePath = EntryOrAdded(lastAtlas, mView->changeSkinID) = image;
        mView->ChangeSkin(image);
    } else {
        Pack().SavedLevel().collectImgPath = latestCollectAtlasImagePath = image;
    }
}

void BaseDrawGameCtrl::AskForNextAtlas()
{
    LevelView& view = *mView;
    const PagePayload& page = *view.mPayload;
    if (view.updateSkinType == LevelView::SkinType::Collection)
        ++view.changeCollectSkinID;
    else if (++view.changeSkinID < std::ssize(page.animationSkeletonPoints))
        return view.UpdateSkeleSkin(view.userImg, view.changeSkinID);
    else
        view.changeCollectSkinID = 0;

    if (Pack().facts.hasAlbum && view.changeCollectSkinID < std::ssize(page.collectSkeletonPoints))
        view.UpdateCollectSkeleSkin(view.userImg, view.changeCollectSkinID);
}

} // namespace Zelto::Draw
