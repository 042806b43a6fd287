/*
 * Wires the buttons of the information page and of the dialog with the code to scan. The page
 * finds its parts by their paths in the template, then binds them to closing, to web addresses
 * from AppConfig or to showing the customer service code.
 */
#include "shell/account/more_information_page.h"

#include "engine/device/device.h"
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
    // The paths of the row buttons are relative to this scrolled content; the back button and the
    // device number lie outside it.
    const Ref<Object> rows = Get("ScrollView/Viewport/Content");
    btnNaviBack = Get<Button>("NaviBack");
    btnZelto = rows->Get<Button>("BtnZelto");
    btnUserAgreement = rows->Get<Button>("BtnUserAgreement");
    btnPrivacyPolicy = rows->Get<Button>("BtnPrivacyPolicy");
    deviceId = Get<Text>("DeviceNumberBg/ID");

    btnNaviBack->onClick.Add(ClickAction::Close(object()));
    ClickAction::Bind(btnZelto, ClickBricolumBtn);
    ClickAction::Bind(btnUserAgreement, ClickUserAgreement);
    ClickAction::Bind(btnPrivacyPolicy, ClickPrivacyPolicy);
    // Bound with `this`, unlike the web links, because it shows an object of this page.
    ClickAction::Bind(rows->Get<Button>("BtnCustomerService"), {this, &MorelnformationPage::ClickCustomerService});

    deviceId->text = "设备ID：" + HostValues::DEVICE_ID;
}

void WechatMiniCodeDialog::OnStarted()
{
    Get<Button>("ButtonClose")->onClick.Add(ClickAction::Close(object()));
}

} // namespace Zelto
