/*
 * Turns the words of the command line into Options and rejects combinations that make no sense.
 * ParseOptions first reads the words from left to right, then checks the options against each
 * other, so their order on the command line does not matter. Only after the checks does it fill in
 * the default time of a shot, because an --at given without --shot must still be noticed.
 */
#include "desktop/app/options.h"

#include "desktop/play/words.h"
#include "engine/base/failure.h"

namespace desk {

using engine::Fail;

constexpr int kSmallestScreen = 16;
constexpr int kLargestScreen = 8192;

// The defaults told here are set elsewhere: the interval and the screen in Options, the second
// before a shot in ParseOptions. A change there needs one here.
const char kUsage[] = R"(./run [OPTION...]     opens the app in a window, the table beside it

  --headless          no window, no sound, the stepped clock; needs --play or --shot
  --play FILE         plays a playthrough (docs/playthroughs.md) and prints its trace;
                      the exit code is 0 only if all that it expects came
  --seed N            the playthrough takes this seed in place of its own
  --verbs             lists what a playthrough can say
  --shot OUT.png      saves what the screen shows: after the playthrough, or
  --at SECONDS        so long after the start (default 1 without a playthrough)
  --film OUT.png      turns the playthrough into a sheet of small pictures, each with its
                      time and the sentence being spoken; further sheets are OUT-2.png ...
  --every SECONDS     between two of them (default 2)
  --from, --to WHEN   films only a stretch: seconds, or a line of the trace ("scene Food_*")
  --scene NAME        opens this scene once the app has started and fetched the catalogue
  --screen WxH        the tablet's screen in pixels (default 1600x2560)
  --data FOLDER       where saves, packs and accounts are kept. Default: .data in the
                      checkout; for playthroughs and shots a temporary folder
  --debug             the app's debug mode: a button on the home screen leads to the
                      test pages for cards, boards, books and the finger
  --trace             prints the trace although nothing is played
  --help              this text

In the window the mouse is a finger, a right click rests a thumb on the screen or takes
it away, and F2 turns the tablet. Escape is the back key: only the home screen heeds it,
and closes the app when it is pressed twice.
Any mobile number logs in, such as 13800000000; the line under the table tells its code.
The login outlasts the run only where the desktop has an unlocked keyring.
)";

// An option given twice keeps its last value, since each assignment overwrites the one before.
Options ParseOptions(const std::vector<std::string>& arguments)
{
    Options options;
    for (auto next = arguments.begin(); next != arguments.end();) {
        const std::string& name = *next++;
        // Takes the word after the option and moves past it, so the loop goes on with the next
        // option. A word that begins with "--" is no value: "--play --trace" fails with "--play
        // needs a value". A single dash passes, so "--at -1" gets as far as the check for negative
        // times.
        const auto value = [&]() -> const std::string& {
            if (next == arguments.end() || next->starts_with("--"))
                Fail("{} needs a value", name);
            return *next++;
        };
        if (name == "--help" || name == "-h")
            options.help = true;
        else if (name == "--verbs")
            options.listVerbs = true;
        else if (name == "--headless")
            options.headless = true;
        else if (name == "--debug")
            options.debug = true;
        else if (name == "--trace")
            options.trace = true;
        else if (name == "--play")
            options.play = value();
        else if (name == "--seed")
            options.seed = Words(value()).Integer();
        else if (name == "--shot")
            options.shot = value();
        else if (name == "--at")
            options.at = Words(value()).Number();
        else if (name == "--film")
            options.film.file = value();
        else if (name == "--every")
            options.film.every = Words(value()).Number();
        else if (name == "--from")
            options.film.from = value();
        else if (name == "--to")
            options.film.to = value();
        else if (name == "--scene")
            options.scene = value();
        else if (name == "--screen")
            options.screen = ParseScreenSize(value());
        else if (name == "--data")
            options.data = value();
        else
            Fail("There is no option {}", name);
    }
    if (options.at && (options.shot.empty() || *options.at < 0))
        Fail("--at needs --shot, and a time that is not negative");
    // The interval is checked only when a film is asked for; without --film it has no effect.
    if (!options.film.file.empty() && (options.play.empty() || options.film.every <= 0))
        Fail("--film needs --play, and --every a time above 0");
    // --help and --verbs end before a run begins, so they may stand beside --headless alone.
    if (options.headless && options.play.empty() && options.shot.empty() && !options.help && !options.listVerbs)
        Fail("--headless needs --play or --shot");
    // A shot without a playthrough is taken after 1 s unless --at says otherwise. With a
    // playthrough the time stays empty, and the shot follows the last step directly.
    if (!options.shot.empty() && options.play.empty())
        options.at = options.at.value_or(1);
    return options;
}

engine::PixelSize ParseScreenSize(std::string_view text)
{
    // Splits at the first cross: in "1080x2400" it is at place 4, which leaves 1080 and 2400.
    const size_t cross = text.find('x');
    if (cross == text.npos)
        Fail("\"{}\" is no size such as 1080x2400", text);
    const int width = Words(text.substr(0, cross)).Integer();
    const int height = Words(text.substr(cross + 1)).Integer();
    // Testing the shorter side against the lower limit and the longer against the upper covers
    // both: 16x8192 passes, 15x2400 and 1080x8193 fail.
    if (std::min(width, height) < kSmallestScreen || std::max(width, height) > kLargestScreen)
        Fail("A screen's sides are {} to {} pixels long", kSmallestScreen, kLargestScreen);
    return {width, height};
}

} // namespace desk
