/*
 * Builds the pack's result page from what the story leaves behind. LoadPaintingData moves the
 * scenery into the photo, takes over the list of drawings and fills the photo layout for their
 * number, with a posing figure in place of a drawing where the story has one. Only then does it
 * show the buttons. ShowQuestionPictures uses the same list to choose its own layout, so it needs
 * LoadPaintingData to have filled it.
 */
#include "games/drawrenk/result/result_view.h"

#include "foundation/audio/audio_manager.h"
#include "games/drawrenk/data/renk_data_manager.h"
#include "games/drawrenk/level/draw_game_view.h"
#include "games/frame/packs/pack_picture.h"
#include "shell/kit/click_action.h"

namespace Zelto::DrawRENK {
namespace {

// For one, two and three paintings.
constexpr const char* kPhotoLayouts[] = {"type0", "type1", "type2"};
// Ordered by the number of pages like the photo layouts, but the names do not follow it: one page
// uses "Type1", two use "Type0".
constexpr const char* kPlayAgainLayouts[] = {"Type1", "Type0", "Type2"};
// Both tables need this many entries, since both are indexed by the number of paintings less one.
constexpr int kMostPaintings = std::ssize(kPhotoLayouts);

// Takes over the picture's parent, place among its siblings and position. The parent comes first,
// because the other two are relative to it. Scale, angles and visibility are set afresh, as the
// story may have left the figure small, mirrored or hidden.
void PutInPlaceOf(const Object& picture, Object& figure)
{
    figure.SetParent(picture.Parent(), Keep::Local);
    figure.SetPlace(picture.Place());
    figure.SetLocalPosition(picture.LocalPosition());
    figure.SetScale(1);
    figure.SetAngles({});
    figure.SetActive(true);
}

} // namespace

COMPONENT(ResultView);

void ResultView::OnCreated()
{
    BaseResultView::OnCreated();
    Get<Button>("Result/ResultUI/ReplayBtn")->onClick.Add(Unowned([] { Log::I("----重新开始游戏"); }));
    ClickAction::Bind(playAgainUITrans->Get<Button>("backBtn"), {this, [this] { LeaveToLevels(); }});
    ClickAction::Bind(playAgainUITrans->Get<Button>("homeBtn"), {this, [this] { LeaveToChapters(); }});
}

void ResultView::OnStoryEnded()
{
    AudioManager::GetInstance()->PauseBackgroundMusic();
}

Routine ResultView::LoadPaintingData()
{
    const Ref<DrawGameView> story = Get<DrawGameView>("../Main");
    // Done before the first wait, so the photo has its background while the drawings are still
    // loading.
    story->MoveSceneryTo(skeleBgTrans->Get("Mount/Scenery"));

    userPaintingsList = RENKDataManager::GetInstance().UserPaintings();
    // Paintings beyond the third are left out; there is no layout for them.
    userPaintingsList.resize(std::min<size_t>(userPaintingsList.size(), kMostPaintings));

    for (int index = 0; index < std::ssize(userPaintingsList); ++index) {
        // Two paintings use "type1" with "img0" and "img1". An empty list never gets here, so the
        // index cannot fall below 0.
        const Ref<Object> curResultTypeTrans = skeleBgTrans->Get(kPhotoLayouts[userPaintingsList.size() - 1]);
        curResultTypeTrans->SetActive(true);
        Log::I("RENK----Result:url:{}", userPaintingsList[index]);
        const Pending<SpritePtr> loaded;
        LoadPackPicture<SpritePtr>(userPaintingsList[index], loaded.Setter());
        // One picture is loaded after the other, and the buttons wait for the last.
        const SpritePtr painting = co_await loaded;
        const Ref<Image> image = curResultTypeTrans->Get<Image>(fmt::format("img{}", index));
        image->sprite = painting;
        const Ref<Puppet> figure = story->PoseForPhoto(index);
        // A picture that could not be loaded is hidden instead of showing an empty frame. It is
        // also hidden when a figure stands for it, but still gives that figure its place.
        image->SetActive(painting && !figure);
        if (figure)
            PutInPlaceOf(image->object(), figure->object());
    }
    Log::I("LoadPaintingData_End");
    ShowResultUI();
}

void ResultView::ShowQuestionPictures()
{
    const RENKDataManager& data = RENKDataManager::GetInstance();
    Log::I("---curGamePageId:{}---curChapterId:{}---curLevelId:{}---valueCount:{}", data.GetGamePageId(),
           data.GetCurrentGameChapterID(), data.GetCurrentGameLevelID(), data.PlayCount());

    // At least one, so a visit without any drawing still shows a question.
    const int pages = std::max(1, int(userPaintingsList.size()));
    const Ref<Object> layout = playAgainUITrans->Get(kPlayAgainLayouts[pages - 1]);
    layout->SetActive(true);
    // Counts back from the latest page while the images are numbered forwards: of three pages, 0
    // back goes to "img2" and 2 back to "img0".
    for (int pagesBack = 0; pagesBack < pages; ++pagesBack)
        ShowQuestion(layout->Get<Image>(fmt::format("img{}", pages - 1 - pagesBack)), pagesBack);
}

} // namespace Zelto::DrawRENK
