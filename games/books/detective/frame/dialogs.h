#pragma once

#include "games/books/detective/frame/scenes.h"
#include "games/books/frame/dialogs/clues_dialog.h"
#include "games/books/frame/dialogs/result_dialog.h"
#include "games/books/frame/dialogs/task_guide.h"
#include "games/frame/level/open_book_dialog.h"
#include "games/frame/packs/pack_download_page.h"

// The frame's dialogs, as the detective has them. TOLV/Game holds the first four.

namespace Zelto::TOLV {

/// Has the book service read one page after the other, and leaves it running. The done callback comes before the
/// disable callback.
class OpenBookUIController final : public WithBooks<OpenBookDialog>
{
    void OnOpened() override;
    void AskForPage() override;
    void OnMatched(Action done) override;
    void OnGivenUp() override { Books().LoadLevelScene(); }
};

class IpTaskGuideUIController final : public PictureBook::TaskGuide
{
public:
    IpTaskGuideUIController() : TaskGuide({.figure = "IPImage", .idle = "daiji", .speak = "shuohua", .restingX = 124})
    {
    }
};

class TakePictureUIController final : public PictureBook::TakePictureView
{
public:
    TakePictureUIController() : TakePictureView("paishouhuaquan") {}
};

class CluesUIController final : public WithBooks<PictureBook::CluesDialog>
{
};

/// Says the English word, the Chinese word and the sentence.
class TakePictureResultUIController final : public WithBooks<PictureBook::PictureResultDialog>
{
    Routine Tell(Words words, Ref<Text> text) override;
};

class ResourceDownloadPage final : public WithBooks<PackDownloadPage>
{
public:
    ResourceDownloadPage() : WithBooks(Names{.backButton = "Back", .reloadButton = "ResourceLoadFailed/Reload"}) {}
};

} // namespace Zelto::TOLV
