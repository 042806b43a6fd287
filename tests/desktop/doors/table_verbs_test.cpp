/*
 * Runs lines of a playthrough and checks, as text, what the vision library then sees on the table.
 * Say finds the verb for each line and runs it, which changes the table or the faults of the
 * vision; Ask then returns one service's view of that state. The doors have to be open before the
 * first line. The state lasts from one Say to the next, so within a test the later expectations
 * build on the earlier lines.
 */
#include <fstream>

#include "desktop/app/door.h"
#include "desktop/doors/eyes/eyes_door.h"
#include "desktop/play/verb.h"
#include "desktop/vision/zelto_host.h"
#include "tests/desktop/vision/vision_test.h"
#include "tests/support/temporary_folders.h"
#include "tests/support/zip_maker.h"

namespace desk {
namespace {

using namespace Zelto::Native;

/// Says lines of a playthrough and asks the library what it sees.
class TableVerbs : public VisionTest
{
protected:
    TableVerbs()
    {
        // The pack is written before the doors open, as they are given its folder. Its book has
        // the pages 3 and 4, and page 3 has one square area with sides of 0.2.
        const std::filesystem::path root = mFolders.Root();
        create_directories(root / "packs");
        std::ofstream(root / "packs/tale.zip") << MakeZip({
            {"bookInfo.json", R"({"pagesList": ["3", "4"]})"},
            {"3/label.json",
             R"({"validArea": [{"geometry": [{"x": 0, "y": 0}, {"x": 0.2, "y": 0}, {"x": 0.2, "y": 0.2}, {"x": 0, "y": 0.2}]}]})"},
        });
        for (const Door* door : Door::All())
            if (door->name == "app's host" || door->name == "eyes") {
                door->steps.open({root, root / "packs"});
                // Each door goes to the front, so the destructor closes them in the reverse order
                // of opening.
                mDoors.insert(mDoors.begin(), door);
            }
    }

    ~TableVerbs() override
    {
        for (const Door* door : mDoors)
            door->steps.close();
    }

    static void Say(std::initializer_list<std::string> lines)
    {
        for (const std::string& line : lines) {
            const auto& verbs = Verb::All();
            // The search starts at the back, so where several names fit a line, the one listed
            // last wins. The added space lets a name match whole words only, including at the end
            // of the line.
            const auto verb = std::find_if(verbs.rbegin(), verbs.rend(), [&](const Verb* v) {
                return (line + " ").starts_with(std::string(v->name) + " ");
            });
            ASSERT_NE(verb, verbs.rend()) << line;
            // Cuts off the name and the space after it. For a line that is nothing but the name,
            // that would point past the end and substr would throw, hence the min.
            Words words(line.substr(std::min(line.size(), (*verb)->name.size() + 1)), "desktop/table/art");
            (*verb)->run(words);
            // Words that a verb leaves unread fail the test, so a misspelt ending cannot pass
            // unnoticed.
            EXPECT_TRUE(words.Done()) << line;
        }
    }

