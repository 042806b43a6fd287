#pragma once

// The contract of the vision library "zelto": its functions, and the tables and records that cross. The app and the
// library both include it. The app calls through ZeltoLibBridge, never these functions themselves.
//
// Callbacks come on the library's threads, never inside a call, and what they hand over is valid only while they run.
// Texts are UTF-8 and may be null. The library copies the texts and arrays that it keeps; tables it keeps by address.

#include <cstddef>
#include <cstdint>

namespace Zelto {

/// One bit a recogniser; combined into masks.
struct ServiceBits
{
    static constexpr int64_t SERVICE_MOTION = 2, SERVICE_REFLECTOR = 4, SERVICE_FINGER = 8, SERVICE_BOOK = 16,
                             SERVICE_PAINT = 32, SERVICE_LINE = 64, SERVICE_COLOR = 128, SERVICE_CARD = 256,
                             SERVICE_REGION = 512, SERVICE_ANIMAL = 1024, SERVICE_ANIMAL_MATH = 2048;
};

enum class EquipmentType : int32_t
{
    PHONE,
    PAD
};
enum class BookDetectionType : int32_t
{
    ORDINARY_BOOK
};
enum class MotionDetectionType : int32_t
{
    FINGER,
    GAME_RANGE,
    HOMOGRAPHY
};
enum class MotionState : int32_t
{
    NONE = -1,
    START,
    MOVING,
    STATIC,
    POINT
};

enum class ExceptionType : int32_t
{
    TYPE_UNKNOWN_ERROR,
    TYPE_NETWORK_ERROR,
    TYPE_SERVER_ERROR,
    TYPE_INTERNAL_ERROR,
    TYPE_TOO_MANY_REQUESTS,
    TYPE_INVALID_ARGUMENT,
    TYPE_SERVICE_PIPELINE,
};

enum class ExceptionCode : int32_t
{
    INVALID_ARGUMENT_NO_SEARCH_LIBRARIES,
    INVALID_ARGUMENT_NO_SUPPORT,
    INVALID_ARGUMENT_NO_SUPPORT_ANSWER,
    INVALID_ARGUMENT_NO_ANSWER_AREAS,
    INVALID_ARGUMENT_NO_DEPEND_AREAS,
    INVALID_ARGUMENT_NO_VALID_IAREAS,
    SERVICE_PIPELINE_NO_BOOK = 4097,
    SERVICE_PIPELINE_NO_MATCH_PAGE,
    SERVICE_PIPELINE_NO_RESULT,
    SERVICE_PIPELINE_EMPTY_RESULT,
    SERVICE_PIPELINE_NO_PAINT_RESPONSE_RECT = 8193,
    SERVICE_PIPELINE_NO_PAINT_RECOLOR_DEPEND_IMAGE,
    SERVICE_PIPELINE_ANIMAL_MATH_NO_BACKBOARD = 12289,
    SERVICE_PIPELINE_ANIMAL_MATH_INVALID_BACKBOARD,
    SERVICE_PIPELINE_ANIMAL_MATH_BACKBOARD_LEFT_INVISIBLE,
    SERVICE_PIPELINE_ANIMAL_MATH_BACKBOARD_RIGHT_INVISIBLE,
};

/// The motion detector's report for one camera frame.
struct MotionResult
{
    MotionState state;
    float fingerX, fingerY; ///< In the camera preview, 0 to 1 from its upper left; outside that: no fingertip.
    void* img;              ///< The frame, for zeltoopt_input_image.
};

} // namespace Zelto

