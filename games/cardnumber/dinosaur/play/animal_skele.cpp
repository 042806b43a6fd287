#include "engine/physics/physics.h"
#include "games/cardnumber/dinosaur/play/end_line_ctrl.h"

namespace Zelto::CardNumber {

/// The frozen dinosaur's body, which rises under the pile. The level is won when it touches the judge line.
class AnimalSkele final : public Actor
{
    void OnStarted() override
    {
        ContactsOf(object()).onTouched.Add({this, &AnimalSkele::OnTouched});
        Listen(SLEEP_DRAGON_ANIMAL, &AnimalSkele::SleepDragonAnimal);
        Listen(UNSLEEP_DRAGON_ANIMAL, &AnimalSkele::UnSleepDragonAnimal);
        SetActive(false);
    }

    void OnFrame() override { Get("animalTrans")->SetAngles({0, 0, -object().Angles().z}); }
    void SleepDragonAnimal() { Get<Body>()->Freeze(); }
    void UnSleepDragonAnimal() { Get<Body>()->Release(); }

    void OnTouched(Ref<Object> other)
    {
        if (other->name != "EndFrame")
            return;
        EndLineCtrl::PauseAllObstacles();
        if (!std::exchange(isUnfreeze, true))
            Send(CMD_GAME_OVER);
    }

    bool isUnfreeze = false;
};

COMPONENT(AnimalSkele);

} // namespace Zelto::CardNumber
