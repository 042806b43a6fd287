/*
 * Writes each step of a probe into the shared diary and runs what the test's script holds for that
 * line.
 */
#include "tests/support/probe.h"

namespace engine {

COMPONENT(Probe);

Ref<Probe> Probe::Make(std::string name)
{
    const Ref<Probe> probe = Object::Make(std::move(name))->Add<Probe>();
    // Lets the probe start, so that its first steps are cleared with the rest of the diary.
    RunFrame();
    diary.clear();
    return probe;
}

void Probe::Note(std::string_view what)
{
    const std::string line = fmt::format("{} {}", object().name, what);
    diary.push_back(line);
    // The step is taken out before it runs, so it runs once even if it causes the same line again.
    if (const auto step = script.extract(line))
        step.mapped()(*this);
}

Action Probe::Noting(std::string what)
{
    return {this, [this, what] { Note(what); }};
}

Routine Probe::NoteAfter(double seconds, std::string what)
{
    co_await Seconds(seconds);
    Note(what);
}

void Probe::OnFrame()
{
    if (notesFrames)
        Note("frame");
}

} // namespace engine
