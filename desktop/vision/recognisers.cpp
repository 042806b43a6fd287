/*
 * Turns what is seen in a camera frame into calls of the app's callback tables. Detect looks up
 * the table of a service and packs a Work: its `begin` tells of the start, its `end` runs the
 * reader, passes a thrown Refusal to the failure callback and then tells of the finish. ReadPaint
 * keeps the drawing it cut out and Recolour works on that one, so their Work has to run in order
 * on one thread. The results point into local buffers that are gone once the reader has returned.
 */
#include "desktop/vision/recognisers.h"

#include <algorithm>
#include <cstdio>
#include <fstream>
#include <utility>

#include "desktop/table/art.h"
#include "desktop/table/photograph.h"
#include "desktop/vision/body.h"
#include "desktop/vision/darkroom.h"

namespace desk::vision {
namespace {

using enum ExceptionCode;
using enum ExceptionType;

constexpr double kMirrorSeconds = 0.05, kReadingSeconds = 0.2, kPhotoSeconds = 0.5, kEditingSeconds = 0.1;
constexpr float kPieceLeeway = 0.03f;
constexpr float kAreaLeeway = 1.25f; // Games name less than the printed frame, and children draw up to its corners.
constexpr int kRimOnPage = 10;
constexpr size_t kCornersOfPlace = 4;
constexpr int32_t kRequestDone = 0, kServerFailed = 1, kNotConnected = 2;

// The number of the code decides its type: codes below SERVICE_PIPELINE_NO_BOOK go out as invalid
// arguments, that one and those above it as pipeline failures. As this doesn't return, callers may
// use what they have just checked.
[[noreturn]] void Refuse(ExceptionCode code, const char* message)
{
    throw Refusal{code < SERVICE_PIPELINE_NO_BOOK ? TYPE_INVALID_ARGUMENT : TYPE_SERVICE_PIPELINE, code, message};
}

/// No exception may leave a thread of the library, and every one must reach the app.
void ReportingFailure(OnFailure onException, const std::function<void()>& work)
{
    try {
        work();
    } catch (const Refusal& refusal) {
        // Refusal doesn't derive from std::exception and would slip past the clause below. Its
        // text is gone when this handler ends.
        onException(refusal.type, refusal.code, refusal.message.c_str());
    } catch (const std::exception& error) {
        onException(TYPE_INTERNAL_ERROR, SERVICE_PIPELINE_NO_RESULT, error.what());
    }
}

/// The app may be reading the old file. A debug picture that can't be written is no reason to fail.
void WriteDebugPicture(const Settings& settings, int64_t service, const std::string& name, const Layout& frame)
{
    if (settings.debugFolder.empty() || !(settings.debugServices & service))
        return;
    // The picture grows under another name in the same folder, so the rename swaps in a finished
    // file.
    const std::filesystem::path folder = settings.debugFolder, beside = folder / (name + ".part");
    std::error_code ignored;
    std::filesystem::create_directories(folder, ignored);
    // The flush pushes the bytes out before the stream is tested, so a failed write leaves the old
    // picture in place. The stream is a temporary and closes before the rename.
    if (std::ofstream(beside, std::ios::binary) << Photograph(frame, 360, 480).Png() << std::flush)
        std::filesystem::rename(beside, folder / name, ignored);
}

// Keeps the encoded bytes alive while a result points at them, so it has to live until the
// callback has returned.
struct EncodedPicture
{
    explicit EncodedPicture(const Picture& picture) : bytes(picture.Png()) {}
    const uint8_t* Data() const { return reinterpret_cast<const uint8_t*>(bytes.data()); }
    int32_t Size() const { return int32_t(bytes.size()); }

