/*
 * Reads a page's text file into a PageSource. The first line gives the kind of page, and each
 * later line sets a property or places a thing, whose pictures are loaded and whose words are
 * looked up in the library. Lines build on earlier ones: roles are checked against the kind, and
 * points of a figure need the figure's line before them. The two OnPage methods place shapes and
 * points by the same rule, so that points stay on the drawing.
 */
#include "tools/content/pages/page_source.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <tuple>

#include "tools/content/frame/disk.h"
#include "tools/content/packing/packing.h"
#include "tools/content/pages/palette.h"
#include "tools/content/pictures/svg.h"

namespace content {

namespace {

constexpr const char* kLibraryNames = "assets/_things/names.txt";
constexpr const char* kCovers = "/_pages/covers/";
constexpr const char* kNatureSeries = "6";
constexpr const char* kCoverId = "-1000";

struct KindName
{
    std::string_view name;
    PageSource::Kind kind;
};

constexpr KindName kKindNames[] = {{"cover", PageSource::Cover},   {"find", PageSource::Find},
                                   {"pair", PageSource::Pair},     {"dots", PageSource::Dots},
                                   {"colour", PageSource::Colour}, {"paint", PageSource::Paint},
                                   {"museum", PageSource::Museum}};

struct RoleName
{
    std::string_view name;
    Placed::Role role;
    std::vector<PageSource::Kind> kinds; ///< Empty for all.
};

// A role without kinds may lie on any page. Placed::Cover has no word here, since it comes from
// the option "behind".
const RoleName kRoleNames[] = {{"scenery", Placed::Scenery},
                               {"put", Placed::Prop},
                               {"ask", Placed::Asked, {PageSource::Find}},
                               {"twin", Placed::Twin, {PageSource::Pair}},
                               {"other", Placed::Other, {PageSource::Pair}},
                               {"figure", Placed::Figure, {PageSource::Dots, PageSource::Colour}},
                               {"exhibit", Placed::Exhibit, {PageSource::Museum}},
                               {"sample", Placed::Sample, {PageSource::Paint}}};

// Good for one Read, which moves the page out at its end.
class PageReader
{
public:
    explicit PageReader(Job& job) : mJob(job), mLibrary(ReadLines(job, kLibraryNames)) {}

    PageSource Read()
    {
        std::vector<Line> lines = ReadLines(mJob, mJob.Source());
        if (lines.empty())
            mJob.Fail(0, "the page is empty. Begin with its kind, such as \"find\".");
        mPage.kind = lines[0].OneOf(kKindNames, "kind of page").kind;
        lines[0].ExpectEnd();
        // A cover gets the same id whatever its file is called. Other pages are named after their
        // file.
        mPage.id = mPage.kind == PageSource::Cover ? kCoverId : mJob.Stem();
        // The series stands in the pack file beside the page. One matching line is enough, and
        // later lines cannot clear the flag.
        for (Line& line : ReadLines(mJob, fs::path(mJob.Source()).replace_filename(kPackFile)))
            mPage.isNature |= line.Take("series") && line.Take(kNatureSeries);
        std::for_each(lines.begin() + 1, lines.end(), [this](Line& line) { ReadLine(line); });
        return std::move(mPage);
    }

private:
    void ReadLine(Line& line)
    {
        // These texts take the rest of their line, so they return before the check for leftover
        // words.
        for (const auto& [word, text] :
             {std::pair("title", &mPage.title), {"opening", &mPage.opening}, {"ending", &mPage.ending}})
            if (line.Take(word))
                return void(*text = line.Rest());

        if (line.Take("speaker")) {
            mPage.speaker = line.OneOf(kSpeakers, "speaker");
        } else if (line.Take("dots")) {
            mPage.dotsWanted = line.Value("the number of dots", 3, 20);
        } else if (line.Take("close")) {
            mPage.closes = true;
        } else if (line.Take("dot")) {
            ReadSpots(line, mPage.dots);
        } else if (line.Take("field")) {
            ReadSpots(line, mPage.fields);
        } else if (line.Take("place")) {
            const std::string name = line.Word("the place's name, as in the hints");
            const auto [from, to] = ReadCorners(line);
            mPage.places.push_back({name, line.Number(), from, to});
        } else if (line.Take("sheet")) {
            std::tie(mPage.sheetFrom, mPage.sheetTo) = ReadCorners(line);
        } else {
            // An unknown word ends up here too, and is reported when it turns out to be no role.
            // ReadPlaced sees to the end of the line itself, since a sentence may follow.
            return ReadPlaced(line);
        }
        line.ExpectEnd();
    }

