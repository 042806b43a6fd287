/*
 * Makes a puppet from a script and an SVG: pictures that hold the cut-out pieces, and a text with
 * the figure's data followed by all the scripts. The scripts are read first, because what the
 * animations move decides how the drawing is cut. PuppetMaker fills one Figure step by step:
 * parts, then joints, then pictures, then pieces, and the text is written last. Pieces get their
 * places in the pictures either from the shelves or from "pin" lines.
 */
#include "tools/content/puppets/puppets.h"

#include <algorithm>
#include <map>
#include <set>

#include "engine/base/failure.h"
#include "tools/content/frame/disk.h"
#include "tools/content/pictures/svg.h"
#include "tools/content/puppets/cut_out.h"

namespace content {

using engine::Figure;
using engine::Phrase;
using engine::Rect;
using engine::Vec2;

namespace {

constexpr const char* kStockMotions = "assets/_stock.motions";
constexpr int kLargestAtlas = 4096;
/// Transparent pixels around each piece, so that it has a soft edge and no neighbour shows when it is drawn small.
constexpr int kPieceMargin = 4;
constexpr int kMostPinnedPixels = 2048;

/// A piece of the figure before it has its place in a picture.
struct Cutting
{
    std::vector<CutOut::Shape> shapes;
    Figure::Piece piece;
    int x = 0, y = 0, width = 0, height = 0; ///< Pixels, from the top left.
    bool pinned = false;
};

/// Puts the cuttings on shelves, the tallest first, into pictures that are numbered from `picture` on.
void Shelve(std::vector<Cutting*> cuttings, int picture)
{
    // Cuttings of equal height keep their order, so the same input gives the same layout.
    std::ranges::stable_sort(cuttings, std::greater(), &Cutting::height);
    double area = 0;
    int width = 0;
    for (const Cutting* cutting : cuttings) {
        area += cutting->width * cutting->height;
        width = std::max(width, cutting->width);
    }
    // Aims at a picture somewhat wider than high: a total area of 1,000,000 gives a width of 1200.
    // No cutting may be wider than kLargestAtlas, or the clamp's limits would be crossed; Cut
    // makes sure of that.
    width = std::clamp(int(std::sqrt(area) * 1.2), width, kLargestAtlas);

    int x = 0, top = 0, bottom = 0;
    for (Cutting* cutting : cuttings) {
        // The tallest come first, so the first cutting on a shelf sets its height and the next
        // shelf starts right below.
        if (x + cutting->width > width)
            x = 0, top = bottom;
        if (top + cutting->height > kLargestAtlas)
            ++picture, x = top = bottom = 0;
        cutting->piece.picture = picture;
        cutting->x = std::exchange(x, x + cutting->width);
        cutting->y = top;
        bottom = std::max(bottom, top + cutting->height);
    }
}

class PuppetMaker
{
public:
    explicit PuppetMaker(Job& job) : mJob(job) {}

    void Make()
    {
        ReadScripts();
        const CutOut cutOut = ReadFigure();
        mFigure.frame = cutOut.Frame();
        mFigure.parts = cutOut.Parts();
        RejectTwins();
        for (const Phrase& line : mSettings["joint"])
            SetJoint(cutOut, line);
        // If several lines pin the same part, the last one counts.
        for (const Phrase& line : mSettings["pin"])
            for (const int part : PartsOf(line))
                mPins[part] = &line;

        std::vector<Cutting> cuttings = Cut(cutOut);
        if (cuttings.empty())
            mJob.Fail(0, "the figure draws nothing.");
        // Must come before the pieces are copied into the figure, as it fills in their picture and
        // source.
        WritePictures(cutOut, cuttings);
        for (const Cutting& cutting : cuttings)
            mFigure.pieces.push_back(cutting.piece);
        mJob.Write(mJob.Stem() + ".puppet", mFigure.Lines() + mText);
    }

private:
    // The puppet's own script is read twice: alone for its settings, then together with the others
    // for the animations. Settings in the stock or used files therefore have no effect here.
    void ReadScripts()
    {
        engine::Script own;
        own.Read(mJob.Source(), mJob.Read(mJob.Source()));
        // Creates an empty entry for each known setting, so that the lookup below can tell an
        // unknown word.
        for (const char* known : {"figure", "use", "origin", "scale", "detail", "joint", "pin"})
            mSettings[known];
        for (const Phrase& line : own.settings) {
            if (!mSettings.contains(line.words[0]))
                line.Reject("an animation needs a colon, as in \"idle 2.4: breathe\"; the settings are figure, use, "
                            "origin, scale, detail, joint and pin");
            mSettings[line.words[0]].push_back(line);
        }

        std::vector<std::string> files{kStockMotions};
        for (const Phrase& line : mSettings["use"])
            files.push_back(mJob.Resolve(mJob.Source(), 0, line.Word(1)));
        files.push_back(mJob.Source());
        for (const std::string& file : files) {
            const std::string text = mJob.Read(file);
            mScript.Read(file, text);
            // The line break keeps the last line of one file apart from the first of the next.
            mText += text + "\n";
        }
    }

