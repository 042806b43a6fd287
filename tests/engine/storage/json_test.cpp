/*
 * Turns structures into JSON text and back and checks the exact text, the lenient reading and the
 * refusals. Race and Lap list their members with FIELDS, and between them they cover text, enums,
 * lists, optional and shared values, maps, arrays and free JSON. Broken or unfit input must end in
 * a Failure.
 */
#include "engine/storage/json.h"

#include <array>
#include <map>
#include <memory>

#include <gtest/gtest.h>

namespace engine {
namespace {

enum class Medal
{
    None,
    // The gap in the values shows that an enum is written as its value, 3, and not as its
    // position.
    Gold = 3
};

struct Lap
{
    // A default other than zero makes it visible when a missing or null field keeps it.
    int number = 7;
    float seconds = 0;
    FIELDS(number, seconds)
};

struct Race
{
    std::string name;
    std::optional<std::string> note;
    Medal medal = Medal::None;
    std::vector<Lap> laps;
    std::optional<Lap> best;
    std::shared_ptr<Lap> last;
    std::map<std::string, std::vector<bool>> flags;
    std::array<Vec2, 1> start;
    std::int64_t ticks = 0;
    Json extra;
    FIELDS(name, note, medal, laps, best, last, flags, start, ticks, extra)
};

TEST(Json, WritesFieldsInTheirOrderAndReadsThemBack)
{
    // The ticks are beyond 2^53 and odd, so a detour over a double would change the last digit.
    // The control character has to be escaped.
    const Race race{.name = "小\"猫\"\n\x01",
                    .medal = Medal::Gold,
                    .laps = {{1, 0.1f}, {2, 3}},
                    .last = std::make_shared<Lap>(),
                    .flags = {{"a", {true, false}}},
                    .start = {Vec2{-1.5f, 2}},
                    .ticks = 638000000000000001,
                    .extra = Json::Object({{"k", Json::Array({1, "two"})}})};
    // An empty optional text is written as "", any other empty optional as null. Floats keep a
    // decimal point, and 0.1f is written as 0.1 without the digits that a double would show.
    const std::string text =
        R"({"name":"小\"猫\"\n\u0001","note":"","medal":3,"laps":[{"number":1,"seconds":0.1},{"number":2,"seconds":3.0}],)"
        R"("best":null,"last":{"number":7,"seconds":0.0},"flags":{"a":[true,false]},"start":[{"x":-1.5,"y":2.0}],)"
        R"("ticks":638000000000000001,"extra":{"k":[1,"two"]}})";
    EXPECT_EQ(ToJson(race), text);
    EXPECT_EQ(ToJson(FromJson<Race>(text)), text);
}

TEST(Json, ReadsLeniently)
{
    // An unknown field is skipped, a number becomes text, a text with a number in it becomes that
    // number, and null leaves the default.
    const auto race = FromJson<Race>(R"({"new":[{}],"name":12,"laps":[{"seconds":"2.5"},{"number":null}]})");
    EXPECT_EQ(race.name, "12");
    EXPECT_EQ(ToJson(race.laps), R"([{"number":7,"seconds":2.5},{"number":7,"seconds":0.0}])");
    EXPECT_FALSE(race.note || race.best || race.last);
}

TEST(Json, RefusesWhatIsBrokenMisshapenOrAbsurd)
{
    // This is well-formed JSON with 2,000,001 values and is refused for its mass alone.
    std::string manyValues = R"({"extra":[0)";
    for (int i = 0; i < 2'000'000; ++i)
        manyValues += ",0";
    // Among these are numbers that do not fit their fields: 3000000000 is above the largest int,
    // 2147483647. The text with the byte FF is made of two literals, since a raw one knows no
    // escapes.
    const std::string texts[]{"",
                              R"({"name":"cut)",
                              "{} trailing",
                              "[]",
                              "5",
                              R"({"name":{}})",
                              R"({"name":")"
                              "\xFF\"}",
                              R"({"laps":{}})",
                              R"({"laps":[3]})",
                              R"({"best":{"number":"seven"}})",
                              R"({"best":{"number":3000000000}})",
                              R"({"best":{"seconds":1e300}})",
                              R"({"ticks":1e30})",
                              R"({"extra":)" + std::string(100'000, '[') + std::string(100'000, ']') + "}",
                              manyValues + "]}"};
    for (const std::string& text : texts)
        EXPECT_THROW(FromJson<Race>(text), Failure) << text.substr(0, 60);
}

TEST(Json, WhatItWritesCanAlwaysBeRead)
{
    // The byte FF and the two bytes of a cut character become one replacement character each,
    // three in all. JSON has no NaN, so it is written as null.
    const Json json = Json::Parse(Json::Array({"a\xFF\xE5\xB0", NAN}).Dump());
    EXPECT_EQ(json, Json::Array({"a\uFFFD\uFFFD\uFFFD", {}}));
}

} // namespace
} // namespace engine
