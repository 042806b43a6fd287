#pragma once

#include "games/books/frame/data/progress.h"

namespace Zelto::TOLV {

constexpr int kBooks = 5, kLevelsInBook = 12;

/// A level is `complished` from the moment it is entered.
struct DetectiveLevel final : PictureBook::LevelProgress
{
    static constexpr int kAllFound = 8;

    int questionProgress = 0; ///< How many things have been found. Back to 0 once the level's second game is over.
    FIELDS(complished, questionProgress, stars)
    void Join(SaveRules& rules) { rules.Place(stars, questionProgress); }

    void SetPart1Complished(int star) override;
    void SetPart2Complished(int star) override;
    bool IsPart1Complished() const override { return questionProgress >= kAllFound; }
};

struct GameSave
    : PictureBook::SaveableProgress<GameSave, PictureBook::BookProgress<DetectiveLevel, kLevelsInBook>, kBooks>
{
    static constexpr char NAME[] = "tolv.save";

    void SetBookComplished(int bookIndex);
    void SetPlanetComplished();
};

} // namespace Zelto::TOLV
