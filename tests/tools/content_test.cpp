/*
 * Runs the built zelto-content tool and versions.sh as child processes on small made-up checkouts,
 * and judges them by the files they write and by what they complain of. The Content fixture gives
 * a test its checkout: Put writes the sources, Make runs the tool, and Get, Sums and Spoken read
 * back what came of it. Pages adds a small library of pictures and reads the label that a page
 * yields. The tools and some inputs are named relative to the working directory, so the tests must
 * start in the folder that holds build, assets and packs.
 */
#include <filesystem>
#include <fstream>
#include <map>
#include <sstream>

#include <fmt/core.h>
#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

#include "engine/audio/audio_clip.h"
#include "engine/codec/md5.h"
#include "engine/codec/zip.h"
#include "engine/gfx/bitmap.h"
#include "engine/puppet/figure.h"
#include "engine/storage/json_value.h"
#include "games/frame/packs/book_page.h"
#include "tests/support/recording_host.h"
#include "tests/support/temporary_folders.h"

namespace {

namespace fs = std::filesystem;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Key;

std::string Svg(int width, int height, std::string_view shapes)
{
    return fmt::format("<svg xmlns='http://www.w3.org/2000/svg' width='{}' height='{}'>\n{}\n</svg>", width, height,
                       shapes);
}

/// A checkout with a cache of its own.
class Content : public testing::Test
{
protected:
    // A checkout starts with an empty table of readings, which a test may overwrite. mRoot is
    // ready by now, as members are initialised before this body runs.
    Content() { Put("assets/_readings.txt", ""); }

    // Makes the folders on the way and replaces a file that is there. The stream closes with the
    // statement, so the text is written before a tool can look for it.
    void Put(const std::string& path, const std::string& text)
    {
        fs::create_directories((mRoot / path).parent_path());
        std::ofstream(mRoot / path) << text;
    }

    // A missing file reads as an empty string. The path may also be a complete one, since joining
    // an absolute path to mRoot yields that path alone.
    std::string Get(const fs::path& path) const
    {
        return (std::ostringstream() << std::ifstream(mRoot / path).rdbuf()).str();
    }

    /// What the tool complains of; empty exactly if it succeeds.
    std::string Make()
    {
        // The cache lies inside the checkout, so that a test can empty it or count what it holds.
        const int status = system(
            fmt::format("XDG_CACHE_HOME={0}/cache JOBS=2 build/desk/zelto-content {0} 2>{0}/errors", mRoot.string())
                .c_str());
        // Ties the exit status to the error output: a silent failure, or a complaint from a run
        // that succeeds, fails the calling test whatever it expects.
        EXPECT_EQ(status == 0, Get("errors").empty());
        return Get("errors");
    }

    /// How each of these sentences is spoken, by the app's own table of readings.
    std::vector<std::string> Spoken(const std::vector<std::string>& sentences)
    {
        // The constructor has already put an empty table here, hence the overwriting.
        fs::copy_file("assets/_readings.txt", mRoot / "assets/_readings.txt", fs::copy_options::overwrite_existing);
        std::string table;
        // The clips need distinct names, so the index goes into them. The dash stands where a
        // length in seconds could be.
        for (size_t i = 0; i < sentences.size(); ++i)
            table += fmt::format("clip{} - {}\n", i, sentences[i]);
        Put("a.voices", table);
        EXPECT_EQ(
            system(fmt::format("build/desk/zelto-content {0} --pinyin a.voices >{0}/listing", mRoot.string()).c_str()),
            0);
        std::vector<std::string> spoken;
        std::istringstream listing(Get("listing"));
        // The listing comes in pairs of lines: the sentence as written, which is dropped, then its
        // reading, whose indent is skipped.
        for (std::string written, line; std::getline(listing, written) && std::getline(listing >> std::ws, line);)
            spoken.push_back(line);
        // Callers match readings to sentences by index. A reading that is missing thus becomes an
        // empty string and fails a comparison instead of being read past the end.
        spoken.resize(sentences.size());
        return spoken;
    }

    /// The MD5 sum of every file below a folder.
    std::map<std::string, std::string> Sums(const std::string& folder) const
    {
        // The keys are paths relative to the folder, and the map sorts them, so tests can list
        // them in order with ElementsAre. A folder that does not exist throws.
        std::map<std::string, std::string> sums;
        for (const auto& entry : fs::recursive_directory_iterator(mRoot / folder))
            if (entry.is_regular_file())
                sums[entry.path().lexically_relative(mRoot / folder)] = engine::Md5Hex(Get(entry));
        return sums;
    }

