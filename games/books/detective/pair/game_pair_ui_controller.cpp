/*
 * Runs a search against the clock for the two things on a page that belong together. After the
 * introduction StartGame starts the clock, and ShowQuestion turns recognition on. Each point
 * arrives in SetPosition, and a hit flies into a free box through ShowItemMove. With both boxes
 * full, SetMatchResult leads either to the result dialog and the closing plot, or back to the
 * question with the boxes emptied. `mFinished` is shared by all these paths and settles whether
 * the last pick or GameOver came first.
 */
#include "games/books/detective/pair/game_pair_ui_controller.h"

#include "engine/base/random.h"
#include "foundation/navigation/game_scene_manager.h"
#include "foundation/utils/time_utils.h"
#include "games/books/detective/frame/closing_plot.h"
#include "games/books/detective/frame/dialogs.h"
#include "games/books/frame/find/find_rules.h"
#include "games/kit/plots/plot_animation_controller.h"
#include "shell/kit/click_action.h"
#include "shell/loading/scene_transfer.h"
#include "shell/parents/game_play_time_manager.h"

namespace Zelto::TOLV {
namespace {

constexpr float kSecondsToPoint = 5; // Who hears what to do needs as long for each thing.
// At difficulty 2 this leaves 120 - 2 * 20 = 80 seconds.
constexpr float kPairSeconds = 120, kPairSecondsLessForEachDifficulty = 20;
constexpr Shake kWrongPlaceShake{.strength = {40, 40, 0}, .vibrato = 80, .randomness = 100, .wholeUnits = true};
constexpr float kCatCrouch = 300, kCatJump = 400;
constexpr const char* kBoxNames[] = {"Image_17_1", "Image_17_2"};

} // namespace

COMPONENT(GamePairUIController);

void GamePairUIController::AttachGameScene(Ref<GamePair> scene, Action doneCallback)
{
    // The duration sent in PlayEnding counts from here, so it includes the introduction.
    mGameStartTime = TimeUtils::TimeInMillseconds();
    mGameScene = scene;
    mDoneCallback = std::move(doneCallback);
    for (size_t i = 0; i < mItems.size(); ++i) {
        const BookPage::Area& area = At(scene->GetPagePayload().validArea, i);
        mItems[i] = {.area = area, .x = area.Center().x, .y = area.Center().y};
    }
}

void GamePairUIController::OnCreated()
{
    mBook = Get("Page/Book");
    mIP = Get<Puppet>("Guide/IP");
    mIndicator = Get<CanvasGroup>("GamePairMenu/Aids/CV_state");
    mIndicatorHome = mIndicator->object().LocalPosition();
    mStarBar = Get<StarProgressBar>("Match/StarProgressBar");
    mPortal = Get<Particles>("Match/SoftPortalPurple");
    for (size_t i = 0; i < mSelectBox.size(); ++i) {
        const std::string name = kBoxNames[i];
        const Ref<Object> frame = Get("Match/" + name);
        // One name leads to the frame, the flying picture and the mask on the page. The home is
        // read here because OnStarted moves the frame away from it. ShowItemMove uses the same
        // local position for the picture, so the parents of both have to agree in their
        // coordinates.
        mSelectBox[i] = {.frame = frame,
                         .picture = Get("Match/Items/" + name + "_item"),
                         .mask = mBook->Get("BG/" + name + "_mask"),
                         .removeButton = frame->Get("Button_17"),
                         .home = frame->LocalPosition()};
    }
    BindButtons();
}

void GamePairUIController::BindButtons()
{
    const auto bind = [this](std::string_view path, std::string event, Action then) {
        Get<Button>(path)->onClick.Add({this, [=, this] {
                                            mGameScene->SendGameEvent(event);
                                            ClickAction::Create(then)();
                                        }});
    };
    const Action leave = [] { GameDataManager::GetInstance().LoadLevelScene(); };
    bind("GamePairMenu/Button_13", "detective_pair_click_back", leave);
    bind("GameOver/NaviBack", "detective_pair_timeout_exit", leave);
    bind("GameOver/NaviRetry", "detective_pair_timeout_retry",
         {this, [this] { GamePlayTimeManager::PassToNextGame(object(), GameSceneManager::ReloadGameScene); }});
    // The box is captured by reference, which holds because the boxes are members and live as long
    // as this screen.
    for (Box& box : mSelectBox)
        ClickAction::Bind(box.removeButton->Get<Button>(), {this, [this, &box] { ShowItemRemove(box); }});
    ClickAction::AddTriggerListener(Get("BG"), {this, &GamePairUIController::OnBGClick});

    Get<Button>("test1")->onClick.Add({this, [this] {
                                           // Draws from all the things, so it can hit one that is
                                           // already chosen, which then counts as a mistake.
                                           const Item& item = mItems[RandomInt(0, mItems.size())];
                                           SetPosition(item.x, item.y);
                                       }});
    Get<Button>("test2")->onClick.Add({this, [this] { SetPosition(0, 0); }});
    Get<Button>("test3")->onClick.Add({this, [this] {
                                           // Wins without any pick, so the boxes may be empty in
                                           // everything that follows.
                                           if (!mFinished)
                                               Start(SetMatchResult(true));
                                       }});
    if (HostValues::DEBUG)
        Show(Get("test1"), Get("test2"), Get("test3"));
}

void GamePairUIController::OnStarted()
{
    const auto showPage = [this](SpritePtr page) {
        mBook->Get<Image>("BG/Support")->SetLoaded(page);
        Show(mBook);
    };
    mGameScene->LoadSupportImage({this, showPage});
    mGameScene->LoadBookImage({this, [this](SpritePtr picture) { Get<Image>("BG")->SetLoaded(picture); }});

    // Puts the book out of sight on the right, by half the screen and its own width. StartGame
    // slides it back to 0, and likewise brings the indicator and the frames home from where they
    // are moved below.
    mBook->SetAnchoredPosition(mBook->AnchoredPosition() + Vec2{object().Size().x / 2 + mBook->Size().x, 0});
    mIndicator->object().SetLocalPosition(mIndicatorHome - Vec3{0, OFFSET, 0});
    for (const Box& box : mSelectBox)
        box.frame->SetLocalPosition(box.home + Vec3{0, 2 * OFFSET, 0});

    const Action begin{this, &GamePairUIController::ShowIP};
    SceneTransfer::OpenIfPresent({this, [this, begin] { mGameScene->ShowGamePageVerifyDialog(begin); }});
}

void GamePairUIController::ShowIP()
{
    After(0.1, [this] { Start(StartGame()); });
}

Routine GamePairUIController::StartGame()
{
    const Ref<Object> cat = mIP->object();
    const Vec3 catHome = cat->LocalPosition();
    // clang-format off
    Hide(cat);  TweenAnchoredX(mBook, 0, 1);                                    co_await Seconds(1);
    // The jump ends at the home noted above, so the cat has to be lowered first to leap up into
    // view.
    cat->SetLocalPosition(catHome - Vec3{0, kCatCrouch, 0});  Show(cat);
        Effect("Au#_HL_37");  TweenLocalJump(cat, catHome, kCatJump, 1, 0.8f);  co_await Seconds(0.8);
    Plays(mIP, "guancha", Looping);                                             co_await Voice("Au_IP1_18d");
    // clang-format on
    for (const Box& box : mSelectBox)
        TweenLocalPosition(box.frame, box.home, 1);
    TweenLocalPosition(mIndicator->object(), mIndicatorHome, 1);
    co_await Seconds(1);

    Show(mStarBar);
    // The clock starts after the spoken introduction, so listening costs no time.
    mStarBar->StartProgress(kPairSeconds - kPairSecondsLessForEachDifficulty * int(mGameScene->GetGameDifficulty()),
                            {this, &GamePairUIController::GameOver});
    Effect("Au#_HL_37");
    TweenScale(cat, 0, 1);
    ShowQuestion();
    Get<GameNaviBackButton>("GamePairMenu/Button_13")->Show();
}

// Opens the next turn, be it the first, after a pick, after a wrong pair or when the child has
// long done nothing. It can be called repeatedly, and does nothing once the game is decided.
void GamePairUIController::ShowQuestion()
{
    if (mFinished)
        return;
    // SetMatchResult hid the frames, so after a wrong pair they have to come back.
    for (const Box& box : mSelectBox)
        Show(box.frame);
    mGameScene->EnableRecognition();
    mAsking.Stop(); // Who points again at once has not been asked yet.
    mAsking = Start(AskOnceSeen());
}

Routine GamePairUIController::AskOnceSeen()
{
    co_await BookService::LookAgain();
    // Speaking waits until the page is in view without a finger that is new or being looked at. A
    // held book ends the wait too, but then nothing is said here, as GoOn starts a reminder of its
    // own. A pick made meanwhile has turned recognition off, which silences the question as well.
    co_await Until([this] {
        return mGameScene->IsHeld() ||
               (mGameScene->IsPageThere() && !mGameScene->IsLookingAtFinger() && !mGameScene->IsFingerNew());
    });
    if (!mGameScene->IsHeld() && mGameScene->IsRecognitionEnabled())
        co_await Ask();
}

// Gives none both for a place beside everything and for a thing already chosen. The things
// themselves go before their cards, so where a card reaches over a neighbour, the neighbour wins.
GamePairUIController::Item* GamePairUIController::FreeItemAt(Point2f place)
{
    auto item = std::ranges::find_if(mItems, [=](const Item& one) { return one.Selected(place.x, place.y); });
    if (item == mItems.end()) // Beside the things their cards count.
        item = std::ranges::find_if(mItems, [=](const Item& one) { return one.IsOnCard(place); });
    return item == mItems.end() || item->selected ? nullptr : &*item;
}

void GamePairUIController::SetPosition(float x, float y)
{
    Item* const item = FreeItemAt({x, y});
    if (!item)
        return OnAnswerFaild();
    Effect("Au_#28");
    // The first empty box is taken. If the child has emptied the first box and kept the second,
    // the next pick goes into the first.
    if (const auto box = std::ranges::find(mSelectBox, nullptr, &Box::item); box != mSelectBox.end())
        Start(ShowItemMove(&*box, item));
}

void GamePairUIController::Hold()
{
    mReminder.Stop();
    mStarBar->Pause();
}

void GamePairUIController::GoOn()
{
    // Once the pair is found the clock must stay paused, since its star count is still to be read.
    if (mFinished)
        return;
    mStarBar->Resume();
    mReminder = Start(Remind());
}

/// A finger that held the book as it was laid back has chosen nothing, unless it is still there afterwards.
Routine GamePairUIController::Remind()
{
    co_await Ask();
    BookService::SetMotionOneshot();
}

void GamePairUIController::OnFrame()
{
    // Waiting counts while the child could answer: the clock is shown, recognition is on and the
    // page is there.
    if (mPatience.IsOver(mStarBar->IsActive() && mGameScene->IsRecognitionEnabled() && mGameScene->IsPageThere()))
        ShowQuestion();
}

/// Nothing that the time would run out over.
Routine GamePairUIController::Ask() const
{
    // With both boxes empty the voice needs more than 10 seconds on the clock, with one empty more
    // than 5.
    const auto missing = std::ranges::count(mSelectBox, nullptr, &Box::item);
    if (mStarBar->SecondsLeft() > missing * kSecondsToPoint)
        co_await Voice(missing == 1 ? "Au_IP1_28b" : "Au_IP1_28a");
}

void GamePairUIController::OnAnswerFaild()
{
    Effect("Au_#16");
    mBookShake.KillAtEnd(); // Or the book would come to rest where this shake finds it.
    mBookShake = ShakePosition(mBook, 2, kWrongPlaceShake);
}

// Follows the book as it stands at this moment, slid or shaken. Callers therefore end the shake
// first, or the picture would start or land beside its thing.
Vec3 GamePairUIController::PlaceOnPage(const Item& item) const
{
    const Ref<Object> page = mBook->Get("BG");
    const Vec2 place = page->ToWorld() * PictureBook::PlaceOfPagePoint({item.x, item.y}, page->Size());
    return {place.x, place.y, 0};
}

bool GamePairUIController::IsTwin(const Item& item) const
{
    // The first answer of the page lists the ids of the things that belong together.
    return std::ranges::count(mGameScene->GetPagePayload().answer.front().answersID, item.area.id) > 0;
}

Routine GamePairUIController::ShowItemMove(Box* box, Item* item)
{
    // No further point may come in while the picture flies, as it would fill the second box in the
    // middle of this routine. ShowQuestion turns recognition on again.
    mGameScene->DisableRecognition();
    box->item = item;
    item->selected = true;
    const bool isFull = std::ranges::all_of(mSelectBox, &Box::item);
    // Decided before anything is shown: if the time runs out during the flight, GameOver finds the
    // game finished and leaves the win alone.
    mFinished = isFull && IsTwin(*mSelectBox[0].item) && IsTwin(*mSelectBox[1].item);
    // With two picks the verdict is on its way, and taking one back would empty a box under it.
    if (isFull)
        Hide(mSelectBox[0].removeButton, mSelectBox[1].removeButton);
    if (mFinished) // What has been ticked counts, though it is still to be shown.
        mStarBar->Pause();

    mBookShake.KillAtEnd();
    KillTweens(box->picture); // It may be flying back still.
    const auto show = [picture = box->picture](SpritePtr loaded) { picture->Get<Image>()->SetLoaded(loaded); };
    mGameScene->LoadImageFromBook(item->area.validAreaImage, {this, show}, true);
    // Both start on the thing itself. The mask stays there on the page while the picture flies to
    // its box.
    for (const Ref<Object>& part : {box->picture, box->mask}) {
        part->SetWorldPosition(PlaceOnPage(*item));
        Show(part);
    }
    TweenLocalPosition(box->picture, box->home, 1);
    co_await Seconds(1);

    if (!isFull) {
        Show(box->removeButton);
        ShowQuestion();
        co_return;
    }
    co_await Seconds(0.5);
    // Out of the way for the verdict. OnMatchFaild brings it back, and after a win it stays
    // hidden.
    mIndicator->alpha = 0;
    co_await SetMatchResult(mFinished);
}

void GamePairUIController::ShowItemRemove(Box& box)
{
    // The box is free at once, though its picture flies for another second. A second call finds it
    // empty and does nothing.
    Item* const item = std::exchange(box.item, nullptr);
    if (!item)
        return;
    item->selected = false;
    Hide(box.removeButton);
    mBookShake.KillAtEnd();
    const auto arrive = [&box, this] {
        Hide(box.picture, box.mask);
        BookService::SetMotionOneshot(); // The finger may lie there still.
    };
    TweenWorldPosition(box.picture, PlaceOnPage(*item), 1).OnComplete({this, arrive});
}

Routine GamePairUIController::SetMatchResult(bool matched)
{
    // Set again here because the test button comes straight to this routine, past ShowItemMove.
    mFinished = matched;
    for (const Box& box : mSelectBox) {
        Hide(box.frame);
        // Both pictures fly to the same point, the origin of their parent, and so meet there.
        TweenLocalPosition(box.picture, {}, 1);
    }
    TweenScale(Get("Match/Spotlight"), 1, 0.6f).SetEase(Ease::OutBack);
    mPortal->Play();
    Effect("Au_#36");
    if (matched) {
        // The win is stored before the two seconds of show, so it no longer depends on the dialog
        // and the plot that follow.
        mGameScene->OnStarUpdate(mStarBar->GetStarCount());
        Voice("Au_IP1_53");
    }
    co_await Seconds(2);

    mPortal->Stop();
    TweenScale(Get("Match/Spotlight"), 0, 0.2f);
    if (matched)
        OnMatchSuccess();
    else
        co_await OnMatchFaild();
}

Routine GamePairUIController::OnMatchFaild()
{
    if (mFinished)
        co_return;
    Effect("Au_#17");
    // Both things go back, also one that was right, and can be chosen again.
    for (Box& box : mSelectBox)
        ShowItemRemove(box);
    co_await Voice("Au_IP1_30");
    co_await Seconds(2);
    // Undoes the hiding in ShowItemMove before the next turn begins.
    mIndicator->alpha = 1;
    ShowQuestion();
}

void GamePairUIController::OnMatchSuccess()
{
    Hide(mStarBar, Get("Match/Items"), mBook);
    Effect("Au_#18");
    const int stars = mStarBar->GetStarCount();
    mGameScene->SendGameEvent(fmt::format("detective_pair_star{}", stars));

    const Item* const first = mSelectBox[0].item; // None after the test button.
    const BookPage::Answer& answer = mGameScene->GetPagePayload().answer.front();
    // The dialog is still hidden at this point, so the search has to include hidden objects. It
    // gets the stars of the play before as well as the new ones, and PlayEnding as its callback.
    object()
        .FindInTree<TakePictureResultUIController>(Hidden::Include)
        ->Show(first ? mGameScene->Books().GetResource(first->area.validAreaImage).value_or("") : "",
               answer.answerCNText, answer.answerCNAudio, answer.answerENText, answer.answerENAudio,
               answer.answerDescAudio, stars, mGameScene->oldStars, {this, &GamePairUIController::PlayEnding});
}

void GamePairUIController::PlayEnding()
{
    const auto onTold = [this] {
        // The save and the event come before the callback, which marks the game as played and ends
        // it.
        GameSave::Read()->plot5Played = true;
        mGameScene->SendGameEvent("detective_pair_game_duration",
                                  (TimeUtils::TimeInMillseconds() - mGameStartTime) / 1000);
        mDoneCallback();
    };
    PlayClosingPlot(object(), mGameScene->GetPagePayload(), {this, onTold});
}

// Called by the star bar when the time is up. While the book is held, a finger is being looked at
// or a voice is speaking, it puts itself off by a tenth of a second and asks again, so a last pick
// can still win.
void GamePairUIController::GameOver()
{
    // What was pointed at in time counts, and what is being said of it is heard out. A turned page comes first.
    if (mGameScene->IsHeld() || mGameScene->IsLookingAtFinger() || IsDubAudioPlaying())
        return void(After(0.1, {this, &GamePairUIController::GameOver}));
    // Leaves a game that is already decided alone. Otherwise the flag is set in the same step,
    // which keeps ShowQuestion and GoOn from opening another turn.
    if (std::exchange(mFinished, true))
        return;
    // Ends questions, reminders and flights that are still under way, so that none of them goes on
    // behind the closing screen.
    StopTasks();
    KillAllTweens();
    mPortal->Stop();
    Effect("Au#_HL_75");
    mGameScene->DisableRecognition();

    After(0.1, [this] {
        const Ref<Puppet> cat = Get("GameOver/overDetective")->FindInTree<Puppet>();
        PlotAnimationController::instance->ChangeAnimationState(cat, "tanqi2", Looping, "tanqi1", 1.233f);
    });
    Voice("Au_IP1_31");
    Get("Guide")->MakeLast();
    Show(mIP, Get("GameOver"));
    mGameScene->SendGameEvent("detective_pair_timeout");
}

} // namespace Zelto::TOLV
