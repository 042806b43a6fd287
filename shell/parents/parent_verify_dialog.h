#pragma once

#include "engine/ui/text.h"
#include "shell/kit/inertia_dialog.h"

namespace Zelto {

/// The parent gate: a sum that a small child cannot do. Only the right answer leads out.
class ParentVerifyDialog final : public Behaviour
{
public:
    /// `owner` is any object on the canvas where the gate belongs.
    static void Show(const Ref<Object>& owner, Action verifiedCallback);
    static Ref<ParentVerifyDialog> Show(const Ref<Object>& owner, std::string text, Action verifiedCallback);
    /// Without an answer, when there is nothing to verify any more.
    void Dismiss(Action then);

private:
    void OnBuilt() override { mText = Get<Text>("Dialog/Text"); }
    void OnCreated() override;
    void OnShown() override;
    void OnHidden() override;

    void MakeQuestion();
    void EnterDigit(int digit);

    Ref<InertiaDialog> mDialog;
    Ref<Text> mText, mFormulaText, mResultText;
    Ref<Object> mClose;
    int mFormulaResult = 0;
    Action mVerifiedCallback;
};

} // namespace Zelto
