/*
 * Runs small animation scripts and compares the sampled poses, written out as text, with the
 * expected ones. AnimationsOf feeds a fresh Script the shared motions and then the case's own
 * text, and binds both to kScriptCast. PoseText samples one moment and leaves out whatever equals
 * the drawing, so an empty text means that nothing has moved. Mistakes are expected as a Failure
 * whose message holds the place or the reason.
 */
#include "engine/animation/script.h"

#include <gmock/gmock.h>

#include "engine/base/failure.h"

namespace engine {
namespace {

const std::vector<ScriptPart> kScriptCast{{"", -1},     {"a", 0, 30}, {"b", 1},    {"star1", 0},
                                          {"star2", 0}, {"cat", 0},   {"cat-b", 0}};

// No part is called "lacking", so that half of "saw" moves nothing instead of failing. Of "a|it"
// the first name that exists is moved.
constexpr const char* kScriptMotions = R"(
loop saw 1: a|it x linear 0 10, lacking y 5
once grow .5: it scale linear 0 1, b show
loop nudge 1: b x 7
loop lean 1: a turn 40
)";

std::vector<Animation> AnimationsOf(const std::string& text)
{
    Script script;
    // The shared motions go in first, as the own text refers to them. They give no animations
    // themselves, so at(0) is the first heading of the own text.
    script.Read("stock", kScriptMotions);
    script.Read("own", text);
    return script.Animations(kScriptCast);
}

/// What differs from the drawing, as "part aspect value".
std::string PoseText(const Animation& animation, float time)
{
    std::vector<PartPose> poses(kScriptCast.size());
    animation.Sample(time, poses);
    std::string text;
    for (std::size_t part = 0; part < poses.size(); ++part) {
        const PartPose& pose = poses[part];
        const auto add = [&](const char* aspect, float value, float neutral) {
            if (std::abs(value - neutral) > 1e-3f)
                text += fmt::format("{}{} {} {:.4g}", text.empty() ? "" : ", ", part ? kScriptCast[part].name : "it",
                                    aspect, value);
        };
        add("x", pose.move.x, 0), add("y", pose.move.y, 0), add("turn", pose.turn, 0), add("wide", pose.scale.x, 1);
        // Visible is asked with both defaults: a part is "hidden" if it stays out of sight even
        // when drawn visible, and "shown" if it appears even when drawn hidden. A part that no
        // step shows or hides gives neither.
        add("alpha", pose.alpha, 1), add("hidden", !pose.Visible(true), 0), add("shown", pose.Visible(false), 0);
    }
    return text;
}

TEST(Script, StepsGiveTheirPoses)
{
    // The heading lasts 4 s. Plain easing is a half cosine: a quarter of the way gives (1 - cos
    // 45°) / 2 = 0.1464, so 1.464 of 10. "every 1.9" is fitted to two whole rounds of 2 s, which
    // puts second 1 halfway. "apart" sets star2 half a length ahead, at 3 s, hence 6 of 8. Steps
    // on one part add up in x but multiply in alpha. A loop in a window fades at its ends: "lean"
    // has half its turn 0.075 s inside them.
    const std::tuple<const char*, float, const char*> cases[] = {
        {"a x linear 0 10 30", 3, "a x 20"},
        {"a x 0 10", 1, "a x 1.464"},
        {"a x in 0 8 out 0", 3, "a x 2"},
        {"a y linear 1=0 2 75%=8", 2.5, "a y 5"},
        {"a move 1,2 3,4 1..2", 0, "a x 1, a y 2"},
        {"a move 1,2 3,4 1..2", 9, "a x 3, a y 4"},
        {"a x linear 0 10 -1..", 3.5, "a x 5"},
        {"a x 0 10 ..1, a x 0 5 2..3, a alpha .5, a alpha .5", 4, "a x 15, a alpha 0.25"},
        {"a turn linear 0 10 x4", 2.25, "a turn 2.5"},
        {"a turn linear 0 10 every 1.9", 1, "a turn 5"},
        {"a turn linear 0 10 reversed *2", 1, "a turn 15"},
        {"a angle 10", 0, "a turn -20"},
        {"star* x linear 0 8 apart", 1, "star1 x 2, star2 x 6"},
        {"a+b x 1, nothing|cat y 1", 0, "a x 1, b x 1, cat y 1"},
        {"a show 1..2, a show 3..", 1.5, "a shown 1"},
        {"a show 1..2, a show 3..", 2.5, "a hidden 1"},
        {"a show 1..2, a show 3..", 4, "a shown 1"},
        {"a swap b 1..2", 1, "a hidden 1, b shown 1"},
        {"a swap b 1..2", 2, "b hidden 1"},
        {"saw", 2.5, "a x 5"},
        {"saw ..2.4", 0.6, "a x 5"},
        {"saw ..2.4", 3, ""},
        {"saw on cat *-1", 0.5, "cat x -5"},
        {"nudge on cat", 0, "cat-b x 7"},
        {"lean", 0, "a turn 40"},
        {"lean 1..3", 1.075, "a turn 20"},
        {"lean 1..3", 2, "a turn 40"},
        {"lean 1..3", 2.925, "a turn 20"},
        {"grow 1..", 0.5, "it wide 0, b hidden 1"},
        {"grow 1..", 1.25, "it wide 0.5, b shown 1"},
        {"grow 1..", 3, "b shown 1"},
        {"grow ..4", 1, "it wide 0.25, b shown 1"},
    };
    for (const auto& [steps, time, pose] : cases)
        EXPECT_EQ(PoseText(AnimationsOf(fmt::format("test 4: {}", steps)).at(0), time), pose)
            << steps << " at " << time;
}

TEST(Script, HeadingsShareStepsAndBuildOnEarlierOnes)
{
    // Both headings of the first line own the steps below it, past the remark and the empty line.
    // Inside the steps "saw" still means the shared motion: "more" adds it to "two words" for 5 +
    // 5 = 10, while b y stays 1.
    const auto animations =
        AnimationsOf("saw 2, \"two words\" 4: saw # a remark\n\n  b y 1\nmore 4: \"two words\", saw");
    ASSERT_EQ(animations.size(), 3);
    EXPECT_EQ(animations[1].name, "two words");
    EXPECT_EQ(PoseText(animations[0], 0.5), "a x 5, b y 1");
    EXPECT_EQ(PoseText(animations[2], 0.5), "a x 10, b y 1");
}

TEST(Script, MistakesNameTheirLine)
{
    std::string doubling = "m0 1: a x 1";
    // Four uses on each of 14 levels would unfold to 4^14, about 268 million steps, from only 15
    // lines of text.
    for (int level = 1; level < 15; ++level)
        doubling += fmt::format("\nm{0} 1: m{1}, m{1}, m{1}, m{1}", level, level - 1);
    const auto times = [](int count, std::string_view text) {
        std::string all;
        while (count-- > 0)
            all += text;
        return all;
    };

    const std::pair<std::string, const char*> cases[] = {
        {"\nt 1: arm turn 3", "own:2: there is no part \"arm\"; there are: it a b"},
        {"t 1:\n  saw\n  sw", "own:3: no motion \"sw\""},
        {"t 1: t", "no motion \"t\""},
        {"t 1: saw grow", "a comma starts the next step"},
        {"t 1: a x 0 1 0..2", "the time 2 lies outside the 1 s"},
        {"t 1: a x .8=0 .2=1", "must rise"},
        {"t 1: a x nan", "not a number"},
        {"t 1: a turn", "at least one value"},
        {"t 0: saw", "above 0"},
        {"t 1: saw\nt 2: saw", "own:2: the animation \"t\" is there twice"},
        {"  saw", "own:1: steps need a heading"},
        {doubling, "too many"},
        {"t 1: " + times(100'000, "a+") + "a x 1", "own:1: a name or a list of parts is longer"},
        {times(8000, "t 1, ") + ": " + times(8000, "saw, "), "own:1: there are more than"},
        {times(3000, "t 1, ") + ":\n " + times(8000, "saw, "), "own:2: too many headings share too many steps"},
        {"t 1: " + times(900, "*+") + "a x " + times(20'000, "1 "), "own:1: too many steps move too many parts"},
    };
    for (const auto& [text, message] : cases)
        EXPECT_THAT([&] { AnimationsOf(text); }, testing::ThrowsMessage<Failure>(testing::HasSubstr(message)))
            << message;
}

} // namespace
} // namespace engine
