#include "games/frame/drawing/draw_events.h"

#include "shell/loading/scene_transfer_util.h"

namespace Zelto::Draw {
namespace {

/// A drawing level lifts the transfer cover once it has something to show.
[[maybe_unused]] const bool kLiftsCover = SceneTransferUtil::RegisterOnCreated([](SceneTransferUtil& cover) {
    EventManager::AddListener(InternalEvt::CMD_INITIAL_FINISH, {&cover, [&cover](const auto&) { cover.OnClose(); }});
});

} // namespace
} // namespace Zelto::Draw
