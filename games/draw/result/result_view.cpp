#include "games/draw/result/result_view.h"

#include "engine/ui/text.h"
#include "foundation/behaviour/scene_object_generator.h"
#include "games/draw/data/game_data_manager.h"
#include "games/frame/packs/pack_picture.h"
#include "games/kit/skeletons/change_skin_util.h"

namespace Zelto::Draw {
namespace {

constexpr Vec3 kStoryPlace{0, 40, 0}, kStoryScale{2, 2, 1};

} // namespace

COMPONENT(ResultView);

void ResultView::OnCreated()
{
    BaseResultView::OnCreated();
    mChapter = GameDataManager::GetInstance().GetCurrentGameChapterID();
    mLevel = GameDataManager::GetInstance().GetCurrentGameLevelID();
    Zelto::AddOnClickListener(mPlayAgainUI->Get("returnBtn"), {this, [this] { LeaveToLevels(); }});
    Zelto::AddOnClickListener(mPlayAgainUI->Get("backBtn"), {this, [this] { LeaveToChapters("DrawMap"); }});
}

void ResultView::MarkCompleted()
{
    GameSave::Read()->BookAt(mChapter).SetLevelComplished(mLevel);
}

void ResultView::ShowResultSkele()
{
    mResultUI->Get<Text>("img_camera/result_title")->text = Common::storyTitle[mChapter][mLevel];
    ShowResultUI();

    const Ref<Template> story = GameDataManager::GetInstance().collectStorys[Common::LevelIndex(mChapter, mLevel)];
    if (!story)
        return Log::W("The photo stays empty: collectStory{} is not loaded", GameId());
    const Ref<Object> copy =
        SceneObjectGenerator::CreateByParent(mResultUI->Get("skeleMask/skeleBg"), story, kStoryPlace, {}, kStoryScale);
    if (const std::string skin = GameSave::Read()->BookAt(mChapter).LevelAt(mLevel).collectImgPath; !skin.empty())
        ChangeSkinUtil::ChangeSkeletonSkin(copy->Find<Puppet>("Skele"), skin);
}

void ResultView::ShowQuestionPictures()
{
    GameDataManager& data = GameDataManager::GetInstance();
    const std::string lastPage = data.GetGamePageId();
    const std::shared_ptr<PagePayload> page = data.GetPagePayload();
    const int variants = page ? int(page->Teaching().realImage.size()) : 0;
    // This play has been counted, so these are the pictures of the next one.
    const int variant = variants > 0 ? GameSave::Read()->PlayCountOf(mChapter, mLevel) % variants : 0;

    const bool hasTwoPages = Common::IsHadTwoStorys[mChapter][mLevel] == 1;
    mPlayAgainUI->Get("Type0")->SetActive(hasTwoPages);
    mPlayAgainUI->Get("Type1")->SetActive(!hasTwoPages);
    if (hasTwoPages) {
        ShowQuestion("Type0/img1", lastPage, variant);
        ShowQuestion("Type0/img0", std::to_string(std::atoi(lastPage.c_str()) - 1), variant);
    } else {
        ShowQuestion("Type1/img0", lastPage, variant);
    }
}

void ResultView::ShowQuestion(std::string_view imagePath, const std::string& pageId, int variant)
{
    const Ref<Image> image = mPlayAgainUI->Get<Image>(imagePath);
    image->SetActive(false);

    GameDataManager& data = GameDataManager::GetInstance();
    const std::shared_ptr<PagePayload> page = data.GetPagePayload(pageId);
    const std::string file = page ? EntryOrEmpty(page->Teaching().questionImage, variant) : "";
    if (file.empty())
        return;
    LoadPackPicture<SpritePtr>(data.GetResource(pageId, file), {this, [image](SpritePtr sprite) {
                                                                    image->sprite = sprite;
                                                                    image->SetNativeSize();
                                                                    image->SetActive(sprite != nullptr);
                                                                }});
}

bool& ResultView::IsPlayedPlayAgainTips()
{
    return GameSave::Read()->isPlayedPlayAgainTips;
}

int ResultView::GameId() const
{
    return Common::LevelIndex(mChapter, mLevel) + 1;
}

} // namespace Zelto::Draw
