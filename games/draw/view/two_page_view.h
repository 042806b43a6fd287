#pragma once

#include "games/draw/view/story_view.h"

namespace Zelto::Draw {

/// A story in two parts, each with a page of the book to draw on. The stage stays as the first part left it, and both
/// tables run a second time and branch on the page. FoodFruitView is the model.
class TwoPageView : public StoryView
{
protected:
    TwoPageView(GameType firstPage, GameType secondPage)
        : StoryView(firstPage), mFirstPage(firstPage), mSecondPage(secondPage)
    {
    }

    bool IsFirstPage() const { return gameType == mFirstPage; }

    /// As GoToNextPage.
    [[nodiscard]] bool TurnPage(Question question = Question::AsThePageSays)
    {
        return GoToNextPage(mSecondPage, question);
    }
    /// Has the child open the book at the level's page. Then the opening plot runs, or `done` in its place.
    void AskForPage();
    void AskForPage(Action done);
    /// Only for the story: the book stays where it is, since the result screen shows the second page.
    void BackToFirstPage() { SetGameType(mFirstPage); }

private:
    const GameType mFirstPage, mSecondPage;
};

} // namespace Zelto::Draw
