#pragma once

#include <map>
#include <string>

#include "desktop/backend/accounts.h"
#include "desktop/backend/exchange.h"

namespace desk {

enum class Upgrade
{
    None,
    Offered,
    Forced
};

struct ServiceOptions
{
    std::string folder;    ///< Holds the accounts and what is uploaded.
    std::string packs;     ///< Holds catalogue.json and the files that it names.
    std::string loginCode; ///< Lets every number in. Without it, each is given a code on the console.
    Upgrade upgrade = Upgrade::None;
};

/// What the backend answers when nothing goes wrong: the API, the log service, the packs and the web pages.
class Service
{
public:
    explicit Service(ServiceOptions options);

    Answer Handle(const Call& call);

    /// Opens a session for the number, and an account if it has none. Returns the data of a login's answer.
    engine::Json Admit(const std::string& phone);

    /// None is empty. The number may come without its area code.
    std::string LoginCodeOf(const std::string& phone) const;

    /// From now on the book comes as another file, which unpacks to the same.
    void RenewBook(const std::string& book) const;

    ServiceOptions options;
    Accounts accounts;

private:
    Answer Post(const Call& call);
    Answer Get(const Call& call) const;

    Answer SendCode(const engine::Json& body);
    bool RedeemCode(const std::string& phone, const std::string& code);
    Answer LogIn(const engine::Json& body);
    Answer ServeMember(const Call& call, const engine::Json& body);
    std::string PackFile(const std::string& name) const;
    Answer ListBooks(const std::string& site) const;
    Answer CheckVersion(const std::string& site) const;
    Answer TakeFile(const Call& call, const std::string& shelf) const;

    struct SentCode
    {
        std::string code;
        int triesLeft;
    };
    std::map<std::string, SentCode> mSentCodes;
};

} // namespace desk
