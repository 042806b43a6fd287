/*
 * Plays one fixed scene as a routine: the hero thinks, speaks, and three thoughts light up one
 * after the other. The waits are set by hand and do not listen to the voice or the animations, so
 * a change to either needs new times here.
 */
#include "games/drawrenk/level/thinking.h"

namespace Zelto::DrawRENK {

COMPONENT(Thinking);

// clang-format off
Routine Thinking::Think()
{
    SetActive(true);  Get<Puppet>("bgSkele")->Loop("tx");  Get<Puppet>("bzkZ")->Play("think");
                                                                                  co_await Seconds(0.5);
    CartoonWords::VoiceOf("cleanrobot", "draw2_robot_lumo03");                    co_await Seconds(3.5);
    // The thoughts show at 4, 4.5 and 5 seconds, each gone before the next. With the last wait the
    // routine ends after about 7.8 seconds.
    for (const char* thought : {"thought0", "thought1", "thought2"}) {
        Get(thought)->SetActive(true);                                            co_await Seconds(0.5);
        Get(thought)->SetActive(false);
    }                                                                             co_await Seconds(2.333);
}
// clang-format on

} // namespace Zelto::DrawRENK
