#pragma once

#include <functional>
#include <string>

#include "engine/base/callback.h"
#include "engine/scene/object.h"

namespace desk {

/// Shows a waiting page of the app by itself, and plays on until `launch` has led to the action that it is given.
void PassThrough(std::string_view pageTemplate,
                 const std::function<void(engine::Object& page, engine::Action)>& launch);

/// Plays on until every series has its books.
void FetchCatalogue();

/// Fetches the catalogue while the app runs on, sets every series up, and then opens the scene.
void EnterScene(const std::string& scene);

} // namespace desk
