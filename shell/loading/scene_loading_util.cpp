/*
 * Does the work between two scenes while a loading page shows. The load type in the shared
 * navigation holder picks the path: downloading the saves, logging in and then downloading,
 * checking the book list for a planet, or loading at once. A path that gets through, and a login
 * that fails, end in LoadScene, which opens nextSceneName. A download that keeps failing and a
 * missing book list end on the failure page, whose reload button runs LoadResources again.
 */
#include "shell/loading/scene_loading_util.h"

#include "engine/puppet/puppet.h"
#include "engine/scene/scene.h"
#include "engine/storage/preferences.h"
#include "engine/time/clock.h"
#include "foundation/account/player_account_manager.h"
#include "foundation/analytics/event_tracker.h"
#include "foundation/catalogue/series_manager.h"
#include "foundation/log/log.h"
#include "foundation/navigation/game_scene_manager.h"
#include "foundation/navigation/game_tmp_data_manager.h"
#include "foundation/net/http_client.h"
#include "foundation/net/requests.h"
#include "foundation/saves/player_save_data_manager.h"
#include "shell/kit/click_action.h"

#include <map>

namespace Zelto {
namespace {

constexpr int kSyncRetries = 4;
constexpr double kPatienceSeconds = 10;
constexpr double kPatienceWithBookList = 3;       ///< As with a pack that is there in an older edition.
constexpr const char* kBookListKey = "book-list"; ///< The last one that was of use.

// A series that is not listed, such as 2 or 4, skips the book list and leads home.
const std::map<int, std::string> kMapOfSeries = {
    {1, "Map"},     {3, "CardNumberMap"},   {5, "AnimalMathMap"}, {6, "NatureMap"},
    {7, "DrawMap"}, {8, "CardAlphabetMap"}, {10, "DrawRENKMap"},
};

GameTmpDataManager& holder = GameTmpDataManager::instance;

void KeepBookList(const Response& response)
{
    // A reply without a readable body counts as an empty list.
    const auto books = response.GetDataBody<std::vector<BookPayload>>().value_or(std::vector<BookPayload>());
    for (const BookPayload& book : books)
        Log::I("aaaaaaaaaaaa:{},{}", book.book_name, book.series_id);

    const std::vector<BookPayload> usable = SeriesManager::UsableBooks(books);
    // The stored list stays as it is when nothing usable came, so a bad reply does not cost the
    // last good one.
    if (usable.empty())
        return;
    Preferences::SetString(kBookListKey, ToJson(usable));
    Preferences::Save();
}

std::vector<BookPayload> LastBookList()
{
    using Books = std::vector<BookPayload>;
    // Text that can't be parsed gives an empty list. The filter runs again because a list stored
    // earlier has to be usable now.
    return SeriesManager::UsableBooks(TryFromJson<Books>(Preferences::GetString(kBookListKey)).value_or(Books()));
}

} // namespace

COMPONENT(SceneLoadingUtil);

void SceneLoadingUtil::OnCreated()
{
    mLoadingPage = Get("Loading");
    mLoadingFailedPage = Get("LoadingFailed");
    mWayOut = mLoadingPage->Get("WayOut");
    ClickAction::Bind(mLoadingFailedPage->Get<Button>("ReloadButton"), {this, &SceneLoadingUtil::OnClickReload});
    // The way out on the loading page and the button on the failure page do the same thing.
    for (const Ref<Object>& button : {mLoadingFailedPage->Get("BackHomeButton"), mWayOut})
        ClickAction::Bind(button->Get<Button>(), {this, &SceneLoadingUtil::OnClickBackHome});
    // The goal for "LoadingSence", which goes straight to LoadScene. The other paths replace it in
    // GoOnTo.
    nextSceneName = holder.mTransferSceneName;
}

void SceneLoadingUtil::OnStarted()
{
    LoadResources();
}

void SceneLoadingUtil::LoadResources()
{
    Log::I("----mCurLoadType:{}", holder.mCurLoadType);
    Log::I("----mName:{}", holder.mTransferSceneName);
    ShowLoadingPage();

    if (holder.mCurLoadType == "SyncPlayerGameData") {
        SyncPlayerGameData();
    } else if (holder.mCurLoadType == "LoadingSence") {
        Start(LoadScene());
    } else if (holder.mCurLoadType == "EnterPlanet") {
        PlayerSaveDataManager::GetInstance().TakeNews();
        Log::I("SceneLoadingUtil_LoadResources_seriesId:{}", holder.mSeriesId);
        if (kMapOfSeries.contains(holder.mSeriesId))
            Start(VerificationBook());
        else
            EnterPlanet(holder.mSeriesId);
    } else if (holder.mCurLoadType == "AutoLogin") {
        AutoLogin();
    }
}

void SceneLoadingUtil::SyncPlayerGameData()
{
    const auto onSuccess = [this] {
        EventTracker::SendEvent("player_save_download_success");
        GoOnTo("03.Home");
    };
    PlayerSaveDataManager::GetInstance().Download({this, onSuccess}, {this, &SceneLoadingUtil::OnSyncFailed});
}

void SceneLoadingUtil::OnSyncFailed(int, const std::string& message)
{
    EventTracker::SendEventWithMessage("player_save_download_fail", message);
    // The count goes from 0 to 4 over the retries, so the fifth failure in a row shows the page.
    // After that a reload gets a single attempt, as the count stays at 4.
    if (syncRequestTimes >= kSyncRetries)
        return ShowFailurePage();
    ++syncRequestTimes;
    SyncPlayerGameData();
}

void SceneLoadingUtil::AutoLogin()
{
    // A null account is an answer too: the login has expired. The other callback is for a request
    // that failed. Both lead to the phone page, with different notices.
    const auto onAnswer = [this](Account* account) {
        if (account) {
            Log::I("=================>>>>>>>>>>>.....2");
            EventTracker::SendEvent("login_auto_success");
            SyncPlayerGameData();
        } else {
            Log::I("=================>>>>>>>>>>>.....1");
            EventTracker::SendEvent("login_auto_expired");
            OpenPhonePage("登录已过期，请重新登录！");
        }
    };
    const auto onFailure = [this](int, const std::string& message) {
        Log::I("=================>>>>>>>>>>>.....3");
        EventTracker::SendEventWithMessage("login_auto_fail", message);
        OpenPhonePage("登录失败，请检查网络");
    };
    PlayerAccountManager::GetInstance().AutoLogin({this, onAnswer}, {this, onFailure});
}

void SceneLoadingUtil::OpenPhonePage(std::string notice)
{
    // The login scene reads both values on start: the name makes it open the login page without
    // another automatic login, and the notice appears there as a toast.
    holder.mLoginSubSceneName = "PhonePage";
    holder.mLoginNotice = std::move(notice);
    GoOnTo("02.Login");
}

/// The last list that came still says what there is, when the network is slow, dead or away, as in a car. The request
/// is the app's own: an answer that comes too late is there the next time.
Routine SceneLoadingUtil::VerificationBook()
{
    // Shared with the callbacks, because the request can outlive this routine and its local
    // variables.
    const auto isOver = std::make_shared<bool>();
    const auto onAnswer = [isOver](const Response& response) {
        KeepBookList(response);
        *isOver = true;
    };
    HttpClient().SendRequest(BookListRequest(), Unowned(onAnswer),
                             Unowned([isOver](int, const std::string&) { *isOver = true; }));
    const Clock::Deadline patience(kPatienceWithBookList);
    // With a stored list the wait ends after three seconds at the latest. Without one there is
    // nothing to fall back on, so it lasts until the request has succeeded or failed.
    co_await Until([&] { return *isOver || (patience.HasCome() && Preferences::HasKey(kBookListKey)); });

    // Read from the preferences and not from the reply, so that a fresh answer, a failure and a
    // timeout all go on in the same way.
    const std::vector<BookPayload> books = LastBookList();
    if (books.empty())
        co_return ShowFailurePage();
    SeriesManager::GetInstance().SetBookPayloads(books);
    EnterPlanet(holder.mSeriesId);
}

void SceneLoadingUtil::EnterPlanet(int seriesId)
{
    Log::I("SceneLoadingUtil_EnterPlanet_seriesId:{}", seriesId);
    SeriesManager::GetInstance().InitSeries(seriesId);
    // The check comes first because at() throws for a key that isn't in the map.
    GoOnTo(kMapOfSeries.contains(seriesId) ? kMapOfSeries.at(seriesId) : "03.Home");
}

void SceneLoadingUtil::GoOnTo(std::string scene)
{
    nextSceneName = std::move(scene);
    Start(LoadScene());
}

Routine SceneLoadingUtil::LoadScene()
{
    // The next scene is on its way now, so the way out must neither stay nor turn up later and
    // start a second transfer.
    mPatience.Stop();
    mWayOut->SetActive(false);
    Log::I("----nextSceneName:{}", nextSceneName);
    Scene::HeldLoad load(nextSceneName);
    // The load is held until it is ready, and the loading page stays in view until Allow lets the
    // new scene in.
    co_await Until([&] { return load.IsReady(); });
    load.Allow();
}

void SceneLoadingUtil::ShowLoadingPage()
{
    // Also runs on a reload, so it undoes what the failure page and an earlier wait have left
    // behind.
    mLoadingPage->SetActive(true);
    mWayOut->SetActive(false);
    mLoadingFailedPage->SetActive(false);
    const Ref<Puppet> rocket = mLoadingPage->Get<Puppet>("Rocket");
    rocket->Play("arrive");
    rocket->Queue("zc2", true);
    // A stalled network would keep the family here for minutes.
    mPatience.Stop();
    // LoadScene and ShowFailurePage stop this timer, so the button appears only while the work
    // itself takes long.
    mPatience = After(kPatienceSeconds, [this] { mWayOut->SetActive(true); });
}

void SceneLoadingUtil::ShowFailurePage()
{
    // The failure page has its own button home and needs no late way out.
    mPatience.Stop();
    mLoadingPage->SetActive(false);
    mLoadingFailedPage->SetActive(true);
}

void SceneLoadingUtil::OnClickBackHome()
{
    // Who is logged in plays on without the cloud. The login scene would ask for another account, or lead straight back
    // into the failing download.
    const bool comesFromLogin = holder.mCurLoadType == "SyncPlayerGameData" || holder.mCurLoadType == "AutoLogin";
    GameSceneManager::TransferTo(comesFromLogin ? "03.Home" : holder.mPreSceneName);
}

} // namespace Zelto
