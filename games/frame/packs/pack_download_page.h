#pragma once

#include "foundation/behaviour/behaviour.h"
#include "games/frame/packs/pack_installer.h"

namespace Zelto {

/// The page that waits for a book's pack. It shows "ResourceLoad" meanwhile, and after a failure "ResourceLoadFailed"
/// with a reload button; both can be left by a back button. Hiding it ends the download without a word.
///
/// An older edition stays, and is played if the new one fails or takes too long. That then comes in the background.
class PackDownloadPage : public Behaviour
{
public:
    /// Goes on at once with a pack that is installed. One that has been spoilt on the device is unpacked again, once:
    /// if it cannot be played then, that is for `onInstalled` to say.
    void Ensure(const std::string& bookId, Action onInstalled, Action onGivenUp = {});
    /// Shows the page. It hides itself before either action: `onInstalled`, or `onGivenUp` after its back button.
    void Launch(const std::string& bookId, Action onInstalled, Action onGivenUp = {});
    /// For a pack that is installed but cannot be played: says so. The reload button runs `retry`.
    void ShowFailure(Action retry, Action onGivenUp);

protected:
    /// What a series calls its buttons and events.
    struct Names
    {
        std::string_view backButton = "ResourceLoadFailed/BackHomeButton"; ///< If any; see mWayOut.
        std::string_view reloadButton = "ResourceLoadFailed/ReloadButton";
        PackInstaller::Facts installer = {};
    };

    enum class Trouble
    {
        None, ///< Yet: the download runs.
        Network,
        NoRoom,
        BadPack
    };

    PackDownloadPage() = default;
    explicit PackDownloadPage(const Names& names) : mNames(names) {}

    virtual BookDataManager& Books() const = 0;
    virtual void ShowTrouble(Trouble trouble);

private:
    void OnCreated() override;
    void OnHidden() override;
    void Reload();
    void DownloadBookResource();
    void OnPatienceOver();
    void OnDownloadEnd(std::string failure);
    static void Explain(Object& failure, Trouble trouble);
    void GoOn();
    void GiveUp();
    Ref<PackInstaller> Installer() const { return PackInstaller::Of(Books(), mNames.installer); }

    Names mNames;
    std::string mBookID;
    Action mAction, mOnGivenUp, mRetry;
    Ref<Object> mWayOut; ///< The back button, or one like it if that is the failure's. Shows in long downloads.
    TaskHandle mPatience;
    Ref<PackInstaller> mInstaller; ///< None until there has been a download.
};

/// Tells the child why a tap has led nowhere.
void ApologiseForBook(Object& owner);

} // namespace Zelto
