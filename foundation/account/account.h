#pragma once

#include <string>

#include "foundation/net/replies.h"

namespace Zelto {

/// The parent's account, with the child's profile.
struct Account
{
    static constexpr const char* SEX_MALE = "男"; ///< The words shown for "boy" and "girl".
    static constexpr const char* SEX_FEMALE = "女";

    std::string session; ///< A secret: never logged, never in the preferences.
    std::string id;
    int age = 0;
    std::string ageRange; ///< "3-4", "4-6" or "6+".
    std::string sex;      ///< "boy" or "girl".
    std::string phone;
    std::string avatar;
    std::string email;
    std::string name;
    std::string birthday;

    // Older accounts hold the sex as a number.
    bool IsBoy() const { return sex == "boy" || sex == "0"; }
    bool IsGirl() const { return sex == "girl" || sex == "1"; }

    static Account From(const UserData& user)
    {
        return {.session = user.session,
                .id = user.id,
                .age = user.age,
                .ageRange = user.age_range,
                .sex = user.sex,
                .phone = user.phone,
                .avatar = user.profile_photo,
                .email = user.email,
                .name = user.name,
                .birthday = user.birthday};
    }
};

} // namespace Zelto
