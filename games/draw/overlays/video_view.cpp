/*
 * Looks up what is spoken before a question's video. Narrations maps a game type to its lines in
 * speaking order, and a line holds either one clip or one for each variant. IntroductionOf picks a
 * clip from each line by question id and hands the list to the base class, which plays it. The
 * other overrides give the base class the page data and the game id, both from the one
 * GameDataManager.
 */
#include "games/draw/overlays/video_view.h"

#include "games/draw/data/game_data_manager.h"

namespace Zelto::Draw {
namespace {

constexpr float kFruitPopSeconds = 0.5f;

/// One clip, or one for each variant of the question.
using NarrationLine = std::vector<std::string>;

/// The stem, followed by each of the digits.
NarrationLine Variants(const std::string& stem, std::string_view digits = "123")
{
    // For the stem "os_food01_04_" and the digits "132" the line is os_food01_04_1,
    // os_food01_04_3, os_food01_04_2: the order of the digits is the order of the question ids.
    NarrationLine line;
    for (const char digit : digits)
        line.push_back(stem + digit);
    return line;
}

const std::map<GameType, std::vector<NarrationLine>>& Narrations()
{
    using enum GameType;
    static const NarrationLine ready{"os_food03_05"}, watch{"os_food01_06"};
    // Built on the first call and shared from then on. The order of the lines is the order of
    // speech.
    static const std::map<GameType, std::vector<NarrationLine>> narrations{
        {CLOSESTOOL, {{"os_draw01_3"}}},
        {SHOWER, {{"os_draw01_9"}}},
        {Fruit1, {Variants("os_food01_04_", "132"), Variants("os_food01_05_", "132"), watch}},
        {Fruit2, {Variants("os_food01_11_"), {"os_food01_12_1"}}},
        {Penguin, {{"os_food02_03"}, {"os_food02_04"}, watch}},
        {Food_Pancake, {{"os_food03_03"}, Variants("os_food03_04_"), ready, watch}},
        {Food_Pizza1, {{"os_food04_03"}, Variants("os_food04_04_"), ready, watch}},
        {Food_Pizza2, {{"os_food04_05"}, Variants("os_food04_06_"), ready, watch}},
        {Castle1, {{"os_game01_03"}, ready, watch}},
        {Castle2, {Variants("os_game01_05_"), ready, watch}},
        {Game_Electric_Toy, {Variants("game/os_game04_03_"), ready, watch}},
        {Game_Treasure_Hunter1, {{"game/os_game03_03"}, ready, watch}},
        {Game_Treasure_Hunter2, {{"game/os_game03_05"}, ready, watch}},
        {Game_Spring_Festival1, {{"game/os_game02_03"}, ready, watch}},
        {Game_Spring_Festival2, {ready, watch}},
        {Sport_Fly_Kite, {{"sport/os_sport02_03"}, {"sport/os_sport02_04"}, ready, watch}},
        {Sport_Boomerang, {{"sport/os_sport01_03"}, ready, watch}},
        {Sport_Surfing, {Variants("sport/os_sport03_03_0"), ready, watch}},
        {Sport_Near_Tree, {Variants("sport/os_sport04_03_0"), ready, watch}},
        {Traffic_Cross_River1, {{"traffic/os_traffic03_03"}, ready, watch}},
        {Traffic_Cross_River2, {Variants("traffic/os_traffic03_05_"), ready, watch}},
        {Traffic_Fly_Sky, {{"traffic/os_traffic04_04"}, ready, watch}},
        {Traffic_Train_trip, {{"traffic/os_traffic01_04"}, ready, watch}},
    };
    return narrations;
}

} // namespace

COMPONENT(VideoView);

BookDataManager& VideoView::Books() const
{
    return GameDataManager::GetInstance();
}

int VideoView::GameId() const
{
    return GameDataManager::GetInstance().GetGameId();
}

std::optional<TeachingOverlay::Introduction> VideoView::IntroductionOf(GameQuestion question) const
{
    // This test also guards `at` below, which throws for a missing type.
    if (!Narrations().contains(question.gameType))
        return std::nullopt;

    Introduction introduction{.folder = "Draw/Audios"};
    if (question.gameType == GameType::Fruit1 || question.gameType == GameType::Fruit2)
        introduction.popSeconds = kFruitPopSeconds;
    // A line of one clip serves any question id. Fruit1 with id 1 gives os_food01_04_3,
    // os_food01_05_3 and os_food01_06; an empty entry is left out.
    for (const NarrationLine& line : Narrations().at(question.gameType))
        if (std::string clip = EntryOrEmpty(line, line.size() == 1 ? 0 : question.questionId); !clip.empty())
            introduction.clips.push_back(std::move(clip));
    return introduction;
}

} // namespace Zelto::Draw