    // This must stay above mRoot, whose initialiser asks it for the root. The whole checkout goes
    // when it is destroyed.
    const TemporaryFolders mFolders;
    const fs::path mRoot = fs::path(mFolders.Root()) / "checkout";
};

TEST_F(Content, OnlyWhatChangedIsMadeAgainAndWhatLostItsSourceGoes)
{
    Put("assets/Art/_dot.svg", Svg(4, 4, "<rect width='4' height='4' fill='#F00'/>"));
    Put("assets/Page/page.svg", Svg(4, 4, "<image href='/Art/_dot.svg'/>"));
    Put("assets/Page/Home.scene", "Home");
    Put("tests/assets/a.txt", "a");
    ASSERT_EQ(Make(), "");
    const auto first = Sums("build/content");
    // The dot is not among the results: a source whose name starts with an underscore yields no
    // file of its own. What lies in tests/assets comes out under Tests.
    EXPECT_THAT(first, ElementsAre(Key("Page/Home.scene"), Key("Page/page.png"), Key("Tests/a.txt")));

    // Whatever is made again comes into the cache anew.
    fs::remove_all(mRoot / "cache");
    // One result is lost while its source stays, and one source is lost while its result stays.
    fs::remove(mRoot / "build/content/Page/Home.scene");
    fs::remove(mRoot / "tests/assets/a.txt");
    ASSERT_EQ(Make(), "");
    // The scene came back without a cache entry, and the page, being unchanged, was not drawn
    // again. The folder Tests went with its last file.
    EXPECT_FALSE(fs::exists(mRoot / "cache"));
    EXPECT_FALSE(fs::exists(mRoot / "build/content/Tests"));
    EXPECT_EQ(Get("build/content/Page/Home.scene"), "Home");

    // page.svg itself stays as it was, so its picture turns blue only if the tool follows what it
    // includes.
    Put("assets/Art/_dot.svg", Svg(4, 4, "<rect width='4' height='4' fill='#00F'/>"));
    ASSERT_EQ(Make(), "");
    EXPECT_EQ(engine::DecodePicture(Get("build/content/Page/page.png"))(1, 1), (engine::Pixel{0, 0, 255, 255}));
}

TEST_F(Content, AChangeToOneMakerLeavesTheVersionsOfThoseThatDoNotIncludeIt)
{
    // Two chains of includes lead to sound/wave. The one from video through speech must pass a
    // change on; the one from svg through job and makers must not, or a change to one maker would
    // give the others new versions too.
    Put("tools/content/makers.cpp", "#include \"tools/content/sound/wave.h\"");
    Put("tools/content/frame/job.cpp", "#include \"tools/content/makers.h\"");
    Put("tools/content/pictures/svg.cpp", "#include \"tools/content/frame/job.h\"");
    Put("tools/content/sound/speech.h", "#include \"tools/content/sound/wave.h\"");
    Put("tools/content/video/video.cpp", "#include \"tools/content/sound/speech.h\"");
    for (const std::string text : {"before", "after"}) {
        Put("tools/content/sound/wave.cpp", text);
        // The command enters the checkout first, so the script needs its full path. The two runs
        // differ in the text of wave.cpp alone.
        const std::string command = fmt::format("cd {} && {}/tools/content/versions.sh $(find tools -type f) >{}",
                                                mRoot.string(), fs::current_path().string(), text);
        ASSERT_EQ(system(command.c_str()), 0);
    }
    // A line holds a maker's name along with its version, so one that the first run did not print
    // stands for a changed version.
    std::vector<std::string> changed;
    std::istringstream after(Get("after"));
    for (std::string line; std::getline(after, line);)
        if (Get("before").find(line) == std::string::npos)
            changed.push_back(line);
    EXPECT_THAT(changed, ElementsAre(HasSubstr("sound/speech"), HasSubstr("sound/wave"), HasSubstr("video/video")));
}

TEST_F(Content, IncludedPicturesKeepTheirIdsApartAndStaySharp)
{
    // The id "a" is used in both included pictures and in the sheet itself, so a mix-up would draw
    // the wrong shape.
    Put("assets/_red.svg", Svg(2, 2, "<defs><rect id='a' width='1' height='2' fill='#F00'/></defs><use href='#a'/>"));
    Put("assets/_kit.svg",
        Svg(2, 2,
            "<clipPath id='c'><rect width='10' height='10'/></clipPath>"
            "<rect id='a' width='99' height='99' fill='#0F0' fill-opacity='.5' clip-path='url(#c)'/>"));
    Put("assets/all.sheet.svg", Svg(60, 20,
                                    "<image id='A' href='_red.svg' width='20' height='20'/>"
                                    "<svg id='a' x='20' width='40' height='20'><use href='_kit.svg#a'/></svg>"));
    ASSERT_EQ(Make(), "");
    // A line gives the id, then left, top, width and height.
    EXPECT_EQ(Get("build/content/all.sheet"), "A 0 0 20 20\na 20 0 40 20\n");
    const engine::Bitmap picture = engine::DecodePicture(Get("build/content/all.png"));
    // The red half, one unit wide, is drawn ten times as large and ends exactly between pixels 9
    // and 10. A small bitmap scaled up would be blurred there.
    EXPECT_EQ(picture(9, 10), (engine::Pixel{255, 0, 0, 255}));
    EXPECT_EQ(picture(10, 10).a, 0);
    // The kit's rectangle is 99 wide but clipped to 10, and the inner svg starts at 20. Pixel 25
    // is therefore half green and 35 is empty, which shows that the clip came along with the
    // shape.
    EXPECT_EQ(picture(25, 5), (engine::Pixel{0, 255, 0, 128}));
    EXPECT_EQ(picture(35, 5).a, 0);
}

TEST_F(Content, APuppetIsCutOnlyWhereItMovesAndIncludedFiguresKeepTheirJoints)
{
    // The motion speaks of a plain "head"; "on cat" in the puppet makes that the head of the
    // included cat.
    Put("assets/_stock.motions", "loop nod 1: head turn 0 5 0");
    Put("assets/_cat.svg", "<svg xmlns='http://www.w3.org/2000/svg' viewBox='-10 -20 20 20' width='20' height='20'>"
                           "<rect id='legs' x='-2' y='-5' width='4' height='5'/><circle id='belly' cy='-7' r='3'/>"
                           "<circle id='head' transform='translate(0 -15)' r='4'/></svg>");
    Put("assets/_story.svg", Svg(100, 100, "<image id='cat' href='_cat.svg' x='50' y='10' width='40'/>"));
    Put("assets/story.puppet", "origin center\nidle 2: nod on cat");
    ASSERT_EQ(Make(), "");

    const auto figure = engine::Figure::Read("story", Get("build/content/story.puppet"));
    // The legs have an id too, but nothing moves them, so they share a piece with the belly and
    // only the head is cut off.
    ASSERT_EQ(figure.pieces.size(), 2);
    const engine::Figure::Part& head = figure.parts[figure.pieces[1].part];
    EXPECT_EQ(head.name, "cat-head");
    // The cat's view of 20 units is drawn 40 wide, so twice as large. Its head, 10 right and 5
    // down from the view's corner, lands at 50 + 20, 10 + 10, which is 70, 20. Seen from the
    // centre 50, 50 with y upwards, that is 20, 30.
    EXPECT_EQ(head.joint, (engine::Vec2{20, 30}));
    EXPECT_EQ(figure.pieces[1].place.Center(), head.joint);
    EXPECT_EQ(figure.parts[head.parent].joint, (engine::Vec2{20, 0}));

    // A line of the puppet itself must use the full name, "cat-head". The blank that indents the
    // second line does not disturb its number.
    Put("assets/story.puppet", "idle 2:\n  head turn 5");
    EXPECT_THAT(Make(), HasSubstr("assets/story.puppet:2: there is no part \"head\"; there are: it cat cat-legs"));

    // Without an id on the image its parts get no prefix, so the cat's head and the rectangle
    // clash.
    Put("assets/_story.svg", Svg(100, 100, "<image href='_cat.svg'/><rect id='head' width='9' height='9'/>"));
    Put("assets/story.puppet", "idle 2: nod");
    EXPECT_THAT(Make(), HasSubstr("two parts with the id \"head\""));
}

TEST_F(Content, ClipsHaveExactlyTheirLength)
{
    // A "#" opens a comment at the start of a line but is an ordinary character within a name.
    // Quotes keep the blank at the end of a name.
    Put("assets/a.voices", "# Hurried, and drawn out.\n"
                           "Au_#1 1.5 我们来画大苹果吧\n"
                           "speaker child\n"
                           "\"sub/blank \" 3.132 字母{apple}\n"
                           "short 0.3 a\n");
    // At tempo 120 a beat lasts half a second. The bell has 1 + 2 beats before the bar and 1 + 1
    // after it, so five beats make 2.5 seconds; the shorter drum does not matter.
    Put("assets/a.sounds", "music round tempo 120\n bell C5 E5:2\n | . G5\n drum C3\n"
                           "effect cut length 0.05\n pad C4+E4>G4");
    ASSERT_EQ(Make(), "");
    const std::pair<std::string, double> clips[] = {
        {"Au_#1", 1.5}, {"sub/blank ", 3.132}, {"short", 0.3}, {"round", 2.5}, {"cut", 0.05}};
    for (const auto& [name, seconds] : clips) {
        const auto clip =
            engine::ReadAudioClip(name, Get("build/content/" + name + ".ogg"), engine::AudioFormat::OggVorbis);
        // The clip is dereferenced next, so the test must stop here if it cannot be read.
        ASSERT_TRUE(clip) << name;
        EXPECT_NEAR(clip->Length(), seconds, 0.0001) << name;
    }
}

TEST_F(Content, SentencesAreSpokenAsAMandarinSpeakerWouldReadThem)
{
    // The digit after a syllable is its tone, with 5 for the light one. The rows cover characters
    // whose reading hangs on their neighbours: 一 is yi2 in 一个, yi4 in 一起 and yi1 in 第一, and 长 is
    // chang2 or zhang3. A character in square brackets is not spoken but still shapes the one
    // before it, so 五[把] gives the second tone that 五 has before a third. Numbers are read out,
    // with 2 as er4 in an ordinal and liang3 in a count. Braces hold English, written as phonemes.
    const std::pair<std::string, std::string> cases[] = {
        {"欢迎听音乐！", "huan1 ying2 ting1 yin1 yue4"},
        {"长颈鹿长大了。", "chang2 jing3 lu4 zhang3 da4 le5"},
        {"斑马和鸵鸟", "ban1 ma3 he2- tuo2 niao3"},
        {"绿色的鱼，水里游", "lv4 se4 de5- yu2, shui3 li5 you2"},
        {"一个，一起，第一页，看一看", "yi2 ge5, yi4 qi3, di4 yi1 ye4, kan4 yi5 kan4"},
        {"不要，不来，好不好？", "bu2 yao4, bu4 lai2, hao3 bu5 hao3?"},
        {"不要不要，一张一张排", "bu2 yao4 bu2 yao4, yi4 zhang1 yi4 zhang1 pai2"},
        {"它在哪里？等于，", "ta1 zai4- na2+ li3? deng3 yu2,"},
        {"哇，真棒呀", "wa1, zhen1+ bang4 ya5"},
        {"太好了，太阳晒着被子", "tai4+ hao3 le5, tai4 yang5 shai4 zhe5- bei4 zi5"},
        {"像一把小雨伞，我也想要", "xiang4 yi4 ba2 xiao3 yu2 san3, wo3 ye2 xiang3 yao4"},
        {"你可以点地图", "ni3 ke2 yi3 dian3 di4 tu2"},
        {"一[块]，", "yi2,"},
        {"五[把]，", "wu2+,"},
        {"，[五]等于，", ", deng3 yu2,"},
        {"0", "ling2"},
        {"12，20，105，110", "shi2 er4, er4 shi2, yi4 bai3 ling2 wu3, yi4 bai3 yi1 shi2"},
        {"第2只有2只", "di4 er4 zhi1 you2 liang3+ zhi1"},
        {"“{A}”是{apple}。{3}", "{ey} shi4 {ae p ax l}. {th r iy}"},
        {"A is a cat, /k/.", "{ey ih z ax k ae t k ax}"},
        {"a ufo", "{ax y uw eh f ow}"},
    };
    std::vector<std::string> sentences;
    for (const auto& [sentence, pinyin] : cases)
        sentences.push_back(sentence);
    // One run of the tool reads the whole table.
    const std::vector<std::string> spoken = Spoken(sentences);
    for (size_t i = 0; i < spoken.size(); ++i)
        EXPECT_EQ(spoken[i], cases[i].second);
}

TEST_F(Content, SpeechIsEvenlyLoudAndNeitherClicksNorClips)
{
    // The child and the giant say the same words, each after a speaker line.
    Put("assets/a.voices", "stops - 打到把太大，看看他踢跑\nlight - 对吧，好吧，看看吧\npraise - 答对啦！\nhiss - /s/\n"
                           "word - star\nspeaker child\nchild - 快打开\nspeaker giant\ngiant - 快打开\nstarts - 我来啦\n");
    ASSERT_EQ(Make(), "");
    // With --hear the tool examines the finished clips itself, and its exit status is all that is
    // judged here.
    EXPECT_EQ(system(fmt::format("build/desk/zelto-content {0} --hear build/content", mRoot.string()).c_str()), 0);
}

TEST_F(Content, EveryLetterHasItsNameAndItsSound)
{
    std::string names, sounds;
    for (char letter = 'A'; letter <= 'Z'; ++letter) {
        // Doubled braces are literal ones in fmt, so this adds {A}, and the next line adds {/a/}.
        names += fmt::format("{{{}}}", letter);
        sounds += fmt::format("{{/{}/}}", char(std::tolower(letter)));
    }
    // "c" and "k" sound alike, and "x" is two consonants without a vowel, which is why the test of
    // the runner's words treats it apart.
    EXPECT_THAT(Spoken({names, sounds}),
                ElementsAre("{ey} {b iy} {s iy} {d iy} {iy} {eh f} {jh iy} {ey ch} {ay} {jh ey} {k ey} {eh l} {eh m} "
                            "{eh n} {ow} {p iy} {k y uw} {aa r} {eh s} {t iy} {y uw} {v iy} {d ah b ax l y uw} "
                            "{eh k s} {w ay} {z iy}",
                            "{ae} {b ax} {k ax} {d ax} {eh} {f} {g ax} {hh ax} {ih} {jh ax} {k ax} {l} {m} {n} "
                            "{aa} {p ax} {k w ax} {r} {s} {t ax} {ah} {v} {w ax} {k s} {y ax} {z}"));
}

/// What each clip of a .voices file says.
std::map<std::string, std::string> LinesOf(const char* path)
{
    // Expects a name, a length and the text on each line. The length is read as a string, since it
    // may be a dash. If a name comes twice, the later text stays.
    std::map<std::string, std::string> said;
    std::ifstream voices(path);
    for (std::string name, seconds, text; voices >> name >> seconds && std::getline(voices >> std::ws, text);)
        said[name] = text;
    return said;
}

TEST(TreePack, WordsAndPhrasesAreSaidAsTheyAreWritten)
{
    const auto said = LinesOf("packs/tree_alphabet/1/words.voices");
    int words = 0;
    for (const nlohmann::json& level : nlohmann::json::parse(std::ifstream("packs/tree_alphabet/1/payload.json")))
        for (const nlohmann::json& question : level.at("questions")) {
            if (!question.contains("phrase"))
                continue;
            // The file name of a clip, without folder and extension, is its name in words.voices.
            // A name that is missing there makes at() throw, which fails the test.
            const auto isSaid = [&](const char* text, int clip) {
                const std::string name = fs::path(question.at("audioClips").at(clip).get<std::string>()).stem();
                std::string line = said.at(name);
                std::erase(line, '-'); // It only helps the voice.
                EXPECT_STRCASEEQ(line.c_str(), question.at(text).get<std::string>().c_str()) << name;
            };
            // Clip 0 says the word and clip 2 the phrase; clip 1 is not looked at.
            isSaid("text", 0);
            isSaid("phrase", 2);
            ++words;
        }
    // Without this the test would pass if no question had a phrase.
    EXPECT_GT(words, 60);
}

TEST_F(Content, TheRunnersWordsHaveTheSoundThatTheirLetterIsTaughtWith)
{
    std::map<std::string, std::string> said = LinesOf("assets/CardAlphabet/Audios/Dub/words.voices");
    std::vector<std::string> levels;
    std::vector<size_t> placesOfX;
    const nlohmann::json label = nlohmann::json::parse(std::ifstream("packs/varnoki_alphabet_card_v2/1/label.json"));
    for (const nlohmann::json& level : label.at("levels")) {
        // The letter comes from the level's place, so this must run before the push, and the
        // levels must go from "a" to "z".
        const char letter = 'a' + levels.size();
        // A level becomes one sentence: first the letter's sound, then its words, as in
        // {/b/}{ball}.
        levels.push_back(fmt::format("{{/{}/}}", letter));
        for (const nlohmann::json& question : level.at("questions")) {
            const std::string word = question.at("word").at("text");
            for (const char* clip : {"word_{}_1", "word_{}_2"})
                ASSERT_TRUE(said.contains(fmt::format(fmt::runtime(clip), word))) << "words.voices lacks " << word;
            levels.back() += fmt::format("{{{}}}", said[fmt::format("word_{}_1", word)]);
            // "ox" has its letter at 1 and "box" at 2.
            if (letter == 'x')
                placesOfX.push_back(word.find(letter));
        }
    }
    ASSERT_EQ(levels.size(), 26);
    EXPECT_THAT(placesOfX, ElementsAre(2, 2, 1, 2, 2)) << "There the game draws the missing letter.";
    for (const std::string& spoken : Spoken(levels)) {
        // Those of "x" end in it. A weak vowel only makes the sound of "b" heard.
        const size_t end = spoken.find('}');
        const bool isX = spoken.starts_with("{k s}");
        // From "{b ax}" this takes "b", up to the first blank or brace; from "{k s}" it takes the
        // whole "k s".
        const std::string sound = spoken.substr(1, isX ? end - 1 : spoken.find_first_of(" }") - 1);
        int words = 0;
        for (size_t at = end; (at = spoken.find('{', at)) != std::string::npos; ++words) {
            const std::string word = spoken.substr(at + 1, spoken.find('}', at) - at - 1);
            // The blanks added to both make whole phonemes match: "s" fits "s t aa r" but not "sh
            // ih p".
            const bool isTaught = isX ? word.find(sound) != word.npos : (word + " ").starts_with(sound + " ");
            EXPECT_TRUE(isTaught) << spoken;
            at += word.size();
        }
        // This also catches a word that left no group in the reading, which the loop alone would
        // miss.
        EXPECT_EQ(words, 5);
    }
}

TEST_F(Content, AMendedReadingChangesOnlyWhatSaysThatWord)
{
    // Both the clip and the video called grow say the word that will be mended; hello does not.
    Put("assets/_dot.svg", Svg(16, 16, ""));
    Put("assets/a.voices", "grow - 长大\nhello - 你好");
    Put("assets/grow.video", "picture _dot.svg\nlength 1\n0 say 长大");
    ASSERT_EQ(Make(), "");
    auto before = Sums("build/content");
    const size_t cached = Sums("cache").size();

    Put("assets/_readings.txt", "长大 zhang3 da4");
    ASSERT_EQ(Make(), "");
    auto after = Sums("build/content");
    EXPECT_NE(after["grow.ogg"], before["grow.ogg"]);
    EXPECT_NE(after["grow.webm"], before["grow.webm"]);
    // Two new entries for two changed results: hello was not spoken again.
    EXPECT_EQ(Sums("cache").size(), cached + 2);

    Put("assets/_readings.txt", "\n长大 zhang3");
    EXPECT_THAT(Make(), HasSubstr("assets/_readings.txt:2: a syllable for each character is missing"));
}

TEST_F(Content, APackHoldsEveryKindAndHasTheSameBytesWithOrWithoutTheCache)
{
    // The names decide what is made: page.jpg.svg becomes page.jpg, a line of voices one clip, and
    // a folder ending in .bundle an archive within the archive.
    Put("packs/book_1/_book.pack", "series 7\ncover 1/_line.svg");
    Put("packs/book_1/bookInfo.json", "{}");
    Put("packs/book_1/1/_line.svg", Svg(64, 48, "<path id='line' d='M8 8 H56 M8 40 H56' fill='none' stroke='#000'/>"));
    Put("packs/book_1/1/page.jpg.svg", Svg(64, 48, "<image href='_line.svg'/>"));
    Put("packs/book_1/1/page.voices", "first - 你好{sister}\nsecond - {fish}再见");
    Put("packs/book_1/1/page.sounds", "effect wind\nwhoosh C4>C5");
    Put("packs/book_1/1/how.video", "picture _line.svg\nhand _line.svg\nlength 2\n0 say 画\n0.2 draw line 1");
    Put("packs/book_1/1/cat.bundle/cat.template", "Cat");
    ASSERT_EQ(Make(), "");

    const engine::Json entry = engine::Json::Parse(Get("build/packs/catalogue.json")).Items()[0];
    const std::string zip = Get("build/packs/" + entry["zip"].AsString());
    EXPECT_EQ(entry["md5sum"].AsString(), engine::Md5Hex(zip));
    EXPECT_EQ(entry["series_id"].AsInteger(), 7);
    EXPECT_EQ(engine::DecodePicture(Get("build/packs/" + entry["cover"].AsString())).width, 64);
    engine::ZipArchive::FromBytes(zip).UnpackInto(mRoot / "unpacked");
    // The list is complete, so the pack's own settings and the drawing _line.svg, both with an
    // underscore, stay out.
    EXPECT_THAT(Sums("unpacked"),
                ElementsAre(Key("1/cat.bundle"), Key("1/first.ogg"), Key("1/how.webm"), Key("1/page.jpg"),
                            Key("1/second.ogg"), Key("1/wind.ogg"), Key("bookInfo.json")));
    EXPECT_EQ(engine::DecodePicture(Get("unpacked/1/page.jpg")).height, 48);
    EXPECT_EQ(engine::ZipArchive::FromBytes(Get("unpacked/1/cat.bundle")).Entries()[0].name, "cat.template");

    // A clip must not depend on what was spoken before it.
    Put("packs/book_1/1/page.voices", "second - {fish}再见\nfirst - 你好{sister}");
    // With the cache gone the clips are made anew, now in the other order. An equal sum also means
    // that nothing in the archive varies from run to run.
    fs::remove_all(mRoot / "cache");
    ASSERT_EQ(Make(), "");
    EXPECT_EQ(engine::Md5Hex(Get("build/packs/book_1.zip")), engine::Md5Hex(zip));

    // A file that is new in the bundle must count as a change, though no earlier source was
    // touched.
    Put("packs/book_1/1/cat.bundle/dog.template", "Dog");
    ASSERT_EQ(Make(), "");
    EXPECT_NE(engine::Md5Hex(Get("build/packs/book_1.zip")), engine::Md5Hex(zip));
}

TEST_F(Content, AChildOfAnImageIsDrawnInsideItsPart)
{
    // "in" uses the part's own coordinates: the hand is moved by 2, so red at 0 lands at 2, as in
    // held.svg. "behind" keeps those of the figure, hence x='2', and draws the red before the
    // hand, as in covered.svg. Comparing sums demands the same pixels throughout.
    Put("assets/_figure.svg", Svg(4, 2, "<g id='hand' transform='translate(2 0)'><rect width='1' height='2'/></g>"));
    const std::string red = "<rect width='2' height='2' fill='#F00' ";
    Put("assets/holds.svg", Svg(4, 2, "<image href='_figure.svg'>" + red + "in='hand'/></image>"));
    Put("assets/held.svg", Svg(4, 2, red + "x='2'/>"));
    Put("assets/covers.svg", Svg(4, 2, "<image href='_figure.svg'>" + red + "x='2' behind='hand'/></image>"));
    Put("assets/covered.svg", Svg(4, 2, red + "x='2'/><rect x='2' width='1' height='2'/>"));
    ASSERT_EQ(Make(), "");
    auto sums = Sums("build/content");
    EXPECT_EQ(sums["holds.png"], sums["held.png"]);
    EXPECT_EQ(sums["covers.png"], sums["covered.png"]);
}

TEST_F(Content, AMistakeNamesItsFileLineAndMendEachTime)
{
    Put("assets/_dot.svg", Svg(4, 4, "<rect id='dot' width='4' height='4'/>"));
    Put("assets/TWIN.png", "");
    Put("assets/_banana.json", R"({"levels": [{"questions": [{"word": {"text": "banana"}}]}]})");
    const std::string cases[][4] = {
        {"a.svg", Svg(4, 4, "\n<image href='none.svg'/>"), "a.svg:3:", "there is no assets/none.svg"},
        {"a.svg", Svg(4, 4, "<use href='_dot.svg#dit'/>"), "a.svg:2:", "Correct the id"},
        {"a.svg", Svg(4, 4, "<image href='a.svg'/>"), "a.svg:2:", "include itself"},
        {"a.svg", Svg(4, 4, "<g>"), "a.svg:3:", "end tag"},
        {"a.svg", "<svg viewBox='0 0 1 1'/>", "a.svg:1:", "width"},
        {"twin.svg", Svg(4, 4, ""), "twin.svg:", "assets/TWIN.png too"},
        {"a.voices", "a 1 好\n\nb 2 我爱apple", "a.voices:3:", "{in braces}"},
        {"a.voices", "a 0.2 我们一起来画一个又大又红的苹果吧", "a.voices:1:", "Shorten it"},
        {"a.voices", "a 1 我们俩", "a.voices:1:", "\"俩\" doesn't give one recorded syllable"},
        {"a.voices", "a 1 ……", "a.voices:1:", "nothing to say"},
        {"a.voices", "a 1 {/sh/}", "a.voices:1:", "Write one letter"},
        {"a.voices", "a 你好", "a.voices:1:", "Write a number"},
        {"a.voices", "a 1 好\na 1 好", "a.voices:2:", "rename"},
        {"a.sounds", "effect a\nhorn C4", "a.sounds:2:", "marimba"},
        {"a.sounds", "effect a\nbell C4 H4", "a.sounds:2:", "\"H4\" is no note"},
        {"a.svg", Svg(4, 4, "<image href='_dot.svg'><g in='dit'/></image>"), "a.svg:2:", "no part \"dit\""},
        {"a.things", "words-of _banana.json", "_banana.json:", "only 2 cards with a"},
        {"a.lesson.svg", Svg(4, 4, "<g id='print'/><g id='ball'><g/></g>"), "a.lesson.svg:", "no <title>"},
        {"a.video", "picture _dot.svg\nlength 1\n0 show dit 1", "a.video:3:", "\"dit\""},
        {"a.video", "picture _dot.svg\nlength 1\n0.5 say 你好", "a.video:3:", "Say it sooner"},
        {"a.video", "picture _dot.svg\nlength 1\n0 draw dot 1", "a.video:", "no stroke"},
    };
    for (const auto& [file, text, place, mend] : cases) {
        Put("assets/" + file, text);
        const std::string complaint = Make();
        EXPECT_THAT(complaint, testing::AllOf(testing::StartsWith("assets/" + place), HasSubstr(mend)));
        // A failed run must not pass for a finished one, so the second says the same.
        EXPECT_EQ(Make(), complaint);
        // The next row must meet its own mistake alone. After the last one the checkout has to be
        // free of complaints again.
        fs::remove(mRoot / "assets" / file);
    }
    EXPECT_EQ(Make(), "");
}

/// A book whose library has a red block on a green foot, and a yellow ball.
class Pages : public Content
{
protected:
    Pages()
    {
        // The figures of block and ball fill their square of 400 units, which makes the expected
        // bounds easy to work out. The wall drawing is as large as the page, 603 by 783.
        Put("assets/_things/names.txt", "block block 积木 块 它是方的。\nball ball 皮球 个 它是圆的。\n"
                                        "wall wall 墙 面 它是高的。");
        Put("assets/_things/wall.svg", Svg(400, 400, "<rect width='400' height='400' fill='#7CCB5E'/>"));
        Put("assets/_things/block.svg", Svg(400, 400,
                                            "<rect x='100' width='200' height='300' fill='#FF7D62'/>"
                                            "<rect y='300' width='400' height='100' fill='#7CCB5E'/>"));
        Put("assets/_things/ball.svg", Svg(400, 400, "<circle cx='200' cy='200' r='200' fill='#FFC23D'/>"));
        Put("assets/_pages/gallery.svg", Svg(10, 10, "<rect id='place' x='2' y='1' width='6' height='8'/>"));
        Put("assets/_pages/covers/hedge.svg", Svg(400, 400, "<rect y='200' width='400' height='200' fill='#46A05A'/>"));
        Put("assets/_pages/covers/house.svg", Svg(400, 400, "<rect width='400' height='400' fill='#FF7D62'/>"));
        Put("assets/_wall.svg", Svg(603, 783, "<rect width='603' height='783' fill='#BDE9F7'/>"));
        Put("packs/book/_book.pack", "series 6\ncover /_wall.svg");
        Put("packs/book/bookInfo.json", "{}");
    }

