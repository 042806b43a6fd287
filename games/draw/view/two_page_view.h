#pragma once

#include "games/draw/view/story_view.h"

namespace Zelto::Draw {

/// A story in two parts, each with a page of the book to draw on. The stage stays as the first part left it, and both
/// tables run a second time and branch on the page. FoodFruitView is the model.
class TwoPageView : public StoryView
{
protected:
    enum class Question
    {
        AsThePageSays, ///< Chosen anew if the second page is marked `random`.
        Kept
    };

    TwoPageView(GameType firstPage, GameType secondPage)
        : StoryView(firstPage), mFirstPage(firstPage), mSecondPage(secondPage)
    {
    }

    bool IsFirstPage() const { return gameType == mFirstPage; }

    /// Makes the book's next page the level's. False if that cannot be read; the level is then being left.
    [[nodiscard]] bool TurnPage(Question question = Question::AsThePageSays);
    /// Has the child open the book at the level's page. Then the opening plot runs, or `done` in its place.
    void AskForPage();
    void AskForPage(Action done);
    /// Only for the story: the book stays where it is, since the result screen shows the second page.
    void BackToFirstPage() { SetGameType(mFirstPage); }

private:
    void SetGameType(GameType page) { gameQuestion.gameType = gameType = page; }

    const GameType mFirstPage, mSecondPage;
};

} // namespace Zelto::Draw
