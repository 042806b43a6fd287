/*
 * Fills in a level's result screen: two buttons that leave it, the story picture wearing the saved
 * drawing, and the pictures of the questions. What to show is read from GameDataManager at the
 * time of the call, by the current chapter and level.
 */
#include "games/draw/result/result_view.h"

#include "foundation/behaviour/scene_object_generator.h"
#include "games/draw/album/keepsake.h"
#include "games/draw/data/game_data_manager.h"
#include "shell/kit/click_action.h"

namespace Zelto::Draw {
namespace {

constexpr Vec3 kStoryPlace{0, 40, 0}, kStoryScale{2, 2, 1};

} // namespace

COMPONENT(ResultView);

void ResultView::OnCreated()
{
    BaseResultView::OnCreated();
    ClickAction::Bind(playAgainUITrans->Get<Button>("returnBtn"), {this, [this] { LeaveToLevels(); }});
    ClickAction::Bind(playAgainUITrans->Get<Button>("backBtn"), {this, [this] { LeaveToChapters(); }});
}

void ResultView::ShowResultSkele()
{
    // Comes before the check for the story, so a story that is not loaded leaves just the photo
    // empty.
    ShowResultUI();

    const GameDataManager& data = GameDataManager::GetInstance();
    const Ref<Template> story =
        data.collectStorys[LevelIndex(data.GetCurrentGameChapterID(), data.GetCurrentGameLevelID())];
    if (!story)
        return Log::W("The photo stays empty: collectStory{} is not loaded", data.GetGameId());
    const Ref<Object> copy = SceneObjectGenerator::CreateByParent(skeleBgTrans, story, kStoryPlace, {}, kStoryScale);
    // Without a saved skin the copy keeps the look of its template.
    if (const std::string skin = data.SavedLevel().collectImgPath; !skin.empty())
        DressKeepsake(copy->Find<Puppet>("Skele"), skin);
}

void ResultView::ShowQuestionPictures()
{
    const bool hasTwoPages = GameDataManager::GetInstance().CurrentStory().pages.size() > 1;
    const Ref<Object> type0Trans = playAgainUITrans->Get("Type0"), type1Trans = playAgainUITrans->Get("Type1");
    type0Trans->SetActive(hasTwoPages);
    type1Trans->SetActive(!hasTwoPages);
    if (hasTwoPages) {
        // The numbers cross over: the first page goes to img1 and the second to img0.
        ShowQuestion(type0Trans->Get<Image>("img1"), 0);
        ShowQuestion(type0Trans->Get<Image>("img0"), 1);
    } else {
        ShowQuestion(type1Trans->Get<Image>("img0"), 0);
    }
}

} // namespace Zelto::Draw
