#include "games/cardalphabet/runner/play/card_panel.h"

#include "foundation/graphics/texture_utils.h"

namespace Zelto::CardAlphabet {
namespace {

constexpr float kSlotSpacing = 170, kSlotY = 60, kSlotScale = 0.8f;

// The guide's and the hint's board, and the cards that hands push onto it.
constexpr float kBoardAwayY = -2000, kBoardY = -1366;
constexpr float kBoardInSeconds = 1, kBoardOutSeconds = 0.8f;
constexpr float kCardInHandY = -400, kCardLaidY = -50, kCardSpacing = 200;
constexpr int kGuideCards = 5;
constexpr float kFirstGuideCardX = -402;
constexpr Color kHandHolds{1, 1, 1, 1}, kHandGone{0, 0, 0, 0};

} // namespace

CardPanel::CardPanel(Object& game)
    : mLetters(LoadSheet("CardAlphabet/Sprites/Image_Alp_Alp_A_Z_a_z")), mPanel(game.Get("IdentifyPanel")),
      mShelf(mPanel->Get("bg")), mHint(mPanel->Get("OverTimeUI")), mGuidePanel(game.Get("TipsPanel")),
      mGuide(mGuidePanel->Get("TipsUI")), mSlots(mShelf->Children())
{
}

void CardPanel::ShowEmpty()
{
    mLaid.clear();
    for (const Ref<Object>& slot : mSlots) {
        KillTweens(slot);
        slot->SetScale(0);
    }
    Show(mPanel);
}

void CardPanel::Lay(const std::string& letters)
{
    ShowEmpty();
    mLaid = letters;
    for (size_t slot = 0; slot < std::min(letters.size(), mSlots.size()); ++slot) {
        PlaceInSlot(int(slot), letters.substr(0, mSlots.size()));
        mSlots[slot]->SetScale(kSlotScale);
    }
}

void CardPanel::SwellLetter(int place)
{
    if (place >= std::ssize(mSlots))
        return;
    mSlots[place]->SetScale(kSlotScale);
    Swell(mSlots[place], 1, kSlotScale, 0.6f);
}

Routine CardPanel::LayWord(Word word)
{
    const auto letters = float(word.text.size());
    for (size_t slot = 0; slot < std::min(word.text.size(), mSlots.size()); ++slot) {
        const float seconds = (slot == 0 ? word.audioTime : word.audioSpellTime) / letters;
        PlaceInSlot(int(slot), word.Cards());
        TweenScale(mSlots[slot], kSlotScale, seconds);
        co_await Seconds(seconds);
    }
}

void CardPanel::PlaceInSlot(int slot, std::string_view letters)
{
    ShowLetter(mSlots[slot]->Get<Image>("Image"), letters[slot]);
    mSlots[slot]->SetAnchoredPosition({(float(slot) - float(letters.size() - 1) / 2) * kSlotSpacing, kSlotY});
}

void CardPanel::ShowLetter(const Ref<Image>& image, char letter) const
{
    image->sprite = TextureUtils::SelectSprite(mLetters, std::string(1, letter));
    image->SetEnabled(image->sprite != nullptr);
}

Tween CardPanel::BringGuide(const std::string& letters)
{
    mHands.clear();
    for (int i = 0; i < kGuideCards; ++i) {
        const Ref<Object> card = mGuide->Get(fmt::format("Answer{}", i));
        card->SetAnchoredPosition({kFirstGuideCardX + kCardSpacing * float(i), kCardInHandY});
        card->SetActive(i < std::ssize(letters));
        if (!card->OwnActiveFlag())
            continue;
        ShowLetter(card->Get<Image>("alphaImage"), letters[i]);
        mHands.push_back(card->Get<Image>(fmt::format("Hand{}", i)));
    }
    Show(mGuidePanel);
    return Bring(mGuide);
}

Tween CardPanel::BringHint(const std::string& letters)
{
    mHands.clear();
    for (int i = 0; const Ref<Object> card = mHint->Find(fmt::format("Item{}", i)); ++i) {
        card->SetActive(i < std::ssize(letters));
        if (!card->OwnActiveFlag())
            continue;
        card->SetAnchoredPosition({(float(i) - float(letters.size() - 1) / 2) * kCardSpacing, kCardInHandY});
        ShowLetter(card->Get<Image>("alphaImage"), letters[i]);

        const bool isLeft = i < std::ssize(letters) / 2;
        Hide(card->Get(isLeft ? "rightHand" : "leftHand"));
        Show(mHands.emplace_back(card->Get<Image>(isLeft ? "leftHand" : "rightHand")));
    }
    Hide(mShelf);
    return Bring(mHint);
}

Tween CardPanel::Bring(const Ref<Object>& board)
{
    for (const Ref<Image>& hand : mHands)
        hand->color = kHandHolds;
    Show(board);
    board->SetAnchoredPosition({0, kBoardAwayY});
    return TweenAnchoredY(board, kBoardY, kBoardInSeconds);
}

void CardPanel::MoveHands()
{
    const Sequence laying;
    for (const Ref<Image>& hand : mHands)
        laying.Append(TweenAnchoredY(hand->object().Parent(), kCardLaidY, 0.5f))
            .AppendPause(0.5f)
            .Append(TweenColor(hand, kHandGone, 0.01f));
    mLaying = laying.SetLoops(kEndless);
}

Routine CardPanel::TakeHandsAway()
{
    mLaying.Kill();
    if (!HasHands())
        co_return;
    co_await TweenAnchoredY(IsGuiding() ? mGuide : mHint, kBoardAwayY, kBoardOutSeconds);
    Hide(mGuidePanel, mGuide, mHint);
    Show(mShelf);
}

} // namespace Zelto::CardAlphabet
