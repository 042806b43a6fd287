/*
 * Plays strings of single-letter cards against a Judge and reads its verdicts back as one sign for
 * each card. A judge remembers what it was shown, so the order of the cards is part of each case.
 * The last test reckons stars from a score and needs no judge.
 */
#include <gmock/gmock.h>

#include "games/cardalphabet/tree/play/judge.h"

namespace Zelto::Card::Alphabet {
namespace {

using enum PlayType;

/// One sign a card: right, wrong, known or ignored.
std::string VerdictsOn(Judge& judge, std::string_view cards, bool isGuided = false)
{
    std::string signs;
    // The verdict's number picks the sign, so the enumerators must keep the order known, right,
    // wrong, ignored.
    for (const char card : cards)
        signs += "krwi"[int(judge.Take({card}, isGuided))];
    return signs;
}

TEST(TreeJudge, TakesOneCardAtATime)
{
    const struct
    {
        const char* what;
        Question question;
        const char *cards, *verdicts, *missing;
    } cases[] = {
        {"a letter's case counts", {RECONGNIZE, "A", "", -1}, "aaA", "wkr", ""},
        {"a word's does not", {GUESS, "Apple", "", 0}, "pa", "wr", ""},
        {"one card takes a letter's every occurrence", {SPELL, "Banana", "", -1}, "Ab", "rr", "nn"},
        {"a right card that still lies there is not wrong", {SPELL, "cat", "", -1}, "ccCa", "rkkr", "t"},
        {"no card carries a space", {SPELL, "a b", "", -1}, "ab", "rr", ""},
    };
    for (const auto& c : cases) {
        Judge judge(c.question);
        EXPECT_EQ(VerdictsOn(judge, c.cards), c.verdicts) << c.what;
        EXPECT_EQ(judge.Missing(), c.missing) << c.what;
    }
}

TEST(TreeJudge, GivesUpAtTheEighthWrongCardButNotInAGuide)
{
    Judge judge({RECONGNIZE, "A", "", -1});
    EXPECT_EQ(VerdictsOn(judge, "bcdefghij", true), "iiiiiiiii");
    // Seven cards are wrong and the second h is known, which adds nothing to the count. The guided
    // cards left no trace either, or b would be known here.
    EXPECT_EQ(VerdictsOn(judge, "bcdefghh"), "wwwwwwwk");
    EXPECT_FALSE(judge.HasFailed());
    judge.Take("i", false);
    EXPECT_TRUE(judge.HasFailed());
}

TEST(TreeLevel, GivesAStarForEachThirdOfItsScore)
{
    // A highest score of 0 gives no star instead of a division by zero.
    for (const auto& [most, score, stars] : std::vector<std::array<int, 3>>{
             {60, 19, 0}, {60, 20, 1}, {60, 59, 2}, {80, 80, 3}, {60, 900, 3}, {60, -5, 0}, {0, 10, 0}})
        EXPECT_EQ(Level{.scoreMax = most}.StarsOf(score), stars) << score << " of " << most;
}

} // namespace
} // namespace Zelto::Card::Alphabet
