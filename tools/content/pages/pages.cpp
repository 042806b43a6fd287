/*
 * Turns a page source into the files of a playable page: its pictures, its voice clips and
 * label.json, which refers to them by name. PageMaker reads the page and its print first, then a
 * method for the kind of page fills the label and writes pictures on the way. Sentences are only
 * queued at that point. They become clips in one go at the end, and the label is written last
 * because it also tells how long some clips are. The listing and the proof show a page's sentences
 * and its marked areas.
 */
#include "tools/content/pages/pages.h"

#include <algorithm>
#include <cmath>
#include <cstring>

#include <nlohmann/json.hpp>

#include "tools/content/pages/lesson.h"
#include "tools/content/pages/print.h"
#include "tools/content/pictures/pictures.h"
#include "tools/content/pictures/svg.h"
#include "tools/content/speech/reader.h"
#include "tools/content/speech/voices.h"

namespace content {

namespace {

using Json = nlohmann::ordered_json;

constexpr int kPixelsPerUnit = 2; // The magnifier looks closely.
constexpr double kSnapshotLeeway = 1.45;
constexpr const char* kGallery = "assets/_pages/gallery.svg";
constexpr const char* kPointingTask = "指出来吧！";

std::string_view PageTypeOf(const PageSource& page)
{
    // Indexed by PageSource::Kind, so the order must be that of the enum. A cover has an empty
    // type, and a nature series changes the type of find pages alone.
    constexpr std::string_view kByKind[] = {
        "", "findSystem_TOLV", "findPair", "connectTheDots", "colorTheShape", "drawAndPaint", "pointAndRead"};
    return page.isNature && page.kind == PageSource::Find ? "findSystem" : kByKind[page.kind];
}

// Gives each point as a share of the whole, to four decimals: x 201 on a page 603 wide becomes
// 0.3333. Another `whole` is for outlines that do not lie on the page.
Json GeometryOf(const Outline& outline, Point whole = {kPageWidth, kPageHeight})
{
    Json points = Json::array();
    for (const Point& point : outline)
        points.push_back(
            {{"x", std::round(point.x / whole.x * 1e4) / 1e4}, {"y", std::round(point.y / whole.y * 1e4) / 1e4}});
    return points;
}

/// The last page of an Ogg file tells how many samples there are, and the first their rate.
double SecondsOf(const std::string& ogg)
{
    // A page's header holds its 64-bit sample position from byte 6. In a Vorbis file the rate
    // follows 28 bytes of page header and 12 of the first packet. Both numbers are little-endian
    // and are copied as they are, so the machine has to be little-endian too.
    constexpr size_t kSamplesAt = 6, kRateAt = 40;
    int64_t samples = 0;
    int32_t rate = 0;
    std::memcpy(&samples, &ogg[ogg.rfind("OggS") + kSamplesAt], sizeof samples);
    std::memcpy(&rate, &ogg[kRateAt], sizeof rate);
    // Rounded up to a hundredth, so the stated length is not shorter than the clip: 100000 samples
    // at 48000 give 2.09.
    return std::ceil(100. * samples / rate) / 100;
}

/// Each of the functions that make a file gives its name, for the label.
class PageMaker
{
public:
    explicit PageMaker(Job& job) : mJob(job), mPage(ReadPageSource(job)), mPrint(PrintOf(job, mPage)) {}

    void Make()
    {
        const std::string print = PagePicture("page", mPrint.unsolved);
        mLabel = {{"pageType", PageTypeOf(mPage)}, {"pageImage", print}, {"supportImage", print}};
        mLabel["backgroundArea"][0]["geometry"] = GeometryOf(Rectangle({}, {kPageWidth, kPageHeight}));
        // Has to come before the switch, because the labels for dots and colour pages put this
        // name into their answer.
        if (!mPrint.solved.empty())
            mSolved = PagePicture("solved", mPrint.solved);

        switch (mPage.kind) {
        case PageSource::Cover: break;
        case PageSource::Find: LabelFind(); break;
        case PageSource::Pair: LabelPair(); break;
        case PageSource::Dots: LabelDots(); break;
        case PageSource::Colour: LabelColour(); break;
        case PageSource::Paint: LabelPaint(); break;
        case PageSource::Museum: LabelMuseum(); break;
        }
        if (mPage.kind != PageSource::Cover && mPage.kind != PageSource::Museum)
            LabelStory();
        // The labels above only queue their sentences, so this comes after all of them. It adds
        // the lengths to the label, so it comes before label.json.
        WriteVoices();
        Write("label.json", mLabel.dump(1));
    }

