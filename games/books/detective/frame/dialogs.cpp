/*
 * Fills in what the detective's dialogs do differently from the shared ones: how the book service
 * is started, which clip asks for a page, and in what order a result is told.
 */
#include "games/books/detective/frame/dialogs.h"

namespace Zelto::TOLV {

COMPONENT(OpenBookUIController);
COMPONENT(IpTaskGuideUIController);
COMPONENT(TakePictureUIController);
COMPONENT(CluesUIController);
COMPONENT(TakePictureResultUIController);
COMPONENT(ResourceDownloadPage);

void OpenBookUIController::OnOpened()
{
    BookService::SetRecognitionMode(BookService::RECOGNITION_MODE_LOOP);
    BookService::Enable();
}

void OpenBookUIController::AskForPage()
{
    // The others have a page of that number too.
    if (IsOtherBook())
        return PlayDubAudioFromResource(fmt::format("Au_IP4_9_{}", GameDataManager::GetInstance().GetGameBookIndex()));
    // Clips count from 1: kFirstLevelPage itself gives clip 1, the page after it clip 2.
    const int clip = PictureBook::PageNumber(PageId()) - GameDataManager::kFirstLevelPage + 1;
    PlayDubAudioFromResource(fmt::format("Au_IP4_2_{}", clip));
}

void OpenBookUIController::OnMatched(Action done)
{
    done();
    SetActive(false);
}

Routine TakePictureResultUIController::Tell(Words words, Ref<Text> text)
{
    co_await Say(words.ENaudio);
    // Written between two waits, so the Chinese word appears only after the English one was
    // spoken.
    text->text = words.CNtext;
    co_await Say(words.CNaudio);
    co_await Say(words.DescAudio);
}

} // namespace Zelto::TOLV
