/*
 * Switches loop recognition on and off with one button, and shows the number of the current
 * picture. The count follows the service's detection starts, not files on disk. The camera preview
 * goes with the visibility of the page, while recognition goes with the button and is ended at the
 * latest on destruction.
 */
#include "engine/ui/text.h"
#include "engine/widgets/button.h"
#include "foundation/behaviour/behaviour.h"
#include "foundation/host/message_bridge.h"
#include "recognition/services/book_service.h"
#include "shell/debug/fps.h"

namespace Zelto {

/// Runs the book recognition in a loop, and counts the pictures that it takes.
class SampleImage final : public Behaviour
{
    static constexpr char kPreviewPlace[] = "0,0.8,0.8,0";

    void OnCreated() override
    {
        Get<Button>("Button")->onClick.Add({this, &SampleImage::SwitchTest});
        BookService::AddOnDetectStartedCallback({this, &SampleImage::OnDetectStarted});
    }

    void OnStarted() override { FPS::HideOn(object()); }
    void OnShown() override { MessageBridge::SendMessage(MessageSchemas::UNITY_PREVIEW_SHOW, kPreviewPlace); }
    void OnHidden() override { MessageBridge::SendMessage(MessageSchemas::UNITY_PREVIEW_HIDE); }

    void OnDestroyed() override
    {
        BookService::Disable();
        // Else no finger would be followed after it.
        BookService::SetRecognitionMode(BookService::RECOGNITION_MODE_MOTION);
        BookService::RemoveOnDetectStartedCallback({this, &SampleImage::OnDetectStarted});
    }

    // The flag is turned over first, so the label and the branch below both speak of the new
    // state.
    void SwitchTest()
    {
        mTesting = !mTesting;
        Get<Text>("Button/Label")->text = mTesting ? "停止存图" : "开始存图";
        if (!mTesting)
            return BookService::Disable();
        // Reset before the service is enabled, so that the first detection shows 1.
        mSampleIndex = 0;
        BookService::SetRecognitionMode(BookService::RECOGNITION_MODE_LOOP);
        BookService::Enable();
    }

    // Counts up before it formats: the number on screen is the picture now being taken.
    void OnDetectStarted() { Get<Text>("Text")->text = fmt::format("正在存第 {} 张", ++mSampleIndex); }

    bool mTesting = false;
    int mSampleIndex = 0;
};

COMPONENT(SampleImage);

} // namespace Zelto
