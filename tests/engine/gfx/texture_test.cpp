/*
 * Checks textures from the encoded bytes to the pixels that are drawn. The Textures tests cover
 * decoding, pixel access, refusal of bad data and how long shared textures live, watching them
 * through weak pointers. The Painting tests draw a texture over a small surface and read it back,
 * since edits, smaller levels and damage show up there. Rows count from the bottom in GetPixel and
 * SetPixel, but from the top in a Bitmap and in what is drawn.
 */
#include "engine/gfx/texture.h"

#include "engine/assets/pictures.h"
#include "engine/assets/unused_assets.h"
#include "engine/codec/base64.h"
#include "engine/gfx/mipmaps.h"
#include "tests/support/drawing_test.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class Textures : public EngineTest
{
protected:
    const std::string png = *BuiltInAssets().Read("Tests/Pictures/quarters.png");
    const std::string jpeg = *BuiltInAssets().Read("Tests/Pictures/photo.jpg");
};

TEST_F(Textures, OfASheetAreFreedOnRequestUnlessOneOfItsSpritesIsHeld)
{
    SpritePtr held = LoadSheet("Tests/Pictures/letters").at(1);
    const std::weak_ptr<Texture> texture = held->texture;
    FreeUnusedAssets();
    EXPECT_EQ(LoadSheet("Tests/Pictures/letters").at(1), held);

    held = nullptr;
    FreeUnusedAssets();
    EXPECT_TRUE(texture.expired());

    // The sheet itself is dropped at the end of this statement, yet its texture lives on until
    // FreeUnusedAssets is called. A single texture, in contrast, goes with its last user.
    const std::weak_ptr<Texture> again = LoadSheet("Tests/Pictures/letters").at(1)->texture;
    EXPECT_FALSE(again.expired());
    FreeUnusedAssets();
    EXPECT_TRUE(again.expired());
}

TEST_F(Textures, CountPixelsFromTheBottomLeftAndSurvivePng)
{
    const TexturePtr texture = Texture::FromBytes(png);
    EXPECT_THAT(ToPixel(texture->GetPixel(0, 0)), LooksLike(0x0000FF));

    texture->SetPixel(100, 150, {0.2f, 0.4f, 0.6f, 0.2f});
    // Copies the new pixel and its left neighbour, which must still be red. 0.2, 0.4 and 0.6 of
    // 255 are 51, 102 and 153: the colour is kept as it was set and not multiplied by its alpha of
    // 0.2, also on the way through PNG.
    const TexturePtr block = Texture::FromBytes(EncodePng(texture->Copy({99, 150, 2, 1})->Pixels()));
    EXPECT_THAT(block->Pixels().pixels, ElementsAre(Pixel{255, 0, 0, 255}, Pixel{51, 102, 153, 51}));

    EXPECT_THROW(texture->GetPixel(200, 0), Failure);
    // 1 plus the largest int overflows, so a bounds check that simply adds the two could wrap
    // round and let this through.
    EXPECT_THROW(texture->Copy({1, 0, std::numeric_limits<int>::max(), 1}), Failure);
    texture->Destroy();
    EXPECT_THROW(texture->GetPixel(0, 0), Failure);
}

TEST_F(Textures, ReadJpeg)
{
    const TexturePtr texture = Texture::FromBytes(jpeg);
    EXPECT_EQ(texture->Size(), (Vec2{48, 32}));
    EXPECT_THAT(ToPixel(texture->GetPixel(47, 31)), LooksLike(0xFF0000));
}

TEST_F(Textures, ReadEveryKindOfPng)
{
    const Pixel black{0, 0, 0, 255}, white{255, 255, 255, 255};
    const char* interlacedGreyOf16Bits =
        "iVBORw0KGgoAAAANSUhEUgAAAAIAAAACEAAAAAFwSr4tAAAAEElEQVR4nGNgYGD4/x+EGAAT9wP9CQinSAAAAABJRU5ErkJggg==";
    const char* paletteOfOneBit = "iVBORw0KGgoAAAANSUhEUgAAAAIAAAACAQMAAABIeJ9nAAAABlBMVEUAAAD///+l2Z/"
                                  "dAAAADElEQVR4nGNwYGgAAAFEAME6ehxWAAAAAElFTkSuQmCC";
    // Both must give black, white, then white, black. With the rows swapped the order would be the
    // reverse, so a picture turned upside down fails too.
    for (const char* chequer : {interlacedGreyOf16Bits, paletteOfOneBit})
        EXPECT_THAT(DecodePicture(DecodeBase64(chequer)).pixels, ElementsAre(black, white, white, black));
}