    std::string bytes;
};

/// From left to right.
std::vector<desk::Card> CardsOf(Deck deck, const Layout& seen)
{
    std::vector<desk::Card> cards = seen.cards;
    std::erase_if(cards, [=](const desk::Card& card) { return card.deck != deck; });
    std::ranges::stable_sort(cards, {}, [](const desk::Card& card) { return card.centre.x; });
    return cards;
}

template <size_t Length>
void Describe(const desk::Card& card, float (&corners)[8], char (&text)[Length])
{
    const auto [min, max] = card.Outline();
    // The corners go round the outline as pairs of x and y: (0.1, 0.2) to (0.3, 0.5) gives 0.1,
    // 0.2, 0.3, 0.2, 0.3, 0.5, 0.1, 0.5.
    std::ranges::copy(std::array{min.x, min.y, max.x, min.y, max.x, max.y, min.x, max.y}, corners);
    std::snprintf(text, Length, "%s", card.face.c_str());
}

void ReadMirror(const Settings& settings, const Layout& frame)
{
    using enum MirrorState;
    // Indexed by the value of Seat, so the entries must follow the order of that enum.
    constexpr MirrorState kBySeat[] = {MIRROR_SUCCESS, MIRROR_LOCATION_RIGHT_ERROR, MIRROR_LOCATION_LEFT_ERROR,
                                       MIRROR_MISSING_ERROR};
    settings.reflector->onDetection(int32_t(kBySeat[size_t(frame.mirror)]));
}

void ReadCards(const Settings& settings, const Layout& seen)
{
    std::vector<Native::Card> records;
    for (const desk::Card& card : CardsOf(DeckOf(settings.cardType), seen)) {
        Native::Card& record = records.emplace_back();
        Describe(card, record.coordinates, record.text);
    }
    const CardResult result{records.data(), int32_t(records.size()), nullptr, 0};
    settings.card->onDetectResult(&result);
}

// Refuses at the first check that fails: another board that also lies too far left is reported as
// another board.
void ReadMathBoard(const Settings& settings, const Layout& seen)
{
    if (!seen.board)
        Refuse(SERVICE_PIPELINE_ANIMAL_MATH_NO_BACKBOARD, "No board is seen");
    if (seen.board != MathBoardOf(settings))
        Refuse(SERVICE_PIPELINE_ANIMAL_MATH_INVALID_BACKBOARD, "Another board is seen");
    if (seen.boardSeat == Seat::TooFarLeft)
        Refuse(SERVICE_PIPELINE_ANIMAL_MATH_BACKBOARD_LEFT_INVISIBLE, "The left of the board is out of sight");
    if (seen.boardSeat == Seat::TooFarRight)
        Refuse(SERVICE_PIPELINE_ANIMAL_MATH_BACKBOARD_RIGHT_INVISIBLE, "The right of the board is out of sight");

    std::vector<MathCard> records;
    for (const desk::Card& card : CardsOf(Deck::Math, seen)) {
        const auto [min, max] = card.Outline();
        // The index is cast as it is, so the Math deck and MathCardType have to be in the same
        // order.
        records.push_back({MathCardType(card.Index()), {min.x, min.y, max.x, max.y}});
    }
    const MathResult result{records.data(), int32_t(records.size())};
    settings.math->onMathResult(&result);
}

void ReadAnimalBoard(const Settings& settings, const Layout& seen)
{
    if (!seen.board || seen.boardSeat != Seat::Right)
        Refuse(SERVICE_PIPELINE_NO_BOOK, "No board is seen");
    if (seen.board != AnimalBoardOf(settings))
        Refuse(SERVICE_PIPELINE_NO_MATCH_PAGE, "Another board is seen");

    if (seen.board == Board::Puzzle) {
        auto pieces = CardsOf(Deck::Pieces, seen);
        // Noted before the filter below, so pieces of other puzzles count as present but not as
        // placed.
        const bool hasPieces = !pieces.empty();
        std::erase_if(pieces,
                      [&](const desk::Card& piece) { return piece.Index() / kPiecesPerPuzzle != settings.animalId; });
        Vec2 shift; // The whole picture may lie beside its frame.
        for (const desk::Card& piece : pieces)
            shift += (piece.centre - piece.Home()) / float(pieces.size());
        // Measured after the common shift is taken off: four pieces that all lie 0.2 too far right
        // leave 0 each and are placed. One stray moves the average for the rest: if one of four
        // lies 0.2 off, the shift is 0.05, three pieces miss by 0.05 and the stray by 0.15, so
        // none is within 0.03.
        const auto placed = std::ranges::count_if(pieces, [&](const desk::Card& piece) {
            return Length(piece.centre - piece.Home() - shift) < kPieceLeeway;
        });
        const PuzzleResult result{placed == kPiecesPerPuzzle, hasPieces};
        return settings.animal->onPuzzleResult(&result);
    }
    std::vector<FoodCard> records;
    for (const desk::Card& card : CardsOf(Deck::Food, seen)) {
        FoodCard& record = records.emplace_back();
        Describe(card, record.position, record.text);
    }
    const FeedResult result{records.data(), int32_t(records.size())};
    settings.animal->onFeedResult(&result);
}

/// What is drawn on the page that the service expects.
const Picture& InkOnExpectedPage(const Settings& settings, int64_t service, const Layout& seen)
{
    // The app's own request is checked first, then the book, the page and the ink. Callers rely on
    // the refusals: after the call they use seen.page without testing it. The returned picture
    // lives as long as `seen` holds it.
    const auto expected = settings.expected.find(service);
    if (expected == settings.expected.end())
        Refuse(INVALID_ARGUMENT_NO_SUPPORT, "No page is expected");
    if (!seen.page)
        Refuse(SERVICE_PIPELINE_NO_BOOK, "No book is seen");
    if (seen.page->bookId != expected->second.bookId || seen.page->pageId != expected->second.pageId)
        Refuse(SERVICE_PIPELINE_NO_MATCH_PAGE, "Another page is seen");
    if (!seen.ink || seen.ink->InkBounds(seen.ink->Whole()).Size().x == 0)
        Refuse(SERVICE_PIPELINE_EMPTY_RESULT, "Nothing is drawn");
    return *seen.ink;
}

void ReadLines(const Settings& settings, const Layout& seen)
{
    if (settings.dots.size() < 2)
        Refuse(INVALID_ARGUMENT_NO_VALID_IAREAS, "There are no dots to connect");
    const Picture& ink = InkOnExpectedPage(settings, Service::SERVICE_LINE, seen);
    const std::vector<Picture> layers = LayersOfInk(ink);
    std::vector<float> scores;
    // Joins each dot to the one before it, so four dots give three scores. Dots are shares of the
    // page: (0.5, 0.25) on ink of 800 by 600 is (400, 150).
    for (size_t i = 1; i < settings.dots.size(); ++i)
        scores.push_back(InkAlong(layers, settings.dots[i - 1] * ink.Size(), settings.dots[i] * ink.Size()));
    const EncodedPicture png(ink);
    settings.line->onLine(png.Data(), png.Size(), scores.data(), int32_t(scores.size()), seen.page->bookId.c_str(),
                          seen.page->pageId.c_str());
}

void ReadColouring(const Settings& settings, const Layout& seen)
{
    // This also guards the maximum further down, which is undefined for an empty list.
    if (settings.colourBlocks.empty())
        Refuse(INVALID_ARGUMENT_NO_VALID_IAREAS, "There is nothing to colour in");
    const Picture& ink = InkOnExpectedPage(settings, Service::SERVICE_COLOR, seen);
    std::vector<float> scores;
    for (const auto& block : settings.colourBlocks)
        scores.push_back(InkWithin(ink, block));
    if (std::ranges::max(scores) == 0)
        Refuse(SERVICE_PIPELINE_EMPTY_RESULT, "No field is coloured in");

    Picture photo = settings.cropsColouring ? Picture(ink.width, ink.height) : Photograph(seen);
    if (settings.cropsColouring) {
        Pen pen(photo);
        // Later layers cover earlier ones, so the lines of the page come last to stay visible over
        // the ink.
        for (const PicturePtr& layer : {ArtOf(seen.page), seen.ink, LinesOf(seen.page)})
            pen.Put(*layer, layer->Whole(), photo.Whole());
    }
    const EncodedPicture png(Developed(photo, seen.light));
    const ColorDetectResult result{png.Data(),
                                   png.Size(),
                                   scores.data(),
                                   int32_t(scores.size()),
                                   seen.page->bookId.c_str(),
                                   seen.page->pageId.c_str()};
    settings.color->onColor(&result);
}

Picture PictureOfApp(const std::string& file)
{
    try {
        return Picture::FromFile(file);
    } catch (const std::runtime_error& error) {
        Refuse(INVALID_ARGUMENT_NO_SUPPORT, error.what());
    }
}

int32_t RequestStatus(const std::optional<Refusal>& refusal)
{
    // Only a network or a server failure marks the request as failed. With another refusal it
    // counts as done, and the app hears of that through onException.
    return !refusal                              ? kRequestDone
           : refusal->type == TYPE_NETWORK_ERROR ? kNotConnected
           : refusal->type == TYPE_SERVER_ERROR  ? kServerFailed
                                                 : kRequestDone;
}

} // namespace

bool AsksServer(int64_t service, const Settings& settings)
{
    return service == Service::SERVICE_BOOK
               ? !settings.booksOffline
               : service == Service::SERVICE_ANIMAL_MATH && settings.mathDetection == MathCardDetectionType::ONLINE;
}

// Every type but the two named falls to Letters, so a type from another deck needs its own case.
Deck DeckOf(CardType type)
{
    return type == CardType::CARD_NUMBER16   ? Deck::Numbers
           : type == CardType::CARD_PINYIN64 ? Deck::Pinyin
                                             : Deck::Letters;
}

Board MathBoardOf(const Settings& settings)
{
    return settings.mathBoardId == "2" ? Board::Plus : Board::Number;
}

// Until the app has named page 1 for this service the puzzle board is expected, and
// ReadAnimalBoard refuses the feeding one.
Board AnimalBoardOf(const Settings& settings)
{
    const auto expected = settings.expected.find(Service::SERVICE_ANIMAL);
    return expected != settings.expected.end() && expected->second.pageId == "1" ? Board::Feeding : Board::Puzzle;
}

// The Work runs after this has returned, so its functions hold copies of the settings and layouts.
// The callback tables are merely pointed to and have to outlive it, as does this object for books
// and paint.
std::optional<Work> Recognisers::Detect(int64_t service, const Settings& settings, const Layout& frame,
                                        const Layout& seen, std::function<std::optional<Refusal>()> forced)
{
    // Whatever happens in between, a detection that has started also finishes.
    const auto detection = [&](const auto* table, const std::string& name, double seconds,
                               auto read) -> std::optional<Work> {
        if (!table)
            return {};
        // Settled once, so that a request announced in `begin` is also closed in `end`.
        const bool online = settings.network && AsksServer(service, settings);
        const std::string url = "zelto://recognize/" + name;
        const auto begin = [=, network = settings.network] {
            table->onDetectStarted();
            if (online)
                network->onBeforeRequest(url.c_str());
        };
        const auto end = [=] {
            // Asked once and at the end, so that the request's status and the refusal agree, and a
            // failure ordered meanwhile can still strike.
            const std::optional<Refusal> refusal = forced();
            if (online)
                settings.network->onAfterRequest(url.c_str(), RequestStatus(refusal));
            ReportingFailure(table->onException, [&] {
                // Written before the refusal is thrown, so a refused detection can leave a picture
                // too. It shows `frame`, not `seen`.
                WriteDebugPicture(settings, service, name + "_debug.png", frame);
                // A forced refusal keeps the reader from running, so the last page and drawing
                // stay as they were.
                if (refusal)
                    throw *refusal;
                read(settings, seen);
            });
            // Stands outside ReportingFailure, so it follows a result and a failure alike.
            table->onDetectFinished();
        };
        return Work{service, seconds, begin, end};
    };

    switch (service) {
    case Service::SERVICE_BOOK:
        return detection(settings.book, "book", kReadingSeconds, std::bind_front(&Recognisers::ReadBook, this));
    case Service::SERVICE_PAINT:
        return detection(settings.paint, "paint", kPhotoSeconds, std::bind_front(&Recognisers::ReadPaint, this));
    case Service::SERVICE_LINE: return detection(settings.line, "line", kPhotoSeconds, ReadLines);
    case Service::SERVICE_COLOR: return detection(settings.color, "color", kPhotoSeconds, ReadColouring);
    case Service::SERVICE_CARD: return detection(settings.card, "card", kReadingSeconds, ReadCards);
    case Service::SERVICE_ANIMAL_MATH: return detection(settings.math, "card", kReadingSeconds, ReadMathBoard);
    case Service::SERVICE_ANIMAL: return detection(settings.animal, "animal", kReadingSeconds, ReadAnimalBoard);
    case Service::SERVICE_REFLECTOR:
        // The mirror is read from `frame`, and neither start, finish nor failure is told. `begin`
        // stays empty, so whoever runs the Work has to test it first.
        if (settings.reflector)
            return Work{service, kMirrorSeconds, nullptr, [=] { ReadMirror(settings, frame); }};
    }
    return {};
}

void Recognisers::ReadBook(const Settings& settings, const Layout& seen)
{
    // The exchange comes before the check for a page, so a missing one is remembered as well: a
    // book taken away, read as missing and laid down again counts as new. Standing first, it also
    // runs when booksCached is off.
    const bool known = std::exchange(mLastPage, seen.page) == seen.page && settings.booksCached;
    if (!seen.page)
        Refuse(SERVICE_PIPELINE_NO_BOOK, "No book is seen");
    const bool pointed = seen.finger && kPagePlace.Contains(*seen.finger);
    const Vec2 finger = pointed ? TableToPage(*seen.finger) : Vec2{-1, -1};
    const Book result{1, seen.page->bookId.c_str(), seen.page->pageId.c_str(), finger.x, finger.y, "", known, nullptr};
    settings.book->onDetectResult(&result);
}

void Recognisers::ReadPaint(const Settings& settings, const Layout& seen)
{
    // Forgotten before the first check, so that after a refused photo Recolour refuses too and
    // doesn't colour an older drawing.
    mLastDrawing.reset();
    if (settings.paintAreas.empty() || settings.paintAreas[0].size() < 3)
        Refuse(INVALID_ARGUMENT_NO_ANSWER_AREAS, "There is no drawing area");
    const Picture& ink = InkOnExpectedPage(settings, Service::SERVICE_PAINT, seen);
    const Rect area = BoundsOf(settings.paintAreas[0]);
    // The area comes in shares of the page and grows about its centre: 0.4 of a page 1000 pixels
    // wide is 400, with the leeway 500, so 50 more on either side.
    const Picture drawing =
        WithoutSpecks(ink, Around(area.Center() * ink.Size(), area.Size() * ink.Size() * kAreaLeeway));
    const Rect drawn = drawing.InkBounds(drawing.Whole());
    // Ink elsewhere on the page passes the check in InkOnExpectedPage but doesn't count here.
    if (drawn.Size().x == 0)
        Refuse(SERVICE_PIPELINE_EMPTY_RESULT, "Nothing is drawn in the drawing area");

    // A game that recolours cuts the rectangle from a picture of the page and lays it on its own. The others show the
    // first picture as it is and dress their figures in it, so there it is a sticker in the child's own colours.
    mLastDrawing = settings.recolours ? CutOut(drawing, drawn, ink.Size(), drawn, kRimOnPage) : Sticker(drawing, drawn);
    mRecolourings = 0;
    // The light goes into the encoded copy, while mLastDrawing stays without it for Recolour.
    const EncodedPicture coloured(Developed(*mLastDrawing, seen.light));
    const EncodedPicture plain = settings.recolours ? EncodedPicture(WithoutColour(*mLastDrawing)) : coloured;

    const Rect place = settings.recolours ? mLastDrawing->InkBounds(ink.Whole()) : drawn;
    const Vec2 toPage{1 / ink.Size().x, 1 / ink.Size().y}, corner = place.min * toPage, size = place.Size() * toPage;
    const PaintDetectResult result{plain.Data(),
                                   plain.Size(),
                                   coloured.Data(),
                                   coloured.Size(),
                                   seen.page->bookId.c_str(),
                                   seen.page->pageId.c_str(),
                                   corner.x,
                                   corner.y,
                                   size.x,
                                   size.y};
    settings.paint->onPaint(&result);
}

Work Recognisers::Recolour(const Settings& settings)
{
    // mLastDrawing is looked up when the Work runs, not when it is asked for, so a photo read in
    // between counts.
    const auto recolour = [this, table = settings.paint, sampleId = settings.sampleId] {
        if (!mLastDrawing)
            Refuse(SERVICE_PIPELINE_NO_PAINT_RECOLOR_DEPEND_IMAGE, "No drawing has been photographed");
        // The counter goes up before it is added: with a sampleId of 3 the first request after a
        // photo uses 4, the next 5.
        const EncodedPicture png(Recoloured(*mLastDrawing, sampleId + ++mRecolourings));
        const PaintRecolorResult result{png.Data(), png.Size()};
        table->onPaintRecolor(&result);
    };
    // Failures take the same way as in a detection, but no start or finish is told. The paint
    // table is read right here, so there has to be one.
    return {0, kEditingSeconds, nullptr, std::bind_front(ReportingFailure, settings.paint->onException, recolour)};
}

Work Recognisers::MakeAtlas(const Settings& settings, AtlasRequest request)
{
    const auto make = [table = settings.paint, request = std::move(request)] {
        Picture atlas = PictureOfApp(request.atlasFile);
        const auto corners = std::span(request.place);
        // Seven points are split into four for the place and three for the torso. The minimum
        // keeps a shorter list from being read past its end.
        const size_t ofPlace = std::min(corners.size(), kCornersOfPlace);
        const Rect place = BoundsOf(corners.first(ofPlace)), torso = BoundsOf(corners.subspan(ofPlace));
        if (place.Size().x < 1 || place.Size().y < 1 || !atlas.Whole().Contains(place.min) ||
            !atlas.Whole().Contains(place.max))
            Refuse(SERVICE_PIPELINE_NO_PAINT_RESPONSE_RECT, "The skin has no place in the atlas");

        std::optional<Picture> texture;
        if (!request.textureFile.empty() && request.textureFile != request.stickerFile)
            texture = PictureOfApp(request.textureFile);
        // 0, 1 and 2 become 0, 0.5 and 1; numbers outside are held to the nearer end.
        const Vec2 align{engine::Clamp01(float(request.alignHorizontal) / 2),
                         engine::Clamp01(float(request.alignVertical) / 2)};
        PutSkin(atlas, PictureOfApp(request.stickerFile), texture ? &*texture : nullptr,
                {place, request.degrees, align, request.resizeType == 0, torso});
        const EncodedPicture png(atlas);
        const PaintAtlasResult result{png.Data(), png.Size()};
        table->onPaintAtlas(&result);
    };
    return {0, kEditingSeconds, nullptr, std::bind_front(ReportingFailure, settings.paint->onException, make)};
}

Work Recognisers::KeepSample(const Settings& settings, const Layout& frame)
{
    return {0, 0, nullptr, [=] { WriteDebugPicture(settings, Service::SERVICE_ANIMAL_MATH, "sample.png", frame); }};
}

} // namespace desk::vision
