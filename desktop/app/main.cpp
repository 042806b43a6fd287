/*
 * Reads the command line and runs the app in one of two ways. A playthrough or a shot goes to
 * PlayStepped, which sets up the run folder, Program, Player and perhaps a Film, and may end in a
 * restart; anything else goes to PlayByHand. Failures travel as exceptions to main, which prints
 * them and turns them into an exit code. Locals are destroyed in reverse, so their order of
 * declaration matters in both ways of playing.
 */
#include <optional>

#include "desktop/app/film.h"
#include "desktop/app/program.h"
#include "desktop/app/trace.h"
#include "desktop/doors/games/catalogue.h"
#include "desktop/play/player.h"
#include "desktop/play/restart.h"
#include "engine/assets/asset_source.h"
#include "engine/base/failure.h"
#include "engine/storage/files.h"
#include "engine/time/clock.h"

namespace desk {
namespace {

constexpr int kFailed = 1, kBadCommandLine = 2;

void ListVerbs()
{
    fmt::print(
        "include FILE [WORD...]\n    plays a shared piece here, in which $1, $2 ... stand for the words\n"
        "for NAME in WORD... | FIRST..LAST\n    plays the lines up to \"end\" for each, with $NAME standing for it\n");
    for (const Verb* verb : Verb::All())
        fmt::print("{} {}\n    {}{}\n", verb->name, verb->usage, verb->meaning,
                   verb->kind == Verb::SetUp ? " (before the app starts)" : "");
}

/// Before a window opens that would only show the app's first page.
void CheckScene(const std::string& scene)
{
    const auto hasScene = [&](const char* folder) { return engine::BuiltInAssets().Has(folder + scene + ".scene"); };
    if (scene.empty() || hasScene("Scenes/") || hasScene(""))
        return;
    std::string scenes;
    for (const std::filesystem::path file : engine::ListFiles(engine::ContentFolder() + "/Scenes"))
        if (file.extension() == ".scene")
            scenes += " " + file.stem().string();
    engine::Fail("There is no scene {}. There are:{}", scene, scenes);
}

/// The playthrough that the command line asks for.
std::vector<Step> StepsOf(const Options& options)
{
    std::vector<Step> steps = options.play.empty() ? std::vector<Step>() : ReadScript(options.play);
    if (!options.scene.empty()) {
        const auto starts = [](const Step& step) { return step.verb->StartsApp(); };
        // Set-up steps stay ahead of the inserted one. If no step starts the app, find_if gives
        // the end, so with --shot alone this becomes the single step.
        steps.insert(std::ranges::find_if(steps, starts), ReadStep("enter \"" + options.scene + '"', "--scene"));
    }
    return steps;
}

void PlayByHand(const Options& options)
{
    // Declared before the program, because Program's destructor still saves preferences and closes
    // doors while the folder must exist and be locked.
    const RunFolder folder(options.data.empty() ? ProgramFolder() / "../../.data" : options.data);
    Program program(options, folder);
    program.StartApp();
    if (!options.scene.empty())
        EnterScene(options.scene);
    program.RunForPerson();
}

void PlayStepped(const Options& options, const std::vector<std::string>& arguments)
{
    // Read first, so that a mistake in the script shows before a folder is made or a door opens.
    const std::vector<Step> steps = StepsOf(options);
    const std::optional<Restart> earlier = Restart::FromEarlierProcess();
    // After a restart the run goes on in the same folder, and the flag carried along decides
    // whether it is removed at the end.
    const RunFolder folder = earlier ? RunFolder(earlier->folder, earlier->folderIsTemporary) : RunFolder(options.data);
    // Optional, so that a restart can destroy it early. The film is declared later and thus goes
    // first, while the painter it needs still exists.
    std::optional<Program> program(std::in_place, options, folder);
    Player player({.failsOnErrors = !options.play.empty(), .seed = options.seed});
    std::optional<Film> film;
    if (!options.film.file.empty()) {
        film.emplace(options.film, earlier ? earlier->filmSheets : 0);
        player.onTraceLine = [&](const std::string& line) { film ? film->TakeLine(line) : void(); };
    }

    if (earlier)
        earlier->Restore();
    if (const std::optional<size_t> next = player.Play(steps, earlier ? earlier->nextStep : 0)) {
        Restart restart = Restart::Capture(folder, *next);
        // Must come before the program is reset, since saving draws with its painter. The count
        // lets the next process number its sheets onwards.
        restart.filmSheets = film ? film->SaveSheet() : 0;
        program.reset();
        restart.Execute(arguments);
    }
    // --at counts from the start, not from the last step: with --at 5 and a playthrough that ended
    // at 3 s, 2 s more pass.
    if (options.at)
        PassSeconds(*options.at - engine::Clock::RealTime());
    if (!options.shot.empty())
        program->Shoot(options.shot);
    // Comes after the shot, so a failure raised here still leaves the picture on disk.
    player.Finish(steps);
}

} // namespace
} // namespace desk

int main(int count, char** words)
{
    using namespace desk;
    const std::vector<std::string> arguments(words + 1, words + count);
    Options options;
    try {
        options = ParseOptions(arguments);
    } catch (const std::exception& exception) {
        fmt::print(stderr, "{}. --help lists the options.\n", exception.what());
        return kBadCommandLine;
    }

    try {
        OpenTrace(options.trace || !options.play.empty());
        if (options.help)
            fmt::print("{}", kUsage);
        else if (options.listVerbs)
            ListVerbs();
        else {
            CheckScene(options.scene);
            options.IsStepped() ? PlayStepped(options, arguments) : PlayByHand(options);
        }
    } catch (const std::exception& exception) {
        fmt::print(stderr, "{}\n", WithLineBreaks(exception.what()));
        return kFailed;
    }
}
