/*
 * Shows a question in a dialog that is found or created once and then used again. The Builder
 * gathers a Config, and Show activates the dialog and hands the Config to Configure, which sets
 * texts, pictures and handlers anew so that nothing of the last question stays. OnCreated must
 * have looked up the parts and the panel's first height before that. FitContent then runs every
 * frame, but does its work only when the room for the text has changed.
 */
#include "shell/kit/alert_dialog.h"

#include "engine/codec/utf8.h"
#include "engine/device/screen.h"
#include "foundation/behaviour/scene_object_generator.h"
#include "foundation/log/log.h"
#include "shell/kit/click_action.h"

namespace Zelto {
namespace {

/// What a tall panel leaves above and below it, together, for the cat on its upper edge.
constexpr float kRoomForCat = 560;

void CutToHeight(Text& text, float height)
{
    if (text.PreferredHeight() <= height)
        return;
    // Cutting whole code points, not bytes, keeps a character of several bytes from being split.
    const std::u32string whole = DecodeUtf8(text.text);
    const auto showFirst = [&](size_t count) { text.text = EncodeUtf8(whole.substr(0, count)) + "…"; };
    size_t fits = 0;
    // Halves the range between a count that fits and one that is too tall. If 6 of 10 characters
    // fit, it tries 5, 7 and 6 and stops with 6 and 7.
    for (size_t tooMany = whole.size(); tooMany - fits > 1;) {
        const size_t middle = (fits + tooMany) / 2;
        showFirst(middle);
        (text.PreferredHeight() > height ? tooMany : fits) = middle;
    }
    // The last count tried may have been too tall, so the one that fits is written again. If none
    // fitted, only the ellipsis remains.
    showFirst(fits);
}

} // namespace

COMPONENT(AlertDialog);

AlertDialog::Builder& AlertDialog::Builder::SetTitle(std::string title)
{
    mConfig.title = std::move(title);
    return *this;
}

AlertDialog::Builder& AlertDialog::Builder::SetContent(std::string content)
{
    mConfig.content = std::move(content);
    return *this;
}

// With autoClose false the dialog stays open after the click until something else hides it.
AlertDialog::Builder& AlertDialog::Builder::SetPositiveButton(std::string text, Action action, bool autoClose)
{
    mConfig.positiveText = std::move(text);
    mConfig.onPositiveClick = std::move(action);
    mConfig.positiveAutoClose = autoClose;
    return *this;
}

AlertDialog::Builder& AlertDialog::Builder::SetNegativeButton(std::string text, Action action, bool autoClose)
{
    mConfig.negativeText = std::move(text);
    mConfig.onNegativeClick = std::move(action);
    mConfig.negativeAutoClose = autoClose;
    return *this;
}

// The Builder starts out cancellable, unlike a bare Config, so this is for questions that must be
// answered.
AlertDialog::Builder& AlertDialog::Builder::SetCancellable(bool cancellable)
{
    mConfig.cancellable = cancellable;
    return *this;
}

Ref<AlertDialog> AlertDialog::Show(const Ref<Object>& owner, const Config& config)
{
    const auto dialog = SceneObjectGenerator::FindOrCreate<AlertDialog>(owner, "App/Prefabs/AlertDialog");
    if (!dialog) {
        Log::E("Failed to create AlertDialog!");
        return {};
    }
    // A dialog that is found again may still be hidden from its last answer.
    dialog->SetActive(true);
    dialog->Configure(config);
    return dialog;
}

void AlertDialog::OnCreated()
{
    mDialogTransform = Get("Background");
    // Read before FitContent first resizes the panel, since every later height is this one plus
    // the text's.
    mDialogInitHeight = mDialogTransform->Size().y;
    mTitle = Get<Text>("Background/Title");
    mContent = Get<Text>("Background/Content");
    mPositiveButton = Get<Button>("Background/Buttons/ButtonPositive");
    mPositiveButtonImage = mPositiveButton->Get<Image>();
    mPositiveText = mPositiveButton->Get<Text>("Text");
    mNegativeButton = Get<Button>("Background/Buttons/ButtonNegative");
    mNegativeButtonImage = mNegativeButton->Get<Image>();
    mNegativeText = mNegativeButton->Get<Text>("Text");
    mBackgroundButton = Get<Button>();
    mBackgroundButton->onClick.Add(ClickAction::Close(object()));
}

void AlertDialog::Configure(const Config& config)
{
    mBackgroundButton->clickable = config.cancellable;
    mTitle->text = config.title;
    mWholeContent = config.content;
    // Makes FitContent see a change even when the room is the same as for the last question;
    // otherwise the old text would stay.
    mRoomForContent = 0;
    FitContent();

    mPositiveText->text = config.positiveText;
    mPositiveButtonImage->sprite = config.positiveText.empty() ? _PositiveDefaultImage : _PositiveTextBackgroundImage;
    BindAnswer(mPositiveButton, config.onPositiveClick, config.positiveAutoClose);

    mNegativeText->text = config.negativeText;
    mNegativeButtonImage->sprite = config.negativeText.empty() ? _NegativeDefaultImage : _NegativeTextBackgroundImage;
    BindAnswer(mNegativeButton, config.onNegativeClick, config.negativeAutoClose);
}

/// Also when the tablet is turned: a lying screen has less room.
void AlertDialog::FitContent()
{
    // Measured in the panel's own units. A canvas 2400 high, a scale of 1.2 and a first height of
    // 600 leave 2000 - 560 - 600 = 840 for the text.
    const float room = CanvasSize().y / mDialogTransform->Scale().y - kRoomForCat - mDialogInitHeight;
    if (room == std::exchange(mRoomForContent, room))
        return;
    // Starts from the whole text again, so that words cut on a lying screen return on an upright
    // one.
    mContent->text = mWholeContent;
    CutToHeight(*mContent, room);
    mDialogTransform->SetSize({mDialogTransform->Size().x, mDialogInitHeight + mContent->PreferredHeight()});
}

void AlertDialog::BindAnswer(const Ref<Button>& button, Action action, bool autoClose)
{
    // Hiding comes first, so that the action can ask the next question in the same dialog.
    const auto answer = [this, action, autoClose] {
        if (autoClose)
            SetActive(false);
        action();
    };
    ClickAction::Bind(button, {this, answer});
}

} // namespace Zelto
