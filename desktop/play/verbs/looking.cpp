// What is on the screen.

#include "desktop/app/program.h"
#include "desktop/app/trace.h"
#include "desktop/play/verb.h"
#include "desktop/play/verbs/object_path.h"
#include "engine/input/finger.h"
#include "engine/puppet/puppet.h"
#include "engine/scene/scene.h"
#include "engine/time/clock.h"
#include "engine/time/frame.h"
#include "engine/ui/draw_scene.h"
#include "engine/ui/text.h"

namespace desk {
namespace {

using namespace engine;

void CheckScene(Words& words)
{
    if (!Matches(words.Text(), Scene::Name()))
        Fail("The scene is {}", Scene::Name());
}

void CheckActivity(Words& words, bool active)
{
    // TakeObject prefers shown objects. If a path fits a shown and a hidden one, "check hidden"
    // gets the shown one and fails.
    if (const Ref<Object> object = TakeObject(words); object->IsActive() != active)
        Fail("{} is {}", object->Path(), active ? "hidden" : "shown");
}

void CheckAbsent(Words& words)
{
    // Asks ObjectsAt, since TakeObject would fail in the very case that should pass. Hidden
    // objects count as being there.
    if (const Ref<Object> object = FirstOrNone(ObjectsAt(words.Text())))
        Fail("There is {}", object->Path());
}

void CheckTappable(Words& words)
{
    // An empty refusal means that a tap would work; otherwise its text becomes the failure.
    if (const Finger::Refusal refusal = Finger::WhyNotTappable(TakeObject(words)))
        throw Failure(*refusal);
}

void CheckUntappable(Words& words)
{
    if (const Ref<Object> object = TakeObject(words); !Finger::WhyNotTappable(object))
        Fail("{} can be tapped", object->Path());
}

void CheckText(Words& words)
{
    const Ref<Object> object = TakeObject(words);
    const std::string pattern = words.Text();
    std::string shown;
    // One fitting text in the tree is enough. Those passed over are gathered, so that the failure
    // can say what is shown instead.
    for (const Ref<Text>& text : object->AllInTree<Text>()) {
        if (Matches(pattern, text->text))
            return;
        shown += fmt::format(" \"{}\"", text->text);
    }
    Fail("{} shows{}", object->Path(), shown.empty() ? " no text" : shown);
}

void CheckPlays(Words& words)
{
    const Ref<Object> object = TakeObject(words);
    // The puppet may sit below the named object, which is why the last message gives the puppet's
    // own path.
    const Ref<Puppet> puppet = object->FindInTree<Puppet>();
    if (!puppet || !object->IsActive())
        Fail("{} shows no puppet", object->Path());
    const std::string pattern = words.Text();
    // The animation stands before "track" on the line, so it has been read by now. Without "track"
    // it is track 0.
    if (const std::string playing = puppet->Current(words.Take("track") ? words.Integer() : 0);
        !Matches(pattern, playing))
        Fail("{} plays \"{}\"", puppet->object().Path(), playing);
}

void PrintTree(const Ref<Object>& object, int depth)
{
    // Looks at the object alone and not into its tree, so a text is printed beside its own object
    // and not again at each ancestor.
    const Ref<Text> text = object->Find<Text>();
    // An empty string padded to twice the depth makes the indent, 6 spaces at depth 3. Only an
    // object's own flag is marked, so the children of a hidden object are not all called hidden.
    PrintInTrace(fmt::format("| {:{}}{}{}{}", "", depth * 2, object->name, object->OwnActiveFlag() ? "" : " (hidden)",
                             text ? fmt::format(" \"{}\"", text->text) : ""));
    for (const Ref<Object>& child : object->Children())
        PrintTree(child, depth + 1);
}

void PrintObjects(Words& words)
{
    // Without a path all top-level trees are printed, otherwise just the tree of the named object.
    for (const Ref<Object>& top : words.Done() ? Scene::TopLevelObjects() : std::vector{TakeObject(words)})
        PrintTree(top, 0);
}

void PrintTappables(Words&)
{
    for (const Ref<Object>& object : Finger::Tappables())
        PrintInTrace("| " + object->Path());
}

void FailWhereBare()
{
    constexpr int kHalf = 128;
    // The ground is fully transparent, so a pixel that is still transparent afterwards has not
    // been covered by any picture.
    const Bitmap picture = PictureOfScene(Program::Get().GetPainter(), Color{0, 0, 0, 0});
    // Less than half opaque counts as bare: an alpha of 127 does, 128 does not.
    const auto bare = std::ranges::find_if(picture.pixels, [](Pixel pixel) { return pixel.a < kHalf; });
    // The pixels lie row by row, so the remainder gives the column and the quotient the row. In a
    // picture 1280 wide, place 2570 is column 10 of row 2. Only the first bare pixel is named.
    if (const auto place = int(bare - picture.pixels.begin()); bare != picture.pixels.end())
        Fail("At {:.2f} s nothing covers the screen at {}, {} from its upper left corner", Clock::RealTime(),
             place % picture.width, place / picture.width);
}

void WatchForBare(Words&)
{
    constexpr double kEverySeconds = 2;
    // Being static, the watch is set up once, however often the verb is said, and it stays until
    // the process ends. The lambda is mutable because it keeps the time of its next look between
    // frames.
    static const FrameWork kWatch(Phase::Sweep, [next = Clock::RealTime() + kEverySeconds]() mutable {
        if (Clock::RealTime() < next)
            return;
        // Counted from the planned time and not from now, so the looks do not drift. After a long
        // frame several are due: if 2 was planned and it is 7, this frame and the next two all
        // look, until 8 is next.
        next += kEverySeconds;
        Guarded(FailWhereBare);
    });
}

void SaveShot(Words& words)
{
    // Joining an absolute path drops everything to its left, so such a path needs no case of its
    // own.
    Program::Get().Shoot(ProgramFolder().parent_path() / "shots" / words.Text());
}

const Verb kCheckScene{"check scene", "NAME", "this scene is up", Verb::Look, CheckScene};

const Verb kCheckShown{"check shown", "OBJECT", "it and all its ancestors are active", Verb::Look,
                       [](Words& words) { CheckActivity(words, true); }};

const Verb kCheckHidden{"check hidden", "OBJECT", "it is there, but not shown", Verb::Look,
                        [](Words& words) { CheckActivity(words, false); }};

const Verb kCheckAbsent{"check absent", "OBJECT", "there is no such object", Verb::Look, CheckAbsent};

const Verb kCheckTappable{"check tappable", "OBJECT", "a tap would work", Verb::Look, CheckTappable};

const Verb kCheckUntappable{"check untappable", "OBJECT", "it is hidden, covered or switched off", Verb::Look,
                            CheckUntappable};

const Verb kCheckText{"check text", "OBJECT TEXT", "it, or something in it, shows this text; * stands for anything",
                      Verb::Look, CheckText};

const Verb kCheckPlays{"check plays", "OBJECT ANIMATION [track N]", "its puppet plays this, or rests at the end of it",
                       Verb::Look, CheckPlays};

const Verb kNeverBare{"never bare", "",
                      "looks every 2 seconds, and fails if some of the screen has no picture. Small screens are fast",
                      Verb::Rule, WatchForBare};

const Verb kPrintObjects{"print objects", "[OBJECT]", "prints the tree", Verb::Look, PrintObjects};

const Verb kPrintTappables{"print tappables", "", "prints all that can be tapped now", Verb::Look, PrintTappables};

const Verb kShot{"shot", "FILE.png", "saves what the screen shows, in build/shots unless the path is absolute",
                 Verb::Look, SaveShot};

} // namespace
} // namespace desk
