#pragma once

#include <map>

#include "engine/animation/animation.h"
#include "engine/ui/graphic.h"

namespace engine {

/// The name and text of a .states file.
struct StatesText
{
    std::string file, text;
};

/// An asset path.
void ReadField(FieldText& text, StatesText& value);

/// Moves its object and those below it, from where they were laid out, by one named state at a time.
/// docs/puppets.md describes the file.
class StatePlayer : public Component
{
public:
    StatesText states;
    std::string state; ///< The first one, if any.
    FIELDS(states, state)

    /// Goes on if that state plays already. A name that does not exist is logged and changes nothing.
    void Play(std::string_view name);
    void PlayFromStart(std::string_view name);

    /// Sets the speed of the states that follow this parameter, which is 1 at first. Below 0 they run backwards.
    void SetNumber(const std::string& parameter, float value) { mNumbers[parameter] = value; }

    std::string Current() const { return mCurrent ? mCurrent->animation.name : ""; }
    /// 1 at the end of the current state, and counting on beyond both ends.
    float NormalizedTime() const { return mCurrent ? mTime / mCurrent->animation.length : 0; }
    /// Of the state that stands first in the file.
    float FirstLength() const { return mStates.empty() ? 0 : mStates.front().animation.length; }

protected:
    void OnBuilt() override;
    void OnFrame() override;

private:
    struct State
    {
        Animation animation;
        bool loops = false;
        std::string speedParameter;
    };
    struct Moved
    {
        Ref<Object> object;
        int parent;
        Vec2 position;
        Vec3 scale, angles;
        float alpha;
        bool active;
        unsigned char written = 0; ///< Aspects to put back when the next state leaves them alone.
    };

    void ReadStates();
    void Apply();

    std::vector<State> mStates;
    std::vector<Moved> mMoved;
    std::map<std::string, float> mNumbers;
    const State* mCurrent = nullptr;
    double mTime = 0;
    std::int64_t mStartFrame = 0;
};

} // namespace engine
