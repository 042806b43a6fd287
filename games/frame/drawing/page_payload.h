#pragma once

#include <string_view>

#include "games/frame/packs/book_page.h"

namespace Zelto::Draw {

/// The "label.json" of a page to draw on; see docs/packs.md.
struct PagePayload : BookPage
{
    /// What is taught. The lists hold one entry for each variant of the question.
    struct AniRealImg
    {
        int questionID = 0;
        std::vector<std::string> realImage, questionImage;
        std::string describe;
        std::vector<std::string> video;
        bool random = false; ///< Turning to this page picks the variant anew.
        FIELDS(questionID, realImage, questionImage, describe, video, random)
    };

    /// One skin target: a place in an atlas, and how the drawing is put there.
    struct AniSkeletonPoint
    {
        int questionID = 0;
        Geometry geometry;
        std::string atlasImage;
        bool useGenAtlasImage = false; ///< Builds on the atlas that was made for this target before.
        std::string textureImage;
        bool useTextureImage = false;     ///< Puts `textureImage` there instead of the drawing …
        bool useLatestAtlasImage = false; ///< … and builds on the atlas that was made last.
        // One entry for each variant.
        std::vector<int> rotate;
        std::vector<std::string> alignHorizontal, alignVertical, resizeType;
        FIELDS(questionID, geometry, atlasImage, useGenAtlasImage, textureImage, useTextureImage, useLatestAtlasImage,
               rotate, alignHorizontal, alignVertical, resizeType)
    };

    std::vector<std::string> backgroundImage;
    std::vector<std::string> androidUrls, iosUrls; ///< The page's bundles. Only the first list is read.
    std::vector<AniRealImg> animationRealImage;
    std::vector<AniSkeletonPoint> animationSkeletonPoints, collectSkeletonPoints;
    std::string pageAudio;
    FIELDS_AFTER(BookPage, backgroundImage, androidUrls, iosUrls, animationRealImage, animationSkeletonPoints,
                 collectSkeletonPoints, pageAudio)

    /// The first teaching entry, which is the one in use; an empty one if the page has none.
    AniRealImg Teaching() const { return animationRealImage.empty() ? AniRealImg() : animationRealImage.front(); }

    // The vision library's codes. An unknown word means "center" and "equal".
    static int ConvertAlignHorizontal(std::string_view word) { return word == "left" ? 0 : word == "right" ? 2 : 1; }
    static int ConvertAlignVertical(std::string_view word) { return word == "top" ? 0 : word == "bottom" ? 2 : 1; }
    static int ConvertResizeType(std::string_view word) { return word == "fill" ? 0 : 1; }
};

struct Urls
{
    std::vector<std::string> androidUrls, iosUrls;
    FIELDS(androidUrls, iosUrls)
};

/// The "label.json" of the common book, which lists the bundles of the map and the album.
struct PagePayloadCommon
{
    Urls collection;
    FIELDS(collection)
};

struct PaintQuestionPayload
{
    struct Polyline
    {
        Geometry points;
        FIELDS(points)
    };

    struct Question
    {
        std::vector<Polyline> polylines;
        FIELDS(polylines)
    };

    std::vector<Question> questions;
    FIELDS(questions)

    /// The bounds of all points; fails without one.
    Rect2f GetRect() const;
};

} // namespace Zelto::Draw
