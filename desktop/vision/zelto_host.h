#pragma once

// What the host does with the vision library at a desk: it gives it a table to look at, feeds it and tells it the
// time. The app never calls these. Link the target `vision`.

#include "recognition/native/zelto.h"

namespace desk {

class Table;

#pragma GCC visibility push(default)
extern "C"
{

    /// Null takes the table away and returns when no callback runs any more: do that before the table or the app ends.
    void zeltohost_set_table(Table* table);

    /// Feeds the recognisers of `mask` from now on, in place of those before; -1 feeds nothing. A one-shot request is
    /// fed one frame, as soon as the feed isn't paused.
    void zeltohost_feed(int64_t mask, int32_t oneShot);
    void zeltohost_set_paused(int32_t paused);

    /// Once a frame, with the unscaled seconds since the last call; the library has no clock of its own. With `wait` it
    /// returns when the library's threads have made every callback that is due, so that equal runs are equal.
    void zeltohost_step(double seconds, int32_t wait);

    /// The next detection of any recogniser in `mask` ends with this failure.
    void zeltohost_fail_next(int64_t mask, Zelto::ExceptionType type, Zelto::ExceptionCode code);

    /// Without a network, detections that ask a server fail. There is one at first.
    void zeltohost_set_online(int32_t online);

    /// Every detection takes so many times as long, as on a weak tablet.
    void zeltohost_set_slowness(double times);

    /// From now on the library errs like an Eyesight of these two; with 0 it sees everything.
    void zeltohost_set_eyesight(double missed, uint32_t seed);
}
#pragma GCC visibility pop

} // namespace desk
