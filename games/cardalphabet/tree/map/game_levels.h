#pragma once

#include "engine/scene/template.h"
#include "games/cardalphabet/tree/data/tree_words.h"
#include "games/cardalphabet/tree/map/resource_download_page.h"

namespace Zelto::Card::Alphabet {

/// The scene "AlphabetLevel": title page, download, the story of the first visit, and the list of level bubbles.
class GameLevels final : public Component, private TreeWords
{
public:
    static inline Ref<GameLevels> instance;

    Ref<Object> bg, paopaoAni, leafParticle;
    Ref<Template> levelBubbleLObj, levelBubbleRObj;
    Ref<Template> levelBubbleEndLObj, levelBubbleEndRObj;       ///< Of a review level.
    Ref<Template> startlevelBubbleR1Obj, startlevelBubbleR2Obj; ///< Of the first level of an odd and an even unit.
    FIELDS(bg, paopaoAni, leafParticle, levelBubbleLObj, levelBubbleRObj, levelBubbleEndLObj, levelBubbleEndRObj,
           startlevelBubbleR1Obj, startlevelBubbleR2Obj)

    /// Unless the day's play time is used up.
    void StartGame(int type, int index);

private:
    struct Bubble
    {
        Ref<Object> object;
        bool isRight = false;
    };

    void OnCreated() override;
    void OnDestroyed() override { StopVoice(); }

    void ShowTitle();
    void OnStartButton();
    void OnPackReady();
    void PlayStory();
    void OnFinishPlotAnimation();
    void RemoveStory();
    void ShowMap();
    void ShowPage(bool isMore);
    void OnNaviRight();
    void OnNaviBack();

    void BuildBubbles();
    Routine FocusLevel();
    Routine PlayPaopaoAni(int index);
    int NewestOpenLevel() const;
    void OnBubble(int index);

    Ref<Object> preface, titleImage, startBtn, levelGroup, content, naviLeft, naviRight;
    Ref<ResourceDownloadPage> mLoading;
    bool mLevelInited = false;
    std::vector<Level> mLevels;
    std::vector<Bubble> alphabetLevels;
    TaskHandle mFocus;
};

} // namespace Zelto::Card::Alphabet
