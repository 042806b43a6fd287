#pragma once

#include "foundation/audio/audio_manager.h"
#include "foundation/behaviour/behaviour.h"
#include "games/frame/packs/book_data_manager.h"

namespace Zelto {

/// The root of a scene that is played on a printed page. It binds itself to the data manager's current page, keeps the
/// play time, and leaves nothing moving or speaking behind.
class BaseGameScene : public Behaviour
{
public:
    const std::string& GetGameBookId() const { return mGameBookId; }
    const std::string& GetGamePageId() const { return mGamePageId; }

    /// Tells the vision library which page these services are to expect.
    void SetBookInfo(std::int64_t service) const;
    /// See OpenBookDialog::Show. The dialog lies somewhere below the scene's root.
    void ShowOpenBookDialog(Action done, Action onEnable, Action onDisable) const;

    /// With the "page", and a "duration" in seconds.
    void SendGameEvent(std::string_view eventId, std::optional<std::int64_t> duration = {}) const;

    // Files of the current page. The callback always runs, with none for what is missing.

    void LoadImageFromBook(const std::string& name, Callback<SpritePtr> callback, bool disableCache) const;
    void LoadImageFromBook(const std::string& name, Callback<TexturePtr> callback) const;
    /// Both give the page's `pageImage`.
    void LoadSupportImage(Callback<SpritePtr> callback) const;
    void LoadQuestionImage(Callback<SpritePtr> callback) const { LoadSupportImage(callback); }
    void LoadAnswerImage(int index, Callback<SpritePtr> callback) const;
    void LoadAnswerBackgroundImage(int index, Callback<SpritePtr> callback) const;
    void LoadQuestionImageAtIndex(int index, Callback<SpritePtr> callback) const;
    BookDataManager::Path GetQuestionVideoURLAtIndex(int index) const;

    /// The built-in background for the type of this page, or of the next; inside the call.
    void LoadBookImage(Callback<SpritePtr> callback) const;
    void LoadNextBookImage(Callback<SpritePtr> callback) const;

protected:
    virtual BookDataManager& Books() const = 0;
    /// Runs before the current page is read.
    virtual void ChoosePage() {}
    virtual void OnGameInit() = 0;
    /// In place of OnGameInit when the page cannot be read: the child must be led out.
    virtual void OnPageMissing() = 0;
    /// Also after OnPageMissing.
    virtual void OnGameExit() = 0;

    /// The end of a built-in background's name. For the next page's there is no page id.
    virtual std::string BackgroundName(const std::string& pageType, const std::string&) const { return pageType; }

    /// Takes over the data manager's current page. One that cannot be read is logged, and the scene keeps its own.
    bool BindPage();
    const std::shared_ptr<BookPage>& Page() const { return mPayload; }

private:
    void OnCreated() final;
    void OnDestroyed() final;

    Ref<AudioManager> mAudioManager;
    std::string mGameBookId, mGamePageId;
    std::shared_ptr<BookPage> mPayload;

public:
    // Nothing calls what follows.
    /// For a page that lists pictures there.
    void LoadQuestionVideoAtIndex(int index, Callback<SpritePtr> callback) const;
};

} // namespace Zelto
