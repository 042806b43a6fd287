#pragma once

#include "games/cardnumber/dinosaur/data/actor.h"

namespace Zelto::CardNumber {

/// A frozen dinosaur on the map. Until it has been rescued it is only a shadow in its ice.
class Dragon final : public Actor
{
public:
    int id = 0;
    bool isUnlock = false;

    void Init(int index, bool unlock) { id = index, isUnlock = unlock; }
    void Appear();
    /// Melts away, and is destroyed.
    void Disappear();

private:
    void OnStarted() override;
    void OnEntered(Ref<Object> other);
    Ref<Puppet> Skele() const { return object().Child(0)->Get<Puppet>(); }
};

} // namespace Zelto::CardNumber
