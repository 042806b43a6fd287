#pragma once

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
    /// Once a frame.
    static void Watch();
};

} // namespace Zelto
