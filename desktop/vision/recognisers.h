#pragma once

#include <functional>
#include <optional>

#include "desktop/table/table.h"
#include "desktop/vision/settings.h"

namespace desk::vision {

/// Thrown by a recogniser; reaches the app's failure callback.
struct Refusal
{
    ExceptionType type;
    ExceptionCode code;
    std::string message;
};

/// Something that the app is waiting for. `begin` runs when its turn comes, `end` after `seconds`.
struct Work
{
    int64_t service = 0; ///< Whose frame it reads; 0 if it reads none.
    double seconds = 0;
    std::function<void()> begin, end;
};

struct AtlasRequest
{
    Polygon place; ///< Its corners, and after them those of the figure's torso, if it has one.
    std::string atlasFile, stickerFile, textureFile;
    int degrees, alignHorizontal, alignVertical, resizeType;
};

/// Reads frames and answers through the app's tables. What it remembers belongs to the thread that runs its Work.
class Recognisers
{
public:
    /// None if the app has installed no table for the service. `seen` is what the look finds in the frame, and `forced`
    /// takes its place.
    std::optional<Work> Detect(int64_t service, const Settings& settings, const Layout& frame, const Layout& seen,
                               std::function<std::optional<Refusal>()> forced);
    Work Recolour(const Settings& settings);
    static Work MakeAtlas(const Settings& settings, AtlasRequest request);
    static Work KeepSample(const Settings& settings, const Layout& frame);

private:
    void ReadBook(const Settings& settings, const Layout& seen);
    void ReadPaint(const Settings& settings, const Layout& seen);

    PagePtr mLastPage;
    std::optional<Picture> mLastDrawing;
    int mRecolourings = 0;
};

/// Where a tablet would ask a server, the app is told of a request. Nothing is sent, but it takes a network.
bool AsksServer(int64_t service, const Settings& settings);
Deck DeckOf(CardType type);
Board MathBoardOf(const Settings& settings);
Board AnimalBoardOf(const Settings& settings);

} // namespace desk::vision
