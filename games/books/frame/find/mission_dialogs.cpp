/*
 * Plays the ending of a find game as a chain in which each step starts the next: the board rises,
 * the pictures drop, the stars are stored and shown, the button comes up, and a tap on it sends
 * the board away and calls back. Show has to come first, as the later steps read the scene and the
 * callback it keeps. The resting places come from the layout: a movement reads its object's place,
 * shifts the object away and lets it return.
 */
#include "games/books/frame/find/mission_dialogs.h"

#include "engine/ui/canvas.h"
#include "engine/widgets/button.h"
#include "games/books/frame/dialogs/stars_controller.h"

namespace Zelto::PictureBook {
namespace {

constexpr float kBoardOvershoot = 100, kMissionButtonRise = 1200;
constexpr float kDropSeconds = 0.6f, kDropOvershoot = 1.2f;

/// Ease::OutBack, with a smaller bounce.
float Dropped(float t)
{
    // Runs from 0 at t = 0 to 1 at t = 1 and overshoots in between: t = 0.5 gives 1 + 0.25 * (2.2
    // * -0.5 + 1.2) = 1.025, and the peak is about 1.05 near t = 0.64.
    const float left = t - 1;
    return 1 + left * left * ((kDropOvershoot + 1) * left + kDropOvershoot);
}

} // namespace

COMPONENT(MissionAccomplishedUIController);

Tween RisingBoard::BackgroundMove(const Ref<Object>& board) const
{
    // Has to be read before the board is moved, or the start below the screen would become its
    // goal.
    const float home = board->LocalPosition().y;
    const float screenHeight = object().AllInAncestors<Canvas>().back()->object().Size().y;
    // With a screen 1000 high and a board 600 high this is -800, so the top edge of a centred
    // board lies at -500, just at the screen's lower edge.
    board->SetAnchoredPosition({0, -(screenHeight + board->Size().y) / 2});
    return Sequence()
        .Append(TweenAnchoredY(board, home + kBoardOvershoot, 0.5f).SetEase(Ease::Linear))
        .Append(TweenAnchoredY(board, home, 0.3f).SetEase(Ease::Linear));
}

void MissionAccomplishedUIController::OnCreated()
{
    Get<Button>("BG/Button_1")->onClick.Add({this, &MissionAccomplishedUIController::BackgroundMoveOut});
    mImage_23_Items = Get("BG/Image_23")->AllInTree<Image>(Hidden::Include);
    for (const Ref<Image>& slot : mImage_23_Items)
        slot->SetActive(false);
    Get("BG/Button_1")->SetActive(false);
    Get("BG/Image_54")->SetActive(false);
}

void MissionAccomplishedUIController::Show(Ref<FindGame> scene, Action doneCallback)
{
    mScene = scene;
    mDoneCallback = std::move(doneCallback);
    SetActive(true);
    BackgroundMove(Get("BG")).OnComplete({this, [this] { Start(DropAnimationThread()); }});
}

Routine MissionAccomplishedUIController::DropAnimationThread()
{
    const std::vector<BookPage::Question>& questions = mScene->GetPagePayload().question;
    // Questions beyond the number of slots get no picture, and slots beyond the number of
    // questions stay hidden.
    for (size_t i = 0; i < std::min(questions.size(), mImage_23_Items.size()); ++i) {
        const auto drop = [this, i](SpritePtr picture) { Drop(mImage_23_Items[i], picture); };
        mScene->LoadImageFromBook(questions[i].questionImage, {this, drop}, true);
        // A longer pause parts the two halves: of 6 pictures, the third is followed by 0.4
        // seconds. A single question never gets it, as 1 / 2 is 0.
        co_await Seconds(i + 1 == questions.size() / 2 ? 0.4 : 0.2);
    }
    co_await Seconds(1.6);
    ShowStars(mScene->newStars, {this, &MissionAccomplishedUIController::OfferButton});
}

void MissionAccomplishedUIController::Drop(const Ref<Image>& slot, SpritePtr picture)
{
    const Vec2 home = slot->object().AnchoredPosition();
    const float height = (object().Size().y + Get("BG/Image_54")->Size().y) / 2;
    // Past 1, Dropped makes the offset negative, so with a height of 1000 the picture sinks about
    // 53 below its slot before it settles.
    const auto fall = [=](float t) { slot->object().SetAnchoredPosition(home + Vec2{0, height * (1 - Dropped(t))}); };
    // Lifts the slot before it is shown, so that it doesn't appear at its resting place first.
    fall(0);
    slot->SetActive(true);
    slot->SetLoaded(picture);
    PlayMajorEffectAudio("Au#_HL_31");
    TweenValue(0, 1, kDropSeconds, {this, fall}, slot->object()).SetEase(Ease::Linear);
}

void MissionAccomplishedUIController::ShowStars(int newStars, Action showStarsCallBack) const
{
    // Stored before the show, and for zero stars too, so the result doesn't depend on the
    // animation reaching its end.
    UpdatePlayerStars(newStars);
    if (newStars <= 0)
        return showStarsCallBack();
    const Ref<StarsController> award = Get<StarsController>("BG/StarController");
    award->SetActive(true);
    award->Show(newStars, std::move(showStarsCallBack));
}

void MissionAccomplishedUIController::OfferButton()
{
    const Ref<Object> button = Get("BG/Button_1");
    const Vec2 home = button->AnchoredPosition();
    PlayMinorEffectAudio("Au_#11");
    button->SetActive(true);
    button->SetAnchoredPosition(home - Vec2{0, kMissionButtonRise});
    TweenAnchoredPosition(button, home, 0.4f);
}

void MissionAccomplishedUIController::BackgroundMoveOut()
{
    Get<Button>("BG/Button_1")->clickable = false; // A second tap would start the ending twice.
    TweenAnchoredPosition(Get("BG"), {0, -object().Size().y}, 1);
    // Runs beside the slide, not after it. Both take 1 second and have to be changed together, or
    // the callback comes before the board is gone.
    TweenWait(1, mDoneCallback);
}

} // namespace Zelto::PictureBook