    std::string MakePage(const std::string& kind, const std::string& lines)
    {
        Put("packs/book/4.page", kind + "\nopening 你好\nending 再见\nscenery /_wall.svg\n" + lines);
        return Make();
    }

    std::string Label()
    {
        const fs::path folder = mRoot / "unpacked";
        // Clears away what an earlier page of the same test left.
        fs::remove_all(folder);
        engine::ZipArchive::FromFile(mRoot / "build/packs/book.zip").UnpackInto(folder);
        return Get(folder / "4/label.json");
    }

    /// Left, top, right and bottom of each outline in one of the label's lists, in the page's units.
    std::vector<std::array<long, 4>> BoundsIn(const std::string& list)
    {
        std::vector<std::array<long, 4>> all;
        const nlohmann::json label = nlohmann::json::parse(Label());
        for (const nlohmann::json& region : label.at(list)) {
            // The box starts inside out, with right and bottom at 0, so the first point sets all
            // four sides. The names refer to the array in the vector, so the loop writes straight
            // into the result.
            auto& [left, top, right, bottom] = all.emplace_back(std::array<long, 4>{603, 783});
            for (const nlohmann::json& point : region.at("geometry")) {
                // The label stores fractions of the page's width and height.
                const long x = std::lround(double(point.at("x")) * 603), y = std::lround(double(point.at("y")) * 783);
                left = std::min(left, x), top = std::min(top, y);
                right = std::max(right, x), bottom = std::max(bottom, y);
            }
        }
        return all;
    }

