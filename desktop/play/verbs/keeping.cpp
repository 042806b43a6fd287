// What the app keeps: preferences, saves and the other files of its data folder.

#include <cmath>

#include "desktop/play/verb.h"
#include "engine/base/failure.h"
#include "engine/storage/files.h"
#include "engine/storage/folders.h"
#include "engine/storage/preferences.h"
#include "engine/storage/secure_store.h"
#include "engine/time/clock.h"
#include "foundation/account/player_account_manager.h"
#include "foundation/saves/global_game_save.h"
#include "foundation/saves/save_files.h"

namespace desk {
namespace {

using namespace engine;

enum class PreferenceKind
{
    Whole,
    Fraction,
    Text
};

/// As it is written: 1, 1.0 or "1".
PreferenceKind KindOfValue(Words words)
{
    // The words came as a copy, so the caller can still read the value after its kind is known.
    const std::string value = words.Rest();
    // Only the characters count: -12 is whole, 1.5 has a point and is a fraction, and a quotation
    // mark or letter makes it text. An empty value passes as whole, so it is the later reading of
    // the integer that meets it.
    if (value.find_first_not_of("-0123456789") == value.npos)
        return PreferenceKind::Whole;
    return value.find_first_not_of("-.0123456789") == value.npos ? PreferenceKind::Fraction : PreferenceKind::Text;
}

void SetPreference(Words& words)
{
    const std::string key = words.Text();
    switch (KindOfValue(words)) {
    case PreferenceKind::Whole: Preferences::SetInt(key, words.Integer()); break;
    case PreferenceKind::Fraction: Preferences::SetFloat(key, float(words.Number())); break;
    case PreferenceKind::Text: Preferences::SetString(key, words.Text()); break;
    }
    Preferences::Save();
}

/// In the form in which a playthrough writes it, or "none".
std::string WrittenPreference(const std::string& key)
{
    // Asked first, because the tries below tell the kinds apart by their fallbacks. Fallbacks 0
    // and 1 agree only where a whole number is stored, and a missing key would fall through to the
    // text form.
    if (!Preferences::HasKey(key))
        return "none";
    // A key of another kind gives the fallback.
    if (const int whole = Preferences::GetInt(key, 0); whole == Preferences::GetInt(key, 1))
        return std::to_string(whole);
    // NAN marks a key that holds no fraction. The # in the format keeps the decimal point, so a
    // fraction of 1 is not written like the whole number 1.
    if (const float fraction = Preferences::GetFloat(key, NAN); !std::isnan(fraction))
        return fmt::format("{:#}", fraction);
    // The quotation marks keep the text "1" apart from the number 1.
    return '"' + Preferences::GetString(key) + '"';
}

void CheckPreference(Words& words)
{
    const std::string key = words.Text();
    if (const std::string value = WrittenPreference(key); !Matches(words.Rest(), value))
        Fail("{} is {}", key, value);
}

std::string TakeDataPath(Words& words)
{
    // Made normal first, so that a climb in the middle comes to the front: a/../../b turns into
    // ../b and is refused, while a/../b is just b.
    const std::filesystem::path path = std::filesystem::path(words.Text()).lexically_normal();
    if (path.empty() || path.is_absolute() || *path.begin() == "..")
        Fail("The path must lie inside the app's data folder");
    return DataFolder() / path;
}

std::string TakeSavePath(Words& words)
{
    const std::string name = words.Text();
    if (!IsPlainFileName(name))
        Fail("A save has a plain name, such as draw.save");
    return Zelto::PlayerSaveDataManager::GetInstance().GetPlayerDataDir() + "/" + name;
}

std::string TakeContent(Words& words)
{
    // After "from" the next word names a file whose content is taken; otherwise the rest of the
    // line is the content itself.
    return words.Take("from") ? ReadFile(words.File()) : words.Rest();
}

void CheckDataFile(const std::string& path, Words& words)
{
    const std::optional<std::string> text = TryReadFile(path);
    // "none" passes only if the file is missing; any other pattern needs a file whose whole text
    // matches. The message shows at most 2000 characters of it.
    if (const std::string pattern = words.Rest(); pattern == "none" ? !!text : !text || !Matches(pattern, *text))
        Fail("The file {}", text ? fmt::format("holds: {:.2000}", *text) : "is missing");
}

void CopyPreparedFolder(Words& words)
{
    using enum std::filesystem::copy_options;
    // Files of the same name are replaced, and others already in the data folder stay.
    copy(words.File(), DataFolder(), recursive | overwrite_existing);
    // The preferences in memory would otherwise still be those from before the copy.
    Preferences::Reload();
}

void TakeNewTablet(Words&)
{
    DeletePath(DataFolder());
    MakeFolder(DataFolder());
    // The secure store is emptied by a call of its own, besides the data folder.
    SecureStore::DeleteAll();
    Preferences::Reload();
}

void AddPlayTime(Words& words)
{
    const std::int64_t length = std::int64_t(words.Number() * 1000), day = 24 * 3'600'000;
    // Ten games make a day, so "days 2" gives 20 records; without "days" there is one.
    const std::int64_t games = words.Take("days") ? 10 * words.Integer() : 1;
    for (std::int64_t game = games; game > 0; --game) {
        // Games end a tenth of a day apart, 2.4 hours, and the last one ends now. With 20 games
        // the first ends 19 steps back, 45.6 hours ago, and counting down adds them from the
        // oldest to the newest.
        const std::int64_t end = Clock::UtcMilliseconds() - (game - 1) * day / 10;
        Zelto::GlobalGameSave::Read()->AddPlayRecord({end - length, end});
    }
    // Flushed once, after all records are in.
    Zelto::PlayerSaveDataManager::GetInstance().Flush(true);
}

const Verb kPreference{"pref", "KEY 1|1.0|\"text\"", "sets a preference", Verb::Setting, SetPreference};

const Verb kCheckPreference{"check pref", "KEY 1|1.0|\"text\"|none", "* stands for anything", Verb::Look,
                            CheckPreference};

const Verb kDataFile{"file", "PATH TEXT | PATH from FILE", "writes a file of the app's data folder", Verb::Setting,
                     [](Words& words) {
                         // The path is read in a statement of its own, because the order in which
                         // arguments are evaluated is not fixed and the path stands before the
                         // content.
                         const std::string path = TakeDataPath(words);
                         WriteFile(path, TakeContent(words));
                     }};

// The words go in by reference, so the function reads its pattern from what is left after the
// path.
const Verb kCheckDataFile{"check file", "PATH TEXT|none", "* stands for anything", Verb::Look,
                          [](Words& words) { CheckDataFile(TakeDataPath(words), words); }};

const Verb kSaveFile{"save", "NAME JSON | NAME from FILE", "a save of the guest, or of who is \"logged in\" by then",
                     Verb::SetUp, [](Words& words) {
                         Zelto::PlayerAccountManager::GetInstance().Init(); // a login outlives a restart
                         // The folder of the present player is part of this path, so Init has to
                         // come first. The name must also be taken off the words before the
                         // content.
                         const std::string file = TakeSavePath(words);
                         Zelto::WriteSave(file, TakeContent(words)); // with the stepped clock's time
                     }};

const Verb kCheckSaveFile{"check save", "NAME JSON|none",
                          "the present player's, as it is on disk; * stands for anything", Verb::Look,
                          [](Words& words) { CheckDataFile(TakeSavePath(words), words); }};

const Verb kPlayed{"played", "SECONDS [days COUNT]",
                   "a game of this length has just ended, or ten a day, and the play time is saved", Verb::Move,
                   AddPlayTime};

const Verb kNewTablet{"new tablet", "", "after a restart: the app's data is gone, and the backend's stays", Verb::SetUp,
                      TakeNewTablet};

const Verb kCacheCleared{"cache cleared", "", "after a restart: the system has emptied the app's cache folder",
                         Verb::SetUp, [](Words&) {
                             DeletePath(CacheFolder());
                             // Made again at once, so that the app finds an empty folder and not a
                             // missing one.
                             MakeFolder(CacheFolder());
                         }};

const Verb kPreparedFolder{"folder", "FOLDER", "copies all that it holds into the app's data folder", Verb::SetUp,
                           CopyPreparedFolder};

} // namespace
} // namespace desk
