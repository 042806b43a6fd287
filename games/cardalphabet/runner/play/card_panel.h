#pragma once

#include "engine/assets/pictures.h"
#include "games/cardalphabet/runner/data/runner_words.h"

namespace Zelto::CardAlphabet {

/// Below the word: the letters that have been laid, or hands that show how to lay it.
class CardPanel : private RunnerWords
{
public:
    CardPanel() = default;
    explicit CardPanel(Object& game);

    void ShowEmpty();
    void PutAway() { Hide(mPanel); }
    void Lay(const std::string& letters);
    /// That have been laid.
    const std::string& Letters() const { return mLaid; }
    void SwellLetter(int place);
    /// Lays the word for the child. The first letter comes at the pace of the word, the others at that of its spelling.
    Routine LayWord(Word word);

    /// The guide of the very first word. Its cards show as much of it as there are.
    Tween BringGuide(const std::string& letters);
    Tween BringHint(const std::string& letters);
    /// The hands of either lay their cards, again and again.
    void MoveHands();
    bool IsGuiding() const { return mGuide->OwnActiveFlag(); }
    bool HasHands() const { return IsGuiding() || mHint->OwnActiveFlag(); }
    Routine TakeHandsAway();

private:
    void PlaceInSlot(int slot, std::string_view letters);
    void ShowLetter(const Ref<Image>& image, char letter) const;
    Tween Bring(const Ref<Object>& board);

    SpriteSheet mLetters;
    Ref<Object> mPanel, mShelf, mHint, mGuidePanel, mGuide;
    std::vector<Ref<Object>> mSlots;
    std::string mLaid;
    std::vector<Ref<Image>> mHands; ///< Each one's parent is its card.
    Tween mLaying;
};

} // namespace Zelto::CardAlphabet
