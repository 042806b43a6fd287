#pragma once

#include "games/cardnumber/dinosaur/data/actor.h"

namespace Zelto::CardNumber {

/// The bar above the car: the question as cards, and at its right end the box with the value of what was laid.
class QuestionBar final : public Actor
{
public:
    /// Moves the car, or the bar that keeps pace with it, for one frame. False once it has arrived.
    static bool StepTowards(Object& object, float x);

    /// "? + 5"
    void InitQuestion(Operator op, int operand);
    /// "7 + 5", with one card for each digit of the reading.
    void ShowEquation(const std::string& reading, const Equation& equation);
    /// Only the box, with "?" in it.
    void ShowNoCards();
    /// Leaves only the box, and takes that along with the car.
    void QuestionMove(float x);
    void Unfold();
    void QuestionHide();
    bool IsUp() const { return arighmeticBg->OwnActiveFlag() && arithmeticRoot->ChildCount() > 0; }

private:
    void OnCreated() override;
    void OnFrame() override;
    void Empty(int width);
    void PlaceCard(std::string_view kind, int x, float scale, std::string text, Color color);
    void PlaceSign(Operator op, int x, float scale);
    void PlaceSignAndOperand(Operator op, int operand, int x);

    Ref<Object> arighmeticBg, arithmeticRoot;
    Ref<Text> answerText;
    std::optional<float> mTargetPos;
};

} // namespace Zelto::CardNumber
