// From the steps of a script's definitions to animations.

#include <algorithm>
#include <optional>

#include "engine/animation/script.h"
#include "engine/base/failure.h"

namespace engine {
namespace {

using StepKind = AnimationStep::Kind;
using Definition = Script::Definition;

// Scripts also come in downloaded bundles, and motions inside motions multiply.
constexpr int kMostStepsInScript = 100'000;
// An animation's own steps have depth 0, so 16 motions can lie one inside the other; the steps of
// a 17th are rejected.
constexpr int kDeepestMotion = 16;

// Forgives a time slightly past the end: 2.402 in 2.4 s is about 1.0008 and becomes 1. It is also
// the shortest round, in seconds, that `every` accepts.
constexpr float kTimeTolerance = 1e-3f;

struct StepVerb
{
    std::string_view name;
    StepKind kind;
};
// Verbs of the same kind are told apart by name later: ReadKeyValue separates x from y, and
// AddPartSteps gives angle and swap their meaning.
constexpr StepVerb kStepVerbs[] = {{"move", StepKind::Move},   {"x", StepKind::Move},     {"y", StepKind::Move},
                                   {"turn", StepKind::Turn},   {"angle", StepKind::Turn}, {"scale", StepKind::Scale},
                                   {"alpha", StepKind::Alpha}, {"show", StepKind::Show},  {"hide", StepKind::Hide},
                                   {"swap", StepKind::Hide}};

struct StepEase
{
    std::string_view name;
    Ease ease;
};
// The first row is the ease of keys that have no ease word before them.
constexpr StepEase kStepEases[] = {{"smooth", Ease::InOutSine}, {"linear", Ease::Linear},
                                   {"in", Ease::InQuad},        {"out", Ease::OutQuad},
                                   {"back", Ease::OutBack},     {"elastic", Ease::OutElastic}};

// Gives null for a name that is not in the table, which callers use to ask whether a word is a
// verb or an ease at all.
template <class Row, std::size_t Count>
const Row* RowNamed(const Row (&rows)[Count], std::string_view name)
{
    const Row* row = std::ranges::find(rows, name, &Row::name);
    return row == std::end(rows) ? nullptr : row;
}

/// "1.5" seconds, "-0.5" seconds before the end, or "40%", as a fraction of `length`.
float ReadStepTime(const Phrase& phrase, std::string_view text, float length)
{
    const float time =
        text.ends_with('%') ? phrase.ToNumber(text.substr(0, text.size() - 1)) / 100 : phrase.ToNumber(text) / length;
    // Written as a negation so that it also rejects what is not a number, such as the 0 / 0 that a
    // round without length gives.
    if (!(std::abs(time) <= 1 + kTimeTolerance))
        phrase.Reject(fmt::format("the time {} lies outside the {:g} s that there are", text, length));
    return Clamp01(time < 0 ? 1 + time : time);
}

/// The words of a step that say when, how often and how strongly.
struct StepOptions
{
    float start = 0;
    // These stay empty where the step does not say, because the defaults depend on the kind of
    // step and on one another.
    std::optional<float> end, rounds, every;
    float strength = 1, phase = 0;
    bool reversed = false, apart = false;
    std::string on;
    // Words that are no option: the keys of a step that has them, and a fault elsewhere.
    std::vector<std::string> others;

