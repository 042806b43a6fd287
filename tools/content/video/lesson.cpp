/*
 * Turns one SVG into a lesson: its top groups become a print and, for each variant, a picture and
 * a film, and label.json ties the files together. The order matters in Make. The groups come
 * first, and WriteVariant notes the names of its files; then ReadSettings reads the targets, which
 * need one entry for each picture; the label is put together last. The print and the variants both
 * start from Blank, so their shapes can still refer to the definitions.
 */
#include "tools/content/video/lesson.h"

#include <set>
#include <sstream>

#include <nlohmann/json.hpp>

#include "tools/content/frame/disk.h"
#include "tools/content/frame/lines.h"
#include "tools/content/pictures/pictures.h"
#include "tools/content/pictures/svg.h"
#include "tools/content/sound/recipes.h"
#include "tools/content/speech/reader.h"
#include "tools/content/speech/speech.h"
#include "tools/content/video/video.h"

namespace content {

namespace {

using Label = nlohmann::ordered_json;

constexpr const char* kTeachingHand = "assets/Art/drawing-hand.svg";
constexpr const char* kClosingChime = "bell step 0.1 C5 E5 G5 C6";
constexpr int kPrintWidth = 603, kPrintHeight = 783, kSkinSquare = 512;
constexpr int kTorsoWidth = 276, kTorsoHeight = 296; // Of a skin for a figure with a face.

// Seconds. A step lasts as long as its sentence, and the hand sets off a little after the voice.
constexpr double kLessonMargin = 0.3, kHandAfterVoice = 0.2, kShortestStep = 1.5;
constexpr double kLookAtTheEnd = 1.2; // The chime rings meanwhile.

// Clockwise from the top left, with y growing downwards. The JSON library makes an object of each
// list of name and value pairs, and an array of the four objects.
Label CornersOf(double left, double top, double right, double bottom)
{
    return {{{"x", left}, {"y", top}},
            {{"x", right}, {"y", top}},
            {{"x", right}, {"y", bottom}},
            {{"x", left}, {"y", bottom}}};
}

class LessonMaker
{
public:
    explicit LessonMaker(Job& job) : mJob(job), mSvg(ReadSvg(job, job.Source())), mRoot(mSvg.child("svg")) {}

    void Make()
    {
        for (const pugi::xml_node& group : mRoot.children("g")) {
            const std::string name = group.attribute("id").value();
            if (name.empty())
                mJob.Fail(0, "a group at the top is the print or a variant. Give it an id, or move it into <defs>.");
            name == "print" ? WritePrint(group) : WriteVariant(name, group);
        }
        if (mPictures.empty() || !mRoot.find_child_by_attribute("g", "id", "print"))
            mJob.Fail(0, "write <g id=\"print\">, and one more group for each variant.");
        // Not before the loop, as ReadTarget needs the final number of pictures.
        ReadSettings();

        // Where three braces open before a name, they make an array that holds one object.
        const Label label{
            {"pageImage", mJob.Stem() + ".png"},
            {"supportImage", mJob.Stem() + ".png"},
            {"backgroundImage", mBackgrounds},
            {"androidUrls", mBundles},
            {"backgroundArea", {{{"geometry", CornersOf(0, 0, 1, 1)}}}},
            {"realArea", {{{"geometry", CornersOf(0.1, 0.304, 0.9, 0.92)}}}},
            {"animationRealImage",
             {{{"questionImage", mPictures}, {"realImage", mPictures}, {"video", mVideos}, {"random", mIsRandom}}}},
            {"animationSkeletonPoints", mTargets},
            {"collectSkeletonPoints", mAlbumTargets}};
        mJob.Write("label.json", label.dump());
    }

private:
    /// An SVG with nothing in it but what the lesson's shapes may refer to.
    pugi::xml_document Blank() const
    {
        pugi::xml_document document;
        pugi::xml_node root = document.append_child("svg");
        for (const pugi::xml_attribute& attribute : mRoot.attributes())
            root.append_copy(attribute);
        for (const pugi::xml_node& defs : mRoot.children("defs"))
            root.append_copy(defs);
        return document;
    }

