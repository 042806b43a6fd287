/*
 * Edits a single line of text at its end and keeps it visible above the screen keyboard. One field
 * at most has the focus, held in sFocusedField. In each frame the focused field takes the typed
 * keys, which pass through SetValue like changes by code, and gives up the focus on a touch
 * elsewhere; then the page is moved a step towards the height it needs. Show brings text,
 * placeholder and caret up to date.
 */
#include "engine/widgets/input_field.h"

#include "engine/codec/utf8.h"
#include "engine/input/input.h"
#include "engine/time/clock.h"
#include "engine/ui/text.h"

namespace engine {
namespace {

constexpr double kBlinkSeconds = 1.1;
constexpr double kShareOfBlinkShown = 0.6;
constexpr float kCaretGap = 8;
constexpr float kRoomAboveKeyboard = 80; ///< Over the middle of the canvas.
constexpr float kLiftPerSecond = 2400;

Ref<InputField> sFocusedField;

} // namespace

COMPONENT(InputField);

void InputField::OnBuilt()
{
    mText = Get<Text>("Text");
    mText->wraps = mText->readsTags = false;
    mPlaceholder = Find("Placeholder");
    mCaret = Find("Caret");
    Show();
}

void InputField::SetValue(std::string_view text)
{
    std::u32string characters = DecodeUtf8(text);
    std::erase_if(characters, [this](char32_t c) { return digitsOnly ? c < '0' || c > '9' : c < ' ' || c == 0x7F; });
    // Cut in code points, before encoding, so no UTF-8 sequence is split.
    if (limit > 0 && std::ssize(characters) > limit)
        characters.resize(limit);

    const std::string value = EncodeUtf8(characters);
    if (value == mValue)
        return;
    mValue = value;
    mBlinkStart = Clock::RealTime();
    Show();
    // Sends the local copy, so a handler that sets another value doesn't change the text under the
    // handlers after it.
    onChanged.SendGuarded(value);
}

bool InputField::HasFocus() const
{
    return sFocusedField.get() == this;
}

void InputField::Focus()
{
    if (!IsActive())
        return;
    // Before the new focus is set: Blur acts only on the field that has it, and its
    // SetWantsText(false) must not come after the true below.
    if (sFocusedField)
        sFocusedField->Blur();
    sFocusedField = this;
    Input::SetWantsText(true);
    mFocusFrame = Clock::FrameNumber();
    mBlinkStart = Clock::RealTime();
    Show();
}

void InputField::Blur()
{
    if (!HasFocus())
        return;
    sFocusedField = nullptr;
    Input::SetWantsText(false);
    Show();
}

void InputField::OnFrame()
{
    if (HasFocus())
        TakeKeys();
    KeepAboveKeyboard();
}

void InputField::OnHidden()
{
    Blur();
    // At once, not in steps, so the page isn't left raised.
    LiftPage(0);
}

void InputField::TakeKeys()
{
    TakeTyped(Input::TypedText());

    // The press that gave the focus is itself a touch begun in that frame, and would take it away
    // again.
    const bool isTouchedElsewhere = Clock::FrameNumber() != mFocusFrame && Input::HasTouchBegun();
    if (isTouchedElsewhere || !clickable)
        Blur();
    Show();
}

void InputField::KeepAboveKeyboard()
{
    const Ref<Object> canvas = Page().Parent();
    if (!canvas)
        return;
    const Vec2 corner = canvas->ToWorld().Inverse() * (object().ToWorld() * object().LocalRect().min);
    // Without the lift so far, so that the goal stays put while the page moves. An edge resting
    // 300 below the middle wants a lift of 80 + 300 = 380.
    const float restingEdge = corner.y - canvas->LocalRect().Center().y - mLift;
    // What a finger is about to press mustn't slide away from under it.
    const float wanted = HasFocus()                  ? std::max(kRoomAboveKeyboard - restingEdge, 0.f)
                         : !Input::Touches().empty() ? mLift
                                                     : 0;
    // At 60 frames a second this is 40 units a frame.
    const float step = kLiftPerSecond * Clock::RealFrameTime();
    if (wanted != mLift)
        LiftPage(std::clamp(wanted, mLift - step, mLift + step));
}

void InputField::LiftPage(float height)
{
    // Moves by the difference, which keeps other shifts of the page. Parts anchored at the top go
    // the opposite way and so stay in place.
    const float step = height - std::exchange(mLift, height);
    Page().SetLocalPosition(Page().LocalPosition() + Vec3{0, step, 0});
    for (const auto& part : Page().ChildList())
        if (part->AnchorMin().y == 1)
            part->SetAnchoredPosition(part->AnchoredPosition() - Vec2{0, step});
}

Object& InputField::Page() const
{
    Object* page = &object();
    // Climbs to the ancestor directly below the root.
    while (page->Parent() && page->Parent()->Parent())
        page = page->Parent().get();
    return *page;
}

void InputField::TakeTyped(std::string_view typed)
{
    // Enter ends the loop with the focus, and the rest of the typed text is dropped. The value is
    // decoded anew for each key, as the filter, the limit or a handler may have changed it.
    while (!typed.empty() && HasFocus()) {
        const char32_t key = TakeCodePoint(typed);
        std::u32string characters = DecodeUtf8(mValue);
        if (key == '\n')
            Blur();
        else if (key != '\b')
            characters += key;
        else if (!characters.empty())
            characters.pop_back();
        SetValue(EncodeUtf8(characters));
    }
}

void InputField::Show()
{
    // Of a line that is too long the end shows, where the typing goes on.
    const Rect room = mText->object().LocalRect();
    std::string_view shown = mValue;
    // Drops characters from the front until the rest fits. A room without width would fit nothing,
    // so there the text stays whole.
    for (mText->text = shown; !shown.empty() && room.Size().x > 0 && mText->PreferredWidth() > room.Size().x;) {
        TakeCodePoint(shown);
        mText->text = shown;
    }

    if (mPlaceholder)
        mPlaceholder->SetActive(mValue.empty());
    if (!mCaret)
        return;
    mCaret->SetActive(HasFocus() &&
                      std::fmod(Clock::RealTime() - mBlinkStart, kBlinkSeconds) < kBlinkSeconds * kShareOfBlinkShown);
    if (HasFocus()) {
        const float width = mText->PreferredWidth();
        // In a room from -200 to 200, a text 100 wide ends at 50 when centred and at -100 when
        // aligned left.
        const float end = mText->align == Align::Center ? room.Center().x + width / 2 : room.min.x + width;
        const float gap = mValue.empty() ? -kCaretGap : kCaretGap;
        mCaret->SetLocalPosition({mText->object().LocalPosition().x + end + gap, mCaret->LocalPosition().y});
    }
}

} // namespace engine