namespace Zelto::Native {

enum class CardType : int32_t
{
    CARD_EN52,
    CARD_PINYIN64,
    CARD_NUMBER16
};
enum class MathCardDetectionType : int32_t
{
    AUTO,
    ONLINE,
    OFFLINE
};
enum class MirrorState : int32_t
{
    MIRROR_SUCCESS,
    MIRROR_MISSING_ERROR,
    MIRROR_LOCATION_LEFT_ERROR,  ///< It must move left.
    MIRROR_LOCATION_RIGHT_ERROR, ///< It must move right.
};

// clang-format off
enum class MathCardType : int32_t {
    BEAF, CARROT, EGG, FISH, GRASS, CHECKEN, LOCUST, BANANA, PEANUT, CAULIFLOWER, TREE_LEAF, CHERRY,
    TEN, ONE, TWO, THREE, FOUR, FIVE, SIX, SEVEN, EIGTH, NINE, DOT, ZERO,
};
// clang-format on

// Records

struct BookInfo
{
    const char *bookId, *pageId, *pageSupportPath, *backgroundSupportPath;
    double backgroundAreaInPage[8];
};

struct Book
{
    float detectionScore;
    const char *bookId, *pageId;        ///< Null or empty when nothing was recognised.
    float fingerXInPage, fingerYInPage; ///< Outside 0 to 1 when no fingertip lies on the page.
    const char* extInfo;
    int32_t resultIsCache;
    const char* qrcode;
};

struct Region
{
    float x_min, y_min, x_max, y_max;
};

struct Card
{
    float coordinates[8]; ///< Four corners in the camera preview.
    char text[16];
};

struct CardResult
{
    const Card* cards;
    int32_t cardSize;
    const void* clusteredCards;
    int32_t clusteredCardsSize;
};

struct MathCard
{
    MathCardType type;
    float position[4]; ///< Left, top, right, bottom.
};

struct MathResult
{
    const MathCard* cards;
    int32_t cardSize;
};

struct PaintDetectResult
{
    const uint8_t* uncolorImageBufferIntPtr;
    int32_t uncolorImageSize;
    const uint8_t* colorImageBufferIntPtr;
    int32_t colorImageSize;
    const char *bookId, *pageId;
    float rectX, rectY, rectWidth, rectHeight;
};

struct PaintRecolorResult
{
    const uint8_t* colorImageBufferIntPtr;
    int32_t colorImageSize;
};
using PaintAtlasResult = PaintRecolorResult;

struct ColorDetectResult
{
    const uint8_t* imageBuffer;
    int32_t imageSize;
    const float* score;
    int32_t scoreCounts;
    const char *bookId, *pageId;
};

struct PuzzleResult
{
    int32_t puzzleState; ///< 1: the puzzle lies complete.
    int32_t hasCard;     ///< 1: a card lies on the board.
};

struct FoodCard
{
    char text[256];
    float position[8];
};

struct FeedResult
{
    const FoodCard* cards;
    int32_t cardSize;
};

// Callback tables. A detection is: started, a result or a failure, finished.

using OnSignal = void (*)();
using OnFailure = void (*)(ExceptionType type, ExceptionCode code, const char* message);

struct MotionServiceCallback
{
    void (*onMotion)(const MotionResult*);
};

struct FingerServiceCallback
{
    void (*onFinger)(const void*);
};

struct RegionServiceCallback
{
    void (*onRegion)(const Region*);
};

struct ReflectorServiceCallback
{
    void (*onDetection)(int32_t state); ///< A MirrorState.
};

struct NetworkCallback
{
    void (*onBeforeRequest)(const char* url);
    void (*onAfterRequest)(const char* url, int32_t status);
};

struct BookServiceCallback
{
    OnSignal onDetectStarted, onDetectFinished;
    void (*onDetectResult)(const Book*);
    OnFailure onException;
};

struct CardServiceCallback
{
    OnSignal onDetectStarted, onDetectFinished;
    void (*onDetectResult)(const CardResult*);
    OnFailure onException;
};

struct AnimalMathServiceCallback
{
    OnSignal onDetectStarted, onDetectFinished;
    void (*onMathResult)(const MathResult*);
    OnFailure onException;
};

struct PaintServiceCallback
{
    OnSignal onDetectStarted, onDetectFinished;
    void (*onPaint)(const PaintDetectResult*);
    void (*onPaintRecolor)(const PaintRecolorResult*);
    void (*onPaintAtlas)(const PaintAtlasResult*);
    OnFailure onException;
};

struct LineServiceCallback
{
    OnSignal onDetectStarted, onDetectFinished;
    void (*onLine)(const uint8_t* ptr, int32_t bytes, const float* scorePtr, int32_t score_nums, const char* bookId,
                   const char* pageId);
    OnFailure onException;
};

struct ColorServiceCallback
{
    OnSignal onDetectStarted, onDetectFinished;
    void (*onColor)(const ColorDetectResult*);
    OnFailure onException;
};

struct AnimalServiceCallback
{
    OnSignal onDetectStarted, onDetectFinished;
    void (*onPuzzleResult)(const PuzzleResult*);
    void (*onFeedResult)(const FeedResult*);
    OnFailure onException;
};

// Flags are 1 or 0; `service` is a mask of ServiceBits.
#pragma GCC visibility push(default)
extern "C"
{

    /// Has the frame of a motion report recognised. Only from inside that report's callback.
    void zeltoopt_input_image(void* image, int64_t service);
    void zeltoopt_set_network_callback(const NetworkCallback* callback);
    void zeltoopt_set_quic_enabled(int32_t enabled);
    void zeltoopt_set_equipment_type(EquipmentType type);
    void zeltoopt_set_handle_image_interval(int32_t interval, int64_t service);
    void zeltoopt_set_page_detection_offline_enabled(int32_t enabled, int64_t service);
    void zeltoopt_set_book_info(BookInfo* info, int64_t service);
    void zeltoopt_set_book_info_1(const char* bookId, const char* pageId, int64_t service);
    void zeltoopt_set_cache_enabled(int32_t enabled, int64_t service);
    void zeltoopt_set_image_save_path(const char* path, int64_t service);

    void zeltoopt_book_service_set_callback(const BookServiceCallback* callback);
    void zeltoopt_book_service_set_region_read_enabled(int32_t enabled);
    void zeltoopt_book_service_set_finger_high_precision_enabled(int32_t enabled);
    void zeltoopt_book_service_set_detection_type(BookDetectionType type);
    void zeltoopt_book_service_set_cur_step_answer_coordinate(float positionX, float positionY);
    void zeltoopt_finger_service_set_callback(const FingerServiceCallback* callback);
    void zeltoopt_motion_service_set_callback(const MotionServiceCallback* callback);
    void zeltoopt_motion_service_set_detection_type(MotionDetectionType type);
    void zeltoopt_motion_service_set_sensitivity_factor(int32_t factor);
    void zeltoopt_motion_service_set_model_enabled(int32_t enabled);
    void zeltoopt_motion_service_reset_state();

    void zeltoopt_card_service_set_callback(const CardServiceCallback* callback);
    void zeltoopt_card_service_set_card_type(CardType type);
    void zeltoopt_game_range_service_set_callback(const RegionServiceCallback* callback);
    void zeltoopt_game_range_service_reset_state();

    void zeltoopt_color_service_set_callback(const ColorServiceCallback* callback);
    void zeltoopt_color_service_set_offline_data(const double* points, const int32_t* eachGridLengths,
                                                 const int32_t* eachGridBlockLengths, int32_t gridBlockCount);
    void zeltoopt_color_service_set_result_image_crop_enabled(int32_t enabled);
    void zeltoopt_line_service_set_callback(const LineServiceCallback* callback);
    void zeltoopt_line_service_set_offline_data(const double* points, int32_t pointCount);
    void zeltoopt_paint_service_set_callback(const PaintServiceCallback* callback);
    void zeltoopt_paint_service_set_offline_data(const double* points, const int32_t* eachGridLengths,
                                                 int32_t gridCount);
    void zeltoopt_paint_service_set_is_recolor_enabled(int32_t enabled);
    void zeltoopt_paint_service_set_choose_image_id(const char* imageId);
    void zeltoopt_paint_service_recolor();
    void zeltoopt_paint_service_gen_atlas_image(const double* points, int32_t pointLen, const char* atlasImagePath,
                                                const char* sketcherImagePath, const char* textureImagePath,
                                                int32_t rotate, int32_t alignHorizontal, int32_t alignVertical,
                                                int32_t resizeType);

    void zeltoopt_reflector_service_set_callback(const ReflectorServiceCallback* callback);
    void zeltoopt_animal_service_set_callback(const AnimalServiceCallback* callback);
    void zeltoopt_animal_service_set_animal_id(int32_t id);
    void zeltoopt_animal_math_service_set_callback(const AnimalMathServiceCallback* callback);
    void zeltoopt_animal_math_service_init_backboard(const char* id, const char* backboard);
    void zeltoopt_animal_math_service_set_backboard(const char* id);
    void zeltoopt_animal_math_service_set_card_detection_type(MathCardDetectionType type);
    void zeltoopt_animal_math_service_sample_image();

    /// From the camera preview into the page that was recognised last. Both utilities may leave the result unwritten.
    void zeltofun_utils_transform_position(double* dst_x_norm, double* dst_y_norm, double src_x_norm,
                                           double src_y_norm);
    /// From the page into an area of it, given by four corners; the result runs from 0 to 1 across the area.
    void zeltofun_utils_point_turn_positive(double* dst_x_px, double* dst_y_px, double src_x_norm, double src_y_norm,
                                            const double* answer_area_4xy_norm, int32_t width, int32_t height);
}
#pragma GCC visibility pop

// The layout is shared with libraries that were built long ago. Tables are 8 bytes a slot, in the order above.
static_assert(sizeof(MotionResult) == 24 && offsetof(MotionResult, fingerX) == 4 && offsetof(MotionResult, img) == 16);
static_assert(sizeof(BookInfo) == 96 && offsetof(BookInfo, pageSupportPath) == 16 &&
              offsetof(BookInfo, backgroundAreaInPage) == 32);
static_assert(sizeof(Book) == 56 && offsetof(Book, bookId) == 8 && offsetof(Book, fingerXInPage) == 24 &&
              offsetof(Book, extInfo) == 32 && offsetof(Book, resultIsCache) == 40 && offsetof(Book, qrcode) == 48);
static_assert(sizeof(Region) == 16 && offsetof(Region, x_max) == 8);
static_assert(sizeof(Card) == 48 && offsetof(Card, text) == 32);
static_assert(sizeof(CardResult) == 32 && offsetof(CardResult, cardSize) == 8 &&
              offsetof(CardResult, clusteredCards) == 16 && offsetof(CardResult, clusteredCardsSize) == 24);
static_assert(sizeof(MathCard) == 20 && offsetof(MathCard, position) == 4);
static_assert(sizeof(MathResult) == 16 && offsetof(MathResult, cardSize) == 8);
static_assert(sizeof(PaintDetectResult) == 64 && offsetof(PaintDetectResult, uncolorImageSize) == 8 &&
              offsetof(PaintDetectResult, colorImageBufferIntPtr) == 16 &&
              offsetof(PaintDetectResult, colorImageSize) == 24 && offsetof(PaintDetectResult, bookId) == 32 &&
              offsetof(PaintDetectResult, rectX) == 48 && offsetof(PaintDetectResult, rectHeight) == 60);
static_assert(sizeof(PaintRecolorResult) == 16 && offsetof(PaintRecolorResult, colorImageSize) == 8);
static_assert(sizeof(ColorDetectResult) == 48 && offsetof(ColorDetectResult, imageSize) == 8 &&
              offsetof(ColorDetectResult, score) == 16 && offsetof(ColorDetectResult, scoreCounts) == 24 &&
              offsetof(ColorDetectResult, bookId) == 32);
static_assert(sizeof(PuzzleResult) == 8 && offsetof(PuzzleResult, hasCard) == 4);
static_assert(sizeof(FoodCard) == 288 && offsetof(FoodCard, position) == 256);
static_assert(sizeof(FeedResult) == 16 && offsetof(FeedResult, cardSize) == 8);
static_assert(sizeof(NetworkCallback) == 16 && offsetof(NetworkCallback, onAfterRequest) == 8);
static_assert(sizeof(BookServiceCallback) == 32 && offsetof(BookServiceCallback, onDetectResult) == 16);
static_assert(sizeof(CardServiceCallback) == 32 && offsetof(CardServiceCallback, onDetectResult) == 16);
static_assert(sizeof(AnimalMathServiceCallback) == 32 && offsetof(AnimalMathServiceCallback, onMathResult) == 16);
static_assert(sizeof(LineServiceCallback) == 32 && offsetof(LineServiceCallback, onLine) == 16);
static_assert(sizeof(ColorServiceCallback) == 32 && offsetof(ColorServiceCallback, onColor) == 16);
static_assert(sizeof(PaintServiceCallback) == 48 && offsetof(PaintServiceCallback, onPaint) == 16 &&
              offsetof(PaintServiceCallback, onPaintRecolor) == 24 &&
              offsetof(PaintServiceCallback, onException) == 40);
static_assert(sizeof(AnimalServiceCallback) == 40 && offsetof(AnimalServiceCallback, onPuzzleResult) == 16 &&
              offsetof(AnimalServiceCallback, onException) == 32);

} // namespace Zelto::Native
