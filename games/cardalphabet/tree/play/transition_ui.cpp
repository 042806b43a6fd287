/*
 * Holds just the component's macro; the getter is inline in the header.
 */
#include "games/cardalphabet/tree/play/transition_ui.h"

namespace Zelto::Card::Alphabet {

COMPONENT(TransitionUI);

} // namespace Zelto::Card::Alphabet
