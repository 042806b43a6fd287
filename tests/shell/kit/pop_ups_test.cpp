/*
 * Checks the panels, toasts and dialogs that appear over a canvas: how they move, how long they
 * stay, what closes them and how they fit the screen. The fixture builds a canvas with a hidden
 * panel, and Note makes actions that append a word to one shared story, so a test can compare
 * which actions ran and in what order. Toasts and dialogs are asked for through an owner object,
 * and a second request may be served by the object that is already open.
 */
#include "engine/device/screen.h"
#include "engine/ui/image.h"
#include "shell/kit/alert_dialog.h"
#include "shell/kit/inertia_dialog.h"
#include "shell/kit/toast.h"
#include "tests/support/engine_test.h"
#include "tests/support/recording_host.h"
#include "tests/support/tapping.h"

namespace Zelto {
namespace {

class PopUps : public EngineTest
{
protected:
    Action Note(std::string word)
    {
        // The word is copied into the action, which may run long after Note has returned.
        return {this, [this, word] { mStory += word; }};
    }

    // Declared before mCanvas and therefore constructed first, so that the host exists when the
    // scene is built.
    RecordingHost mHost;
    Ref<Object> mCanvas = Scene::Build("Canvas [Canvas]\n  Panel hidden [Zelto.InertiaDialog]");
    std::string mStory;
};

TEST_F(PopUps, APanelOvershootsOnItsWayInAndOut)
{
    const auto panel = mCanvas->Get<InertiaDialog>("Panel");
    panel->Show(Note("shown "));
    EXPECT_TRUE(panel->IsActive() && panel->IsShowing());
    EXPECT_EQ(panel->object().Scale().x, 0);
    // Opening takes 0.6 seconds: from 0 up to 1.2 at 0.4, then back to rest. Closing runs the
    // other way round, with 1.2 after 0.2 seconds and the end after 0.6.
    RunSeconds(0.4);
    EXPECT_NEAR(panel->object().Scale().x, 1.2, 1e-3);
    RunSeconds(0.2);
    EXPECT_EQ(mStory, "shown ");
    EXPECT_FALSE(panel->IsShowing());

    panel->Dismiss(Note("gone"));
    RunSeconds(0.2);
    EXPECT_NEAR(panel->object().Scale().x, 1.2, 1e-3);
    EXPECT_TRUE(panel->IsDismissing());
    RunSeconds(0.4);
    EXPECT_EQ(mStory, "shown gone");
    EXPECT_FALSE(panel->IsActive() || panel->IsDismissing());
}

TEST_F(PopUps, AnOpenPanelFollowsTheTabletWhenItIsTurned)
{
    const auto panel = mCanvas->Get<InertiaDialog>("Panel");
    panel->lyingScale = 1.25f;
    SetScreen({2560, 1600});
    panel->Show();
    // The panel opens lying, the first pass turns it upright and the second lays it down again.
    // The wait of 0.7 seconds outlasts the opening of 0.6, so it is the scale at rest that has to
    // follow the screen.
    for (const auto& [size, scale] : {std::pair{ScreenSize{1600, 2560}, 1.f}, {ScreenSize{2560, 1600}, 1.25f}}) {
        RunSeconds(0.7);
        SetScreen(size);
        RunFrames(2);
        EXPECT_FLOAT_EQ(panel->object().Scale().x, scale);
    }
}

TEST_F(PopUps, ASecondToastStartsTheTimeAfreshAndTheOtherKindReplacesIt)
{
    const auto toast = Toast::Show(mCanvas, "一", 2000);
    RunSeconds(1.5);
    // The first toast had 0.5 seconds left. The second request returns the same object with a full
    // 2 seconds, so it is still there after 1.9 and gone after 2.
    EXPECT_EQ(Toast::Show(mCanvas, "二", 2000), toast);
    RunSeconds(1.9);
    EXPECT_TRUE(toast->IsActive());
    RunSeconds(0.1);
    EXPECT_FALSE(toast->IsActive());

    const Ref<Object> underNoCanvas = Object::Make("App");
    Toast::Show(mCanvas, "三");
    // The owner has no canvas above it, yet the toast appears, because there is still a canvas
    // elsewhere in the scene.
    const auto alert = AlertToast::Show(underNoCanvas, "错了");
    EXPECT_FALSE(toast->IsActive());
    const auto text = alert->Get<Text>("Background/Text");
    EXPECT_EQ(text->object().Size().x, text->PreferredWidth());
    Toast::Show(mCanvas, "四");
    EXPECT_FALSE(alert->IsActive());
}

TEST_F(PopUps, WithoutACanvasThereIsOnlyAnErrorLine)
{
    mCanvas->Destroy();
    const Ref<Object> owner = Object::Make("App");
    // Each || goes on only when the result before it was empty, so the three error lines also
    // prove that all three requests were made, in this order.
    EXPECT_FALSE(Toast::Show(owner, "") || AlertToast::Show(owner, "") || AlertDialog::Builder(owner).Show());
    EXPECT_THAT(mHost.errors, testing::ElementsAre("Failed to create Toast!", "Failed to create AlertToast!",
                                                   "Failed to create AlertDialog!"));
}

TEST_F(PopUps, ADialogAnswersItsButtonsAndItsBackdropAsConfigured)
{
    struct Case
    {
        const char* tapped;
        const char* story;
        bool staysOpen;
    };
    // The last argument of each button setter decides whether pressing it closes the dialog: true
    // for the positive one, false for the negative one. A tap on the content does nothing, while a
    // tap on the backdrop, the dialog object itself, closes without running an action.
    for (const Case& one : {Case{"ButtonPositive", "yes", false}, Case{"ButtonNegative", "no", true},
                            Case{"Background/Content", "", true}, Case{"AlertDialog(Clone)", "", false}}) {
        mStory.clear();
        const auto dialog = AlertDialog::Builder(mCanvas)
                                .SetContent("?")
                                .SetPositiveButton("好", Note("yes"), true)
                                .SetNegativeButton("", Note("no"), false)
                                .Show();
        TapOn(one.tapped);
        EXPECT_EQ(mStory, one.story) << one.tapped;
        EXPECT_EQ(dialog->IsActive(), one.staysOpen) << one.tapped;
    }
    RunFrames(3);
    EXPECT_THAT(TakeTrace(), testing::Contains(testing::HasSubstr("Au_#27")));

    const auto dialog = AlertDialog::Builder(mCanvas).SetPositiveButton("好").SetCancellable(false).Show();
    // Without cancelling, the backdrop takes no taps at all.
    EXPECT_EQ(Finger::Tap(dialog->object()), "Canvas/AlertDialog(Clone) is not clickable");
    EXPECT_EQ(dialog->Get<Image>("Background/Buttons/ButtonPositive")->sprite, dialog->_PositiveTextBackgroundImage);
    // No negative button was configured, so it shows the default image and not a background meant
    // for text.
    EXPECT_EQ(dialog->Get<Image>("Background/Buttons/ButtonNegative")->sprite, dialog->_NegativeDefaultImage);
}

TEST_F(PopUps, ALongTextLeavesTheButtonsInReach)
{
    std::string notes;
    for (int line = 0; line < 60; ++line)
        notes += "新的星球来啦，快去看看吧！\n";
    const ScreenSize upright{1600, 2560}, lying{2560, 1600};
    // Covers a dialog that stays upright, one that is turned while it is open and one that stays
    // lying.
    for (const auto& [before, after] : {std::pair{upright, upright}, {upright, lying}, {lying, lying}}) {
        SetScreen(before);
        const auto dialog = AlertDialog::Builder(mCanvas).SetContent(notes).SetPositiveButton("好", Note("yes")).Show();
        SetScreen(after);
        RunFrames(3);
        const Ref<Object> panel = dialog->Get("Background");
        EXPECT_TRUE(dialog->Get<Text>("Background/Content")->text.ends_with("…"));
        // The text is cut with an ellipsis so that the scaled panel stays under 80 percent of the
        // canvas height, which keeps the button where it can be tapped.
        EXPECT_LT(panel->Size().y * panel->Scale().y, CanvasSize().y * 0.8f);
        TapOn("ButtonPositive");
    }
    EXPECT_EQ(mStory, "yesyesyes");
}

TEST_F(PopUps, AnAnswerCanAskTheNextQuestionInTheSameTallerDialog)
{
    // Asks the next question from inside the tap on the first one, so the dialog must still be
    // open when that tap is over.
    const Action askAgain{this, [this] { AlertDialog::Builder(mCanvas).SetContent("一\n二\n三").Show(); }};
    const auto dialog = AlertDialog::Builder(mCanvas).SetContent("一").SetPositiveButton("好", askAgain).Show();
    const auto content = dialog->Get<Text>("Background/Content");
    // The part of the panel's height that is not text. It has to stay the same when one line
    // becomes three, so that the panel grows by just the added text.
    const float frame = dialog->Get("Background")->Size().y - content->PreferredHeight();

    TapOn("ButtonPositive");
    EXPECT_TRUE(dialog->IsActive());
    EXPECT_EQ(content->text, "一\n二\n三");
    EXPECT_FLOAT_EQ(dialog->Get("Background")->Size().y, frame + content->PreferredHeight());
}

} // namespace
} // namespace Zelto
