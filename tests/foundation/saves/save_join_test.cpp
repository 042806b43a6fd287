#include "foundation/saves/save_join.h"

#include "engine/storage/files.h"
#include "engine/storage/folders.h"
#include "tests/support/engine_test.h"

namespace Zelto {
namespace {

TEST(SaveJoin, KeepsWhatEitherSideHasChanged)
{
    const struct
    {
        const char *what, *base, *here, *cloud, *joined;
    } cases[]{
        {"only here", R"({"a":1,"b":true})", R"({"a":0,"b":true})", R"({"a":1,"b":true})", R"({"a":0,"b":true})"},
        {"only there", R"({"a":1,"b":true})", R"({"a":1,"b":true})", R"({"a":0,"b":false})", R"({"a":0,"b":false})"},
        {"different values", R"({"a":1,"b":[0,0]})", R"({"a":2,"b":[0,7]})", R"({"a":1,"b":[5,0]})",
         R"({"a":2,"b":[5,7]})"},
        {"the same value", R"({"a":5,"b":"x"})", R"({"a":7,"b":"y"})", R"({"a":6,"b":"z"})", R"({"a":7,"b":"z"})"},
        {"lists that have grown", R"({"a":[]})", R"({"a":[{"won":true,"stars":1}]})",
         R"({"a":[{"won":false,"stars":2},{"won":true}]})", R"({"a":[{"won":true,"stars":2},{"won":true}]})"},
        {"games played at both", R"([{"start":1,"end":2}])",
         R"([{"start":1,"end":2},{"start":3,"end":4},{"start":9,"end":9}])",
         R"([{"start":1,"end":2},{"start":5,"end":6}])",
         R"([{"start":1,"end":2},{"start":3,"end":4},{"start":5,"end":6},{"start":9,"end":9}])"},
        {"a game that went on", R"([{"start":1,"end":2}])", R"([{"start":1,"end":5}])",
         R"([{"start":1,"end":2},{"start":3,"end":4}])", R"([{"start":1,"end":5},{"start":3,"end":4}])"},
        {"animals rescued at both", R"([{"id":0}])", R"([{"id":0},{"id":4}])", R"([{"id":0},{"id":2},{"id":2}])",
         R"([{"id":0},{"id":2},{"id":2},{"id":4}])"},
        {"guides seen at both", R"([])", R"(["line","find"])", R"(["find","color"])", R"(["find","color","line"])"},
        {"a list that was cut", R"([1,2,3])", R"([1])", R"([1,2,3])", R"([1])"},
        {"a field that one side doesn't know", R"({"a":1})", R"({"a":1,"here":2})", R"({"there":3})",
         R"({"a":1,"here":2,"there":3})"},
        {"settings made on both", R"({"a":null})", R"({"a":{"level":1}})", R"({"a":{"level":3}})",
         R"({"a":{"level":3}})"},
        {"no common past", "null", R"({"a":3,"b":false})", R"({"a":2,"b":true})", R"({"a":3,"b":true})"},
    };
    for (const auto& row : cases) {
        const auto join = [&](const char* here, const char* cloud, bool isCloudNewer) {
            return JoinSaves(Json::Parse(row.base), Json::Parse(here), Json::Parse(cloud), isCloudNewer);
        };
        EXPECT_EQ(join(row.here, row.cloud, true).Dump(), row.joined) << row.what;
    }
}

struct SaveJoinFiles : EngineTest
{
};

TEST_F(SaveJoinFiles, AnAlbumKeepsWhatWasDrawnAtThisTablet)
{
    const std::string drawing = DataFolder() + "/tmp/drawing.png", lost = DataFolder() + "/tmp/lost.png";
    WriteFile(drawing, "");
    EXPECT_EQ(JoinSaves(drawing, drawing, "/elsewhere.png", true), drawing);
    EXPECT_EQ(JoinSaves(lost, lost, "/elsewhere.png", true), "/elsewhere.png");
}

} // namespace
} // namespace Zelto
