#pragma once

#include "tests/support/engine_test.h"

#include <map>

namespace engine {

/// A component that writes its steps into a diary, as "name step", and does in them what a test asks.
class Probe : public Component
{
public:
    static inline std::vector<std::string> diary;
    static inline std::map<std::string, std::function<void(Probe&)>> script;

    static std::vector<std::string> TakeDiary() { return std::exchange(diary, {}); }
    /// A new top-level object with a probe that has started, and an empty diary.
    static Ref<Probe> Make(std::string name);

    void Note(std::string_view what);
    Action Noting(std::string what);
    Routine NoteAfter(double seconds, std::string what);

    bool notesFrames = false;
    FIELDS(notesFrames)

private:
    void OnCreated() override { Note("created"); }
    void OnShown() override { Note("shown"); }
    void OnStarted() override { Note("started"); }
    void OnFrame() override;
    void OnHidden() override { Note("hidden"); }
    void OnDestroyed() override { Note("destroyed"); }
};

/// The rules that hundreds of stories rely on, one test each.
class EngineRule : public EngineTest
{
};

} // namespace engine

#define EXPECT_DIARY(...) EXPECT_THAT(::engine::Probe::TakeDiary(), ::testing::ElementsAre(__VA_ARGS__))
