/*
 * Runs the dinosaur album. On creation PlayLock loads the pictures, dresses the cards already
 * revealed, leaves the others as shadows, and then reveals new rescues one after the other. Until
 * that is done the tabs cannot be clicked and the back button stays hidden. In the saved animals,
 * `isUnlocked` marks a rescue and `isPlayLockEffect` that its reveal has been shown; both decide
 * how a card starts out. The second tab is rebuilt from the saved rescues whenever it opens, and a
 * click on one of its cards slides in an introduction, which takes the back button's place.
 */
#include "games/cardnumber/dinosaur/map/collect_view.h"

#include "engine/layout/layout.h"
#include "engine/time/clock.h"
#include "engine/widgets/toggle.h"
#include "games/frame/packs/pack_picture.h"
#include "games/kit/pause/reminder.h"
#include "shell/kit/click_action.h"
#include "shell/kit/fit/fits_screen.h"

namespace Zelto::CardNumber {
namespace {

using Common::kDinosaurCount;

constexpr float kScrollSeconds = 0.8f, kBarFillSpeed = 0.1f;
constexpr float kFlyingCardFromY = -2000, kFlyingCardScale = 2;
/// Whoever is still in the ice is a shadow, as on the map: violet, whatever the dinosaur's own colours are.
constexpr Color kShadow = Color::Hex(0x8A2EFF).WithAlpha(.6f);
constexpr float kIntroFromY = 2668, kIntroAwayY = 2688, kIntroSeconds = 0.5f;

/// How far the grid is scrolled to show this dinosaur.
float ScrollFor(int id, int columns)
{
    // In three columns, ids 0 to 5 fill the first two rows and need no scrolling. In two columns
    // the steps come at ids 4 and 8, every two rows.
    return columns == 3 ? (id < 6 ? 0 : 750) : (id < 4 ? 0 : id < 8 ? 1110 : 1890);
}

bool IsRevealed(const Animal& animal)
{
    // A rescue that is unlocked but has not had its reveal is still new, and PlayLock shows it as
    // a shadow first.
    return animal.isUnlocked && animal.isPlayLockEffect;
}

Pending<SpritePtr> AlbumPicture(std::string_view kind, int id)
{
    const GameDataManager& data = GameDataManager::GetInstance();
    const Pending<SpritePtr> picture;
    const bool hasPack = !data.GetGamePageId().empty();
    LoadPackPicture<SpritePtr>(hasPack ? data.GetResource(fmt::format("{}{}{}.png", data.collectImg, kind, id + 1))
                                       : std::nullopt,
                               picture.Setter());
    return picture;
}

} // namespace

COMPONENT(CollectView);

void CollectView::OnCreated()
{
    back = Get("back");
    body = Get("bg_collect");
    grid = body->Get("Type1Obj/ScrollView/Viewport/Content");
    list = body->Get("Type2Obj/ScrollView/Viewport/Content");
    intro = body->Get("Intro");
    progressBar = body->Get<Image>("Type1Obj/Progress/Image");

    back->Get<Button>()->onClick.Add({this, &CollectView::OnClickBackBtn});
    for (const int tab : {1, 2})
        body->Get<Toggle>(fmt::format("ToggleType{}", tab))->onChanged.Add({this, [this, tab](bool isOn) {
                                                                                if (isOn)
                                                                                    ShowTab(tab);
                                                                            }});
    OnClick("bg_collect/Intro/returnBtn", {this, &CollectView::OnClickReturn});
    Hide(intro, back);
    // Comes last, as the routine works with the objects looked up above and ends by showing the
    // back button hidden here.
    Start(PlayLock());
}

void CollectView::OnShown()
{
    ShowProgress(int(std::ranges::count_if(Save()->mapAnimals, IsRevealed)));
    body->Get<Toggle>("ToggleType1")->SetOn(true);
    // Called outright, so that the first tab is shown even if its toggle was already on.
    ShowTab(1);
}

void CollectView::OnFrame()
{
    for (const Ref<Object>& content : {grid, list})
        content->Get<GridLayout>()->columns = IsLying() ? 3 : 2; // As wide as the panel then is.
    Get<Reminder>()->SetEnabled(back->IsActive() || intro->IsActive()); // It speaks of their arrow.
    // Reveal sets the goal and clears it again. One more dinosaur is 1/12 of the bar, which takes
    // about 0.83 seconds at this speed; ShowProgress then sets the exact value, whatever the last
    // frame added.
    if (mFillingTo && progressBar->fillAmount <= *mFillingTo)
        progressBar->fillAmount += Clock::FrameTime() * kBarFillSpeed;
}

void CollectView::OnClickBackBtn()
{
    SetActive(false);
    StopVoice();
    // The flag is cleared as it is read, so the command goes out only on the first return to the
    // map.
    if (std::exchange(Save()->isFirstCollectToMap, false))
        Send(CMD_FIRST_COLLECT_TO_MAP);
}

// The twelve kinds

Routine CollectView::LoadImages()
{
    // All at once: one after the other, they keep the child waiting before an empty album.
    struct Loads
    {
        Pending<SpritePtr> frame, dinosaur, largeFrame;
    };
    std::vector<Loads> loads;
    for (int id = 0; id < kDinosaurCount; ++id)
        loads.push_back({AlbumPicture("img_zierrahmen", id), AlbumPicture("img_dragon", id),
                         AlbumPicture("img_zierrahmen_big", id)});
    // The loads are already under way, so waiting for them in order takes no longer than the
    // slowest one.
    for (int id = 0; id < kDinosaurCount; ++id) {
        mPictures[id].frame = co_await loads[id].frame;
        Log::I("index1:{}", id);
        mPictures[id].dinosaur = co_await loads[id].dinosaur;
        Log::I("index2:{}", id);
        mPictures[id].largeFrame = co_await loads[id].largeFrame;
        Log::I("index3:{}", id);
    }
}

Routine CollectView::PlayLock()
{
    const auto allowTabs = [this](bool isAllowed) {
        body->Get<Toggle>("ToggleType1")->clickable = body->Get<Toggle>("ToggleType2")->clickable = isAllowed;
    };
    // The reveals play on the first tab, and ShowTab would hide it in the middle of one.
    allowTabs(false);
    co_await LoadImages();
    for (int id = 0; id < kDinosaurCount; ++id) {
        if (IsRevealed(Save()->mapAnimals[id])) {
            Dress(*grid->Child(id), id);
            Show(grid->Child(id)->Child(1));
        } else if (mPictures[id].dinosaur) {
            const Ref<Image> shadow = grid->Child(id)->Get<Image>("lockBg/Image");
            shadow->sprite = mPictures[id].dinosaur;
            shadow->color = kShadow;
        }
    }

    // `revealed` counts the rescues passed so far in order of id. If ids 0, 1 and 2 are unlocked
    // and only 2 is new, the bar stands at 2/12 when its reveal begins and is filled to 3/12.
    // Waiting for each Reveal keeps two cards from flying at once.
    for (int id = 0, revealed = 0; id < kDinosaurCount; ++id) {
        if (!Save()->mapAnimals[id].isUnlocked)
            continue;
        if (!Save()->mapAnimals[id].isPlayLockEffect)
            co_await Reveal(id, revealed);
        ShowProgress(++revealed);
    }
    allowTabs(true);
    Show(back);
}

// clang-format off
Routine CollectView::Reveal(int id, int revealedBefore)
{
    const Ref<Object> item = grid->Child(id), seal = item->Child(1);
    const Ref<Puppet> sparkle = body->Get<Puppet>("Type1Obj/Progress/Skele");
    // Stops at the end of the content: if the grid is 600 taller than its viewport, 750 becomes
    // 600.
    const float scroll = std::min(ScrollFor(id, grid->Get<GridLayout>()->columns),
                                  grid->Size().y - grid->Parent()->Size().y);
                                                                          co_await TweenAnchoredY(grid, scroll, scroll > 0 ? kScrollSeconds : 0);
    const Ref<Object> card = Template::Load("CardNumber/collect_type1")->Copy(body);
    Dress(*card, id);  card->SetLocalPosition({0, kFlyingCardFromY});  card->SetScale(kFlyingCardScale);
        TweenLocalY(card, 0, 0.5f);  Effect("effect_gatheractive01_1", DRAW);
                                                                          co_await Seconds(1);
    TweenWorldPosition(card, seal->WorldPosition(), 0.5f);  // Above its neighbours all the way.
        TweenScale(card, 1, 0.5f);                                        co_await Seconds(0.5);
    card->Destroy();  Dress(*item, id);  Show(seal, sparkle);  Effect("effect_tipstar");
        mFillingTo = float(revealedBefore + 1) / kDinosaurCount;          co_await Plays(sparkle, "effect");
    // Marked only at the very end, so a reveal that does not get this far still counts as new.
    Hide(sparkle);  mFillingTo.reset();  Save()->mapAnimals[id].isPlayLockEffect = true;
}
// clang-format on

/// A picture that could not be loaded leaves the card as it is.
void CollectView::Dress(Object& card, int id, bool isLarge) const
{
    const Pictures& pictures = mPictures[id];
    if (const SpritePtr& frame = isLarge ? pictures.largeFrame : pictures.frame)
        card.Get<Image>("lockBg")->sprite = frame;
    const Ref<Image> dinosaur = card.Get<Image>("lockBg/Image");
    // Takes away the violet that PlayLock gives a shadow.
    dinosaur->color = {};
    if (pictures.dinosaur)
        dinosaur->sprite = pictures.dinosaur;
}

void CollectView::ShowProgress(int revealed)
{
    body->Get<Text>("Type1Obj/Progress/Text")->text = fmt::format("{}/{}", revealed, kDinosaurCount);
    // Without the cast, the integer division would give 0 for all but a full album.
    progressBar->fillAmount = float(revealed) / kDinosaurCount;
}

// The rescues

void CollectView::ShowTab(int number)
{
    AudioManager::PlayButtonClickEffect();
    body->Get("Type1Obj")->SetActive(number == 1);
    body->Get("Type2Obj")->SetActive(number == 2);
    if (number == 2)
        RefreshType2Data();
}

void CollectView::RefreshType2Data()
{
    DestroyChildren(list);
    for (const Animal& animal : Save()->collectedAnimals) {
        // The id is used as an index into the pictures, so one outside their range gets no card.
        if (animal.id < 0 || animal.id >= kDinosaurCount)
            continue;
        const Ref<Object> entry = Template::Load("CardNumber/collect_type2")->Copy(list);
        Dress(*entry, animal.id, true);
        // `animal` is captured by value, as the loop's reference is gone by the time of a click.
        ClickAction::Bind(entry->Get<Button>(), {this, [this, animal] { OnClickDragon(animal); }});
    }
}

void CollectView::OnClickDragon(const Animal& animal)
{
    // Ends a slide still under way, or two routines would move the introduction at once.
    // OnClickReturn does the same.
    mIntroMove.Stop();
    mIntroMove = Start(ShowIntro(animal.id));
}

void CollectView::OnClickReturn()
{
    mIntroMove.Stop();
    mIntroMove = Start(HideIntro());
}

// clang-format off
Routine CollectView::ShowIntro(int id)
{
    Log::I("----animalid:{}", id);
    intro->SetLocalPosition({0, kIntroFromY});  Show(intro);  Hide(back);
        Introduce(*intro, id);                                            co_await TweenLocalY(intro, 0, kIntroSeconds);
    Describe(id);
}

Routine CollectView::HideIntro()
{
    // Slides from wherever the introduction is, even if it was stopped halfway in. The back button
    // returns only once it is away.
    StopVoice();                                                          co_await TweenLocalY(intro, kIntroAwayY, kIntroSeconds);
    Hide(intro);  Show(back);
}
// clang-format on

} // namespace Zelto::CardNumber
