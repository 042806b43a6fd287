#pragma once

#include "engine/widgets/scroll_view.h"
#include "games/animalmath/album/collect_view.h"
#include "games/animalmath/data/animal.h"
#include "games/animalmath/zoo/zoo_rules.h"
#include "games/animalmath/zoo/zoo_scene.h"
#include "games/kit/effects/ghost_effect.h"

namespace AnimalMath {

/// All in which one area differs from the others.
struct AreaFacts
{
    struct Speech
    {
        const char* voice = "";
        float seconds = 0;
        bool drawsBreath = false, nods = true; ///< Before it, and after it.
    };

    Area area;
    AnimalResource PagePayload::*bundles;
    const char* landscape;   ///< Bundle and template.
    const char* cardSprites; ///< The start of their names.
    const char* enteredEvent;
    const char* albumEvent = nullptr;
    bool logs = false;
    std::span<const int> badgeSlots;
    float GameDataManager::*position; ///< Where the child left it.

    // The first visit.
    int guideTarget;        ///< The slot that the child is led to.
    float pointerShift = 0; ///< Of the hand that points at it, in world units.
    Speech opening, arrival, guideEnd;

    std::span<const Commons::KeeperLine> unlockLines = {}; ///< Announce the next area; the last has none.
};

/// A wide landscape with twenty animals. A tap on one leads to its feeding.
class ZooArea : public ZooScene
{
public:
    std::vector<Ref<Object>> noUseAnimals; ///< Would distract from the first visit's guide.
    Ref<Puppet> bipo, ipWalk;              ///< The keeper, standing and walking.
    FIELDS(noUseAnimals, bipo, ipWalk)

    bool IsWaitingForSwipe() const { return !_isGuided && ipSpeakOver && !_isArrive; }
    /// The slot that a first visit's guide leads to.
    int GuideTarget() const { return mFacts.guideTarget; }

protected:
    explicit ZooArea(const AreaFacts& facts) : mFacts(facts) {}

    virtual void PlayGuide();
    void SetGuideData(bool isGuided);
    Routine PlayGuideEnd(AreaFacts::Speech speech);
    void KeepKeeperBelow();

    bool _isGuided = false; ///< The first visit's guide was done before this entry.

private:
    // The way in and out: zoo_area.cpp.
    void OnCreated() override;
    void OnStarted() override { Start(Load()); }
    void OnFrame() override;
    Routine Load();
    void Init();
    void OnClickScrollRect();
    void OnClickCollectBtn();
    void OnClickReturn();
    static void GoToMap();
    int FirstSlot() const { return int(mFacts.area) * kSlotsPerArea; }
    bool IsAlbumOpen() const { return Get("Collect")->IsActive(); }
    Ref<Object> SlotOf(int id) const { return At(animals, id - FirstSlot()); }
    float Position() const { return scrollRect->content->LocalPosition().x; }
    void SetPosition(float x);

    // The animals: zoo_animals.cpp.
    void InitAnimalData();
    void PlaceAnimal(int id);
    Ref<Object> FigureOf(int id) const;
    bool IsMirrored(int id) const;
    Routine collectGetAni(std::vector<AlbumCard> cards);
    void InitBadges();
    void AddBadge(int id, Animal::AnimalState state);
    void OnClickAnimal(int id);
    Routine GoFeeding(int id, bool isHungry);
    Routine ShowPlayState(int id);
    Ref<Object> GiveBall(int id) const;
    void RefreshLeftRightAnimal();
    void ShowArrow(bool isLeft, int id);
    void ScrollTo(int id);

    // The keeper: zoo_guides.cpp.
    Routine SayLine(std::string voice, float seconds);
    Routine Say(AreaFacts::Speech speech);
    Routine ShowIP();
    void StepGuideHand();
    bool IsGuideTargetInSight() const;
    void CheckIsArrive();
    void KeepGuideTargetInSight();
    Routine PlayArrive();
    Routine UnlockGuide();
    Routine PlayIpDialog(bool showsText);
    void OnClickNext();

    static constexpr int kNobody = -1;

    const AreaFacts& mFacts;
    Ref<ScrollView> scrollRect;
    std::vector<Ref<Object>> animals; ///< In the order of the slots.
    CollectView::Figures animalGameObjResource;
    Animal animal;
    Commons::Slots hungryLists;
    int mLeftHungry = kNobody, mRightHungry = kNobody; ///< To whom the arrows lead.

    Ref<Object> transferPage, guider;
    GhostEffect _ghostEffect;
    TaskHandle mDialog;
    int dialogTxtIndex = 0, mAlbumOpenings = 0;
    bool isInit = false, ipSpeakOver = false, _isArrive = false;
    float time = 0, oldPos = 0; ///< Until the next look whether the keeper should walk, and the position at the last.
};

} // namespace AnimalMath
