#pragma once

#include "games/books/frame/find/find_rules.h"
#include "games/books/frame/scenes/pointing_scene.h"

namespace Zelto::PictureBook {

class FindScreen;

/// The root of a find game: it hands what the camera sees of the finger to the screen, its child "Main".
class FindGame : public PointingScene
{
public:
    using PointingScene::PointingScene;

    std::string magnifierTemplate;
    FIELDS(magnifierTemplate)

    int oldStars = 0, newStars = 0; ///< Of the play before, and of this one once it has ended.

    /// "enter" is "detective_find_enter" or "nature_find_enter".
    void SendFindEvent(std::string_view what, std::optional<std::int64_t> duration = {}) const;
    void OnStarUpdate(int newComingStars);
    void InsertFingerPosition(FingerQueue::Sample sample) { mFingerQueue.InsertFingerPosition(sample); }
    FingerQueue::Sample GetFingerPosition() const { return mFingerQueue.GetFingerPosition(); }
    void ClearFingerPositionQueue() { mFingerQueue.Clear(); }

private:
    void OnGameInit() override;
    void OnGameExit() override;
    void OnFrame() override;
    void OnFinger(float x, float y) override;
    bool HasFound(Point2f point) const override;
    void OnHold() override;
    void OnGoOn() override;
    void OnRealtimeFinger(const std::optional<BookService::Finger>& finger);
    void OnDone();

    Ref<FindScreen> mGameController;
    FingerQueue mFingerQueue;
    float tmpZoomUpdateTimer = 0;

public:
    // Nothing calls what follows.
    /// For developers without a book: answers, moves the magnifier or loses the finger, by chance.
    void SimulateFinger();
};

} // namespace Zelto::PictureBook
