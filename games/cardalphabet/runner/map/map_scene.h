#pragma once

#include "engine/widgets/scroll_view.h"
#include "games/cardalphabet/runner/data/runner_words.h"
#include "games/kit/effects/ghost_effect.h"

namespace Zelto::CardAlphabet {

/// The scene "CardAlphabetMap": fetches the pack, loads its templates, and lets the character walk along the 26
/// letters.
class MapScene final : public Component, private RunnerWords
{
public:
    std::vector<SpritePtr> mAlphabetItemBgSprites;
    FIELDS(mAlphabetItemBgSprites)

    /// The pack is in, and no guide is speaking.
    bool IsOpen() const { return mIpSkele && !mGuide.IsRunning(); }

private:
    enum class Gait
    {
        Unknown,
        Left,
        Right,
        Idle
    };

    void OnCreated() override;
    void OnStarted() override { CheckResources(); }
    void OnFrame() override;
    void OnDestroyed() override { StopSounds(); }

    void MakeLevelItems();
    void CheckResources();
    Routine LoadPack();
    Routine LoadTemplate(std::string bundle, std::string name, Ref<Template>* place);
    void Init();
    void EnterLevel(int index);

    void CheckWalk();
    int LetterInTheMiddle() const;
    void SetGait(Gait gait);
    void LetLetterSpeak(int index);
    void Guide();
    Routine GuideFirstVisit();
    Routine GuideFirstReturn();
    void StartHandGuide();
    void EndHandGuide();

    Ref<Object> LevelItem(int index) const { return mAlphabetContentTrans->Get(fmt::format("item{}", index)); }

    Ref<Object> transferPage, mAlphabetContentTrans, clickAni, ghostTrans, handImageTrans;
    Ref<ScrollView> mAlphabetScrollrect;
    Ref<Puppet> mIpSkele;
    bool isGameReturn = false;

    float time = 0.1f; ///< Until the next walk check.
    float oldPos = 0;
    Gait mGait = Gait::Unknown;
    bool mIsLetterSpeaking = false;
    TaskHandle mGuide;
    GhostEffect ghostEffect;
    Tween curTweener;
};

} // namespace Zelto::CardAlphabet