    StepOptions(const Phrase& phrase, std::size_t first, float length)
    {
        for (std::size_t place = first; place < phrase.words.size(); ++place) {
            const std::string_view word = phrase.words[place];
            // Either side may be missing: "1.." leaves the end open and "..2" keeps the start at
            // 0.
            if (const std::size_t dots = word.find(".."); dots != word.npos) {
                if (dots > 0)
                    start = ReadStepTime(phrase, word.substr(0, dots), length);
                if (dots + 2 < word.size())
                    end = ReadStepTime(phrase, word.substr(dots + 2), length);
            } else if (word.size() > 1 && word[0] == 'x' && std::isdigit(static_cast<unsigned char>(word[1])))
                rounds = phrase.ToNumber(word.substr(1));
            else if (word.starts_with('*'))
                strength = phrase.ToNumber(word.substr(1));
            else if (word == "every")
                every = phrase.Number(++place);
            else if (word == "phase")
                phase = ReadStepTime(phrase, phrase.Word(++place), 1);
            else if (word == "on")
                on = phrase.Word(++place);
            else if (word == "reversed")
                reversed = true;
            else if (word == "apart")
                apart = true;
            else
                others.emplace_back(word);
        }
        if (end.value_or(1) < start)
            phrase.Reject("the step ends before it starts");
        if (rounds.value_or(1) < 1 || every.value_or(1) < kTimeTolerance)
            phrase.Reject("a step needs at least one round, and a round needs some time");
    }

    /// The timing of the step for the `place`-th of `count` parts, inside something of `length` seconds.
    AnimationStep Timing(StepKind kind, float length, std::size_t place, std::size_t count) const
    {
        AnimationStep step{kind, start, end.value_or(1)};
        // A given number of rounds goes before `every`. The count is made whole and the rounds
        // stretch to fit, so the last one is complete: 2.4 s with every 0.5 is 4.8, which makes 5
        // rounds of 0.48 s.
        step.rounds = std::round(rounds.value_or(every ? std::max(1.f, (step.end - start) * length / *every) : 1));
        // With `apart`, 4 parts begin 0, 0.25, 0.5 and 0.75 into their round.
        step.phase = phase + (apart ? float(place) / count : 0);
        step.reversed = reversed;
        return step;
    }
};

Vec2 ReadKeyValue(const Phrase& phrase, std::string_view text)
{
    const std::string& verb = phrase.words[1];
    const std::size_t comma = text.find(',');
    if (comma != text.npos) {
        if (verb != "move" && verb != "scale")
            phrase.Reject(fmt::format("{} takes single numbers, not \"{}\"", verb, text));
        return {phrase.ToNumber(text.substr(0, comma)), phrase.ToNumber(text.substr(comma + 1))};
    }
    const float number = phrase.ToNumber(text);
    if (verb == "move" && number != 0)
        phrase.Reject(fmt::format("move takes pairs such as {},0", text));
    // Turn, angle and alpha keep their number in x, the only half that SampleStep reads for them.
    return verb == "scale" ? Vec2{number, number} : verb == "y" ? Vec2{0, number} : Vec2{number, 0};
}

// Works in two passes: the first reads the values and such times as are given, the second spreads
// the other keys between them. An ease word holds for the keys after it until the next one.
std::vector<AnimationStep::Key> ReadKeys(const Phrase& phrase, const std::vector<std::string>& words, float roundLength)
{
    constexpr float kUntimed = -1;
    std::vector<AnimationStep::Key> keys;
    Ease ease = kStepEases[0].ease;
    for (const std::string_view word : words) {
        if (const StepEase* named = RowNamed(kStepEases, word))
            ease = named->ease;
        else if (const std::size_t sign = word.find('='); sign == word.npos)
            keys.push_back({kUntimed, ReadKeyValue(phrase, word), ease});
        else
            keys.push_back({ReadStepTime(phrase, word.substr(0, sign), roundLength),
                            ReadKeyValue(phrase, word.substr(sign + 1)), ease});
    }
    if (keys.empty())
        phrase.Reject(fmt::format("{} needs at least one value", phrase.words[1]));

    // A single key without a time gets 0 here, and its value holds throughout.
    if (keys.front().time == kUntimed)
        keys.front().time = 0;
    if (keys.back().time == kUntimed)
        keys.back().time = 1;
    // Both ends have a time by now, so every gap gets closed. Three bare values come at 0, 0.5 and
    // 1; in "0 10 20%=5 0" the 10 comes at 0.1. Equal times pass, and make a jump.
    for (std::size_t timed = 0, next = 1; next < keys.size(); ++next) {
        if (keys[next].time == kUntimed)
            continue;
        if (keys[next].time < keys[timed].time)
            phrase.Reject("the times of the keys must rise");
        for (std::size_t between = timed + 1; between < next; ++between)
            keys[between].time = Lerp(keys[timed].time, keys[next].time, float(between - timed) / (next - timed));
        timed = next;
    }
    return keys;
}

// Steps hands each phrase to AddPartSteps or AddMotion, and AddMotion calls Steps again for the
// phrases of the motion. The work counter is never set back, so the limit holds for all that one
// maker makes together.
class AnimationMaker
{
public:
    /// The definition whose steps are being read, and what the steps around it have asked for.
    struct Context
    {
        // Must be the very element of the script's list, since Motion searches up to its address.
        const Definition& definition;
        int scope = 0;
        float strength = 1;
        int depth = 0;
    };

