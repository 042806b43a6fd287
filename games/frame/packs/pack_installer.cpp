#include "games/frame/packs/pack_installer.h"

#include <algorithm>
#include <set>

#include "engine/scene/scene.h"
#include "engine/storage/folders.h"
#include "engine/storage/preferences.h"
#include "foundation/analytics/event_tracker.h"
#include "foundation/app/app_config.h"
#include "foundation/app/host_values.h"
#include "foundation/download/discard.h"
#include "foundation/download/zip_file_processor.h"
#include "shell/kit/toast.h"

namespace Zelto {
namespace {

constexpr char kHomeScene[] = "03.Home"; // Where nothing is played.

} // namespace

void PackInstaller::OnCreated()
{
    Scene::Loaded().Add({this, &PackInstaller::TakeOverUnlessPlayed});
}

Ref<PackInstaller> PackInstaller::Of(BookDataManager& books, const Facts& facts)
{
    Object& app = HostValues::sApp->object();
    const std::vector<Ref<PackInstaller>> all = app.AllInTree<PackInstaller>();
    const auto own = std::ranges::find_if(all, [&](Ref<PackInstaller> one) { return &one->mBooks == &books; });
    return own == all.end() ? app.Add<PackInstaller>(books, facts) : *own;
}

void PackInstaller::Install(const std::string& bookId, OnEnd onEnd)
{
    GiveUp();
    mOnEnd = std::move(onEnd);
    const std::optional<BookPayload> book = mBooks.GetBookPayload(bookId);
    if (!book)
        return OnFailure("Invalid book id: " + bookId);
    mBook = *book;
    mIsBusy = true;
    if (mFacts.makesRoom && HostValues::CHANNEL == AppChannels::CHANNEL_PARTNER_3 && !LiesOnDisk())
        Guarded([&] { MakeRoomFor(bookId); });
    Guarded([this] { DiscardUselessFolders(); });

    mDownload.emplace(this, mBooks.FolderName());
    Log::I("download:{}", mBooks.FolderName());
    Log::I("bookPayload:{} {}", mBook.book_name, mBook.md5sum);
    Log::I("mBookManager:{}", mBooks.GetResourceCacheDir());
    mDownload->SetFileProcessor(bookId, std::make_shared<Varnoki::ZipFileProcessor>(mBooks.GetResourceCacheDir()));
    mDownload->Submit(bookId, mBook.zip_url, mBook.md5sum, this);
}

bool PackInstaller::IsInstalling(const std::string& bookId) const
{
    const std::optional<BookPayload> book = mBooks.GetBookPayload(bookId);
    return mIsBusy && book && book->book_name == mBook.book_name && book->md5sum == mBook.md5sum;
}

void PackInstaller::GiveUp()
{
    mIsBusy = false;
    if (mDownload)
        mDownload->Cancel();
}

/// As long as an unpacked folder is there, its pack counts as installed.
void PackInstaller::DiscardUselessFolders() const
{
    const std::string packs = mBooks.GetResourceCacheDir() + "/", inUse = mBooks.EditionOf(mBook);
    if (inUse == mBook.md5sum && !mBooks.IsBookIntact(mBook.book_name))
        Varnoki::Discard(packs + inUse);

    // An edition that came in between, and never into use.
    const std::string last = FileNameOf(Preferences::GetString(mBook.book_name));
    if (IsPlainFileName(last) && last != inUse && last != mBook.md5sum)
        Varnoki::Discard(packs + last);
}

void PackInstaller::TakeOver(const std::string& bookId) const
{
    const std::optional<BookPayload> book = mBooks.GetBookPayload(bookId);
    const std::string packs = mBooks.GetResourceCacheDir() + "/";
    if (!book || !FolderExists(packs + book->md5sum))
        return;
    if (const std::string old = mBooks.EditionOf(*book); old != book->md5sum) {
        Guarded([&] { Varnoki::Discard(packs + old); }); // The new pack can be played even if the old one stays.
        Log::I("{}: {}", mFacts.cleanedLine, packs + old);
        mBooks.CleanPayloadCache(bookId);
    }
    mBooks.SetEdition(*book);
}

void PackInstaller::TakeOverUnlessPlayed()
{
    if (!mBooks.IsOpen(mBook.book_name) || Scene::Name() == kHomeScene)
        TakeOver(mBook.book_name);
}

/// Such a pack comes here when only its sum was forgotten, and needs no transfer.
bool PackInstaller::LiesOnDisk() const
{
    return FileExists(mBooks.GetBookCacheDir() + "/" + mBook.md5sum) &&
           FileExists(mBooks.GetResourceCacheDir() + "/" + mBook.md5sum + "/bookInfo.json");
}

/// For a device with room for one book only. A book is played together with the common one: neither pushes the other
/// out.
void PackInstaller::MakeRoomFor(const std::string& bookId) const
{
    const std::string common = mBooks.CommonBook();
    if (common.empty())
        RemovePacksExcept({bookId});
    else if (bookId != common)
        RemovePacksExcept({bookId, common});
}

void PackInstaller::RemovePacksExcept(const std::vector<std::string>& bookIds) const
{
    std::set<std::string> kept;
    for (const std::string& id : bookIds)
        if (const std::optional<BookPayload> book = mBooks.GetBookPayload(id))
            kept.insert({book->md5sum, mBooks.EditionOf(*book), id + Varnoki::FileDownload::PART_ENDING});

    // A name with a dot in front is no pack: a worker may still be unpacking there, for a page that was left.
    for (const auto& paths : {ListFiles(mBooks.GetBookCacheDir()), ListFolders(mBooks.GetResourceCacheDir())})
        for (const std::string& path : paths)
            if (const std::string name = FileNameOf(path); !kept.contains(name) && !name.starts_with('.'))
                Varnoki::Discard(path);
}

void PackInstaller::OnSuccess(const std::string&, bool)
{
    mIsBusy = false;
    EventTracker::SendEvent(mFacts.successEvent);
    TakeOverUnlessPlayed();
    mOnEnd("");
}

void PackInstaller::OnFailure(const std::string& message)
{
    mIsBusy = false;
    EventTracker::SendEvent(mFacts.failureEvent);
    Log::E("{}: {}", mFacts.failureLine, message);
    mOnEnd(message);
    if (message == Varnoki::FileDownload::NO_ROOM && mBooks.HasOldEdition(mBook.book_name))
        Toast::Show(object(), "平板装满了，请清理出空间"); // No page says so, as the old edition is played.
}

} // namespace Zelto
