#pragma once

#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "engine/widgets/button.h"
#include "foundation/behaviour/behaviour.h"

namespace Zelto {

/// A question with two buttons. A canvas holds one, which every question uses again:
///
///     AlertDialog::Builder(object()).SetContent("…").SetPositiveButton("…", {this, &Page::Leave}).Show();
class AlertDialog final : public Behaviour
{
public:
    struct Config
    {
        std::string title, content;
        std::string positiveText; ///< Without a text a button shows its plain picture.
        Action onPositiveClick;
        bool positiveAutoClose = false; ///< Hides the dialog before the action runs.
        std::string negativeText;
        Action onNegativeClick;
        bool negativeAutoClose = false;
        bool cancellable = false; ///< A click beside the panel closes it, and runs neither action.
    };

    class Builder
    {
    public:
        explicit Builder(Ref<Object> owner) : mObj(std::move(owner)) {}

        Builder& SetTitle(std::string title);
        Builder& SetContent(std::string content);
        Builder& SetPositiveButton(std::string text, Action action = {}, bool autoClose = true);
        Builder& SetNegativeButton(std::string text, Action action = {}, bool autoClose = true);
        Builder& SetCancellable(bool cancellable);
        Ref<AlertDialog> Show() const { return AlertDialog::Show(mObj, mConfig); }

    private:
        Ref<Object> mObj;
        Config mConfig{.cancellable = true};
    };

    /// Logs an error and gives none when there is no canvas to show it on.
    static Ref<AlertDialog> Show(const Ref<Object>& owner, const Config& config);

    SpritePtr _PositiveDefaultImage, _PositiveTextBackgroundImage, _NegativeDefaultImage, _NegativeTextBackgroundImage;
    FIELDS(_PositiveDefaultImage, _PositiveTextBackgroundImage, _NegativeDefaultImage, _NegativeTextBackgroundImage)

private:
    void OnCreated() override;
    void OnFrame() override { FitContent(); }
    void Configure(const Config& config);
    void FitContent();
    void BindAnswer(const Ref<Button>& button, Action action, bool autoClose);

    Ref<Text> mTitle, mContent, mPositiveText, mNegativeText;
    Ref<Button> mPositiveButton, mNegativeButton, mBackgroundButton;
    Ref<Image> mPositiveButtonImage, mNegativeButtonImage;
    Ref<Object> mDialogTransform;
    float mDialogInitHeight = 0, mRoomForContent = 0;
    std::string mWholeContent;
};

} // namespace Zelto
