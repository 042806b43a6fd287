#include "engine/animation/state_player.h"

#include "engine/animation/script.h"
#include "engine/assets/asset_source.h"
#include "engine/base/log.h"
#include "engine/time/clock.h"

namespace engine {

COMPONENT(StatePlayer);

void ReadField(FieldText& text, StatesText& value)
{
    value.file = text.Take() + ".states";
    const std::optional<std::string> read = text.assets().SourceOf(value.file).Read(value.file);
    if (!read)
        LogError("Cannot load states {}: there is no such file", value.file);
    value.text = read.value_or("");
}

void StatePlayer::OnBuilt()
{
    try {
        ReadStates();
    } catch (const Failure& failure) {
        LogError("Cannot load states {}", failure.what());
        mStates.clear();
    }
    if (!state.empty())
        Play(state);
}

void StatePlayer::ReadStates()
{
    std::vector<ScriptPart> parts;
    const auto collect = [&](const auto& self, Object& moved, const std::string& path, int parent) -> void {
        const int place = parts.size();
        parts.push_back({path, parent, -moved.Angles().z});
        mMoved.push_back({moved, parent, moved.AnchoredPosition(), moved.Scale(), moved.Angles(),
                          moved.graphic() ? moved.graphic()->color.a : 1, moved.OwnActiveFlag()});
        for (const auto& child : moved.ChildList())
            self(self, *child, place == 0 ? child->name : path + "/" + child->name, place);
    };
    collect(collect, object(), "", -1);

    Script script;
    script.Read(states.file, states.text);
    for (Animation& animation : script.Animations(parts))
        mStates.push_back({std::move(animation)});
    for (const Phrase& line : script.settings) {
        const auto named =
            std::ranges::find_if(mStates, [&](const State& each) { return each.animation.name == line.Word(1); });
        if (named == mStates.end() || (line.words[0] != "loop" && line.words[0] != "speed"))
            line.Reject("write loop STATE or speed STATE PARAMETER, with a state of this file");
        if (line.words[0] == "loop")
            named->loops = true;
        else
            named->speedParameter = line.Word(2);
    }
}

void StatePlayer::Play(std::string_view name)
{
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
    mCurrent = &*named;
    mTime = 0;
    mStartFrame = Clock::FrameNumber();
    if (IsEnabled())
        Apply();
}

void StatePlayer::OnFrame()
{
    if (!mCurrent || mStartFrame == Clock::FrameNumber())
        return;
    const auto speed = mNumbers.find(mCurrent->speedParameter);
    mTime += Clock::FrameTime() * (speed == mNumbers.end() ? 1 : speed->second);
    Apply();
}

void StatePlayer::Apply()
{
    const Animation& animation = mCurrent->animation;
    std::vector<PartPose> poses(mMoved.size());
    animation.Sample(mCurrent->loops ? mTime - std::floor(mTime / animation.length) * animation.length : mTime, poses);

    for (std::size_t place = 0; place < poses.size(); ++place) {
        Moved& moved = mMoved[place];
        PartPose& pose = poses[place];
        if (moved.parent >= 0) {
            pose.alpha *= poses[moved.parent].alpha;
            pose.touched |= poses[moved.parent].touched & PartPose::Alpha;
        }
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
        if (aspects & PartPose::Sight)
            target.SetActive(pose.Visible(moved.active));
    }
}

} // namespace engine
