/*
 * Lets a developer choose a phase, a backend host and a detective page, flip two switches and wipe
 * stored data. The jump is kept in Preferences under three keys: choosing a page writes them, and
 * Run reads them to open that page directly. The book menu decides what the page menu offers,
 * which comes from the bookInfo.json of the unpacked pack. Index 0 of either menu means no choice
 * and deletes the three keys.
 */
#include "shell/debug/debug_page.h"

#include "engine/scene/scene.h"
#include "engine/storage/folders.h"
#include "engine/storage/json.h"
#include "engine/storage/secure_store.h"
#include "engine/ui/text.h"
#include "engine/widgets/dropdown.h"
#include "engine/widgets/toggle.h"
#include "foundation/app/host_values.h"
#include "foundation/catalogue/series_manager.h"
#include "foundation/host/message_bridge.h"
#include "foundation/log/log.h"
#include "foundation/navigation/game_scene_manager.h"
#include "foundation/player_pref_keys.h"
#include "foundation/saves/player_save_data_manager.h"
#include "foundation/settings.h"
#include "shell/debug/detective_books.h"
#include "shell/kit/click_action.h"

namespace Zelto {
namespace {

constexpr char kBookIdKey[] = "debug-bookId", kPageIdKey[] = "debug-pageId", kMd5Key[] = "debug-md5";
constexpr char kNoPage[] = "空";
constexpr int kDetectiveSeries = 1;
constexpr int kConsentSceneIndex = 1;

struct PackContents
{
    std::vector<std::string> pagesList;
    FIELDS(pagesList)
};

/// An option of the book menu is "label-id", or the id alone.
std::string BookIdOf(std::string option)
{
    // "case-a-12" has the label "case-" and becomes "a-12"; the loop removes the label wherever it
    // recurs, so "a-a-5" becomes "5". Without a dash, find gives npos, npos + 1 wraps to 0, and
    // the empty label leaves the option as it is.
    const std::string label = option.substr(0, option.find('-') + 1);
    for (size_t at = 0; !label.empty() && (at = option.find(label, at)) != option.npos;)
        option.erase(at, label.size());
    return option;
}

/// Changes nothing when no option fits.
template <class ValueOf = std::identity>
void SelectOption(Dropdown& menu, const std::string& value, ValueOf valueOf = {})
{
    // valueOf is applied to each option before the comparison, so a stored "12" finds the book
    // option "case-12".
    if (const auto option = std::ranges::find(menu.options, value, valueOf); option != menu.options.end())
        menu.SetIndex(int(option - menu.options.begin()));
}

std::vector<std::string> PageOptionsOf(const std::string& packPath)
{
    // Comes first in each list, so that index 0 of the page menu means no page. It stands alone
    // while the series has not registered itself.
    std::vector<std::string> options{kNoPage};
    if (!DetectiveBooks::sInstance)
        return options;

    const DetectiveBooks& books = DetectiveBooks::sInstance();
    const std::string file = fmt::format("{}/{}/bookInfo.json", books.GetResourceCacheDir(), FileNameOf(packPath));
    // An unreadable file is parsed as empty text, which is no valid JSON, so it adds no pages,
    // just like a broken one.
    if (const auto contents = TryFromJson<PackContents>(TryReadFile(file).value_or("")))
        for (const std::string& pageId : contents->pagesList)
            if (!books.IsBookCover(pageId))
                options.push_back(pageId);
    return options;
}

void ForgetJump()
{
    for (const char* key : {kBookIdKey, kPageIdKey, kMd5Key})
        Preferences::DeleteKey(key);
    Preferences::Save();
}

void EmptyFolder(const std::string& folder)
{
    // Only the contents go; the folder itself stays for later use.
    std::ranges::for_each(ListFolders(folder), DeletePath);
    std::ranges::for_each(ListFiles(folder), DeletePath);
}

} // namespace

COMPONENT(DebugPage);

bool DebugPage::Run()
{
    const std::string bookId = Preferences::GetString(kBookIdKey), pageId = Preferences::GetString(kPageIdKey);
    // A stored choice has no effect outside debug mode, and one id without the other is not enough
    // for a jump.
    if (!HostValues::DEBUG || bookId.empty() || pageId.empty())
        return false;
    Log::I("Debug book data: {} => {}", bookId, pageId);

    // Stands in for the downloaded catalogue: a single book, built from the stored values, so the
    // jump waits for no book list.
    BookPayload book;
    book.book_name = bookId;
    book.md5sum = Preferences::GetString(kMd5Key);
    book.series_id = kDetectiveSeries;
    SeriesManager::GetInstance().InitSeries(kDetectiveSeries);
    SeriesManager::GetInstance().SetBookPayloads({book});

    DetectiveBooks& books = DetectiveBooks::sInstance();
    // Must come before GetGameType, which answers for a page of the current book.
    books.SetGamePage(bookId, pageId);
    GameSceneManager::LoadScene(books.GetGameType(pageId));
    return true;
}

void DebugPage::OnStarted()
{
    ClickAction::Bind(Get<Button>("Button"), {this, &DebugPage::OnClickClose});
    SetUpPhaseMenu();
    SetUpHostMenu();
    SetUpBookMenus();
    SetUpSwitch("CheckboxSkipInstallDevice", kSkipInstallDeviceKey, IsSkipInstallDevice());
    SetUpSwitch("CheckboxCameraShow", kCameraShowKey, IsCameraShow());
    Get<Button>("ButtonCleanDownloadData")->onClick.Add({this, &DebugPage::CleanDownloadData});
    Get<Button>("ButtonCleanPlayerData")->onClick.Add({this, &DebugPage::CleanPlayerData});
    Get<Text>("Build")->text = fmt::format("构建版本：{}\n构建时间：{}", HostValues::VERSION, HostValues::BUILD_TIME);
}

void DebugPage::OnClickClose()
{
    SetActive(false);
    // The scene changes only on closing, so the developer can still use the page after a wipe.
    if (mIsDataWiped)
        Scene::Load(kConsentSceneIndex);
}

void DebugPage::SetUpPhaseMenu()
{
    const Ref<Dropdown> menu = Get<Dropdown>("PhaseMenu");
    menu->SetOptions(GetBuildSettings().phaseMenu);
    SelectOption(*menu, HostValues::PHASE);
    // The listener is added after the current phase has been selected, and it sends a message only
    // for an option other than the one shown at the start.
    menu->onChanged.Add({this, [menu, first = menu->Index()](int index) {
                             if (index != first)
                                 MessageBridge::SendMessage(MessageSchemas::APP_PHASE, menu->ChosenText());
                         }});
}

void DebugPage::SetUpHostMenu()
{
    const Ref<Dropdown> menu = Get<Dropdown>("HostMenu");
    menu->SetOptions(GetBuildSettings().hostMenu);
    SelectOption(*menu, Preferences::GetString(PlayerPrefKeys::KEY_SERVICE_HOST));
    menu->onChanged.Add({this, [menu](int) {
                             Preferences::SetString(PlayerPrefKeys::KEY_SERVICE_HOST, menu->ChosenText());
                             Preferences::Save();
                         }});
}

void DebugPage::SetUpBookMenus()
{
    mBookMenu = Get<Dropdown>("BookMenu");
    mPageMenu = Get<Dropdown>("PageMenu");
    mBookMenu->SetOptions(GetBuildSettings().bookMenu);
    SelectOption(*mBookMenu, Preferences::GetString(kBookIdKey), BookIdOf);
    // With no stored book the page menu keeps the options of its template until a book is chosen.
    if (mBookMenu->Index() != 0) {
        mPageMenu->SetOptions(PageOptionsOf(ChosenPackPath()));
        SelectOption(*mPageMenu, Preferences::GetString(kPageIdKey));
    }
    // The listeners come last, after the stored choice is on show. OnBookChosen sets the page menu
    // back, and index 0 in OnPageChosen deletes the jump, so selecting with them in place could
    // lose what is being restored.
    mBookMenu->onChanged.Add({this, &DebugPage::OnBookChosen});
    mPageMenu->onChanged.Add({this, &DebugPage::OnPageChosen});
}

void DebugPage::SetUpSwitch(std::string_view path, const char* key, bool isOn)
{
    const Ref<Toggle> toggle = Get<Toggle>(path);
    toggle->SetOn(isOn);
    toggle->onChanged.Add({this, [key](bool on) {
                               // Stores 1 or 0; DebugSwitches takes only 1 as on.
                               Preferences::SetInt(key, on);
                               Preferences::Save();
                           }});
}

void DebugPage::OnBookChosen(int index)
{
    // A book counts as downloaded only if the file at its stored path exists. The error shows for
    // a chosen book without one, not for index 0.
    const bool hasPack = index != 0 && FileExists(ChosenPackPath());
    Get("Error")->SetActive(index != 0 && !hasPack);
    // The page chosen so far belongs to another book, so the selection goes back before the
    // options are replaced.
    mPageMenu->SetIndex(0);
    mPageMenu->SetOptions(hasPack ? PageOptionsOf(ChosenPackPath()) : std::vector<std::string>{kNoPage});
    if (index == 0)
        ForgetJump();
}

void DebugPage::OnPageChosen(int index)
{
    if (index == 0)
        return ForgetJump();
    // The book is stored here and not in OnBookChosen, so the three keys are written together and
    // describe one page.
    Preferences::SetString(kBookIdKey, BookIdOf(mBookMenu->ChosenText()));
    Preferences::SetString(kPageIdKey, mPageMenu->ChosenText());
    // The pack's file name serves as its MD5, the name under which the unpacked folder is looked
    // up.
    Preferences::SetString(kMd5Key, FileNameOf(ChosenPackPath()));
    Preferences::Save();
}

/// A download leaves the path of its pack under the book's id.
std::string DebugPage::ChosenPackPath() const
{
    return Preferences::GetString(BookIdOf(mBookMenu->ChosenText()));
}

/// Never the folder above these two: on a desktop it holds the data of other programs.
void DebugPage::CleanDownloadData()
{
    EmptyFolder(DataFolder());
    EmptyFolder(CacheFolder());
    // Also removes the stored pack paths, which are preferences, so that no book menu entry still
    // points to a deleted download.
    CleanPlayerData();
}

void DebugPage::CleanPlayerData()
{
    PlayerSaveDataManager::GetInstance().Clear();
    Preferences::DeleteAll();
    Preferences::Save();
    SecureStore::DeleteAll();
    // Tells OnClickClose to leave for the consent scene.
    mIsDataWiped = true;
}

} // namespace Zelto
