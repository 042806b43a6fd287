#include "games/frame/drawing/drawn_face.h"

#include <gtest/gtest.h>

namespace Zelto::Draw {
namespace {

/// # is a dark crayon, + a yellow one; where a dot is, the paper has been cut away.
Bitmap InCrayon(const std::vector<std::string_view>& rows)
{
    Bitmap drawing(int(rows.front().size()), int(rows.size()));
    for (int row = 0; row < drawing.height; ++row)
        for (int x = 0; x < drawing.width; ++x)
            drawing(x, row) = rows[row][x] == '#'   ? Pixel{50, 30, 60, 255}
                              : rows[row][x] == '+' ? Pixel{255, 190, 60, 255}
                              : rows[row][x] == '.' ? Pixel{}
                                                    : Pixel{255, 247, 232, 255};
    return drawing;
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
        {"eyes alone", {" ####### ", "#       #", "# #   # #", "#       #", " ####### "}, false},
        {"dots all over", {"         ", " #     # ", "    #    ", " #     # ", "    #    "}, false},
        {"light dots above a stripe",
         {"#########", "##+###+##", "#########", "#########", "##+++++##", "#########"},
         false},
        {"a face upside down", {"  ###    ", "         ", " #   #   "}, false},
    };
    for (const auto& [what, drawing, hasFace] : kCases)
        EXPECT_EQ(HasFace(InCrayon(drawing)), hasFace) << what;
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
        {"a flower, whose petals are as large as its middle",
         {"....        ....", "....  ####  ....", "     #    #     ", "     #    #     ", "  ############  ",
          " #   #    #   # ", " #   #    #   # ", " #   #    #   # ", "  ############  ", "     #    #     ",
          "     #    #     ", "....  ####  ....", "......  #  .....", "......  #  .....", "......  #  .....",
          "......     ....."},
         {0.5f, 0.62f}},
        {"a plain square",
         {"             .", " ########### .", " #         # .", " #         # .", " #         # .", " #         # .",
          " #         # .", " #         # .", " #         # .", " ########### .", "             ."},
         {0.46f, 0.55f}},
        {"eyes far to the left",
         {"             .", " ########### .", " #         # .", " # # #     # .", " #         # .", " #         # .",
          " #         # .", " #         # .", " #         # .", " ########### .", "             ."},
         {0.32f, 0.68f}},
        {"a whole face, in yellow",
         {"             .", " ########### .", " #         # .", " #  +   +  # .", " #         # .", " #   +++   # .",
          " #         # .", " #         # .", " #         # .", " ########### .", "             ."},
         {0.46f, 0.68f},
         true},
    };
    for (const auto& [what, drawing, middle, isDrawn] : kCases) {
        const std::optional<FacePlace> face = PlaceForFace(InCrayon(drawing));
        ASSERT_TRUE(face) << what;
        EXPECT_LT(Length(face->middle - middle), 0.06f) << what << ": " << face->middle.x << ", " << face->middle.y;
        EXPECT_EQ(face->isDrawn, isDrawn) << what;
    }
    EXPECT_FALSE(PlaceForFace(Bitmap(16, 16)));
}

} // namespace
} // namespace Zelto::Draw
