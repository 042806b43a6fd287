#pragma once

#include "engine/scene/component.h"
#include "foundation/prelude.h"

namespace Zelto {

/// A series as the home screen shows it. Its flags lie in the preferences, and are saved at once.
class Planet final : public Component
{
public:
    int mId = 0; ///< The series.
    FIELDS(mId)

    void SetEntered() const;
    /// The carousel opens on the recent planet.
    void SetRecent() const;
    bool IsRecent() const;
};

} // namespace Zelto
