#pragma once

#include <string>

namespace Zelto {

/// Whether somebody is there: the screen has been touched, or something on the table has changed, within the last ten
/// minutes. Until then the screen stays awake. Afterwards it may go dark, and nobody is spoken to until something
/// happens.
class Presence
{
public:
    static bool IsSomebodyThere();
    /// A hand has moved over the table, or put something else there.
    static void NoteChange();
    /// A look at the table has seen this. It is a change unless it was seen in the last ten minutes, too: an eye that
    /// errs now and then keeps nobody awake.
    static void NoteSeen(const std::string& what);
    /// Once a frame.
    static void Watch();
};

} // namespace Zelto
