#pragma once

#include "foundation/behaviour/behaviour.h"
#include "games/kit/story/story_words.h"

namespace Zelto {

inline constexpr StorySounds kPlotSounds{};

/// A little film with the detective cat, on the root of App/Prefabs/PlotAnimations/PlotAnimationN. It never hides
/// itself: that is for the handler of `playFinish`.
///
///     const Ref<PlotAnimations> plot = PlotAnimationController::Load(3, object());
///     plot->playFinish.Add({this, [plot] { plot->SetActive(false); }});
///     plot->Play(level % 12, level % 6, save.plot3Played);
class PlotAnimations : public Behaviour, protected StoryWords<kPlotSounds>
{
public:
    static constexpr int kVillagers = 12, kThieves = 6;

    /// The file of a voice that the open page of the detective book names. That series sets it.
    static inline std::optional<std::string> (*sFileInBook)(const std::string& name) = nullptr;
    /// The town of the open detective book, counted from 1; 0 while there is none. That series sets it too.
    static inline int (*sTown)() = nullptr;

    using PlayFinish = Event<>;
    /// At the end, or when the child skips the plot.
    PlayFinish playFinish;

    /// For plots 3 to 6. They wait for these times, whatever the clips' lengths.
    void SetPlotAudioName(std::string audio1, float time1, std::string audio2, float time2);
    /// With `end`, a touch skips it.
    virtual void Play(int cunminId, int guaidaoId, bool end);

protected:
    /// All steps but the last, which sends `playFinish`.
    virtual Routine Story() = 0;

    void StartTimeline() const;
    void ShowCat() const;
    void ShowSideCat() const;
    void ShowChosenThief() const;
    void ShowChosenVillager();
    void BookVoice(const std::string& name) const;
    /// The cat's mouth moves over whatever else it does.
    void TalkAfter(float seconds, std::string animation);
    void StopTalking() const;

    int cunMinID = 0, guaiDaoID = 0;
    std::string plotAudio1, plotAudio2;
    float plotAudio1Duration = 0, plotAudio2Duration = 0;

    // What a plot's template lacks is none.
    Ref<Puppet> cat, cemian, villager;
    Ref<Object> tanzhang, guaiDao, cunmin, mask;

private:
    void OnCreated() override;
    /// For the timeline's calls: "voice/CLIP", "effect/CLIP", "thief/ANIMATION", and "film/ANIMATION" for "Film".
    bool Perform(std::string_view operation) override;
    Routine PlayToTheEnd();
    Routine SkipOnTouch();

    bool isEnd = false;
};

} // namespace Zelto
