// The library's C functions: they copy what they are given and hand it to the Eyes.

#include <algorithm>
#include <cstdlib>

#include "desktop/vision/eyes.h"
#include "desktop/vision/zelto_host.h"

using desk::Polygon;
using desk::Vec2;
using desk::vision::Eyes;
using desk::vision::Service;
using desk::vision::Settings;

namespace {

// Limits the values of one polygon as well as the polygons or blocks of one call. A larger count
// yields nothing at all rather than a shortened list.
constexpr int32_t kMostValues = 100'000;
constexpr int kNewtonSteps = 8;

// Goes through Configure, so the setting is written under the lock of the Eyes and the table hears
// at once what the app now wants on it.
template <class Field, class Value>
void Set(Field Settings::*field, Value value)
{
    Eyes::Get().Configure([&](Settings& settings) { settings.*field = std::move(value); });
}

std::string TextOf(const char* text)
{
    // Building a std::string from a null pointer is undefined, so null becomes an empty text.
    return text ? text : "";
}

/// Empty if the values can't be places; the recogniser then tells the app that it has none.
Polygon PolygonOf(const double* values, int64_t count)
{
    // Stays empty for null or a count below 2. Values are taken in pairs, so of five values the
    // last is dropped.
    Polygon polygon;
    if (values && count <= kMostValues)
        for (int64_t i = 0; i + 1 < count; i += 2)
            polygon.push_back({float(values[i]), float(values[i + 1])});
    // One NaN or infinite coordinate discards the whole polygon and not just its point, since the
    // corners that remain would form another shape.
    const bool finite = std::ranges::all_of(polygon, [](Vec2 point) { return std::isfinite(Length(point)); });
    return finite ? polygon : Polygon();
}

/// Takes the next `count` polygons from the two arrays.
std::vector<Polygon> TakePolygons(const double*& values, const int32_t*& lengths, int32_t count)
{
    // Both pointers are references to the caller's and end up behind what was taken, so the next
    // call goes on with the polygons that follow.
    std::vector<Polygon> polygons;
    for (int32_t i = 0; values && lengths && count <= kMostValues && i < count; ++i, ++lengths) {
        // The start of the next polygon depends on this length. After a bad one the rest can't be
        // found, so the caller's pointer becomes null and later calls with it return nothing
        // either.
        if (*lengths < 0 || *lengths > kMostValues) {
            values = nullptr;
            return {};
        }
        // Lengths count values, not points: a square has 8. The pointer moves on by the full
        // length even if PolygonOf rejects the values, so the polygons behind stay aligned.
        polygons.push_back(PolygonOf(values, *lengths));
        values += *lengths;
    }
    return polygons;
}

} // namespace

namespace desk {

void zeltohost_set_table(Table* table)
{
    // Returns only when both threads are idle. Called from a callback on one of them, it would
    // wait for itself.
    Eyes::Get().SetTable(table);
}

void zeltohost_feed(int64_t mask, int32_t oneShot)
{
    // A mask of -1 feeds nothing, although all its bits are set.
    Eyes::Get().Feed(mask, oneShot);
}

void zeltohost_set_paused(int32_t paused)
{
    Eyes::Get().SetPaused(paused);
}

void zeltohost_step(double seconds, int32_t wait)
{
    Eyes::Get().Step(seconds, wait);
}

void zeltohost_fail_next(int64_t mask, Zelto::ExceptionType type, Zelto::ExceptionCode code)
{
    Eyes::Get().FailNext(mask, {type, code, "The recogniser was told to fail"});
}

void zeltohost_set_online(int32_t online)
{
    Eyes::Get().SetOnline(online);
}

void zeltohost_set_slowness(double times)
{
    Eyes::Get().SetSlowness(times);
}

void zeltohost_set_eyesight(double missed, uint32_t seed)
{
    // A new Eyesight starts its random sequence afresh, so giving the same two numbers again later
    // repeats the same sequence of chances.
    Eyes::Get().SetEyesight(Eyesight(missed, seed));
}

} // namespace desk

