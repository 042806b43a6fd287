#pragma once

#include "foundation/behaviour/behaviour.h"

namespace Zelto::Nature {

/// The scene "NatureMap": a title page with one way in.
class MapScene final : public Behaviour
{
public:
    /// Downloads the book if need be, and goes on with LoadLevel.
    void TownClick(const std::string& bookId);
    void LoadLevel();

private:
    void OnCreated() override;
    void OnEntrance();
};

} // namespace Zelto::Nature
