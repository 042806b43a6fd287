#pragma once

#include "games/cardalphabet/tree/data/tree_words.h"

namespace Zelto::Card::Alphabet {

/// The end of a level: its score, a sapling for each star, and the button that stores it.
class ResultUI final : public Component, private TreeWords
{
public:
    SpritePtr spriteSapling;              ///< One that is earned.
    std::vector<SpritePtr> spriteBaskets; ///< For one, two and three stars.
    FIELDS(spriteSapling, spriteBaskets)

    void Init(const Level& level);
    Routine ShowResult(int curScore, int recordScore);

private:
    Routine ShowBigSapling();
    Routine CountUp();
    Routine AniListSapling();
    void OnSure() { LeaveLevel(starCount, scoreNum, -1); }

    Level data;
    int starCount = 0, scoreNum = 0;
    std::vector<Ref<Object>> iamgeSapling;
};

} // namespace Zelto::Card::Alphabet