    // Empty until Make has run.
    const std::vector<VoiceLine>& Voices() const { return mVoices; }

private:
    void LabelFind()
    {
        int id = 0;
        for (const auto& [box, thing, area] : mPrint.targets) {
            // The number is raised here and used for all that follows, so the first target has the
            // id 1 and files such as "1.png" and "1-question.ogg".
            const std::string name = std::to_string(++id), question = thing->chinese + "在哪里？";
            const std::string picture = ThingPicture(name, *thing);
            Json asked = {{"answersID", {id}},
                          {"questionText", question},
                          {"questionImage", picture},
                          {"questionAudio", Voice(name + "-question", question)}};
            if (!thing->sentence.empty())
                asked["tipsAudio"] = Voice(name + "-hint", thing->sentence);
            mLabel["question"].push_back(asked);
            mLabel["answer"].push_back(Answer(id, *thing));
            // Adds to the answer pushed just above. The area is where a finger counts, while the
            // snapshot is framed by the box around the thing.
            mLabel["answer"].back().update(
                {{"geometry", GeometryOf(area)}, {"answerImage", picture}, {"answerRealImage", Snapshot(name, box)}});
        }
    }

    // All targets become areas that can be touched, and the single answer lists the ids of those
    // that are twins. Its words come from the first twin, so the page needs at least one.
    void LabelPair()
    {
        Json answer = AnswerWithSentence(*mPage.All(Placed::Twin)[0]);
        int id = 0;
        for (const auto& [box, thing, _] : mPrint.targets) {
            const std::string picture = ThingPicture(std::to_string(++id), *thing);
            mLabel["validArea"].push_back({{"id", id}, {"geometry", GeometryOf(box)}, {"validAreaImage", picture}});
            if (thing->role == Placed::Twin)
                answer["answersID"].push_back(id);
        }
        mLabel["answer"].push_back(answer);
    }

    void LabelDots()
    {
        const Placed& figure = *mPage.All(Placed::Figure)[0];
        // The loop below reads the areas back from the label, so they have to be in it first.
        LabelAreas();
        Json question = {{"answersID", {1}}, {"questionImage", ThingPicture("figure", figure)}};
        for (const Json& area : mLabel["validArea"])
            question["validAreaIDList"].push_back(area["id"]);
        // Spelt out as an array, since braces around a single Json value may be read as a copy of
        // it.
        LabelQuestions(Json::array({question}));
        mLabel["answer"].push_back(AnswerWithSentence(figure));
        mLabel["answer"][0]["answerImage"] = mSolved;
    }

    void LabelColour()
    {
        LabelAreas();
        // Each area is a question of its own here, and all of them lead to answer 1. For dots, one
        // question holds all areas.
        Json questions;
        for (const Json& area : mLabel["validArea"])
            questions.push_back({{"answersID", {1}}, {"validAreaIDList", Json::array({area["id"]})}});
        LabelQuestions(questions);

        const pugi::xml_document gallery = ReadSvg(mJob, kGallery);
        // The gallery's drawing itself says where the finished picture hangs, in the element with
        // the id "place". Its corners become shares of the gallery's own width and height, not of
        // the page's.
        const pugi::xml_node wall = gallery.child("svg"), place = wall.find_child_by_attribute("id", "place");
        const auto pointOf = [](const pugi::xml_node& element, const char* x, const char* y) {
            return Point{element.attribute(x).as_double(), element.attribute(y).as_double()};
        };
        const Point from = pointOf(place, "x", "y"), size = pointOf(place, "width", "height");
        const Outline corners = Rectangle(from, {from.x + size.x, from.y + size.y});
        mLabel["answer"].push_back(AnswerWithSentence(*mPage.All(Placed::Figure)[0]));
        mLabel["answer"][0].update(
            {{"answerImage", mSolved},
             {"answerbackgroundImage", Write("gallery.png", PngOf(TextOf(gallery)))},
             {"answerPositionInBackground", GeometryOf(corners, pointOf(wall, "width", "height"))}});
    }

    void LabelPaint()
    {
        mLabel["realArea"][0] = {{"id", 1}, {"geometry", GeometryOf(mPrint.targets[0].outline)}};
        Json& question = mLabel["question"][0];
        for (const Placed* sample : mPage.All(Placed::Sample)) {
            // The list does not exist for the first sample, and a null Json has size 0, so the
            // names begin with "1". Pictures and videos are added in step and match by position.
            const std::string name = std::to_string(question["questionImages"].size() + 1);
            question["questionImages"].push_back(ThingPicture(name, *sample));
            question["questionVideos"].push_back(Write(name + ".webm", LessonOf(mJob, *sample)));
        }
    }

