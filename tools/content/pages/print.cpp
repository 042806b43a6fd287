/*
 * Builds the printed page as SVG shapes, together with the targets that the game takes for
 * answers, and rejects pages that could not be played. Printer picks a method by the page's kind;
 * it checks the number of things, draws the scene in the order of the lines, and renders single
 * things into patches to measure them. Findings gather in one Print: `unsolved` is what the child
 * gets, and `solved` is filled for dots and colouring. Later lines lie above earlier ones, and the
 * checks of what covers what rest on that.
 */
#include "tools/content/pages/print.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <ranges>

#include "tools/content/pages/answer_area.h"
#include "tools/content/pictures/svg.h"

namespace content {

namespace {

// What can be played, in the page's units.
constexpr double kEdgeMargin = 14;        ///< Between a target and the edge of the page.
constexpr double kSmallestTarget = 36;    ///< Its longer side.
constexpr double kMostCovered = 0.6;      ///< Of a thing that is pointed at.
constexpr double kMostBoxShared = 0.25;   ///< Of the smaller of two things' rectangles.
constexpr double kShortestStretch = 72;   ///< Between two dots that follow each other.
constexpr double kNearestDots = 46;       ///< Between any two.
constexpr double kInkReach = 23;          ///< So far from a stretch the camera takes a crayon's line for that stretch.
constexpr double kMostInkBorrowed = 0.64; ///< With two thirds, a stretch that was left out would pass as drawn.
constexpr int kSmallestField = 2500;      ///< In square units.
constexpr double kSmallestSheet = 300;
constexpr size_t kQuestions = 8, kMostFields = 8;

constexpr double kDotNumberDistance = 30;
constexpr int kPlaqueSize = 22, kPlaqueDistance = 22; ///< Of an exhibit's name, below it.

// `at` is the middle of the text. SVG places text by its baseline, so it is lowered by 0.36 of the
// size, about 10 units at size 28.
std::string Text(Point at, int size, std::string_view text, std::string_view more = "")
{
    return fmt::format("<text x='{}' y='{}' font-size='{}' text-anchor='middle' font-family='LXGW WenKai' "
                       "font-weight='bold' fill='#33223F' {}>{}</text>",
                       at.x, at.y + size * 0.36, size, more, text);
}

// A common Chinese character takes three bytes in UTF-8, and one more character's width is left as
// margin. The name 花园小镇 has 12 bytes, so at size 76 its plaque is 76 * 5 = 380 wide and about 110
// high.
Point SizeOfPlaque(int size, const std::string& chinese)
{
    return {size * (chinese.size() / 3. + 1), size * 1.45};
}

std::string Plaque(Point at, int size, const std::string& chinese)
{
    const auto [width, height] = SizeOfPlaque(size, chinese);
    const auto card = [&](double lower, const char* colour) {
        return fmt::format("<rect x='{}' y='{}' width='{}' height='{}' rx='{}' fill='{}'/>", at.x - width / 2,
                           at.y - height / 2 + lower, width, height, height / 3, colour);
    };
    // The darker card is drawn first and a seventh of the size lower, so only its lower rim shows.
    return card(size / 7., "#F3DFC1") + card(0, "#FFF7E8") + Text(at, size, chinese);
}

std::string Contour(const Outline& outline, double width)
{
    return fmt::format("<path d='{}' fill='none' stroke='#6A5BBB' stroke-width='{}' stroke-linejoin='round'/>",
                       PathOf(outline), width);
}

std::string Star(Point at, uint32_t colour)
{
    const auto star = [&](uint32_t paint, int rim) {
        return fmt::format("<path transform='translate({0} {1})' d='M0 -14 L4 -5 L14 -4 L7 3 L9 13 L0 8 L-9 13 L-7 3 "
                           "L-14 -4 L-4 -5 Z' fill='#{2:06X}' stroke='#{2:06X}' stroke-width='{3}' "
                           "stroke-linejoin='round'/>",
                           at.x, at.y, paint, rim);
    };
    // The strokes reach 5 and 2.5 units beyond the same shape, which leaves a violet rim 2.5 wide
    // around the coloured star.
    return star(0x6A5BBB, 10) + star(colour, 5);
}

std::string ShadowOf(const Placed& thing)
{
    return thing.OnPage("<ellipse cx='200' cy='378' rx='130' ry='22' fill='#231C4B' fill-opacity='.2'/>");
}

// One pixel per unit of the page. That is why patches made from it can be measured against the
// limits above and their outlines printed without scaling.
Raster Rendered(const std::string& shapes)
{
    return Drawing(Framed(shapes, {}, {kPageWidth, kPageHeight}, kPageWidth, kPageHeight)).Render();
}

double AreaOf(Point from, Point to)
{
    // Without the clamping, two rectangles that are apart both across and down would get a
    // positive area from two negative sides.
    return std::max(0., to.x - from.x) * std::max(0., to.y - from.y);
}

/// A finger can't tell them apart.
bool AreTogether(const Outline& box, const Outline& other)
{
    // The overlap runs from the larger upper left to the smaller lower right corner. Boxes of 100
    // by 100 and 40 by 40 are together once they share more than 400 square units.
    const double shared = AreaOf({std::max(box[0].x, other[0].x), std::max(box[0].y, other[0].y)},
                                 {std::min(box[2].x, other[2].x), std::min(box[2].y, other[2].y)});
    return shared > kMostBoxShared * std::min(AreaOf(box[0], box[2]), AreaOf(other[0], other[2]));
}

// Also true for a point beyond the edge, whose distance is negative.
bool IsNearTheEdge(Point point)
{
    return std::min({point.x, point.y, kPageWidth - point.x, kPageHeight - point.y}) < kEdgeMargin;
}

Point PointBetween(Point from, Point to, double share)
{
    return {std::lerp(from.x, to.x, share), std::lerp(from.y, to.y, share)};
}

/// The share of the stretch before a dot along which the camera finds the ink of the other stretches.
double InkBorrowed(const Outline& dots, size_t stretch)
{
    // A stretch bears the index of the dot it ends in, so the first is 1. Take one of 72 units,
    // level, whose neighbours run straight on: 16 of its 51 points lie within reach at each end,
    // and 32 / 51 = 0.63 just passes. One more point, 33 / 51 = 0.647, would not.
    constexpr int kSteps = 50;
    const auto along = [&](size_t end, int step) {
        return PointBetween(dots[end - 1], dots[end], double(step) / kSteps);
    };
    int inked = 0;
    for (int step = 0; step <= kSteps; ++step) {
        const Point here = along(stretch, step);
        bool isInked = false;
        for (size_t other = 1; other < dots.size(); ++other)
            for (int there = 0; there <= kSteps && other != stretch; ++there)
                isInked |= std::max(std::abs(along(other, there).x - here.x),
                                    std::abs(along(other, there).y - here.y)) < kInkReach;
        inked += isInked;
    }
    return double(inked) / (kSteps + 1);
}

// The first stretch that could be left out. The way from the last dot back to the first is not
// looked at.
std::optional<size_t> NeedlessStretch(const Outline& dots)
{
    for (size_t stretch = 1; stretch < dots.size(); ++stretch)
        if (InkBorrowed(dots, stretch) > kMostInkBorrowed)
            return stretch;
    return {};
}

// Serves for a single Print, which Make moves out. Targets point at things in the PageSource, so
// that must outlive the Print. The code after a Fail counts on its not returning: PrintDots, for
// one, takes the first element of what Counted gives.
class Printer
{
public:
    Printer(Job& job, const PageSource& page) : mJob(job), mPage(page) {}

