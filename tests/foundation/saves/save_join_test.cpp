#include "foundation/saves/save_join.h"

#include "engine/storage/json.h"

#include <gtest/gtest.h>

namespace Zelto {
namespace {

struct Rescue
{
    std::string name;
    int id = 0;
    FIELDS(name, id)
};

struct TestSave
{
    int best = 0, stars = 0, word = -1, score = 0, mode = 0, hearts = 0;
    bool done = false, isFirst = false;
    std::vector<int> levels;
    std::vector<std::string> seen;
    std::vector<Rescue> rescues;
    std::string picture;
    std::int64_t time = 0;
    FIELDS(best, stars, word, score, mode, hearts, done, isFirst, levels, seen, rescues, picture, time)
    void Join(SaveRules& rules)
    {
        rules.Place(stars, word, score);
        rules.Choice(mode);
        rules.Count(hearts);
        rules.TrueAtFirst(isFirst);
        rules.Deeds(rescues, &Rescue::name);
        rules.Own(picture);
        rules.Passing(time);
    }
};

TEST(SaveJoin, GoesByTheRecordsRules)
{
    const struct
    {
        const char *what, *agreed, *here, *cloud, *joined;
    } cases[]{
        {"progress on both sides", "", R"({"best":7,"done":false,"isFirst":false,"levels":[3,0]})",
         R"({"best":6,"done":true,"isFirst":true,"levels":[1,2,5]})",
         R"({"best":7,"done":true,"isFirst":false,"levels":[3,2,5]})"},
        {"progress that the cloud takes back", R"({"best":7,"done":true})", R"({"best":7,"done":true})",
         R"({"best":5,"done":false})", R"({"best":7,"done":true})"},
        {"a choice made here", R"({"mode":1})", R"({"mode":0})", R"({"mode":1})", R"({"mode":0})"},
        {"a choice made there", R"({"mode":1})", R"({"mode":1})", R"({"mode":0})", R"({"mode":0})"},
        {"choices made on both sides", R"({"mode":1})", R"({"mode":3})", R"({"mode":2})", R"({"mode":2})"},
        {"a choice that the cloud takes back with progress", R"({"best":7,"mode":1})", R"({"best":7,"mode":1})",
         R"({"best":5,"mode":0})", R"({"best":7,"mode":1})"},
        {"a choice that was sent and lost on the way", R"({"before":{"mode":1},"both":{"mode":3},"cloud":{"mode":3}})",
         R"({"mode":3})", R"({"mode":1})", R"({"mode":3})"},
        {"a choice that was sent and followed by another there",
         R"({"before":{"mode":1},"both":{"mode":3},"cloud":{"mode":3}})", R"({"mode":3})", R"({"mode":2})",
         R"({"mode":2})"},
        {"a level that was won elsewhere", R"({"stars":0,"word":2,"score":20})", R"({"stars":0,"word":4,"score":30})",
         R"({"stars":3,"word":-1,"score":80})", R"({"stars":3,"word":-1,"score":80})"},
        {"a won level that is played again elsewhere", R"({"stars":3,"word":4,"score":40})",
         R"({"stars":3,"word":4,"score":40})", R"({"stars":3,"word":1,"score":10})",
         R"({"stars":3,"word":1,"score":10})"},
        {"a place that the cloud takes back", R"({"stars":0,"word":4,"score":40})",
         R"({"stars":0,"word":4,"score":40})", R"({"stars":0,"word":1,"score":10})",
         R"({"stars":0,"word":4,"score":40})"},
        {"things seen", "", R"({"seen":["find","line"]})", R"({"seen":["line","color"]})",
         R"({"seen":["line","color","find"]})"},
        {"rescues of one kind", R"({"rescues":[{"name":"a","id":1}]})",
         R"({"rescues":[{"name":"a","id":1},{"name":"b","id":1}]})",
         R"({"rescues":[{"name":"a","id":1},{"name":"c","id":1}]})",
         R"({"rescues":[{"name":"a","id":1},{"name":"c","id":1},{"name":"b","id":1}]})"},
        {"deeds with equal keys, as a clock that begins anew makes them", "",
         R"({"rescues":[{"name":"a","id":1},{"name":"a","id":2}]})", R"({"rescues":[{"name":"a","id":1}]})",
         R"({"rescues":[{"name":"a","id":1},{"name":"a","id":2}]})"},
        {"rescues of an older version", R"({"rescues":[{"id":1}]})", R"({"rescues":[{"id":1},{"id":1},{"id":2}]})",
         R"({"rescues":[{"id":1},{"name":"","id":1}]})",
         R"({"rescues":[{"id":1},{"name":"","id":1},{"id":1},{"id":2}]})"},
        {"the same kind at two tablets", R"({"rescues":[{"id":1}]})", R"({"best":1,"rescues":[{"id":1},{"id":1}]})",
         R"({"best":2,"rescues":[{"id":1},{"id":1}]})", R"({"best":2,"rescues":[{"id":1},{"id":1},{"id":1}]})"},
        {"one that was sent without an answer",
         R"({"before":{"rescues":[{"id":1}]},"both":{"rescues":[{"id":1},{"id":1}]},)"
         R"("cloud":{"rescues":[{"id":1},{"id":1}]}})",
         R"({"best":2,"rescues":[{"id":1},{"id":1}]})", R"({"best":1,"rescues":[{"id":1},{"id":1}]})",
         R"({"best":2,"rescues":[{"id":1},{"id":1}]})"},
        {"rescues with nothing agreed", "", R"({"rescues":[{"id":1},{"id":1}]})",
         R"({"rescues":[{"id":1},{"id":2}]})", R"({"rescues":[{"id":1},{"id":2},{"id":1}]})"},
        {"rescues that say nothing", "", R"({"rescues":[null]})", R"({"rescues":[{"name":"a","id":1}]})",
         R"({"rescues":[{"name":"a","id":1},null]})"},
        {"a picture", R"({"picture":"/old.png"})", R"({"picture":"/here.png"})", R"({"picture":"/there.png"})",
         R"({"picture":"/here.png"})"},
        {"fields that only one side knows", "", R"({"best":1,"new":1})", R"({"best":1,"done":true,"newer":[2]})",
         R"({"best":1,"new":1,"done":true})"},
    };
    for (const auto& row : cases)
        EXPECT_EQ(JoinSaves(ShapeOf<TestSave>(), row.agreed, row.here, row.cloud, true).here, row.joined) << row.what;
}

TEST(SaveJoin, CountsWhatEitherSideHasAdded)
{
    const std::string sent = R"({"before":{"hearts":3},"both":{"hearts":8},"cloud":{"hearts":8}})",
                      taken = R"({"before":{"hearts":3},"both":{"hearts":7},"here":{"hearts":12}})",
                      seen = R"({"before":{"hearts":3},"both":{"hearts":8},"isOurs":true})";
    const struct
    {
        const char* what;
        std::string agreed;
        int here, cloud, joined;
    } cases[]{
        {"both have played", R"({"hearts":3})", 8, 7, 12},
        {"the same number", R"({"hearts":3})", 8, 8, 13},
        {"before there were any", R"({"best":1})", 9, 9, 18},
        {"nothing is known", "", 9, 8, 9},
        {"the cloud has an old copy again", R"({"hearts":8})", 8, 3, 8},
        {"sent, and killed before the answer", sent, 8, 8, 8},
        {"sent, and lost on the way", sent, 8, 3, 8},
        {"sent, and replaced by a tablet that had looked before", sent, 8, 7, 12},
        {"seen there, and replaced after all", seen, 8, 7, 12},
        {"taken over", taken, 12, 7, 12},
        {"about to be taken over, and killed", taken, 8, 7, 12},
        {"more than a number holds", R"({"hearts":0})", 2'000'000'000, 2'000'000'000, 2'000'000'000},
    };
    for (const auto& row : cases) {
        const auto text = [](int hearts) { return fmt::format(R"({{"hearts":{}}})", hearts); };
        EXPECT_EQ(JoinSaves(ShapeOf<TestSave>(), row.agreed, text(row.here), text(row.cloud), true).here,
                  text(row.joined))
            << row.what;
    }
}

TEST(SaveJoin, TheCloudKeepsWhatItHasForOthers)
{
    const auto cloudFor = [](const char* here, const char* cloud) {
        return JoinSaves(ShapeOf<TestSave>(), "", here, cloud, false).cloud;
    };
    const std::string cloud = R"({"best": 2, "picture": "/there.png", "newer": [2]})";
    EXPECT_EQ(cloudFor(R"({"best":1,"picture":"/here.png"})", cloud.c_str()), cloud);
    EXPECT_EQ(cloudFor(R"({"best":3,"picture":"/here.png","new":1})", cloud.c_str()),
              R"({"best":3,"picture":"/there.png","newer":[2],"new":1})");
}

TEST(SaveJoin, TimeAloneIsNoReasonToSend)
{
    const auto isWorthSending = [](const char* text) {
        return JoinSaves(ShapeOf<TestSave>(), "", text, R"({"best":1,"time":5})", false).isWorthSending;
    };
    EXPECT_FALSE(isWorthSending(R"({"best":1,"time":9})"));
    EXPECT_TRUE(isWorthSending(R"({"best":2,"time":5})"));
}

} // namespace
} // namespace Zelto
