#include "games/frame/drawing/drawn_face.h"

#include <random>

#include <gtest/gtest.h>

#include "tests/support/in_crayon.h"

namespace Zelto::Draw {
namespace {

TEST(DrawnFaceTest, IsFoundOnTheHeadOfWhateverIsDrawn)
{
    const struct
    {
        const char* what;
        std::string shapes;
        Vec2 head; ///< From the upper left, on the sheet.
        float radius;
        bool isDrawn = false;
    } kCases[] = {
        {"a robot with an aerial and buttons",
         R"(<path d="M200 60V10M140 60h120v90h-120zM110 150h180v160h-180zM150 310v70M250 310v70M110 180l-70 60M290 180l70 60"/>
            <circle cx="170" cy="220" r="9"/><circle cx="230" cy="220" r="9"/>)",
         {200, 105},
         40},
        {"a robot without a neck, coloured in",
         R"(<path fill="#F09A23" stroke="#F09A23" d="M130 20h140v100h80v160h-60v100h-50v-100h-80v100h-50v-100h-60v-160h80z"/>)",
         {200, 85},
         50},
        {"a lion from the side",
         R"(<ellipse cx="170" cy="240" rx="120" ry="65"/><path d="M90 295v75M130 305v65M210 305v65M250 290v80M50 230l-40 -60"/>
            <circle cx="310" cy="150" r="75" fill="#F09A23"/><circle cx="310" cy="150" r="48"/>)",
         {310, 150},
         40},
        {"a turtle, whose head is smaller than its shell and no higher",
         R"(<path fill="#7CCB5E" stroke="#7CCB5E" d="M40 260a130 110 0 0 1 260 0zM80 260v50h40v-50M220 260v50h40v-50"/>
            <circle fill="#7CCB5E" stroke="#7CCB5E" cx="335" cy="235" r="40"/>)",
         {335, 235},
         32},
        {"a cat that sits, with its ears up",
         R"(<ellipse cx="200" cy="280" rx="85" ry="100"/><path d="M130 90l10 -70l50 35M270 90l-10 -70l-50 35"/>
            <circle cx="200" cy="115" r="75"/><path fill="none" d="M280 340q80 10 60 -70"/>)",
         {200, 115},
         50},
        {"a rabbit, coloured in",
         R"(<g fill="#87543F" stroke="#87543F"><ellipse cx="165" cy="75" rx="20" ry="65"/><ellipse cx="235" cy="75" rx="20" ry="65"/>
            <circle cx="200" cy="180" r="65"/><ellipse cx="200" cy="310" rx="80" ry="75"/></g>)",
         {200, 180},
         48},
        {"a bee, whose wings are larger than its head",
         R"(<ellipse cx="230" cy="260" rx="125" ry="75" fill="#FFC23D"/><path d="M190 190v140M250 187v146M355 260h35M60 190l-30 -45M90 185l0 -50"/>
            <ellipse cx="200" cy="120" rx="38" ry="72"/><ellipse cx="270" cy="120" rx="38" ry="72"/><circle cx="75" cy="235" r="50"/>)",
         {75, 235},
         40},
        {"a flower, whose petals are as large as its middle",
         R"(<path d="M200 190v200"/><circle cx="200" cy="60" r="45"/><circle cx="115" cy="120" r="45"/><circle cx="285" cy="120" r="45"/>
            <circle cx="150" cy="215" r="45"/><circle cx="250" cy="215" r="45"/><circle cx="200" cy="140" r="48"/>)",
         {200, 140},
         36},
        {"a star",
         R"(<path d="M200 20l45 125h135l-108 80l40 130l-112 -78l-112 78l40 -130l-108 -80h135z"/>)",
         {200, 200},
         60},
        {"a heart",
         R"(<path d="M200 370C20 250 10 60 110 50Q180 50 200 120Q220 50 290 50C390 60 380 250 200 370z"/>)",
         {200, 190},
         75},
        {"an apple with a face",
         R"(<path fill="#DB5547" d="M200 80Q60 20 40 190T150 380H250Q380 340 360 190T200 80z"/><path d="M200 80q0 -40 30 -60"/>
            <circle cx="150" cy="190" r="8"/><circle cx="250" cy="190" r="8"/><path fill="none" d="M140 260q60 60 120 0"/>)",
         {200, 190},
         35,
         true},
        {"a bear's head with a face in yellow",
         R"(<circle cx="90" cy="90" r="50"/><circle cx="310" cy="90" r="50"/><circle cx="200" cy="220" r="150"/>
            <g stroke="#FFC23D"><circle cx="145" cy="190" r="10"/><circle cx="255" cy="190" r="10"/><path fill="none" d="M140 270q60 50 120 0"/></g>)",
         {200, 190},
         35,
         true},
        {"a pancake with eyes far to the left, and no mouth",
         R"(<circle cx="200" cy="200" r="180"/><circle cx="85" cy="170" r="9"/><circle cx="165" cy="170" r="9"/>)",
         {125, 170},
         70},
        {"a robot with a broad, flat head and without a neck",
         R"(<path fill="#82C5E8" stroke="#82C5E8" d="M140 20h120v70h70v170h-45v110h-45v-110h-80v110h-45v-110h-45v-170h70z"/>)",
         {200, 55},
         50},
        {"a square with a sun beside it",
         R"(<path d="M130 170h230v210h-230z"/><circle cx="60" cy="60" r="30" fill="#FFC23D" stroke="#FFC23D"/>)",
         {245, 270},
         80},
        {"a plain square", R"(<path d="M40 40h320v320h-320z"/>)", {200, 190}, 90},
        {"a biscuit with dots all over",
         R"(<circle cx="200" cy="200" r="180"/><circle cx="110" cy="130" r="8"/><circle cx="200" cy="90" r="8"/><circle cx="290" cy="130" r="8"/>
            <circle cx="110" cy="270" r="8"/><circle cx="200" cy="310" r="8"/><circle cx="290" cy="270" r="8"/><circle cx="200" cy="200" r="8"/>)",
         {200, 200},
         90},
        {"a pancake with berries as on a dice",
         R"(<circle cx="200" cy="200" r="180" fill="#F09A23" stroke="#87543F"/><g fill="#DB5547" stroke="none"><circle cx="130" cy="130" r="15"/>
            <circle cx="270" cy="130" r="15"/><circle cx="200" cy="200" r="15"/><circle cx="130" cy="270" r="15"/><circle cx="270" cy="270" r="15"/></g>)",
         {200, 200},
         90},
        {"a pancake with three berries, two above and one below",
         R"(<circle cx="200" cy="200" r="180" fill="#FFC23D" stroke="#FFC23D"/><g fill="#8F82D8" stroke="none"><circle cx="120" cy="150" r="14"/>
            <circle cx="290" cy="130" r="14"/><circle cx="190" cy="290" r="14"/></g>)",
         {200, 200},
         90},
        {"a house with windows and a door",
         R"(<path d="M60 180L200 30L340 180zM80 180h240v200h-240zM175 380v-90h50v90M110 215h50v50h-50zM240 215h50v50h-50z"/>)",
         {200, 280},
         100},
        {"a monster with one eye",
         R"(<path d="M150 300v80M250 300v80M90 200l-60 -50M310 200l60 -50"/><circle cx="200" cy="190" r="130" fill="#7CCB5E"/>
            <circle cx="200" cy="160" r="35"/><circle cx="200" cy="160" r="8"/><path fill="none" d="M140 240q60 50 120 0"/>)",
         {200, 170},
         40,
         true},
    };
    for (const auto& [what, shapes, head, radius, isDrawn] : kCases)
        for (const bool isClean : {true, false}) {
            const Bitmap drawing = isClean ? InCrayon(shapes) : InKitchen(InCrayon(shapes));
            const std::optional<FacePlace> face = PlaceForFace(drawing);
            ASSERT_TRUE(face) << what;
            const Vec2 middle = Vec2{face->middle.x, 1 - face->middle.y} * 420 - Vec2{10, 10};
            EXPECT_LT(Length(middle - head), radius)
                << what << (isClean ? ": " : ", in a kitchen: ") << middle.x << ", " << middle.y;
            if (!isDrawn) {
                EXPECT_NEAR(face->breadth * 420, 1.4f * radius, 0.5f * radius) << what;
            }
            EXPECT_TRUE(face->IsDrawn() == isDrawn && face->IsDrawnOnFood() == isDrawn)
                << what << (isClean ? ": " : ", in a kitchen: ") << face->drawn;
        }
    EXPECT_FALSE(PlaceForFace(Bitmap(16, 16)));
}

} // namespace
} // namespace Zelto::Draw
