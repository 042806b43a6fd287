#include "games/draw/level/draw_game_ctrl.h"

#include "engine/storage/folders.h"
#include "engine/ui/text.h"
#include "foundation/navigation/game_tmp_data_manager.h"
#include "foundation/saves/global_game_save.h"
#include "games/draw/data/game_data_manager.h"
#include "games/frame/drawing/draw_events.h"
#include "games/frame/level/open_book_dialog.h"
#include "recognition/services/book_service.h"
#include "recognition/services/paint_service.h"
#include "tests/support/engine_test.h"
#include "tests/support/looks.h"
#include "tests/support/recording_host.h"

namespace Zelto::Draw {

static std::string sSkins; ///< What was asked for, and what was put on.

struct NotingView : LevelView
{
    bool isOnLastPage = true;
    bool IsOnLastPage() const override { return isOnLastPage; }
    void ChangeSkin(const std::string& image, int skin) override { sSkins += fmt::format("wear{}={} ", skin, image); }
};
COMPONENT(NotingView);

namespace {

using enum ExceptionType;
using enum ExceptionCode;

/// The test reports in the services' place.
struct PaintReports : PaintService
{
    using PaintService::sOnExceptionCallback, PaintService::sOnPaintAtlasCallback, PaintService::sOnPaintCallback;
};
struct BookReports : BookService
{
    using BookService::sOnBookCallback, BookService::sOnExceptionCallback;
};

void NoteAtlas(const double*, int32_t, const char*, const char*, const char*, int32_t, int32_t, int32_t, int32_t)
{
    sSkins += "ask ";
}

struct DrawLevel : EngineTest
{
    RecordingHost host;
    GameDataManager& data = GameDataManager::GetInstance();
    Ref<DrawGameCtrl> ctrl;
    Ref<NotingView> view;
    std::string heard;

    DrawLevel()
    {
        ZeltoLibBridge::Substitute("zeltoopt_paint_service_gen_atlas_image", reinterpret_cast<void*>(NoteAtlas));
        GlobalGameSave::Register();
        const std::string pack = DataFolder() + "/draw/data/sum/";
        WriteFile(pack + "bookInfo.json", R"({"pagesList": ["9", "10", "11"]})");
        for (const std::string page : {"9", "10"}) {
            WriteFile(pack + page + "/page.png", EncodePng(Bitmap(2, 2)));
            WriteFile(pack + page + "/label.json", R"({"supportImage": "page.png", "pageImage": "page.png",
                "realArea": [{"geometry": [{"x": 0.2, "y": 0.3}, {}, {"x": 0.8, "y": 0.7}, {}]}],
                "animationSkeletonPoints": [{}, {}, {}], "collectSkeletonPoints": [{}, {}]})");
        }
        data.SetGamePayload({{.book_name = "draw_2", .md5sum = "sum"}});
        data.SetGameBook("draw_2");
        data.SetLevelId(1, 1);
        data.SetFirstPage("9");
        ctrl = Scene::Build("Level use=Draw/Level/Level\n  Main [Zelto.Draw.NotingView]")->Get<DrawGameCtrl>();
        view = ctrl->Get<NotingView>("Main");
        RunFrame();
    }

    static void Answer(const char* atlas)
    {
        PaintReports::sOnPaintAtlasCallback.Send(atlas);
        RunFrame();
    }

    void TakePicture()
    {
        heard.clear();
        ctrl->ShowPostureAndTakePicture({this, [this](const DrawPayload&) { heard += "picture"; }},
                                        {this, [this](ExceptionType, ExceptionCode) { heard += "failure"; }});
    }

    static std::string ToastText()
    {
        const Ref<Object> toast = Scene::Find("Background/Text");
        return toast && toast->IsActive() ? toast->Get<Text>()->text : "";
    }