    Print Make()
    {
        if (mPage.placed.empty() || mPage.placed[0].role != Placed::Scenery)
            mJob.Fail(0, "the page has no ground. Name a scenery before all that lies on it.");
        switch (mPage.kind) {
        case PageSource::Cover: PrintCover(); break;
        case PageSource::Find: PrintFind(); break;
        case PageSource::Pair: PrintPair(); break;
        case PageSource::Dots: PrintDots(); break;
        case PageSource::Colour: PrintColour(); break;
        case PageSource::Paint: PrintPaint(); break;
        case PageSource::Museum: PrintMuseum(); break;
        }
        // Added last, so that the number lies over everything, as AddPointingTargets and
        // AddAnswerAreas assume.
        mPrint.unsolved += PageNumber();
        return std::move(mPrint);
    }

private:
    void PrintCover()
    {
        if (mPage.title.empty())
            mJob.Fail(0, "the cover has no title. Add a line such as \"title 花园小镇\".");
        mPrint.unsolved = Scene() + Plaque({kPageWidth / 2., 100}, 76, mPage.title);
    }

    void PrintFind()
    {
        // A nature page may ask for 2 to 8 things, any other for exactly 8.
        const std::vector<const Placed*> asked =
            Counted(Placed::Asked, "ask", mPage.isNature ? 2 : kQuestions, kQuestions);
        for (const Placed* thing : asked) {
            if (std::ranges::count(mPage.placed, thing->english, &Placed::english) > 1)
                thing->line.Fail("it lies on the page twice, and only one would count. Take the other away.");
            if (thing->sentence.empty() && !mPage.isNature)
                thing->line.Fail("the hint is missing. End the line with a sentence that says where to look.");
            if (!thing->sentence.empty() && mPage.isNature)
                thing->line.Fail("the nature book speaks no hints. Take the sentence away.");
        }
        mPrint.unsolved = Scene();
        // The order matters: AddAnswerAreas fills in the targets that AddPointingTargets has made,
        // and the hints are checked against their boxes.
        AddPointingTargets();
        AddAnswerAreas();
        if (!mPage.isNature)
            for (const PageTarget& target : mPrint.targets)
                ExpectWhereItsHintSays(*target.thing, target.outline);
    }

