#include "foundation/app/consent.h"

#include "engine/storage/preferences.h"
#include "foundation/prelude.h"

namespace Zelto {
namespace {

constexpr const char* kConsentKey = "permission_granted";

} // namespace

bool Consent::IsGiven()
{
    return Preferences::HasKey(kConsentKey);
}

void Consent::Give()
{
    Preferences::SetInt(kConsentKey, 1);
    Preferences::Save();
}

} // namespace Zelto
