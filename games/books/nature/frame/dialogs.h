#pragma once

#include "games/books/frame/dialogs/clues_dialog.h"
#include "games/books/frame/dialogs/result_dialog.h"
#include "games/books/frame/dialogs/task_guide.h"
#include "games/books/nature/frame/scenes.h"
#include "games/frame/level/open_book_dialog.h"
#include "games/frame/packs/pack_download_page.h"

// The frame's dialogs, as the nature book has them. Nature/Game holds the first four.

namespace Zelto::Nature {

/// Leaves the book service to its caller. The disable callback comes before the done callback.
class OpenBookUIController final : public WithBooks<OpenBookDialog>
{
    std::string EventPrefix(bool) const override { return "nature"; }
    bool ReportsEnterAndExit() const override { return false; }
    void AskForPage() override;
    void OnMatched(Action done) override;
    void OnGivenUp() override { Books().LoadLevelScene(); }
};

class IpTaskGuideUIController final : public PictureBook::TaskGuide
{
public:
    IpTaskGuideUIController()
        : TaskGuide({.figure = "IPImage/ip_cat_speak",
                     .idle = "IPIdle",
                     .speak = "IPSpeak",
                     .restingX = 377,
                     .greeting = "Au_"})
    {
    }
};

class TakePictureUIController final : public PictureBook::TakePictureView
{
public:
    TakePictureUIController() : TakePictureView("idle") {}
};

class CluesUIController final : public WithBooks<PictureBook::CluesDialog>
{
};

/// Shows the Chinese word, and says the sentence.
class TakePictureResultUIController final : public WithBooks<PictureBook::PictureResultDialog>
{
    Routine Tell(Words words, Ref<Text> text) override;
};

class ResourceDownloadPage final : public WithBooks<PackDownloadPage>
{
public:
    ResourceDownloadPage()
        : WithBooks(
              Names{"Back", "ResourceLoadFailed/Reload", "nature_map_download_success", "nature_map_download_fail"})
    {
    }
};

/// Asks a parent to stay close. Its part is "Dialog1", with "Button_1".
class UIParentsConfirmation final : public Behaviour
{
public:
    void Show(Action doneCallback);

private:
    void OnStarted() override;

    Action mDoneCallback;
};

} // namespace Zelto::Nature
