/*
 * Keeps the consent as one stored key, whose presence counts and not its value.
 */
#include "foundation/app/consent.h"

#include "engine/storage/preferences.h"
#include "foundation/prelude.h"

namespace Zelto {
namespace {

constexpr const char* kConsentKey = "permission_granted";

} // namespace

bool Consent::IsStored()
{
    return Preferences::HasKey(kConsentKey);
}

bool Consent::IsGiven()
{
    static bool sIsGiven = false;
    // The store is read at each call, but a true, once seen, stays.
    return sIsGiven |= IsStored();
}

void Consent::Give()
{
    Preferences::SetInt(kConsentKey, 1);
    Preferences::Save();
}

} // namespace Zelto
