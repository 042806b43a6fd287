#pragma once

#include <mutex>

#include <gmock/gmock.h>

#include "desktop/table/table.h"
#include "desktop/vision/zelto_host.h"

/// Plays both app and host of the vision library, through its C functions, and notes every callback as a line.
class VisionTest : public testing::Test, protected Zelto::ServiceBits
{
public:
    // Written on the library's threads; read them after a step that waited.
    static inline std::vector<std::string> sHeard;
    static inline std::vector<desk::Picture> sPictures;
    static inline desk::Rect sPaintRect;
    static inline int64_t sReadsOnPoint = 0; ///< The service to which frames in the state POINT are handed.
    static inline void* sLastFrame = nullptr;

protected:
    VisionTest();
    ~VisionTest() override { desk::zeltohost_set_table(nullptr); }

    /// What was heard in so many frames of a sixtieth of a second.
    static std::vector<std::string> Run(int frames);
    /// Feeds one frame; what was heard between its "started" and "finished".
    static std::string Ask(int64_t service);

    /// Opens page "3" of the book "tale", whose middle is a drawing area and whose top holds two fields.
    void OpenPage(const char* pageId = "3");

    desk::Table table;
};
