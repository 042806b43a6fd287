#pragma once

#include <map>

#include "desktop/table/picture.h"
#include "recognition/native/zelto.h"

namespace desk::vision {

using namespace Zelto;
using namespace Zelto::Native;
using Service = ServiceBits;

struct ExpectedPage
{
    std::string bookId, pageId;
};

/// All that the app has told the library. A detection works with the copy of the moment when its frame was taken.
struct Settings
{
    const MotionServiceCallback* motion = nullptr;
    const FingerServiceCallback* finger = nullptr;
    const RegionServiceCallback* region = nullptr;
    const ReflectorServiceCallback* reflector = nullptr;
    const NetworkCallback* network = nullptr;
    const BookServiceCallback* book = nullptr;
    const CardServiceCallback* card = nullptr;
    const AnimalMathServiceCallback* math = nullptr;
    const AnimalServiceCallback* animal = nullptr;
    const PaintServiceCallback* paint = nullptr;
    const LineServiceCallback* line = nullptr;
    const ColorServiceCallback* color = nullptr;

    std::map<int64_t, ExpectedPage> expected; ///< By service bit.
    ExpectedPage lastNamed;                   ///< The page of a book that was expected last, by whichever service.
    MotionDetectionType motionType = MotionDetectionType::FINGER;
    int fingerInterval = 1;           ///< In camera frames.
    bool followsFingerOnPage = false; ///< The moving finger is told in the page's frame, not in the camera's.
    bool booksOffline = true, booksCached = true;
    CardType cardType = CardType::CARD_EN52;
    std::string mathBoardId = "1";
    MathCardDetectionType mathDetection = MathCardDetectionType::OFFLINE;
    int animalId = 0;

    std::vector<Polygon> paintAreas;
    bool recolours = false;
    int sampleId = 0;
    Polygon dots;
    std::vector<std::vector<Polygon>> colourBlocks;
    bool cropsColouring = false;

    std::string debugFolder;
    int64_t debugServices = 0;
};

} // namespace desk::vision
