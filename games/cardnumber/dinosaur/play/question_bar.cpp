/*
 * Lays out a sum as cards from left to right around the bar's middle and writes its value in the
 * answer box. Each layout first empties the bar and sets its width, and then places cards and
 * signs by their centres, ending with the question's own sign and operand. When the car moves, the
 * cards go and the box follows at the same pace, frame by frame.
 */
#include "games/cardnumber/dinosaur/play/question_bar.h"

#include "engine/time/clock.h"

namespace Zelto::CardNumber {
namespace {

constexpr Color colorBlue = Color::Hex(0x008AD4), colorRed = Color::Hex(0xDA5C29);
constexpr int cardWidth = 246, symbolWdith = 150, numberspacing = 30, leftMargin = 50, rightMargin = 100;
constexpr int maxBgLength = 1200, bgHeight = 327;
// 50 + 150 + 246 + 100 = 546: what the margins, the question's sign and its operand take up.
constexpr int kWidthBesideLaidCards = leftMargin + symbolWdith + cardWidth + rightMargin;
constexpr int kLargestShownValue = 65536;

constexpr float mMoveSpeed = 500, kNearEnough = 5;
constexpr float kUnfoldSeconds = 0.3f;

constexpr char kDigitGap = ' ', kSignSlot = '_';

/// "12_3_" gives "1 2_3".
std::string SlotsOf(std::string_view reading)
{
    // The last letter is dropped because that sign is placed together with the operand. A gap goes
    // just between two digits of one number, not beside a sign.
    std::string slots;
    for (const char letter : reading.substr(0, reading.size() - 1)) {
        if (letter != kSignSlot && !slots.empty() && slots.back() != kSignSlot)
            slots += kDigitGap;
        slots += letter;
    }
    return slots;
}

} // namespace

COMPONENT(QuestionBar);

void QuestionBar::OnCreated()
{
    arighmeticBg = Get("Image");
    arithmeticRoot = Get("Image/arithmetic");
    answerText = Get<Text>("Image/answer/Text");
    QuestionHide();
    Listen(CMD_MOVE_QUESTION, &QuestionBar::QuestionMove);
    Listen(CMD_HIDE_QUESTION, &QuestionBar::QuestionHide);
}

bool QuestionBar::StepTowards(Object& object, float x)
{
    const float way = x - object.LocalPosition().x, reach = mMoveSpeed * Clock::FrameTime();
    // Nearer than 5 counts as arrived, without a last step, so the object may rest slightly off x.
    // The clamp keeps a step from overshooting: at 0.02 s the reach is 10, and a way of 7 is moved
    // by 7.
    if (std::abs(way) <= kNearEnough)
        return false;
    object.SetLocalPosition(object.LocalPosition() + Vec3{std::clamp(way, -reach, reach), 0});
    return true;
}

void QuestionBar::OnFrame()
{
    if (mTargetPos && !StepTowards(object(), *mTargetPos))
        mTargetPos.reset();
}

void QuestionBar::QuestionMove(float x)
{
    // Without cards IsUp turns false, so the bar does not count as showing a question on the way.
    Empty(0);
    mTargetPos = x;
}

void QuestionBar::Unfold()
{
    Show(arighmeticBg);
    TweenScaleY(arighmeticBg, 1, kUnfoldSeconds);
}

void QuestionBar::QuestionHide()
{
    // An unfolding still under way would go on scaling the hidden bar. The height of 0 is where
    // Unfold starts from.
    KillTweens(arighmeticBg);
    Hide(arighmeticBg);
    arighmeticBg->SetScale({1, 0, 1});
}

void QuestionBar::InitQuestion(Operator op, int operand)
{
    // The width is 246 + 546 = 792, and the first card's centre is at 50 + 123 - 396 = -223.
    constexpr int width = cardWidth + kWidthBesideLaidCards, x = leftMargin + cardWidth / 2 - width / 2;
    Empty(width);
    PlaceCard("CardNumber/number_3", x, 1, "?", colorRed);
    PlaceSignAndOperand(op, operand, x + cardWidth / 2);
    answerText->text.clear();
}

void QuestionBar::ShowEquation(const std::string& reading, const Equation& equation)
{
    const std::string slots = SlotsOf(reading);
    int laidWidth = 0;
    for (const char slot : slots)
        laidWidth += slot == kDigitGap ? numberspacing : slot == kSignSlot ? symbolWdith : cardWidth;
    // "12_3_" takes three cards, a gap and a sign: 738 + 30 + 150 = 918. With 546 more it passes
    // 1200, so the laid part shrinks by 654 / 918, about 0.71. The question's sign and operand
    // keep their full size.
    const int width = std::min(laidWidth + kWidthBesideLaidCards, maxBgLength);
    const float scale = width < maxBgLength ? 1 : float(width - kWidthBesideLaidCards) / float(laidWidth);
    const auto scaled = [scale](int length) { return int(scale * float(length)); };
    Empty(width);

    int x = leftMargin - width / 2;
    bool isBlue = true;
    for (const char slot : slots) {
        if (slot == kDigitGap) {
            x += scaled(numberspacing);
            continue;
        }
        const int half = scaled((slot == kSignSlot ? symbolWdith : cardWidth) / 2);
        // In a subtraction the laid numbers are joined by plus, and the minus stands just before
        // the operand.
        if (slot == kSignSlot)
            PlaceSign(equation.op == Operator::SUB ? Operator::ADD : equation.op, x + half, scale);
        else
            PlaceCard("CardNumber/number_1", x + half, scale, {slot},
                      std::exchange(isBlue, !isBlue) ? colorBlue : colorRed);
        // Twice the rounded half, so that the next card begins exactly where this one ends.
        x += 2 * half;
    }
    PlaceSignAndOperand(equation.op, equation.operand, x);

    const int value = equation.Value();
    // Values beyond 65536 either way show as dots. Longer texts shrink to fit: "1234" is scaled by
    // 3 / 4, and a minus sign counts as a digit.
    answerText->text = value > kLargestShownValue || value < -kLargestShownValue ? "···" : std::to_string(value);
    // Up to three digits fit the box.
    answerText->object().SetScale(std::min(1.f, 3 / float(answerText->text.size())));
}

void QuestionBar::ShowNoCards()
{
    Empty(0);
    answerText->text = "?";
    // ShowEquation may have left the text shrunk.
    answerText->object().SetScale(1);
}

void QuestionBar::Empty(int width)
{
    DestroyChildren(arithmeticRoot);
    arighmeticBg->SetSize({float(width), bgHeight});
}

void QuestionBar::PlaceCard(std::string_view kind, int x, float scale, std::string text, Color color)
{
    const Ref<Object> card = Template::Load(kind)->Copy(arithmeticRoot);
    card->SetLocalPosition({float(x), 0});
    card->SetScale(scale);
    const Ref<Text> label = card->Get<Text>("Image/Text");
    label->text = std::move(text);
    label->color = color;
}

void QuestionBar::PlaceSign(Operator op, int x, float scale)
{
    const Ref<Object> sign = Template::Load("CardNumber/operator")->Copy(arithmeticRoot);
    sign->SetLocalPosition({float(x), 0});
    sign->SetScale(scale);
    // Whatever is neither SUB nor MUL is shown as plus.
    sign->Get<Text>()->text = op == Operator::SUB ? "-" : op == Operator::MUL ? "×" : "+";
}

void QuestionBar::PlaceSignAndOperand(Operator op, int operand, int x)
{
    // `x` comes in as the right edge of what is laid. From -100 the sign is centred at -25. An
    // operand of 12 is centred at -25 + 123 + 75 = 173, flush with the sign's slot; a single digit
    // moves 25 closer, to 148.
    x += symbolWdith / 2;
    PlaceSign(op, x, 1);
    x += cardWidth / 2 + (operand < 10 ? leftMargin : symbolWdith / 2);
    PlaceCard("CardNumber/number_3", x, 1, std::to_string(operand), colorRed);
}

} // namespace Zelto::CardNumber
