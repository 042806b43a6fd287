#include "foundation/saves/save_join.h"

#include <gtest/gtest.h>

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

} // namespace
} // namespace Zelto