    void ExpectWhereItsHintSays(const Placed& thing, const Outline& box) const
    {
        const NamedPlace* told = nullptr; // Of 草地上 and 远处的草地上, the longer.
        for (const NamedPlace& place : mPage.places)
            if (thing.sentence.find(place.name) != std::string::npos &&
                (!told || place.name.size() > told->name.size()))
                told = &place;
        if (!told)
            thing.line.Fail(
                "its hint names none of the page's places. Add a line such as \"place 草地上 0 400 603 783\".");
        // Only the middle of the thing has to lie in the place, borders included. With the place 0
        // 400 603 783, a box from 100 300 to 200 460 fails, since its middle is at 150 380.
        const Point middle = PointBetween(box[0], box[2], 0.5);
        if (middle.x < told->from.x || middle.y < told->from.y || middle.x > told->to.x || middle.y > told->to.y)
            thing.line.Fail("its hint says {}, which line {} has elsewhere. Correct the hint, or move the thing.",
                            told->name, told->line);
    }

    void PrintPair()
    {
        const std::vector<const Placed*> twins = Counted(Placed::Twin, "twin", 2, 2);
        // Compares the thing's own shapes, rendered alike, so where and how large it lies on the
        // page makes no difference.
        const auto lookOf = [](const Placed* thing) {
            return Drawing(Framed(thing->shapes, {}, {kThingSide, kThingSide}, 100, 100)).Render().Png();
        };
        std::vector<std::string> looks{lookOf(twins[0])};
        if (lookOf(twins[1]) != looks[0])
            twins[1]->line.Fail("the twins differ. Take the same thing in the same colours.");
        // Each new look is added before it is counted and so finds itself once; more than one
        // means that an earlier look is the same. This also catches two others that match each
        // other.
        for (const Placed* other : Counted(Placed::Other, "other", 2, 2))
            if (std::ranges::count(looks, looks.emplace_back(lookOf(other))) > 1)
                other->line.Fail("this makes a second pair. Take another thing, or swap a colour.");
        mPrint.unsolved = Scene();
        AddPointingTargets();
    }

    void PrintMuseum()
    {
        Counted(Placed::Exhibit, "exhibit", 1, 12);
        mPrint.unsolved = Scene();
        AddPointingTargets();
        // The boxes grow only after AddPointingTargets has compared them, so names do not count
        // towards things being too close. A name of two characters makes a plaque 66 wide, and the
        // box then ends about 38 below the thing.
        for (auto& [box, thing, _] : mPrint.targets) {
            const Point plaque{(box[0].x + box[2].x) / 2, box[2].y + kPlaqueDistance};
            mPrint.unsolved += Plaque(plaque, kPlaqueSize, thing->chinese);
            // Who points at the word means the thing too.
            const Point size = SizeOfPlaque(kPlaqueSize, thing->chinese);
            box = Rectangle({std::min(box[0].x, plaque.x - size.x / 2), box[0].y},
                            {std::max(box[2].x, plaque.x + size.x / 2), plaque.y + size.y / 2});
        }
    }

