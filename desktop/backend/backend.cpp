/*
 * Stands between the server's threads, which bring requests to Take, and the console, whose lines
 * go to Obey. One mutex guards the service, the faults, the state of the line and the remembered
 * requests, so a command takes effect wholly before or after a request. Take records a request,
 * draws its faults and asks the service for an answer unless a fault has settled the matter. The
 * waiting that a fault demands is left to the server, outside the lock.
 */
#include "desktop/backend/backend.h"

#include <cmath>
#include <sstream>

#include "desktop/backend/command_words.h"
#include "engine/storage/json.h"

namespace desk {

using engine::Json;

// Printed below the usage text of the program. The verbs have to match those in Obey, and the
// kinds of fault those in ReadMishap.
const char* const Backend::kCommandHelp = R"(
  fault PATH [after N] [times N] KIND   spoils the requests whose path begins with PATH; KIND is one of
      slow SECONDS                      the answer is late; that of a pack comes slowly, but steadily
      refuse                            the connection closes without an answer
      cut                               it closes in the middle of the answer
      stall                             it stays open, but nothing comes after the middle of the answer
      status N                          an HTTP status
      code N                            an envelope with this code
      nonsense                          an answer that is not JSON
      redirect URL                      asks the client to send the same again to another address
      huge                              an answer of 40 MB
      endless N                         an answer with this HTTP status that never ends
      answer TEXT                       the rest of the line is the answer
  mend                                  ends all faults
  line dead|alive                       on a dead line no request arrives, and none is answered
  upgrade none|offered|forced           what the version check says
  packs FOLDER                          serves another folder's catalogue and packs
  renew BOOK                            from now on its pack is a new one, which unpacks to the same
  account PHONE                         makes the account if it is new; prints what a login answers
  code PHONE                            prints the login code that holds for the number
  save PHONE TYPE SECONDS TEXT          a cloud save, stored so many seconds after 1970
  expire                                ends all sessions
  received                              prints, as JSON, the requests since it was last asked
)";

namespace {

// Beyond this the oldest request is forgotten, so "received" shows at most the last 200.
constexpr size_t kCallsRemembered = 200;

Json Describe(const Call& call)
{
    Json form = Json::Object();
    // A part with a file name is shown by that name and its type, as in "a.gz application/gzip",
    // which keeps the uploaded bytes out of the console's answer.
    for (const auto& [name, part] : call.form)
        form.Add(name, part.fileName.empty() ? part.content : part.fileName + " " + part.contentType);
    return Json::Object({{"method", call.method},
                         {"path", call.path},
                         {"headers", engine::ToJsonValue(call.headers)},
                         {"body", call.body},
                         {"form", std::move(form)}});
}

Upgrade ReadUpgrade(const std::string& word)
{
    if (word != "none" && word != "offered" && word != "forced")
        engine::Fail("An upgrade is none, offered or forced");
    return word == "none" ? Upgrade::None : word == "offered" ? Upgrade::Offered : Upgrade::Forced;
}

} // namespace

Mishap Backend::Take(const Call& call)
{
    const std::lock_guard lock(mMutex);
    // This comes first, so a request on a dead line is neither remembered nor counted by a fault.
    // The body needs its one byte: the server halves a cut answer, and half of one is nothing, so
    // it waits without sending any of it. An empty body would end the answer at once.
    if (mIsLineDead)
        return {.delay = INFINITY, .cut = true, .answer = Answer{.body = " "}};
    if (mReceived.size() == kCallsRemembered)
        mReceived.pop_front();
    mReceived.push_back(Describe(call));

    // A refused request, or one that a fault answers, never reaches the service and changes
    // nothing there. One that is merely late or cut is still carried out, as when a client loses
    // the answer to a save that was stored.
    Mishap mishap = mFaults.Draw(call.path);
    if (!mishap.answer && !mishap.refuse)
        mishap.answer = mService.Handle(call);
    return mishap;
}

// Failures pass through to the caller, which prints them as the command's answer.
std::string Backend::Obey(const std::string& command)
{
    const std::lock_guard lock(mMutex);
    Accounts& accounts = mService.accounts;
    std::istringstream words(command);
    std::string result;

    const std::string verb = NextWord(words, "a command");
    if (verb == "fault") {
        mFaults.Add(words);
    } else if (verb == "mend") {
        mFaults.Clear();
    } else if (verb == "line") {
        mIsLineDead = RestOfLine(words) == "dead";
    } else if (verb == "upgrade") {
        mService.options.upgrade = ReadUpgrade(RestOfLine(words));
    } else if (verb == "packs") {
        mService.options.packs = RestOfLine(words);
    } else if (verb == "renew") {
        mService.RenewBook(RestOfLine(words));
    } else if (verb == "account") {
        // Every use opens another session for the member, just as a login does, but asks for no
        // code.
        result = mService.Admit(NextWord(words, "a phone number")).Dump();
    } else if (verb == "code") {
        result = mService.LoginCodeOf(NextWord(words, "a phone number"));
    } else if (verb == "save") {
        const std::string phone = NextWord(words, "a phone number");
        const std::string type = NextWord(words, "a game type");
        // The seconds have to be read before the text, which takes all that is left, spaces
        // included: "save 555 chess 100 level 3" stores "level 3" with the time 100.
        const auto storedAt = NextWord<std::int64_t>(words, "the seconds since 1970");
        accounts.FindOrAdd(phone).saves[type] = {RestOfLine(words), storedAt};
        accounts.Store();
    } else if (verb == "expire") {
        accounts.EndAllSessions();
        accounts.Store();
    } else if (verb == "received") {
        // The exchange empties the list, so each request is reported once.
        result = engine::ToJson(std::exchange(mReceived, {}));
    } else {
        engine::Fail("\"{}\" is no command of the backend", verb);
    }
    return result;
}

} // namespace desk
