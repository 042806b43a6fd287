#pragma once

#include "games/books/detective/frame/scenes.h"
#include "games/kit/pause/patience.h"

namespace Zelto::TOLV {

/// A room of the museum: whatever the child's finger touches on the page is shown and named. It has no end and no
/// stars.
class GameMuseum final : public PictureBook::PointingScene
{
public:
    GameMuseum() : PointingScene(GameDataManager::GetInstance()) {}

private:
    void OnGameInit() override;
    void OnGameExit() override;
    void OnFinger(float x, float y) override;
    void OnHold() override;
    void OnGoOn() override;
    bool NeedsNetwork() const override { return false; }
    void OnRealtimeFinger(const std::optional<BookService::Finger>& finger);
};

/// Its screen, the child "Main".
class GameMuseumUIController final : public Behaviour
{
public:
    /// `doneCallback` runs at the back button.
    void AttachGameScene(Ref<GameMuseum> scene, Action doneCallback);
    /// In the units of the page's `geometry`.
    void SetPosition(float x, float y);
    void OnFingerGone() { mTouched.reset(); }
    bool IsShowingWord() const { return isFinishAnim; }
    void DropWord();
    /// Unless the child points by then.
    void InviteSoon();

private:
    void OnStarted() override { InviteSoon(); }
    void OnFrame() override;
    /// To point, or to point elsewhere.
    void Invite() { PlayDubAudioFromResource(mTouched ? "Au_IP1_38_3" : "Au_IP1_61"); }
    /// On the card.
    void ShowWord(const BookPage::Question* exhibit);
    Routine PassWordBy(const BookPage::Question* exhibit);
    void SetIndicatorOn(bool isOn) const;
    void PutCardAway();

    Ref<GameMuseum> mGameScene;
    std::optional<const BookPage::Question*> mTouched; ///< None without a finger; null beside the exhibits.
    bool mIsNamed = false;                             ///< The touched exhibit. A finger that rests is no new question.
    bool isFinishAnim = false;
    const BookPage::Question *mShown = nullptr, *mNext = nullptr; ///< The latter was pointed at meanwhile.
    Patience mPatience;
};

} // namespace Zelto::TOLV
