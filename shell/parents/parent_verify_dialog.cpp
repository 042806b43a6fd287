/*
 * Holds the child at a gate until a sum is solved. Show prepares the gate and activates it,
 * OnShown sets a new question, and the keys fill in the answer, which is judged by itself at the
 * second digit. A right answer dismisses the gate with the stored callback; a wrong one shakes the
 * dialog and brings another question. Callers may also dismiss the gate themselves and say what is
 * to follow.
 */
#include "shell/parents/parent_verify_dialog.h"

#include "engine/base/random.h"
#include "engine/motion/tween.h"
#include "engine/scene/scene.h"
#include "foundation/analytics/event_tracker.h"
#include "foundation/behaviour/scene_object_generator.h"
#include "shell/kit/click_action.h"

namespace Zelto {
namespace {

constexpr char kGateTemplate[] = "App/Prefabs/ParentVerifyDialog";
constexpr char kGateTitle[] = "家长验证";
constexpr char kGateEffect[] = "Au#_HL_11_1";

constexpr size_t kAnswerDigits = 2;
constexpr float kShakeSeconds = 1;
constexpr Shake kWrongAnswerShake{.strength = {40, 40, 0}, .vibrato = 80, .randomness = 100, .wholeUnits = true};

/// Only the zoo's map keeps figures on the gate.
void ReportGateEvent(std::string_view event)
{
    if (Scene::Name() == "AnimalMathMap")
        EventTracker::SendEvent(event);
}

} // namespace

COMPONENT(ParentVerifyDialog);

void ParentVerifyDialog::Show(const Ref<Object>& owner, Action verifiedCallback)
{
    Show(owner, kGateTitle, std::move(verifiedCallback));
}

Ref<ParentVerifyDialog> ParentVerifyDialog::Show(const Ref<Object>& owner, std::string text, Action verifiedCallback)
{
    // An owner's gate may be found again rather than created, so the callback and the title are
    // replaced at every call.
    const auto gate = SceneObjectGenerator::FindOrCreate<ParentVerifyDialog>(owner, kGateTemplate);
    gate->mVerifiedCallback = std::move(verifiedCallback);
    gate->mText->text = std::move(text);
    gate->SetActive(true);
    StopDubAudio(); // What the page beneath has said last is not to be repeated here.
    return gate;
}

/// Nor is what was said here to be heard on that page.
void ParentVerifyDialog::OnHidden()
{
    StopDubAudio();
}

void ParentVerifyDialog::OnCreated()
{
    mDialog = Get<InertiaDialog>("Dialog");
    mFormulaText = Get<Text>("Dialog/Math/Formula");
    mResultText = Get<Text>("Dialog/Math/Result");
    mClose = Get("Dialog/Close");

    for (int digit = 0; digit <= 9; ++digit)
        ClickAction::Bind(Get<Button>(fmt::format("Dialog/Keyboard/Key{}", digit)),
                          {this, [this, digit] { EnterDigit(digit); }});
    ClickAction::Bind(mClose->Get<Button>(), {this, [this] { Dismiss({}); }});
    mClose->SetActive(false);
}

void ParentVerifyDialog::OnShown()
{
    ReportGateEvent("animalmath_timelimit_appear");
    MakeQuestion();
    mDialog->Show({this, [this] {
                       mClose->SetActive(false);
                       PlayMinorEffectAudio(kGateEffect);
                   }});
}

void ParentVerifyDialog::MakeQuestion()
{
    // These ranges give 10 to 99: always two digits.
    const int a = RandomInt(2, 7), b = RandomInt(4, 16), c = RandomInt(2, 10);
    // The upper bounds are not drawn themselves: the least is 2 × 4 + 2 = 10, the most 6 × 15 + 9
    // = 99. Wider ranges could give three digits, which EnterDigit would never accept.
    mFormulaResult = a * b + c;
    mFormulaText->text = fmt::format("{} × {} + {} = ", a, b, c);
    mResultText->text.clear();
}

void ParentVerifyDialog::EnterDigit(int digit)
{
    std::string& answer = mResultText->text;
    // Two digits stay in place until MakeQuestion clears them, so keys pressed during the shake,
    // or while the gate closes after a right answer, do nothing.
    if (answer.size() >= kAnswerDigits)
        return;
    answer += std::to_string(digit);
    if (answer.size() < kAnswerDigits)
        return;

    // For 42, the "4" only waits and the "2" brings the comparison. The keys enter nothing but
    // digits, so the conversion cannot fail.
    if (std::stoi(answer) == mFormulaResult)
        Dismiss(mVerifiedCallback);
    else
        ShakePosition(mDialog->object(), kShakeSeconds, kWrongAnswerShake)
            .OnComplete({this, &ParentVerifyDialog::MakeQuestion});
}

void ParentVerifyDialog::Dismiss(Action then)
{
    mClose->SetActive(false);
    mDialog->Dismiss({this, [this, then] {
                          // The gate is hidden before the callback runs; the other way round, a
                          // callback that shows this gate again would see it vanish at once.
                          SetActive(false);
                          ReportGateEvent("animalmath_timelimit_unlock_success");
                          then();
                      }});
}

} // namespace Zelto
