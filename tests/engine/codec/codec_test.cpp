/*
 * Checks the codecs for Base64, gzip, UTF-8 and zip on small inputs, both on good data and on data
 * they must refuse or repair. Base64, gzip and zip throw a Failure, while UTF-8 puts a replacement
 * character for each wrong byte and reads on.
 */
#include <gtest/gtest.h>

#include "engine/base/failure.h"
#include "engine/codec/base64.h"
#include "engine/codec/gzip.h"
#include "engine/codec/utf8.h"
#include "engine/codec/zip.h"
#include "tests/support/zip_maker.h"

namespace engine {
namespace {

TEST(Codec, Base64PadsAndRefusesRubbish)
{
    // The last bytes need their length given, as a literal would end at the first zero.
    const std::pair<std::string, std::string> cases[]{
        {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {std::string("\xFB\xFF\0\0", 4), "+/8AAA=="}};
    for (const auto& [bytes, text] : cases) {
        EXPECT_EQ(EncodeBase64(bytes), text);
        EXPECT_EQ(DecodeBase64(text), bytes);
    }
    EXPECT_EQ(DecodeBase64("Zm9v\r\nZg=="), "foof");
    // The last one has 3 + 3 + 2 = 8 bytes, a multiple of four, so a check of the length alone
    // would let it through.
    for (const char* rubbish : {"Zg", "Zg=x", "Zg==Zg==", "====", "Z!==", "Zm9v----", "小猫ab"})
        EXPECT_THROW(DecodeBase64(rubbish), Failure) << rubbish;
}

TEST(Codec, GunzipUndoesGzipWithinItsLimit)
{
    const std::string text(200'000, 'a'), packed = Gzip(text);
    EXPECT_TRUE(packed.starts_with("\x1F\x8B"));
    EXPECT_EQ(Gunzip(packed), text);
    EXPECT_EQ(Gunzip(Gzip("")), "");
    EXPECT_THROW(Gunzip(packed, text.size() - 1), Failure);
    // A gzip stream ends in 8 bytes of checksum and size. Losing 5 leaves the packed text whole,
    // and it must be refused all the same.
    EXPECT_THROW(Gunzip(packed.substr(0, packed.size() - 5)), Failure);
}

TEST(Codec, Utf8ReplacesEachByteThatIsWrong)
{
    EXPECT_EQ(DecodeUtf8("aé猫🐱"), U"aé猫🐱");
    EXPECT_EQ(EncodeUtf8(U"aé猫🐱"), "aé猫🐱");
    // In turn a stray continuation byte, a character cut short, an overlong form, a surrogate and
    // a value above 10FFFF. The "z" shows that reading resumes right after them.
    for (const std::string wrong : {"\x80", "\xE7\x8C", "\xC0\xAF", "\xED\xA0\x80", "\xF4\x90\x80\x80"})
        EXPECT_EQ(DecodeUtf8(wrong + "z"), std::u32string(wrong.size(), 0xFFFD) + U"z");
}

TEST(Codec, ZipIsReadFromMemory)
{
    // The name holds two dots that are no step to a parent folder, so it must come through
    // unchanged.
    ZipArchive archive = ZipArchive::FromBytes(MakeZip({{"猫/"}, {"猫/a..b.txt", "miaow"}}));
    ASSERT_EQ(archive.Entries().size(), 2u);
    EXPECT_TRUE(archive.Entries()[0].IsFolder());
    EXPECT_EQ(archive.Entries()[1].name, "猫/a..b.txt");
    EXPECT_EQ(archive.Read(archive.Entries()[1]), "miaow");
    EXPECT_THROW(ZipArchive::FromBytes(""), Failure);
}

} // namespace
} // namespace engine