    void PrintDots()
    {
        const Placed& figure = *Counted(Placed::Figure, "figure", 1, 1)[0];
        const Outline dots = DotsOf(figure);
        ExpectPlayable(dots, figure);

        mPrint.solved = Scene();
        // The figure gives way to a paper-coloured shape with a faint copy on it. Its stroke of
        // 104 reaches 52 units beyond the line through the dots, so the numbers, set 30 from their
        // dots, stand on paper.
        mPrint.unsolved = Scene([&](const Placed&) {
            return fmt::format("<path d='{}' fill='#FFF7E8' stroke='#FFF7E8' stroke-width='104' "
                               "stroke-linejoin='round'/><g opacity='.3'>{}</g>",
                               PathOf(dots), figure.OnPage());
        });
        // The way back to the first dot is printed for the child. It goes in before the dots, so
        // that they lie over its ends.
        if (mPage.closes)
            mPrint.unsolved += Contour({dots.back(), dots.front()}, 7);
        Outline numbers;
        for (size_t i = 0; i < dots.size(); ++i) {
            // PlaceOfNumber takes the count of earlier numbers for the index of its dot, so
            // exactly one number must be added per round.
            numbers.push_back(PlaceOfNumber(dots, numbers));
            mPrint.targets.push_back({{dots[i]}, &figure});
            mPrint.unsolved += fmt::format("<circle cx='{}' cy='{}' r='{}' fill='{}'/>", dots[i].x, dots[i].y,
                                           i == 0 ? 13 : 10, i == 0 ? "#FF7D62" : "#33223F");
            mPrint.unsolved += Text(numbers[i], 28, std::to_string(i + 1));
        }
    }

    // Dots given by hand take precedence; the wanted number matters only when there are none.
    Outline DotsOf(const Placed& figure) const
    {
        Outline dots;
        for (const Spot& dot : mPage.dots)
            dots.push_back(dot.at);
        if (dots.empty() && mPage.dotsWanted > 0)
            dots = DotsAlongEdge(figure);
        if (dots.size() < 3)
            figure.line.Fail("it has fewer than three dots. Add \"dots 8\", or lines such as \"dot 200 40\".");
        return dots;
    }

    /// They are set farther and farther apart until every stretch has to be drawn.
    Outline DotsAlongEdge(const Placed& figure) const
    {
        // Gaps up to about 28 units wide are closed, so that a figure of several near parts gets
        // one outline, and thin spurs are dropped. Only the largest piece gets dots.
        const std::vector<Patch> pieces = Patch(Rendered(figure.OnPage())).Tidied(14, 3).Pieces(kSmallestField);
        if (pieces.empty())
            return {};
        const Outline edge = pieces[0].Edge(1);
        // Tries 72, 78, 84 and so on. It must end, since a growing distance leaves Corners with
        // three dots at last. Three are returned even if one stretch is needless, and
        // ExpectPlayable then reports it.
        for (double apart = kShortestStretch;; apart += 6)
            if (Outline dots = Corners(edge, mPage.dotsWanted, apart); dots.size() <= 3 || !NeedlessStretch(dots))
                return dots;
    }

    static void ExpectPlayable(const Outline& dots, const Placed& figure)
    {
        for (size_t i = 0; i < dots.size(); ++i) {
            if (IsNearTheEdge(dots[i]))
                figure.line.Fail("dot {} is off the page. Move the figure, or make it smaller.", i + 1);
            // Dots that follow each other need 72 units, all other pairs 46. The last and the
            // first count as such another pair, even when the outline closes.
            for (size_t j = 0; j < i; ++j)
                if (const double least = j + 1 == i ? kShortestStretch : kNearestDots;
                    Distance(dots[i], dots[j]) < least)
                    figure.line.Fail("dots {} and {} are {:.0f} apart on the page, and need {}. Take fewer, or make "
                                     "the figure larger.",
                                     j + 1, i + 1, Distance(dots[i], dots[j]), least);
        }
        // The index of a stretch's last dot, counted from 0, equals the number of its first dot as
        // printed, so the message needs no other shift.
        if (const std::optional<size_t> stretch = NeedlessStretch(dots))
            figure.line.Fail("the way from dot {} to {} runs too near the others: it would pass without being drawn. "
                             "Take fewer dots, or move one.",
                             *stretch, *stretch + 1);
    }

