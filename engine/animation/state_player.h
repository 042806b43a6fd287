#pragma once

#include <map>

#include "engine/animation/animation.h"
#include "engine/assets/asset_source.h"
#include "engine/ui/graphic.h"

namespace engine {

class AudioSource;
struct Phrase;

/// The name and text of a .states file.
struct StatesText
{
    std::string file, text;

    /// Reads path + ".states". One that is missing logs a line and has no states.
    static StatesText Load(std::string_view path, AssetSource& source = BuiltInAssets());
};

/// An asset path.
void ReadField(FieldText& text, StatesText& value);

/// Moves its object and those below it, from where they were laid out, by one named state at a time. A state can make
/// calls and play sounds at marked moments; a file of one such state is a timeline. docs/puppets.md describes the file.
class StatePlayer : public Component
{
public:
    StatesText states;
    std::string state; ///< The first one, if any.
    FIELDS(states, state)

    /// Goes on if that state plays already. A name that does not exist is logged and changes nothing.
    void Play(std::string_view name);
    void PlayFromStart(std::string_view name);
    /// The state that stands first in the file, from its start.
    void Play();
    /// Puts back what it has moved, and cuts its sounds. Hiding cuts them too.
    void Stop();
    /// Stops, and takes another file for the objects as they then stand.
    void SetStates(StatesText other);

    /// Plays the state that follows this flag; taking the flag back while that plays leads to `state`, or stops.
    void SetFlag(std::string_view flag, bool isSet);

    /// Sets the speed of the states that follow this parameter, which is 1 at first. Below 0 they run backwards.
    void SetNumber(const std::string& parameter, float value) { mNumbers[parameter] = value; }

    std::string Current() const { return mCurrent ? mCurrent->animation.name : ""; }
    /// 1 at the end of the current state, and counting on beyond both ends.
    float NormalizedTime() const { return mCurrent ? mTime / mCurrent->animation.length : 0; }
    /// Of the state that stands first in the file.
    float FirstLength() const { return mStates.empty() ? 0 : mStates.front().animation.length; }

protected:
    void OnBuilt() override;
    void OnCopied(const Component& original) override;
    void OnFrame() override;
    void OnHidden() override { CutSounds(); }

private:
    struct Mark
    {
        float time;
        bool isSound;
        std::string name; ///< Of the clip, or of the operation.
    };
    struct State
    {
        Animation animation;
        bool loops = false;
        std::string speedParameter, flag;
        std::vector<Mark> marks; ///< In the order of their times.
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
    void ReadSetting(const Phrase& line);
    void Apply();
    void PassMarks();
    void Sound(const std::string& clip);
    void CutSounds();

    std::vector<State> mStates;
    std::vector<Moved> mMoved;
    std::map<std::string, float> mNumbers;
    const State* mCurrent = nullptr;
    double mTime = 0;
    std::int64_t mStartFrame = 0;
    std::size_t mMarksPassed = 0; ///< Counts on through the rounds of a loop.
    std::vector<Ref<AudioSource>> mSources;
};

} // namespace engine
