/*
 * Runs the book recognition in a loop over the camera preview and counts its detections. The
 * button starts and stops the loop, and each detection that starts raises the number on the page.
 * The preview follows the showing and hiding of the page, while the recognition is stopped by the
 * button or by the page's destruction.
 */
#include "shell/settings/sample_image.h"

#include "foundation/host/message_bridge.h"
#include "recognition/services/book_service.h"

#include <fmt/core.h>

namespace Zelto {
namespace {

constexpr const char* kSamplePreviewPlace = "0,0.8,0.8,0";

} // namespace

COMPONENT(SampleImage);

void SampleImage::OnCreated()
{
    mText = Get<Text>("Text");
    AddOnClickListener("Button", {this, &SampleImage::SwitchTest});
    BookService::AddOnDetectStartedCallback({this, &SampleImage::OnDetectStarted});
}

void SampleImage::OnStarted()
{
    if (const Ref<Object> frameRate = Find("FPS(Clone)"))
        frameRate->SetActive(false);
}

void SampleImage::OnShown()
{
    MessageBridge::SendMessage(MessageSchemas::UNITY_PREVIEW_SHOW, kSamplePreviewPlace);
}

void SampleImage::OnHidden()
{
    MessageBridge::SendMessage(MessageSchemas::UNITY_PREVIEW_HIDE);
}

void SampleImage::OnDestroyed()
{
    BookService::Disable();
    // The service holds a callback into this page, so it must be taken out before the page is
    // gone.
    BookService::RemoveOnDetectStartedCallback({this, &SampleImage::OnDetectStarted});
}

void SampleImage::SwitchTest()
{
    mTesting = !mTesting;
    Get<Text>("Button/Label")->text = mTesting ? "停止存图" : "开始存图";
    if (!mTesting)
        return BookService::Disable();
    // The count is raised before it is written, so each run begins at 1.
    mSampleIndex = 0;
    BookService::sRecognitionMode = BookService::RECOGNITION_MODE_LOOP;
    BookService::Enable();
}

void SampleImage::OnDetectStarted()
{
    mText->text = fmt::format("正在存第 {} 张", ++mSampleIndex);
}

} // namespace Zelto
