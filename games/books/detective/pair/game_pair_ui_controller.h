#pragma once

#include <array>

#include "engine/particles/particles.h"
#include "games/books/detective/pair/game_pair.h"
#include "games/books/detective/pair/star_progress_bar.h"
#include "games/kit/pause/patience.h"
#include "games/kit/plots/plot_animations.h"
#include "shell/kit/game_navi_back_button.h"

namespace Zelto::TOLV {

/// What the child points at flies into one of two boxes. When both are full the two meet, and win or fly back.
class GamePairUIController final : public Behaviour, private StoryWords<kPlotSounds>
{
public:
    static constexpr float OFFSET = 600; ///< By which a panel waits beside its place.
    static constexpr Vec2 HALF_CARD{0.2f, 0.169f};
    static constexpr float CARD_ABOVE_FEET = 0.1125f; ///< Its middle. Things stand on their cards, high or flat.

    /// One of the page's four things.
    struct Item
    {
        BookPage::Area area;
        float x = 0, y = 0; ///< Its middle, in fractions of the page.
        bool selected = false;

        bool Selected(float pointX, float pointY) const { return area.Contains(pointX, pointY); }
        bool IsOnCard(Point2f point) const
        {
            const float cardY = BookPage::BoundsOf(area.convertedGeometry).bottom - CARD_ABOVE_FEET;
            return std::abs(point.x - x) < HALF_CARD.x && std::abs(point.y - cardY) < HALF_CARD.y;
        }
    };

    /// Before it is first shown. `doneCallback` runs after the closing plot.
    void AttachGameScene(Ref<GamePair> scene, Action doneCallback);
    /// A pointing, in fractions of the page.
    void SetPosition(float x, float y);
    /// For as long as the book lies open elsewhere.
    void Hold();
    void GoOn();
    /// Who held the book as it was laid back has chosen nothing yet.
    bool IsReminding() const { return mReminder.IsRunning(); }
    void OnBGClick() const { Get<GameNaviBackButton>("GamePairMenu/Button_13")->Appear(); }

    const std::array<Item, 4>& Items() const { return mItems; }
    /// None where nothing lies that could still be chosen.
    Item* FreeItemAt(Point2f place);
    bool IsTwin(const Item& item) const;

private:
    struct Box
    {
        Ref<Object> frame, picture, mask, removeButton; ///< The mask covers the thing's place on the page.
        Vec3 home;
        Item* item = nullptr;
    };

    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;
    void BindButtons();

    void ShowIP();
    Routine StartGame();
    void ShowQuestion();
    Routine AskOnceSeen();
    Routine Ask() const;
    Routine Remind();
    void OnAnswerFaild();
    Routine ShowItemMove(Box* box, Item* item);
    void ShowItemRemove(Box& box);
    Routine SetMatchResult(bool matched);
    Routine OnMatchFaild();
    void OnMatchSuccess();
    void PlayEnding();
    void GameOver();
    Vec3 PlaceOnPage(const Item& item) const;

    Ref<GamePair> mGameScene;
    Action mDoneCallback;
    std::int64_t mGameStartTime = 0;
    std::array<Item, 4> mItems;
    std::array<Box, 2> mSelectBox;
    bool mFinished = false; ///< The pair is found, or the time is up.

    Ref<Object> mBook;
    Ref<Puppet> mIP;
    Ref<CanvasGroup> mIndicator;
    Ref<StarProgressBar> mStarBar;
    Ref<Particles> mPortal;
    Vec3 mIndicatorHome;
    TaskHandle mAsking;
    TaskHandle mReminder; ///< Once the book is back.
    Tween mBookShake;
    Patience mPatience;
};

} // namespace Zelto::TOLV
