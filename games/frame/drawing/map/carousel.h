#pragma once

#include <optional>

#include "engine/widgets/scroll_view.h"
#include "foundation/prelude.h"

namespace Zelto::Draw {

/// A column of cards in a scroll view, which snaps to one of them. That one is large and bright, and alone can be
/// tapped. The cards are buttons with a child "mask", which dims them.
class Carousel final : public Component
{
public:
    float spacing = 1170;
    std::vector<Ref<Object>> cards;
    Ref<Object> hand;        ///< Points at the middle on a first visit.
    Ref<Object> swipingHand; ///< Shows how to get to the others, until a finger comes down.
    FIELDS(spacing, cards, hand, swipingHand)

    Event<int> onTapped, onSettled;
    /// A card beside the middle was tapped, as if that could be chosen there.
    Event<> onOtherTapped;

    /// Shows the carousel, at rest on this card.
    void SetIndex(int index);

    // A first visit: the carousel is held still while a voice explains it, and then points at its card.

    /// Nothing can be dragged or tapped.
    void Hold();
    void PointAtCentre();
    /// Shows the hand; only the card that it points at reacts.
    void InsistOnCentre();
    void EndGuidance();

    void ShowSwipe() { swipingHand->SetActive(true); }

    bool CanBeDragged() const { return Get<ScrollView>()->IsEnabled(); }
    void ResetMoveState() { canMove = true, moving = false; }

    /// The card to which a column of `count` goes when it is let go at `place`, having rested at `restedAt`. Both count
    /// in cards. A tenth of the way to a neighbour is enough.
    static std::optional<int> SnapTarget(float place, float restedAt, int count);

private:
    void OnCreated() override;
    void OnFrame() override;
    void OnHidden() override;

    bool IsFingerOnOther() const;
    void MoveToIndex(int index);
    Routine Move();
    void Settle();
    void Emphasise(int index, bool isCentre);
    void LetTap(std::optional<int> index);
    void LetScroll(bool lets) { Get<ScrollView>()->SetEnabled(lets); }
    Ref<Object> Content() const { return Get<ScrollView>()->content; }
    int Count() const { return int(cards.size()); }

    int mCentre = 0, mTarget = 0;
    bool canMove = true, moving = false;
    TaskHandle mMove, mGuidance;
};

} // namespace Zelto::Draw
