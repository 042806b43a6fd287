#pragma once

#include "engine/puppet/puppet.h"
#include "foundation/prelude.h"

namespace Zelto::Draw {

/// Copies the template `name` under `parent`, from the level's bundle of that name (up to a "."), and hands over its
/// puppet a frame later, long before a page can have been recognised. What is missing is logged, and an unseen
/// understudy takes its place, so that stories need no checks. A figure to which the story `comesClose` is loaded in
/// full.
void Cast(const std::string& name, Ref<Object> parent, Callback<Ref<Puppet>> arrived, bool comesClose = true);

/// Loads the pictures below `stage` in full, since the story may come close to them.
void PrepareSceneryForCloseUps(Object& stage);

/// Every figure below `stage` that has the animation plays it over all else, and holds its end until the track is
/// cleared.
void PoseCast(Object& stage, const std::string& animation, int track);

} // namespace Zelto::Draw
