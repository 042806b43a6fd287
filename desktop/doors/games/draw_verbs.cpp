/*
 * Gives playthroughs verbs that open a drawing level directly, bring a drawing pack up to date, or
 * spoil one of its files. The name of a book or scene decides which of two data managers serves
 * the verb, and the rest works through their common type. Each verb has the book installed before
 * it uses the level or the file.
 */
#include "desktop/doors/games/catalogue.h"
#include "desktop/doors/games/packs.h"
#include "desktop/play/verb.h"
#include "foundation/navigation/game_scene_manager.h"
#include "games/draw/data/game_data_manager.h"
#include "games/drawrenk/data/renk_data_manager.h"

namespace desk {
namespace {

using namespace Zelto;
using namespace Zelto::Draw;

/// The cartoon pack's books and scenes have "renk" in their names.
bool IsCartoon(const std::string& name)
{
    // The prefix fits the books and the suffix the scenes, so either kind of name can be passed.
    return name.starts_with("draw_renk_") || name.ends_with("RENKGame");
}

DrawingPack& PackOf(const std::string& name)
{
    if (IsCartoon(name))
        return DrawRENK::RENKDataManager::GetInstance();
    return GameDataManager::GetInstance();
}

void InstallDrawingPack(const std::string& book)
{
    InstallBook(PackOf(book), IsCartoon(book) ? "DrawRENK/Map/ResourceDownloadPage" : "Draw/Pages/ResourceDownloadPage",
                book);
}

void OpenLevel(Words& words)
{
    // The words are consumed in order, so chapter, level and scene must be read in this sequence.
    const int chapter = words.Integer(), level = words.Integer();
    const std::string scene = words.Text();
    DrawingPack& data = PackOf(scene);
    const std::string book = data.ChapterBook(chapter);
    InstallDrawingPack(book);

    // Book, level and first page are set before the transfer, so that they are in place when the
    // scene starts.
    data.SetGameBook(book);
    data.SetLevelId(chapter, level);
    data.SetFirstPage(data.facts.stories.At(chapter, level).drawPage);
    GameTmpDataManager::instance.mCurTransferType = "LoadSceneNoLeave";
    GameSceneManager::TransferTo(scene);
}

void SpoilDrawingPack(Words& words)
{
    const std::string book = words.Text();
    InstallDrawingPack(book);
    // The file name and the optional text are still unread in `words`; SpoilPackFile takes them
    // from there.
    SpoilPackFile(PackOf(book), book, words);
}

const Verb kDrawLevel{"draw level", "CHAPTER LEVEL SCENE",
                      "opens a drawing level without the map, downloading its pack first; both count from 0",
                      Verb::Move, OpenLevel};

// Fetches the catalogue even if one is loaded, whereas InstallBook does so only when it has no
// payloads.
const Verb kDrawUpdate{"draw update", "BOOK", "fetches the catalogue, and then the pack unless it is installed",
                       Verb::Move, [](Words& words) {
                           FetchCatalogue();
                           InstallDrawingPack(words.Text());
                       }};

const Verb kDrawSpoil{"draw spoil", "BOOK FILE [TEXT | from FILE]",
                      "downloads a drawing pack, and deletes one of its files or replaces it by the text", Verb::Move,
                      SpoilDrawingPack};

} // namespace
} // namespace desk