    void WritePrint(const pugi::xml_node& print)
    {
        const pugi::xml_document document = Blank();
        pugi::xml_node root = document.child("svg");
        // Without a viewBox, one unit of the print is one pixel. The source needs a width and a
        // height of its own, since pugixml ignores a value given to an absent attribute.
        root.remove_attribute("viewBox");
        root.attribute("width") = kPrintWidth;
        root.attribute("height") = kPrintHeight;
        const pugi::xml_node number = root.append_copy(print).find_node([](const pugi::xml_node& node) {
            return std::string_view(node.attribute("id").value()).ends_with("number");
        });
        // The number is the name of the source's folder: 007 for 007/apple.lesson.svg. Without an
        // element for it nothing happens, as pugixml ignores writes to an empty node.
        number.text() = fs::path(mJob.Source()).parent_path().filename().c_str();
        // The print may show a variant.
        for (const pugi::xml_node& group : mRoot.children("g"))
            if (group != print)
                root.append_child("defs").append_copy(group);
        mJob.Write(mJob.Stem() + ".png", PngOf(TextOf(document)));
    }

    void WriteVariant(const std::string& name, const pugi::xml_node& variant)
    {
        const pugi::xml_document picture = Blank();
        // While steps are added, board.seconds is the time reached so far; in the end it is the
        // film's length.
        Storyboard board{.seconds = kLessonMargin};
        for (const pugi::xml_node& step : variant) {
            const std::string sentence = step.child_value("title");
            if (sentence.empty())
                mJob.Fail(0, "a step of \"{}\" has no <title> that says what is drawn.", name);
            // The film's layers lie at the top, so each gets what it would inherit from its variant.
            pugi::xml_node layer = picture.child("svg").append_child("g");
            for (const pugi::xml_attribute& attribute : variant.attributes())
                layer.append_copy(attribute);
            // The id copied from the variant would be the same for each step, so it becomes step0,
            // step1 and so on, by which the cue finds its layer.
            layer.attribute("id") = fmt::format("step{}", board.cues.size()).c_str();
            layer.append_copy(step).remove_child("title");

            const Sentence spoken = mReader.Read(Line(mJob.Source(), 0, sentence));
            // A sentence of 1 s spoken at 0.3 s is drawn from 0.5 s to 2.0 s, as a step takes at
            // least 1.5 s, and the next one starts at 2.0 s. At its calm pace the voice is done by
            // then, since the drawing starts later and takes no less time. The cues come out
            // sorted by start, as Film needs them.
            const double seconds = std::max(kShortestStep, SpeakingTimeOf(spoken).calm);
            board.sentences.emplace_back(board.seconds, spoken);
            board.cues.push_back({Cue::Draw, layer.attribute("id").value(), board.seconds + kHandAfterVoice, seconds});
            board.seconds += kHandAfterVoice + seconds;
        }
        Line chime(mJob.Source(), 0, kClosingChime);
        board.effects.emplace_back(board.seconds, ReadEffect(chime));
        board.seconds += kLookAtTheEnd;
        board.picture = TextOf(picture);
        board.hand = TextOf(ReadSvg(mJob, kTeachingHand));

        // Both lists grow together, so a picture and its video share an index.
        mJob.Write(mPictures.emplace_back(name + ".png"), PngOf(board.picture));
        mJob.Write(mVideos.emplace_back(name + ".webm"), VideoOf(board, mJob.Source()));
    }

