#pragma once

#include "games/books/frame/data/draw_payloads.h"
#include "games/books/frame/dots/line_game.h"
#include "games/books/frame/dots/line_panel.h"
#include "games/books/nature/drawing/with_story.h"

namespace Zelto::Nature {

class GameLine final : public PictureBook::LineGame
{
public:
    GameLine() : LineGame(GameDataManager::GetInstance()) {}
    void ShowIpTaskGuide(Action done) const;
};

/// The cat walks the dots alone. All that begins with the companion, the preview of the route and the hearts are ready,
/// but the game's course leads to none of them.
class GameLineUIController final : public WithStory<PictureBook::LinePanel>
{
public:
    /// The lines that the companion draws before the photo. No page has any.
    PictureBook::LineQuestionPayload mLinePayload;

    GameLineUIController();
    void AttachGameScene(Ref<PictureBook::DrawingGame> scene, Action doneCallback) override;
    Routine SetIPState(IPState state) override;

private:
    Routine Introduce() override { return ShowDetective(true); }
    Routine Celebrate() override;
    Routine FollowCompanion() override;
    Routine ShowQuestion();
    Routine DrawPolylines(int question);
    void ShowTakePictureButton();
    Routine OnTakePictureButtonClick();
    Routine RedHeartFly(std::vector<std::pair<Ref<Object>, int>> heartsAndPoints);

    std::vector<BookPage::Question> mQuestions;
    float mTimePerLine = 1;
    int mQuestionIndex = -1;

public:
    // Nothing calls what follows.
    /// A heart for each stretch of `mLinePayload`. The good ones fly into the score display.
    Routine StartEvaluation(std::vector<float> scores);
    /// The unseen thief is heard walking the route, and then the cat comes in.
    Routine DrawTipLines();
};

} // namespace Zelto::Nature
