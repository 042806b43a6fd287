#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/fields.h"
#include "engine/scene/routine.h"
#include "recognition/core/ai_service.h"

namespace Zelto {

class ServiceAnalyzer;

/// Tells the host which recognisers to feed. Each replaces the one before.
struct ModeMessage
{
    int64_t mode = -1;    ///< A mask of ServiceBits; -1 feeds nothing.
    bool isReset = false; ///< One frame only.
    FIELDS(mode, isReset)

    void Send() const;
};

/// The app's one switch for recognition. Its first use makes the services. Main thread only.
class AiCore
{
public:
    static constexpr int MODE_NONE = -1, MODE_REFLECTOR_SERVICE = 0, MODE_BOOK_SERVICE = 1, MODE_COLOR_SERVICE = 2,
                         MODE_LINE_SERVICE = 3, MODE_PAINT_SERVICE = 4, MODE_CARD_SERVICE = 5, MODE_ANIMAL_SERVICE = 6,
                         MODE_ANIMAL_MATH_SERVICE = 7;

    static AiCore& GetInstance();
    static void Init();

    /// Has the host feed that mode's service. For a one-shot service each call is one request.
    static void SetMode(int mode);
    /// Nobody waits any longer for the one frame of such a request. Else it is repeated until it has come.
    static void StopAskingForFrame() { GetInstance().mRequest = {}; }

    /// Recognition is paused while any tag is held. A tag that is taken twice is held once.
    static void DisableRecognition(const std::string& tag);
    static void EnableRecognition(const std::string& tag);
    static bool IsRecognitionEnabled();

    static void SetEquipmentType(bool isPad);

    /// No picture has come for long, though some were due. Another app may hold the camera, or it fails; the host tells
    /// neither, and whoever waits for a look must go on without.
    static bool IsCameraAway();
    /// One has come, and these ServiceBits are reading it, or have read it.
    static void NotePicture(int64_t readers = 0);

private:
    friend ModeMessage;
    struct NoneService;
    AiCore();
    static Routine WatchCamera();

    bool mRecognitionEnabled = false;
    std::vector<std::string> mRecognitionDisableTags;
    std::map<int, std::unique_ptr<AiService>> mServices;
    ModeMessage mRequest; ///< What the host is to feed. One frame only until that has come.
    int mSecondsSinceRequest = 0, mSecondsWithoutPicture = 0;
    ServiceAnalyzer* mServiceAnalyzer = nullptr; ///< Like the core, it is never destroyed.
};

} // namespace Zelto