    // The last line with this setting wins; null if there is none.
    const Phrase* Setting(const char* name) { return mSettings[name].empty() ? nullptr : &mSettings[name].back(); }

    // A setting that isn't given counts as 1. Zero has to be refused, since Cut divides by the
    // detail.
    float Factor(const char* name)
    {
        const Phrase* line = Setting(name);
        if (line && line->Number(1) <= 0)
            line->Reject("the number must be above 0");
        return line ? line->Number(1) : 1;
    }

    CutOut ReadFigure()
    {
        std::string name = Setting("figure") ? Setting("figure")->Word(1) : mJob.Stem() + ".svg";
        // A file with an underscore in front is preferred if it lies beside the script, but only
        // when no "figure" line names one.
        if (!Setting("figure") && fs::exists(fs::path(mJob.Source()).replace_filename("_" + name)))
            name.insert(0, "_");
        pugi::xml_document svg = ReadSvg(mJob, mJob.Resolve(mJob.Source(), 0, name));

        Vec2 origin;
        if (const Phrase* line = Setting("origin"))
            origin = line->Word(1) == "center" ? CutOut::ViewBoxOf(svg.child("svg")).Center()
                                               : Vec2{line->Number(1), line->Number(2)};
        return {std::move(svg), origin, Factor("scale")};
    }

    // Never returns an empty list: a line that matches no part is rejected.
    std::vector<int> PartsOf(const Phrase& line) const
    {
        const std::vector<int> parts = engine::FindParts(mFigure.ScriptParts(), line.Word(1));
        if (parts.empty())
            line.Reject(fmt::format("there is no part \"{}\"", line.words[1]));
        return parts;
    }

    /// What moves may be drawn outside the frame and come in.
    Rect Surroundings() const
    {
        // Three times the frame in each direction: a frame from 0 to 100 gives -100 to 200.
        return {mFigure.frame.min - mFigure.frame.Size(), mFigure.frame.max + mFigure.frame.Size()};
    }

    void SetJoint(const CutOut& cutOut, const Phrase& line)
    {
        for (const int part : PartsOf(line)) {
            Vec2& joint = mFigure.parts[part].joint;
            if (const std::string& where = line.Word(2); where == "center" || where == "bottom" || where == "top") {
                // Measures the part together with all parts inside it. In the figure's space y
                // runs up, so the top is the larger y.
                const Rect bounds = cutOut.Bounds(cutOut.ShapesInside(part), Surroundings());
                joint = {bounds.Center().x, where == "top"      ? bounds.max.y
                                            : where == "bottom" ? bounds.min.y
                                                                : bounds.Center().y};
            } else {
                // The script gives the place in the SVG's own units.
                joint = cutOut.FromSvg({line.Number(2), line.Number(3)});
            }
        }
    }

    /// By the part's number.
    std::vector<bool> Moving() const
    {
        std::vector<bool> moves(mFigure.parts.size());
        for (const engine::Animation& animation : mScript.Animations(mFigure.ScriptParts()))
            animation.MarkParts(moves);
        return moves;
    }

    /// What is meant for one of two parts with the same name would happen to both.
    void RejectTwins() const
    {
        const std::vector<bool> moves = Moving();
        std::set<std::string> names;
        // Parts that no animation moves may share a name.
        for (size_t part = 0; part < moves.size(); ++part)
            if (moves[part] && !names.insert(mFigure.parts[part].name).second)
                mJob.Fail(0, "two parts with the id \"{}\" would move as one; give one of them another id.",
                          mFigure.parts[part].name);
    }

