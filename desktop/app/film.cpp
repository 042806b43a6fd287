/*
 * Turns the frames of a running app into PNG sheets and reports single-frame flashes. The
 * constructor indexes the spoken sentences from the .voices tables; after that OnFrame works in
 * each frame, while TakeLine may set the start and the end from lines of the trace. Stills gather
 * in mStills until SaveSheet draws them, when a sheet is full, the size of the stills changes, or
 * the film ends or is interrupted by a restart. Saving uses the program's painter, so the Program
 * must still exist whenever stills are left.
 */
#include "desktop/app/film.h"

#include <fstream>

#include "desktop/play/words.h"
#include "engine/audio/audio_source.h"
#include "engine/device/screen.h"
#include "engine/scene/scene.h"
#include "engine/storage/files.h"
#include "engine/text/draw_text.h"
#include "engine/time/clock.h"

namespace desk {

using namespace engine;

namespace {

// In pixels. A sheet is as large as can be taken in at a look.
constexpr int kLongSideOfLook = 160; ///< Of every frame, in search of flashes.
constexpr int kLongSideOfStill = 400, kCaptionHeight = 72, kStillGap = 6;
constexpr int kSheetSide = 2060;
constexpr float kCaptionSize = 19;

// Only digits and dots count as seconds. Other text, and an empty one, gives nullopt, which leaves
// that end of the stretch open until TakeLine meets a matching line.
std::optional<double> SecondsIn(const std::string& moment)
{
    const bool isNumber = !moment.empty() && moment.find_first_not_of(".0123456789") == moment.npos;
    return isNumber ? std::optional(Words(moment).Number()) : std::nullopt;
}

/// The path, then without its first folder, and so on.
std::vector<std::string_view> EndsOf(std::string_view path)
{
    // "packs/food/a" gives "packs/food/a", "food/a" and "a". The views point into the caller's
    // text, which must outlive them.
    std::vector<std::string_view> ends{path};
    for (size_t slash; (slash = path.find('/')) != path.npos;)
        ends.push_back(path = path.substr(slash + 1));
    return ends;
}

PixelSize CellFor(const Bitmap& still)
{
    return {still.width + kStillGap, still.height + kCaptionHeight};
}

} // namespace

Film::Film(Options::Film plan, int sheetsBefore)
    : mPlan(std::move(plan)), mSheets(sheetsBefore), mStart(SecondsIn(mPlan.from)), mEnd(SecondsIn(mPlan.to))
{
    // The app has only the clips, so their words come from the sources.
    for (const char* sources : {"../../assets", "../../packs"}) {
        for (const auto& file : std::filesystem::recursive_directory_iterator(ProgramFolder() / sources)) {
            if (file.path().extension() != ".voices")
                continue;
            std::ifstream table(file.path());
            for (std::string text; std::getline(table, text);) {
                Words line(text);
                if (line.Done() || Words(line).Rest().starts_with('#') || line.Take("speaker"))
                    continue;
                const std::string clip = file.path().parent_path() / line.Text();
                line.Text(); // its length
                // When two clips share an end of their paths, emplace keeps the sentence that was
                // read first.
                for (const std::string_view end : EndsOf(clip))
                    mSentences.emplace(end, Words(line).Rest());
            }
        }
    }
}

Film::~Film()
{
    // This may run while an exception unwinds the stack, where a second one leaving the destructor
    // would end the program.
    Guarded([this] { SaveSheet(); });
}

void Film::TakeLine(const std::string& line)
{
    // One line cannot both start and end the film, and a line that matches the end is ignored
    // until the film has started.
    if (!mStart && Matches(mPlan.from, line))
        mStart = Clock::RealTime();
    else if (mStart && !mEnd && Matches(mPlan.to, line))
        mEnd = Clock::RealTime();
}

void Film::OnFrame()
{
    const double now = Clock::RealTime();
    // The slack keeps a frame whose time is a rounding error before the start or after the end.
    if (!mStart || now + Clock::kSlack < *mStart || (mEnd && now > *mEnd + Clock::kSlack))
        return;
    // Must see every frame of the stretch, so it comes before the return that waits for the next
    // still. The answer concerns an earlier frame, hence the subtraction in the message.
    if (mFlashes.Look(Picture(kLongSideOfLook)))
        fmt::print(stderr, "Something flashes for one frame at {:.3f} s\n",
                   now - FlashFinder::kFramesLate * kSteppedFrameSeconds);
    if (now + Clock::kSlack < mNextStill)
        return;
    mNextStill = now + mPlan.every;

    Bitmap picture = Picture(kLongSideOfStill);
    const PixelSize cell = CellFor(picture);
    // A 1600x2560 screen gives stills of 250x400 and cells of 256x472, so 8 columns of 4 rows, or
    // 32 stills, fill a sheet.
    const bool isFull = std::ssize(mStills) == (kSheetSide / cell.width) * (kSheetSide / cell.height);
    // SaveSheet lays out all stills by the cell of the first, so a turned screen has to begin a
    // new sheet.
    if (isFull || (!mStills.empty() && CellFor(mStills[0].picture) != cell))
        SaveSheet();
    mStills.push_back({std::move(picture), fmt::format("{:.1f} s  {}", now, SentenceBeingSpoken())});
}

Bitmap Film::Picture(int wantedLongSide)
{
    const int longSide = std::max(Screen().width, Screen().height);
    return Program::Get().PictureOfScreen(
        {Screen().width * wantedLongSide / longSide, Screen().height * wantedLongSide / longSide}, &mDissolve);
}

std::string Film::SentenceBeingSpoken() const
{
    for (const Ref<AudioSource>& source : Scene::All<AudioSource>()) {
        if (source->channel != "voice" || !source->IsPlaying())
            continue;
        std::string_view clip = source->GetClip()->name;
        if (clip.ends_with(".ogg") || clip.ends_with(".mp3"))
            clip.remove_suffix(4);
        for (const std::string_view end : EndsOf(clip))
            if (const auto found = mSentences.find(end); found != mSentences.end())
                return found->second;
        return std::string(EndsOf(clip).back());
    }
    return {};
}

int Film::SaveSheet()
{
    // Emptied before any drawing, so that a failure below does not make the destructor try the
    // same stills again.
    const std::vector<Still> stills = std::exchange(mStills, {});
    if (stills.empty())
        return mSheets;
    const PixelSize cell = CellFor(stills[0].picture);
    const int count = int(stills.size()), columns = std::min(count, kSheetSide / cell.width);
    // The rows are rounded up: 10 stills in 8 columns need (10 + 7) / 8 = 2 rows.
    Surface sheet(columns * cell.width, (count + columns - 1) / columns * cell.height);

    Painter& painter = Program::Get().GetPainter();
    std::vector<TexturePtr> textures; // until the painter has ended
    painter.Begin(sheet, Color::Hex(0xFFF7E8));
    for (int place = 0; place < count; ++place) {
        const auto& [picture, caption] = stills[place];
        const Vec2 size{float(picture.width), float(picture.height)};
        // Heights count from the bottom. With two rows of 472 the first picture stands at 944 -
        // 400 = 544, its caption in the 72 pixels below.
        const Vec2 corner{float(place % columns * cell.width + kStillGap / 2),
                          float(sheet.Height() - place / columns * cell.height) - size.y};
        painter.Quad(textures.emplace_back(std::make_shared<Texture>(picture)).get(), {}, {corner, corner + size});
        DrawText(painter, LayOutText(caption, {.size = kCaptionSize, .tags = false}, size.x), {},
                 {corner - Vec2{0, kCaptionHeight}, corner + Vec2{size.x, 0}}, {0, 1}, Color::Hex(0x33223F));
    }
    painter.End();

    std::filesystem::path file = absolute(mPlan.file);
    // The first sheet keeps the plain name. After a restart with one sheet saved, the next is
    // "-2".
    if (++mSheets > 1)
        file.replace_filename(fmt::format("{}-{}.png", file.stem().string(), mSheets));
    WriteFile(file, EncodePng(sheet.Read()));
    fmt::print(stderr, "Filmed {}\n", file.string());
    return mSheets;
}

} // namespace desk
