/*
 * Checks how a pack of words becomes a playable level, along with two smaller rules: which laid
 * letters count, and which outfits a save may keep. The level tests build a payload in memory,
 * hand it to Common::GetData and look either at the questions that come back or at the refusal.
 * The refusal test also counts the errors its calls have raised.
 */
#include "games/cardalphabet/runner/data/game_save.h"
#include "tests/support/engine_test.h"

namespace Zelto::CardAlphabet {
namespace {

using testing::ElementsAre;

using RunnerData = EngineTest;

PagePayload PayloadWith(int index, const std::vector<std::string>& words)
{
    PagePayload payload;
    payload.wordImg = "words/";
    // The levels before index stay empty: index 23 makes 24 levels, and the words go into the
    // last.
    payload.levels.resize(index + 1);
    for (const std::string& text : words)
        payload.levels.back().questions.push_back({.word = {.text = text}});
    return payload;
}

TEST_F(RunnerData, ALetterCountsOnlySmallAndInItsOwnPlace)
{
    const Word word{.text = "Cat"};
    EXPECT_THAT(word.MatchAnswer("ca"), ElementsAre(true, true, false));
    EXPECT_THAT(word.MatchAnswer("cAt"), ElementsAre(true, false, true));
    EXPECT_THAT(word.MatchAnswer("cats"), ElementsAre(true, true, true));
    EXPECT_THAT(word.MatchAnswer("tca"), ElementsAre(false, false, false));
}

TEST_F(RunnerData, ALetterThatComesAgainIsLaidAsACapital)
{
    // Yoyo shows that case is set aside when letters are compared: y and o are new, then Y and O
    // mark their return.
    for (const auto& [text, cards] :
         {std::pair("cat", "cat"), {"zoo", "zoO"}, {"Yoyo", "yoYO"}, {"elephant", "elEphant"}})
        EXPECT_EQ(Word{.text = text}.Cards(), cards);
}

TEST_F(RunnerData, TheLevelOfXMissesAnInnerLetter)
{
    const Level level = Common::GetData(23, PayloadWith(23, {"Box", "fox", "ox", "six", "taxi", "more"})).value();
    ASSERT_EQ(level.questions.size(), 5);
    for (const Question& question : level.questions)
        EXPECT_EQ(question.word.text[question.word.missingLetterIndex], 'x');

    const Word& first = level.questions[0].word;
    EXPECT_THAT((std::array{first.image, first.audioName, first.audioSpellName}),
                ElementsAre("words/box.png", "word_box_1", "word_Box_2"));
    EXPECT_GT(first.audioSpellTime, first.audioTime);
}

TEST_F(RunnerData, ALevelThatThePackLacksIsRefusedAndAWordWithoutClipsIsNot)
{
    EXPECT_FALSE(Common::GetData(1, PayloadWith(0, {"ant", "ant", "ant", "ant", "ant"})));
    EXPECT_FALSE(Common::GetData(0, PayloadWith(0, {"ant", "ant", "ant", "ant"})));
    EXPECT_FALSE(Common::GetData(23, PayloadWith(23, {"box", "ox", "ox", "six", "taxi"})));

    // A missing clip doesn't cost the level: the word gets a time of 1 instead.
    EXPECT_EQ(Common::GetData(0, PayloadWith(0, {"aaa", "ant", "ant", "ant", "ant"}))->questions[0].word.audioTime, 1);
    EXPECT_EQ(TakeErrors().size(), 2);
}

TEST_F(RunnerData, OnlyWholeSetsOfKnownOutfitsAreKept)
{
    // A stored id falls to the multiple of five at or below it, so 9 gives 5 and 4 gives 0. Ids
    // above 15 or below zero give 0, which is why 16 doesn't become 15.
    for (const auto& [stored, kept] : {std::pair(4, 0), {5, 5}, {9, 5}, {15, 15}, {16, 0}, {-7, 0}}) {
        GameSave save;
        save.ipId = 3;
        save.ipSkinId = stored;
        save.DropLooseItems();
        EXPECT_EQ(save.ipSkinId, kept) << stored;
        EXPECT_EQ(save.SkinName(), Common::kOutfits[kept].skin);
    }
}

} // namespace
} // namespace Zelto::CardAlphabet
