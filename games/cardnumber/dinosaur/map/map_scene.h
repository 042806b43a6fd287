#pragma once

#include "engine/input/input.h"
#include "engine/paths/path_follower.h"
#include "games/cardnumber/dinosaur/map/dragon.h"

namespace Zelto::CardNumber {

/// The glacier, on which the car drives to frozen dinosaurs. Its methods stand in three files: map_scene.cpp loads and
/// places, map_driving.cpp follows the finger and enters levels, map_stories.cpp has what the researcher says.
class MapScene final : public Actor
{
public:
    /// The mode has been changed: the car is flown to another part of the map.
    void ShowDiffertGameModeTips() { Start(FlyCarAway()); }
    /// The car stands, and the map can be tapped.
    bool IsWaitingForTap() const { return isInit && !isCarRun && !isEnter && !isRefreshTips1; }
    /// To a dinosaur: who has tapped one isn't asked to.
    bool IsOnItsWay() const { return isEnter || (isCarRun && clickTargetObj && clickTargetObj->tag == "dragon"); }

private:
    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;
    void OnDestroyed() override { StopVoice(); } // or the researcher would go on talking at home

    // Loading and placing.
    void CheckResources();
    Routine LoadBundles();
    void ShowBrokenPack();
    void Init(const Template& BG);
    Ref<Dragon> Place(int id, bool isRescued, Ref<Object> spot);
    Routine RefreshTips1();
    Routine RefreshTips2();
    void Refresh();
    void ShowCollect();
    void ShowCollectBtnData();
    void UpdateAmbience();
    void FlySeagulls();

    // Driving.
    void FollowFinger(const Touch& touch);
    void FollowCar();
    Vec2 LimitVec() const;
    void CheckMove();
    void MoveCamera() const;
    void KeepHandInSight() const;
    void SeekDinosaur();
    Routine LookAlong(Vec2 way);
    void ClickObj(Vec2 point);
    void ClickObjEnd();
    void OnPathComplete(const std::vector<Vec2>& way);
    void StopCar();
    void StopPath();
    void LoadLevel(Ref<Object> dinosaur);
    Routine EnterLevel(int spot);

    // Stories.
    Routine ShowTipPage();
    void ShowGuidUI() { Start(GuideToFirstDinosaur()); }
    Routine GuideToFirstDinosaur();
    Routine FirstBackMap();
    void FirstFromCollectToMap() { Start(SendOnExploring()); }
    Routine SendOnExploring();
    Routine FlyCarAway();
    Routine LetPagesClose();
    bool IsCovered() const;
    Routine Tell(std::string text, std::string voice);

    Ref<Object> map, car, targetPos, dialog, clickAnimation;
    Ref<Puppet> carSkele;
    Ref<PathFollower> follower;
    bool isInit = false, isGamingReturn = false, isRefreshTips1 = false, isEnter = false;

    std::vector<Ref<Dragon>> dragonList; ///< Of the last random placement,
    float curTime = INFINITY;            ///< and the seconds since.

    bool isCarRun = false, isFollow = false, isBoundary = false, isClickCD = true;
    float xRunOffSet = 0;       ///< Which way the car is heading.
    Ref<Object> clickTargetObj; ///< None for a point of the map.
    bool isTouchMap = false;
    Vec2 startFingerPos, startMapPos;

    bool isStartShowMixAuido = false;
    float waitPlaySeagullTime = 0, tempSeagullTime = 0;
};

} // namespace Zelto::CardNumber
