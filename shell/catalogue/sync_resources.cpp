/*
 * Asks for the book list each time the page is shown. A good reply goes to SeriesManager and then
 * on to the step given to launch; every other outcome ends in ShowFailure, from where the reload
 * button runs Fetch again. The next step is kept across failures, so a later success still runs
 * it.
 */
#include "shell/catalogue/sync_resources.h"

#include "foundation/analytics/event_tracker.h"
#include "foundation/catalogue/series_manager.h"
#include "foundation/log/log.h"
#include "foundation/net/http_client.h"
#include "foundation/net/requests.h"
#include "shell/kit/click_action.h"

namespace Zelto {

COMPONENT(SyncResources);

void SyncResources::launch(Action action, bool autoClose)
{
    // Both are set before the page is shown, because showing it starts the request whose reply
    // uses them.
    mNextStep = std::move(action);
    mAutoClose = autoClose;
    SetActive(true);
}

void SyncResources::OnBGClick()
{
    if (mLoadingFailed->IsActive())
        mBackButton->Appear();
}

void SyncResources::OnCreated()
{
    mLoading = Get("Loading");
    mLoadingFailed = Get("LoadingFailed");
    mBackButton = Get<GameNaviBackButton>("LoadingFailed/BackHomeButton");
}

void SyncResources::OnStarted()
{
    ClickAction::Bind(mBackButton->Get<Button>(), {this, [this] { SetActive(false); }});
    ClickAction::Bind(mLoadingFailed->Get<Button>("ReloadButton"), {this, &SyncResources::Fetch});
    ClickAction::AddTriggerListener(Get("Background"), {this, &SyncResources::OnBGClick});
}

void SyncResources::OnShown()
{
    Fetch();
}

void SyncResources::Fetch()
{
    // Undoes the failure view first, since the reload button leads here too.
    mLoading->SetActive(true);
    mLoadingFailed->SetActive(false);
    HttpClient(this).SendRequest(BookListRequest(), {this, &SyncResources::OnReply},
                                 {this, [this](int, const std::string& message) { ShowFailure(message); }});
}

void SyncResources::OnReply(const Response& response)
{
    const auto books = response.GetDataBody<std::vector<BookPayload>>();
    if (!books || books->empty())
        return ShowFailure("Book list is null or empty!");
    for (const BookPayload& book : *books)
        Log::I("aaaaaaaaaaaa:{},{},{}", book.book_name, book.series_id, book.md5sum);
    std::vector<BookPayload> usable = SeriesManager::UsableBooks(*books);
    // A list with books in it can still have none that are usable. Returning here leaves the books
    // that SeriesManager already has untouched.
    if (usable.empty())
        return ShowFailure("Valid book list is empty!");

    // The books are stored before the next step runs, so that it finds the new catalogue.
    SeriesManager::GetInstance().SetBookPayloads(std::move(usable));
    EventTracker::SendEvent("home_load_books_success");
    mNextStep();
    if (mAutoClose)
        SetActive(false);
}

void SyncResources::ShowFailure(const std::string& message)
{
    EventTracker::SendEventWithMessage("home_load_books_fail", message);
    mLoading->SetActive(false);
    mLoadingFailed->SetActive(true);
    // It may have faded on an earlier failure page, and Show alone would slide it in unseen.
    mBackButton->Appear();
    mBackButton->Show();
}

} // namespace Zelto