    /// For each part, the one whose pieces show it: what never moves by itself is cut out with its parent.
    std::vector<int> Carriers() const
    {
        const std::vector<bool> moves = Moving();
        std::vector<int> carriers(mFigure.parts.size());
        // Parents come before their children, so the carrier above is already known. Part 0
        // carries itself.
        for (int part = 1; part < std::ssize(carriers); ++part) {
            const int above = carriers[mFigure.parts[part].parent];
            const bool alone = moves[part] || !mFigure.parts[part].visible || mPins.contains(part);
            // A part that moves, starts hidden or is pinned gets pieces of its own. A hand that
            // stays still in a moving arm is cut out with the arm. Whatever lies inside a pinned
            // part stays in that part's picture, even if it moves.
            carriers[part] = alone && !mPins.contains(above) ? part : above;
        }
        return carriers;
    }

    std::vector<Cutting> Cut(const CutOut& cutOut)
    {
        const std::vector<int> carriers = Carriers();
        std::vector<Cutting> cuttings;
        // Only neighbours in drawing order share a cutting. If an arm is drawn between two shapes
        // of the body, the body gets two pieces, one below and one above the arm.
        for (const CutOut::Shape& shape : cutOut.Shapes()) {
            if (cuttings.empty() || cuttings.back().piece.part != carriers[shape.part])
                cuttings.emplace_back().piece.part = carriers[shape.part];
            cuttings.back().shapes.push_back(shape);
        }

        const float detail = Factor("detail");
        for (Cutting& cutting : cuttings) {
            const int part = cutting.piece.part;
            // What belongs to the figure as a whole is cut off at the frame.
            const Rect bounds = cutOut.Bounds(cutting.shapes, part == 0 ? mFigure.frame : Surroundings());
            if (mPins.contains(part)) {
                Pin(cutOut, *mPins[part], bounds, cutting);
            } else if (bounds.Size().x > 0) {
                cutting.width = std::ceil(bounds.Size().x * detail) + 2 * kPieceMargin;
                cutting.height = std::ceil(bounds.Size().y * detail) + 2 * kPieceMargin;
                // The margin is in pixels, so it is divided by the detail. At a detail of 0.5, 100
                // units become 50 + 8 pixels, and the place grows to 116 units. Computing it from
                // the rounded size keeps each pixel at exactly 1 / detail units.
                const Vec2 corner = bounds.min - Vec2{kPieceMargin, kPieceMargin} / detail;
                cutting.piece.place = {corner, corner + Vec2{float(cutting.width), float(cutting.height)} / detail};
                if (std::max(cutting.width, cutting.height) > kLargestAtlas)
                    mJob.Fail(0, "the part \"{}\" is larger than {} pixels. Add a line such as \"detail .5\".",
                              mFigure.parts[part].name, kLargestAtlas);
            }
        }
        // A width of 0 marks a cutting that draws nothing. Pinned ones are at least 1 wide and
        // stay.
        std::erase_if(cuttings, [](const Cutting& cutting) { return cutting.width == 0; });
        return cuttings;
    }

    static void Pin(const CutOut& cutOut, const Phrase& line, const Rect& bounds, Cutting& cutting)
    {
        // Words 2 and 3 are X and Y, which may be 0; words 4 and 5 are the size, at least 1.
        for (std::size_t place = 2; place <= 5; ++place)
            if (line.Number(place) < (place < 4 ? 0 : 1) || line.Number(place) > kMostPinnedPixels)
                line.Reject(fmt::format("write pin PART X Y WIDTH HEIGHT, in pixels up to {}", kMostPinnedPixels));
        cutting.pinned = true;
        cutting.x = line.Number(2), cutting.y = line.Number(3);
        cutting.width = line.Number(4), cutting.height = line.Number(5);

        if (line.words.size() > 6) {
            const Vec2 corner{line.Number(6), line.Number(7)}, size{line.Number(8), line.Number(9)};
            // The optional area is X Y WIDTH HEIGHT in the SVG. Its bottom left corner becomes the
            // smallest x and y in the figure, hence the added height.
            cutting.piece.place = {cutOut.FromSvg(corner + Vec2{0, size.y}), cutOut.FromSvg(corner + Vec2{size.x, 0})};
            return;
        }
        if (bounds.Size().x == 0)
            line.Reject("the part draws nothing; say after the pixels which area of the SVG they cover");
        const Vec2 pixels{float(cutting.width), float(cutting.height)};
        const Vec2 room = bounds.Size() + Vec2{kPieceMargin, kPieceMargin} * 2;
        // Half of the smallest area with the proportions of the pixels that holds the part and its
        // margin. Room of 100 by 50 in 50 by 50 pixels needs 2 units per pixel, so the area is 100
        // by 100.
        const Vec2 half = pixels * std::max(room.x / pixels.x, room.y / pixels.y) / 2;
        cutting.piece.place = {bounds.Center() - half, bounds.Center() + half};
    }

