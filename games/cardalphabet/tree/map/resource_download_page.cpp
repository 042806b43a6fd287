/*
 * Fits the general pack download page to the map, with its own events, texts and book.
 * SetCompleteCallback must come before Open, which hands the callback on to Launch together with
 * the name of the book.
 */
#include "games/cardalphabet/tree/map/resource_download_page.h"

#include "engine/ui/text.h"
#include "games/cardalphabet/tree/data/game_data_manager.h"
#include "shell/kit/widgets/spoken_line.h"

namespace Zelto::Card::Alphabet {

COMPONENT(ResourceDownloadPage);

ResourceDownloadPage::ResourceDownloadPage()
    : PackDownloadPage({.backButton = {},
                        .reloadButton = "Reload",
                        .installer = {.successEvent = "tree_download_success",
                                      .failureEvent = "tree_download_fail",
                                      .failureLine = "Download card alphabet resource failed",
                                      .cleanedLine = "Clean alphabet previous cache",
                                      .makesRoom = false}})
{
}

/// Where the catalogue has no book, the download fails, and can be tried again.
void ResourceDownloadPage::Open()
{
    Launch(GameDataManager::GetInstance().GetBookPayload().value_or(BookPayload()).book_name, mCompleteCallback);
}

BookDataManager& ResourceDownloadPage::Books() const
{
    return GameDataManager::GetInstance();
}

// Sets the voice, the button and the text together on each call, so Trouble::None also clears away
// what an earlier failure has left on the page.
void ResourceDownloadPage::ShowTrouble(Trouble trouble)
{
    const Ref<Object> reload = Get("Reload");
    // Whatever is not NoRoom gets "no_network", None included, but for None the next line hides
    // the button.
    reload->Get<SpokenLine>()->voice = trouble == Trouble::NoRoom ? "no_room" : "no_network";
    reload->SetActive(trouble != Trouble::None);
    Get<Text>("Text")->text = trouble == Trouble::None     ? "正在开启晴枝岭之门"
                              : trouble == Trouble::NoRoom ? "平板装满了，请清理出空间"
                                                           : "哎呀！加载失败了…";
}

} // namespace Zelto::Card::Alphabet
