#pragma once

#include "engine/scene/component.h"
#include "foundation/prelude.h"

namespace Zelto {

/// Shows the privacy policy. Agreeing runs the action; refusing ends the app.
class PrivacyDialog final : public Component
{
public:
    static void Show(Object& owner, Action agreeCallback);

private:
    void OnCreated() override;
    void OnStarted() override;
    void Answer(const Action& then);

    Action mAgreeCallback;
};

} // namespace Zelto
