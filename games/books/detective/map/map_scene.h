#pragma once

#include "engine/widgets/scroll_view.h"
#include "games/books/detective/data/game_data_manager.h"
#include "shell/kit/pages/preface.h"

namespace Zelto::TOLV {

/// The scene "Map": the title page, and the land with a town for each book.
class MapScene final : public Behaviour
{
public:
    /// Downloads the book if need be, and goes on with LoadLevel.
    void TownClick(const std::string& bookId);
    /// Asks for the current book's cover, and opens its level select.
    void LoadLevel();

    /// Puts a town, counted from 1, in the middle of the screen.
    void SetFocus(int id);
    /// The last town that the child has played in.
    void AutoFocus();

    void PlayStartPlotAnimation();

private:
    void OnCreated() override;
    void OnStarted() override;
    void OnShown() override;
    void OnHidden() override;

    void ShowOpeningView();
    void SetUpTown(int index, const std::string& bookId);
    void OnTitleDismissed();
    void EndStartPlot();
    void PlayPlot(int number, Action then);
    void ComeBackToOpenTowns();
    void ShowMenu(bool shown);
    int TownCount() const;
    Ref<Object> Town(int id) const;

    GameDataManager& mBookManager = GameDataManager::GetInstance();
    Ref<ScrollView> mScroller;
    Ref<Preface> mPreface;
    Ref<Object> mFingerTips;
    Ref<Button> mNaviBack, mNaviSettings;

public:
    // Nothing calls what follows.
    /// The cup for all five books, and then the home screen.
    void PlayEndPlotAnimation();
};

} // namespace Zelto::TOLV
