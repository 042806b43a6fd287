#pragma once

#include "engine/motion/tween.h"
#include "engine/widgets/scroll_view.h"
#include "games/animalmath/puzzle/puzzle_words.h"

namespace Zelto::AnimalPuzzle {

/// The way to the puzzles: a page with the three areas, and a strip of the forest with bear and elephant.
class AnimalPuzzleMap final : public Component, private PuzzleWords
{
public:
    bool IsWaitingForSwipe() const { return _map2Trans->IsActive() && !_isArrive && !_isGuided; }

private:
    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;

    void InitUI();
    void InitLevel();
    void ResetUI();
    void GlideToBear();
    void CheckIsArrive();
    void OnClickRainforest();
    void OnClickAnimal(int level);
    void OnClickReturn();
    void OnClickClearData();

    Ref<Object> _map1Trans, _map2Trans, _handImageTrans, _clickTipUI;
    Ref<ScrollView> _scrollRect;
    std::vector<Ref<Object>> _animalBtnList; ///< By level.
    bool _isGuided = false, _isClickReturn = false, _isArrive = false;
};

} // namespace Zelto::AnimalPuzzle