    /// Beside its dot, as far as can be from all lines and earlier numbers, and most of all from the other dots.
    static Point PlaceOfNumber(const Outline& dots, const Outline& earlierNumbers)
    {
        // Tries 24 places, 15 degrees apart, on a circle round the dot. Crowding falls with the
        // fourth power of distance, and 80 is about 3 to the fourth, so another dot weighs about
        // as much as a point of a line three times nearer.
        constexpr int kDirections = 24, kSteps = 20, kWeightOfDots = 80;
        Outline taken = earlierNumbers, places;
        for (size_t i = 0; i < dots.size(); ++i)
            if (i != earlierNumbers.size())
                taken.insert(taken.end(), kWeightOfDots, dots[i]);
        // Each line is stood for by 20 points. The closing line is included whether or not it is
        // printed.
        for (size_t i = 0; i < dots.size(); ++i)
            for (int step = 0; step < kSteps; ++step)
                taken.push_back(PointBetween(dots[i], dots[(i + 1) % dots.size()], double(step) / kSteps));
        for (int direction = 0; direction < kDirections; ++direction) {
            const double angle = 2 * std::numbers::pi * direction / kDirections;
            const Point dot = dots[earlierNumbers.size()];
            places.push_back({std::clamp(dot.x + kDotNumberDistance * std::cos(angle), 18., kPageWidth - 18.),
                              dot.y + kDotNumberDistance * std::sin(angle)});
        }
        const auto crowding = [&](Point place) {
            double sum = 0;
            for (const Point& other : taken)
                sum += std::pow(Distance(place, other) + 1, -4);
            return sum;
        };
        return std::ranges::min(places, {}, crowding);
    }

    void PrintColour()
    {
        std::string figures;
        for (const Placed* figure : Counted(Placed::Figure, "figure", 1, kMostFields))
            figures += figure->OnPage();
        if (mPage.fields.empty() || mPage.fields.size() > kMostFields)
            mJob.Fail(0, "name 1 to {} fields, each by a point in it: \"field 200 180\".", kMostFields);

        mPrint.solved = Scene();
        mPrint.unsolved = Scene([](const Placed& figure) {
            std::string shapes = figure.OnPage(Bleached(figure.shapes));
            // Bleached shapes could hardly be told from pale ground, so each piece of 100 pixels
            // or more gets a contour, taken from the figure in its full colours.
            for (const Patch& piece : Patch(Rendered(figure.OnPage())).Pieces(100))
                shapes += Contour(piece.Edge(0.2), 4);
            return shapes;
        });
        // Only the figures are rendered, so the scenery's colours can't run into a field.
        const Raster coloured = Rendered(figures);
        std::vector<Patch> fields;
        std::string stars;
        for (const auto& [at, line] : mPage.fields) {
            // Must come before the pixel is read, for it also keeps the index within the raster.
            if (IsNearTheEdge(at))
                line.Fail("this field is off the page. Move the figure.");
            const Family& family = FamilyOf(coloured.Pixels()[int(at.y) * kPageWidth + int(at.x)] & 0xFFFFFF);
            // Comparing addresses works because both references come from FamilyOf. kFamilies is a
            // constant with a copy in each source file, so the address of an element taken here
            // would never match.
            const auto isOfFamily = [&](uint32_t colour) { return &FamilyOf(colour) == &family; };
            const auto holdsPoint = [at](const Patch& piece) { return piece.Has(at.x, at.y); };
            // Closes seams up to about 2 pixels wide, such as the blended rim between two tones of
            // one family, and cuts off thin spurs. What is left must hold 2500 pixels, as 50 by 50
            // does, and still contain the named point.
            const std::vector<Patch> pieces = Patch(coloured, isOfFamily).Tidied(1, 3).Pieces(kSmallestField);
            const auto field = std::ranges::find_if(pieces, holdsPoint);
            if (field == pieces.end())
                line.Fail("field {} has no stretch of one colour that is large enough for a crayon. Name another "
                          "point, or make the figure larger.",
                          fields.size() + 1);
            if (std::ranges::any_of(fields, holdsPoint))
                line.Fail("field {} is the same as an earlier one. Take it out.", fields.size() + 1);
            fields.push_back(*field);
            // The game gets a coarser outline than the one printed. The thing given is the page's
            // first figure, whichever figure the field lies in.
            mPrint.targets.push_back({field->Edge(1), mPage.All(Placed::Figure)[0]});
            mPrint.unsolved += Contour(field->Edge(0.2), 4);
            stars += Star(at, family.base);
        }
        // Stars wait until all contours are drawn, so that no later field's contour crosses them.
        // Their colour tells which crayon to take.
        mPrint.unsolved += stars;
    }

