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
    /// Something has been found in it.
    bool HasBegun() const { return questionProgress > 0 || !stars.empty(); }
};

struct GameSave
    : PictureBook::SaveableProgress<GameSave, PictureBook::BookProgress<DetectiveLevel, kLevelsInBook>, kBooks>
{
    static constexpr char NAME[] = "tolv.save";

    /// The last book in which something has been found, and so one that the child has. At worst the first.
    int LastBegunBook() const;

    void SetBookComplished(int bookIndex);
    void SetPlanetComplished();
};

} // namespace Zelto::TOLV
