/*
 * Builds a row of planets and a row of cards in the same order, so that one index names the same
 * series in both, and brings the two to rest at the same index. InitNewPlanet fills and places the
 * rows. After that Update has to run every frame: it reads the row that changed last and, when the
 * finger lifts, picks an index for MoveTo. MoveTo tweens both rows, and OnPlanetArrived then
 * settles the centre and shows the start button again. The flags moving and mIsClickBtn keep the
 * frame step from picking another target meanwhile.
 */
#include "shell/home/planet_carousel.h"

#include "engine/device/screen.h"
#include "engine/input/input.h"
#include "engine/puppet/puppet.h"
#include "engine/scene/template.h"
#include "engine/ui/image.h"
#include "foundation/audio/audio_manager.h"
#include "foundation/catalogue/series_manager.h"
#include "foundation/log/log.h"
#include "shell/kit/click_action.h"

namespace Zelto {
namespace {

constexpr float kPlanetSpacing = 1800;
constexpr float kCardSpacing = 438;
constexpr float kMoveSeconds = 0.5f;
constexpr float kLeastMove = 10; // A row that is nearer than this to its resting place has not moved.

// How far from one planet to the next the row must stand for the next one to win.
constexpr float kSnapOnwards = 0.3f;
constexpr float kSnapBackwards = 0.7f;

constexpr float kSidePlanetScale = 0.5f; // Small enough to fit whole on a lying tablet.
constexpr float kSideCard = 0.5f;        // Its scale, and its opacity.
constexpr float kDraggedCardLeast = 0.55f;
constexpr float kDraggedCardGrowth = 0.45f;

constexpr float kArrowFromCenter = 686;
constexpr float kArrowMarginWhenNarrow = 94;
constexpr float kArrowY = -840;

float RowX(const Ref<Object>& row)
{
    return row->AnchoredPosition().x;
}

void SetRowX(const Ref<Object>& row, float x)
{
    row->SetAnchoredPosition({x, row->AnchoredPosition().y});
}

/// A row begins at the left edge of a viewport that is one spacing wide, so its x is 0 with the first child centred.
Ref<Object> AppendToRow(const Ref<Object>& row, float spacing, const std::string& templatePath)
{
    const Ref<Template> original = Template::Load(templatePath);
    if (!original)
        Fail("The carousel needs {}", templatePath);
    const Ref<Object> child = original->Copy(row);
    // The count already includes the new child. With a spacing of 1800 the first planet stands at
    // 1800 - 900 = 900 from the row's left edge and the second at 3600 - 900 = 2700, so bringing
    // planet i to the centre takes a row x of -1800 * i.
    const float width = float(row->ChildCount()) * spacing;
    child->SetAnchors({0, 0.5f}, {0, 0.5f});
    child->SetAnchoredPosition({width - spacing / 2, 0});
    row->SetSize({width, row->Size().y});
    return child;
}

float CardEmphasis(const Ref<Object>& card, int centerIndex)
{
    return card->Place() == centerIndex ? 1 : kSideCard;
}

} // namespace

COMPONENT(PlanetCarousel);

void PlanetCarousel::OnBuilt()
{
    mNewScrollrect = Get<ScrollView>("Scroll View");
    mNewCardScrollrect = Get<ScrollView>("CardScrollView");
    mNewContent = mNewScrollrect->Get("Viewport/Content");
    mNewCardContent = mNewCardScrollrect->Get("Viewport/Content");
    mLeftBtn = Get("Arrows/LeftBtn");
    mRightBtn = Get("Arrows/RightBtn");
    mStartGameBtn = Get("StartGameBtn");

    ClickAction::Bind(mLeftBtn->Get<Button>(), {this, &PlanetCarousel::OnClickLeftBtn});
    ClickAction::Bind(mRightBtn->Get<Button>(), {this, &PlanetCarousel::OnClickRight});
    // Whichever row reported a change last decides whether UpdateScrollrect or
    // UpdateCardScrollrect acts on the release, so the two do not both pick a target.
    mNewScrollrect->onChanged.Add({this, [this](Vec2) { mIsClickPlanetScrollrect = true; }});
    mNewCardScrollrect->onChanged.Add({this, [this](Vec2) { mIsClickPlanetScrollrect = false; }});
    for (const Ref<ScrollView>& view : {mNewScrollrect, mNewCardScrollrect})
        view->onDragBegan.Add({this, &PlanetCarousel::OnRowGrabbed});
    UpdateScreenScale();
}

void PlanetCarousel::InitNewPlanet()
{
    SetActive(true);
    // The old children have to leave the rows before AddPlanet runs, because AppendToRow reckons
    // places from the child count.
    for (const Ref<Object>& row : {mNewContent, mNewCardContent})
        for (const Ref<Object>& child : row->Children())
            child->Destroy();
    for (const int seriesId : SeriesManager::mSupportedSeries)
        AddPlanet(seriesId);

    // Without a recent planet the carousel opens on the first one.
    int start = 0;
    for (int index = 0; index <= LastIndex(); ++index) {
        if (PlanetAt(index)->IsRecent()) {
            Log::I("----index:{}", index);
            start = index;
        }
    }
    SetScrollrectContentData(start);
    ResetLastScrollrectXPos();
    ShrinkDistantPlanets();
}

void PlanetCarousel::AddPlanet(int seriesId)
{
    Log::I("---id:{}", seriesId);
    // Card and planet are added as a pair; a series missing from one row would shift every later
    // index between the two.
    AppendToRow(mNewCardContent, kCardSpacing, fmt::format("App/Prefabs/Planet/card{}", seriesId));
    const Ref<Planet> planet =
        AppendToRow(mNewContent, kPlanetSpacing, fmt::format("App/Prefabs/Planet/plant{}", seriesId))->Get<Planet>();
    planet->object().FindInTree<Puppet>()->Loop("idle");
    ClickAction::Bind(planet->Get<Button>("btn"), {this, [this, planet] { onPlanetTapped.Send(planet); }});
}

void PlanetCarousel::SetScrollrectContentData(int index)
{
    // Puts everything at once where a finished move to this index would leave it, without tweens
    // or sound.
    SetRowX(mNewContent, float(index) * -kPlanetSpacing);
    SetRowX(mNewCardContent, float(index) * -kCardSpacing);
    centerChapterIndex = index;
    for (const Ref<Object>& card : mNewCardContent->Children()) {
        card->SetScale(CardEmphasis(card, index));
        card->Get<Image>()->SetAlpha(CardEmphasis(card, index));
    }
    ShowArrowsFor(index);
    mStartGameBtn->SetActive(true);
}

void PlanetCarousel::ResetLastScrollrectXPos()
{
    mLastPlanetScrollrectX = RowX(mNewContent);
    mLastCardScrollrectX = RowX(mNewCardContent);
}

void PlanetCarousel::StepBy(int planets)
{
    // Holds UpdateCardScrollrect back, which would otherwise scale the cards against their tweens.
    mIsClickBtn = true;
    // The centre changes before the row arrives, so two quick taps from planet 1 aim at 2 and then
    // at 3.
    centerChapterIndex = std::clamp(centerChapterIndex + planets, 0, LastIndex());
    mStartGameBtn->SetActive(false);
    MoveTo(centerChapterIndex);
}

void PlanetCarousel::ShowArrowsFor(int index)
{
    mLeftBtn->SetActive(index < LastIndex());
    mRightBtn->SetActive(index > 0);
}

// A move replaces the one before it, whose end would set the centre back and so swallow a quick tap on an arrow.
void PlanetCarousel::MoveTo(int index)
{
    mPlanetMove.Kill();
    mCardMove.Kill();
    // A row can be pulled past its end: with 3 as the last index, a release at place 3.4 asks for
    // 4 and is held to 3.
    mMoveTarget = std::clamp(index, 0, LastIndex());
    // The rest of an interrupted move counted only towards choosing this target; the new tween
    // starts from where the row really stands.
    mUnfinishedX = 0;
    MoveToChapterIndex(mMoveTarget);
    MoveToCardIndex(mMoveTarget);
}

void PlanetCarousel::MoveToChapterIndex(int index)
{
    moving = true;
    mPlanetMove = TweenAnchoredX(mNewContent, float(index) * -kPlanetSpacing, kMoveSeconds)
                      .OnComplete({this, [this, index] { OnPlanetArrived(index); }});
    ShowArrowsFor(index);
}

void PlanetCarousel::OnPlanetArrived(int index)
{
    centerChapterIndex = index;
    mIsClickBtn = moving = false;
    mStartGameBtn->SetActive(true);
    // Compared before the resting place is renewed below, so a row that springs back to the same
    // planet makes no sound.
    if (std::abs(RowX(mNewContent) - mLastPlanetScrollrectX) >= kLeastMove)
        AudioManager::GetInstance()->PlayMinorEffectAudio("effect_changeplanet");
    mLastPlanetScrollrectX = RowX(mNewContent);
}

void PlanetCarousel::MoveToCardIndex(int index)
{
    for (const Ref<Object>& card : mNewCardContent->Children()) {
        TweenScale(card, CardEmphasis(card, index), kMoveSeconds);
        TweenAlpha(card->Get<Image>(), CardEmphasis(card, index), kMoveSeconds);
    }
    // The card row only notes its own resting place; the centre and the start button wait for the
    // planet row.
    const auto onArrived = [this] {
        mIsClickBtn = false;
        mLastCardScrollrectX = RowX(mNewCardContent);
    };
    mCardMove =
        TweenAnchoredX(mNewCardContent, float(index) * -kCardSpacing, kMoveSeconds).OnComplete({this, onArrived});
}

// Children swipe faster than the rows snap. The finger takes over, and counts from the planet that was about to arrive.
void PlanetCarousel::OnRowGrabbed()
{
    if (!moving)
        return;
    mPlanetMove.Kill();
    mCardMove.Kill();
    mIsClickBtn = moving = false;
    centerChapterIndex = mMoveTarget;
    mLastPlanetScrollrectX = float(mMoveTarget) * -kPlanetSpacing;
    mLastCardScrollrectX = float(mMoveTarget) * -kCardSpacing;
    // Caught at -3000 on the way to planet 2, the row has -3600 + 3000 = -600 left. If the finger
    // then pulls it to -3700, UpdateScrollrect counts -4300, which is place 2.39, and goes on to
    // planet 3; the bare -3700 would be place 2.06 and fall back to 2.
    mUnfinishedX = mLastPlanetScrollrectX - RowX(mNewContent);
}

void PlanetCarousel::Update()
{
    // Without planets the last index is -1, and MoveTo would have no valid range to clamp to.
    if (LastIndex() >= 0) {
        UpdateScrollrect();
        UpdateCardScrollrect();
        ShrinkDistantPlanets();
    }
    UpdateScreenScale();
}

void PlanetCarousel::UpdateScrollrect()
{
    if (!mIsClickPlanetScrollrect || moving)
        return;
    const float x = RowX(mNewContent) + mUnfinishedX;
    if (std::abs(mLastPlanetScrollrectX - x) >= kLeastMove)
        mStartGameBtn->SetActive(false);

    // The bar depends on the direction, so that three tenths of a spacing are enough either way.
    // From planet 1 at -1800, a pull to -2400 is place 1.33, and 0.33 reaches 0.3, so 2 wins. A
    // pull back to -1200 is place 0.67, which stays below 0.7, so 0 wins.
    const float threshold = std::abs(mLastPlanetScrollrectX) > std::abs(x) ? kSnapBackwards : kSnapOnwards;
    const float place = x / -kPlanetSpacing;
    const int passed = int(place);
    if (Input::WasMouseReleased())
        MoveTo(place - float(passed) < threshold ? passed : passed + 1);
}

void PlanetCarousel::UpdateCardScrollrect()
{
    // An arrow's move and a drag of the planets both bring the cards along by tween, so the card
    // row's own position must not choose a target then.
    if (mIsClickBtn || mIsClickPlanetScrollrect)
        return;
    const float x = RowX(mNewCardContent);
    if (std::abs(mLastCardScrollrectX - x) >= kLeastMove)
        mStartGameBtn->SetActive(false);

    const float place = x / -kCardSpacing;
    const int nearest = int(std::nearbyint(place));
    const float off = std::abs(place - float(nearest));
    // Pulled more than half a card before the first one, the row has no child at this index.
    if (nearest < 0)
        return;

    if (nearest < LastIndex()) {
        const auto grow = [this](int index, float share) {
            // A share of 1 gives full size and a share of 0 gives 0.55. At place 1.25 card 1 has a
            // share of 0.75 and a scale of 0.8875.
            mNewCardContent->Child(index)->SetScale(share * kDraggedCardGrowth + kDraggedCardLeast);
        };
        if (place < float(nearest) && nearest > 0)
            grow(nearest - 1, off);
        grow(nearest, 1 - off);
        if (place > float(nearest) && nearest < LastIndex() - 2)
            grow(nearest + 1, off);
    }
    // While the rows snap, a tap somewhere would turn them back to the card that they are leaving.
    if (Input::WasMouseReleased() && !moving)
        MoveTo(off < 0.5f ? nearest : nearest + 1);
}

void PlanetCarousel::ShrinkDistantPlanets()
{
    // Follows the row's real position in drags and tweens alike, so planets need no scale tween.
    // With the row at -900 the centre is 0.5, and planets 0 and 1 both have a scale of 0.75; from
    // one spacing away the scale stays at 0.5.
    const float center = RowX(mNewContent) / -kPlanetSpacing;
    for (const Ref<Object>& planet : mNewContent->Children()) {
        const float distance = std::min(std::abs(float(planet->Place()) - center), 1.f);
        planet->SetScale(Lerp(1.f, kSidePlanetScale, distance));
    }
}

void PlanetCarousel::UpdateScreenScale()
{
    const float width = float(Screen().width), height = float(Screen().height);
    // Stores the new proportion while comparing the old one. The initial 0 matches no real screen,
    // so the first call places the arrows.
    if (std::exchange(mScreenWidthproportion, height / width) == height / width)
        return;
    const float half = CanvasSize().x / 2;
    // On a wide canvas the arrows keep 686 units from the centre: a half width of 1000 puts them
    // 314 from the edge. Where the half width is 686 or less that would leave no margin, so one is
    // taken from the screen's height.
    const float fromEdge =
        half > kArrowFromCenter ? half - kArrowFromCenter : height * kArrowMarginWhenNarrow / kCanvasHeight;
    mLeftBtn->SetAnchoredPosition({fromEdge, kArrowY});
    mRightBtn->SetAnchoredPosition({-fromEdge, kArrowY});
}

} // namespace Zelto
