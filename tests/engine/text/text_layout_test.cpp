/*
 * Checks where text is broken into lines, how wide it is and how tags in it are read. Laid out
 * lines are turned back into plain text with a bar at each break, so that a case can be read at a
 * glance. Tags are also read without a layout, as a list with one entry for each character and its
 * style.
 */
#include "engine/text/text_layout.h"

#include "engine/codec/utf8.h"
#include "tests/support/drawing_test.h"

namespace engine {
namespace {

/// The lines with "|" between them, at a width of so many Chinese characters.
std::string Broken(std::string_view text, float width)
{
    std::string lines;
    // At size 50 a Chinese character is 50 wide, so a width of 3 gives room for 150.
    for (const TextLayout::Line& line : LayOutText(text, {.size = 50}, width * 50).lines) {
        lines += '|';
        for (const TextLayout::Glyph& glyph : line.glyphs)
            AppendUtf8(lines, glyph.character);
    }
    // Cuts off the bar before the first line. This needs at least one line, which an empty text
    // has too.
    return lines.substr(1);
}

TEST(TextLayouts, BreakWhereAReaderExpects)
{
    // A closing mark may not begin a line and an opening one may not end it, so a neighbor moves
    // along. Blanks may stand out over the width, and a line takes at least one character however
    // narrow it is.
    const std::tuple<const char*, float, const char*> cases[] = {
        {"一二三四五", 3, "一二三|四五"},
        {"一二三？四", 3, "一二|三？四"},
        {"一二《三》", 3, "一二|《三》"},
        {"一二apple三", 3.2f, "一二|apple|三"},
        {"red apple", 3, "red |apple"},
        {"一二   三", 2, "一二   |三"},
        {"WWW", 0.1f, "W|W|W"},
        {"一\r\n\n二\n", 9, "一||二|"},
        {"<b>一二</b>三", 3, "一二三"},
        {"", 3, ""},
        {"一<size=9999>二</size>三", 3, "一|二|三"},
    };
    for (const auto& [text, width, lines] : cases)
        EXPECT_EQ(Broken(text, width), lines);
}

TEST(TextLayouts, LeaveOutWhatTheTypefaceLacks)
{
    const auto widthOf = [](std::string_view text) { return LayOutText(text, {.size = 50}, 1000).size.x; };
    EXPECT_EQ(widthOf("一🎉二👨‍👩‍👧❤️"), widthOf("一二"));
}

TEST(TextLayouts, ReadNestedTagsAndLeaveOtherBracketsAlone)
{
    const auto read = ReadRichText("<color=#FF0000>a<b><color=#00FF00>b</color>c</b></color>d", true);
    // Closing the inner color brings back the outer one, so c is red again and still bold.
    ASSERT_EQ(read.size(), 4);
    EXPECT_THAT(*read[1].color, LooksLike(0x00FF00));
    EXPECT_THAT(*read[2].color, LooksLike(0xFF0000));
    EXPECT_TRUE(!read[0].bold && read[2].bold && !read[3].bold && !read[3].color);

    // Tags that are malformed or have no partner stay as text, one entry for each of their
    // characters.
    for (const std::string_view plain :
         {"1<2", "</b>", "<color=#F0>", "<color=#FF0000", "</color>", "<size=>", "</size>"})
        EXPECT_EQ(ReadRichText(plain, true).size(), plain.size());
    EXPECT_EQ(ReadRichText("<b>", false).size(), 3);
}

} // namespace
} // namespace engine
