#pragma once

#include "games/books/detective/find/game_find.h"
#include "games/books/frame/find/find_screen.h"

namespace Zelto::TOLV {

/// The thief runs along the road and drops what he stole. For each thing that is found the cat follows by one station.
/// It gives a spoken hint now and then, and falls asleep when nothing happens.
class GameFindUIController final : public PictureBook::FindScreen
{
public:
    static inline Ref<GameFindUIController> instance;

    Ref<Puppet> detectiveObj;              ///< The small cat on the road.
    std::vector<SpritePtr> platformImages; ///< Under a thing that is missing, and one that is found.
    FIELDS_AFTER(FindScreen, detectiveObj, platformImages)

    void AttachGameScene(Ref<PictureBook::FindGame> scene, Action doneCallback) override;
    void HideAll() const override;
    void ShowMenu(Action callback, bool showCharactors, bool showTip, float duration) override;
    void OnTargetImageClick() override;
    void OnTipsClick() override;

    void PlayIPGoodAnimation() const;
    void ResetDaiji();
    void ContinueDaiji() const;

private:
    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;
    void OnBack() override;
    void CountDownToHint();
    Routine Hint();

    void Open() override;
    Routine Chase();
    Routine Resume();
    Routine AskAloud() override;
    bool AwaitsTutorial() const override;
    void React(Reaction reaction) override;
    void OnFound(int count) override;
    Routine Celebrate(BookPage::Answer answer) override;
    void RunToStation(int question) const;
    void End(Ref<Object> dialog) override;

    std::string LevelLetter() const;
    Vec3 Mark(std::string_view name) const { return roadImagesParent->Get(name)->LocalPosition(); }
    Vec3 Station(int question) const { return roadPointParent->Get(std::to_string(question))->LocalPosition(); }
    Ref<Image> Segment(int question) const { return roadSegmentParent->Get<Image>(std::to_string(question)); }
    Ref<Image> Platform(int question) const { return roadPointParent->Get<Image>(fmt::format("Platform{}", question)); }

    int currentLevelID = 0;
    Ref<Object> thiefObj;
    float autoTipTimer = 0, daijiTimer = 0;
    bool tipFlag = false; ///< The hint is spoken only every second time.
    int daijiIndex = 0;
};

} // namespace Zelto::TOLV
