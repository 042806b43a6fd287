#include "shell/account/more_information_page.h"

#include "engine/device/device.h"
#include "engine/ui/text.h"
#include "foundation/app/app_config.h"
#include "foundation/app/host_values.h"
#include "shell/kit/click_action.h"

namespace Zelto {
namespace {

void ClickBricolumBtn()
{
    Device::OpenUrl(AppConfig::URL_OFFICIAL_WEB());
}

void ClickUserAgreement()
{
    Device::OpenUrl(AppConfig::URL_TERMS());
}

void ClickPrivacyPolicy()
{
    Device::OpenUrl(AppConfig::URL_PRIVACY());
}

} // namespace

COMPONENT(MorelnformationPage);
COMPONENT(WechatMiniCodeDialog);

void MorelnformationPage::OnStarted()
{
    AddOnClickListener("NaviBack", ClickAction::Close(object()));

    const Ref<Object> rows = Get("ScrollView/Viewport/Content");
    ClickAction::Bind(rows->Get<Button>("BtnZelto"), ClickBricolumBtn);
    ClickAction::Bind(rows->Get<Button>("BtnUserAgreement"), ClickUserAgreement);
    ClickAction::Bind(rows->Get<Button>("BtnPrivacyPolicy"), ClickPrivacyPolicy);
    ClickAction::Bind(rows->Get<Button>("BtnCustomerService"), {this, &MorelnformationPage::ClickCustomerService});

    Get<Text>("DeviceNumberBg/ID")->text = "设备ID：" + HostValues::DEVICE_ID;
}

void WechatMiniCodeDialog::OnStarted()
{
    AddOnClickListener("ButtonClose", ClickAction::Close(object()));
}

} // namespace Zelto
