/*
 * Leads from a tap on a level to its game: the play time is checked, the button's index becomes a
 * page and the page a scene key, and behind the curtain the page is set and the scene loaded.
 * Derived classes supply the series, the pages and the look of the buttons. Two switches hold taps
 * back: the scroll view is off during an unlock, and isEnterinGame stays set once a game is being
 * opened.
 */
#include "games/books/frame/map/level_select.h"

#include "engine/motion/tween.h"
#include "engine/scene/scene.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "foundation/audio/audio_manager.h"
#include "foundation/navigation/game_scene_manager.h"
#include "games/books/frame/map/book_entrance.h"
#include "games/kit/pause/reminder.h"
#include "shell/kit/click_action.h"
#include "shell/kit/hints/floating_animation.h"
#include "shell/loading/scene_transfer.h"
#include "shell/parents/game_play_time_manager.h"

namespace Zelto::PictureBook {
namespace {

constexpr float kUnlockScrollSeconds = 2, kUnlockEffectSeconds = 1.5f;

// Shows either the lock or the number. ComeBackToOpenLevels relies on this: it takes a button with
// a visible number for an open level.
void ShowLock(const Button& button, bool isLocked)
{
    button.Get("Image")->SetActive(isLocked);
    button.Get("Text")->SetActive(!isLocked);
}

} // namespace

void LevelSelect::OnCreated()
{
    mScroller = Get<ScrollView>("Background");
    mNaviBack = Get<SlideButton>("NaviBack");
    mFingerAnim = Get(kLandscape)->Get("FingerAnimation");
    mButtons = Get(kLandscape)->AllInTree<Button>(Hidden::Include);
    // The index is the button's place in mButtons and goes unchanged to OnLevelTapped, PageOfLevel
    // and OnEntering, so the order of the buttons in the tree decides which level they open.
    for (int index = 0; index < std::ssize(mButtons); ++index)
        mButtons[index]->onClick.Add({this, [this, index] { OnLevelClick(index); }});
    mScroller->Get<Reminder>()->onSpeaking.Add({this, &LevelSelect::ComeBackToOpenLevels});
    ClickAction::Bind(Get<Button>("NaviBack"), {this, [this] {
                                                    SceneTransfer::CloseIfPresent({this, &LevelSelect::LoadMap});
                                                }});
}

void LevelSelect::OnStarted()
{
    if (!Books().HasBook()) {
        Log::E("The level select has no book: \"{}\"", Books().GetGameBookId());
        return LoadMap();
    }
    AudioManager::GetInstance()->PlayBackgroundMusic("Au_bg_2");
    mFingerAnim->SetActive(false);
    mNaviBack->DismissImmediately();
    SetUp();
    for (const Ref<Button>& button : mButtons)
        button->Get<FloatingAnimation>()->SetEnabled(true);
}

void LevelSelect::LoadMap() const
{
    GameSceneManager::LoadSceneAsync(mMapScene);
}

void LevelSelect::DressLevel(Button& button, int index, bool isUnlocked)
{
    button.Get<Text>("Text")->text = std::to_string(index + 1);
    button.clickable = isUnlocked;
    ShowLock(button, !isUnlocked);
}

// The number stays hidden even for a complete book, so the reminder doesn't count a prize among
// the open levels. Only the picture in the lock's place changes.
void LevelSelect::DressPrize(Button& button, bool isBookComplete)
{
    ShowLock(button, true);
    button.Get<Image>("Image")->sprite =
        LoadSprite(isBookComplete ? "App/Sprites/Button_14_25" : "App/Sprites/Button_10");
}

void LevelSelect::ComeBackToOpenLevels()
{
    std::vector<Ref<Object>> open;
    for (const Ref<Button>& button : mButtons)
        if (button->Get("Text")->IsActive())
            open.push_back(button->object());
    Reminder::ComeBackTo(open);
}

float LevelSelect::GetLevelPosition(const Button& button) const
{
    const float window = mScroller->object().Size().x, content = mScroller->content->Size().x;
    // The anchored position is taken from the middle of the content; half the width makes it a
    // distance from the left edge.
    const float x = content / 2 + button.object().AnchoredPosition().x;
    // With a window of 1000, a content of 3000 and x = 2000 this is (2000 - 500) / 2000 = 0.75. A
    // button near an edge can't reach the middle and is clamped: x = 200 gives 0. Content that
    // fits the window has nothing to scroll, and the test also keeps the divisor above zero.
    return content > window ? Clamp01((x - window / 2) / (content - window)) : 0;
}

void LevelSelect::PlayUnlockEffect(Ref<Button> button)
{
    const auto burst = [this, button] {
        const Ref<Object> effect = UnlokEffect->Copy(button->object());
        effect->SetLocalPosition({});
        Scene::DestroyAfter(effect, kUnlockEffectSeconds);
        mScroller->SetEnabled(true);
        ShowLock(*button, false);
        mNaviBack->Show();
    };
    // The lock is put back even if the button is already dressed as open, so that there is one to
    // burst on arrival.
    ShowLock(*button, true);
    // Keeps the child from scrolling or tapping a level on the way. `burst` has to switch it on
    // again, or the levels would stay dead.
    mScroller->SetEnabled(false);
    TweenScrollX(mScroller, GetLevelPosition(*button), kUnlockScrollSeconds)
        .SetEase(Ease::InOutCubic)
        .OnComplete({this, burst});
}

void LevelSelect::OnLevelClick(int index)
{
    if (!mScroller->IsEnabled())
        return;
    // Comes before the check of the play time, so it also hears of taps that open no game.
    OnLevelTapped(index);
    AudioManager::PlayButtonClickEffect();
    GamePlayTimeManager::VerifyGameTime(object(), {this, [this, index] { EnterGame(index); }});
}

void LevelSelect::EnterGame(int index)
{
    const std::optional<int> page = isEnterinGame ? std::nullopt : PageOfLevel(index);
    const Action openGame = page ? WayToPage(*page) : Action();
    if (!openGame)
        return;
    // Set only when there is a way to the page, so after an apology the child can still choose
    // another level. Nothing resets it, as the scene is about to be left.
    isEnterinGame = true;
    SceneTransfer::CloseIfPresent({this, [this, index, openGame] {
                                       mFingerAnim->SetActive(false);
                                       OnEntering(index);
                                       openGame();
                                   }});
}

Action LevelSelect::WayToPage(int page)
{
    // Looked up before the curtain shuts, so a page without a scene leaves the child here with the
    // current page unchanged.
    const std::optional<std::string> scene = Books().SceneKeyOf(std::to_string(page));
    if (!scene) {
        ApologiseForBook(object());
        return {};
    }
    return {this, [this, page, scene] {
                // The page has to be set before the load, as the new scene works on the series'
                // current page.
                Books().SetGamePage(std::to_string(page));
                GameSceneManager::LoadScene(*scene);
            }};
}

} // namespace Zelto::PictureBook
