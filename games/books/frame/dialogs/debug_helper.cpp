/*
 * Shows text on the screen while DebugOn is set and otherwise does nothing; the list form joins
 * its items and hands them to the other.
 */
#include "games/books/frame/dialogs/debug_helper.h"

namespace Zelto {

COMPONENT(DebugHelper);

void DebugHelper::OnCreated()
{
    // A later helper does not replace one that is already registered.
    if (!instance)
        instance = this;
}

void DebugHelper::ShowDebug(std::string textContent) const
{
    if (!DebugOn)
        return;
    debugText->SetActive(true);
    debugText->text = std::move(textContent);
}

void DebugHelper::ShowDebug(const std::vector<std::string>& items) const
{
    std::string line;
    for (const std::string& item : items)
        line += item + " ";
    ShowDebug(line);
}

} // namespace Zelto
