/*
 * Installs a book's pack through the game's own download page, and damages files of installed
 * packs. SpoilPackFile only finds and checks the path; SpoilFiles does the work for one file or
 * many.
 */
#include "desktop/doors/games/packs.h"

#include <algorithm>

#include "desktop/doors/games/catalogue.h"
#include "engine/storage/files.h"
#include "games/frame/packs/pack_download_page.h"

namespace desk {

void InstallBook(Zelto::BookDataManager& books, std::string_view downloadPage, const std::string& book)
{
    // The catalogue has to be there before the book can be looked up or downloaded.
    if (books.GetBookPayloads().empty())
        FetchCatalogue();
    if (!books.IsBookResourceDownloaded(book))
        PassThrough(downloadPage, [&](engine::Object& page, engine::Action done) {
            page.Get<Zelto::PackDownloadPage>()->Launch(book, done);
        });
}

void SpoilFiles(const std::vector<std::string>& files, Words& words)
{
    std::optional<std::string> text;
    // Without further words the text stays unset, which means deletion. It is read once and used
    // for all files.
    if (!words.Done())
        text = words.Take("from") ? engine::ReadFile(words.File()) : words.Rest();
    for (const std::string& file : files) {
        if (!text) {
            engine::DeletePath(file);
            continue;
        }
        // Of its old size, as after a power cut, or the app would see at once that the file has gone bad.
        std::string bytes = *text;
        // Pads but never cuts: 5 bytes over a file of 100 become 100, while 120 stay 120.
        bytes.resize(std::max<size_t>(bytes.size(), engine::InfoOfFile(file).value().size), ' ');
        engine::WriteFile(file, bytes);
    }
}

void SpoilPackFile(const Zelto::BookDataManager& books, const std::string& book, Words& words)
{
    const std::string name = words.Text();
    // The catalogue must know the book, since its payload is dereferenced here.
    const std::string file = books.PackFolder(*books.GetBookPayload(book)) + "/" + name;
    if (!engine::FileExists(file))
        engine::Fail("The pack {} has no file {}", book, name);
    SpoilFiles({file}, words);
}

} // namespace desk
