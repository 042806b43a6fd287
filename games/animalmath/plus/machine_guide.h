#pragma once

#include "games/animalmath/kit/machine_lesson.h"
#include "games/animalmath/plus/animal_math_entity_plus_controller.h"

namespace AnimalMath {

/// Steps 4 to 11 of the guide that AnimalMathPlusGuider begins: explains the machine, and has the child fill one field
/// after the other. It removes itself where the machine runs no guide, so it stands after that in the scene.
class MachineGuide final : public Component, private ZooWords
{
public:
    static inline Ref<MachineGuide> instance;

    /// Starts the step, unless it is the current one.
    void SetGuideStep(int step);
    /// For a child who has laid something else.
    void RepeatStep();
    void BackDestroyGuide() { object().Destroy(); }

private:
    using Field = AnimalMathEntityPlusController::Field;

    void PlayStep();

    void OnCreated() override;
    void OnStarted() override { SetGuideStep(4); }

    Routine ExplainSilhouettes();
    Routine LayLeft();
    Routine LayRight();
    Routine ExplainSpout();
    Routine ExplainPlates();
    Routine ExplainSum();
    Routine LaySum();
    Routine OfferButton();
    Routine OnClickFeed();
    /// The machine sets the next step once the field holds what is asked for.
    static void Open(Field field);
    /// Says what the table calls for, and then opens the field.
    Routine AskFor(Field field, std::string step);
    /// A quick child has laid them before being asked to. Ends only if they are taken away again.
    Routine TakeEarlyCards(Field field);

    /// Shows the step's panel, and slides its card in.
    void Present(const std::string& step, const Slide& slide);
    void Dismiss(const std::string& step, const Slide& slide);
    Ref<SpeakerButton> SpeakerOf(std::string_view step) const;
    Routine Say(std::string step) const;

    TaskHandle mLesson;
    int curGuideStep = 3;
    bool isFeed = false;
};

} // namespace AnimalMath
