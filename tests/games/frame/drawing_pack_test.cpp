#include "engine/storage/folders.h"
#include "foundation/navigation/game_tmp_data_manager.h"
#include "foundation/saves/global_game_save.h"
#include "games/frame/drawing/base_draw_game_ctrl.h"
#include "games/frame/drawing/base_draw_game_view.h"
#include "recognition/native/zelto_lib_bridge.h"
#include "recognition/services/paint_service.h"
#include "tests/support/engine_test.h"
#include "tests/support/looks.h"
#include "tests/support/recording_host.h"

namespace Zelto::Other {

// All that a further drawing pack must say for a level to run.

struct GameSave : Draw::DrawingSaveable<GameSave>
{
    static constexpr char NAME[] = "other.save";
};

const Draw::StoryTable kNoStories;
const Draw::Story kStory{.pages = {{Draw::GameType::MvpRENK_1}}};

struct DataManager final : Draw::DrawingPack
{
    DataManager() : DrawingPack({"other", "other_", "OtherMap", "other/page", false, "", kNoStories}) {}
    void InitPayload() override { GameSave::Register(); }
    Draw::DrawingSave& Save() const override { return *GameSave::Read(); }
} otherPack;

struct Ctrl : Draw::BaseDrawGameCtrl
{
    Draw::DrawingPack& Pack() const override { return otherPack; }
};
COMPONENT(Ctrl);

struct View : Draw::BaseDrawGameView
{
    View() : BaseDrawGameView(kStory) {}
    void OnStarted() override
    {
        BaseDrawGameView::OnStarted();
        LoadImgFinish();
    }
};
COMPONENT(View);

namespace {

struct AtlasReports : PaintService
{
    using PaintService::sOnPaintAtlasCallback;
};

int sAtlasesAsked = 0;
void CountAtlas(const double*, int32_t, const char*, const char*, const char*, int32_t, int32_t, int32_t, int32_t)
{
    ++sAtlasesAsked;
}

using AnotherDrawingPack = EngineTest;

TEST_F(AnotherDrawingPack, ItsLevelUsesItsOwnFilesSaveVoiceAndMapAndMakesNoAlbumPicture)
{
    const RecordingHost host;
    ZeltoLibBridge::Substitute("zeltoopt_paint_service_gen_atlas_image", reinterpret_cast<void*>(CountAtlas));
    GlobalGameSave::Register();
    WriteFile(DataFolder() + "/other/data/sum/bookInfo.json", R"({"pagesList": ["4", "5"]})");
    WriteFile(DataFolder() + "/other/data/sum/5/label.json",
              R"({"animationSkeletonPoints": [{}, {}], "collectSkeletonPoints": [{}]})");
    otherPack.InitPayload();
    otherPack.SetGamePayload({{.book_name = "other_2", .md5sum = "sum"}});
    otherPack.SetGameBook(otherPack.ChapterBook(1));
    otherPack.SetLevelId(1, 2);
    otherPack.SetFirstPage("5");
    const Ref<Object> level = Scene::Build(R"(Level [Canvas] [Zelto.Other.Ctrl]
  Main hidden [Zelto.Other.View]
    Game
      Tips
        Flash [Puppet]
    Transfer
    Menu
      PhotoBtn [Button]
      NaviBack [Button]
  UIOpenBook use=Draw/Level/OpenBook hidden)");
    RunSeconds(1);
    EXPECT_EQ(GameSave::Read()->PlayCountOf(1, 2), 1);
    Looks::FindNoBook();
    RunSeconds(1);
    EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("other/page05"))) << "it has no such clip";

    level->Get<Ctrl>()->MakeSkins("drawing", 0);
    for (const char* atlas : {"a", "b"}) {
        AtlasReports::sOnPaintAtlasCallback.Send(atlas);
        RunFrame();
    }
    EXPECT_EQ(sAtlasesAsked, 2);

    Draw::EventManager::SendMessage(InternalEvt::CMD_GAME_VIEW_EXIT);
    EXPECT_EQ(GameTmpDataManager::instance.mTransferSceneName, "OtherMap");
    EXPECT_TRUE(otherPack.isGameingReturn);
}

} // namespace
} // namespace Zelto::Other
