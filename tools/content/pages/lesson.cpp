/*
 * Makes a short drawing lesson from a thing on a page. The thing is rendered once in the video's
 * frame, its edge and colour patches are traced from those pixels, and the traces become stroke
 * layers above the coloured picture. A storyboard then times the spoken sentences and the cues,
 * which name the layers by their ids, and goes to VideoOf.
 */
#include "tools/content/pages/lesson.h"

#include <algorithm>

#include "tools/content/pages/print.h"
#include "tools/content/pictures/svg.h"
#include "tools/content/speech/reader.h"
#include "tools/content/video/video.h"

namespace content {

namespace {

constexpr int kLessonWidth = 640, kLessonHeight = 480;
constexpr int kSmallestDetail = 260; // In square pixels.
constexpr size_t kMostDetails = 6;
constexpr const char* kDrawingHand = "assets/Art/drawing-hand.svg";

std::string Strokes(std::string_view id, const std::vector<Patch>& patches)
{
    std::string strokes;
    for (const Patch& patch : patches)
        strokes += fmt::format("<path d='{}'/>", PathOf(patch.Edge(0.3)));
    return fmt::format("<g id='{}' fill='none' stroke='#6A5BBB' stroke-width='8' stroke-linecap='round' "
                       "stroke-linejoin='round'>{}</g>",
                       id, strokes);
}

/// Its stretches of one colour, but for the largest: the edge of that one is there once all others are drawn.
std::vector<Patch> DetailsOf(const Raster& picture)
{
    std::vector<Patch> details;
    for (const Family& family : kFamilies) {
        // Families are compared by address, so FamilyOf has to return an element of kFamilies
        // itself and not a copy.
        const Patch patch(picture, [&](uint32_t colour) { return &FamilyOf(colour) == &family; });
        if (patch.Size() >= kSmallestDetail)
            std::ranges::move(patch.Tidied(1, 2).Pieces(kSmallestDetail), std::back_inserter(details));
    }
    std::ranges::stable_sort(details, std::greater(), &Patch::Size);
    if (!details.empty())
        details.erase(details.begin());
    // Of nine details the last three go. Of four, the start is already the end and nothing goes.
    details.erase(details.begin() + std::min(details.size(), kMostDetails), details.end());
    return details;
}

} // namespace

std::string LessonOf(Job& job, const Placed& thing)
{
    const auto framed = [](const std::string& shapes) {
        return Framed(shapes, {}, {kLessonWidth, kLessonHeight}, kLessonWidth, kLessonHeight);
    };
    // The square of 400 becomes 440 wide, so it spans 100 to 540 of 640 across and 20 to 460 of
    // 480 down, which is the middle of the frame.
    const std::string colours = "<g id='colours' transform='translate(100 20) scale(1.1)'>" + thing.shapes + "</g>";
    const Raster picture = Drawing(framed(colours)).Render();
    const std::vector<Patch> details = DetailsOf(picture);

    Storyboard board{.hand = TextOf(ReadSvg(job, kDrawingHand))};
    // The traces are already in the frame's coordinates, so they need no transform to lie on the
    // colours.
    std::string layers = colours + Strokes("edge", Patch(picture).Pieces(kSmallestDetail));
    const Reader reader(job);
    const auto say = [&](double time, const std::string& text) {
        board.sentences.emplace_back(time, reader.Read(Line(job.Source(), thing.line.Number(), text)));
    };
    say(0.1, "先画" + thing.chinese + "的样子");
    board.cues = {{Cue::Draw, "edge", 0.4, 1.4}};
    double time = 1.9;
    if (!details.empty()) {
        layers += Strokes("details", details);
        say(time, "再添几笔");
        board.cues.push_back({Cue::Draw, "details", time + 0.2, 1});
        time += 1.3;
    }
    // This is said at 1.9 without details and at 3.2 with them, so the video lasts 3.7 or 5
    // seconds.
    say(time, "最后涂上颜色");
    board.cues.push_back({Cue::Show, "colours", time + 0.3, 0.8});
    board.seconds = time + 1.8;
    board.picture = framed(layers);
    return VideoOf(board, thing.line.Place());
}

} // namespace content
