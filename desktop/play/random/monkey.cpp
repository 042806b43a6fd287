#include "desktop/play/random/monkey.h"

#include <algorithm>
#include <cstdio>

#include "desktop/doors/backend/local_backend.h"
#include "desktop/doors/eyes/eyes_door.h"
#include "desktop/host/desk_host.h"
#include "desktop/host/thumb.h"
#include "desktop/play/answering.h"
#include "desktop/play/verbs/object_path.h"
#include "engine/scene/find_by_class.h"
#include "engine/scene/scene.h"
#include "engine/ui/text.h"
#include "engine/widgets/input_field.h"

namespace desk {

using namespace engine;

namespace {

/// The shares of its moves; the rest of them are taps on widgets.
struct Temper
{
    double tapsAnywhere, swipes, disturbsDevice, disturbsTable, playsAlong, watches;
    double longestWait;
    /// Against 3 for a widget that it has not tapped yet.
    double appealOfExits, appealOfLikes, appealOfShuns;
    /// Low, because a story takes minutes and its back button is in reach all the time.
    double appealOfLeavingLevel;
};

/// In the order of the moods.
constexpr Temper kTempers[] = {
    {.08, .12, .12, .08, .06, .04, 1.2, .5, 4, .1, .008},
    {.02, .05, .02, .02, .20, .15, 2, .3, 30, .01, .002},
    {.05, .05, 0, 0, 0, .05, 1.5, 20, 1, 1, 20},
};

/// Of the waits after a move: those in which the screen has no time to answer.
constexpr double kShareOfHaste = 0.25;
constexpr double kShareOfRightAnswers = 0.75;
constexpr double kAppealOfWaitingForExit = 30;

constexpr std::string_view kExits[] = {"*Back", "Back*", "back*", "*Close*", "close*", "Skip*", "Cancel", "homeBtn"};
/// Elsewhere a button of this name ends a level, or pauses it.
constexpr std::string_view kExitPaths[] = {"Bg/ReturnBtn", "Map_1/ReturnBtn"};
constexpr std::string_view kQuitButton = "Disagree";
/// With these a developer ends a game at any moment, also when it is not ready for that.
constexpr std::string_view kTestButtons = "test*";

/// As a playthrough names it: its path, and which of several it is.
std::string WordsFor(const Object& object)
{
    const std::string path = "/" + object.Path();
    std::vector<Ref<Object>> alike = ObjectsAt(path);
    std::erase_if(alike, [](const Ref<Object>& other) { return !other->IsActive(); });
    const auto place = std::ranges::find(alike, &object, &Ref<Object>::get) - alike.begin();
    return alike.size() > 1 ? fmt::format("\"{}\" nth {}", path, place + 1) : fmt::format("\"{}\"", path);
}

/// A level select's back button takes seconds to slide in, and its levels can be tapped before.
bool IsBackButtonOnItsWay(const Monkey::Tappables& tappables)
{
    return !IsInLevel() && std::ranges::any_of(ObjectsAt("NaviBack"), [&](const Ref<Object>& button) {
        return button->IsActive() && FindByClass(*button, "Zelto.SlideButton") &&
               !std::ranges::count(tappables, button);
    });
}

} // namespace

bool IsInLevel()
{
    return Scene::HasMark(Scene::Name(), "level");
}

Monkey::Monkey(Character character, std::function<void(const std::string&)> play)
    : mCharacter(std::move(character)), mPlay(std::move(play)), mDice(mCharacter.seed)
{
}

void Monkey::Move(Mood mood, const Tappables& tappables)
{
    const Temper& temper = kTempers[int(mood)];
    double lot = Between(0, 1);
    const auto comesUp = [&](double share) { return (lot -= share) < 0; };

    if (comesUp(temper.tapsAnywhere))
        mPlay("tap at " + AnyPlace());
    else if (comesUp(temper.swipes))
        Swipe();
    else if (comesUp(temper.disturbsDevice))
        DisturbDevice();
    else if (comesUp(temper.disturbsTable))
        DisturbTable();
    else if (comesUp(temper.playsAlong))
        PlayAlong();
    else if (!comesUp(temper.watches) && !(Chance(kShareOfRightAnswers) && SolveGate(tappables)))
        TapSomething(mood, tappables);

    mPlay(Chance(kShareOfHaste) ? fmt::format("wait {} frames", 1 + mDice.Bits() % 4)
                                : fmt::format("wait {:.2f}", Between(0.1, temper.longestWait)));
}

// Widgets draw lots against doing nothing, so that a story is watched although its back button is all there is to tap.
void Monkey::TapSomething(Mood mood, const Tappables& tappables)
{
    Ref<Object> chosen;
    double sum = mood != Mood::Homeward ? 0.5 : IsBackButtonOnItsWay(tappables) ? kAppealOfWaitingForExit : 0;
    for (const Ref<Object>& object : tappables)
        if (const double appeal = Appeal(mood, *object); appeal > 0 && Chance(appeal / (sum += appeal)))
            chosen = object;
    if (!chosen)
        return;

    ++mTapsOnPath[chosen->Path()];
    if (chosen->Find<InputField>())
        FillIn(*chosen);
    else
        mPlay("tap " + WordsFor(*chosen));
}

double Monkey::Appeal(Mood mood, const Object& widget) const
{
    const std::string path = widget.Path();
    const Temper& temper = kTempers[int(mood)];
    const auto endsInOneOf = [&](const std::vector<std::string>& ends) {
        return std::ranges::any_of(ends, [&](const std::string& end) { return Matches("*/" + end, "/" + path); });
    };
    if (widget.name == kQuitButton && (mood == Mood::Homeward || !mCharacter.mayQuit))
        return 0;
    if (Matches(kTestButtons, widget.name))
        return 0;
    if (endsInOneOf(mCharacter.likes) && mood != Mood::Homeward)
        return temper.appealOfLikes;
    double appeal =
        3 / (1 + std::sqrt(mTapsOnPath.contains(path) ? mTapsOnPath.at(path) : 0)); // what is known gets dull
    if (std::ranges::any_of(kExits, [&](std::string_view exit) { return Matches(exit, widget.name); }) ||
        std::ranges::any_of(kExitPaths, [&](std::string_view exit) { return path.ends_with(exit); }))
        appeal = IsInLevel() ? temper.appealOfLeavingLevel : temper.appealOfExits;
    if (endsInOneOf(mCharacter.shuns) && mood != Mood::Homeward)
        appeal = std::min(appeal, temper.appealOfShuns);
    return appeal;
}

void Monkey::FillIn(const Object& field)
{
    const std::map<std::string, std::string> kRightTexts = {{"PhoneInput", LocalBackend::kTestPhone},
                                                            {"CodeInput", LocalBackend::Options().loginCode}};
    if (kRightTexts.contains(field.name) && Chance(kShareOfRightAnswers))
        return mPlay(fmt::format("set {} {}", WordsFor(field), kRightTexts.at(field.name)));

    // The press may close the page, and then what is typed goes nowhere.
    mPlay("tap " + WordsFor(field));
    mPlay(fmt::format("key text {}", OneOf({"1", "13912345678", "654321", "小熊", "\" \"", "../a", "<color=#", "%s{}",
                                            "🐻🐻🐻🐻🐻🐻🐻🐻🐻🐻🐻🐻🐻🐻🐻🐻🐻🐻🐻🐻", "\"\\\"\\\\\""})));
    if (Chance(0.5))
        mPlay(fmt::format("key {}", OneOf({"backspace", "enter"})));
}

// One digit a move: whatever else happens in between is part of the game.
bool Monkey::SolveGate(const Tappables& tappables)
{
    for (const Ref<Object>& key : tappables) {
        const Ref<Text> formula = key->Find<Text>("../../Math/Formula");
        int a = 0, b = 0, c = 0;
        if (!formula || std::sscanf(formula->text.c_str(), "%d × %d + %d", &a, &b, &c) != 3)
            continue;
        const std::string answer = std::to_string(a * b + c), given = formula->Get<Text>("../Result")->text;
        if (given.size() < answer.size() && key->name == fmt::format("Key{}", answer[given.size()])) {
            mPlay("tap " + WordsFor(*key));
            return true;
        }
    }
    return false;
}

void Monkey::Swipe()
{
    const std::string from = Chance(0.5) ? "0.5 0.5" : AnyPlace(), to = AnyPlace();
    mPlay(fmt::format("swipe {} to {} in {:.2f}", from, to, Between(0.02, 0.6)));
}

void Monkey::DisturbDevice()
{
    switch (mDice.Bits() % 10) {
    case 0: return mPlay("turn tablet");
    case 1: return mPlay(fmt::format("hitch {:.2f}", Between(0.05, 0.33)));
    case 2: return mPlay(fmt::format("network {}", OneOf({"off", "dead"})));
    case 3: mPlay("network on"); return mPlay("backend mend");
    case 4: mPlay("pause"); return mPlay(fmt::format("return after {}", OneOf({"1", "60", "3600", "90000"})));
    case 5:
        if (Chance(0.1))
            return mPlay("backend expire");
        return mPlay(fmt::format("backend fault / times 2 {}",
                                 OneOf({"slow 2", "slow 8", "refuse", "cut", "status 500", "code 1", "nonsense"})));
    case 6:
        return mPlay(std::string(OneOf({"permission ask", "permission refused", "backend upgrade offered",
                                        "backend upgrade none", "delay worker 1", "delay worker 0"})));
    case 7: return mPlay(TheThumb().Pixel() ? "thumb away" : "thumb " + AnyPlace());
    default:
        // On the home screen the second press quits.
        if (Scene::Name() == kHomeScene && !mCharacter.mayQuit)
            return;
        mPlay("key back");
        if (mCharacter.mayQuit && Chance(0.3))
            mPlay("key back");
    }
}

void Monkey::DisturbTable()
{
    const Shelf& shelf = TheTable().shelf;
    switch (mDice.Bits() % 9) {
    case 0:
        if (Chance(0.5))
            return mPlay(fmt::format("camera {}", OneOf({"there", "there", "away", "forgetful"})));
        return mPlay(fmt::format("mirror {}", OneOf({"in-place", "too-far-left", "too-far-right", "missing"})));
    case 1: return mPlay(fmt::format("hand {}", OneOf({"moving", "still"})));
    case 2: return mPlay(Chance(0.5) ? "point " + AnyPlace() : "point away");
    case 3: return mPlay(std::string(OneOf({"table clear", "lay letters a b c", "lay numbers 1 + 2", "board plus"})));
    case 4: {
        if (!IsInLevel())
            return; // failures would pile up
        const std::string_view service = OneOf({"book", "paint"});
        return mPlay(fmt::format("vision fail {} {}", service, OneOf({"network", "internal", "pipeline"})));
    }
    case 5: return TheTable().Look().page ? mPlay("draw erase") : void();
    case 6: return Scribble();
    case 7: {
        if (TheTable().Look().cards.empty())
            return;
        const Vec2 way{mDice.Between(-0.05f, 0.05f), mDice.Between(-0.05f, 0.05f)};
        return mPlay(fmt::format("table push {:.3f} {:.3f}", way.x, way.y));
    }
    default:
        const std::string book = OneOf(shelf.Books());
        if (const std::vector<std::string> pages = shelf.Pages(book); !pages.empty())
            mPlay(fmt::format("book open {} {}", book, OneOf(pages)));
    }
}

// The next thing that stands between the child and the game.
void Monkey::PlayAlong()
{
    const Layout table = TheTable().Look();
    if (Chance(0.3)) {
        mPlay("network on");
        mPlay("backend mend");
        mPlay("permission granted");
    }
    if (table.mirror != Seat::Right)
        mPlay("mirror in-place");
    if (GetDeskHost().IsCameraAway())
        mPlay("camera there");
    if (table.handIsBusy)
        mPlay("hand still");
    // After what the monkey has spoilt, the game may never offer the button that a move waits for.
    if (const Wish wish = CurrentWish(); !wish.right.empty())
        Answerer{mPlay}.Fulfil(wish, Chance(kShareOfRightAnswers));
}

void Monkey::Scribble()
{
    const PagePtr page = TheTable().Look().page;
    if (!page)
        return;
    const Rect area = page->drawingAreas.empty() ? Rect{{0, 0}, {1, 1}} : BoundsOf(OneOf(page->drawingAreas));
    std::string line = fmt::format("draw {}", OneOf(kCrayonBox).name);
    for (int points = 1 + int(mDice.Bits() % 8); points > 0; --points) {
        const Vec2 point{mDice.Between(area.min.x, area.max.x), mDice.Between(area.min.y, area.max.y)};
        line += fmt::format(" {:.2f} {:.2f}", point.x, point.y);
    }
    mPlay(line);
}

std::string Monkey::AnyPlace()
{
    const Vec2 place{mDice.Between(0, 1), mDice.Between(0, 1)};
    return fmt::format("{:.3f} {:.3f}", place.x, place.y);
}

} // namespace desk
