#pragma once

#include "desktop/host/desk_host.h"
#include "engine/storage/folders.h"
#include "recognition/services/animal_math_service.h"
#include "recognition/services/animal_service.h"
#include "recognition/services/book_service.h"
#include "recognition/services/card_service.h"
#include "recognition/services/color_service.h"
#include "recognition/services/line_service.h"
#include "recognition/services/paint_service.h"
#include "recognition/services/reflector_service.h"
#include "tests/support/engine_test.h"
#include "tests/support/scripted_library.h"

namespace Zelto {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;

/// The desk's host, an app object, and a game that traces every result and failure of every service as "heard …".
class RecognitionTest : public EngineTest
{
protected:
    using Lines = std::vector<std::string>;

    RecognitionTest();
    ~RecognitionTest() override;
    void SetUp() override;

    /// The lines of the trace since the last call that begin in one of these ways.
    Lines Traced(const Lines& beginnings = {"heard"});
    /// The same after playing on, each line with its frame, counted from this call.
    Lines Timed(double seconds, const Lines& beginnings);

    desk::DeskHost host{DataFolder()};
    Lines pictures; ///< The paths that the game was handed.

private:
    void Listen();
    template <class Service>
    void ListenToFailures();

    FrameWork mDispatcher;
};

/// With the test itself in the library's place.
class ScriptedRecognition : public RecognitionTest, protected ScriptedLibrary
{
protected:
    ScriptedRecognition() { Install(); }

    /// Makes the callbacks on a foreign thread, and lets one frame pass.
    static void Report(const std::function<void()>& callbacks);

    /// A small PNG.
    const std::string png = EncodePng(Bitmap(2, 2));
    const uint8_t* const image = reinterpret_cast<const uint8_t*>(png.data());
    const int32_t imageSize = int32_t(png.size());
};

} // namespace Zelto