    void LabelMuseum()
    {
        for (const auto& [box, thing, _] : mPrint.targets) {
            const std::string name = std::to_string(mLabel["question"].size() + 1);
            // Doubled braces print as single ones, so a cat gives "猫，{cat}。" and then its
            // description.
            const std::string sentence = fmt::format("{}，{{{}}}。{}", thing->chinese, thing->english, About(*thing));
            mLabel["question"].push_back({{"geometry", GeometryOf(box)},
                                          {"questionText", thing->chinese},
                                          {"questionImage", ThingPicture(name, *thing)},
                                          {"questionAudio", Voice(name, sentence)}});
        }
    }

    void LabelStory()
    {
        const bool isFind = mPage.kind == PageSource::Find, opens = isFind || mPage.isNature;
        // An ending is always needed. The comparison fails in two cases: an opening is missing
        // where the page opens with one, or is given where it does not.
        if (mPage.ending.empty() || mPage.opening.empty() == opens)
            mJob.Fail(0, "this page needs {}. See docs/pages.md.",
                      opens ? "an \"opening\" and an \"ending\"" : "an \"ending\", and has no \"opening\"");
        // An ordinary find page has its ending spoken by the first speaker, even if the page names
        // another. The opening below keeps the page's speaker.
        mLabel["gameEndAudio1"] =
            Voice("ending", mPage.ending, isFind && !mPage.isNature ? kSpeakers[0] : mPage.speaker);
        if (opens)
            mLabel[isFind ? "gameStartAudio1" : "pageAudio"] = Voice("opening", mPage.opening, mPage.speaker);
        if (isFind)
            mLabel["gameStartAudio2"] = Voice("task", kPointingTask);
        if (mPage.isNature)
            mLabel["plotImage"] = mLabel["pageImage"];
    }

    void LabelAreas()
    {
        for (const PageTarget& target : mPrint.targets) {
            Json& areas = mLabel["validArea"];
            // Ids count from 1 in the order of the targets.
            areas.push_back({{"id", areas.size() + 1}, {"geometry", GeometryOf(target.outline)}});
        }
    }

    /// The print is the same at every difficulty, and so is the task.
    void LabelQuestions(const Json& questions)
    {
        for (const char* key : {"question", "questionLevel1", "questionLevel2", "questionLevel3"})
            mLabel[key] = questions;
    }

    Json Answer(int id, const Placed& thing)
    {
        // Queues two clips named after the id, so an id may be used for only one answer on a page.
        return {{"id", id},
                {"answerCNText", thing.chinese},
                {"answerCNAudio", Voice(fmt::format("{}-chinese", id), thing.chinese)},
                {"answerENText", thing.english},
                {"answerENAudio", Voice(fmt::format("{}-english", id), thing.english)}};
    }

    Json AnswerWithSentence(const Placed& thing)
    {
        Json answer = Answer(1, thing);
        answer["answerDescAudio"] = Voice("about", About(thing));
        return answer;
    }

    static const std::string& About(const Placed& thing)
    {
        // A sentence on the page's own line goes before the library's description.
        return thing.sentence.empty() ? thing.about : thing.sentence;
    }

    std::string PagePicture(const std::string& name, const std::string& shapes)
    {
        return Write(name + ".jpg", JpegOf(Framed(shapes, {}, {kPageWidth, kPageHeight}, kPageWidth * kPixelsPerUnit,
                                                  kPageHeight * kPixelsPerUnit)));
    }

    std::string ThingPicture(const std::string& name, const Placed& thing)
    {
        // Mirrored in its own square: x becomes 400 - x, so 100 goes to 300. Size and turn on the
        // page are left out, and the thing fills its picture.
        const std::string shapes =
            thing.flipped ? fmt::format("<g transform='matrix(-1 0 0 1 {} 0)'>{}</g>", kThingSide, thing.shapes)
                          : thing.shapes;
        return Write(name + ".png", PngOf(Framed(shapes, {}, {kThingSide, kThingSide}, kThingSide, kThingSide)));
    }

    /// The detective's photo of a thing where it was found.
    std::string Snapshot(const std::string& name, const Outline& box)
    {
        // A box 100 wide and 60 high with its corner at (20, 300) gives a square of side 145.
        // Centred on the box it would begin at x -2.5, so it is moved to 0, and y is 257.5. The
        // side is at most the page's width, which is less than its height, so both clamps have a
        // valid range.
        const double side =
            std::min<double>(std::max(box[2].x - box[0].x, box[2].y - box[0].y) * kSnapshotLeeway, kPageWidth);
        const Point from{std::clamp((box[0].x + box[2].x - side) / 2, 0., kPageWidth - side),
                         std::clamp((box[0].y + box[2].y - side) / 2, 0., kPageHeight - side)};
        // The stroke is centred on the edge of the view, so the inner half of its width is what
        // shows.
        const std::string rim = fmt::format("<rect x='{0}' y='{1}' width='{2}' height='{2}' rx='{3}' fill='none' "
                                            "stroke='#FFF7E8' stroke-width='{4}'/>",
                                            from.x, from.y, side, side / 9, side / 10);
        return Write(name + "-snapshot.jpg", JpegOf(Framed(mPrint.unsolved + rim, from, {side, side}, 480, 480)));
    }

