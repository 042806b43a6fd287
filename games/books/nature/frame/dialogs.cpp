/*
 * Fills in what the nature book's dialogs do differently from their shared bases: what is said
 * when a page is asked for, how a match is passed on, and how a result is told. The parents'
 * confirmation is built here in full, from its opening voice to the button that hands control
 * back.
 */
#include "games/books/nature/frame/dialogs.h"

#include "engine/widgets/button.h"

namespace Zelto::Nature {
namespace {

constexpr int kLastSpokenPage = 32;

} // namespace

COMPONENT(OpenBookUIController);
COMPONENT(IpTaskGuideUIController);
COMPONENT(TakePictureUIController);
COMPONENT(CluesUIController);
COMPONENT(TakePictureResultUIController);
COMPONENT(ResourceDownloadPage);
COMPONENT(UIParentsConfirmation);

void OpenBookUIController::AskForPage()
{
    // Page 7 plays "Au_IP10_2_7"; a page outside 1 to 32 is asked for without a voice.
    if (const int page = PictureBook::PageNumber(PageId()); page >= 1 && page <= kLastSpokenPage)
        PlayDubAudioFromResource(fmt::format("Au_IP10_2_{}", page));
}

void OpenBookUIController::OnMatched(Action done)
{
    SetActive(false);
    done();
}

Routine TakePictureResultUIController::Tell(Words words, Ref<Text> text)
{
    text->text = words.CNtext;
    co_await Say(words.DescAudio);
}

void UIParentsConfirmation::Show(Action doneCallback)
{
    // Stored before the dialog becomes active, because the button's handler calls it without
    // testing it.
    mDoneCallback = std::move(doneCallback);
    SetActive(true);
}

void UIParentsConfirmation::OnStarted()
{
    Get<Button>("Dialog1/Button_1")->onClick.Add({this, [this] {
                                                      SetActive(false);
                                                      mDoneCallback();
                                                  }});
    // Runs from the dialog's Show callback. The button is switched on only from the clip's
    // callback, so the guidance comes before the answer.
    const auto explain = [this] {
        PlayDubAudioFromResource("Au_UniverseMaster_Guidance_8", [this] { Get("Dialog1/Button_1")->SetActive(true); });
    };
    Get<InertiaDialog>("Dialog1")->Show({this, explain});
}

} // namespace Zelto::Nature
