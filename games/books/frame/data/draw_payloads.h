#pragma once

#include "games/frame/level/base_draw_game_scene.h"

namespace Zelto::PictureBook {

/// A photo of the child's sheet, and how well each of the page's tasks was done, from 0 to 1.
struct ScoredPayload : DrawPayload
{
    ScoredPayload() = default;
    ScoredPayload(std::string img, std::vector<float> scores) : img(std::move(img)), scores(std::move(scores)) {}

    std::string img;
    std::vector<float> scores;
};

/// One score for each stretch between two dots.
struct LinePayload final : ScoredPayload
{
    using ScoredPayload::ScoredPayload;
};

/// One score for each valid area.
struct ColorPayload final : ScoredPayload
{
    using ScoredPayload::ScoredPayload;
};

// What the games draw on the screen, in converted page units. Whatever asks for a rectangle or a centre fails without a
// point.

struct LineQuestionPayload
{
    struct Question
    {
        Geometry points;
    };

    std::vector<Question> questions;

    int GetAllLineCount() const;
    Rect2f GetRect() const;
};

struct ColorQuestionPayload
{
    struct Polygon
    {
        Geometry points;

        Point2f Center() const;
        /// Grows a little on each side, so that no seam shows between neighbours.
        void Swell();
    };

    struct Question
    {
        std::vector<Polygon> polygons;

        Point2f Center() const;
    };

    std::vector<Question> questions;

    /// Copies the outlines of the page's converted areas. An id without an area is logged, and has no points.
    static ColorQuestionPayload Of(const std::vector<BookPage::Question>& questions, BookPage& page);

    // Nothing calls what follows.
    int GetAllPolygonCount() const;
};

struct PaintQuestionPayload
{
    struct Polyline
    {
        Geometry points;
    };

    struct Question
    {
        std::vector<Polyline> polylines;
    };

    std::vector<Question> questions;

    /// As ColorQuestionPayload::Of.
    static PaintQuestionPayload Of(const std::vector<BookPage::Question>& questions, BookPage& page);
    Rect2f GetRect() const;
};

} // namespace Zelto::PictureBook
