#pragma once

#include "foundation/behaviour/behaviour.h"

namespace Zelto {

/// The panel that shows an uncaught exception (App/Prefabs/Debug/ExceptionDisplayer).
class ExceptionDisplayer final : public Behaviour
{
public:
    /// In debug mode, puts a new panel on each canvas of the scene.
    static void Show(const std::string& condition, const std::string& stackTrace);

private:
    void OnCreated() override;
    void SetText(std::string text);
    void OnClickRotate();
    void ScrollToBeginning();

    bool mIsRotated = false;
};

} // namespace Zelto
