#pragma once

#include "engine/widgets/pressable.h"

namespace engine {

/// Is clicked through the pictures on and below its object, or through its tap area.
class Button final : public Pressable
{
public:
    Event<> onClick;
    /// An operation that every click sends upwards (Object::SendUpwards): the handler that a scene file can give.
    std::string sends;
    FIELDS_AFTER(Pressable, sends)

private:
    void OnBuilt() override;
    void OnClicked() override { onClick.SendGuarded(); }
};

/// Hears clicks on any object, without moving it. With no handler it keeps clicks on a panel from the backdrop around.
class ClickHandler final : public TouchHandler
{
public:
    Event<> onClick;

private:
    void OnClicked() override { onClick.SendGuarded(); }
};

} // namespace engine