TEST_F(Textures, RefuseWhatIsNoWholePicture)
{
    // Width and height are the 8 bytes from place 16 of a PNG, after the signature (8), the
    // chunk's length (4) and its name (4). Both become 2147483647, far more than could be held in
    // memory.
    const std::string enormous = std::string(png).replace(16, 8, "\x7f\xff\xff\xff\x7f\xff\xff\xff");
    for (const std::string& bytes : {std::string(), std::string("<html>"), png.substr(0, png.size() / 2),
                                     png.substr(0, 8) + "IEND", jpeg.substr(0, jpeg.size() - 8), enormous})
        EXPECT_EQ(Texture::FromBytes(bytes), nullptr);
}

TEST_F(Textures, AreSharedByPathWhateverItsLetterCaseAndFreedWithTheirLastUser)
{
    TexturePtr texture = LoadTexture("Tests/Pictures/quarters");
    EXPECT_EQ(LoadSprite("TESTS/pictures/Quarters")->texture, texture);
    // The exchange empties texture and hands over the last reference, which dies at the end of
    // this statement. The texture must be gone right then, with no call to FreeUnusedAssets.
    const std::weak_ptr<Texture> watched = std::exchange(texture, nullptr);
    EXPECT_TRUE(watched.expired());
}

TEST_F(Textures, ThatAreMissingGiveOneLineEach)
{
    EXPECT_EQ(LoadSprite("Tests/Pictures/none"), nullptr);
    EXPECT_EQ(LoadSprite("Tests/Pictures/letters?index=3"), nullptr);
    // An index is an error on a picture that is not a sheet, even if it is 0.
    EXPECT_EQ(LoadSprite("Tests/Pictures/quarters?index=0"), nullptr);
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("Pictures/none"), HasSubstr("number 3"), HasSubstr("sheet")));
}

TEST(Mipmaps, KeepTransparentColoursOutAndOddSizesInPlace)
{
    for (const auto& [width, height] : {std::pair(5, 1), std::pair(1, 5)}) {
        // Transparent green with one opaque red pixel in the middle. Halved, 5 pixels become 2
        // that cover 2.5 each and share the red one: 0.5 / 2.5 = 0.2, and 0.2 * 255 = 51. The
        // colour is weighted by alpha, so no green gets in.
        Bitmap line(width, height, {0, 255, 0, 0});
        line.pixels[2] = {255, 0, 0, 255};
        EXPECT_THAT(MakeMipmaps(line, 1).levels[0].pixels, ElementsAre(Pixel{51, 0, 0, 51}, Pixel{51, 0, 0, 51}));
    }
}

class Painting : public DrawingTest
{
protected:
    /// The texture stretched over a square surface.
    Bitmap Drawn(const TexturePtr& texture, int size = 16)
    {
        // The surface starts out black, so whatever is transparent or not drawn reads as black.
        Surface surface(size, size);
        painter.Begin(surface, Color{0, 0, 0});
        painter.Quad(texture.get(), {}, {{}, surface.AsTexture()->Size()});
        painter.End();
        return surface.Read();
    }
};

TEST_F(Painting, ShowsEditsAndNothingOfADestroyedTexture)
{
    const auto texture = std::make_shared<Texture>(Bitmap(1, 1, {255, 0, 0, 255}));
    EXPECT_THAT(Drawn(texture)(8, 8), LooksLike(0xFF0000));
    // The texture has been drawn before, so the edit must reach the copy that is used for drawing.
    // Half green over black gives 0x80.
    texture->SetPixel(0, 0, {0, 1, 0, 0.5f});
    EXPECT_THAT(Drawn(texture)(8, 8), LooksLike(0x008000));
    texture->Destroy();
    EXPECT_THAT(Drawn(texture)(8, 8), LooksLike(0));
}

