/*
 * Shows the mascot and turns bus messages into its animations and walks. The figure is either
 * found in the scene at creation or cast once the skeletons are reported. A state request carries
 * a code and a wish to loop; the code is looked up in the stories' tables, and the state found
 * there decides what the wish counts for.
 */
#include "games/draw/view/ip_view.h"

#include "games/draw/data/game_data_manager.h"
#include "games/frame/drawing/cast.h"

namespace Zelto::Draw {
namespace {

constexpr float kMascotWalkSeconds = 2;

/// Null for an unknown code. Any story may use another's.
const MascotState* FindMascotState(int code)
{
    // Searched last, so a story's own 24 or 25 wins over these. Static, because callers receive a
    // pointer into the table.
    static const std::vector<MascotState> kAnywhere{{24, "idle", Looped}, {25, "walk", Looped}};
    const auto find = [code](const std::vector<MascotState>& states) {
        const auto found = std::ranges::find(states, code, &MascotState::code);
        return found == states.end() ? nullptr : &*found;
    };
    for (const Story& story : stories)
        if (const MascotState* found = find(story.mascotStates))
            return found;
    return find(kAnywhere);
}

} // namespace

COMPONENT(IPView);

// The bus drops the handlers when the view is destroyed.

void IPView::OnCreated()
{
    if (GameDataManager::GetInstance().CurrentStory().castStandsInScene)
        ipSkeletonGraphic = Get<Puppet>("Charactor");
    else
        EventManager::AddListener(CMD_LOADED_SKELETON, {this, &IPView::OnLoadSkeleton});
}

void IPView::OnStarted()
{
    EventManager::AddListener(CMD_IP_CHANGE_STATE, {this, &IPView::OnChangeState});
    EventManager::AddListener(CMD_IP_WALK, {this, &IPView::OnWalk});
    if (GameDataManager::GetInstance().CurrentStory().castStandsInScene)
        Plays(ipSkeletonGraphic, "idle", Looping);
}

void IPView::OnLoadSkeleton(const EventArgument&)
{
    const auto takeOn = [this](Ref<Puppet> mascot) {
        // A mascot without a figure is not taken on, so ipSkeletonGraphic stays null and requests
        // go on being ignored.
        if (!mascot->figure)
            return;
        ipSkeletonGraphic = mascot;
        Plays(mascot, "idle", Looping);
    };
    Cast(GameDataManager::GetInstance().CurrentStory().ipName, object(), {this, takeOn});
}

void IPView::OnChangeState(const EventArgument& request)
{
    // The pointer form of any_cast gives null for another type, which then ends like an unknown
    // code.
    const auto* codeAndLoop = std::any_cast<std::array<int, 2>>(&request);
    const MascotState* state = codeAndLoop ? FindMascotState(codeAndLoop->front()) : nullptr;
    if (!state || !ipSkeletonGraphic)
        return;

    using Repeat = MascotState::Repeat;
    // With the state {24, "idle", Looped} a request of {24, 0} loops all the same; the 0 would
    // count only for AsAsked.
    const bool loop = state->repeat == Repeat::AsAsked ? codeAndLoop->back() != 0 : state->repeat == Repeat::Looped;
    const Playing playing = Plays(ipSkeletonGraphic, state->animation, loop);
    // A positive delay takes precedence over waiting for the animation's end.
    if (state->thenAfter > 0)
        playing.ThenAfter(state->thenAfter, state->then);
    else if (!state->then.empty())
        playing.Then(state->then);
}

void IPView::OnWalk(const EventArgument& target)
{
    const Vec2* place = std::any_cast<Vec2>(&target);
    if (place && ipSkeletonGraphic)
        TweenLocalPosition(ipSkeletonGraphic->object(), {place->x, place->y, 0}, kMascotWalkSeconds);
}

} // namespace Zelto::Draw
