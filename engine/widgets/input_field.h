#pragma once

#include "engine/input/touch_handler.h"

namespace engine {

class Text;

/// One line that is typed, and rubbed out, at its end. A press gives it the keyboard; enter or a touch elsewhere takes
/// it away. As that covers the lower half of the screen, the field's page moves up meanwhile as far as needed, but for
/// what hangs at the screen's upper edge, such as the way back. It shows itself through its children "Text" (aligned
/// left or centred), "Placeholder" and "Caret"; the last two may be left out.
class InputField final : public TouchHandler
{
public:
    /// Also for changes by code, and only when the text really changes.
    Event<const std::string&> onChanged;

    /// In characters; 0 is no limit.
    int limit = 0;
    bool digitsOnly = false;
    FIELDS_AFTER(TouchHandler, limit, digitsOnly)

    const std::string& Value() const { return mValue; }
    /// Leaves out what could not have been typed.
    void SetValue(std::string_view text);

    bool HasFocus() const;
    void Focus();

    void Enter(std::string_view value) override { SetValue(value); }

private:
    void OnBuilt() override;
    void OnFrame() override;
    void OnHidden() override;
    void OnPressed(const Pointer&) override { Focus(); }

    void Blur();
    void TakeKeys();
    void KeepAboveKeyboard();
    void LiftPage(float height);
    Object& Page() const;
    void TakeTyped(std::string_view typed);
    void Show();

    std::string mValue;
    Ref<Text> mText;
    Ref<Object> mPlaceholder, mCaret;
    std::int64_t mFocusFrame = 0;
    double mBlinkStart = 0;
    float mLift = 0; ///< Of the page, for this field.
};

} // namespace engine
