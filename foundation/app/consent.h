#pragma once

/// Whether a parent has agreed to the privacy policy. Before that, nothing but the version check leaves the tablet, and
/// that doesn't tell which tablet it is. The host holds back what it records until it hears of the consent by
/// "app/event/init".
namespace Zelto::Consent {

/// It holds as long as the app runs, though a tester may clear all that is stored.
bool IsGiven();
/// Else the next start asks for it.
bool IsStored();
void Give();

} // namespace Zelto::Consent
