#include "games/frame/drawing/drawn_face.h"

#include <random>

#include <gtest/gtest.h>

namespace Zelto::Draw {
namespace {

/// # is a dark crayon, + a yellow one, o an orange one; where a dot is, the paper has been cut away.
Bitmap InCrayon(const std::vector<std::string_view>& rows)
{
    Bitmap drawing(int(rows.front().size()), int(rows.size()));
    for (int row = 0; row < drawing.height; ++row)
        for (int x = 0; x < drawing.width; ++x)
            drawing(x, row) = rows[row][x] == '#'   ? Pixel{50, 30, 60, 255}
                              : rows[row][x] == '+' ? Pixel{255, 190, 60, 255}
                              : rows[row][x] == 'o' ? Pixel{240, 154, 35, 255}
                              : rows[row][x] == '.' ? Pixel{}
                                                    : Pixel{255, 247, 232, 255};
    return drawing;
}

/// The same drawing by a kitchen's lamp, which is yellow and stands at the left, and with the crayon's and the camera's
/// grain.
Bitmap InKitchen(const Bitmap& drawing)
{
    constexpr int kLarger = 24;
    Bitmap photo(drawing.width * kLarger, drawing.height * kLarger);
    std::mt19937 random;
    for (int row = 0; row < photo.height; ++row)
        for (int x = 0; x < photo.width; ++x) {
            const Pixel seen = drawing(x / kLarger, row / kLarger);
            const float light =
                (1 - 0.3f * float(x) / float(photo.width)) * (0.8f + 0.2f * float(random() % 100) / 100);
            photo(x, row) = {uint8_t(float(seen.r) * light), uint8_t(float(seen.g) * light * 0.9f),
                             uint8_t(float(seen.b) * light * 0.7f), seen.a};
        }
    return photo;
}

TEST(DrawnFaceTest, IsTwoEyesAndAMouthBelowThem)
{
    const struct
    {
        const char* what;
        std::vector<std::string_view> drawing;
        bool hasFace;
    } kCases[] = {
        {"a round face",
         {" ####### ", "#       #", "# #   # #", "#       #", "#  ###  #", "#       #", " ####### "},
         true},
        {"one that is coloured in",
         {" ####### ", "#+++++++#", "#+#+++#+#", "#+++++++#", "#++###++#", "#+++++++#", " ####### "},
         true},
        {"one on an orange head",
         {".....ooooooo.....", "...ooooooooooo...", "..ooooooooooooo..", ".ooooooooooooooo.", "ooooo#ooooo#ooooo",
          "ooooooooooooooooo", "ooooooooooooooooo", "ooooooooooooooooo", "ooooo#######ooooo", ".ooooooooooooooo.",
          "..ooooooooooooo..", "...ooooooooooo...", ".....ooooooo....."},
         true},
        {"an orange head without any",
         {"..ooooo..", "ooooooooo", "ooooooooo", "ooooooooo", "ooooooooo", "..ooooo.."},
         false},
        {"eyes alone", {" ####### ", "#       #", "# #   # #", "#       #", " ####### "}, false},
        {"dots all over", {"         ", " #     # ", "    #    ", " #     # ", "    #    "}, false},
        {"light dots above a stripe",
         {"#########", "##+###+##", "#########", "#########", "##+++++##", "#########"},
         false},
        {"a face upside down", {"  ###    ", "         ", " #   #   "}, false},
    };
    for (const auto& [what, drawing, hasFace] : kCases) {
        EXPECT_EQ(HasFace(InCrayon(drawing)), hasFace) << what;
        EXPECT_EQ(HasFace(InKitchen(InCrayon(drawing))), hasFace) << what << ", in a kitchen";
    }
}

TEST(DrawnFaceTest, GrowsOnTheHeadOrOnTheEyesThatAreThere)
{
    const struct
    {
        const char* what;
        std::vector<std::string_view> drawing;
        Vec2 middle;
        bool isDrawn = false;
    } kCases[] = {
        {"a head on a body, with an aerial",
         {"...   #   ....", ".. ####### ...", ".. #     # ...", ".. #     # ...", "   #######   .", " ########### .",
          " #         # .", " #   # #   # .", " #         # .", " #         # .", " ########### ."},
         {0.46f, 0.75f}},
        {"a lion with its head beside the body",
         {"..............     .", "............. ##### ", "............. #   # ", "............. #   # ",
          ".             #   # ", "  ########### ##### ", " #           #     .", " #           # .....",
          " #           # .....", " #           # .....", "  ###########  .....", "  #  #   #  #  .....",
          "  #  #   #  #  .....", ".             ......"},
         {0.83f, 0.84f}},
        {"a turtle, whose head is smaller than its shell and no higher",
         {"..................", "..................", "..................", "..................", "...ooooooo........",
          "..ooooooooo.......", ".ooooooooooo..oo..", ".ooooooooooo.oooo.", ".ooooooooooooooooo", ".ooooooooooooooooo",
          ".ooooooooooo.oooo.", "..oo.....oo...oo..", "..oo.....oo.......", "..................", "..................",
          "..................", "..................", ".................."},
         {0.83f, 0.5f}},
        {"a flower, whose petals are as large as its middle",
         {"....        ....", "....  ####  ....", "     #    #     ", "     #    #     ", "  ############  ",
          " #   #    #   # ", " #   #    #   # ", " #   #    #   # ", "  ############  ", "     #    #     ",
          "     #    #     ", "....  ####  ....", "......  #  .....", "......  #  .....", "......  #  .....",
          "......     ....."},
         {0.5f, 0.62f}},
        {"a square with a sun beside it",
         {"      ...........", " #### ...........", " #### ...........", " #### ...........", " #### ...........",
          "       ..........", "...... ..........", "......           ", "...... ######### ", "...... #       # ",
          "...... #       # ", "...... #       # ", "...... #       # ", "...... #       # ", "...... #       # ",
          "...... #       # ", "...... ######### "},
         {0.68f, 0.33f}},
        {"a plain square",
         {"             .", " ########### .", " #         # .", " #         # .", " #         # .", " #         # .",
          " #         # .", " #         # .", " #         # .", " ########### .", "             ."},
         {0.46f, 0.6f}},
        {"eyes far to the left",
         {"             .", " ########### .", " #         # .", " # # #     # .", " #         # .", " #         # .",
          " #         # .", " #         # .", " #         # .", " ########### .", "             ."},
         {0.32f, 0.68f}},
        {"a heart, as good at the left as at the right",
         {" ###   ### ", "#   # #   #", "#    #    #", "#         #", "#         #", " #       # ", "  #     #  ",
          "   #   #   ", "    # #    ", "     #     "},
         {0.5f, 0.6f}},
        {"a rabbit, coloured in",
         {"...oo..oo...", "...oo..oo...", "...oo..oo...", "...oo..oo...", "...oo..oo...", "..oooooooo..",
          ".oooooooooo.", ".oooooooooo.", ".oooooooooo.", "..oooooooo..", "....oooo....", "..oooooooo..",
          ".oooooooooo.", ".oooooooooo.", "..oooooooo.."},
         {0.5f, 0.5f}},
        {"a robot without a neck, coloured in",
         {"....oooooo....", "....oooooo....", "....oooooo....", "....oooooo....", "oooooooooooooo", "oooooooooooooo",
          "oooooooooooooo", "oooooooooooooo", "oooooooooooooo", "oooooooooooooo", "oooooooooooooo", "oooooooooooooo"},
         {0.5f, 0.82f}},
        {"a whole face, in yellow",
         {"             .", " ########### .", " #         # .", " #  +   +  # .", " #         # .", " #   +++   # .",
          " #         # .", " #         # .", " #         # .", " ########### .", "             ."},
         {0.46f, 0.68f},
         true},
    };
    for (const auto& [what, drawing, middle, isDrawn] : kCases) {
        for (const Bitmap& picture : {InCrayon(drawing), InKitchen(InCrayon(drawing))}) {
            const std::optional<FacePlace> face = PlaceForFace(picture);
            ASSERT_TRUE(face) << what;
            EXPECT_LT(Length(face->middle - middle), 0.08f) << what << ": " << face->middle.x << ", " << face->middle.y;
            EXPECT_EQ(face->isDrawn, isDrawn) << what;
        }
    }
    EXPECT_FALSE(PlaceForFace(Bitmap(16, 16)));
}

} // namespace
} // namespace Zelto::Draw
