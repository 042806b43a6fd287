#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "engine/base/fields.h"

namespace desk {

struct Profile
{
    std::string name, email, sex;
    int age = 0;
    std::string age_range, profile_photo, birthday;
    FIELDS(name, email, sex, age, age_range, profile_photo, birthday)
};

struct CloudSave
{
    std::string text;
    std::int64_t storedAt = 0; ///< Seconds since 1970.
    FIELDS(text, storedAt)
};

struct Member
{
    std::string id, phone;
    Profile profile;
    std::vector<std::string> sessionDigests;
    std::map<std::string, CloudSave> saves; ///< By game type.
    FIELDS(id, phone, profile, sessionDigests, saves)
};

/// The members and their saves, in one file. Sessions are kept only as digests. Changes reach the disk with Store.
class Accounts
{
public:
    explicit Accounts(std::string file);
    void Store() const;

    Member* FindByPhone(const std::string& phone);
    Member* FindBySession(const std::string& session);
    Member& FindOrAdd(const std::string& phone);
    void Remove(std::string phone);

    std::string OpenSession(Member& member);
    void EndAllSessions();

private:
    struct Stored
    {
        int nextId = 1001; ///< Never given twice: devices keep their saves under it.
        std::map<std::string, Member> members;
        FIELDS(nextId, members)
    };

    std::string mFile;
    Stored mStored;
};

/// Six digits that cannot be foreseen.
std::string RandomLoginCode();

} // namespace desk
