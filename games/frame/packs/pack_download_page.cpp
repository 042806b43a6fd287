/*
 * Holds the child on a waiting page until a book's pack can be played, and offers a way out if
 * that takes long or fails. Ensure goes on at once where it can; otherwise Launch keeps the two
 * actions and starts the installer, which answers in OnDownloadEnd. A timer runs beside the
 * download and may end the wait earlier. GoOn and GiveUp hide the page before they run their
 * action, and OnHidden decides whether the download continues.
 */
#include "games/frame/packs/pack_download_page.h"

#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "shell/kit/click_action.h"
#include "shell/kit/toast.h"
#include "shell/kit/widgets/spoken_line.h"

namespace Zelto {
namespace {

constexpr double kPatienceSeconds = 3;

} // namespace

void PackDownloadPage::OnCreated()
{
    if (!mNames.backButton.empty()) {
        const Ref<Object> back = Get(mNames.backButton);
        // A back button inside the failure panel is hidden with it, so a copy directly on the page
        // serves while the download runs.
        mWayOut = back->Parent() == object() ? back : back->Copy(object());
        mWayOut->name = back->name;
        for (const Ref<Object>& button : {back, mWayOut})
            ClickAction::Bind(button->Get<Button>(), {this, &PackDownloadPage::GiveUp});
    }
    ClickAction::Bind(Get<Button>(mNames.reloadButton), {this, &PackDownloadPage::Reload});
}

void PackDownloadPage::OnHidden()
{
    // With an old edition the child is already playing, and the download goes on in the
    // background.
    if (mInstaller && mInstaller->IsInstalling(mBookID) && !Books().HasOldEdition(mBookID))
        mInstaller->GiveUp();
}

void PackDownloadPage::Ensure(const std::string& bookId, Action onInstalled, Action onGivenUp)
{
    // Puts to use a pack that was unpacked while the old edition was being played, so the checks
    // below see it.
    Installer()->TakeOver(bookId);
    const bool isWhole = Books().IsBookResourceDownloaded(bookId) && Books().IsBookIntact(bookId);
    if (isWhole || (Installer()->IsInstalling(bookId) && Books().HasOldEdition(bookId))) {
        Log::I("has download {}", bookId);
        onInstalled();
    } else {
        Launch(bookId, std::move(onInstalled), std::move(onGivenUp));
    }
}

void PackDownloadPage::Launch(const std::string& bookId, Action onInstalled, Action onGivenUp)
{
    SetActive(true);
    mBookID = bookId;
    mAction = std::move(onInstalled);
    mOnGivenUp = std::move(onGivenUp);
    // A retry left over from ShowFailure would make the reload button skip the download.
    mRetry = {};
    DownloadBookResource();
}

void PackDownloadPage::ShowFailure(Action retry, Action onGivenUp)
{
    SetActive(true);
    mRetry = std::move(retry);
    mOnGivenUp = std::move(onGivenUp);
    ShowTrouble(Trouble::BadPack);
    ApologiseForBook(object());
}

void PackDownloadPage::Reload()
{
    if (!mRetry)
        return DownloadBookResource();
    // Hidden first, because the retry may show this page again.
    SetActive(false);
    mRetry();
}

void PackDownloadPage::DownloadBookResource()
{
    ShowTrouble(Trouble::None);
    // Install can answer inside the call, as it does for an unknown book id. OnDownloadEnd then
    // stops this timer and uses mInstaller, so both must be set before it.
    mPatience = After(kPatienceSeconds, {this, &PackDownloadPage::OnPatienceOver});
    mInstaller = Installer();
    mInstaller->Install(mBookID, {this, &PackDownloadPage::OnDownloadEnd});
}

/// A stalled network would keep the child here for minutes.
void PackDownloadPage::OnPatienceOver()
{
    if (Books().HasOldEdition(mBookID))
        GoOn();
    else if (mWayOut)
        mWayOut->SetActive(true);
}

void PackDownloadPage::OnDownloadEnd(std::string failure)
{
    // The installer outlives the page and may still answer after it was left; the action must not
    // run then.
    if (!IsActive())
        return;
    mPatience.Stop();
    // The installer itself leaves a book alone that is open outside the home scene. Without an
    // unpacked folder this does nothing.
    mInstaller->TakeOver(mBookID);
    if (failure.empty() || Books().HasOldEdition(mBookID))
        GoOn();
    else
        ShowTrouble(failure == Varnoki::FileDownload::NO_ROOM ? Trouble::NoRoom : Trouble::Network);
}

void PackDownloadPage::ShowTrouble(Trouble trouble)
{
    const bool hasFailed = trouble != Trouble::None;
    const Ref<Object> failure = Get("ResourceLoadFailed");
    if (hasFailed)
        Explain(*failure, trouble);
    Get("ResourceLoad")->SetActive(!hasFailed);
    failure->SetActive(hasFailed);
    if (!mWayOut)
        return;
    // mWayOut may be the back button itself, so it is hidden first and the next line has the last
    // word.
    mWayOut->SetActive(false);
    Get(mNames.backButton)->SetActive(hasFailed);
}

void PackDownloadPage::Explain(Object& failure, Trouble trouble)
{
    const bool isRoom = trouble == Trouble::NoRoom;
    // The panel may still be inactive here, so hidden texts have to be included.
    for (const Ref<Text>& text : failure.AllInTree<Text>(Hidden::Include)) {
        text->text = isRoom ? "平板装满了，请清理出空间后再试一次" : "下载没有成功，请检查网络后再试一次";
        // BadPack gets the network wording above, but it stays unseen because the text is switched
        // off.
        text->SetEnabled(trouble != Trouble::BadPack);
    }
    failure.Get("Thought")->SetActive(trouble != Trouble::BadPack);
    failure.Get<Image>("Thought")->sprite = LoadSprite(isRoom ? "App/Loading/no-room" : "App/Loading/no-signal");
    if (const Ref<SpokenLine> line = failure.Find<SpokenLine>())
        line->voice = isRoom ? "no_room" : trouble == Trouble::BadPack ? "see_others" : "no_network";
}

void PackDownloadPage::GoOn()
{
    SetActive(false);
    mAction();
}

void PackDownloadPage::GiveUp()
{
    SetActive(false);
    mOnGivenUp();
}

void ApologiseForBook(Object& owner)
{
    Toast::Show(owner, "这里暂时打不开哦");
}

} // namespace Zelto