    static std::pair<Point, Point> ReadCorners(Line& line)
    {
        // Braces evaluate from left to right, so the numbers are taken in the order in which they
        // are written. The arguments of an ordinary call would have no such order.
        const Point from{line.Value("the left edge", 0, kPageWidth), line.Value("the top edge", 0, kPageHeight)};
        return {from, {line.Value("the right edge", 0, kPageWidth), line.Value("the bottom edge", 0, kPageHeight)}};
    }

    void ReadSpots(Line& line, std::vector<Spot>& spots) const
    {
        // These pointers lead into mPage.placed and are good here because nothing is placed during
        // the loop.
        const std::vector<const Placed*> figures = mPage.All(Placed::Figure);
        if (figures.empty())
            line.Fail("these are points of a figure. Write its line first.");
        do {
            const Point own{line.Value("x in the figure", 0, kThingSide), line.Value("y in the figure", 0, kThingSide)};
            // With several figures, the points belong to the latest one above the line.
            spots.push_back({figures.back()->OnPage(own), line});
        } while (!line.AtEnd());
    }

    void ReadPlaced(Line& line)
    {
        const RoleName& role = line.OneOf(kRoleNames, "word for what lies on a page (see docs/pages.md)");
        if (!role.kinds.empty() && !std::ranges::count(role.kinds, mPage.kind))
            line.Fail("this kind of page has no \"{}\". See docs/pages.md.", role.name);

        Placed placed{role.role, line};
        std::string file = line.Word("the thing's name");
        // A bare name comes from the library, which also gives the words. A file of the page's own
        // has none, so it can be only scenery or a prop.
        if (!file.ends_with(".svg"))
            file = LookUp(file, placed);
        else if (role.role != Placed::Scenery && role.role != Placed::Prop)
            line.Fail("the game needs words for it. Take a thing from the library.");
        // The shapes have to be there before the options are read, because "swap" recolours them.
        placed.shapes = ShapesOf(file, placed);
        std::string cover;
        // Scenery keeps the default place and size, for which OnPage changes nothing: the scale is
        // 400 / 400, and the two moves cancel out.
        if (role.role != Placed::Scenery) {
            placed.at = {line.Value("x", -200, kPageWidth + 200), line.Value("y", -200, kPageHeight + 200)};
            placed.size = line.Value("the size", 10, 1000);
        }
        // Options may come in any order and may be repeated. "behind" comes after them, and the
        // sentence last, because it takes all that is left.
        while (ReadOption(line, placed)) {
        }
        if (role.role != Placed::Scenery && line.Take("behind"))
            cover = kCovers + line.Word("what it hides behind") + ".svg";
        if (role.role == Placed::Scenery || role.role == Placed::Prop)
            line.ExpectEnd();
        placed.sentence = line.Rest();
        // The thing goes in first, because AddCover takes the last one placed as the thing to
        // hide, and what comes later lies on top.
        mPage.placed.push_back(std::move(placed));
        if (!cover.empty())
            AddCover(cover);
    }

    /// Lies on the foot of the last thing. The page's halves mirror each other's, for variety.
    void AddCover(const std::string& file)
    {
        // This reference may dangle once the cover is pushed, so all that is needed from it is
        // copied before.
        const Placed& hidden = mPage.placed.back();
        Placed cover{Placed::Cover, hidden.line};
        cover.shapes = ShapesOf(file, cover);
        cover.at = hidden.at;
        cover.size = hidden.size;
        // The page is 603 wide, so a cover at x 302 is mirrored and one at 301 is not. The hidden
        // thing's own flip and turn are not taken over.
        cover.flipped = hidden.at.x > kPageWidth / 2.;
        mPage.placed.push_back(std::move(cover));
    }