    void PrintPaint()
    {
        Counted(Placed::Sample, "sample", 2, 2);
        const Point from = mPage.sheetFrom, to = mPage.sheetTo;
        // Corners given in the wrong order make a negative side and fail here too. The sheet of
        // the example is 463 by 420.
        if (std::min(to.x - from.x, to.y - from.y) < kSmallestSheet)
            mJob.Fail(0, "the child needs {} each way to draw on. Add a line such as \"sheet 70 280 533 700\".",
                      kSmallestSheet);
        mPrint.targets.push_back({Rectangle(from, to)});
        const std::string sheet =
            fmt::format("x='{}' y='{}' width='{}' height='{}' rx='30'", from.x, from.y, to.x - from.x, to.y - from.y);
        mPrint.unsolved = Scene() + fmt::format("<rect {} fill='#FFF7E8' stroke='#8F82D8' stroke-width='7' "
                                                "stroke-linecap='round' stroke-dasharray='16 20'/>",
                                                sheet);
    }

    /// In the order of their lines.
    void AddPointingTargets()
    {
        // Relies on the order of the roles: Asked and all after it are targets.
        const auto isTarget = [](const Placed& one) { return one.role >= Placed::Asked; };
        const auto lowest = std::ranges::find_if(mPage.placed, isTarget);
        Patch above(Rendered(PageNumber()));
        // Goes from the last line up, so that `above` holds just what covers the thing at hand,
        // the page number included. Nothing below the lowest target can cover one, so it stops
        // there. Inserting at the front restores the order of the lines.
        for (auto one = mPage.placed.end(); one-- != lowest;) {
            const Patch patch(Rendered(one->OnPage()));
            if (isTarget(*one)) {
                // Has to run before the thing joins the targets and `above`, or it would be found
                // to be covered by itself.
                ExpectInSight(*one, patch, above);
                mPrint.targets.insert(mPrint.targets.begin(), {patch.Box(), &*one});
            }
            above.Add(patch);
        }
    }

    /// So that a finger on one thing is not praised for another.
    void AddAnswerAreas()
    {
        struct Seen
        {
            const Placed* thing;
            // Of the whole thing, while the patch below keeps only what shows of it.
            Outline box;
            Patch patch;
        };
        std::vector<Seen> all;
        Patch above(Rendered(PageNumber()));
        for (const Placed& one : mPage.placed | std::views::reverse) {
            const Patch patch(Rendered(one.OnPage()));
            // A thing more than 60 % covered is no rival for a finger. It still covers what lies
            // beneath it, as do the roles below Prop.
            const bool isHidden = patch.SharedWith(above) > kMostCovered * patch.Size();
            if (one.role >= Placed::Prop && !isHidden)
                all.emplace_back(&one, patch.Box(), patch.Without(above));
            above.Add(patch);
        }
        for (PageTarget& target : mPrint.targets) {
            // Always found, since ExpectInSight has already turned away targets that are covered
            // as much as that.
            const Seen& asked = *std::ranges::find(all, target.thing, &Seen::thing);
            std::vector<Outline> others;
            for (const Seen& other : all)
                if (!AreTogether(asked.box, other.box)) // Neither itself nor its rider.
                    others.push_back(other.patch.Box());
            target.area = AnswerArea(asked.patch, others);
            if (!target.area.empty())
                continue;
            // Asks again without any neighbours, to tell the two causes apart: if there is still
            // no area, the thing's own visible shape is to blame, else the things around it.
            if (AnswerArea(asked.patch, {}).empty())
                asked.thing->line.Fail(
                    "a tip would light a piece of the page that hardly shows it. Move it into one piece; "
                    "see docs/pages.md.");
            asked.thing->line.Fail("a finger could not tell it from the things around it. Move them apart.");
        }
    }

