#include "desktop/doors/games/packs.h"

#include "desktop/doors/games/catalogue.h"
#include "games/frame/packs/pack_download_page.h"

namespace desk {

void InstallBook(Zelto::BookDataManager& books, std::string_view downloadPage, const std::string& book)
{
    if (books.GetBookPayloads().empty())
        FetchCatalogue();
    if (!books.IsBookResourceDownloaded(book))
        PassThrough(downloadPage, [&](engine::Object& page, engine::Action done) {
            page.Get<Zelto::PackDownloadPage>()->Launch(book, done);
        });
}

void SpoilPackFile(const Zelto::BookDataManager& books, const std::string& book, Words& words)
{
    const std::string name = words.Text();
    const std::string file = books.GetResourceCacheDir() + "/" + books.GetBookPayload(book)->md5sum + "/" + name;
    if (!engine::FileExists(file))
        engine::Fail("The pack {} has no file {}", book, name);
    if (words.Done())
        engine::DeletePath(file);
    else
        engine::WriteFile(file, words.Take("from") ? engine::ReadFile(words.File()) : words.Rest());
}

} // namespace desk
