#pragma once

#include <string>
#include <vector>

#include "tools/content/frame/lines.h"
#include "tools/content/speech/speakers.h"
#include "tools/content/video/storyboard.h"

namespace content {

constexpr int kPageWidth = 603, kPageHeight = 783;
constexpr int kThingSide = 400; ///< Of the library's pictures.

/// Something that lies on a page: a scenery, or a thing from the library.
struct Placed
{
    enum Role
    {
        Scenery,
        Cover, ///< Of the thing before it.
        Prop,
        Asked, ///< From here on the game has words for them.
        Twin,
        Other,
        Figure,
        Exhibit,
        Sample
    };

    Role role;
    Line line;                           ///< For complaints.
    std::string shapes;                  ///< SVG: a scenery over the whole page, all else in a thing's square.
    std::string chinese, english, about; ///< Empty for a picture that is not from the library.
    std::string sentence;                ///< What follows the place on its line.
    Point at{kPageWidth / 2., kPageHeight / 2.};
    double size = kThingSide, turn = 0;
    bool flipped = false;
    bool stands = false; ///< On something, and so has a shadow.

    /// Its shapes where they lie on the page.
    std::string OnPage() const { return OnPage(shapes); }
    std::string OnPage(const std::string& otherShapes) const;
    /// From its own square to the page.
    Point OnPage(Point own) const;
};

/// A point of the page that a line names.
struct Spot
{
    Point at;
    Line line;
};

/// Where the things are of which a hint says that they are there.
struct NamedPlace
{
    std::string name; ///< As in the hints: 书桌上.
    int line;
    Point from, to;
};

/// What a ".page" file says; see docs/pages.md.
struct PageSource
{
    enum Kind
    {
        Cover,
        Find,
        Pair,
        Dots,
        Colour,
        Paint,
        Museum
    };

    Kind kind = Cover;
    bool isNature = false;
    std::string id, title, opening, ending;
    Speaker speaker = kSpeakers[0];
    std::vector<Placed> placed; ///< From the bottom up.
    std::vector<NamedPlace> places;
    std::vector<Spot> dots, fields;
    int dotsWanted = 0;  ///< To be set along the figure's edge, where `dots` names none.
    bool closes = false; ///< The way from the last dot back to the first is printed.
    Point sheetFrom, sheetTo;

    std::vector<const Placed*> All(Placed::Role role) const;
};

PageSource ReadPageSource(Job& job);

} // namespace content
