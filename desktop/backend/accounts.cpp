/*
 * Keeps the members in memory, keyed by phone number, and mirrors them in one JSON file. The
 * constructor reads that file; afterwards the lookups hand out pointers and references into the
 * map, and callers change members directly through them. A login gets a random session, of which
 * just the digest stays here, so a later request is recognised by digesting its session again.
 */
#include "desktop/backend/accounts.h"

#include <algorithm>
#include <array>

#include <fmt/format.h>
#include <openssl/rand.h>
#include <openssl/sha.h>

#include "engine/storage/files.h"
#include "engine/storage/json.h"

namespace desk {
namespace {

constexpr size_t kSessionsPerMember = 16;

using SessionBytes = std::array<unsigned char, 16>;

// T is overwritten byte by byte, so it has to be a plain type for which any bit pattern is a
// value.
template <class T>
T Unforeseeable()
{
    T value;
    if (RAND_bytes(reinterpret_cast<unsigned char*>(&value), sizeof value) != 1)
        engine::Fail("The system gives no random numbers");
    return value;
}

std::string DigestOf(const std::string& session)
{
    std::array<unsigned char, SHA256_DIGEST_LENGTH> digest;
    SHA256(reinterpret_cast<const unsigned char*>(session.data()), session.size(), digest.data());
    return fmt::format("{:02x}", fmt::join(digest, ""));
}

} // namespace

// Without a file the defaults stand: no members, and 1001 as the first id.
Accounts::Accounts(std::string file) : mFile(std::move(file))
{
    if (engine::FileExists(mFile))
        mStored = engine::FromJson<Stored>(engine::ReadFile(mFile));
}

void Accounts::Store() const
{
    engine::WriteFile(mFile, engine::ToJson(mStored));
}

Member* Accounts::FindByPhone(const std::string& phone)
{
    const auto found = mStored.members.find(phone);
    return found == mStored.members.end() ? nullptr : &found->second;
}

Member* Accounts::FindBySession(const std::string& session)
{
    const std::string digest = DigestOf(session);
    for (auto& [phone, member] : mStored.members) {
        auto& digests = member.sessionDigests;
        if (const auto found = std::ranges::find(digests, digest); found != digests.end()) {
            // With digests [a, b, c], finding a leaves [b, c, a]. The new order reaches the disk
            // with whichever Store comes next.
            std::rotate(found, found + 1, digests.end()); // The one that was unused for longest ends first.
            return &member;
        }
    }
    return nullptr;
}

Member& Accounts::FindOrAdd(const std::string& phone)
{
    if (Member* member = FindByPhone(phone))
        return *member;
    return mStored.members[phone] = {.id = std::to_string(mStored.nextId++), .phone = phone};
}

// The phone is taken by value because a caller may pass the one inside the member that is being
// erased.
void Accounts::Remove(std::string phone)
{
    mStored.members.erase(phone);
}

// The 16 bytes become 32 hex digits. A 17th session pushes out the digest at the front.
std::string Accounts::OpenSession(Member& member)
{
    const std::string session = fmt::format("{:02x}", fmt::join(Unforeseeable<SessionBytes>(), ""));
    if (member.sessionDigests.size() >= kSessionsPerMember)
        member.sessionDigests.erase(member.sessionDigests.begin());
    member.sessionDigests.push_back(DigestOf(session));
    return session;
}

void Accounts::EndAllSessions()
{
    for (auto& [phone, member] : mStored.members)
        member.sessionDigests.clear();
}

std::string RandomLoginCode()
{
    // The padding keeps small remainders at six digits: 1234000042 leaves 42, which gives
    // "000042".
    return fmt::format("{:06}", Unforeseeable<std::uint64_t>() % 1'000'000);
}

} // namespace desk
