#include "recognition/native/zelto_lib_bridge.h"

#include <algorithm>
#include <dlfcn.h>
#include <map>
#include <thread>
#include <type_traits>

#include "engine/base/failure.h"
#include "engine/base/log.h"

namespace Zelto {
namespace {

std::map<std::string, void*> sSubstitutes;

/// Traced by its file name alone, since folders differ from run to run.
struct PathArgument : TextArgument
{
};

void* FindInLibrary(const char* name)
{
    if (const auto substitute = sSubstitutes.find(name); substitute != sSubstitutes.end())
        return substitute->second;

    static void* const library = [] {
        void* const handle = dlopen(fmt::format("lib{}.so", ZeltoLibBridge::LIB_IMPORT_NAME).c_str(), RTLD_NOW);
        if (!handle)
            Fail("The vision library can't be loaded: {}", dlerror());
        return handle;
    }();
    void* const function = dlsym(library, name);
    if (!function)
        Fail("The vision library has no function {}", name);
    return function;
}

/// Pointers are left out: addresses differ from run to run.
template <class Argument>
std::string TracedForm(const Argument& argument)
{
    if constexpr (std::is_same_v<Argument, PathArgument>) {
        const std::string_view path = argument.text ? argument.text : "null";
        return fmt::format(" {}", path.substr(path.rfind('/') + 1));
    } else if constexpr (std::is_same_v<Argument, TextArgument>)
        return argument.text ? fmt::format(" \"{}\"", argument.text) : " null";
    else if constexpr (std::is_same_v<Argument, Native::BookInfo*>)
        return TracedForm(TextArgument(argument->bookId)) + TracedForm(TextArgument(argument->pageId));
    else if constexpr (std::is_enum_v<Argument>)
        return fmt::format(" {}", int32_t(argument));
    else if constexpr (std::is_arithmetic_v<Argument>)
        return fmt::format(" {}", argument);
    else
        return {};
}

/// The library calls nobody before it has been given a table, so the first caller is the main thread.
bool IsFirstCallersThread()
{
    static const std::thread::id first = std::this_thread::get_id();
    return std::this_thread::get_id() == first;
}

template <class Function, class... Arguments>
void TraceAndCall(const char* name, void* function, Arguments... arguments)
{
    if (IsFirstCallersThread())
        Trace("vision", (std::string(name) + ... + TracedForm(arguments)));
    reinterpret_cast<Function*>(function)(arguments...);
}

#define CALL_LIBRARY(name, ...)                                                                                        \
    static void* const function = FindInLibrary(#name);                                                                \
    TraceAndCall<decltype(Native::name)>(#name, function __VA_OPT__(, ) __VA_ARGS__)

} // namespace

void ZeltoLibBridge::Substitute(const std::string& name, void* function)
{
    sSubstitutes[name] = function;
}

void ZeltoLibBridge::zeltoopt_input_image(void* image, int64_t service)
{
    CALL_LIBRARY(zeltoopt_input_image, image, service);
}

void ZeltoLibBridge::zeltoopt_set_network_callback(const Native::NetworkCallback* callback)
{
    CALL_LIBRARY(zeltoopt_set_network_callback, callback);
}

void ZeltoLibBridge::zeltoopt_set_quic_enabled(bool enabled)
{
    CALL_LIBRARY(zeltoopt_set_quic_enabled, enabled);
}

void ZeltoLibBridge::zeltoopt_set_equipment_type(EquipmentType type)
{
    CALL_LIBRARY(zeltoopt_set_equipment_type, type);
}

void ZeltoLibBridge::zeltoopt_set_handle_image_interval(int32_t interval, int64_t service)
{
    CALL_LIBRARY(zeltoopt_set_handle_image_interval, interval, service);
}

void ZeltoLibBridge::zeltoopt_set_page_detection_offline_enabled(bool enabled, int64_t service)
{
    CALL_LIBRARY(zeltoopt_set_page_detection_offline_enabled, enabled, service);
}

void ZeltoLibBridge::zeltoopt_set_book_info(BookInfo& info, int64_t service)
{
    Native::BookInfo record{TextArgument(info.bookId).text,
                            TextArgument(info.pageId).text,
                            TextArgument(info.pageSupportPath).text,
                            TextArgument(info.backgroundSupportPath).text,
                            {}};
    std::vector<double>& area = info.backgroundAreaInPage;
    if (!area.empty()) {
        if (area.size() < std::size(record.backgroundAreaInPage))
            Fail("The background area of a page needs 8 values, not {}", area.size());
        std::copy_n(area.begin(), std::size(record.backgroundAreaInPage), record.backgroundAreaInPage);
    }
    CALL_LIBRARY(zeltoopt_set_book_info, &record, service);
    // The texts need no way back: the library may not replace them.
    area.assign(std::begin(record.backgroundAreaInPage), std::end(record.backgroundAreaInPage));
}

void ZeltoLibBridge::zeltoopt_set_book_info_1(TextArgument bookId, TextArgument pageId, int64_t service)
{
    CALL_LIBRARY(zeltoopt_set_book_info_1, bookId, pageId, service);
}

void ZeltoLibBridge::zeltoopt_set_cache_enabled(bool enabled, int64_t service)
{
    CALL_LIBRARY(zeltoopt_set_cache_enabled, enabled, service);
}

void ZeltoLibBridge::zeltoopt_set_image_save_path(TextArgument path, int64_t service)
{
    CALL_LIBRARY(zeltoopt_set_image_save_path, PathArgument{path}, service);
}

void ZeltoLibBridge::zeltoopt_book_service_set_callback(const Native::BookServiceCallback* callback)
{
    CALL_LIBRARY(zeltoopt_book_service_set_callback, callback);
}

void ZeltoLibBridge::zeltoopt_book_service_set_region_read_enabled(bool enabled)
{
    CALL_LIBRARY(zeltoopt_book_service_set_region_read_enabled, enabled);
}

void ZeltoLibBridge::zeltoopt_book_service_set_finger_high_precision_enabled(bool enabled)
{
    CALL_LIBRARY(zeltoopt_book_service_set_finger_high_precision_enabled, enabled);
}

void ZeltoLibBridge::zeltoopt_book_service_set_detection_type(BookDetectionType type)
{
    CALL_LIBRARY(zeltoopt_book_service_set_detection_type, type);
}

void ZeltoLibBridge::zeltoopt_book_service_set_cur_step_answer_coordinate(float positionX, float positionY)
{
    CALL_LIBRARY(zeltoopt_book_service_set_cur_step_answer_coordinate, positionX, positionY);
}

void ZeltoLibBridge::zeltoopt_finger_service_set_callback(const Native::FingerServiceCallback* callback)
{
    CALL_LIBRARY(zeltoopt_finger_service_set_callback, callback);
}

void ZeltoLibBridge::zeltoopt_motion_service_set_callback(const Native::MotionServiceCallback* callback)
{
    CALL_LIBRARY(zeltoopt_motion_service_set_callback, callback);
}

void ZeltoLibBridge::zeltoopt_motion_service_set_detection_type(MotionDetectionType type)
{
    CALL_LIBRARY(zeltoopt_motion_service_set_detection_type, type);
}

void ZeltoLibBridge::zeltoopt_motion_service_set_sensitivity_factor(int32_t factor)
{
    CALL_LIBRARY(zeltoopt_motion_service_set_sensitivity_factor, factor);
}

void ZeltoLibBridge::zeltoopt_motion_service_set_model_enabled(bool enabled)
{
    CALL_LIBRARY(zeltoopt_motion_service_set_model_enabled, enabled);
}

void ZeltoLibBridge::zeltoopt_motion_service_reset_state()
{
    CALL_LIBRARY(zeltoopt_motion_service_reset_state);
}

void ZeltoLibBridge::zeltoopt_card_service_set_callback(const Native::CardServiceCallback* callback)
{
    CALL_LIBRARY(zeltoopt_card_service_set_callback, callback);
}

void ZeltoLibBridge::zeltoopt_card_service_set_card_type(Native::CardType type)
{
    CALL_LIBRARY(zeltoopt_card_service_set_card_type, type);
}

void ZeltoLibBridge::zeltoopt_game_range_service_set_callback(const Native::RegionServiceCallback* callback)
{
    CALL_LIBRARY(zeltoopt_game_range_service_set_callback, callback);
}

void ZeltoLibBridge::zeltoopt_game_range_service_reset_state()
{
    CALL_LIBRARY(zeltoopt_game_range_service_reset_state);
}

void ZeltoLibBridge::zeltoopt_color_service_set_callback(const Native::ColorServiceCallback* callback)
{
    CALL_LIBRARY(zeltoopt_color_service_set_callback, callback);
}

void ZeltoLibBridge::zeltoopt_color_service_set_offline_data(const double* points, const int32_t* eachGridLengths,
                                                             const int32_t* eachGridBlockLengths,
                                                             int32_t gridBlockCount)
{
    CALL_LIBRARY(zeltoopt_color_service_set_offline_data, points, eachGridLengths, eachGridBlockLengths,
                 gridBlockCount);
}

void ZeltoLibBridge::zeltoopt_color_service_set_result_image_crop_enabled(bool enabled)
{
    CALL_LIBRARY(zeltoopt_color_service_set_result_image_crop_enabled, enabled);
}

void ZeltoLibBridge::zeltoopt_line_service_set_callback(const Native::LineServiceCallback* callback)
{
    CALL_LIBRARY(zeltoopt_line_service_set_callback, callback);
}

void ZeltoLibBridge::zeltoopt_line_service_set_offline_data(const double* points, int32_t pointCount)
{
    CALL_LIBRARY(zeltoopt_line_service_set_offline_data, points, pointCount);
}

void ZeltoLibBridge::zeltoopt_paint_service_set_callback(const Native::PaintServiceCallback* callback)
{
    CALL_LIBRARY(zeltoopt_paint_service_set_callback, callback);
}

void ZeltoLibBridge::zeltoopt_paint_service_set_offline_data(const double* points, const int32_t* eachGridLengths,
                                                             int32_t gridCount)
{
    CALL_LIBRARY(zeltoopt_paint_service_set_offline_data, points, eachGridLengths, gridCount);
}

void ZeltoLibBridge::zeltoopt_paint_service_set_is_recolor_enabled(bool enabled)
{
    CALL_LIBRARY(zeltoopt_paint_service_set_is_recolor_enabled, enabled);
}

void ZeltoLibBridge::zeltoopt_paint_service_set_choose_image_id(TextArgument imageId)
{
    CALL_LIBRARY(zeltoopt_paint_service_set_choose_image_id, imageId);
}

void ZeltoLibBridge::zeltoopt_paint_service_recolor()
{
    CALL_LIBRARY(zeltoopt_paint_service_recolor);
}

void ZeltoLibBridge::zeltoopt_paint_service_gen_atlas_image(const double* points, int32_t pointLen,
                                                            TextArgument atlasImagePath, TextArgument sketcherImagePath,
                                                            TextArgument textureImagePath, int32_t rotate,
                                                            int32_t alignHorizontal, int32_t alignVertical,
                                                            int32_t resizeType)
{
    CALL_LIBRARY(zeltoopt_paint_service_gen_atlas_image, points, pointLen, PathArgument{atlasImagePath},
                 PathArgument{sketcherImagePath}, PathArgument{textureImagePath}, rotate, alignHorizontal,
                 alignVertical, resizeType);
}

void ZeltoLibBridge::zeltoopt_reflector_service_set_callback(const Native::ReflectorServiceCallback* callback)
{
    CALL_LIBRARY(zeltoopt_reflector_service_set_callback, callback);
}

void ZeltoLibBridge::zeltoopt_animal_service_set_callback(const Native::AnimalServiceCallback* callback)
{
    CALL_LIBRARY(zeltoopt_animal_service_set_callback, callback);
}

void ZeltoLibBridge::zeltoopt_animal_service_set_animal_id(int32_t id)
{
    CALL_LIBRARY(zeltoopt_animal_service_set_animal_id, id);
}

void ZeltoLibBridge::zeltoopt_animal_math_service_set_callback(const Native::AnimalMathServiceCallback* callback)
{
    CALL_LIBRARY(zeltoopt_animal_math_service_set_callback, callback);
}

void ZeltoLibBridge::zeltoopt_animal_math_service_init_backboard(TextArgument id, TextArgument backboard)
{
    CALL_LIBRARY(zeltoopt_animal_math_service_init_backboard, id, PathArgument{backboard});
}

void ZeltoLibBridge::zeltoopt_animal_math_service_set_backboard(TextArgument id)
{
    CALL_LIBRARY(zeltoopt_animal_math_service_set_backboard, id);
}

void ZeltoLibBridge::zeltoopt_animal_math_service_set_card_detection_type(Native::MathCardDetectionType type)
{
    CALL_LIBRARY(zeltoopt_animal_math_service_set_card_detection_type, type);
}

void ZeltoLibBridge::zeltoopt_animal_math_service_sample_image()
{
    CALL_LIBRARY(zeltoopt_animal_math_service_sample_image);
}

void ZeltoLibBridge::zeltofun_utils_transform_position(double* dst_x_norm, double* dst_y_norm, double src_x_norm,
                                                       double src_y_norm)
{
    CALL_LIBRARY(zeltofun_utils_transform_position, dst_x_norm, dst_y_norm, src_x_norm, src_y_norm);
}

void ZeltoLibBridge::zeltofun_utils_point_turn_positive(double* dst_x_px, double* dst_y_px, double src_x_norm,
                                                        double src_y_norm, const double* answer_area_4xy_norm,
                                                        int32_t width, int32_t height)
{
    CALL_LIBRARY(zeltofun_utils_point_turn_positive, dst_x_px, dst_y_px, src_x_norm, src_y_norm, answer_area_4xy_norm,
                 width, height);
}

} // namespace Zelto