    static std::string AlbumPicture() { return GameSave::Read()->BookAt(1).LevelAt(1).collectImgPath; }
    int Sent(std::string_view event) const
    {
        return int(std::ranges::count_if(host.messages, [&](const Varnoki::Message& message) {
            return message.schema == "app/event" && DecodeBase64(message.message).find(event) != std::string::npos;
        }));
    }
};

TEST_F(DrawLevel, TheDrawingDressesTheFiguresOneByOneAndThenTheAlbum)
{
    ctrl->MakeSkins("", 0);
    for (const char* atlas : {"a", "b", "c", "d", "e", "unasked"})
        Answer(atlas);

    EXPECT_EQ(sSkins, "ask wear0=a ask wear1=b ask wear2=c ask ask ");
    EXPECT_THAT(ctrl->lastAtlas, testing::ElementsAre("a", "b", "c"));
    EXPECT_EQ(AlbumPicture(), "e");
}

TEST_F(DrawLevel, TheAlbumKeepsItsPictureOfAStoryThatIsLeftHalfWay)
{
    GameSave::Read()->BookAt(1).SetLevelComplished(1);
    GameSave::Read()->BookAt(1).SaveCollectImgPath(1, "whole");
    for (const bool isOnLastPage : {false, true}) {
        view->isOnLastPage = isOnLastPage;
        ctrl->MakeSkins("", 0);
        for (const char* atlas : {"a", "b", "c", "d", "e"})
            Answer(atlas);
        EXPECT_EQ(AlbumPicture(), isOnLastPage ? "e" : "whole");
    }
}

TEST_F(DrawLevel, AFailedAtlasIsSkippedAndIsNoFailedPhoto)
{
    TakePicture();
    PaintReports::sOnPaintCallback.Send("draw_2", "9", "img1", "img2", {});
    ctrl->MakeSkins("", 0);
    PaintReports::sOnExceptionCallback.Send(TYPE_SERVICE_PIPELINE, SERVICE_PIPELINE_NO_RESULT, "");
    RunFrame();
    for (const char* atlas : {"b", "", "d", ""})
        Answer(atlas);

    EXPECT_EQ(heard, "picture");
    EXPECT_EQ(sSkins, "ask ask wear1=b ask ask ask ");
    EXPECT_EQ(AlbumPicture(), "d");
}

TEST_F(DrawLevel, APhotoThatComesAfterItWasGivenUpAsksForNoPage)
{
    TakePicture();
    PaintReports::sOnExceptionCallback.Send(TYPE_SERVICE_PIPELINE, SERVICE_PIPELINE_NO_RESULT, "");
    PaintReports::sOnPaintCallback.Send("draw_2", "9", "img1", "img2", {});
    PaintReports::sOnPaintCallback.Send("draw_2", "10", "img1", "img2", {});
    PaintReports::sOnExceptionCallback.Send(TYPE_SERVICE_PIPELINE, SERVICE_PIPELINE_NO_BOOK, "");
    EXPECT_EQ(heard, "failure");
    EXPECT_FALSE(ctrl->object().FindInTree<OpenBookDialog>(Hidden::Include)->IsActive());
}

TEST_F(DrawLevel, APageTurnKeepsTheAtlasesButDropsOneThatIsLateAndLeavesOnAMissingPage)
{
    ctrl->MakeSkins("", 0);
    Answer("a");
    data.SetGamePage(data.GetNextPageId());
    ASSERT_TRUE(ctrl->Reset());
    Answer("late");
    EXPECT_EQ(sSkins, "ask wear0=a ask ");
    EXPECT_EQ(ctrl->lastAtlas[0], "a");
    EXPECT_EQ(view->mPayload, data.GetPagePayload("10"));

    data.SetGamePage(data.GetNextPageId());
    EXPECT_FALSE(ctrl->Reset());
    EXPECT_EQ(GameTmpDataManager::instance.mTransferSceneName, "DrawMap");
}

TEST_F(DrawLevel, ThePhotoLeavesOutATenthOfTheDrawingArea)
{
    host.log.clear();
    ctrl->InitPos();
    EXPECT_THAT(host.log, testing::ElementsAre("i 0.26", "i 0.34", "i 0.74", "i 0.34", "i 0.74", "i 0.66", "i 0.26",
                                               "i 0.66", testing::StartsWith("i init points:")));
}

TEST_F(DrawLevel, EachFailureHasItsToast)
{
    const std::tuple<ExceptionType, ExceptionCode, std::string> failures[] = {
        {TYPE_NETWORK_ERROR, {}, "网络异常"},
        {TYPE_SERVER_ERROR, {}, "服务器操作"},
        {TYPE_INTERNAL_ERROR, {}, "SDK内部错误"},
        {TYPE_INVALID_ARGUMENT, {}, "参数错误"},
        {TYPE_TOO_MANY_REQUESTS, {}, "未知错误"},
        {TYPE_SERVICE_PIPELINE, SERVICE_PIPELINE_NO_RESULT, ""},
        {TYPE_SERVICE_PIPELINE, SERVICE_PIPELINE_EMPTY_RESULT, "纸上什么都没有画哦"},
    };
    for (const auto& [type, code, toast] : failures) {
        TakePicture();
        BookReports::sOnExceptionCallback.Send(type, code, "");
        EXPECT_EQ(ToastText(), type == TYPE_SERVICE_PIPELINE ? "" : toast);
        EXPECT_EQ(heard, "");
        RunSeconds(2.1);

        PaintReports::sOnExceptionCallback.Send(type, code, "why");
        EXPECT_EQ(ToastText(), toast);
        EXPECT_EQ(heard, "failure");
        RunSeconds(2.1);
    }
    EXPECT_EQ(host.errors.back(), "TYPE_SERVICE_PIPELINE SERVICE_PIPELINE_EMPTY_RESULT => why");
}

TEST_F(DrawLevel, TheOpenBookDialogAsksOnlyForAPageThatIsNotThere)
{
    const Action done{this, [this] { heard += "done"; }};
    const auto see = [](const char* book, const char* page) {
        BookReports::sOnBookCallback.Send({.bookId = book, .pageId = page});
    };
    TakeTrace();
    ctrl->ShowGamePageVerifyDialog(done);
    RunSeconds(0.3);
    see("draw_2", "9");
    RunSeconds(1.2);
    EXPECT_EQ(std::exchange(heard, {}), "done");
    EXPECT_THAT(TakeTrace(), testing::Not(testing::Contains(testing::StartsWith("sound voice"))));

    ctrl->ShowGamePageVerifyDialog(done);
    RunSeconds(0.3);
    Looks::FindNoBook();
    RunSeconds(1);
    EXPECT_THAT(TakeTrace(), testing::Contains(testing::StartsWith("sound voice")));
    see("draw_2", "10");
    see("draw_1", "9");
    RunSeconds(130);
    EXPECT_EQ(heard, "");
    EXPECT_EQ(Sent("detective_draw_book_page_timeout"), 1);
    see("draw_2", "9");
    see("draw_2", "9");
    RunSeconds(2);
    EXPECT_EQ(heard, "done");
}

TEST_F(DrawLevel, TheNarrationFollowsTheVariantAndSkipsWhatItHasNoClipFor)
{
    const std::pair<GameQuestion, std::string> narrations[] = {
        {{GameType::Fruit1, 1}, "os_food01_04_3 os_food01_05_3 os_face os_food01_06 "},
        {{GameType::Fruit2, 3}, "os_face os_food01_12_1 "},
        {{GameType::Game_Spring_Festival2, 2}, "os_food03_05 os_food01_06 "},
    };
    for (const auto& [question, clips] : narrations) {
        EventManager::SendMessage(InternalEvt::CMD_VEDIO_SHOW, question);
        ASSERT_TRUE(RunUntil([this] { return !TakeErrors().empty(); })) << "the page has no video to play";
        std::string spoken;
        for (const std::string& line : TakeTrace())
            if (line.starts_with("sound voice"))
                spoken += FileNameOf(line) + " ";
        EXPECT_EQ(spoken, clips);
    }
}

TEST_F(DrawLevel, ADrawingThatCannotBeShownStillLetsTheStoryBegin)
{
    EventManager::AddListener(InternalEvt::CMD_GAME_VIEW_TAKE_PHOTO_COMPLETE,
                              {this, [this](const EventArgument&) { heard += "story "; }});
    for (const std::string& path : {std::string(), DataFolder() + "/missing.png"}) {
        EventManager::SendMessage(InternalEvt::CMD_TIPS_SHOW, path);
        RunSeconds(0.2);
        EXPECT_FALSE(ctrl->Get("TipsView/Mask")->IsActive());
    }
    EXPECT_EQ(heard, "story story ");
}

} // namespace
} // namespace Zelto::Draw
