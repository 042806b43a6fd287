#include "foundation/app/consent.h"

#include "engine/storage/preferences.h"
#include "foundation/prelude.h"

namespace Zelto {
namespace {

constexpr const char* kConsentKey = "permission_granted";

} // namespace

/// It holds as long as the app runs, though a tester may clear all that is stored.
bool Consent::IsGiven()
{
    static bool sIsGiven = false;
    return sIsGiven |= Preferences::HasKey(kConsentKey);
}

void Consent::Give()
{
    Preferences::SetInt(kConsentKey, 1);
    Preferences::Save();
}

} // namespace Zelto