    static bool ReadOption(Line& line, Placed& placed)
    {
        if (line.Take("flip")) {
            placed.flipped = true;
        } else if (line.Take("stands")) {
            placed.stands = true;
        } else if (line.Take("turn")) {
            placed.turn = line.Value("the turn in degrees", -180, 180);
        } else if (line.Take("swap")) {
            const Family& from = line.OneOf(kFamilies, "family of colours");
            // A second swap works on the result of the first.
            const std::string swapped = Swapped(placed.shapes, from, line.OneOf(kFamilies, "family of colours"));
            if (swapped == placed.shapes)
                line.Fail("this changes no colour. Name a family that the picture has.");
            placed.shapes = swapped;
        } else {
            return false;
        }
        return true;
    }

    /// Fills in the thing's words, and gives its file.
    std::string LookUp(const std::string& name, Placed& placed) const
    {
        // Each entry is copied, because taking words uses a line up and the library serves many
        // lookups.
        for (Line entry : mLibrary) {
            if (!entry.Take(name))
                continue;
            placed.english = entry.Word("the English word");
            placed.chinese = entry.Word("the Chinese word");
            // Read only to get past it, so that the rest of the entry is the description.
            entry.Word("the measure word");
            placed.about = entry.Rest();
            return "/_things/" + name + ".svg";
        }
        // No value is returned after this, so the method relies on Fail not coming back.
        placed.line.Fail("there is no \"{}\" in {}. Add it, or take another thing.", name, kLibraryNames);
    }

    std::string ShapesOf(const std::string& file, const Placed& placed) const
    {
        const bool isScenery = placed.role == Placed::Scenery;
        const std::string path = mJob.Resolve(mJob.Source(), placed.line.Number(), file);
        return Nested(ReadSvg(mJob, path),
                      fmt::format("line{}-{}-", placed.line.Number(), fs::path(file).stem().string()),
                      isScenery ? kPageWidth : kThingSide, isScenery ? kPageHeight : kThingSide);
    }

    Job& mJob;
    const std::vector<Line> mLibrary;
    PageSource mPage;
};

} // namespace

std::string Placed::OnPage(const std::string& otherShapes) const
{
    const double scale = size / kThingSide;
    // SVG applies the transforms from right to left: the middle goes to the origin, is scaled and
    // mirrored there, then turned, and last moved to its place.
    const Point middle = role == Scenery ? at : Point{kThingSide / 2., kThingSide / 2.};
    return fmt::format("<g transform='translate({} {}) rotate({}) scale({} {}) translate({} {})'>{}</g>", at.x, at.y,
                       turn, flipped ? -scale : scale, scale, -middle.x, -middle.y, otherShapes);
}

// Must agree with the transform above, which mirrors before it turns. At (300, 400) with size 200,
// the own point (400, 200) lands on (400, 400), when flipped on (200, 400), and with a turn of 90
// on (300, 500). It measures from the middle of a thing's square, so it does not suit scenery.
Point Placed::OnPage(Point own) const
{
    const double x = (own.x / kThingSide - 0.5) * (flipped ? -size : size), y = (own.y / kThingSide - 0.5) * size;
    const double angle = turn * std::numbers::pi / 180;
    return {at.x + x * std::cos(angle) - y * std::sin(angle), at.y + x * std::sin(angle) + y * std::cos(angle)};
}

// In the order of placing, from the bottom up. The pointers hold only as long as `placed` does not
// change.
std::vector<const Placed*> PageSource::All(Placed::Role role) const
{
    std::vector<const Placed*> all;
    for (const Placed& one : placed)
        if (one.role == role)
            all.push_back(&one);
    return all;
}

PageSource ReadPageSource(Job& job)
{
    return PageReader(job).Read();
}

} // namespace content