    void ReadSettings()
    {
        // One setting a line; a list may go on over several lines. A word that no branch takes is
        // left over for ExpectEnd.
        std::istringstream lines(mRoot.child_value("metadata"));
        for (std::string text; std::getline(lines, text);) {
            Line line(mJob.Source(), 0, text);
            if (line.Take("random"))
                mIsRandom = true;
            else if (line.Take("target"))
                mTargets.push_back(ReadTarget(line));
            else if (line.Take("album"))
                mAlbumTargets.push_back(ReadTarget(line));
            else if (line.Take("backgrounds"))
                while (!line.AtEnd())
                    mBackgrounds.push_back(line.Word("a picture"));
            else if (line.Take("bundles"))
                while (!line.AtEnd())
                    mBundles.push_back(line.Word("a bundle") + ".bundle");
            line.ExpectEnd();
        }
    }

    // The words are taken in a fixed order, and each may be left out: the square, keeps, texture,
    // wide, tall, left or right, top or bottom, fill, body.
    Label ReadTarget(Line& line)
    {
        int place = 1, squares = 1;
        // A line may hold bytes beyond ASCII, which isdigit can only take as unsigned char.
        if (!line.AtEnd() && std::isdigit(static_cast<unsigned char>(line.Rest()[0]))) {
            place = line.Value("the square", 1, 4);
            line.Take("of");
            // The range starts at place, which keeps the square inside the skin: "2 of 3" is the
            // part from 512 to 1024 of a skin 1536 wide.
            squares = line.Value("the number of squares", place, 4);
        }
        const std::string skin = fmt::format("skin{}.png", squares);
        // Targets with the same number of squares share one skin, written for the first of them.
        if (mSkins.insert(skin).second)
            mJob.Write(skin, Raster(squares * kSkinSquare, kSkinSquare).Png());

        const bool keeps = line.Take("keeps");
        const std::string texture = line.Take("texture") ? line.Word("a picture") : "";
        // "wide" takes 128 off the top and the bottom, which leaves 512 by 256; "tall" does the
        // same at the sides.
        const int top = line.Take("wide") ? kSkinSquare / 4 : 0, side = line.Take("tall") ? kSkinSquare / 4 : 0;
        const std::string horizontal = line.Take("left") ? "left" : line.Take("right") ? "right" : "center";
        const std::string vertical = line.Take("top") ? "top" : line.Take("bottom") ? "bottom" : "center";
        const std::string resize = line.Take("fill") ? "fill" : "equal";
        const bool isBody = line.Take("body");
        const auto forAll = [&](auto value) { return std::vector(mPictures.size(), value); };
        const int left = (place - 1) * kSkinSquare;
        Label geometry = CornersOf(left + side, top, left + kSkinSquare - side, kSkinSquare - top);
        if (isBody) {
            const double down = vertical == "top" ? 0 : vertical == "bottom" ? 1 : 0.5;
            // In square 2, centred, the torso runs from 512 + 118 = 630 to 906 across, and from
            // 108 to 404 down. Its corners follow those of the square, which makes eight.
            const double before = left + (kSkinSquare - kTorsoWidth) / 2, above = down * (kSkinSquare - kTorsoHeight);
            for (const Label& corner : CornersOf(before, above, before + kTorsoWidth, above + kTorsoHeight))
                geometry.push_back(corner);
        }
        return {{"atlasImage", skin},
                {"geometry", geometry},
                {"useGenAtlasImage", keeps},
                {"textureImage", texture},
                {"useTextureImage", !texture.empty()},
                {"useLatestAtlasImage", keeps},
                {"rotate", forAll(0)},
                {"alignHorizontal", forAll(horizontal)},
                {"alignVertical", forAll(vertical)},
                {"resizeType", forAll(resize)}};
    }

    Job& mJob;
    const Reader mReader{mJob};
    const pugi::xml_document mSvg;
    // A handle into mSvg, which must be declared above it, as members are initialised in that
    // order.
    const pugi::xml_node mRoot;
    std::vector<std::string> mPictures, mVideos, mBackgrounds, mBundles;
    std::set<std::string> mSkins;
    // Arrays from the start, as a list without entries would otherwise be written as null.
    Label mTargets = Label::array(), mAlbumTargets = Label::array();
    bool mIsRandom = false;
};

} // namespace

void MakeLesson(Job& job)
{
    LessonMaker(job).Make();
}

} // namespace content