    void ExpectInSight(const Placed& thing, const Patch& patch, const Patch& above) const
    {
        const Outline box = patch.Box();
        // An empty patch has to fail first, because its box is inside out and its size is a
        // divisor below.
        if (patch.Size() == 0 || std::ranges::any_of(box, IsNearTheEdge))
            thing.line.Fail("it reaches the edge of the page. Move it in.");
        if (std::max(box[2].x - box[0].x, box[2].y - box[0].y) < kSmallestTarget)
            thing.line.Fail("it is too small to point at. Make it larger.");
        if (const double covered = double(patch.SharedWith(above)) / patch.Size(); covered > kMostCovered)
            thing.line.Fail("{:.0f} % of it is covered by later lines. Move it, or its line down.", 100 * covered);
        // The targets so far are those of later lines, so each pair is compared once.
        for (const auto& [other, otherThing, _] : mPrint.targets)
            if (AreTogether(box, other))
                thing.line.Fail("a finger could not tell it from the thing in line {}. Move them apart.",
                                otherThing->line.Number());
    }

    std::vector<const Placed*> Counted(Placed::Role role, std::string_view word, size_t fewest, size_t most) const
    {
        const std::vector<const Placed*> all = mPage.All(role);
        if (all.size() < fewest || all.size() > most)
            mJob.Fail(0, "there are {} lines \"{}\". Write {}.", all.size(), word,
                      fewest == most ? std::to_string(most) : fmt::format("{} to {}", fewest, most));
        return all;
    }

    /// All that lies on the page; if asked, with something else in the place of each figure.
    std::string Scene(const std::function<std::string(const Placed&)>& inPlaceOfFigure = nullptr) const
    {
        std::string shapes;
        for (const Placed& one : mPage.placed) {
            // A shadow falls on what earlier lines drew and lies beneath its own thing. It stays
            // when the figure is replaced, and it is not part of what the targets are measured by.
            if (one.stands)
                shapes += ShadowOf(one);
            shapes += one.role == Placed::Figure && inPlaceOfFigure ? inPlaceOfFigure(one) : one.OnPage();
        }
        return shapes;
    }

    // Also rendered on its own as the topmost thing on the page, so a target beneath it counts as
    // covered.
    std::string PageNumber() const
    {
        if (mPage.kind == PageSource::Cover)
            return "";
        return "<circle cx='564' cy='746' r='27' fill='#FFC23D'/>" + Text({564, 746}, 31, mPage.id);
    }

    Job& mJob;
    const PageSource& mPage;
    Print mPrint;
};

} // namespace

// The targets point into `page`, so it has to live as long as the result is used.
Print PrintOf(Job& job, const PageSource& page)
{
    return Printer(job, page).Make();
}

// `from` and `size` choose the part of the drawing in its own units, while width and height are
// the pixels it is scaled to.
std::string Framed(const std::string& shapes, Point from, Point size, int width, int height)
{
    return fmt::format("<svg xmlns='http://www.w3.org/2000/svg' width='{}' height='{}' viewBox='{} {} {} {}'>{}</svg>",
                       width, height, from.x, from.y, size.x, size.y, shapes);
}

// The points 10 20 and 30 20 give "M10.0 20.0 L30.0 20.0 Z". The Z closes the path, so an outline
// need not repeat its first point.
std::string PathOf(const Outline& outline)
{
    std::string path;
    for (const Point& point : outline)
        path += fmt::format("{}{:.1f} {:.1f} ", path.empty() ? 'M' : 'L', point.x, point.y);
    return path + "Z";
}

} // namespace content
