#pragma once

#include <optional>
#include <string>
#include <vector>

#include "foundation/prelude.h"
#include "recognition/native/zelto.h"

namespace Zelto {

/// The page that a game expects under the mirror.
struct BookInfo
{
    std::optional<std::string> bookId, pageId, pageSupportPath, backgroundSupportPath;
    std::vector<double> backgroundAreaInPage; ///< Four corners, x0, y0 … x3, y3; or empty.
};

/// Any text on its way to the library; a missing one crosses as a null pointer.
struct TextArgument
{
    TextArgument(const char* text) : text(text) {}
    TextArgument(const std::string& text) : text(text.c_str()) {}
    TextArgument(const std::optional<std::string>& text) : text(text ? text->c_str() : nullptr) {}
    operator const char*() const { return text; }

    const char* text;
};

/// The app's one way into the vision library; zelto.h says what the functions mean. Each is looked up at its first
/// call, which fails if the library or the function is missing. Calls of the main thread appear in the trace.
class ZeltoLibBridge : public ServiceBits
{
public:
    static constexpr const char* LIB_IMPORT_NAME = "zelto";

    static void zeltoopt_input_image(void* image, int64_t service);
    static void zeltoopt_set_network_callback(const Native::NetworkCallback* callback);
    static void zeltoopt_set_quic_enabled(bool enabled);
    static void zeltoopt_set_equipment_type(EquipmentType type);
    static void zeltoopt_set_handle_image_interval(int32_t interval, int64_t service);
    static void zeltoopt_set_page_detection_offline_enabled(bool enabled, int64_t service);
    static void zeltoopt_set_book_info(BookInfo& info, int64_t service);
    static void zeltoopt_set_book_info_1(TextArgument bookId, TextArgument pageId, int64_t service);
    static void zeltoopt_set_cache_enabled(bool enabled, int64_t service);
    static void zeltoopt_set_image_save_path(TextArgument path, int64_t service);

    static void zeltoopt_book_service_set_callback(const Native::BookServiceCallback* callback);
    static void zeltoopt_book_service_set_region_read_enabled(bool enabled);
    static void zeltoopt_book_service_set_finger_high_precision_enabled(bool enabled);
    static void zeltoopt_book_service_set_detection_type(BookDetectionType type);
    static void zeltoopt_book_service_set_cur_step_answer_coordinate(float positionX, float positionY);
    static void zeltoopt_finger_service_set_callback(const Native::FingerServiceCallback* callback);
    static void zeltoopt_motion_service_set_callback(const Native::MotionServiceCallback* callback);
    static void zeltoopt_motion_service_set_detection_type(MotionDetectionType type);
    static void zeltoopt_motion_service_set_sensitivity_factor(int32_t factor);
    static void zeltoopt_motion_service_set_model_enabled(bool enabled);
    static void zeltoopt_motion_service_reset_state();

    static void zeltoopt_card_service_set_callback(const Native::CardServiceCallback* callback);
    static void zeltoopt_card_service_set_card_type(Native::CardType type);
    static void zeltoopt_game_range_service_set_callback(const Native::RegionServiceCallback* callback);
    static void zeltoopt_game_range_service_reset_state();

    static void zeltoopt_color_service_set_callback(const Native::ColorServiceCallback* callback);
    static void zeltoopt_color_service_set_offline_data(const double* points, const int32_t* eachGridLengths,
                                                        const int32_t* eachGridBlockLengths, int32_t gridBlockCount);
    static void zeltoopt_color_service_set_result_image_crop_enabled(bool enabled);
    static void zeltoopt_line_service_set_callback(const Native::LineServiceCallback* callback);
    static void zeltoopt_line_service_set_offline_data(const double* points, int32_t pointCount);
    static void zeltoopt_paint_service_set_callback(const Native::PaintServiceCallback* callback);
    static void zeltoopt_paint_service_set_offline_data(const double* points, const int32_t* eachGridLengths,
                                                        int32_t gridCount);
    static void zeltoopt_paint_service_set_is_recolor_enabled(bool enabled);
    static void zeltoopt_paint_service_set_choose_image_id(TextArgument imageId);
    static void zeltoopt_paint_service_recolor();
    static void zeltoopt_paint_service_gen_atlas_image(const double* points, int32_t pointLen,
                                                       TextArgument atlasImagePath, TextArgument sketcherImagePath,
                                                       TextArgument textureImagePath, int32_t rotate,
                                                       int32_t alignHorizontal, int32_t alignVertical,
                                                       int32_t resizeType);

    static void zeltoopt_reflector_service_set_callback(const Native::ReflectorServiceCallback* callback);
    static void zeltoopt_animal_service_set_callback(const Native::AnimalServiceCallback* callback);
    static void zeltoopt_animal_service_set_animal_id(int32_t id);
    static void zeltoopt_animal_math_service_set_callback(const Native::AnimalMathServiceCallback* callback);
    static void zeltoopt_animal_math_service_init_backboard(TextArgument id, TextArgument backboard);
    static void zeltoopt_animal_math_service_set_backboard(TextArgument id);
    static void zeltoopt_animal_math_service_set_card_detection_type(Native::MathCardDetectionType type);
    static void zeltoopt_animal_math_service_sample_image();

    static void zeltofun_utils_transform_position(double* dst_x_norm, double* dst_y_norm, double src_x_norm,
                                                  double src_y_norm);
    static void zeltofun_utils_point_turn_positive(double* dst_x_px, double* dst_y_px, double src_x_norm,
                                                   double src_y_norm, const double* answer_area_4xy_norm, int32_t width,
                                                   int32_t height);

    /// For tests that play the library's part: the function of this name is `function` if it wasn't called yet.
    static void Substitute(const std::string& name, void* function);
};

} // namespace Zelto
