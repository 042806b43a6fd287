/*
 * Moves an object and all below it by sampling named states read from a script text. Reading
 * records the resting pose of these objects in mMoved, parents before children, and fills mStates;
 * mCurrent points into mStates, so whatever refills that must drop the pointer first. While a
 * state plays, each frame after its first advances the time, writes the sampled pose relative to
 * rest, and then fires the marks that have come due. Rest has to be recorded while no state is
 * applied, or a pose would be taken for it.
 */
#include "engine/animation/state_player.h"

#include "engine/animation/script.h"
#include "engine/audio/audio_source.h"
#include "engine/base/log.h"
#include "engine/time/clock.h"

namespace engine {

COMPONENT(StatePlayer);

StatesText StatesText::Load(std::string_view path, AssetSource& source)
{
    const std::string file = std::string(path) + ".states";
    const std::optional<std::string> text = source.SourceOf(file).Read(file);
    if (!text)
        LogError("Cannot load states {}: there is no such file", file);
    return {file, text.value_or("")};
}

void ReadField(FieldText& text, StatesText& value)
{
    value = StatesText::Load(text.Take(), text.assets());
}

void StatePlayer::OnBuilt()
{
    ReadStates();
    if (!state.empty())
        Play(state);
}

void StatePlayer::OnCopied(const Component& original)
{
    const auto& other = static_cast<const StatePlayer&>(original);
    // Takes the present pose of the copies for their rest; the loop below corrects that if the
    // original was playing.
    ReadStates();
    // Places pair up by index alone, so differing counts leave the copy stopped, with what was
    // just read.
    if (!other.mCurrent || mMoved.size() != other.mMoved.size() || mStates.size() != other.mStates.size())
        return;
    // The objects were copied in the middle of a state; their rest is the original's.
    for (std::size_t place = 0; place < mMoved.size(); ++place) {
        const Ref<Object> own = mMoved[place].object;
        mMoved[place] = other.mMoved[place];
        mMoved[place].object = own;
    }
    // Carries over the index, not the pointer, which would lead into the original's mStates: if
    // its second state plays, the second one here does.
    mCurrent = &mStates[other.mCurrent - other.mStates.data()];
    mNumbers = other.mNumbers;
    mTime = other.mTime;
    mMarksPassed = other.mMarksPassed;
}

void StatePlayer::SetStates(StatesText other)
{
    // Has to come first: it puts the objects back, so that ReadStates records them at rest and not
    // in the middle of a state.
    Stop();
    states = std::move(other);
    ReadStates();
}

void StatePlayer::ReadStates()
{
    mCurrent = nullptr;
    mStates.clear();
    mMoved.clear();
    std::vector<ScriptPart> parts;
    const auto collect = [&](const auto& self, Object& moved, const std::string& path, int parent) -> void {
        // The index of this object in parts, mMoved and the sampled poses alike. It is taken
        // before any child is added, so a parent's place is below its children's, which Apply
        // relies on. Paths leave out the root: "" for itself, then "body", then "body/arm".
        const int place = parts.size();
        parts.push_back({path, parent, -moved.Angles().z});
        mMoved.push_back({moved, parent, moved.AnchoredPosition(), moved.Scale(), moved.Angles(),
                          moved.graphic() ? moved.graphic()->color.a : 1, moved.OwnActiveFlag()});
        for (const auto& child : moved.ChildList())
            self(self, *child, place == 0 ? child->name : path + "/" + child->name, place);
    };
    collect(collect, object(), "", -1);

    try {
        Script script;
        script.Read(states.file, states.text);
        for (Animation& animation : script.Animations(parts))
            mStates.push_back({std::move(animation)});
        // Comes after the animations, since ReadSetting looks its state up by name in mStates.
        for (const Phrase& line : script.settings)
            ReadSetting(line);
    } catch (const Failure& failure) {
        LogError("Cannot load states {}", failure.what());
        // A failure anywhere in the file drops all states, even those read before it.
        mStates.clear();
    }
}

void StatePlayer::ReadSetting(const Phrase& line)
{
    const auto named =
        std::ranges::find_if(mStates, [&](const State& each) { return each.animation.name == line.Word(1); });
    // Reject has to leave this method, as the lines below write through named.
    if (named == mStates.end())
        line.Reject(fmt::format("this file has no state \"{}\"", line.Word(1)));

    if (const std::string& kind = line.words[0]; kind == "loop") {
        named->loops = true;
    } else if (kind == "speed") {
        named->speedParameter = line.Word(2);
    } else if (kind == "flag") {
        named->flag = line.Word(2);
    } else if (kind == "call" || kind == "sound") {
        const Mark mark{line.Number(2), kind == "sound", line.Word(3)};
        if (mark.time < 0 || mark.time > named->animation.length)
            line.Reject("the time lies outside the state");
        // Keeps the marks sorted, which PassMarks needs, and those of equal time in file order:
        // with 0.5 and 1 present, another 0.5 goes between them.
        named->marks.insert(std::ranges::upper_bound(named->marks, mark.time, {}, &Mark::time), mark);
    } else {
        line.Reject("write loop STATE, speed STATE PARAMETER, flag STATE FLAG, call STATE SECONDS OPERATION or sound "
                    "STATE SECONDS CLIP");
    }
}

void StatePlayer::Play()
{
    if (!mStates.empty())
        PlayFromStart(mStates.front().animation.name);
}

void StatePlayer::Stop()
{
    CutSounds();
    mTime = 0;
    // With mCurrent gone, Apply works from default poses and puts back just what was written last.
    // A second Stop finds no state and skips this.
    if (std::exchange(mCurrent, nullptr))
        Apply();
}

void StatePlayer::SetFlag(std::string_view flag, bool isSet)
{
    const auto follower = std::ranges::find(mStates, flag, &State::flag);
    if (follower == mStates.end()) {
        if (!mStates.empty())
            LogError("{} has no flag \"{}\"", states.file, flag);
    } else if (isSet) {
        Play(follower->animation.name);
    } else if (mCurrent == &*follower) {
        // Taking back a flag matters only while its state plays; any other state goes on.
        state.empty() ? Stop() : Play(state);
    }
}

void StatePlayer::Play(std::string_view name)
{
    // Current() is empty while nothing plays, so an empty name is then ignored without a log line.
    if (name != Current())
        PlayFromStart(name);
}

void StatePlayer::PlayFromStart(std::string_view name)
{
    const auto named = std::ranges::find_if(mStates, [&](const State& each) { return each.animation.name == name; });
    if (named == mStates.end()) {
        if (!mStates.empty()) // else the file has been complained of
            LogError("{} has no state \"{}\"", states.file, name);
        return;
    }
    CutSounds();
    mCurrent = &*named;
    mMarksPassed = 0;
    mTime = 0;
    // Makes OnFrame skip this frame, so the state shows its time 0 first. It also ends the loop in
    // PassMarks when a call there has started a state.
    mStartFrame = Clock::FrameNumber();
    if (IsEnabled())
        Apply();
}

void StatePlayer::OnFrame()
{
    if (!mCurrent || mStartFrame == Clock::FrameNumber())
        return;
    // A parameter that was never set counts as 1. At 0.5, a frame of 0.02 seconds moves the state
    // on by 0.01.
    const auto speed = mNumbers.find(mCurrent->speedParameter);
    mTime += Clock::FrameTime() * (speed == mNumbers.end() ? 1 : speed->second);
    Apply();
    PassMarks();
}

// A call can do anything to this player, so all is looked up afresh for each mark.
void StatePlayer::PassMarks()
{
    while (mCurrent && !mCurrent->marks.empty() && IsActive() && mStartFrame != Clock::FrameNumber()) {
        // With marks at 0.2 and 0.8 in a loop of length 1, a count of 3 gives round 1 and the
        // second mark, due at 1.8.
        const std::size_t round = mMarksPassed / mCurrent->marks.size();
        const Mark mark = mCurrent->marks[mMarksPassed % mCurrent->marks.size()];
        if ((round > 0 && !mCurrent->loops) ||
            mTime + Clock::kSlack < double(round) * mCurrent->animation.length + mark.time)
            return;
        // Counted before the call, which may start a state and set the count to 0: adding 1
        // afterwards would skip that state's first mark.
        ++mMarksPassed;
        mark.isSound ? Sound(mark.name) : object().SendUpwards(mark.name);
    }
}

void StatePlayer::Sound(const std::string& clip)
{
    auto idle = std::ranges::find_if(mSources, [](const Ref<AudioSource>& each) { return !each->IsPlaying(); });
    if (idle == mSources.end()) {
        // A source is added only when all others are playing. The insertion can move them, so idle
        // takes the iterator it returns.
        idle = mSources.insert(idle, object().Add<AudioSource>());
        (*idle)->channel = "timeline";
    }
    (*idle)->SetClip(LoadAudioClip(clip));
    (*idle)->Play();
}

void StatePlayer::CutSounds()
{
    for (const Ref<AudioSource>& source : mSources)
        if (source)
            source->Stop();
}

void StatePlayer::Apply()
{
    std::vector<PartPose> poses(mMoved.size());
    if (mCurrent) {
        const float length = mCurrent->animation.length;
        // Rounding down keeps the time of a loop within its length in both directions: for length
        // 2, time 5 gives 1 and time -0.5 gives 1.5.
        mCurrent->animation.Sample(mCurrent->loops ? mTime - std::floor(mTime / length) * length : mTime, poses);
    }

    // What is shown here may give the player another file.
    for (std::size_t place = 0; place < std::min(poses.size(), mMoved.size()); ++place) {
        Moved& moved = mMoved[place];
        PartPose& pose = poses[place];
        // Fading passes down the tree. The parent's pose is already multiplied by its own
        // parents': 0.5 above 0.5 gives 0.25, and a child below that starts from 0.25.
        if (moved.parent >= 0) {
            pose.alpha *= poses[moved.parent].alpha;
            pose.touched |= poses[moved.parent].touched & PartPose::Alpha;
        }
        // Joins what was written last time with what is touched now. If the last state moved an
        // object and this one only turns it, the move is written once more, with its default, and
        // so returns to rest.
        const unsigned aspects = std::exchange(moved.written, pose.touched) | pose.touched;
        if (!moved.object)
            continue;
        Object& target = *moved.object;
        if (aspects & PartPose::Move)
            target.SetAnchoredPosition(moved.position + pose.move);
        if (aspects & PartPose::Turn)
            target.SetAngles(moved.angles - Vec3{0, 0, pose.turn});
        if (aspects & PartPose::Scale)
            target.SetScale({moved.scale.xy() * pose.scale, moved.scale.z});
        if (aspects & PartPose::Alpha && target.graphic())
            target.graphic()->SetAlpha(moved.alpha * pose.alpha);
        // Has to stay last: showing or hiding may refill mMoved, and moved would then refer to an
        // element that is gone.
        if (aspects & PartPose::Sight)
            target.SetActive(pose.Visible(moved.active));
    }
}

} // namespace engine
