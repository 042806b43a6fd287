#pragma once

#include <string>
#include <vector>

#include "foundation/utils/geometry.h"

namespace Zelto {

enum class Difficulty
{
    Simple = 1,
    Medium,
    Difficult
};

/// Points on a printed page, y downwards.
using Geometry = std::vector<Point2f>;

/// What the "label.json" of every series says about a printed page; see docs/packs.md. A series derives its own record.
/// File names are seen from the page's folder.
struct BookPage
{
    struct Question
    {
        std::vector<int> answersID, validAreaIDList;
        std::string questionAudio, questionImage, questionText, tipsAudio;
        Geometry geometry;
        std::vector<std::string> questionImages, questionVideos;
        FIELDS(answersID, validAreaIDList, questionAudio, questionImage, questionText, tipsAudio, geometry,
               questionImages, questionVideos)

        bool Contains(float x, float y) const { return BookPage::Contains(geometry, x, y); }
    };

    /// An outline that is tested in the frame of the page's background area.
    struct Region
    {
        int id = 0;
        Geometry geometry, convertedGeometry;
        FIELDS(id, geometry, convertedGeometry)

        /// Fills `convertedGeometry`, unless the file or an earlier call has.
        void ConvertGeometry(const BookPage& page);
        bool Contains(float x, float y) const { return BookPage::Contains(convertedGeometry, x, y); }
    };

    struct Area : Region
    {
        std::string validAreaImage;
        FIELDS_AFTER(Region, validAreaImage)

        /// Of the converted outline's bounds.
        Point2f Center() const;
    };

    struct Answer : Region
    {
        std::vector<int> answersID;
        std::string answerCNAudio, answerCNText, answerENAudio, answerENText, answerbackgroundImage;
        Geometry answerPositionInBackground;
        std::string answerImage, answerRealImage, answerDescAudio, detectivImg;
        FIELDS_AFTER(Region, answersID, answerCNAudio, answerCNText, answerENAudio, answerENText, answerbackgroundImage,
                     answerPositionInBackground, answerImage, answerRealImage, answerDescAudio, detectivImg)

        /// Where the diagonals cross.
        Point2f Center(bool converted) const;
        /// Also true for a finger that just misses the converted outline.
        bool ApproximateContains(float x, float y) const;
    };

    std::string pageImage, supportImage, pageType;
    std::vector<Question> question, questionLevel1, questionLevel2, questionLevel3;
    std::vector<Answer> answer;
    std::vector<Area> validArea, realArea, backgroundArea;
    std::string gameStartAudio1, gameStartAudio2, gameEndAudio1;
    float gameStartAudioDuration1 = 0, gameStartAudioDuration2 = 0, gameEndAudioDuration1 = 0;
    FIELDS(pageImage, supportImage, pageType, question, questionLevel1, questionLevel2, questionLevel3, answer,
           validArea, realArea, backgroundArea, gameStartAudio1, gameStartAudio2, gameEndAudio1,
           gameStartAudioDuration1, gameStartAudioDuration2, gameEndAudioDuration1)

    // Null for what the page does not have.
    Answer* FindAnswer(int id);
    Area* FindValidArea(int id);
    const std::vector<Question>* GetQuestions(Difficulty difficulty) const;

    /// The eight numbers of the first background area; empty unless it has four corners.
    std::vector<double> FlatBackgroundArea() const;

    /// x0, y0, x1, y1 …
    static std::vector<double> FlatGeometry(const Geometry& geometry);
    /// Whether the point lies strictly inside the first four corners.
    static bool Contains(const Geometry& geometry, float x, float y);
    /// Fails without a point.
    static Rect2f BoundsOf(const Geometry& geometry);
};

} // namespace Zelto
