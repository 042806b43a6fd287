/*
 * Typed commands that open games and level selects of the picture books without the way through
 * the maps, scroll a level select, spoil a pack and play plots. Those that name a book go through
 * TakePictureBook, which picks the series, installs the pack and makes the book current. Only then
 * are levels and pages looked up, as they are sought in the current book. The handlers read their
 * words from left to right, so the order of the reads is the order in which a command is typed.
 */
#include "desktop/doors/games/packs.h"
#include "desktop/play/verb.h"
#include "desktop/play/verbs/object_path.h"
#include "engine/scene/scene.h"
#include "foundation/navigation/game_scene_manager.h"
#include "games/books/detective/data/game_data_manager.h"
#include "games/books/frame/map/level_select.h"
#include "games/books/nature/data/game_data_manager.h"
#include "games/kit/plots/plot_animation_controller.h"

namespace desk {
namespace {

using namespace Zelto;

/// Installs the book and makes it current.
PictureBook::Series& TakePictureBook(const std::string& book)
{
    // The beginning of the name alone decides the series, so every book that does not start with
    // "nature" goes to the detective series.
    const bool isNature = book.starts_with("nature");
    if (isNature && !HostValues::DEBUG)
        Fail("The catalogue has the nature book in debug mode only: begin with `host debug`");
    PictureBook::Series* series = &TOLV::GameDataManager::GetInstance();
    if (isNature)
        series = &Nature::GameDataManager::GetInstance();
    // The book is installed before it is made current, so whoever gets the series back can look up
    // pages and scenes at once.
    InstallBook(*series, isNature ? "Nature/ResourceDownload" : "TOLV/ResourceDownload", book);
    series->SetGameBook(book);
    return *series;
}

/// Unlike the level select it also opens the game of a page that is broken, by the type that is named.
void OpenGameOfPage(PictureBook::Series& series, const std::string& page, Words& words)
{
    series.SetGamePage(page);
    // After "as" the next word is the type and the page's own is not looked up. Without it the
    // page's scene key is used, or an empty one if the page has none.
    GameSceneManager::LoadScene(words.Take("as") ? words.Text() : series.SceneKeyOf(page).value_or(""));
}

void OpenPictureBookLevel(Words& words)
{
    PictureBook::Series& series = TakePictureBook(words.Text());
    const int level = words.Integer();
    // The nature book takes its page from the first row of a table, counted from 0. The others
    // begin at the level's first page, and "second" adds one to it: 12 becomes 13. The word has to
    // stand before "as", which is read later.
    const int page = series.FolderName() == "nature"
                         ? At(Nature::GameDataManager::LevelPages[0], level)
                         : TOLV::GameDataManager::FirstPageOf(series.GetGameBookIndex(), level) + words.Take("second");
    OpenGameOfPage(series, std::to_string(page), words);
}

void ScrollToLevel(Words& words)
{
    const Ref<Button> button = TakeObject(words)->Get<Button>();
    // The level select is sought upwards from the button, so a button from elsewhere ends in the
    // same message as a map whose scrolling is switched off.
    const auto select = button->object().FindInAncestors<PictureBook::LevelSelect>();
    if (!select || !select->Get<ScrollView>("Background")->IsEnabled())
        Fail("No level select can be scrolled now");
    select->Get<ScrollView>("Background")->SetNormalisedX(select->GetLevelPosition(*button));
}

void ShowPlot(Words& words)
{
    // The level may be left out and is 0 then. As "seen" is read after it, that word can be given
    // only together with a level.
    const int number = words.Integer(), level = words.Done() ? 0 : words.Integer();
    const bool isSeen = words.Take("seen");
    // The plot gets a canvas of its own with a high sorting order, and can be removed with it as a
    // whole.
    const Ref<Object> stage = Scene::Build("Stage [Canvas sortingOrder=50]\n  Street fill [Image fit=Tile sprite="
                                           "App/Sprites/v2ImageAssets/Image/Image_PlotBg_findSystem_TOLV]");
    const Ref<PlotAnimations> plot = PlotAnimationController::Load(number, stage);
    // Level 0 gives "a" and level 2 gives "c", so plot 3 at level 2 uses "Au_IP3_3c".
    const std::string letter{char('a' + level)};
    // Plots 3 and 4 leave the first name empty and put the letter into the second. Plot 5 has only
    // the first. Any other number has both, but the letter goes to the first alone.
    if (number == 3 || number == 4)
        plot->SetPlotAudioName("", 2, "Au_IP3_3" + letter, 6.8f);
    else
        plot->SetPlotAudioName((number == 5 ? "Au_IP1_19" : "Au_IP1_21") + letter, number == 5 ? 3.66f : 6.1f,
                               number == 5 ? "" : "Au_IP1_22a", 3.5f);
    // The handler is added before the plot is played, so its end cannot be missed. It holds the
    // stage itself, because this function has long returned by then.
    plot->playFinish.Add({plot.get(), [stage] {
                              Log::I("The plot has ended");
                              stage->Destroy();
                          }});
    // A level beyond the number of villagers or thieves starts over from the first one.
    plot->Play(level % PlotAnimations::kVillagers, level % PlotAnimations::kThieves, isSeen);
}

const Verb kBooksLevel{"books level", "BOOK LEVEL [second] [as TYPE]",
                       "opens a game of a picture book without the maps, downloading the pack first; from 0",
                       Verb::Move, OpenPictureBookLevel};

const Verb kBooksPage{"books page", "BOOK PAGE [as TYPE]", "the same by its page; with a type, even if that is broken",
                      Verb::Move, [](Words& words) {
                          PictureBook::Series& series = TakePictureBook(words.Text());
                          OpenGameOfPage(series, words.Text(), words);
                      }};

const Verb kBooksLevels{"books select", "BOOK", "opens a picture book's level select without the map", Verb::Move,
                        [](Words& words) { TakePictureBook(words.Text()).LoadLevelScene(); }};

const Verb kBooksScroll{"books scroll", "OBJECT", "brings a button of the level select to the middle of the screen",
                        Verb::Move, ScrollToLevel};

const Verb kBooksSpoil{"books spoil", "BOOK FILE [TEXT | from FILE]",
                       "downloads a picture book, and deletes one of its files or replaces it by the text", Verb::Move,
                       [](Words& words) {
                           // The name is needed twice and is taken before the call, as C++ does
                           // not fix the order in which arguments are evaluated. The words that
                           // are left name the file and its replacement.
                           const std::string book = words.Text();
                           SpoilPackFile(TakePictureBook(book), book, words);
                       }};

const Verb kPlot{"plot", "NUMBER [LEVEL [seen]]", "plays a plot over the scene, without the voices of a book",
                 Verb::Move, ShowPlot};

} // namespace
} // namespace desk
