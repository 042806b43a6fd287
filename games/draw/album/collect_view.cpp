/*
 * Runs a picture album: each chapter has a page of four pictures, and the pages lie side by side
 * in a ring around the selected one. Init builds the pictures once; every showing then puts places
 * and states back from the save and reveals what is new on the first page. An arrow slides two
 * pages, after which the rest are laid out anew, the drawings put on and the new pictures
 * revealed. Whether the shadow is active is the shared sign of a zoomed picture, which revealing,
 * turning the screen and closing all consult.
 */
#include "games/draw/album/collect_view.h"

#include "engine/storage/files.h"
#include "engine/ui/image.h"
#include "foundation/audio/audio_manager.h"
#include "foundation/behaviour/scene_object_generator.h"
#include "games/draw/album/keepsake.h"
#include "games/draw/data/game_data_manager.h"
#include "games/frame/drawing/audio_path.h"
#include "games/frame/drawing/map/base_map_scene.h"
#include "shell/kit/click_action.h"
#include "shell/kit/fit/fits_screen.h"

namespace Zelto::Draw {
namespace {

/// Where a page's pictures hang: two above two, or all in a row.
struct Hanging
{
    Vec2 places[kLevelsInChapter], zoomed;
    float pageSpacing;
};
constexpr Hanging kUpright{{{-330, 80}, {330, 80}, {-330, -645}, {330, -645}}, {}, 2050};
constexpr Hanging kLying{{{-990, 60}, {-330, 60}, {330, 60}, {990, 60}}, {0, 170}, 3400};
// Where the other three pictures go while one is zoomed, in the order of the levels.
constexpr Vec2 kItemsAside[kLevelsInChapter] = {{-1720, 1020}, {1720, 1020}, {-1720, -1585}, {1720, -1585}};
constexpr Vec3 kZoomedScale{2, 2, 1}, kRestingScale{1, 1, 1};
constexpr float mMoveTime = 0.5f; // Of a zoom, in seconds.

constexpr float kPageWidth = 1310, kWidestPage = 1480; ///< With a margin at both sides.
constexpr float kLyingScale = 1.25f, kTurnSeconds = 0.3f;
// With page 0 selected, pages 1 and 2 lie to the right and page 3 at -2, so the place at -1 is the
// empty one.
constexpr int kPagePlaces = 5; // Around the selected page; one of them stays empty.

constexpr char kRevealEffect[] = "AnimalMath/Prefabs/collectGet1";
constexpr float kRevealScale = 1.2f, kRevealSwellSeconds = 0.3f, kRevealPause = 2;

const Hanging& Pictures()
{
    return IsLying() ? kLying : kUpright;
}

// Returns a reference into the save, so the flag that Reveal sets through it is set in the save
// itself.
GameSave::Book::Level& SavedLevel(int chapter, int level)
{
    return GameSave::Read()->BookAt(chapter).LevelAt(level);
}

void ShowStory(const Ref<Object>& item, bool shows)
{
    item->Get("ImageGray")->SetActive(!shows);
    // BuildItem adds an "Image" only where the level has a template, so there may be none.
    if (const Ref<Object> story = item->Find("Image"))
        story->SetActive(shows);
}

} // namespace

COMPONENT(CollectView);

Ref<Object> CollectView::Page(int chapter) const
{
    return Get(fmt::format("bg1/bg2/content{}", chapter));
}

// Levels count from 0 but the objects from 1: level 0 is "img1". Pages count from 0 in both.
Ref<Object> CollectView::Item(int chapter, int level) const
{
    return Page(chapter)->Get(fmt::format("img{}", level + 1));
}

void CollectView::OnCreated()
{
    ClickAction::Bind(Get<Button>("back"), {this, &CollectView::Close});
    ClickAction::Bind(Get<Button>("homeBtn"), {this, [this] { Start(CloseToChapters()); }});
}

// Call it once, before the first showing: OnShown and the zoom use the title and shadow found
// here, and a second call would hang a second story in the items.
void CollectView::Init()
{
    mTitle = Get("bg1/bg2/title");
    mShadow = Get("bg1/bg2/shadow");
    ClickAction::Bind(mTitle->Get<Button>("arrowL"), {this, [this] { OnClickArrow(-1); }});
    ClickAction::Bind(mTitle->Get<Button>("arrowR"), {this, [this] { OnClickArrow(1); }});
    ClickAction::Bind(mShadow->Get<Button>(), {this, [this] { SetZoomed(std::nullopt); }});
    mShadow->SetActive(false);
    Select(0);
    for (int chapter = 0; chapter < kChapters; ++chapter)
        for (int level = 0; level < kLevelsInChapter; ++level)
            BuildItem(chapter, level);
}

// The grey picture starts out visible; OnShown and Reveal decide later which of the two is seen.
void CollectView::BuildItem(int chapter, int level)
{
    const Ref<Object> item = Item(chapter, level);
    item->Get("ImageGray")->SetActive(true);
    item->Get<Image>("ImageGray/Story")->sprite =
        At(object().FindInAncestors<BaseMapScene>()->SpriteLevels_normal, LevelIndex(chapter, level));
    ClickAction::Bind(item->Get<Button>(), {this, [this, chapter, level] { OnClickItem(chapter, level); }});
    if (const Ref<Template> story = GameDataManager::GetInstance().collectStorys[LevelIndex(chapter, level)]) {
        const Ref<Object> copy = SceneObjectGenerator::CreateByParent(item, story, {}, {}, kRestingScale);
        // ShowStory and changeSkin look the copy up by this name.
        copy->name = "Image";
        copy->MakeFirst();
    }
}

// Closing may have cut a turn, a reveal or the end of a zoom short, so everything is put back in its place.
void CollectView::OnShown()
{
    lockMove = false;
    mWasLying = IsLying();
    HangPictures();
    for (int chapter = 0; chapter < kChapters; ++chapter) {
        for (int level = 0; level < kLevelsInChapter; ++level) {
            const GameSave::Book::Level& saved = SavedLevel(chapter, level);
            // A level that is finished but not yet celebrated is left out: it keeps its grey
            // picture until Reveal reaches it.
            if (!saved.complished || saved.isPlayedCollectUnlock)
                ShowStory(Item(chapter, level), saved.complished);
        }
    }
    // LayOutPages measures from the selected page, so the selection comes first.
    Select(0);
    LayOutPages();
    // The handle is kept because this reveal, unlike one after a turn, leaves the arrows free, and
    // an arrow must be able to stop it.
    mOpeningReveal = Start(Reveal(true));
}

void CollectView::OnFrame()
{
    // During a page turn mWasLying keeps its old value, so a change of orientation is still
    // noticed in the first frame after it.
    if (mPageTurn.IsAlive() || mWasLying == IsLying())
        return;
    mWasLying = IsLying();
    // Before HangPictures, which kills the tweens that this starts and puts the pictures in place
    // at once.
    if (mShadow->IsActive())
        SetZoomed(std::nullopt);
    HangPictures();
    LayOutPages();
}

void CollectView::HangPictures() const
{
    for (int chapter = 0; chapter < kChapters; ++chapter) {
        for (int level = 0; level < kLevelsInChapter; ++level) {
            const Ref<Object> item = Item(chapter, level);
            KillTweens(item); // It may still be flying to its place of before the turn.
            item->SetScale(kRestingScale);
            item->SetLocalPosition(Pictures().places[level]);
        }
    }
}

void CollectView::changeSkin()
{
    for (int level = 0; level < kLevelsInChapter; ++level) {
        const GameSave::Book::Level& saved = SavedLevel(select, level);
        // A saved path whose file is gone leaves the picture undressed. A level without a story
        // gives a null puppet, which DressKeepsake accepts.
        if (saved.complished && !saved.collectImgPath.empty() && FileExists(saved.collectImgPath))
            DressKeepsake(Item(select, level)->Find<Puppet>("Image/Skele"), saved.collectImgPath);
    }
}

// Changes only the number and the title; moving the pages is left to LayOutPages and TurnPage.
void CollectView::Select(int chapter)
{
    select = chapter;
    mTitle->Get<Image>()->sprite = At(titleArray, chapter);
}

void CollectView::LayOutPages()
{
    // Upright, a width of 1310 gives scale 1, and from 1480 on it stays at about 1.13.
    Get("bg1/bg2")->SetScale(IsLying() ? kLyingScale : std::min(object().Size().x, kWidestPage) / kPageWidth);
    for (int chapter = 0; chapter < kChapters; ++chapter) {
        int distance = chapter - select;
        // Takes the shorter way round the ring: from page 3, page 0 is at -3, which becomes 2, so
        // it comes in from the right.
        if (std::abs(distance) > kPagePlaces / 2)
            distance += distance > 0 ? -kPagePlaces : kPagePlaces;
        Page(chapter)->SetLocalPosition({float(distance) * Pictures().pageSpacing, 0});
    }
    Page(select)->MakeLast();
}

void CollectView::OnClickArrow(int direction)
{
    if (lockMove)
        return;
    StopDubAudio();        // That a picture is missing is told of what can be seen.
    mOpeningReveal.Stop(); // What it has not shown yet waits until its page is back.
    Start(TurnPage(direction));
}

// The lock holds until the last reveal is over, so arrow taps are dropped all that time.
Routine CollectView::TurnPage(int direction)
{
    lockMove = true;
    TweenLocalX(Page(select), float(-direction) * Pictures().pageSpacing, kTurnSeconds);
    // Between the two tweens, since the first moves the old page and the second the new one.
    // Adding kChapters keeps the number from going negative: left from page 0 is (0 - 1 + 4) % 4 =
    // 3.
    Select((select + direction + kChapters) % kChapters);
    mPageTurn = TweenLocalX(Page(select), 0, kTurnSeconds);
    co_await mPageTurn;
    // Only two pages have moved; this puts the others around the new selection.
    LayOutPages();
    changeSkin();
    co_await Reveal(false);
    lockMove = false;
}

Routine CollectView::Reveal(bool keepsEffects)
{
    for (int level = 0; level < kLevelsInChapter; ++level) {
        if (!SavedLevel(select, level).complished)
            continue;
        // While a picture is zoomed the next reveal waits, as it would play unseen or disturb the
        // zoom.
        co_await Until([this] { return !mShadow->IsActive(); });
        const Ref<Object> item = Item(select, level);
        ShowStory(item, true);
        // Reads the old flag and sets it in one step. It is set before the celebration, so one
        // that is cut short is not repeated.
        if (std::exchange(SavedLevel(select, level).isPlayedCollectUnlock, true))
            continue;
        // Not awaited: swelling and shrinking take 0.6 seconds of the pause of 2.
        Start(Celebrate(item, keepsEffects));
        co_await Seconds(kRevealPause);
    }
}

Routine CollectView::Celebrate(Ref<Object> item, bool keepsEffect)
{
    const Ref<Object> effect = Template::Load(kRevealEffect)->Copy(object());
    effect->SetWorldPosition(item->WorldPosition());
    const Ref<Puppet> burst = effect->FindInTree<Puppet>();
    burst->Play("interface");
    AudioManager::GetInstance()->PlayMajorEffectAudio(AssetCategory::DRAW, "effect_gatheractive01_1");

    co_await TweenScale(item, kRevealScale, kRevealSwellSeconds);
    burst->Play("card");
    // A zoom begun meanwhile sets the scale of all four pictures itself, and shrinking here would
    // work against it.
    if (!mShadow->IsActive())
        co_await TweenScale(item, kRestingScale, kRevealSwellSeconds);
    if (!keepsEffect)
        effect->Destroy();
}

void CollectView::OnClickItem(int chapter, int level)
{
    if (chapter != select) // Its page is on its way out.
        return;
    if (!SavedLevel(chapter, level).complished) {
        const int number = LevelIndex(chapter, level) + 1;
        AudioManager::GetInstance()->PlayAudioFromResource(_audioPath, fmt::format("role_main_09_{}", number));
    } else {
        StopDubAudio();
        // The picture may be tapped before Reveal has come to it and still be grey.
        ShowStory(Item(chapter, level), true);
        SetZoomed(level);
    }
}

// Zooms one level of the selected page, or with nullopt sends all four pictures back to their
// places.
void CollectView::SetZoomed(std::optional<int> zoomed)
{
    mShadow->SetActive(zoomed.has_value());
    mShadow->MakeLast();
    Get("back")->SetActive(!zoomed);
    mTitle->SetActive(!zoomed);
    for (int level = 0; level < kLevelsInChapter; ++level) {
        const Ref<Object> item = Item(select, level);
        // An empty optional equals no level, so without a zoom no picture is large.
        const bool isLarge = level == zoomed;
        item->Get<Button>()->clickable = !isLarge;
        KillTweens(item);
        TweenScale(item, isLarge ? kZoomedScale : kRestingScale, mMoveTime);
        // Upright with level 1 zoomed, that picture goes to the middle at double size, while level
        // 0 goes to (-1720, 1020).
        TweenLocalPosition(item,
                           isLarge  ? Pictures().zoomed
                           : zoomed ? kItemsAside[level]
                                    : Pictures().places[level],
                           mMoveTime);
    }
}

void CollectView::Close()
{
    // Before KillAllTweens: this brings the title, the back button and the shadow's state back at
    // once, while the cut movements are made good by OnShown.
    if (mShadow->IsActive()) // A picture was tapped while the album was about to close.
        SetZoomed(std::nullopt);
    StopDubAudio();
    KillAllTweens();
    SetActive(false);
    object().FindInAncestors<BaseMapScene>()->ResetMoveState();
}

Routine CollectView::CloseToChapters()
{
    const bool isZoomed = mShadow->IsActive();
    if (isZoomed)
        SetZoomed(std::nullopt);
    // Lets the picture shrink back for half a second; without a zoom there is nothing to wait for.
    co_await Seconds(isZoomed ? mMoveTime : 0);
    Close();
    object().FindInAncestors<BaseMapScene>()->ClickHomeReturnChapter();
}

} // namespace Zelto::Draw
