/*
 * Checks how calls cross into the native library: what is written to the trace, and how a book
 * record is converted on its way there and back. The first test makes real calls and listens
 * through a trace hook, the second puts a function of its own in place of a native one.
 */
#include "recognition/native/zelto_lib_bridge.h"

#include <thread>

#include <gmock/gmock.h>

#include "engine/base/failure.h"
#include "engine/base/log.h"

namespace Zelto {
namespace {

TEST(ZeltoLibBridge, FindsTheLibraryAndTracesOnlyWhatIsTheSameInEveryRun)
{
    std::vector<std::string> trace;
    SetTraceHook([&](std::string_view, std::string_view text) { trace.emplace_back(text); });

    ZeltoLibBridge::zeltoopt_set_book_info_1("draw_1", std::optional<std::string>(), ZeltoLibBridge::SERVICE_BOOK);
    ZeltoLibBridge::zeltoopt_set_image_save_path("/some/run/algo", 2548);
    // The call made on another thread has no line in the expected trace.
    std::thread(ZeltoLibBridge::zeltoopt_motion_service_reset_state).join();
    // The corners of the right half of the page. A point at x .75 lies halfway across it: (.75 -
    // .5) / .5 = .5.
    const double rightHalf[] = {0.5, 0, 1, 0, 1, 1, 0.5, 1};
    double x = 0, y = 0;
    ZeltoLibBridge::zeltofun_utils_point_turn_positive(&x, &y, 0.75, 0.25, rightHalf, 603, 783);

    EXPECT_NEAR(x, 0.5, 1e-5);
    // Only the last part of the path is traced, as the folder may differ between runs. A missing
    // string is written as null, and the array of corners is left out.
    EXPECT_THAT(trace, testing::ElementsAre("zeltoopt_set_book_info_1 \"draw_1\" null 16",
                                            "zeltoopt_set_image_save_path algo 2548",
                                            "zeltofun_utils_point_turn_positive 0.75 0.25 603 783"));
    // The hook refers to the local trace, so it must be gone before the test returns.
    SetTraceHook({});
}

TEST(ZeltoLibBridge, BookInfoCrossesWithEightValuesAndComesBack)
{
    // Static, because a lambda turned into a plain function pointer can't capture anything.
    static std::vector<double> crossed;
    ZeltoLibBridge::Substitute("zeltoopt_set_book_info",
                               reinterpret_cast<void*>(+[](Native::BookInfo* record, int64_t) {
                                   EXPECT_STREQ(record->bookId, "");
                                   EXPECT_EQ(record->pageId, nullptr);
                                   crossed.assign(record->backgroundAreaInPage, record->backgroundAreaInPage + 8);
                                   record->backgroundAreaInPage[0] = 42;
                               }));

    BookInfo tooShort{.backgroundAreaInPage = {1, 2, 3}};
    EXPECT_THROW(ZeltoLibBridge::zeltoopt_set_book_info(tooShort, 16), Failure);
    // Three values are refused before the native function is reached, so nothing has been
    // recorded.
    EXPECT_TRUE(crossed.empty());

    BookInfo withoutArea{.bookId = ""};
    ZeltoLibBridge::zeltoopt_set_book_info(withoutArea, 16);
    // An area left empty is allowed, unlike one that is too short, and crosses as eight zeros.
    EXPECT_EQ(crossed, std::vector<double>(8));

    BookInfo tooLong{.bookId = "", .backgroundAreaInPage = {1, 2, 3, 4, 5, 6, 7, 8, 9}};
    ZeltoLibBridge::zeltoopt_set_book_info(tooLong, 16);
    // The 42 written by the native side replaces the 1, and the ninth value is dropped.
    EXPECT_EQ(tooLong.backgroundAreaInPage, (std::vector<double>{42, 2, 3, 4, 5, 6, 7, 8}));
}

} // namespace
} // namespace Zelto
