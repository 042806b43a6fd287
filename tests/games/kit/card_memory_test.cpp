/*
 * Checks which cards count as newly laid after the board was pushed or lifted between two
 * questions. The tests show a layout, take the answer, change the layout and count what New
 * returns.
 */
#include "games/kit/cards/card_memory.h"

#include "tests/support/engine_test.h"

namespace Zelto {
namespace {

// Stands in for the card service in the test of the empty board, which depends on the service type
// given to Notice.
struct Board
{
    static bool IsEnabled() { return false; }
    static void LookTwice() {}
    static void LookLater() {}
};

/// In cards.
CardMemory::Card At(float x, float y, const char* text)
{
    return {{x, y, x + 1, y, x + 1, y + 1, x, y + 1}, text};
}

struct CardMemoryTest : engine::EngineTest
{
    template <class Service = CardService>
    void Look(const CardMemory::Cards& cards)
    {
        for (int look = 0; look < 2; ++look)
            memory.Notice<Service>(cards);
    }

    CardMemory memory;
};

TEST_F(CardMemoryTest, OnlyWhatIsLaidAnewAnswersTheNextQuestion)
{
    // A shift of (.3, .4) is half a card and still the old place; (.3, .6) is about .67 and a new
    // one once the tablet was lifted. Moving all by (.8, -.6), a whole card, is harmless because
    // they move alike.
    const CardMemory::Cards one{At(2, 2, "4")}, row{At(2, 2, "4"), At(3.1f, 2.1f, "1"), At(5, 4, "4")};
    const struct
    {
        const char* what;
        CardMemory::Cards before, now;
        size_t newWherePushed, newWhereLifted;
    } kCases[] = {
        {"in place", row, row, 0, 0},
        {"all shifted alike", row, {At(2.8f, 1.4f, "4"), At(3.9f, 1.5f, "1"), At(5.8f, 3.4f, "4")}, 0, 0},
        {"one shifted a little", one, {At(2.3f, 2.4f, "4")}, 0, 0},
        {"one laid beside its place", one, {At(2.3f, 2.6f, "4")}, 0, 1},
        {"all laid beside their places", row, {At(2.2f, 2, "4"), At(3.1f, 1.8f, "1"), At(5, 4.3f, "4")}, 0, 3},
    };
    for (const auto& [what, before, now, newWherePushed, newWhereLifted] : kCases)
        for (const bool isLifted : {false, true}) {
            memory = {};
            Look(before);
            memory.TakeAnswer();
            if (isLifted)
                Look({});
            memory.BeginQuestion(); // Also while the tablet is in the air.
            Look(now);
            EXPECT_EQ(memory.New().size(), isLifted ? newWhereLifted : newWherePushed) << what << ", " << isLifted;
        }
}

TEST_F(CardMemoryTest, AnEmptyBoardHasBeenCleared)
{
    Look<Board>({At(2, 2, "4")});
    memory.TakeAnswer();
    Look<Board>({});
    Look<Board>({At(2.2f, 2, "4")});
    // With this service the empty look wipes the old place, so a card only .2 away is new.
    EXPECT_EQ(memory.New().size(), 1);
}

} // namespace
} // namespace Zelto