    AnimationMaker(const Script& script, std::span<const ScriptPart> parts) : mScript(script), mParts(parts) {}

    std::vector<AnimationStep> Steps(const Context& context)
    {
        std::vector<AnimationStep> steps;
        for (const Phrase& phrase : context.definition.steps) {
            if ((mWork += 1 + phrase.words.size() / 16) > kMostStepsInScript || context.depth > kDeepestMotion)
                phrase.Reject("too many motions lie inside one another");
            // The second word decides: without a verb there, the phrase names a motion.
            if (const StepVerb* verb = phrase.words.size() > 1 ? RowNamed(kStepVerbs, phrase.words[1]) : nullptr)
                AddPartSteps(phrase, *verb, context, steps);
            else
                AddMotion(phrase, context, steps);
        }
        return steps;
    }

private:
    /// A motion serves many figures and passes over what one of them lacks; an animation must be exact.
    std::vector<int> Parts(const Phrase& phrase, const std::string& pattern, const Context& context)
    {
        std::vector<int> found = FindParts(mParts, pattern, context.scope);
        // Every part found is charged like a phrase of its own, before any steps are made for it.
        if ((mWork += found.size() * (1 + phrase.words.size() / 16)) > kMostStepsInScript)
            phrase.Reject("too many steps move too many parts");
        if (found.empty() && context.depth == 0) {
            std::string names = "it";
            for (const ScriptPart& part : mParts.subspan(1))
                names += " " + part.name;
            phrase.Reject(fmt::format("there is no part \"{}\"; there are: {}", pattern, names));
        }
        return found;
    }

    /// Only what stands further up counts, and a motion comes before an animation, so "walk 1.2: walk" works.
    const Definition& Motion(const Phrase& phrase, const Context& context) const
    {
        const Definition* found = nullptr;
        // The last motion of that name wins, or the first animation if there is no motion.
        // Stopping short of the definition itself also keeps motions from containing themselves,
        // so the recursion ends.
        for (const Definition* earlier = mScript.definitions.data(); earlier != &context.definition; ++earlier)
            if (earlier->name == phrase.words[0] && (!found || earlier->kind != Definition::Kind::Animation))
                found = earlier;
        if (!found)
            phrase.Reject(fmt::format("no motion \"{}\" stands above this line; after a part write move, x, y, turn, "
                                      "angle, scale, alpha, show, hide or swap",
                                      phrase.words[0]));
        return *found;
    }

    void AddMotion(const Phrase& phrase, const Context& context, std::vector<AnimationStep>& steps)
    {
        const Definition& motion = Motion(phrase, context);
        const float length = context.definition.length;
        StepOptions options(phrase, 1, length);
        if (!options.others.empty())
            phrase.Reject(
                fmt::format("\"{}\" means nothing after a motion; a comma starts the next step", options.others[0]));

        const bool once = motion.kind == Definition::Kind::Once;
        // A loop fills its time with rounds of about its own length unless the step says
        // otherwise. An animation used as a motion is treated as a loop.
        if (!options.every && !once)
            options.every = motion.length;
        // Only a once gets here without `every`, and it keeps the length it was written with: one
        // of 0.5 s that starts at 1 s of 2 runs from 0.5 to 0.75, or with x2 to 1.
        if (!options.every && !options.end)
            options.end = std::min(1.f, options.start + options.rounds.value_or(1) * motion.length / length);

        const auto scopes = options.on.empty() ? std::vector{context.scope} : Parts(phrase, options.on, context);
        for (std::size_t place = 0; place < scopes.size(); ++place) {
            steps.push_back(options.Timing(once ? StepKind::Once : StepKind::Loop, length, place, scopes.size()));
            // Strengths multiply on the way in, so *0.5 inside *0.5 leaves a quarter.
            steps.back().steps = Steps({motion, scopes[place], context.strength * options.strength, context.depth + 1});
        }
    }

