#pragma once

#include "foundation/utils/chat.h"
#include "games/books/frame/data/series.h"
#include "games/frame/level/base_draw_game_scene.h"
#include "games/kit/story/story_words.h"

namespace Zelto::PictureBook {

/// Plays a voice of the current page, or of another. For a hidden component it plays nothing, and `action` runs only
/// while the component is shown: when the voice ends or is cut, and at once for an empty name. Awaiting the result
/// waits for the same moment.
StageWords::Speaking PlayDubAudioFromBook(const BookDataManager& books, const Ref<Component>& behaviour,
                                          const std::string& name, Action action = {}, const std::string& pageId = "");

/// The same for the books of one series.
template <class Manager>
struct BookVoices
{
    static StageWords::Speaking PlayDubAudioFromBook(const Ref<Component>& behaviour, const std::string& name,
                                                     Action action = {}, const std::string& pageId = "")
    {
        return PictureBook::PlayDubAudioFromBook(Manager::GetInstance(), behaviour, name, std::move(action), pageId);
    }
};

/// What every game of both series can ask of its scene's root. `Frame` is BaseGameScene or BaseDrawGameScene.
template <class Frame>
class BookScene : public Frame
{
public:
    explicit BookScene(Series& books) : mBooks(books) {}
    Series& Books() const final { return mBooks; }

    PagePayload& GetPagePayload() const { return static_cast<PagePayload&>(*this->Page()); }
    Difficulty GetGameDifficulty() const { return mBooks.Save().GetDifficulty(); }
    /// Don't keep it.
    LevelProgress& GetGameSaveLevel() const { return mBooks.GetGameSaveLevel(); }

    // Of this page's type.
    bool IsGameTypePlayed() const { return mBooks.Save().IsGameTypePlayed(Type()); }
    void SetGameTypePlayed() const { mBooks.Save().SetGameTypePlayed(Type()); }
    bool IsGameTypeTutorialPlayed() const { return mBooks.Save().IsGameTypeTutorialPlayed(Type()); }
    void SetGameTypeTutorialPlayed() const { mBooks.Save().SetGameTypeTutorialPlayed(Type()); }

    // The dialogs lie somewhere below the scene's root.
    void ShowIpTaskGuide(std::vector<Chat> chats, Action doneCallback) const;
    void ShowIpTaskGuide(Chat chat, Action doneCallback) const { ShowIpTaskGuide(std::vector{chat}, doneCallback); }

    /// To be called once the save has the result, before that is shown: the tablet may be put away over it.
    void KeepWin()
    {
        if (!std::exchange(mIsWon, true))
            mBooks.NoteWin();
        PlayerSaveDataManager::GetInstance().WriteChanged();
    }

    /// In a detective book on to the level's second game; in the nature book back to the levels.
    void LoadNextPage() { mBooks.PlayNextPage(this->object()); }
    /// Notes whether the book is finished, and leads back to the levels.
    void SetGameEnd()
    {
        mBooks.NoteWhetherBookIsFinished();
        mBooks.LoadLevelScene();
    }

protected:
    void OnPageMissing() override { mBooks.LoadLevelScene(); }

private:
    std::string BackgroundName(const std::string& pageType, const std::string& pageId) const override
    {
        return mBooks.BackgroundOf(pageType, pageId);
    }
    const std::string& Type() const { return this->Page()->pageType; }

    Series& mBooks;
    bool mIsWon = false;

public:
    // Nothing calls what follows.
    /// Shows the next page.
    void ShowCluesDialog(Action doneCallback) const;
    /// Without the page.
    void SendGameEventCount(std::string_view eventId) const;
    void WaitMovment(float seconds, const Behaviour::Then& then) { this->WaitMoment(std::max(0.f, seconds), then); }
};

extern template class BookScene<BaseGameScene>;
extern template class BookScene<BaseDrawGameScene>;

} // namespace Zelto::PictureBook
