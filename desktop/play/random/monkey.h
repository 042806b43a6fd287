#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/base/random.h"
#include "engine/scene/object.h"

namespace desk {

inline constexpr std::string_view kHomeScene = "03.Home";

bool IsInLevel();

/// Makes up moves, as lines of a playthrough. It does only what a person could do at that moment.
class Monkey
{
public:
    enum class Mood
    {
        Wild,     ///< Anything, and fast.
        Keen,     ///< Mostly plays along and seldom leaves, which is what gets deep.
        Homeward, ///< Only fingers on the screen, with a liking for the ways out. It never ends the app.
    };

    struct Character
    {
        std::uint64_t seed = 0;
        /// Ends of object paths that it taps more often, and less often, than others.
        std::vector<std::string> likes, shuns;
        bool mayQuit = true;
    };

    using Tappables = std::vector<engine::Ref<engine::Object>>;

    /// `play` plays a line to its end.
    Monkey(Character character, std::function<void(const std::string& line)> play);

    /// One move, and the wait after it.
    void Move(Mood mood, const Tappables& tappables);

    double Between(double least, double most) { return mDice.Between(float(least), float(most)); }
    bool Chance(double share) { return Between(0, 1) < share; }

private:
    void TapSomething(Mood mood, const Tappables& tappables);
    double Appeal(Mood mood, const engine::Object& widget) const;
    void FillIn(const engine::Object& field);
    bool SolveGate(const Tappables& tappables);
    void Swipe();
    void DisturbDevice();
    void DisturbTable();
    void PlayAlong();
    void Scribble();

    template <class List>
    auto OneOf(const List& list)
    {
        return std::data(list)[mDice.Bits() % std::size(list)];
    }
    std::string_view OneOf(std::initializer_list<std::string_view> list) { return OneOf<decltype(list)>(list); }
    std::string AnyPlace();

    Character mCharacter;
    std::function<void(const std::string&)> mPlay;
    engine::RandomStream mDice;
    std::map<std::string, int> mTapsOnPath;
};

} // namespace desk