    void AddPartSteps(const Phrase& phrase, const StepVerb& verb, const Context& context,
                      std::vector<AnimationStep>& steps)
    {
        const float length = context.definition.length;
        const bool swap = verb.name == "swap", keyed = verb.kind != StepKind::Show && verb.kind != StepKind::Hide;
        // The third word of a swap is the replacement, so its options begin one word later.
        const StepOptions options(phrase, swap ? 3 : 2, length);
        if (!options.on.empty() || (!keyed && (!options.others.empty() || options.rounds || options.every)))
            phrase.Reject(keyed ? "only motions take \"on\"" : "show, hide and swap take only a time such as 1..2");

        const std::vector<int> parts = Parts(phrase, phrase.words[0], context);
        // Adds the showing half; the loop below adds the hiding one, as swap is of the kind Hide.
        // If a figure lacks either side nothing is added, so it does not lose a part without
        // getting the other.
        if (swap) {
            const std::vector<int> replacements = Parts(phrase, phrase.Word(2), context);
            if (parts.empty() || replacements.empty())
                return;
            for (const int part : replacements)
                steps.emplace_back(options.Timing(StepKind::Show, length, 0, 1)).part = part;
        }
        for (std::size_t place = 0; place < parts.size(); ++place) {
            AnimationStep& step = steps.emplace_back(options.Timing(verb.kind, length, place, parts.size()));
            step.part = parts[place];
            // The times of keys count within one round: in 2 s with x4 a round has 0.5 s, so
            // "0.25=5" lies at its middle.
            if (keyed)
                step.keys = ReadKeys(phrase, options.others, (step.end - step.start) * length / step.rounds);

            const Vec2 neutral = verb.kind == StepKind::Scale || verb.kind == StepKind::Alpha ? Vec2{1, 1} : Vec2{};
            for (AnimationStep::Key& key : step.keys) {
                // Strength scales the distance from rest, which is 1 for scale and alpha and 0
                // otherwise: at *0.5, scale 1.2 becomes 1.1 and turn 20 becomes 10.
                key.value = Lerp(neutral, key.value, context.strength * options.strength);
                // A pose holds the turn beyond the drawn one, so a part drawn at 30 degrees needs
                // only 15 for an angle of 45.
                if (verb.name == "angle")
                    key.value.x -= mParts[step.part].drawnTurn;
            }
        }
    }

    const Script& mScript;
    std::span<const ScriptPart> mParts;
    long mWork = 0;
};

} // namespace

// The steps of a motion are read only where an animation leads to them, and anew each time, since
// scope, strength and length differ.
std::vector<Animation> Script::Animations(std::span<const ScriptPart> parts) const
{
    AnimationMaker maker(*this, parts);
    std::vector<Animation> animations;
    // Has to be a reference, as Motion compares addresses and would run past the end of the list
    // in search of a copy.
    for (const Definition& definition : definitions) {
        if (definition.kind != Definition::Kind::Animation)
            continue;
        // Only animations need names of their own; among motions of one name, Motion picks the
        // nearest above.
        if (std::ranges::find(animations, definition.name, &Animation::name) != animations.end())
            Fail("{}: the animation \"{}\" is there twice", definition.where, definition.name);
        animations.push_back({definition.name, definition.length, maker.Steps({definition})});
    }
    return animations;
}

} // namespace engine
