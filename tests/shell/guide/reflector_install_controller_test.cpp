/*
 * Feeds scripted detections to the mirror check and compares the states it passes on. One
 * controller serves all cases, so each Check has to start counting afresh.
 */
#include "shell/guide/reflector_install_controller.h"

#include "tests/recognition/services/recognition_test.h"

namespace Zelto {

using MirrorCheck = ScriptedRecognition;

TEST_F(MirrorCheck, PassesOnAStateForEachThreeEqualReportsInARow)
{
    const struct
    {
        // Three equal reports use themselves up: five 2s give one state with two left over, and
        // six give two. A differing report breaks the row.
        std::vector<int> reports, states;
    } cases[] = {
        {{1, 1, 2, 2, 2}, {2}}, {{2, 2, 2, 2, 2}, {2}},       {{2, 2, 2, 2, 2, 2}, {2, 2}},
        {{0, 0, 3, 0, 0}, {}},  {{0, 0, 0, 1, 1, 1}, {0, 1}}, // What the check before has left over does not count.
    };
    const auto controller = Object::Make("Page")->Add<ReflectorInstallController>();
    for (const auto& [reports, expected] : cases) {
        std::vector<int> states;
        controller->Check(Unowned([&](int state) { states.push_back(state); }));
        controller->StopTasks(); // Only the test answers.
        for (const int report : reports)
            Report([&] { Reflector().onDetection(report); });
        EXPECT_EQ(states, expected) << testing::PrintToString(reports);
    }
}

} // namespace Zelto
