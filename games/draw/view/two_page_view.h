#pragma once

#include "games/draw/view/story_view.h"

namespace Zelto::Draw {

/// A story in two parts, each with a page of the book to draw on. The stage stays as the first part left it, and both
/// tables run a second time and branch on the page. FoodFruitView is the model.
class TwoPageView : public StoryView
{
protected:
    using StoryView::StoryView;

    bool IsFirstPage() const { return PageOfStory() == 0; }
    /// Has the child open the book at the level's page. Then the opening plot runs, or `done` in its place.
    void AskForPage();
    void AskForPage(Action done);
};

} // namespace Zelto::Draw
