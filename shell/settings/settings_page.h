#pragma once

#include "engine/ui/text.h"
#include "foundation/behaviour/behaviour.h"

namespace Zelto {

/// The entries of the settings, and the feedback. The pages that they open are this page's siblings.
class SettingsPage final : public Behaviour
{
public:
    void Close();

private:
    void OnCreated() override;
    void OnFrame() override;

    Ref<Object> Sibling(std::string_view path) const { return object().Parent()->Get(path); }
    /// Lets an entry show a page, and these buttons of the page hide it again.
    void BindPage(std::string_view entry, const Ref<Object>& page, std::initializer_list<const char*> closers = {});
    void BindVolumes();
    void BindEntries();
    void BindFeedback();
    void CheckUpdate();
    void ClickMoreBtn() { object().SendUpwards("ShowMoreInformation"); }

    void Submit();
    void OnBugReported(bool succeeded);
    void AwaitUpload();
    void OnLogUploaded(bool succeeded, bool isLast);
    void OnUploaded(bool succeeded);
    void ShowFeedbackResult();

    Ref<Text> mIDText, mVersionText, mFeedbackText;
    Ref<Object> mVolumePageTrans, mServicePageTrans, mAboutUsPageTrans, mPictureCorrectionTrans, mScreenRotationTrans;
    Ref<Object> mUploadTrans, mSubmitFeedbckTrans, mloginTipsTrans;

    bool mIsClickSubmitBtn = false;
    /// Runs down after a report has started; until it is full again a press only repeats the last result.
    float mClickSubmitBtnTime = 0;
    bool mIsSubmitSucess = false;
    TaskHandle mUploadTimeout;
};

} // namespace Zelto