TEST_F(Painting, ShowsWhatIsPastedBetweenTwoFramesAlsoWhenDrawnSmall)
{
    const auto texture = std::make_shared<Texture>(Bitmap(64, 64, {255, 0, 0, 255}));
    // Drawn once so that both pastes change a texture already in use. The second must not make the
    // first one forgotten, although they lie far apart.
    Drawn(texture);
    // Paste counts rows from the top: green fills rows 12 to 23, and blue rows 36 to 43.
    texture->Paste(Bitmap(20, 12, {0, 255, 0, 255}), 40, 12);
    texture->Paste(Bitmap(12, 8, {0, 0, 255, 255}), 0, 36);
    for (const int size : {64, 16}) {
        const Bitmap drawn = Drawn(texture, size);
        // The places are given in pixels of 64 and scaled to the surface: rows 11 and 12 become 2
        // and 3 on 16. The edges of both patches lie on multiples of 4, so at a quarter of the
        // size no pixel mixes two colours.
        const auto at = [&](int x, int row) { return drawn(x * size / 64, row * size / 64); };
        EXPECT_THAT(at(50, 12), LooksLike(0x00FF00));
        EXPECT_THAT(at(50, 11), LooksLike(0xFF0000));
        EXPECT_THAT(at(4, 43), LooksLike(0x0000FF));
        EXPECT_THAT(at(4, 44), LooksLike(0xFF0000));
    }
}

TEST_F(Painting, SharpensAPictureThatWasFirstSeenSmall)
{
    const TexturePtr texture = LoadTexture("Tests/Pictures/quarters");
    // Drawn at a twentieth of its size first. If only a small level were kept, the sharp edge
    // between columns 99 and 100 would be blurred in the large drawing.
    Drawn(texture, 10);
    const Bitmap large = Drawn(texture, 200);
    EXPECT_THAT(large(99, 99), LooksLike(0xFF0000));
    EXPECT_THAT(large(100, 99), LooksLike(0x00FF00));
}

TEST_F(Painting, TurnsVideoPlanesIntoColours)
{
    // Red above blue, in rows that are longer than the picture is wide.
    const std::uint8_t y[] = {81, 81, 0, 81, 81, 0, 41, 41, 0, 41, 41, 0}, u[] = {90, 0, 240}, v[] = {240, 0, 110};
    const auto texture = std::make_shared<Texture>(2, 4);
    // The last numbers are the row lengths of the planes: 3 for y and 2 for u and v, where the
    // picture needs 2 and 1. The zeros are the unused ends of the rows and must be skipped. Each u
    // and v covers 2 by 2 pixels, so two of them do for 4 rows.
    texture->SetYuv({{y, u, v}, {3, 2, 2}});
    const Bitmap picture = Drawn(texture);
    EXPECT_THAT(picture(8, 0), LooksLike(0xFF0000));
    EXPECT_THAT(picture(8, 15), LooksLike(0x0000FF));
}

TEST_F(Painting, ShowsAStandInForADamagedPictureAndSaysSoOnce)
{
    std::string bytes = *BuiltInAssets().Read("Tests/Pictures/quarters.png");
    // Spoils the first packed bytes just after the chunk's name, while the signature and the
    // header with the size stay whole. The texture is then drawn twice, but only one line may come
    // of it.
    bytes.replace(bytes.find("IDAT") + 4, 8, "rubbish!");
    const TexturePtr texture = Texture::FromBytes(bytes, "scratched");
    Drawn(texture);
    EXPECT_EQ(Drawn(texture, 64).pixels, Drawn(StandInSprite()->texture, 64).pixels);
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("scratched")));
}

using PaintingThreads = Painting;

TEST_F(PaintingThreads, PicturesAreDecodedAheadWhileOthersAreDroppedOrEdited)
{
    // A quarter matches the drawing below, where 200 pixels are shown on 50.
    PrepareTexturesFor(0.25f);
    const std::string bytes = *BuiltInAssets().Read("Tests/Pictures/quarters.png");
    std::vector<TexturePtr> textures;
    for (int count = 0; count < 20; ++count) {
        // This texture is edited and dropped at once, while its decoding may still be under way.
        // That must not disturb the ones that are kept.
        Texture::FromBytes(bytes)->SetPixel(0, 0, {});
        textures.push_back(Texture::FromBytes(bytes));
    }
    for (const TexturePtr& texture : textures)
        EXPECT_THAT(Drawn(texture, 50)(40, 10), LooksLike(0x00FF00));
}

} // namespace
} // namespace engine
