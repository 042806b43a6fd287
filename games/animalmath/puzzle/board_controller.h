#pragma once

#include "engine/scene/template.h"
#include "games/animalmath/puzzle/puzzle_words.h"

namespace Zelto::AnimalPuzzle {

/// The screen of a game on a printed board: its dialogs, and the one button that makes an answer of what lies there.
class BoardController : public Component, protected PuzzleWords
{
public:
    /// Each has its visible body in the child "Bg".
    Ref<Template> operateTipsDialogObj, noCardboardDialogObj, wrongBoardDialogObj;
    Ref<Object> answerBtn;
    FIELDS(operateTipsDialogObj, noCardboardDialogObj, wrongBoardDialogObj, answerBtn)

    /// Takes the place of the button, and of any other dialog, and stays until it is closed. It speaks only if the next
    /// look has not closed it.
    void OpenDialog(const Ref<Template>& dialog, std::string voice);
    void CloseDialog();

    /// Fades it in, unless it is there.
    void OfferButton();
    void HideButton() { Hide(answerBtn); }

    bool isBoardLaid = false; ///< As last seen. Who has laid the right board needs no explanation.

protected:
    /// Tells what to lay, until the board lies there.
    Routine Explain(std::string voice, float seconds);
    std::string mButtonVoice; ///< What the button is for, to be said when it first appears. Then empty.

private:
    Ref<Object> mDialog;
    TaskHandle mAsking;
};

} // namespace Zelto::AnimalPuzzle
