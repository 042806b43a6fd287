/*
 * Checks how the drawing game's progress is read, completed and written. Most tests put a JSON
 * text in place as the player's save file, read it back into a GameSave and then look at its
 * fields, at the file or at the question chosen from it. Books, their levels and the play counts
 * per chapter hang together by index: four books of four levels make sixteen chapters.
 */
#include "engine/storage/folders.h"
#include "games/draw/data/game_data_manager.h"
#include "games/draw/data/question_manager.h"
#include "tests/support/engine_test.h"
#include "tests/support/recording_host.h"

namespace Zelto::Draw {
namespace {

struct DrawSave : EngineTest
{
    RecordingHost host;
    GameDataManager& data = GameDataManager::GetInstance();

    // Replaces the player's save file before reading, so whatever an earlier call left there is
    // gone.
    static std::shared_ptr<GameSave> ReadFrom(std::string_view text)
    {
        WriteFile(PlayerSaveDataManager::GetInstance().GetPlayerDataDir() + "/draw.save", text);
        return GameSave::Read();
    }
};

TEST_F(DrawSave, ANewOneOwesItsGuidanceAndIsWrittenInTheCloudsShape)
{
    // Joins copies with commas; three times "x" gives "x,x,x". The item appears at least once.
    const auto repeated = [](int times, const std::string& item) {
        std::string list = item;
        while (--times > 0)
            list += "," + item;
        return list;
    };
    const std::string rest = R"(,"complished":false,"isPlayedCollectUnlock":false,"collectImgPath":""})";
    // A new book has four levels, of which only the first starts with isPlayedUnlock set. The
    // comparison is exact, so the order of the keys and their spelling belong to the format.
    const std::string book = R"({"levels":[{"isPlayedUnlock":true)" + rest + "," +
                             repeated(3, R"({"isPlayedUnlock":false)" + rest) +
                             R"(],"isPlayedUnlock":false,"startPlotPlayed":false,"endPlotPlayed":false,)"
                             R"("centerLevelIndex":0})";
    // This picture goes into an object that is not written, so the next Read must not know of it.
    GameSave::Read()->AddCollectImg(1, "not written");
    EXPECT_EQ(GameSave::Read()->Serialize(),
              R"({"books":[)" + repeated(4, book) +
                  R"(],"isFirst":true,"isFirstFood":true,"centerChapterIndex":0,"isPlayedPlayAgainTips":false,)"
                  R"("chapters":[)" +
                  repeated(16, R"({"PlayCount":0})") + "]}");
}

TEST_F(DrawSave, PicturesAreFoundAgainWhereTheFolderHasMoved)
{
    const std::string moved = DataFolder() + "/tmp/color_atlas_1.png";
    WriteFile(moved, "");
    // The first picture exists under the present data folder and its path is replaced. The second
    // has no file there, so its path stays as stored.
    const auto save = ReadFrom(R"({"books":[{"levels":[{"collectImgPath":"/old/app/tmp/color_atlas_1.png"},)"
                               R"({"collectImgPath":"/other/tablet/tmp/color_atlas_2.png"}]}]})");
    EXPECT_EQ(save->books[0].levels[0].collectImgPath, moved);
    EXPECT_EQ(save->books[0].levels[1].collectImgPath, "/other/tablet/tmp/color_atlas_2.png");
    // The new path is in the file as well, not just in memory.
    EXPECT_THAT(ReadFile(PlayerSaveDataManager::GetInstance().GetPlayerDataDir() + "/draw.save"),
                testing::HasSubstr(moved));
}

TEST_F(DrawSave, AShortListStaysAsReadUntilWhatItLacksIsUsed)
{
    const auto save = ReadFrom(R"({"books": [{"levels": [{"complished": true}]}]})");
    // A key missing from an existing save reads as false, whereas a new save starts with true.
    EXPECT_FALSE(save->isFirst);
    EXPECT_EQ(save->books.size(), 1u);
    // The chapters are filled up to sixteen on reading, while the books keep their length until
    // one is asked for.
    EXPECT_EQ(save->chapters.size(), 16u);
    EXPECT_FALSE(save->books[0].IsComplished()) << "its only level is not the book's last";

    // This reference is held while the lists grow and is used again at the end, so growing must
    // not move the levels already there.
    GameSave::Book::Level& first = save->BookAt(0).LevelAt(0);
    save->BookAt(0).SetLevelComplished(3);
    EXPECT_TRUE(save->books[0].IsComplished());
    EXPECT_FALSE(save->IsComplished()) << "three books are missing";

    save->SetPlanetComplished();
    EXPECT_TRUE(save->IsComplished());
    EXPECT_EQ(save->books.size(), 4u);
    EXPECT_TRUE(first.isPlayedUnlock);
}

TEST_F(DrawSave, ThePlaysOfALevelTakeItsQuestionsInTurn)
{
    // Level 2 of book 1 is chapter 1 * 4 + 2 = 6, the only one here with plays.
    ReadFrom(R"({"chapters": [{}, {}, {}, {}, {}, {}, {"PlayCount": 7}]})");
    data.SetLevelId(1, 2);
    // The question is the remainder of 7 plays: 7 % 3 = 1 and 7 % 1 = 0. A count of 0 cannot
    // divide, and the plays themselves come back.
    for (const auto& [count, question] : {std::pair(3, 1), {1, 0}, {0, 7}, {-1, 0}})
        EXPECT_EQ(QuestionManager::GetQuestion(count), question) << count;

    // Chapter 3 * 4 + 3 = 15 is the last of the sixteen and has not been played.
    data.SetLevelId(3, 3);
    EXPECT_EQ(QuestionManager::GetQuestion(3), 0);
}

} // namespace
} // namespace Zelto::Draw