    std::string Voice(const std::string& name, const std::string& sentence, const Speaker& speaker = kSpeakers[0])
    {
        // The sentence is part of the place given for complaints, because the text may come from
        // the library and has no line number here.
        const Line line(fmt::format("{} ({})", mJob.Source(), sentence), 0, sentence);
        mVoices.push_back({line, name + ".ogg", speaker, {}, mReader.Read(line)});
        // Gives the name by value, since mVoices may move its elements when it grows. The clip
        // itself does not exist yet.
        return mVoices.back().name;
    }

    void WriteVoices()
    {
        const std::map<std::string, const char*> kLengthKeys = {{"task.ogg", "gameStartAudioDuration2"},
                                                                {"opening.ogg", "gameStartAudioDuration1"},
                                                                {"ending.ogg", "gameEndAudioDuration1"}};
        // The clips come in the order of mVoices, so the iterator steps along with them.
        auto voice = mVoices.begin();
        for (std::string& clip : ClipsOf(mVoices)) {
            // The length is taken before the clip is moved into Write.
            if (kLengthKeys.contains(voice->name))
                mLabel[kLengthKeys.at(voice->name)] = SecondsOf(clip);
            Write(voice++->name, std::move(clip));
        }
    }

    std::string Write(const std::string& name, std::string bytes)
    {
        // The file goes into the page's folder, but the bare name is returned, because label.json
        // lies in the same folder.
        mJob.Write(mPage.id + "/" + name, std::move(bytes));
        return name;
    }

    // Members are initialised in this order, not in that of the constructor's list. The print is
    // made from mPage and has to stay below it.
    Job& mJob;
    const Reader mReader{mJob};
    const PageSource mPage;
    const Print mPrint;
    Json mLabel;
    std::string mSolved;
    std::vector<VoiceLine> mVoices;
};

} // namespace

void MakePage(Job& job)
{
    PageMaker(job).Make();
}

std::string ListingOfPage(const std::string& source)
{
    Job::Inputs unused;
    Job job(source, unused);
    PageMaker maker(job);
    // The sentences are collected while the label is filled, so the whole page is made to get
    // them.
    maker.Make();
    return ListingOf(maker.Voices());
}

std::string ProofOfPage(const std::string& source)
{
    Job::Inputs unused;
    Job job(source, unused);
    const PageSource page = ReadPageSource(job);
    const Print print = PrintOf(job, page);

    // Marks go over the solved print if there is one.
    std::string marked = print.solved.empty() ? print.unsolved : print.solved;
    Outline dots;
    for (const PageTarget& target : print.targets)
        dots.push_back(target.outline[0]);
    // On a dots page the first points of all targets are joined into one path, which shows their
    // order. On other pages each target is outlined, by the area where a finger counts if it has
    // one.
    for (const PageTarget& target : page.kind == PageSource::Dots ? std::vector{PageTarget{dots}} : print.targets)
        marked += fmt::format("<path d='{}' fill='none' stroke='#F0F' stroke-width='3'/>",
                              PathOf(target.area.empty() ? target.outline : target.area));

    for (const auto& [name, line, from, to] : page.places)
        marked += fmt::format("<rect x='{}' y='{}' width='{}' height='{}' fill='none' stroke='#F0F' "
                              "stroke-dasharray='8'/><text x='{}' y='{}' font-size='16' fill='#F0F'>{}</text>",
                              from.x, from.y, to.x - from.x, to.y - from.y, from.x + 4, from.y + 16, name);

    // Two pages side by side: the plain print on the left and the marked one on the right.
    Raster proof(2 * kPageWidth, kPageHeight);
    for (const std::string& shapes : {print.unsolved, marked}) {
        Drawing(Framed(shapes, {}, {kPageWidth, kPageHeight}, kPageWidth, kPageHeight)).Draw(proof.Pen());
        // Moves the origin one page to the right, so the second drawing lands beside the first.
        cairo_translate(proof.Pen(), kPageWidth, 0);
    }
    return proof.Png();
}

} // namespace content
