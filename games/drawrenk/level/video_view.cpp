/*
 * Chooses what is said before a page's teaching video. The question's game type finds an entry in
 * a fixed table, and its question id picks among the entry's clips. The result is a list of clips
 * under the pack's audio root: the page's own clip, if it has one, and then the line common to all
 * pages. A type outside the table gets no introduction at all.
 */
#include "games/drawrenk/level/video_view.h"

#include <map>

#include "games/drawrenk/data/renk_data_manager.h"

namespace Zelto::DrawRENK {
namespace {

// Has no story folder before it, as it lies in the audio root itself. It is the same clip as
// kWatch.
constexpr char kCommonNarration[] = "draw2_common_os01";

// What belongs to one page: a story's folder below the audio root, and the clips in it.
struct Narration
{
    std::string folder;
    std::vector<std::string> clips; ///< None, one, or one for each variant of the question.
};

// An entry without clips is not the same as no entry: SleepingFruit_1 still gets the common line,
// while an unlisted type gets nothing. A new page therefore needs an entry even if it has no words
// of its own.
const std::map<Draw::GameType, Narration>& Narrations()
{
    using enum Draw::GameType;
    // Built on the first call and then kept, so the references that IntroductionOf takes into it
    // stay valid.
    static const std::map<Draw::GameType, Narration> narrations{
        {MvpRENK_1, {}},
        {MvpRENK_2, {"mvp", {"draw2_mvp_os05"}}},
        {MvpRENK_3, {"mvp", {"draw2_mvp_os03_1", "draw2_mvp_os03_2", "draw2_mvp_os03_3"}}},
        {PickStar_1, {"pickstar", {"draw2_21_os04_1", "draw2_21_os04_2", "draw2_21_os04_3"}}},
        {PickStar_2, {"pickstar", {"draw2_21_os05"}}},
        {PickStar_3, {"pickstar", {"draw2_21_os06"}}},
        {Aerocraft_1, {"aerocraft", {"draw2_fly_os02"}}},
        {Moon_1, {"moon", {"draw2_moon_os01"}}},
        {Moon_2, {"moon", {"draw2_moon_os02_1", "draw2_moon_os02_2", "draw2_moon_os02_2"}}},
        {CleanRobot_1, {"cleanrobot", {"draw2_robot_os02"}}},
        {CleanRobot_2, {"cleanrobot", {"draw2_robot_os03"}}},
        {SoleSlippery_1, {"soleSlippery", {"draw2_fruit_os01_1", "draw2_fruit_os01_2", "draw2_fruit_os01_2"}}},
        {SoleSlippery_2, {"soleSlippery", {"draw2_fruit_os02"}}},
        {SerectWeapon_1, {"secretweapon", {"draw2_honey_os01"}}},
        {SerectWeapon_2, {"secretweapon", {"draw2_honey_os02"}}},
        {VertigoCamera_1, {"vertigoCamera", {"draw2_camera_os02"}}},
        {VertigoCamera_2, {"vertigoCamera", {"draw2_camera_os03"}}},
        {Magic_1, {"magic", {"draw2_magic_os02"}}},
        {Magic_2, {"magic", {"draw2_magic_os03"}}},
        {SleepingFruit_1, {}},
        {SleepingFruit_2, {}},
        {VertigoStar_1, {"vertigostar", {"draw2_vertigo_os03"}}},
        {VertigoStar_2, {"vertigostar", {"draw2_vertigo_os04"}}},
        {GlovesView_1, {"gloves", {"draw2_glove_os01"}}},
        {GlovesView_2, {"gloves", {"draw2_glove_os02_1", "draw2_glove_os02_2", "draw2_glove_os02_3"}}},
        {FierceBeast_1, {"fierceBeast", {"draw2_animal_os03_1", "draw2_animal_os03_2", "draw2_animal_os03_3"}}},
        {FierceBeast_2, {"fierceBeast", {"draw2_animal_os04_1", "draw2_animal_os04_2", "draw2_animal_os04_3"}}},
        {Stilts_1, {"stilts", {"draw2_stilts_os01"}}},
        {AwkwardRustFox_1, {"awkwardRustFox", {"draw2_awkward_os02"}}},
        {Postman_1, {"postman", {"draw2_postman_os05"}}},
        {Postman_2, {"postman", {"draw2_postman_os06"}}},
        {Postman_3, {"postman", {"draw2_postman_os07"}}},
    };
    return narrations;
}

} // namespace

COMPONENT(VideoView);

std::optional<VideoView::Introduction> VideoView::IntroductionOf(Draw::GameQuestion question) const
{
    // Checked first, because at() below throws for a type that is not in the table.
    if (!Narrations().contains(question.gameType))
        return std::nullopt;

    Introduction introduction{.folder = RENK_audioPath};
    // The story's folder is put before the clip, since the introduction has only the root as its
    // folder. When OfVariant picks "draw2_mvp_os03_2" for MvpRENK_3, the list is
    // "mvp/draw2_mvp_os03_2", then "draw2_common_os01".
    if (const auto& [folder, clips] = Narrations().at(question.gameType); !clips.empty())
        introduction.clips = {folder + "/" + RENKDataManager::GetInstance().OfVariant(clips, question.questionId)};
    // Added last, so that it follows the page's own words; without those it is the only clip.
    introduction.clips.push_back(kCommonNarration);
    return introduction;
}

} // namespace Zelto::DrawRENK
