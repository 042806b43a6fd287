/*
 * Declares the four components of the puzzle scene: the state machine, the receiver of recognition
 * reports, the handler of the confirm button, and the view with the animal and its picture. The
 * first decides when answers count, the second what the answer is, the third when it is judged,
 * and the fourth how that looks and sounds. Each publishes itself as a static instance, so the
 * scene is expected to hold one of each.
 */
#pragma once

#include "engine/ui/image.h"
#include "games/animalmath/puzzle/board_service.h"
#include "games/animalmath/puzzle/puzzle_data.h"

// The scene "AnimalPuzzle": the child puts the animal's picture together on the puzzle board.

namespace Zelto::AnimalPuzzle {

class AnimalPuzzleManager final : public Component
{
public:
    // Tips is skipped once the explanation has been seen. Result lasts while the success is
    // celebrated, and End loads the feeding scene.
    enum class State
    {
        None,
        Tips,
        Playing,
        Result,
        End
    };
    static inline Ref<AnimalPuzzleManager> instance;

    State GetState() const { return gameState; }
    void SetState(State state);

private:
    void OnCreated() override;
    void OnStarted() override;
    static void Back();
    static void LoadFeedScene();

    // None differs from both possible first states, so the first SetState always takes effect.
    State gameState = State::None;
};

class AnimalPuzzleCardService final : public BoardService
{
public:
    static inline Ref<AnimalPuzzleCardService> instance;

    AnimalPuzzleCardService();
    bool GetPuzzleIsRight() const { return puzzleIsRight; }

private:
    void OnCreated() override;
    bool IsPlaying() const override;
    bool IsRight() const override { return puzzleIsRight; }
    // Once the pieces lie right, only the button is left to explain; until then the task itself is
    // repeated.
    void SayWhatToDo() override { Voice(puzzleIsRight ? "pimbo_06_button" : "pimbo_05"); }
    void OnAnimalResult(const AnimalService::PuzzleResult& result);
    void OnTestButton(int number) override;

    // The last sure verdict, not the last report. It starts false, so nothing counts as solved
    // before a sure reading.
    bool puzzleIsRight = false;
};

class AnimalPuzzleController final : public BoardController
{
public:
    static inline Ref<AnimalPuzzleController> instance;

    Routine PlayTips();

private:
    void OnCreated() override;
    void ConfirmOnClick();
    static Routine Judge();

    // Running from the press until the verdict has been dealt with; ConfirmOnClick uses it to
    // refuse a second one.
    TaskHandle mJudgement;
};

/// The animal, its picture, and how it takes the answer.
class PuzzleController final : public Component, private PuzzleWords
{
public:
    static inline Ref<PuzzleController> instance;

    Ref<Object> confirmBtn, animalPos;
    Ref<Image> picture;
    std::vector<SpritePtr> pictures; ///< By AnimalIdOf.
    FIELDS(confirmBtn, animalPos, picture, pictures)

    void SetAnimal(int levelId);
    static void SetSDKAnimalID(int levelId) { AnimalService::SetAnimalId(AnimalIdOf(levelId)); }
    Routine PuzzleRight();
    void PuzzleWrong();

private:
    void OnCreated() override { instance = this; }

    // Empty until SetAnimal, so the right and wrong endings need that call first.
    Ref<Puppet> skeletonGraphic;
};

} // namespace Zelto::AnimalPuzzle
