#pragma once

#include <cstdint>
#include <string>

#include "engine/base/fields.h"

// What the backend puts into the `data` of its envelope.

namespace Zelto {

struct UserData
{
    std::string id;
    std::string session;
    std::string phone;
    std::string name;
    std::string email;
    std::string sex;
    int age = 0;
    std::string age_range;
    std::string profile_photo;
    std::string birthday;
    bool is_newer = false; ///< This login created the account.
    FIELDS(id, session, phone, name, email, sex, age, age_range, profile_photo, birthday, is_newer)

    bool IsWhole() const { return !id.empty() && !session.empty(); }
};

struct DownloadGameSaveResponseBody
{
    std::string game_type;
    std::string game_process_config;
    std::int64_t last_update_time_stamp = 0; ///< Seconds since 1970, UTC; below 1 when there is no cloud copy.
    FIELDS(game_type, game_process_config, last_update_time_stamp)
};

struct UpgradeInfo
{
    std::string version;
    std::string url;
    bool need_force_update = false;
    bool need_update = false;
    std::string update_info;
    FIELDS(version, url, need_force_update, need_update, update_info)

    bool IsValid() const { return !version.empty() && !url.empty() && !update_info.empty(); }
};

} // namespace Zelto
