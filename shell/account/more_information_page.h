#pragma once

#include "engine/ui/text.h"
#include "engine/widgets/button.h"
#include "foundation/behaviour/behaviour.h"

namespace Zelto {

/// The device's id, the web pages and the way to customer service. Its template is App/Pages/MoreInformationPage.
/// The name has a small L after "More".
class MorelnformationPage final : public Behaviour
{
private:
    void OnStarted() override;
    void ClickCustomerService() { Get("CustomerServiceCode")->SetActive(true); }

    Ref<Button> btnNaviBack, btnZelto, btnUserAgreement, btnPrivacyPolicy;
    Ref<Text> deviceId;
};

/// Shows a code to scan, which is a picture of its layout.
class WechatMiniCodeDialog final : public Behaviour
{
private:
    void OnStarted() override;
};

} // namespace Zelto
