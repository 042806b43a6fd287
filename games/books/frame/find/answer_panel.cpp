/*
 * Grows the question's card into a large one and shrinks it back, by moving large objects between
 * two layouts. At creation each large object is paired with its small counterpart, and its own
 * place and size are noted. ResizeAndStartMove lays the large ones over the small ones and sends
 * them to the noted places, and RestoreBigImageToSmall takes them the other way.
 */
#include "games/books/frame/find/answer_panel.h"

#include "engine/particles/particles.h"
#include "games/books/frame/dialogs/dimming.h"

namespace Zelto::PictureBook {
namespace {

constexpr float kPanelGrowSeconds = 1, kPanelShrinkSeconds = 0.4f;
constexpr float kWordHop = 120, kWordHopSeconds = 0.8f;

} // namespace

COMPONENT(AnswerPanel);

void AnswerPanel::OnCreated()
{
    // Read once, before a tween has touched the objects: later their own values may be those of a
    // move under way.
    const auto add = [this](Ref<Object> large, Ref<Object> small) {
        mParts.push_back({large, small, large->LocalPosition(), large->Size()});
    };
    add(object(), card);
    add(Word()->object(), cardText->object());
    add(Picture()->object(), cardPicture->object());
}

void AnswerPanel::ResizeAndStartMove()
{
    SetActive(true);
    RealImage()->SetActive(false);
    Word()->text = cardText->text;
    Picture()->SetLoaded(cardPicture->sprite);
    Word()->object().SetScale(SmallWordScale());
    TweenScale(Word()->object(), 1, kPanelGrowSeconds);
    for (const Part& part : mParts) {
        part.large->SetActive(true);
        // The panel must be placed before word and picture, which hang under it and would be
        // carried along.
        part.large->SetWorldPosition(part.small->WorldPosition());
        part.large->SetSize(part.small->Size());
        TweenLocalPosition(part.large, part.place, kPanelGrowSeconds);
        TweenRelativeSize(part.large, part.size, kPanelGrowSeconds);
    }
}

void AnswerPanel::RestoreBigImageToSmall(bool needMove) const
{
    TweenScale(Word()->object(), SmallWordScale(), kPanelShrinkSeconds);
    for (const Part& part : mParts) {
        TweenRelativeSize(part.large, part.small->Size(), kPanelShrinkSeconds);
        // The panel goes back to the card in either case.
        if (needMove || part.small == card)
            TweenWorldPosition(part.large, part.small->WorldPosition(), kPanelShrinkSeconds);
    }
}

/// The word is scaled, since each new font size would have its glyphs drawn anew.
float AnswerPanel::SmallWordScale() const
{
    // A card font of 40 and a panel font of 100 give 0.4, at which the large word looks like the
    // card's.
    return cardText->fontSize / Word()->fontSize;
}

void AnswerPanel::ShowWord(const std::string& word) const
{
    Word()->text = word;
    TweenLocalJump(Word()->object(), Word()->object().LocalPosition(), kWordHop, 2, kWordHopSeconds);
}

void AnswerPanel::ShowRealImage(SpritePtr picture) const
{
    Get<Particles>("changePicFx")->Play();
    RealImage()->SetActive(true);
    RealImage()->SetLoaded(picture);
    FadeIn(RealImage(), 0.5f);
}

} // namespace Zelto::PictureBook
