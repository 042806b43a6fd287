#include "engine/codec/zip.h"
#include "foundation/saves/global_game_save.h"
#include "games/draw/data/game_data_manager.h"
#include "games/draw/view/draw_game_view.h"
#include "tests/support/engine_test.h"
#include "tests/support/recording_host.h"

namespace Zelto::Draw {

struct ViewWithoutStory : DrawGameView
{
    ViewWithoutStory() : DrawGameView(stories.At(3, 1)) {}
    void OnStarted() override
    {
        DrawGameView::OnStarted();
        LoadImgFinish();
    }
};
COMPONENT(ViewWithoutStory);

namespace {

/// The packs that the content step has built, unpacked where the app keeps them.
struct DrawSamplePacks : EngineTest
{
    RecordingHost host;
    GameDataManager& data = GameDataManager::GetInstance();

    DrawSamplePacks()
    {
        std::vector<BookPayload> books;
        for (const std::string book : {"draw_1", "draw_2", "draw_3", "draw_4"}) {
            ZipArchive::FromFile("build/packs/" + book + ".zip").UnpackInto(data.GetResourceCacheDir() + "/" + book);
            books.push_back({.book_name = book, .md5sum = book});
        }
        data.SetGamePayload(books);
    }

    void ExpectFiles(const std::vector<std::string>& names) const
    {
        for (const std::string& name : names)
            EXPECT_TRUE(FileExists(data.GetResource(name).value_or(""))) << name;
    }

    void ExpectPlayablePage() const
    {
        SCOPED_TRACE("page " + data.GetGamePageId());
        const std::shared_ptr<PagePayload> page = data.GetPagePayload();
        ASSERT_TRUE(page);
        EXPECT_EQ(page->FlatBackgroundArea().size(), 8u);
        EXPECT_EQ(EntryOrEmpty(page->realArea, 0).geometry.size(), 4u);

        const PagePayload::AniRealImg teaching = page->Teaching();
        const size_t variants = teaching.questionImage.size();
        EXPECT_THAT(variants, testing::AnyOf(1u, 2u, 3u));
        EXPECT_EQ(teaching.realImage.size(), variants);
        for (const auto& names : {{page->pageImage, page->supportImage},
                                  page->backgroundImage,
                                  page->androidUrls,
                                  teaching.questionImage,
                                  teaching.realImage,
                                  teaching.video})
            ExpectFiles(names);

        ASSERT_FALSE(page->animationSkeletonPoints.empty() || page->collectSkeletonPoints.empty());
        ExpectFiles({page->collectSkeletonPoints.back().atlasImage});
        for (const PagePayload::AniSkeletonPoint& target : page->animationSkeletonPoints) {
            ExpectFiles({target.atlasImage});
            EXPECT_GE(std::min({target.rotate.size(), target.alignHorizontal.size(), target.alignVertical.size(),
                                target.resizeType.size()}),
                      variants);
        }
    }
};

TEST_F(DrawSamplePacks, EachBookHoldsItsLevelsPagesWithAllThatTheyName)
{
    for (int chapter = 0; chapter < kChapters; ++chapter) {
        data.SetGameBook(data.ChapterBook(chapter));
        for (int level = 0; level < kLevelsInChapter; ++level) {
            const Story& story = stories.At(chapter, level);
            ASSERT_EQ(data.GetNextPageId(), story.drawPage);
            for (size_t page = 0; page < story.pages.size(); ++page) {
                data.SetGamePage(data.GetNextPageId());
                ExpectPlayablePage();
            }
        }
        EXPECT_EQ(data.GetNextPageId(), std::nullopt);
    }
    EXPECT_THAT(host.errors, testing::IsEmpty());
}

TEST_F(DrawSamplePacks, TheBathroomAsksForItsPageWithoutLoadingBundles)
{
    GlobalGameSave::Register();
    data.SetGameBook("draw_4");
    data.SetLevelId(3, 1);
    data.SetFirstPage("19");
    data.GetPagePayload("19")->androidUrls = {"never.bundle"};
    const Ref<Object> level = Scene::Build("Level use=Draw/Level/Level\n  Main [Zelto.Draw.ViewWithoutStory]");
    RunFrame();

    EXPECT_TRUE(level->Get("UIOpenBook")->IsActive());
    RunSeconds(1);
    EXPECT_THAT(host.errors, testing::IsEmpty());
}

} // namespace
} // namespace Zelto::Draw