    TemporaryFolders mFolders;
    std::vector<const Door*> mDoors;
};

TEST_F(TableVerbs, MoveBooksAndCrayons)
{
    // Each outline is four points, written as x and y in turn, which is why the length is 8.
    const double field[] = {0, 0, 0.2, 0, 0.2, 0.2, 0, 0.2}, middle[] = {0.3, 0.3, 0.7, 0.3, 0.7, 0.7, 0.3, 0.7};
    const int32_t length = 8, one = 1;
    zeltoopt_set_book_info_1("tale", "3", SERVICE_PAINT | SERVICE_COLOR | SERVICE_LINE);
    zeltoopt_color_service_set_offline_data(field, &length, &one, 1);
    zeltoopt_paint_service_set_offline_data(middle, &length, 1);
    zeltoopt_line_service_set_offline_data(middle, 3);

    Say({"book open tale 3", "book turn", "point 0.25 0.75"});
    EXPECT_EQ(Ask(SERVICE_BOOK), "book tale 4 0.25 0.75");
    Say({"book open", "draw red width 0.01 0.3 0.3 0.7 0.3", "draw fill blue field 0"});
    EXPECT_EQ(Ask(SERVICE_LINE), "lines 1.0 0.1");
    EXPECT_EQ(Ask(SERVICE_COLOR), "colours 1.0");
    Say({"draw erase", "draw picture food-fish.svg area 0", "vision fail paint server 9"});
    // The failure told above is used up by one answer; the next one sees the picture again.
    EXPECT_EQ(Ask(SERVICE_PAINT), "failure 2 9");
    EXPECT_EQ(Ask(SERVICE_PAINT), "paint tale 3");
    Say({"draw undo"});
    EXPECT_EQ(Ask(SERVICE_PAINT), "failure 6 4100");
    EXPECT_THROW(Say({"draw mauve 0 0"}), std::runtime_error);
}

TEST_F(TableVerbs, MoveCardsAndBoards)
{
    Say({"lay letters c a t", "card move c 0.9 0.2", "card take a"});
    EXPECT_EQ(Ask(SERVICE_CARD), "cards t@0.62 c@0.90");
    // Cards lie 0.12 apart around the given middle: two around 0.2 come to 0.14 and 0.26.
    Say({"card take all", "lay letters o x at 0.2 0.8"});
    EXPECT_EQ(Ask(SERVICE_CARD), "cards o@0.14 x@0.26");
    Say({"table push 0.05 0.1"});
    EXPECT_EQ(Ask(SERVICE_CARD), "cards o@0.19 x@0.31");
    // A push of 0.9 would carry x to 1.21. The row stops when its last card reaches 1.00, so both
    // cards move by 0.69 and keep their distance.
    Say({"table push 0.9 0"});
    EXPECT_EQ(Ask(SERVICE_CARD), "cards o@0.88 x@1.00");
    // Ten cards at 0.12 would need 1.08, more than the table's width, so a long row is laid
    // closer.
    Say({"card take all", "lay letters w a t e r m e l o n"});
    EXPECT_THAT(Ask(SERVICE_CARD), testing::MatchesRegex("cards w@.* a@.* t@.* e@.* r@.* m@.* e@.* l@.* o@.* n@0.93"));
    // The first row is too long even so, and the second would begin at 0.05 - 0.12 = -0.07.
    // Refused lines must lay no card at all, so the ten from before are still there.
    for (const char* line : {"lay letters a b c d e f g h i j k l m n o", "lay letters c a t at 0.05 0.5"})
        EXPECT_THROW(Say({line}), std::runtime_error) << line;
    EXPECT_EQ(TheTable().Look().cards.size(), 10u);
    // The underscore leaves a gap of 0.04 on top of the usual step: b and c are 0.16 apart.
    Say({"card take all", "lay letters a b _ c"});
    EXPECT_EQ(Ask(SERVICE_CARD), "cards a@0.36 b@0.48 c@0.64");
    // Only the seeing fails here. The cards stay where they are and show up again unmoved.
    Say({"vision errs 1"});
    EXPECT_EQ(Ask(SERVICE_CARD), "cards");
    Say({"vision errs 0"});
    EXPECT_EQ(Ask(SERVICE_CARD), "cards a@0.36 b@0.48 c@0.64");

    zeltoopt_animal_math_service_set_backboard("2");
    Say({"board plus", "lay math 2 field 1", "lay math dot dot", "lay math 4 field 2"});
    EXPECT_EQ(Ask(SERVICE_ANIMAL_MATH), "math 22 22 16 14");
    EXPECT_THROW(Say({"lay math 1 2 3 field 1"}), std::runtime_error);
    Say({"board puzzle", "lay pieces cub1 cub2 cub3 cub4"});
    EXPECT_EQ(Ask(SERVICE_ANIMAL), "puzzle 1 1");
    Say({"mirror missing"});
    EXPECT_EQ(Ask(SERVICE_ANIMAL), "failure 6 4097");
}

} // namespace
} // namespace desk
