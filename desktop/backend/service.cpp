/*
 * Answers the app's requests from the accounts, the folder of packs and the options. Handle sends
 * a call to Get, which serves web pages and packs, or to Post, which serves the API; what needs a
 * session goes on to ServeMember. Nothing here locks, so callers have to come one at a time, as
 * Backend sees to with its mutex. Changes to accounts are stored before the answer is returned.
 * Renewed packs lie in the service's own folder and take precedence over those of the same name in
 * the folder of packs.
 */
#include "desktop/backend/service.h"

#include <algorithm>
#include <cstdio>

#include "desktop/backend/pages.h"
#include "engine/codec/md5.h"
#include "engine/storage/files.h"
#include "engine/storage/json.h"
#include "foundation/net/response.h"

namespace desk {

using engine::Json;
using namespace Zelto::BizCode;

namespace {

// To the app these are plain failures.
constexpr int kBadSession = 102;
constexpr int kBadRequest = 103;

// The fifth wrong try uses up the code, and a new one must be asked for.
constexpr int kTriesPerCode = 5;
constexpr std::string_view kPacksPath = "/packs/";
constexpr const char* kRenewedFolder = "/renewed/";
// Before it lie 4 bytes of signature, 8 of disk and entry counts, and 8 of the directory's size
// and offset.
constexpr size_t kZipCommentLengthAt = 20; // In the record that begins with PK 5 6.
constexpr std::string_view kUploadSavePath = "/api/user/game-process-archives/update";

Answer Done(Json data = {})
{
    return Envelope(kOk, "ok", std::move(data));
}

Answer NotFound()
{
    return {.status = 404, .contentType = "text/plain", .body = "Not found\n"};
}

/// Empty when the key is missing.
std::string TextOf(const Json& body, std::string_view key)
{
    return engine::FromJsonValue<std::string>(body[key]);
}

bool IsPhoneNumber(const std::string& text)
{
    return !text.empty() && text.size() <= 20 && text.find_first_not_of("+0123456789") == text.npos;
}

// The profile's fields stand beside the id and the session, not in an object of their own. Their
// names in FIELDS become the keys, so renaming one changes the API. The visit runs over a copy, as
// the member is const here.
Json UserDataOf(const Member& member, const std::string& session, bool isNew)
{
    Json data = Json::Object({{"id", member.id}, {"session", session}, {"phone", member.phone}});
    Profile(member.profile).VisitFields([&](std::string_view name, auto& field) { data.Add(name, field); });
    data.Add("is_newer", isNew);
    return data;
}

} // namespace

// The parameter has been moved from by the time the accounts are made, hence this->options.
// Members are initialised in the order of their declaration, so options must stay declared before
// accounts.
Service::Service(ServiceOptions options)
    : options(std::move(options)), accounts(this->options.folder + "/accounts.json")
{
}

// A Failure from anywhere below becomes an envelope with HTTP status 200, so the app sees code 103
// and the message. What was changed before the failure is not undone.
Answer Service::Handle(const Call& call)
{
    try {
        return call.method == "POST" ? Post(call) : Get(call);
    } catch (const engine::Failure& failure) {
        return Envelope(kBadRequest, failure.what());
    }
}

Answer Service::Get(const Call& call) const
{
    if (const auto page = WebPageAt(call.path))
        return {.contentType = "text/html;charset=utf-8", .body = *page};
    if (!call.path.starts_with(kPacksPath))
        return NotFound();
    const std::string name = call.path.substr(kPacksPath.size()), file = PackFile(name);
    if (!engine::IsPlainFileName(name) || !engine::FileExists(file))
        return NotFound();
    // Only the name of the file is passed on; the server reads it piece by piece and can begin in
    // the middle when a client resumes a download.
    return {.contentType = name.ends_with(".png") ? "image/png" : "application/octet-stream", .file = file};
}

// The order of the cases matters. Uploads and metrics come first because their bodies are not
// parsed as JSON, and the two login paths come before the prefix "/api/member/", which they share
// but which demands a session.
Answer Service::Post(const Call& call)
{
    if (call.path == "/api/oss/upload/file")
        return TakeFile(call, "logs");
    if (call.path == "/api/oss/report/bug")
        return TakeFile(call, "bugs");
    if (call.path == "/log/api/v1/report/bricolum") {
        // The line break keeps the next report from continuing the last line of this one.
        engine::AppendToFile(options.folder + "/metrics.jsonl",
                             call.body.ends_with('\n') ? call.body : call.body + '\n');
        return Done();
    }

    // Addresses that we hand out name us as the caller did.
    const std::string site = "https://" + (call.headers.contains("Host") ? call.headers.at("Host") : "localhost");
    if (call.path == "/api/book/list")
        return ListBooks(site);
    if (call.path == "/api/version/update")
        return CheckVersion(site);
    if (call.path == "/api/member/verify/code")
        return SendCode(Json::Parse(call.body));
    if (call.path == "/api/member/login")
        return LogIn(Json::Parse(call.body));
    if (call.path.starts_with("/api/member/") || call.path.starts_with("/api/user/"))
        return ServeMember(call, Json::Parse(call.body));
    return NotFound();
}

Answer Service::SendCode(const Json& body)
{
    const std::string phone = TextOf(body, "phone");
    if (!IsPhoneNumber(phone))
        return Envelope(kCodeNotSent, "That is no phone number");
    if (options.loginCode.empty()) {
        // Asking again replaces the earlier code and gives five new tries.
        const SentCode& sent = mSentCodes[phone] = {RandomLoginCode(), kTriesPerCode};
        // Standard output belongs to the answers of the console, so the code goes to standard
        // error.
        fmt::print(stderr, "The login code for {} is {}\n", phone, sent.code);
    }
    return Done();
}

std::string Service::LoginCodeOf(const std::string& phone) const
{
    // Comparing the ends finds a number that was given without its country prefix: "555" finds
    // "+86555". A fixed login code comes before any that was sent; with neither, the result is
    // empty.
    const auto sent = std::ranges::find_if(mSentCodes, [&](const auto& entry) { return entry.first.ends_with(phone); });
    return !options.loginCode.empty() || sent == mSentCodes.end() ? options.loginCode : sent->second.code;
}

// A fixed code holds for every number and as often as it is used. A sent one holds for its own
// number and is spent by the first success.
bool Service::RedeemCode(const std::string& phone, const std::string& code)
{
    if (!options.loginCode.empty())
        return code == options.loginCode;
    const auto sent = mSentCodes.find(phone);
    if (sent == mSentCodes.end())
        return false;
    const bool right = sent->second.code == code;
    // A right code skips the countdown. Wrong ones take it from 5 to 0, and at 0 the entry goes,
    // so that even the right code fails from then on.
    if (right || --sent->second.triesLeft == 0)
        mSentCodes.erase(sent);
    return right;
}

Answer Service::LogIn(const Json& body)
{
    const std::string phone = TextOf(body, "phone");
    // With a fixed code RedeemCode does not look at the number, so the check before it is what
    // keeps other text from becoming an account.
    if (!IsPhoneNumber(phone) || !RedeemCode(phone, TextOf(body, "verify_code")))
        return Envelope(kWrongVerificationCode, "The code is wrong");
    return Done(Admit(phone));
}

Json Service::Admit(const std::string& phone)
{
    // This has to be asked before FindOrAdd, after which every number is known.
    const bool isNew = !accounts.FindByPhone(phone);
    Member& member = accounts.FindOrAdd(phone);
    const std::string session = accounts.OpenSession(member);
    accounts.Store();
    return UserDataOf(member, session, isNew);
}

Answer Service::ServeMember(const Call& call, const Json& body)
{
    const std::string session = TextOf(body, "session");
    // The app sends a guest's saves as a matter of course. They belong to nobody, which is no fault of the app's.
    if (session.empty() && call.path == kUploadSavePath)
        return Envelope(kOk, "The saves of guests are not kept");
    // The lookup also marks the session as the one used last, which spares it when a later login
    // pushes one out.
    Member* member = accounts.FindBySession(session);
    if (!member)
        return Envelope(kBadSession, "The session is not valid");

    const std::string type = TextOf(body, "game_type");
    if (call.path == "/api/member/session/check")
        return Done(UserDataOf(*member, session, false));
    if (call.path == "/api/user/game-process-archives/detail") {
        // A game without a save yields an empty text and the time 0. Using at() and not [] keeps a
        // mere question from adding an entry.
        const CloudSave save = member->saves.contains(type) ? member->saves.at(type) : CloudSave();
        return Done(Json::Object(
            {{"game_type", type}, {"game_process_config", save.text}, {"last_update_time_stamp", save.storedAt}}));
    }

    // The time is that of the call, not one from the body, and a new save replaces the one of the
    // same type. The profile is likewise replaced as a whole, not merged field by field.
    if (call.path == kUploadSavePath)
        member->saves[type] = {TextOf(body, "game_process_config"), call.time};
    else if (call.path == "/api/member/info/update")
        member->profile = engine::FromJsonValue<Profile>(body);
    else if (call.path == "/api/member/delete")
        accounts.Remove(member->phone);
    else
        return NotFound();
    // After a deletion `member` points to freed memory, so nothing from here on may use it.
    accounts.Store();
    return Done();
}

// When neither folder has the file, the result is still a path, and callers that need the file
// have to check.
std::string Service::PackFile(const std::string& name) const
{
    const std::string renewed = options.folder + kRenewedFolder + name;
    return engine::FileExists(renewed) ? renewed : options.packs + "/" + name;
}

// Gives the pack a new checksum without touching its entries, by making the comment at the zip's
// end one character longer.
void Service::RenewBook(const std::string& book) const
{
    const Json catalogue = Json::Parse(engine::ReadFile(options.packs + "/catalogue.json"));
    for (const Json& entry : catalogue.Items()) {
        if (TextOf(entry, "book_name") != book)
            continue;
        const std::string name = engine::FileNameOf(TextOf(entry, "zip"));
        // Reading through PackFile takes the copy of an earlier renewal if there is one, so that
        // each renewal differs from the last.
        std::string zip = engine::ReadFile(PackFile(name));
        // A zip ends with the length of its comment, and the comment.
        const size_t lengthAt = zip.rfind("PK\5\6") + kZipCommentLengthAt;
        zip += '+';
        // The length counts what follows its own two bytes. A zip of 1000 bytes without a comment
        // has the field at 998; with the "+" it has 1001 bytes, and 1001 - 998 - 2 gives 1.
        zip.at(lengthAt) = char(zip.size() - lengthAt - 2);
        return engine::WriteFile(options.folder + kRenewedFolder + name, zip);
    }
    engine::Fail("The catalogue has no book {}", book);
}

Answer Service::ListBooks(const std::string& site) const
{
    // Without a catalogue the app gets an empty list and no failure.
    const Json catalogue = Json::Parse(engine::TryReadFile(options.packs + "/catalogue.json").value_or("[]"));
    const std::string shelf = site + std::string(kPacksPath);
    Json books = Json::Array();
    for (const Json& book : catalogue.Items()) {
        const std::string zip = engine::FileNameOf(TextOf(book, "zip")), file = PackFile(zip);
        // The catalogue's checksum describes the original pack, so that of a renewed one is
        // computed from the file itself.
        const bool isRenewed = file.starts_with(options.folder + kRenewedFolder);
        books.Add(Json::Object({{"book_name", book["book_name"]},
                                {"cover_url", shelf + engine::FileNameOf(TextOf(book, "cover"))},
                                {"zip_url", shelf + zip},
                                {"md5sum", isRenewed ? engine::Md5HexOfFile(file) : TextOf(book, "md5sum")},
                                {"series_id", book["series_id"]}}));
    }
    return Done(std::move(books));
}

Answer Service::CheckVersion(const std::string& site) const
{
    if (options.upgrade == Upgrade::None)
        return Done(Json::Object({{"need_force_update", false}, {"need_update", false}}));
    // A forced upgrade sets both flags, an offered one just need_update.
    return Done(Json::Object({{"version", "9.9.9"},
                              {"url", site + "/product"},
                              {"need_force_update", options.upgrade == Upgrade::Forced},
                              {"need_update", true},
                              {"update_info", "新的星球和新的故事在等着你！"}}));
}

Answer Service::TakeFile(const Call& call, const std::string& shelf) const
{
    // All four parts are required before anything is written, though the phone and the time are
    // not stored.
    for (const char* name : {"topic", "phone", "log_time", "file"}) {
        if (!call.form.contains(name))
            engine::Fail("The form has no {}", name);
    }
    const std::string& topic = call.form.at("topic").content;
    // The topic becomes part of a path: "crash" on the shelf "logs" is written to logs/crash.gz in
    // the service's folder. The content is stored as it came; nothing is compressed here.
    if (!engine::IsPlainFileName(topic))
        engine::Fail("The topic is no file name");
    engine::WriteFile(fmt::format("{}/{}/{}.gz", options.folder, shelf, topic), call.form.at("file").content);
    return Done();
}

} // namespace desk
