#pragma once

/// Whether a parent has agreed to the privacy policy. Before that, nothing but the version check leaves the tablet. The
/// host holds back what it records until it hears of the consent by "app/event/init".
namespace Zelto::Consent {

bool IsGiven();
void Give();

} // namespace Zelto::Consent
