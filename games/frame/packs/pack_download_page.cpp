#include "games/frame/packs/pack_download_page.h"

#include <set>

#include "engine/storage/preferences.h"
#include "engine/ui/text.h"
#include "foundation/analytics/event_tracker.h"
#include "foundation/app/app_config.h"
#include "foundation/app/host_values.h"
#include "foundation/download/discard.h"
#include "foundation/download/zip_file_processor.h"
#include "shell/kit/click_action.h"
#include "shell/kit/toast.h"

namespace Zelto {
namespace {

constexpr double kPatienceSeconds = 3;

} // namespace

void PackDownloadPage::OnCreated()
{
    if (!mNames.backButton.empty()) {
        const Ref<Object> back = Get(mNames.backButton);
        mWayOut = back->Parent() == object() ? back : back->Copy(object());
        mWayOut->name = back->name;
        for (const Ref<Object>& button : {back, mWayOut})
            ClickAction::Bind(button->Get<Button>(), {this, &PackDownloadPage::GiveUp});
    }
    ClickAction::Bind(Get<Button>(mNames.reloadButton), {this, &PackDownloadPage::Reload});
}

void PackDownloadPage::Ensure(const std::string& bookId, Action onInstalled, Action onGivenUp)
{
    if (Books().IsBookResourceDownloaded(bookId) && Books().IsBookIntact(bookId)) {
        Log::I("has download {}", bookId);
        onInstalled();
    } else {
        Launch(bookId, std::move(onInstalled), std::move(onGivenUp));
    }
}

void PackDownloadPage::Launch(const std::string& bookId, Action onInstalled, Action onGivenUp)
{
    SetActive(true);
    mBookID = bookId;
    mAction = std::move(onInstalled);
    mOnGivenUp = std::move(onGivenUp);
    mRetry = {};
    DownloadBookResource();
}

void PackDownloadPage::ShowFailure(Action retry, Action onGivenUp)
{
    SetActive(true);
    mRetry = std::move(retry);
    mOnGivenUp = std::move(onGivenUp);
    ShowFailed(true);
    ApologiseForBook(object());
}

void PackDownloadPage::Reload()
{
    if (!mRetry)
        return DownloadBookResource();
    SetActive(false);
    mRetry();
}

void PackDownloadPage::DownloadBookResource()
{
    ShowFailed(false);
    if (mDownload)
        mDownload->Cancel();
    const std::optional<BookPayload> book = Books().GetBookPayload(mBookID);
    if (!book)
        return OnFailure("Invalid book id: " + mBookID);
    mBook = *book;
    if (mNames.makesRoom && HostValues::CHANNEL == AppChannels::CHANNEL_PARTNER_3 && !LiesOnDisk())
        Guarded([this] { MakeRoomFor(mBookID); });

    // As long as the unpacked folder is there, the pack counts as installed.
    const std::string unpacked = Books().GetResourceCacheDir() + "/" + mBook.md5sum;
    if (FolderExists(unpacked) && !Books().IsBookIntact(mBookID))
        Guarded([&] { Varnoki::Discard(unpacked); });

    mDownload.emplace(this, Books().FolderName());
    Log::I("download:{}", Books().FolderName());
    Log::I("bookPayload:{} {}", mBook.book_name, mBook.md5sum);
    Log::I("mBookManager:{}", Books().GetResourceCacheDir());
    mDownload->SetFileProcessor(mBookID, std::make_shared<Varnoki::ZipFileProcessor>(Books().GetResourceCacheDir()));
    mDownload->Submit(mBookID, mBook.zip_url, mBook.md5sum, this);
}

/// Such a pack comes here when only its sum was forgotten, and needs no transfer.
bool PackDownloadPage::LiesOnDisk() const
{
    return FileExists(Books().GetBookCacheDir() + "/" + mBook.md5sum) &&
           FileExists(Books().GetResourceCacheDir() + "/" + mBook.md5sum + "/bookInfo.json");
}

/// For a device with room for one book only. A book is played together with the common one: neither pushes the other
/// out.
void PackDownloadPage::MakeRoomFor(const std::string& bookId) const
{
    const std::string common = Books().CommonBook();
    if (common.empty())
        RemovePacksExcept({});
    else if (bookId != common)
        RemovePacksExcept({bookId, common});
}

void PackDownloadPage::RemovePacksExcept(const std::vector<std::string>& bookIds) const
{
    std::set<std::string> keptSums;
    for (const std::string& id : bookIds)
        if (const std::optional<BookPayload> book = Books().GetBookPayload(id))
            keptSums.insert(book->md5sum);

    // A name with a dot in front is no pack: a worker may still be unpacking there, for a page that was left.
    for (const auto& paths : {ListFiles(Books().GetBookCacheDir()), ListFolders(Books().GetResourceCacheDir())})
        for (const std::string& path : paths)
            if (const std::string name = FileNameOf(path); !keptSums.contains(name) && !name.starts_with('.'))
                Varnoki::Discard(path);
}

void PackDownloadPage::ShowFailed(bool hasFailed)
{
    Get("ResourceLoad")->SetActive(!hasFailed);
    Get("ResourceLoadFailed")->SetActive(hasFailed);
    for (const Ref<Text>& blame : Get("ResourceLoadFailed")->AllInTree<Text>(Hidden::Include))
        blame->SetEnabled(!mRetry); // It is the network's only if the download failed.
    if (!mWayOut)
        return;
    mWayOut->SetActive(false);
    Get(mNames.backButton)->SetActive(hasFailed);
    mPatience.Stop();
    if (!hasFailed) // A stalled network would keep the child here for minutes.
        mPatience = After(kPatienceSeconds, [this] { mWayOut->SetActive(true); });
}

void PackDownloadPage::GiveUp()
{
    SetActive(false);
    mOnGivenUp();
}

void PackDownloadPage::OnFailure(const std::string& message)
{
    EventTracker::SendEvent(mNames.failureEvent);
    Log::E("{}: {}", mNames.failureLine, message);
    if (IsActive())
        ShowFailed(true);
}

void PackDownloadPage::OnSuccess(const std::string&, bool isCache)
{
    EventTracker::SendEvent(mNames.successEvent);
    if (!IsActive())
        return;
    if (!isCache)
        ReplaceInstalledPack();
    SetActive(false);
    mAction();
}

void PackDownloadPage::ReplaceInstalledPack()
{
    const std::string key = mBookID + "-md5";
    const std::string oldSum = Preferences::GetString(key);
    const std::string oldFolder = Books().GetResourceCacheDir() + "/" + oldSum;
    if (IsPlainFileName(oldSum) && oldSum != mBook.md5sum && FolderExists(oldFolder)) {
        Guarded([&] { Varnoki::Discard(oldFolder); }); // The new pack can be played even if the old one stays.
        Log::I("{}: {}", mNames.cleanedLine, oldFolder);
    }
    Preferences::SetString(key, mBook.md5sum);
    Preferences::Save();
    Books().CleanPayloadCache(mBookID);
}

void ApologiseForBook(Object& owner)
{
    Toast::Show(owner, "这里暂时打不开哦");
}

} // namespace Zelto
