/*
 * Gives the shared plot animations two hooks during static initialisation: one finds files through
 * the current book, the other tells the town, 0 while no book is chosen.
 */
#include "games/books/detective/frame/scenes.h"

#include "games/kit/plots/plot_animations.h"

namespace Zelto::TOLV {
namespace {

[[maybe_unused]] const bool kPlotsFindTheBook = [] {
    PlotAnimations::sFileInBook = [](const std::string& name) {
        return GameDataManager::GetInstance().GetResource(name);
    };
    PlotAnimations::sTown = [] {
        const GameDataManager& books = GameDataManager::GetInstance();
        return books.HasBook() ? books.GetGameBookIndex() : 0;
    };
    return true;
}();

} // namespace

} // namespace Zelto::TOLV
