#include "games/draw/level/draw_game_ctrl.h"

#include "games/draw/data/game_data_manager.h"
#include "games/draw/level/leave_level.h"
#include "games/kit/events/draw_events.h"
#include "recognition/services/book_service.h"
#include "recognition/services/paint_service.h"

namespace Zelto::Draw {
namespace {

/// Of the drawing area's width and height, on each side: keeps its printed frame out of the photo.
constexpr double kCaptureInset = 0.1;

/// The parts of the view that lie above whatever a level adds to it, lowest first.
constexpr const char* kUpperLayers[] = {"Game", "Transfer", "Menu"};

} // namespace

COMPONENT(DrawGameCtrl);

BookDataManager& DrawGameCtrl::Books() const
{
    return GameDataManager::GetInstance();
}

int DrawGameCtrl::GetServiceMode() const
{
    return AiCore::MODE_PAINT_SERVICE;
}

void DrawGameCtrl::ChoosePage()
{
    Books().SetGamePage(std::nullopt);
}

void DrawGameCtrl::OnGameInit()
{
    BaseDrawGameScene::OnGameInit();
    PaintService::AddOnExceptionCallback({this, &DrawGameCtrl::OnPaintException});
    PaintService::AddOnPaintCallback({this, &DrawGameCtrl::OnPaint});
    PaintService::AddOnPaintAtlasCallback({this, &DrawGameCtrl::OnGenAtalsImage});

    mView = Get<LevelView>("Main");
    Init(ServiceBits::SERVICE_BOOK);
    for (const char* layer : kUpperLayers)
        mView->Get(layer)->MakeLast();
    mView->SetActive(true);
}

void DrawGameCtrl::OnPageMissing()
{
    // The transfer's cover waits for this, and would else outlive the level.
    EventManager::SendMessage(InternalEvt::CMD_INITIAL_FINISH);
    LeaveLevel();
}

void DrawGameCtrl::OnGameExit()
{
    BaseDrawGameScene::OnGameExit();
    PaintService::RemoveOnExceptionCallback({this, &DrawGameCtrl::OnPaintException});
    PaintService::RemoveOnPaintCallback({this, &DrawGameCtrl::OnPaint});
    PaintService::RemoveOnPaintAtlasCallback({this, &DrawGameCtrl::OnGenAtalsImage});
}

void DrawGameCtrl::Init(std::int64_t service)
{
    SetBookInfo(service);
    mView->ctrl = this;
    mView->mPayload = GetPagePayload();
    lastAtlas.resize(std::max(lastAtlas.size(), mView->mPayload->animationSkeletonPoints.size()));
}

bool DrawGameCtrl::Reset()
{
    mIsAtlasAwaited = false;
    BookService::SetBookType(BookDetectionType::ORDINARY_BOOK);
    if (!BindPage()) {
        LeaveLevel();
        return false;
    }
    Init(ServiceBits::SERVICE_BOOK);
    return true;
}

void DrawGameCtrl::InitPos() const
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
    PaintService::SetOfflineData(area);
    PaintService::SetIsRecolor(false);
}

void DrawGameCtrl::OnPaint(const std::string& bookId, const std::string& pageId, const std::string& img1,
                           const std::string& img2, const Rect2f& rect)
{
    Log::D("paint rect: {}", rect.ToString());
    OnDraw(bookId, pageId, PaintPayload(img1, img2, rect));
}

void DrawGameCtrl::OnPaintException(ExceptionType type, ExceptionCode code, const std::string& message)
{
    const bool hasAtlasFailed = std::exchange(mIsAtlasAwaited, false);
    OnException(type, code, message);
    if (hasAtlasFailed)
        AskForNextAtlas();
}

void DrawGameCtrl::GenAtlasImg(const Geometry& points, const std::string& atlasImage, const std::string& sketchImage,
                               const std::string& textImage, int rotate, int alignHorizontal, int alignVertical,
                               int resizeType)
{
    mIsAtlasAwaited = true;
    PaintService::GenAtlasImage(BookPage::FlatGeometry(points), atlasImage, sketchImage, textImage, rotate,
                                alignHorizontal, alignVertical, resizeType);
    Log::I("GenAtlasImg:{},{}", atlasImage, sketchImage);
}

void DrawGameCtrl::OnGenAtalsImage(const std::string& image)
{
    if (!std::exchange(mIsAtlasAwaited, false))
        return;
    if (!image.empty()) // Else its file could not be written.
        Guarded([&] { UseAtlas(image); });
    AskForNextAtlas();
}

void DrawGameCtrl::UseAtlas(const std::string& image)
{
    if (mView->updateSkinType == LevelView::SkinType::Animation) {
        latestAtlasImagePath = EntryOrAdded(lastAtlas, mView->changeSkinID) = image;
        mView->ChangeSkin(image);
    } else {
        latestCollectAtlasImagePath = image;
        const GameDataManager& data = GameDataManager::GetInstance();
        GameSave::Read()
            ->BookAt(data.GetCurrentGameChapterID())
            .SaveCollectImgPath(data.GetCurrentGameLevelID(), image);
    }
}

void DrawGameCtrl::AskForNextAtlas()
{
    LevelView& view = *mView;
    const PagePayload& page = *view.mPayload;
    if (view.updateSkinType == LevelView::SkinType::Collection)
        ++view.changeCollectSkinID;
    else if (++view.changeSkinID < std::ssize(page.animationSkeletonPoints))
        return view.UpdateSkeleSkin(view.userImg, view.changeSkinID);
    else
        view.changeCollectSkinID = 0;

    if (view.changeCollectSkinID < std::ssize(page.collectSkeletonPoints))
        view.UpdateCollectSkeleSkin(view.userImg, view.changeCollectSkinID);
}

} // namespace Zelto::Draw
