#pragma once

#include "engine/input/finger.h"
#include "engine/input/input.h"
#include "engine/scene/scene.h"
#include "engine/time/frame.h"

#include <gtest/gtest.h>

namespace engine {

/// Runs frames until all that was fed to the input has had its effect.
inline void DrainInput()
{
    while (!Input::IsDrained())
        RunFrame();
}

// These take what Scene::Find takes. A refusal fails the test.

inline void TapOn(std::string_view nameOrPath)
{
    EXPECT_EQ(Finger::Tap(Scene::Find(nameOrPath)), std::nullopt) << nameOrPath;
    DrainInput();
}

inline void DragOn(std::string_view nameOrPath, Vec2 by, float seconds = 0.25f, bool flicks = false)
{
    EXPECT_EQ(Finger::Drag(Scene::Find(nameOrPath), by, seconds, flicks), std::nullopt) << nameOrPath;
    DrainInput();
}

} // namespace engine
