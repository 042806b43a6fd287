/*
 * Starts one LocalBackend when the door opens, points the app's build settings at it, and ends it
 * when the door closes. The verbs turn the words of a line into a command for the backend's
 * console, wait for its reply and fail if it refuses. They share sBackend, which is empty until
 * the door opens and again after it closes, so a verb or LoginCodeOf may run only in between.
 */
#include "desktop/doors/backend/backend_door.h"

#include <cstdlib>
#include <optional>

#include "desktop/app/door.h"
#include "desktop/doors/backend/local_backend.h"
#include "desktop/host/desk_host.h"
#include "desktop/play/verb.h"
#include "desktop/vision/zelto_host.h"
#include "engine/storage/json.h"
#include "foundation/account/player_account_manager.h"
#include "foundation/host/message_schemas.h"

namespace desk {
namespace {

constexpr const char* kLoginCodeVariable = "ZELTO_LOGIN_CODE";

std::optional<LocalBackend> sBackend;

void OpenBackendDoor(const Run& run)
{
    // A stepped run keeps the default login code and never reads the environment, so it behaves
    // alike on every machine.
    LocalBackend::Options options{.folder = run.folder / "backend"};
    if (!run.stepped) {
        const char* fixedCode = std::getenv(kLoginCodeVariable);
        // getenv gives null for an unset variable, which a std::string can't be made from. An
        // empty code makes the backend print one for each login.
        options.loginCode = fixedCode ? fixedCode : "";
    }
    sBackend.emplace(options);

    // Read only now, because the backend's constructor has already written its own web settings. A
    // copy taken earlier would undo them below.
    Zelto::BuildSettings settings = Zelto::GetBuildSettings();
    settings.testPhone = LocalBackend::kTestPhone;
    settings.testCode = options.loginCode;
    if (!run.stepped) // a real browser opens these pages, and knows nothing of our names
        settings.webSiteHost = settings.documentHost = fmt::format("localhost:{}", sBackend->Port());
    Zelto::SetBuildSettings(std::move(settings));
}

const Door kBackendDoor{"backend", {.open = OpenBackendDoor, .close = [] { sBackend.reset(); }}};

/// Hands the rest of the line to the backend's command of that name.
auto TellBackend(std::string command)
{
    // The command is captured by value, and sBackend is looked up when the verb runs: the verbs
    // are built at program start, when there is no backend yet.
    return [command](Words& words) { sBackend->Tell(command + " " + words.Rest()); };
}

void StartLoggedIn(Words& words)
{
    // The backend opens the account first and answers with its data as JSON, so the app starts
    // with an account that the backend knows too.
    const std::string phone = words.Done() ? LocalBackend::kTestPhone : words.Text();
    const auto user = engine::FromJson<Zelto::UserData>(sBackend->Tell("account " + phone));
    Zelto::PlayerAccountManager::GetInstance().SetAccount(Zelto::Account::From(user));
}

// Three layers change together. With "off", connections go to a port where nobody listens and the
// host reports "none"; with "dead", they reach the backend, which keeps silent, and the host
// reports "wifi". "off" also sets the line alive, which ends an earlier "dead". Tell works in each
// state, since it uses the console and not the network.
void SwitchNetwork(Words& words)
{
    enum State
    {
        // In the order of the words given to OneOf, whose index is compared with these.
        Off,
        Dead,
        On
    };
    const int state = words.OneOf({"off", "dead", "on"});
    sBackend->SetNetwork(state != Off);
    sBackend->Tell(state == Dead ? "line dead" : "line alive");
    zeltohost_set_online(state == On);
    GetDeskHost().SetValue(Varnoki::Message(Zelto::MessageSchemas::SYSTEM_NETWORK, state == Off ? "none" : "wifi"));
}

const Verb kNetwork{"network", "off|dead|on",
                    "off, every connection fails and the host says \"none\"; dead, there is Wi-Fi, but no answer ever",
                    Verb::Lasting, SwitchNetwork};

const Verb kFault{"backend fault",
                  "PATH [after N] [times N] slow SECONDS|refuse|cut|stall|status N|code N|nonsense|huge|endless "
                  "N|redirect URL|answer TEXT",
                  "spoils the requests whose path begins with PATH, until the next restart", Verb::Setting,
                  TellBackend("fault")};

const Verb kMend{"backend mend", "", "ends all faults", Verb::Setting, TellBackend("mend")};

const Verb kUpgrade{"backend upgrade", "none|offered|forced", "what the version check says", Verb::Lasting,
                    TellBackend("upgrade")};

// The path is made absolute here, so that it doesn't depend on the working directory of the
// backend's process.
const Verb kPacks{"backend packs", "FOLDER", "serves this folder's catalogue.json and packs", Verb::Lasting,
                  [](Words& words) { sBackend->Tell("packs " + absolute(words.File()).string()); }};

const Verb kRenew{"backend renew", "BOOK", "the catalogue has a new pack for the book, which unpacks to the same",
                  Verb::Setting, TellBackend("renew")};

const Verb kAccount{"backend account", "PHONE", "the number has an account already; every login code is 123456",
                    Verb::Setting, TellBackend("account")};

const Verb kSave{"backend save", "PHONE TYPE SECONDS TEXT", "a cloud save, stored so many seconds after 1970",
                 Verb::Setting, TellBackend("save")};

const Verb kExpire{"backend expire", "", "ends all sessions", Verb::Setting, TellBackend("expire")};

const Verb kLoggedIn{"logged in", "[PHONE]", "a parent logged in during an earlier run; by default 13800000000",
                     Verb::SetUp, StartLoggedIn};

} // namespace

std::string LoginCodeOf(const std::string& phone)
{
    return sBackend->Tell("code " + phone);
}

} // namespace desk
