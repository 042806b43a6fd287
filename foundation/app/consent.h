#pragma once

/// Whether a parent has agreed to the privacy policy. Before that, nothing but the version check leaves the tablet, and
/// no event is recorded.
namespace Zelto::Consent {

bool IsGiven();
void Give();

} // namespace Zelto::Consent
