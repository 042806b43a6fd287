// What the keeper does in an area: the first visit, the praise after it, and the news that the next area is open.

#include "engine/device/screen.h"
#include "engine/input/input.h"
#include "engine/ui/text.h"
#include "foundation/log/log.h"
#include "games/animalmath/zoo/zoo_area.h"
#include "games/kit/pause/reminder.h"

namespace AnimalMath {
namespace {

constexpr int kHeartsToUnlock = 15;

constexpr Vec2 kHandStart{1150, -110};
constexpr float kHandEndX = 250, kHandSeconds = 1;

/// The share of the way that is left, a second.
constexpr float kArrivalPace = 6;

constexpr Vec2 kKeeperBelow{0, -2061};
constexpr float kKeeperSlideSeconds = 0.4f, kKeeperNewsRise = 930, kKeeperPraiseRise = 1000, kSpeechBoxAwayY = -2000;
constexpr float kBreathSeconds = 0.333f, kNodSeconds = 0.667f;

/// In the same words, whatever has been said since.
void LetAskAgain(const Ref<Object>& hand, AreaFacts::Speech speech)
{
    hand->FindInTree<Zelto::Reminder>(Hidden::Include)->voice = ZooWords::PathOf(speech.voice);
}

} // namespace

void ZooArea::PlayGuide()
{
    SetGuideData(GuideFlag(mFacts.area).IsSet());
    if (GameDataManager::instance.isNeedPlayGuideEnd)
        Start(PlayGuideEnd(mFacts.guideEnd));
    KeepKeeperBelow();
}

void ZooArea::SetGuideData(bool isGuided)
{
    _isGuided = isGuided;
    if (!isGuided) {
        for (const Ref<Object>& slot : noUseAnimals)
            Hide(slot);
        Show(guider);
        SetPosition(0);
        Start(ShowIP());
        return;
    }

    SetPosition(GameDataManager::instance.*mFacts.position);
    scrollRect->horizontal = true;
    if (mFacts.unlockLines.empty() || AnimalSave::Progress().sceneHeartCounts[int(mFacts.area)] < kHeartsToUnlock)
        return;
    // She tells it once after each entry from the map, until that has shown the area opening.
    const Area next = Area(int(mFacts.area) + 1);
    if (!UnlockShownFlag(next).IsSet() && !GameDataManager::instance.hasToldNews)
        mDialog = Start(UnlockGuide());
    if (!UnlockFlag(next).IsSet())
        UnlockFlag(next).Store();
}

/// With nothing to say she is seen only while she walks.
void ZooArea::KeepKeeperBelow()
{
    if (guider->IsActive())
        return;
    Show(guider);
    bipo->object().SetAnchoredPosition(kKeeperBelow);
}

/// If the album is opened meanwhile, she says it again once that has been closed.
Routine ZooArea::SayLine(std::string voice, float seconds)
{
    int openingsBefore;
    do {
        while (IsAlbumOpen())
            co_await NextFrame();
        openingsBefore = mAlbumOpenings;
        Voice(voice);
        co_await Seconds(seconds);
    } while (mAlbumOpenings != openingsBefore);
}

// clang-format off
Routine ZooArea::Say(AreaFacts::Speech speech)
{
    if (speech.drawsBreath) {
        Plays(bipo, "speak2_1");                                                  co_await Seconds(kBreathSeconds);
    }
    Plays(bipo, "speak2_2", Looping);                                             co_await SayLine(speech.voice, speech.seconds);
    if (speech.nods) {
        Plays(bipo, "speak2_3");                                                  co_await Seconds(kNodSeconds);
    }
    Plays(bipo, "idle", Looping);                                                 co_await Until([this] { return !IsAlbumOpen(); });
}
// clang-format on

Routine ZooArea::ShowIP()
{
    if (!IsGuideTargetInSight()) // On a wide screen there is nothing to swipe for.
        co_await Say(mFacts.opening);
    const Ref<Object> hand = guider->Get("HandImage");
    LetAskAgain(hand, mFacts.opening);
    hand->SetLocalPosition(kHandStart);
    Show(hand);
    TweenLocalX(hand, kHandEndX, kHandSeconds).SetLoops(kEndless);
    scrollRect->horizontal = true;
    ipSpeakOver = true;
}

/// The hand gives way to the child's own.
void ZooArea::StepGuideHand()
{
    const bool isTouched = Input::IsTouched();
    guider->Get("HandImage")->SetActive(!isTouched);
    guider->Get("GhostTrans")->SetActive(!isTouched);
    if (isTouched)
        guider->Get("HandImage")->SetLocalPosition(kHandStart);
    else
        _ghostEffect.Tick();
}

/// All of it.
bool ZooArea::IsGuideTargetInSight() const
{
    const Ref<Object> target = SlotOf(mFacts.guideTarget);
    return target->LocalPosition().x + target->Size().x / 2 + Position() <= CanvasSize().x;
}

/// Whoever sees the animal needs to swipe no further.
void ZooArea::CheckIsArrive()
{
    if (!IsGuideTargetInSight())
        return;
    scrollRect->horizontal = false;
    Hide(guider->Get("HandImage"), guider->Get("GhostTrans"));
    _isArrive = true;
    Start(PlayArrive());
}

/// The child can no longer scroll, so neither a wild swipe nor a turn of the tablet may leave the animal out of sight.
void ZooArea::KeepGuideTargetInSight()
{
    const float goal = std::min(CanvasSize().x * 2 / 3 - SlotOf(mFacts.guideTarget)->LocalPosition().x, 0.f);
    SetPosition(Lerp(Position(), goal, std::min(kArrivalPace * Clock::FrameTime(), 1.f)));
    guider->Get("ClickAnimation")
        ->SetWorldPosition(SlotOf(mFacts.guideTarget)->WorldPosition() + Vec3(mFacts.pointerShift, 0));
}

Routine ZooArea::PlayArrive()
{
    co_await Say(mFacts.arrival);
    const Ref<Object> pointer = guider->Get("ClickAnimation");
    LetAskAgain(pointer, mFacts.arrival);
    Show(pointer);
    if (mFacts.logs)
        Log::I("{}", pointer->WorldPosition().x);
}

Routine ZooArea::PlayGuideEnd(AreaFacts::Speech speech)
{
    const Prop keeper = bipo;
    const float upY = keeper->LocalPosition().y, downY = upY - kKeeperPraiseRise;
    Show(guider, guider->Get("TMask"));
    scrollRect->horizontal = false;
    // clang-format off
    Plays(bipo, "idle", Looping);  keeper->SetLocalPosition({0, downY});                  co_await Seconds(1);
    TweenLocalY(keeper, upY, kKeeperSlideSeconds);                                        co_await Seconds(0.5);
                                                                                          co_await Say(speech);
                                                                                          co_await Seconds(0.3);
    TweenLocalY(keeper, downY, kKeeperSlideSeconds);                                      co_await Seconds(0.4);
    // clang-format on
    scrollRect->horizontal = true;
    Hide(guider->Get("TMask"));
    GuideFlag(mFacts.area).Store();
    GameDataManager::instance.isNeedPlayGuideEnd = false;
    RefreshLeftRightAnimal();
}

Routine ZooArea::UnlockGuide()
{
    while (GameDataManager::instance.isNeedPlayGuideEnd) // First she praises.
        co_await NextFrame();
    Show(guider);
    bipo->object().SetAnchoredPosition(kKeeperBelow);
    TweenAnchoredY(bipo->object(), kKeeperBelow.y + kKeeperNewsRise, kKeeperSlideSeconds);
    co_await Seconds(1.4);
    Plays(bipo, "speak2_2", Looping);
    dialogTxtIndex = 0;
    mDialog = Start(PlayIpDialog(false));
}

/// The rest of the news, and the keeper's exit.
Routine ZooArea::PlayIpDialog(bool showsText)
{
    for (; dialogTxtIndex < std::ssize(mFacts.unlockLines); ++dialogTxtIndex) {
        const Commons::KeeperLine line = mFacts.unlockLines[dialogTxtIndex];
        if (showsText) {
            guider->Get("Dialog/NextBtn")->SetActive(dialogTxtIndex + 1 < std::ssize(mFacts.unlockLines));
            guider->Get<Text>("Dialog/Text")->text = line.text;
        }
        co_await SayLine(line.voice, line.seconds);
    }
    GameDataManager::instance.hasToldNews = true;
    Plays(bipo, "speak2_3");
    co_await Seconds(kNodSeconds);
    Plays(bipo, "idle", Looping);
    TweenAnchoredY(bipo->object(), kKeeperBelow.y, kKeeperSlideSeconds);
    if (showsText)
        TweenLocalY(guider->Get("Dialog"), kSpeechBoxAwayY, kKeeperSlideSeconds);
}

void ZooArea::OnClickNext()
{
    StopVoice();
    mDialog.Stop();
    ++dialogTxtIndex;
    mDialog = Start(PlayIpDialog(true));
}

} // namespace AnimalMath
