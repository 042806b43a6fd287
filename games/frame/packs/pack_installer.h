#pragma once

#include "foundation/download/file_download.h"
#include "games/frame/packs/book_data_manager.h"

namespace Zelto {

/// Brings the catalogue's edition of a series' books onto the tablet, one book at a time, and takes the old edition off
/// it. It outlives the page that asked, so that an update goes on while the child plays what is there.
class PackInstaller final : public Component, private Varnoki::FileDownload::Callback
{
public:
    using OnEnd = engine::Callback<std::string>; ///< Gets why it failed, or an empty text.

    struct Facts
    {
        std::string_view successEvent = "detective_map_download_success";
        std::string_view failureEvent = "detective_map_download_fail";
        std::string_view failureLine = "Download fail", cleanedLine = "Clean book previous cache";
        bool makesRoom = true; ///< On the channel whose devices are short of it.
    };

    PackInstaller(BookDataManager& books, const Facts& facts) : mBooks(books), mFacts(facts) {}
    /// The series' own.
    static Ref<PackInstaller> Of(BookDataManager& books, const Facts& facts);

    /// Ends what it was doing. What has come of that stays for the next time.
    void Install(const std::string& bookId, OnEnd onEnd);
    void GiveUp();
    bool IsInstalling(const std::string& bookId) const { return mIsBusy && mBook.book_name == bookId; }

    /// From now on the book is played from the catalogue's edition, if that is whole; the old one goes. Not for a book
    /// that is being played.
    void TakeOver(const std::string& bookId) const;

private:
    void OnCreated() override;
    void TakeOverUnlessPlayed();
    void DiscardUselessFolders() const;
    bool LiesOnDisk() const;
    void MakeRoomFor(const std::string& bookId) const;
    void RemovePacksExcept(const std::vector<std::string>& bookIds) const;

    void OnSuccess(const std::string& path, bool isCache) override;
    void OnFailure(const std::string& message) override;
    void OnProgress(int) override {}

    BookDataManager& mBooks;
    const Facts mFacts;
    BookPayload mBook; ///< As the catalogue had it when the download began.
    bool mIsBusy = false;
    std::optional<Varnoki::FileDownload> mDownload;
    OnEnd mOnEnd;
};

} // namespace Zelto
