#include "games/cardalphabet/tree/data/game_data_manager.h"

#include "engine/storage/inside_folder.h"
#include "foundation/analytics/event_tracker.h"
#include "recognition/services/card_service.h"

namespace Zelto::Card::Alphabet {
namespace {

constexpr char kLevelFile[] = "payload.json";

} // namespace

GameDataManager::GameDataManager() : BookDataManager("card/alphabet")
{
    GameSave::Register();
}

GameDataManager& GameDataManager::GetInstance()
{
    static GameDataManager sInstance;
    return sInstance;
}

std::optional<BookPayload> GameDataManager::GetBookPayload() const
{
    const std::vector<BookPayload> books = GetBookPayloads();
    return books.empty() ? std::nullopt : std::optional(books.front());
}

bool GameDataManager::IsResourceDownloaded() const
{
    const std::optional<BookPayload> book = GetBookPayload();
    const auto hasLevelFile = [this](int type) { return FileExists(GetResource(type, kLevelFile).value()); };
    return book && EditionOf(*book) == book->md5sum && std::ranges::all_of(GetSupportGameTypes(), hasLevelFile) &&
           HasZipOf(*book);
}

BookDataManager::Path GameDataManager::GetResource(int type, const std::string& name) const
{
    const std::optional<BookPayload> book = GetBookPayload();
    if (name.empty())
        Log::E("Resource name is null!");
    else if (!StaysInsideFolder(name))
        Log::E("Resource name is invalid: {}", name);
    else if (!book)
        Log::E("Current game book payload is null!");
    else
        return fmt::format("{}/{}/{}", PackFolder(*book), type, name);
    return std::nullopt;
}

std::vector<Level> GameDataManager::GetLevels(int type)
{
    if (mPayloadCaches.contains(type))
        return mPayloadCaches.at(type);
    const std::optional<std::vector<Level>> levels = ReadRecord<std::vector<Level>>(GetResource(type, kLevelFile));
    if (!levels || !std::ranges::all_of(*levels, &Level::Verify))
        return {Test()};
    return mPayloadCaches[type] = *levels;
}

std::optional<Level> GameDataManager::GetCurLevelData()
{
    const std::vector<Level> levels = GetCurTypeData();
    return mCurrentGameLevel < std::ssize(levels) ? std::optional(levels[mCurrentGameLevel]) : std::nullopt;
}

Level GameDataManager::Test()
{
    using enum PlayType;
    return {.questions = {{RECONGNIZE, "A", "", -1, "", 10, -1},
                          {RECONGNIZE, "B", "", -1, "", 10, -1},
                          {GUESS, "Apple", "", 0, "an Apple", 20, -2},
                          {GUESS, "Banana", "", 0, "a Banana", 20, -2}},
            .mode = Level::kOrdinary,
            .content = {"A", "a", "B", "C"},
            .scoreMax = 60};
}

void GameDataManager::SetLevelPlace(int score, int questionId)
{
    GameSave::Level& entry = GameSave::Read()->LevelAt(mCurrentGameLevel);
    entry.lastScore = score;
    entry.lastQuestionId = questionId;
}

void GameDataManager::SaveLevel(int starCount, int score, int questionId)
{
    GameSave::Level& entry = GameSave::Read()->LevelAt(mCurrentGameLevel);
    entry.starCount = std::max(starCount, entry.starCount);
    entry.maxScore = std::max(score, entry.maxScore);
    SetLevelPlace(score, questionId);
    PlayerSaveDataManager::GetInstance().WriteChanged();
}

void GameDataManager::SetLevelCompleted(int starCount, int score, int questionId)
{
    const std::shared_ptr<GameSave> save = GameSave::Read();
    const int next = mCurrentGameLevel + 1;
    const bool hasStar = std::max(starCount, save->LevelAt(mCurrentGameLevel).starCount) >= 1;
    if (hasStar && next < std::ssize(GetCurTypeData()) && save->LevelAt(next).starCount < 0) {
        save->LevelAt(next).starCount = 0;
        EventTracker::SendEvent("tree_alphabet_back", {{"level", std::to_string(next)}});
    }
    SaveLevel(starCount, score, questionId);
    PlayerSaveDataManager::GetInstance().Flush(true);
}

void GameDataManager::OpenRecognition()
{
    CardService::Watch();
    SetSDKState(true);
}

void GameDataManager::CloseRecognition()
{
    CardService::Disable();
    SetSDKState(false);
}

} // namespace Zelto::Card::Alphabet