namespace Zelto::Native {

void zeltoopt_set_network_callback(const NetworkCallback* callback)
{
    Set(&Settings::network, callback);
}

void zeltoopt_motion_service_set_callback(const MotionServiceCallback* callback)
{
    // The pointer is kept, and a job that is already posted carries its own copy. The callbacks
    // must therefore stay valid until the watching thread is idle, even after others were set.
    Set(&Settings::motion, callback);
}

void zeltoopt_finger_service_set_callback(const FingerServiceCallback* callback)
{
    Set(&Settings::finger, callback);
}

void zeltoopt_game_range_service_set_callback(const RegionServiceCallback* callback)
{
    Set(&Settings::region, callback);
}

void zeltoopt_reflector_service_set_callback(const ReflectorServiceCallback* callback)
{
    Set(&Settings::reflector, callback);
}

void zeltoopt_book_service_set_callback(const BookServiceCallback* callback)
{
    Set(&Settings::book, callback);
}

void zeltoopt_card_service_set_callback(const CardServiceCallback* callback)
{
    Set(&Settings::card, callback);
}

void zeltoopt_animal_math_service_set_callback(const AnimalMathServiceCallback* callback)
{
    Set(&Settings::math, callback);
}

void zeltoopt_animal_service_set_callback(const AnimalServiceCallback* callback)
{
    Set(&Settings::animal, callback);
}

void zeltoopt_paint_service_set_callback(const PaintServiceCallback* callback)
{
    Set(&Settings::paint, callback);
}

void zeltoopt_line_service_set_callback(const LineServiceCallback* callback)
{
    Set(&Settings::line, callback);
}

void zeltoopt_color_service_set_callback(const ColorServiceCallback* callback)
{
    Set(&Settings::color, callback);
}

void zeltoopt_input_image(void* image, int64_t service)
{
    // Matches the image by its address alone, so it must be the pointer that the motion callback
    // got, passed on before that callback returns.
    Eyes::Get().Recognise(image, service);
}

void zeltoopt_set_handle_image_interval(int32_t interval, int64_t service)
{
    // At least 1, because TakeFrame takes its count of sightings modulo this interval. A mask
    // without the finger's bit changes nothing.
    if (service & Service::SERVICE_FINGER)
        Set(&Settings::fingerInterval, std::max(1, interval));
}

void zeltoopt_set_page_detection_offline_enabled(int32_t enabled, int64_t service)
{
    if (service & Service::SERVICE_BOOK)
        Set(&Settings::booksOffline, enabled != 0);
}

void zeltoopt_book_service_set_finger_high_precision_enabled(int32_t enabled)
{
    Set(&Settings::followsFingerOnPage, enabled != 0);
}

void zeltoopt_set_cache_enabled(int32_t enabled, int64_t service)
{
    if (service & Service::SERVICE_BOOK)
        Set(&Settings::booksCached, enabled != 0);
}

void zeltoopt_set_book_info(BookInfo* info, int64_t service)
{
    // The ids are copied into strings during the call, so the app may release the info afterwards.
    if (info)
        zeltoopt_set_book_info_1(info->bookId, info->pageId, service);
}

void zeltoopt_set_book_info_1(const char* bookId, const char* pageId, int64_t service)
{
    Eyes::Get().Expect({TextOf(bookId), TextOf(pageId)}, service);
}

void zeltoopt_set_image_save_path(const char* path, int64_t service)
{
    Set(&Settings::debugFolder, TextOf(path));
    Set(&Settings::debugServices, service);
}

void zeltoopt_motion_service_set_detection_type(MotionDetectionType type)
{
    Set(&Settings::motionType, type);
}

void zeltoopt_motion_service_reset_state()
{
    Eyes::Get().ResetMotion();
}

void zeltoopt_card_service_set_card_type(CardType type)
{
    Set(&Settings::cardType, type);
}

void zeltoopt_game_range_service_reset_state()
{
    Eyes::Get().ResetRegion();
}

void zeltoopt_color_service_set_offline_data(const double* points, const int32_t* eachGridLengths,
                                             const int32_t* eachGridBlockLengths, int32_t gridBlockCount)
{
    std::vector<std::vector<Polygon>> blocks;
    // The blocks share one run of lengths and one of values. With block lengths 2, 1 and grid
    // lengths 8, 6, 8 the first block takes values 0 to 13 and the second 14 to 21. After a bad
    // length the later blocks are still added, but empty, so their number stays the same.
    for (int32_t i = 0; eachGridBlockLengths && gridBlockCount <= kMostValues && i < gridBlockCount; ++i)
        blocks.push_back(TakePolygons(points, eachGridLengths, eachGridBlockLengths[i]));
    Set(&Settings::colourBlocks, blocks);
}

void zeltoopt_color_service_set_result_image_crop_enabled(int32_t enabled)
{
    Set(&Settings::cropsColouring, enabled != 0);
}

void zeltoopt_line_service_set_offline_data(const double* points, int32_t pointCount)
{
    // This count is in points. It is widened before doubling, so a huge one can't overflow and
    // PolygonOf refuses it instead.
    Set(&Settings::dots, PolygonOf(points, int64_t(pointCount) * 2));
}

void zeltoopt_paint_service_set_offline_data(const double* points, const int32_t* eachGridLengths, int32_t gridCount)
{
    Set(&Settings::paintAreas, TakePolygons(points, eachGridLengths, gridCount));
}

void zeltoopt_paint_service_set_is_recolor_enabled(int32_t enabled)
{
    Set(&Settings::recolours, enabled != 0);
}

void zeltoopt_paint_service_set_choose_image_id(const char* imageId)
{
    // Reads leading decimal digits; a text that starts with none gives 0. The cast keeps the
    // lowest eight bits, so "12" gives 12 and "300" gives 44.
    Set(&Settings::sampleId, uint8_t(std::strtol(TextOf(imageId).c_str(), nullptr, 10)));
}

void zeltoopt_paint_service_recolor()
{
    // Only queues the work. A later Step begins it, once the work ahead of it has ended.
    Eyes::Get().Recolour();
}

void zeltoopt_paint_service_gen_atlas_image(const double* points, int32_t pointLen, const char* atlasImagePath,
                                            const char* sketcherImagePath, const char* textureImagePath, int32_t rotate,
                                            int32_t alignHorizontal, int32_t alignVertical, int32_t resizeType)
{
    // Here the count is in values, so four corners are 8. The paths are copied, as the work runs
    // long after this call has returned.
    Eyes::Get().MakeAtlas({PolygonOf(points, pointLen), TextOf(atlasImagePath), TextOf(sketcherImagePath),
                           TextOf(textureImagePath), rotate, alignHorizontal, alignVertical, resizeType});
}

void zeltoopt_animal_service_set_animal_id(int32_t id)
{
    Set(&Settings::animalId, id);
}

void zeltoopt_animal_math_service_set_backboard(const char* id)
{
    Set(&Settings::mathBoardId, TextOf(id));
}

void zeltoopt_animal_math_service_set_card_detection_type(MathCardDetectionType type)
{
    Set(&Settings::mathDetection, type);
}

void zeltoopt_animal_math_service_sample_image()
{
    Eyes::Get().KeepSample();
}

void zeltofun_utils_transform_position(double* dst_x_norm, double* dst_y_norm, double src_x_norm, double src_y_norm)
{
    // The same conversion that FingerIn applies to a finger on the page, so points from both can
    // be compared.
    const Vec2 inPage = desk::TableToPage({float(src_x_norm), float(src_y_norm)});
    *dst_x_norm = inPage.x;
    *dst_y_norm = inPage.y;
}

/// Inverts the blend of the four corners, which start at the upper left and go clockwise.
void zeltofun_utils_point_turn_positive(double* dst_x_px, double* dst_y_px, double src_x_norm, double src_y_norm,
                                        const double* answer_area_4xy_norm, int32_t, int32_t)
{
    // Null or non-finite corners give an empty polygon. The two targets then keep what the caller
    // had in them.
    const Polygon corners = PolygonOf(answer_area_4xy_norm, 8);
    if (corners.empty())
        return;
    const Vec2 point{float(src_x_norm), float(src_y_norm)};
    // Newton's method from the middle of the area. The guess is a share of the area's width and
    // height, and so is the result: 0 to 1 inside it.
    Vec2 guess{0.5f, 0.5f};
    for (int step = 0; step < kNewtonSteps; ++step) {
        // The points at this share of the upper and of the lower edge; corner 3 is the lower left
        // one and corner 2 the lower right one.
        const Vec2 top = Lerp(corners[0], corners[1], guess.x), bottom = Lerp(corners[3], corners[2], guess.x);
        // The blend's tangent at the guess: how the point moves with x, how it moves with y, and
        // where the guess itself lies. Its inverse turns the wanted point into the step still to
        // go.
        const engine::Affine nearGuess{Lerp(corners[1] - corners[0], corners[2] - corners[3], guess.y), bottom - top,
                                       Lerp(top, bottom, guess.y)};
        // The area is flat at the guess and has no inverse there; the targets stay untouched.
        if (nearGuess.Determinant() == 0)
            return;
        // For a parallelogram the first step is exact. With corners from (0.2, 0.2) to (0.6, 0.4)
        // and the point (0.3, 0.35), the guess lies at (0.4, 0.3), the step is (-0.25, 0.25) and
        // the result (0.25, 0.75). Other shapes need the further steps.
        guess += nearGuess.Inverse() * point;
    }
    *dst_x_px = guess.x;
    *dst_y_px = guess.y;
}

// These tune how a camera's pictures are searched. This library knows what lies on the table.
// clang-format off
void zeltoopt_set_quic_enabled(int32_t) {}
void zeltoopt_set_equipment_type(EquipmentType) {}
void zeltoopt_book_service_set_region_read_enabled(int32_t) {}
void zeltoopt_book_service_set_detection_type(BookDetectionType) {}
void zeltoopt_book_service_set_cur_step_answer_coordinate(float, float) {}
void zeltoopt_motion_service_set_sensitivity_factor(int32_t) {}
void zeltoopt_motion_service_set_model_enabled(int32_t) {}
void zeltoopt_animal_math_service_init_backboard(const char*, const char*) {}
// clang-format on

} // namespace Zelto::Native