    void WritePictures(const CutOut& cutOut, std::vector<Cutting>& cuttings)
    {
        std::vector<Cutting*> loose;
        for (Cutting& cutting : cuttings)
            if (!cutting.pinned)
                loose.push_back(&cutting);
        // 1 if anything is pinned: picture 0 is then kept for the pinned cuttings, and the shelves
        // start at picture 1.
        const int firstAtlas = loose.size() < cuttings.size();
        Shelve(loose, firstAtlas);

        // Sorted by number, so that the names are added in the order in which the pieces count
        // their pictures.
        std::map<int, std::vector<Cutting*>> pictures;
        for (Cutting& cutting : cuttings)
            pictures[cutting.piece.picture].push_back(&cutting);
        for (const auto& [picture, held] : pictures) {
            // With pins, pictures 0, 1 and 2 end in ".skin", ".atlas" and ".atlas2"; without pins,
            // picture 0 is already ".atlas".
            const int number = picture - firstAtlas + 1;
            mFigure.pictures.push_back(mJob.Stem() + (number == 0   ? ".skin"
                                                      : number == 1 ? ".atlas"
                                                                    : fmt::format(".atlas{}", number)));
            mJob.Write(mFigure.pictures.back() + ".png", Paste(cutOut, held).Png());
        }
    }

    // Draws the cuttings into one picture, just large enough for them, and notes in each piece
    // which share of it the piece takes up.
    static Raster Paste(const CutOut& cutOut, const std::vector<Cutting*>& cuttings)
    {
        int width = 0, height = 0;
        for (const Cutting* cutting : cuttings) {
            width = std::max(width, cutting->x + cutting->width);
            height = std::max(height, cutting->y + cutting->height);
        }
        Raster picture(width, height);
        cairo_set_operator(picture.Pen(), CAIRO_OPERATOR_SOURCE); // several parts may be pinned to one place
        for (Cutting* cutting : cuttings) {
            // Names all fields of Cutting in their order, so a new field there has to be added
            // here too.
            const auto& [shapes, piece, x, y, w, h, pinned] = *cutting;
            cairo_set_source_surface(picture.Pen(), cutOut.Draw(shapes, piece.place, w, h).Surface(), x, y);
            cairo_rectangle(picture.Pen(), x, y, w, h);
            cairo_fill(picture.Pen());
            // Shares are measured from the bottom: 30 rows from row 10 on, in a picture 100 high,
            // run from 0.6 to 0.9.
            cutting->piece.source = {{float(x) / width, 1 - float(y + h) / height},
                                     {float(x + w) / width, 1 - float(y) / height}};
        }
        return picture;
    }

    Job& mJob;
    engine::Script mScript;
    std::string mText; ///< Of all scripts; the app fits the motions itself, which is smaller than their result.
    std::map<std::string, std::vector<Phrase>> mSettings;
    // Points into mSettings, whose "pin" lines must not change once this is filled.
    std::map<int, const Phrase*> mPins;
    Figure mFigure;
};

} // namespace

void MakePuppet(Job& job)
{
    try {
        PuppetMaker(job).Make();
    } catch (const engine::Failure& failure) {
        // The text is split at the first colon that a space follows: "a:3: b c" gives the place
        // "a:3" and the message "b c".
        const std::string_view text = failure.what();
        const std::size_t cut = text.find(": ");
        throw Mistake(text.substr(0, cut), 0, text.substr(cut + 2));
    }
}

} // namespace content
