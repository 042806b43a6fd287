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

    using Field = AnimalMathEntityPlusController::Field;

    /// Starts the step, unless it is the current one.
    void SetGuideStep(int step);
    /// For a child who has laid something else.
    void RepeatStep();
    /// None while the guide explains something.
    std::optional<Field> AskedField() const;
    void BackDestroyGuide() { object().Destroy(); }

private:
    void OnCreated() override;
    void OnStarted() override { SetGuideStep(4); }
    void OnFrame() override;
    void PlayStep();

    Routine ExplainSilhouettes();
    Routine LayLeft();
    Routine LayRight();
    Routine ExplainSpout();
    Routine ExplainPlates();
    Routine ExplainSum();
    Routine LaySum();
    Routine OfferButton();
    Routine OnClickFeed();

    /// Slides in the card of the step's panel, once the last has gone.
    Routine Present(std::string step, Slide slide, std::string dimming = "");
    Routine TakePanelAway();
    Ref<SpeakerButton> SpeakerOf(std::string_view step) const;
    Routine Say(std::string step) const;

    std::string mPanel;
    Slide mSlide;
    TaskHandle mLesson;
    int curGuideStep = 3;
    bool isFeed = false;
};

} // namespace AnimalMath