    static auto Near(long left, long top, long right, long bottom)
    {
        // A side may be off by two units either way.
        const auto near = [](long value) { return testing::AllOf(testing::Ge(value - 2), testing::Le(value + 2)); };
        return ElementsAre(near(left), near(top), near(right), near(bottom));
    }
};

TEST_F(Pages, TheLabelSaysWhereThePrintHasThings)
{
    // The ball spans y 160 to 240, and the hedge hides its lower half, so the outline ends at 200.
    ASSERT_EQ(MakePage("find", "ask ball 100 200 80 behind hedge\nask block 400 500 100 turn 90"), "");
    EXPECT_THAT(BoundsIn("answer"), ElementsAre(Near(60, 160, 140, 200), Near(350, 450, 450, 550)));

    // Field points are in the picture's units: the first lies in the red, the second in the foot.
    // A quarter turn moves the red from x 100 to 300, y 0 to 300 onto x 100 to 400, y 100 to 300.
    // The figure's corner at 100, 200 is then added.
    ASSERT_EQ(MakePage("colour", "figure block 300 400 400 turn 90\nfield 200 100  50 350"), "");
    EXPECT_THAT(BoundsIn("validArea"), ElementsAre(Near(200, 300, 500, 500), Near(100, 200, 200, 600)));

    // Half size and a corner at 200, 300: flipped, the dot 0, 0 moves to 400, 0 and lands at 400,
    // 300.
    ASSERT_EQ(MakePage("dots", "figure block 300 400 200 flip\ndot 0 0  400 0  400 400"), "");
    EXPECT_THAT(BoundsIn("validArea"),
                ElementsAre(Near(400, 300, 400, 300), Near(200, 300, 200, 300), Near(200, 500, 200, 500)));
}

TEST_F(Pages, AFingerOnAnotherThingIsNoAnswer)
{
    // The ball ends at x 230 and the block begins at 232, so a tolerant test of one must not reach
    // into the other.
    ASSERT_EQ(MakePage("find", "ask ball 200 300 60\nask block 262 300 60\nput wall 200 370 50"), "");
    RecordingHost host;
    auto page = engine::FromJson<Zelto::BookPage>(Label());
    const std::tuple<int, int, bool, bool> fingers[] = {{200, 300, true, false},
                                                        {188, 312, true, false},
                                                        {262, 300, false, true},
                                                        {272, 290, false, true},
                                                        {200, 370, false, false}};
    // The fingers are given as fractions of the page, just like the outline, so it is taken over
    // unconverted.
    for (Zelto::BookPage::Answer& answer : page.answer)
        answer.convertedGeometry = answer.geometry;
    for (const auto& [x, y, isBall, isBlock] : fingers) {
        EXPECT_EQ(page.answer[0].ApproximateContains(x / 603.f, y / 783.f), isBall) << x << ", " << y;
        EXPECT_EQ(page.answer[1].ApproximateContains(x / 603.f, y / 783.f), isBlock) << x << ", " << y;
    }
}

TEST_F(Pages, OneThatCannotBePlayedIsRefused)
{
    // Some rows turn on their numbers: a ball 80 wide at x 20 would start at -20, and at full size
    // the dots 0 and 60 are 60 apart. Later lines cover earlier ones, so scenery at the end hides
    // everything.
    const std::string cases[][3] = {
        {"find", "ask ball 20 200 80\nask block 400 500 100", ":5: it reaches the edge"},
        {"find", "ask ball 100 200 20\nask block 400 500 100", ":5: it is too small"},
        {"find", "ask ball 100 200 80\nask block 400 500 100\nscenery /_wall.svg", "100 % of it is covered"},
        {"find", "ask ball 100 200 80 behind house\nask block 400 500 100", "100 % of it is covered"},
        {"find", "ask block 400 500 100\nask ball 445 450 50", "could not tell it from the thing in line 6"},
        {"find", "ask ball 200 300 50\nput wall 200 340 50\nask block 400 500 100", ":5: a finger could not tell it"},
        {"find", "ask ball 302 392 80\nask block 400 500 100", ":5: a tip would light a piece"},
        {"find", "ask ball 100 200 80\nask block 400 500 100\nput ball 300 100 50", ":5: it lies on the page twice"},
        {"pair", "twin ball 100 100 80\ntwin ball 300 100 80 swap honey teal", ":6: the twins differ"},
        {"pair", "twin ball 100 100 80\ntwin ball 300 100 80\nother block 100 300 80\nother block 300 300 80",
         ":8: this makes a second pair"},
        {"find", "ask ball 100 200 80\nask block 400 500 100 它在这里。", ":6: the nature book speaks no hints"},
        {"dots", "figure ball 300 400 400\ndot 0 0  60 0  400 400", "dots 1 and 2 are 60 apart"},
        {"dots", "figure ball 300 400 400\ndot 0 0  400 0  100 20", "would pass without being drawn"},
        {"colour", "figure block 300 400 80\nfield 200 350", ":6: field 1 has no stretch"},
        {"colour", "figure block 300 400 400\nfield 200 100  200 200", "field 2 is the same"},
    };
    for (const auto& [kind, lines, complaint] : cases)
        EXPECT_THAT(MakePage(kind, lines), HasSubstr(complaint)) << lines;
}

TEST_F(Pages, AHintThatSendsTheChildElsewhereIsRefused)
{
    // The series is another here, because the one that Pages sets refuses hints.
    Put("packs/book/_book.pack", "series 4\ncover /_wall.svg");
    std::string library, lines = "place 草地上 0 400 603 783\nplace 远处的草地上 0 200 603 400\n";
    // Eight balls with names of their own, as a thing may not lie on the page twice. The first
    // four lie in the near meadow, the others in the far one, whose name contains the near one's.
    for (int i = 0; i < 8; ++i) {
        library += fmt::format("ball{0} ball{0} 皮球 个 它是圆的。\n", char('a' + i));
        Put(fmt::format("assets/_things/ball{}.svg", char('a' + i)),
            Svg(400, 400, "<circle cx='200' cy='200' r='200'/>"));
        lines += fmt::format("ask ball{} {} {} 50 它就在{}草地上。\n", char('a' + i), 60 + 65 * i, i < 4 ? 500 : 300,
                             i < 4 ? "" : "远处的");
    }
    Put("assets/_things/names.txt", library);
    EXPECT_EQ(MakePage("find", lines), "");
    lines.replace(lines.find("远处的", lines.find("ask")), std::string("远处的").size(), "");
    EXPECT_THAT(MakePage("find", lines), HasSubstr(":11: its hint says 草地上, which line 5 has elsewhere"));
    // Now the first ball's hint loses its place altogether.
    lines.replace(lines.find("草地上", lines.find("ask")), std::string("草地上").size(), "那里");
    EXPECT_THAT(MakePage("find", lines), HasSubstr(": its hint names none of the page's places"));
}

} // namespace
