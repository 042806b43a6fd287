/*
 * Joins pairs of save texts, one from here and one from the cloud, with the help of a text of what
 * was known before, and compares the outcome with what each row expects. TestSave's Join gives
 * some fields a rule and leaves the rest to the defaults, so one record serves for all the tests.
 * Each row hands JoinSaves its complete input and does not build on the row before. The later
 * tests look at the other parts of the result: the cloud's text, the new known text and whether
 * sending is worthwhile.
 */
#include "foundation/saves/save_join.h"

#include "foundation/saves/saveable.h"

#include <gtest/gtest.h>

namespace Zelto {
namespace {

struct Rescue
{
    std::string name;
    int id = 0;
    FIELDS(name, id)
};

// Fields without a rule in Join go by their type: best takes the greater number, done stays true
// once either side has it, levels takes the greater number at each index, and seen is the union of
// both lists.
struct TestSave
{
    int best = 0, stars = 0, word = -1, score = 0, mode = 0, hearts = 0;
    bool done = false, isFirst = false;
    std::vector<int> levels;
    std::vector<std::string> seen;
    std::vector<Rescue> rescues;
    std::string picture;
    std::int64_t time = 0;
    SaveNotes notes;
    FIELDS(best, stars, word, score, mode, hearts, done, isFirst, levels, seen, rescues, picture, time)
    void Join(SaveRules& rules)
    {
        // The order counts: stars decides first, and word and score come along from the same side.
        // With 0 stars here and 3 in the cloud, word becomes the cloud's -1 although 4 is greater.
        rules.Place(stars, word, score);
        rules.Choice(mode);
        rules.Count(hearts);
        rules.TrueAtFirst(isFirst);
        rules.Deeds(rescues, &Rescue::name);
        rules.Own(picture);
        rules.Passing(time);
    }
};

/// Without the notes.
std::string FieldsOf(const std::string& text)
{
    const Json record = Json::Parse(text);
    Json fields = Json::Object();
    // Keys keep the order that the record has them in, so the expected texts also fix the order of
    // the fields.
    for (const std::string& key : record.Keys())
        if (key != kNotesKey)
            fields.Add(key, record[key]);
    return fields.Dump();
}

TEST(SaveJoin, GoesByTheRecordsRules)
{
    // A smaller value in the cloud is no reason to go back. With best 7 agreed and 5 in the cloud
    // the result stays 7, and the cloud's mode is passed over too, as it comes with that lost
    // progress.
    const struct
    {
        const char *what, *known, *here, *cloud, *joined;
    } cases[]{
        {"progress on both sides", "", R"({"best":7,"done":false,"isFirst":false,"levels":[3,0]})",
         R"({"best":6,"done":true,"isFirst":true,"levels":[1,2,5]})",
         R"({"best":7,"done":true,"isFirst":false,"levels":[3,2,5]})"},
        {"progress that the cloud takes back", R"({"both":{"best":7,"done":true}})", R"({"best":7,"done":true})",
         R"({"best":5,"done":false})", R"({"best":7,"done":true})"},
        {"a choice that the cloud takes back with progress", R"({"both":{"best":7,"mode":1}})",
         R"({"best":7,"mode":1})", R"({"best":5,"mode":0})", R"({"best":7,"mode":1})"},
        {"a level that was won elsewhere", R"({"both":{"stars":0,"word":2,"score":20}})",
         R"({"stars":0,"word":4,"score":30})", R"({"stars":3,"word":-1,"score":80})",
         R"({"stars":3,"word":-1,"score":80})"},
        {"a won level that is played again elsewhere", R"({"both":{"stars":3,"word":4,"score":40}})",
         R"({"stars":3,"word":4,"score":40})", R"({"stars":3,"word":1,"score":10})",
         R"({"stars":3,"word":1,"score":10})"},
        {"a place that the cloud takes back", R"({"both":{"stars":0,"word":4,"score":40}})",
         R"({"stars":0,"word":4,"score":40})", R"({"stars":0,"word":1,"score":10})",
         R"({"stars":0,"word":4,"score":40})"},
        {"things seen", "", R"({"seen":["find","line"]})", R"({"seen":["line","color"]})",
         R"({"seen":["line","color","find"]})"},
        {"rescues of one kind", R"({"both":{"rescues":[{"name":"a","id":1}]}})",
         R"({"rescues":[{"name":"a","id":1},{"name":"b","id":1}]})",
         R"({"rescues":[{"name":"a","id":1},{"name":"c","id":1}]})",
         R"({"rescues":[{"name":"a","id":1},{"name":"c","id":1},{"name":"b","id":1}]})"},
        {"deeds with equal keys, as a clock that begins anew makes them", "",
         R"({"rescues":[{"name":"a","id":1},{"name":"a","id":2}]})", R"({"rescues":[{"name":"a","id":1}]})",
         R"({"rescues":[{"name":"a","id":1},{"name":"a","id":2}]})"},
        {"rescues without a name, of an older version", "", R"({"rescues":[{"id":1},{"id":1}]})",
         R"({"rescues":[{"id":1},{"id":2}]})", R"({"rescues":[{"id":1},{"id":2},{"id":1}]})"},
        {"rescues that say nothing", "", R"({"rescues":[null]})", R"({"rescues":[{"name":"a","id":1}]})",
         R"({"rescues":[{"name":"a","id":1},null]})"},
        {"a picture", R"({"both":{"picture":"/old.png"}})", R"({"picture":"/here.png"})", R"({"picture":"/there.png"})",
         R"({"picture":"/here.png"})"},
        {"fields that only one side knows", "", R"({"best":1,"new":1})", R"({"best":1,"done":true,"newer":[2]})",
         R"({"best":1,"new":1,"done":true})"},
    };
    // An undeclared field stays on its own side: new is still in the text for here, while the
    // cloud's newer is absent from it.
    for (const auto& row : cases)
        EXPECT_EQ(FieldsOf(JoinSaves(KindOf<TestSave>(), row.known, row.here, row.cloud, 1000, "a").here), row.joined)
            << row.what;
}

// A note says how many hearts each tablet has added, and the remainder is the common start. 8 with
// 5 by a and 7 with 4 by b both start from 3, so the result is 3 + 5 + 4 = 12.
TEST(SaveJoin, CountsWhatEitherSideHasAdded)
{
    const auto text = [](int hearts, const std::string& added = "") {
        return fmt::format(R"({{"hearts":{},"notes":{{"/hearts":{{{}}}}}}})", hearts, added);
    };
    const auto older = [](int hearts) { return fmt::format(R"({{"hearts":{}}})", hearts); };
    // A count without notes is measured from both if it has reached that, else from before. 10 is
    // 2 more than 8, which with 1 more here gives 11; 7 is below 8, so it adds 4 to the 3 and
    // gives 12; 2 is below even 3 and adds nothing.
    const std::string known = R"({"both":)" + text(8, R"("a":5)") + R"(,"before":)" + older(3) + "}";
    const struct
    {
        const char* what;
        std::string known, here, cloud;
        int joined;
    } cases[]{
        {"both have played", "", text(8, R"("a":5)"), text(7, R"("b":4)"), 12},
        {"the same number", "", text(8, R"("a":5)"), text(8, R"("b":5)"), 13},
        {"the cloud knows a part", "", text(8, R"("a":5)"), text(9, R"("a":2,"b":4)"), 12},
        {"older copies", "", older(9), older(8), 9},
        {"counted at both tablets before an update", R"({"both":{"hearts":12}})", older(15), older(14), 17},
        {"begun here before an update, and never sent", R"({"hearts":0})", older(3), text(2, R"("b":2)"), 5},
        {"the same where the other one was updated first", R"({"both":{"hearts":17}})", older(19), text(18, R"("b":4)"),
         20},
        {"played offline after the update", "", text(18, R"("a":1)"), text(17, R"("b":3)"), 18},
        {"an older version goes on from here", known, text(9, R"("a":6)"), older(10), 11},
        {"an older version hadn't looked", known, text(8, R"("a":5)"), older(7), 12},
        {"an older version's were overwritten by a tablet that hadn't looked", known, text(16, R"("a":6)"),
         text(15, R"("a":5,"b":2)"), 18},
        {"an older version hadn't looked, and only saw a guide",
         R"({"both":)" + text(8, R"("a":5)") + R"(,"before":)" + text(7, R"("a":4)") + "}", text(8, R"("a":5)"),
         older(6), 8},
        {"the cloud has an old copy again", known, text(8, R"("a":5)"), older(2), 8},
        {"more than a number holds", "", text(2'000'000'000, R"("a":2000000000)"),
         text(2'000'000'000, R"("b":2000000000)"), 2'000'000'000},
    };
    // In the last row the sum would be 4,000,000,000, more than an int holds, so the count stops
    // at 2,000,000,000.
    for (const auto& row : cases)
        EXPECT_EQ(FieldsOf(JoinSaves(KindOf<TestSave>(), row.known, row.here, row.cloud, 1000, "a").here),
                  older(row.joined))
            << row.what;
}

TEST(SaveJoin, TheLastChoiceHolds)
{
    const auto text = [](int mode, int changed, int played = 0) {
        return fmt::format(R"({{"mode":{},"best":{},"notes":{{"/mode":{{"":{}}}}}}})", mode, played, changed);
    };
    const auto older = [](int mode, int played) { return fmt::format(R"({{"mode":{},"best":{}}})", mode, played); };
    // An older version notes no time for its choice, so best shows how far it had got. Best 3 is
    // past the agreed 2, so a mode other than the agreed 3 is a new choice; with best 1 or 0 its
    // mode is passed over.
    const std::string known = R"({"both":)" + text(3, 500, 2) + R"(,"before":)" + text(1, 100, 1) + "}";
    // Here mode 0 in the cloud is still the one from before, so it is no choice although best has
    // grown; mode 2 is neither 3 nor 0 and wins.
    const std::string unheard = R"({"both":)" + text(3, 500) + R"(,"before":)" + older(0, 0) + "}";
    const struct
    {
        const char* what;
        std::string known, here, cloud;
        int mode;
    } cases[]{
        {"made here", "", text(3, 500), text(2, 400), 3},
        {"made there", "", text(3, 500), text(2, 600), 2},
        {"made here, and played there since", "", text(3, 500, 1), text(2, 400, 9), 3},
        {"nobody knows when", "", older(3, 1), older(2, 1), 2},
        {"an older version has chosen since", known, text(3, 500, 2), older(1, 3), 1},
        {"an older version has only played", known, text(2, 600, 2), older(3, 3), 2},
        {"an older version hasn't heard of it", known, text(3, 500, 2), older(1, 1), 3},
        {"an older version hasn't looked for long", known, text(3, 500, 2), older(4, 0), 3},
        {"it was never heard of, and somebody played where nobody has chosen", unheard, text(3, 500), older(0, 3), 3},
        {"the same, and an older version has chosen, too", unheard, text(3, 500), older(2, 3), 2},
    };
    for (const auto& row : cases) {
        const JoinedSave joined = JoinSaves(KindOf<TestSave>(), row.known, row.here, row.cloud, 1000, "a");
        for (const std::string& side : {joined.here, joined.cloud})
            EXPECT_EQ(Json::Parse(side)["mode"], row.mode) << row.what;
    }
}

TEST(SaveJoin, WhatIsKnownCountsAsMissingUnlessItCanBeRead)
{
    // The three texts are put together, so a difference in any of them fails the comparison.
    const auto join = [](const std::string& known) {
        const JoinedSave joined = JoinSaves(KindOf<TestSave>(), known, R"({"best":7,"levels":[3],"mode":1})",
                                            R"({"best":6,"levels":[1,2],"rescues":[{"name":"a"}]})", 1000, "a");
        return joined.here + joined.cloud + joined.known;
    };
    // One value of the wrong type spoils the whole known text, even if it sits in before while
    // both is sound, as in the last entry.
    for (const char* spoilt :
         {"[]", "7", "\x01", R"({"best":[]})", R"({"both":[]})", R"({"both":{"best":7,"notes":[]}})",
          R"({"both":{"best":7,"levels":{"0":1}}})", R"({"both":{"best":7,"rescues":[[]]}})",
          R"({"both":{"word":[4]}})", R"({"both":{"best":7},"before":{"mode":"hard"}})"})
        EXPECT_EQ(join(spoilt), join("")) << spoilt;
}

TEST(SaveJoin, TheCloudKeepsWhatItHasForOthers)
{
    const auto cloudFor = [](const char* here, const char* cloud) {
        return JoinSaves(KindOf<TestSave>(), "", here, cloud, 0, "a").cloud;
    };
    // The spaces matter: if here has nothing to add, the cloud's text must come back byte for byte
    // and not written anew.
    const std::string cloud = R"({"best": 2, "picture": "/there.png", "newer": [2]})";
    EXPECT_EQ(cloudFor(R"({"best":1,"picture":"/here.png"})", cloud.c_str()), cloud);
    EXPECT_EQ(cloudFor(R"({"best":3,"picture":"/here.png","new":1})", cloud.c_str()),
              R"({"best":3,"picture":"/there.png","newer":[2],"new":1})");
}

TEST(SaveJoin, TimeAloneIsNoReasonToSend)
{
    const auto isWorthSending = [](const char* text) {
        return JoinSaves(KindOf<TestSave>(), "", text, R"({"best":1,"time":5})", 0, "a").isWorthSending;
    };
    // The times 9 and 5 differ, but Passing keeps that from counting.
    EXPECT_FALSE(isWorthSending(R"({"best":1,"time":9})"));
    EXPECT_TRUE(isWorthSending(R"({"best":2,"time":5})"));
}

} // namespace
} // namespace Zelto
