// One verb for each move on the table; docs/table.md has examples.

#include <algorithm>

#include "desktop/app/run_folder.h"
#include "desktop/doors/eyes/eyes_door.h"
#include "desktop/play/verb.h"
#include "desktop/vision/zelto_host.h"
#include "engine/base/failure.h"
#include "engine/storage/files.h"

namespace desk {
namespace {

// Braces evaluate from left to right, so X is read before Y. As arguments of an ordinary function
// call, the two could be read in either order.
Vec2 ReadPlace(Words& words)
{
    return {float(words.Number()), float(words.Number())};
}

// The index of the word becomes the Seat, so the words must stay in the order of its enumerators.
Seat ReadSeat(Words& words)
{
    return Seat(words.OneOf({"in-place", "too-far-left", "too-far-right", "missing"}));
}

// The names are gathered during the search, so that when no crayon matches, the message can list
// the whole box.
Rgb ReadColour(Words& words)
{
    const std::string name = words.Text();
    std::string known;
    for (const NamedColour& crayon : kCrayonBox) {
        if (crayon.name == name)
            return crayon.colour;
        known += fmt::format(" {}", crayon.name);
    }
    engine::Fail("There is no crayon \"{}\", only:{}", name, known);
}

// Fails when there is no page, so callers may use the result without testing it for null.
PagePtr OpenPage()
{
    PagePtr page = TheTable().Look().page;
    if (!page)
        engine::Fail("No book lies open on the table");
    return page;
}

/// The uppermost card with the face that is named next.
int ReadCardOnTable(Words& words)
{
    const std::string face = words.Text();
    const std::vector<Card> cards = TheTable().Look().cards;
    // The search starts at the end of the list, so of two cards with the same face the later one
    // is found.
    const auto card = std::ranges::find(cards.rbegin(), cards.rend(), face, &Card::face);
    if (card == cards.rend())
        engine::Fail("No card \"{}\" lies on the table", face);
    return card->id;
}

// Reads the deck, then faces up to the end of the line or the first "at" or "field". Those two
// words are therefore never taken for faces, and a place must come after the cards that it is
// meant for.
void LayCards(Words& words)
{
    const auto deck = Deck(words.OneOf({"letters", "pinyin", "numbers", "math", "food", "pieces"}));
    const std::optional<Board> board = TheTable().Look().board;
    // Stays empty without a board, so there is then no field to choose.
    const std::vector<Rect> fields = board ? FieldsOf(*board) : std::vector<Rect>();

    std::vector<std::string> faces;
    std::optional<Vec2> middle;
    std::optional<Rect> field;
    while (!words.Done() && !middle && !field) {
        if (words.Take("at"))
            middle = ReadPlace(words);
        else if (words.Take("field"))
            field = engine::At(fields, words.Integer());
        else
            faces.push_back(words.Text());
    }
    if (faces.empty())
        engine::Fail("Name at least one card");

    // Pieces without a place are laid one by one where the table says they belong. With "at" or
    // "field" they are arranged like other cards.
    if (deck == Deck::Pieces && !middle && !field) {
        for (const std::string& face : faces)
            TheTable().LayWhereMeant({deck, face});
        return;
    }
    // A named field wins. Otherwise cards go in a row if "at" gave its middle, if there is no
    // board, or if the deck is letters, pinyin or numbers, which must stay before Math in the
    // enum. So "lay food" goes into the first field of a board, but into a row around (0.5, 0.5)
    // on a bare table. value_or evaluates fields[0] even when a field was named, so the list must
    // not be empty in that branch.
    for (const Card& card : !field && (middle || !board || deck < Deck::Math)
                                ? ArrangeInRow(deck, faces, middle.value_or(Vec2{0.5f, 0.5f}))
                                : ArrangeInField(deck, faces, field.value_or(fields[0])))
        TheTable().Lay(card, !middle);
}

// Starts from the book and page that are wanted now. Words on the line replace both, so a book
// can't be named without its page.
void OpenBook(Words& words)
{
    Wanted wanted = TheTable().WhatIsWanted();
    if (!words.Done()) {
        wanted.bookId = words.Text();
        wanted.pageId = words.Text();
    }
    TheTable().Open(TheTable().shelf.Find(wanted.bookId, wanted.pageId));
}

void DrawLines(Words& words)
{
    // The width has to come before the places, because the loop takes the rest of the line as
    // pairs. After the colour, "width 0.02 0.1 0.5 0.9 0.5" draws one stroke from (0.1, 0.5) to
    // (0.9, 0.5), 0.02 wide.
    Crayon crayon{ReadColour(words)};
    if (words.Take("width"))
        crayon.width = float(words.Number());
    Polygon points{ReadPlace(words)};
    while (!words.Done())
        points.push_back(ReadPlace(words));
    TheTable().Draw(points, crayon);
}

// Both forms end in a fill that starts from one place. For "field N" that place is looked up in
// the open page, so this form fails without a book.
void FillIn(Words& words)
{
    const Rgb colour = ReadColour(words);
    if (!words.Take("field"))
        return TheTable().Fill(ReadPlace(words), colour);
    TheTable().Fill(PlaceInField(*OpenPage(), engine::At(OpenPage()->fields, words.Integer())), colour);
}

// Service, type and code are read in statements of their own, because the arguments of a call may
// be evaluated in any order and the words would get mixed up.
void FailRecogniser(Words& words)
{
    using Bits = Zelto::ServiceBits;
    // Parallel to the words read below: "card" has index 4 and selects SERVICE_CARD. A new service
    // needs its place in both lists.
    constexpr int64_t kServices[] = {Bits::SERVICE_BOOK,       Bits::SERVICE_PAINT, Bits::SERVICE_LINE,
                                     Bits::SERVICE_COLOR,      Bits::SERVICE_CARD,  Bits::SERVICE_ANIMAL,
                                     Bits::SERVICE_ANIMAL_MATH};
    const int64_t service = kServices[words.OneOf({"book", "paint", "line", "color", "card", "animal", "math"})];
    // The index itself becomes the ExceptionType, so "network" is the type with value 1. The order
    // of the words must match those values.
    const auto type = Zelto::ExceptionType(
        words.OneOf({"unknown", "network", "server", "internal", "too-many", "argument", "pipeline"}));
    // Without a number, the failure is that the pipeline had no result. A given number is
    // converted as it is, without a check that such a code exists.
    const auto code =
        words.Done() ? Zelto::ExceptionCode::SERVICE_PIPELINE_NO_RESULT : Zelto::ExceptionCode(words.Integer());
    zeltohost_fail_next(service, type, code);
}

// These entries are built at program start, before there is a table. Each action therefore asks
// TheTable() when it runs and must not keep a reference from earlier.
const Verb kTableVerbs[] = {
    {"table clear", "", "takes everything off the table", Verb::Setting, [](Words&) { TheTable().Clear(); }},
    {"table push", "X Y", "moves all cards alike in the camera's view, as when somebody pushes the tablet",
     Verb::Setting, [](Words& words) { TheTable().PushCards(ReadPlace(words)); }},
    {"mirror", "in-place|too-far-left|too-far-right|missing", "says how the mirror sits", Verb::Lasting,
     [](Words& words) { TheTable().SetMirror(ReadSeat(words)); }},
    {"light", "clean|good|kitchen|bad", "says in what light drawings are photographed", Verb::Lasting,
     [](Words& words) {
         // The index is converted to Light, so these words too follow the order of the
         // enumerators.
         TheTable().SetLight(Light(words.OneOf({"clean", "good", "kitchen", "bad"})));
     }},
    {"hand", "still|moving", "keeps a hand moving over the table, or ends that", Verb::Setting,
     [](Words& words) {
         // The index serves as a bool: "still" is 0 and ends the movement, "moving" is 1 and
         // starts it.
         TheTable().SetHandBusy(words.OneOf({"still", "moving"}));
     }},

    {"book open", "[BOOK PAGE]", "lays a book down, open at this page or at the one that the game expects",
     Verb::Setting, OpenBook},
    {"book turn", "[PAGES]", "turns one page, or so many; backwards if negative", Verb::Setting,
     [](Words& words) { TheTable().TurnPages(words.Done() ? 1 : words.Integer()); }},
    {"point", "X Y", "puts a finger on this place of the open page, or of the table if no book lies there",
     Verb::Setting,
     [](Words& words) { TheTable().Point(TheTable().Look().page ? PageToTable(ReadPlace(words)) : ReadPlace(words)); }},
    {"point away", "", "takes the finger off", Verb::Setting, [](Words&) { TheTable().Point({}); }},

    {"draw", "COLOUR [width W] X Y [X Y …]", "draws one stroke through these places of the page", Verb::Setting,
     DrawLines},
    {"draw fill", "COLOUR (X Y | field N)", "colours in from this place, or the page's field N", Verb::Setting, FillIn},
    {"draw picture", "FILE [area N]", "fits a PNG, JPEG or SVG into the page's drawing area", Verb::Setting,
     [](Words& words) {
         // The file comes first on the line, so it is read before the optional area. Without
         // "area" the picture goes into area 0.
         Picture picture = Picture::FromFile(words.File());
         TheTable().CopyPicture(std::move(picture), words.Take("area") ? words.Integer() : 0);
     }},
    {"draw undo", "", "takes the last mark back", Verb::Setting, [](Words&) { TheTable().Undo(); }},
    {"draw erase", "", "rubs out all that is drawn on the page", Verb::Setting, [](Words&) { TheTable().Erase(); }},

    {"board", "number|plus|puzzle|feeding [too-far-left|too-far-right]", "lays a board down, or shifts it",
     Verb::Setting,
     [](Words& words) {
         // Read before the call, because the seat may follow on the same line: "plus too-far-left"
         // lays the plus board too far to the left. Without a seat the board lies right.
         const auto board = Board(words.OneOf({"number", "plus", "puzzle", "feeding"}));
         TheTable().LayBoard(board, words.Done() ? Seat::Right : ReadSeat(words));
     }},
    {"lay", "letters|pinyin|numbers|math|food|pieces FACE… [at X Y | field N]",
     "lays cards edge to edge, with a gap for each _, and pieces where they belong", Verb::Setting, LayCards},
    {"card move", "FACE X Y", "moves a card or piece", Verb::Setting,
     [](Words& words) {
         // The face must be read before X and Y, hence the separate statement. If no such card is
         // there, this fails before anything is moved.
         const int card = ReadCardOnTable(words);
         TheTable().Move(card, ReadPlace(words));
     }},
    {"card take", "FACE", "takes a card or piece off", Verb::Setting,
     [](Words& words) { TheTable().Take(ReadCardOnTable(words)); }},
    {"card take all", "", "takes all cards and pieces off", Verb::Setting, [](Words&) { TheTable().TakeAllCards(); }},

    {"shot table", "FILE.png", "saves what the camera sees, where shot would", Verb::Look,
     [](Words& words) {
         // The name is taken relative to the folder "shots" next to the program's own folder. The
         // picture is made anew from the table as it lies now.
         engine::WriteFile(ProgramFolder().parent_path() / "shots" / words.Text(), EncodePng(CameraPicture()));
     }},
    {"vision fail",
     "book|paint|line|color|card|animal|math unknown|network|server|internal|too-many|argument|pipeline [CODE]",
     "lets the recogniser's next detection fail", Verb::Setting, FailRecogniser},
    {"vision slower", "TIMES", "every look takes so many times as long", Verb::Lasting,
     [](Words& words) { zeltohost_set_slowness(words.Number()); }},
    {"vision errs", "SHARE [seed N]",
     "each look misses that share of all cards and fingertips, takes half as many cards for others, and shakes",
     Verb::Lasting,
     [](Words& words) {
         // The share stands before the optional seed and so is read first. The seed is 1 unless
         // the line names another.
         const double share = words.Number();
         zeltohost_set_eyesight(share, words.Take("seed") ? uint32_t(words.Integer()) : 1);
     }},
};

} // namespace
} // namespace desk
