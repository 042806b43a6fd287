/*
 * Checks which cards on the table count as an answer, given that cards from earlier questions may
 * still lie there. Each test plays a sequence of looks, judgements and new questions on one
 * JudgedCards, so every step depends on those before it and their order can't be changed.
 */
#include "games/kit/cards/judged_cards.h"

#include <gmock/gmock.h>

namespace Zelto {
namespace {

JudgedCards::Cards Laid(std::string_view letters)
{
    JudgedCards::Cards cards;
    for (const char letter : letters) {
        // 'a' lies at 97 and 'b' at 98, edge to edge, and the same letter always returns to the
        // same place. "at" after "cat" therefore means that the c was taken away and nothing else
        // moved.
        const auto x = float(letter); // Each letter has its own place.
        cards.push_back({{x, 0, x + 1, 0, x + 1, 1, x, 1}, {letter}});
    }
    return cards;
}

TEST(JudgedCards, WhatStillLiesThereIsNoAnswerUnlessItIsRight)
{
    JudgedCards judged;
    EXPECT_TRUE(judged.IsAnswer(Laid("cat"), true));
    EXPECT_FALSE(judged.IsAnswer(Laid("cat"), true)) << "it has just been praised";

    // After a new question the old cards are no answer while they are wrong, nor is a part of
    // them, but they are one as soon as they are right.
    judged.BeginQuestion();
    EXPECT_FALSE(judged.IsAnswer(Laid("cat"), false));
    EXPECT_FALSE(judged.IsAnswer(Laid("at"), false)) << "the table is being cleared";
    EXPECT_TRUE(judged.IsAnswer(Laid("at"), true));

    judged.BeginQuestion();
    judged.BeginQuestion(); // One that nobody answered.
    EXPECT_FALSE(judged.IsAnswer(Laid("at"), false));
    EXPECT_TRUE(judged.IsAnswer(Laid("ats"), false));
    EXPECT_FALSE(judged.IsAnswer(Laid("at"), false)) << "the s was taken back";
    EXPECT_TRUE(judged.IsAnswer(Laid("ats"), false)) << "and is laid again";

    judged.BeginQuestion();
    // A look without a judgement is enough to notice that the a is gone, which makes it a new card
    // when it returns.
    judged.Notice(Laid("ts"));
    EXPECT_TRUE(judged.IsAnswer(Laid("ats"), false)) << "the a had gone";

    judged.Notice({});
    EXPECT_TRUE(judged.IsAnswer(Laid("at"), false));
    EXPECT_FALSE(judged.IsAnswer(Laid("at"), false));
    EXPECT_TRUE(judged.IsAnswer(Laid("at"), true)) << "what is asked for has changed";
}

TEST(JudgedCards, WhatLayThereBeforeTheGameIsNoAnswer)
{
    JudgedCards judged;
    judged.BeginGame();
    judged.Notice(Laid("cat"));
    // Only the first look after BeginGame tells what lay there before. The s comes later and
    // counts as an answer although the question had not begun.
    judged.Notice(Laid("cats")); // A quick child lays the s while the question is being asked.
    judged.BeginQuestion();
    EXPECT_FALSE(judged.IsAnswer(Laid("cat"), false));
    EXPECT_TRUE(judged.IsAnswer(Laid("cats"), false));

    judged.BeginGame();
    EXPECT_TRUE(judged.IsAnswer(Laid("dog"), false)) << "the question was open before the first look";
}

std::string TextOf(const JudgedCards::Cards& cards)
{
    std::string text;
    for (const CardService::Card& card : cards)
        text += card.text;
    return text;
}

TEST(JudgedCards, AnAnswerIsFoundBesideWhatStillLiesThere)
{
    JudgedCards judged;
    // Returns the text of the cards that were picked, or nothing if there is no answer. The wanted
    // text must match in the order in which the cards are laid.
    const auto answer = [&](std::string_view laid, std::string_view asked) {
        return TextOf(judged.AnswerAmong(Laid(laid), [=](const auto& cards) { return TextOf(cards) == asked; }));
    };
    EXPECT_EQ(answer("12", "12"), "12");
    judged.BeginQuestion();
    EXPECT_EQ(answer("12", "4"), "");
    EXPECT_EQ(answer("123", "4"), "3") << "nobody has laid the others";
    EXPECT_EQ(answer("12", "4"), "");
    EXPECT_EQ(answer("123", "123"), "123") << "they help";
    // The 3 and the 5 are both new since the question began, so a wrong answer names them
    // together, without the old 1 and 2.
    EXPECT_EQ(answer("1235", "6"), "35");
    EXPECT_EQ(answer("12356", "6"), "6") << "the wrong ones need not go first";
    judged.BeginQuestion();
    EXPECT_EQ(answer("124", "4"), "4");
    EXPECT_EQ(answer("124", "4"), "") << "it has just been praised";
    judged.BeginQuestion();
    EXPECT_EQ(answer("124", "14"), "") << "nothing has been laid";
    const auto hides = [&](std::string_view asked) {
        return judged.HidesAnswer([=](const auto& cards) { return TextOf(cards) == asked; });
    };
    EXPECT_FALSE(hides("14")) << "nor now";
    EXPECT_EQ(answer("1248", "18"), "8") << "nobody has joined the 8 to the 1";
    // The 1 and the 8 would be right but don't lie side by side, so the answer above was just the
    // 8 while the right one is hidden among the cards.
    EXPECT_TRUE(hides("18"));
    EXPECT_FALSE(hides("1248"));
}

TEST(JudgedCards, WhoeverLaysACardBesideAnOldOneMeansBoth)
{
    JudgedCards judged;
    judged.Judge(Laid("14"));
    judged.BeginQuestion();
    // Any two cards are right here, so position alone decides. The 8 lies at 56, away from the 4
    // at 52, and stands for itself; the 5 at 53 touches the 4 and is taken together with it.
    const auto isRight = [](const auto& cards) { return cards.size() == 2; };
    EXPECT_EQ(TextOf(judged.AnswerAmong(Laid("148"), isRight)), "8");
    EXPECT_EQ(TextOf(judged.AnswerAmong(Laid("145"), isRight)), "45");
}

TEST(JudgedCards, EitherOfTwoEqualCardsMayBeTheOldOne)
{
    JudgedCards judged;
    judged.Judge(Laid("ab"));
    judged.BeginQuestion();
    // In one go, the old cards are pushed aside and two others laid, one with the face of an old one.
    JudgedCards::Cards cards = Laid("cdef");
    // Keeps the four places in a row but changes the faces. The first b and the x are the new
    // cards, the a and the last b the old ones.
    for (size_t i = 0; i < cards.size(); ++i)
        cards[i].text = "bxab"[i];
    // Accepts only the first two cards, by identity and not by face, so taking the other b would
    // not do.
    const auto isRight = [&](const auto& answer) {
        return answer.size() == 2 && answer[0].SameAs(cards[0]) && answer[1].SameAs(cards[1]);
    };
    EXPECT_EQ(TextOf(judged.AnswerAmong(cards, isRight)), "bx");
}

} // namespace
} // namespace Zelto
