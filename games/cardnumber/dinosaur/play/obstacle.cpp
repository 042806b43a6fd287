/*
 * Runs one block from its making to its end. While it moves, it watches for coming to rest in view
 * and for touching the judge line, and enters itself in the visible and eliminate lists of Data()
 * accordingly. A bomb on the line burns down, breaks itself and then hits the blocks around it,
 * which may set off lightning through a command. Whatever the cause, a block ends in Broken, which
 * takes it out of the shared lists before its last animation has played.
 */
#include "games/cardnumber/dinosaur/play/obstacle.h"

#include "engine/device/screen.h"
#include "engine/physics/physics.h"
#include "engine/time/clock.h"
#include "games/cardnumber/dinosaur/play/end_line_ctrl.h"
#include "games/cardnumber/dinosaur/play/function.h"

namespace Zelto::CardNumber {
namespace {

// Indexed by the value of ObstacleSize, so the order must follow that enum.
constexpr float kScaleOfSize[] = {0.9f, 1, 1.1f};
constexpr float kRestingSpeed = 0.05f, kSecondsForMeanSpeed = 0.2f;
constexpr float kLowestInView = -1300;

constexpr Color kNumberBlue = Color::Hex(0x0377AC), kNumberWhite;
constexpr float kFaintNumber = 70.f / 255, kDimmedIce = 0.2f;
constexpr float kNumberFadeSeconds = 0.5f;

constexpr float kFuseSeconds = 2, kSecondsAfterBlast = 3.2f;
constexpr float kSecondsToShatter = 0.5f;
constexpr int kFrozenThings = 19;

} // namespace

COMPONENT(Obstacle);

void Obstacle::OnCreated()
{
    rig = Get<Body>();
    skele = object().Child(0)->Get<Puppet>();
    // Stays null for a bomb, which is why the number is tested before each use.
    text = skele->Find<Text>("Text");
    inside = Get<Puppet>();
    ContactsOf(object()).onTouched.Add({this, &Obstacle::OnTouched});
}

void Obstacle::Init(const Ice& ice, float size)
{
    baseSize = size;
    uiIndex = ice.uiIndex;
    obstacleType = ice.obstacleType;
    obstacleSize = ice.obstacleSize;
    number = ice.number;
    // The number stays hidden until SetTextVisible. It also picks the frozen thing: 25 % 19 gives
    // outfit "6".
    if (text) {
        text->text = std::to_string(number);
        Hide(text);
        inside->outfit = std::to_string(number % kFrozenThings);
        inside->Restart();
    }
    inside->Loop(Animation("_asleep"));
    // Runs as a second animation under index 1, beside the sleeping one. Broken clears that index.
    if (IsLightning())
        inside->Loop(Animation("_charged"), 1);
    UpdateShape();
}

bool Obstacle::IsDoomed() const
{
    // Broken takes a block off the list at once, but its object lives on until the animation ends.
    // In that time this is what tells it from a block in play.
    return mIsLit || !std::ranges::count(Data().allObstacleList, this, &Ref<Obstacle>::get);
}

void Obstacle::UpdateShape()
{
    // A late call would otherwise replace the breaking animation with an idle one.
    if (isBroken)
        return;
    object().SetScale(baseSize * kScaleOfSize[int(obstacleSize)]);
    // Resonance counts as on the line too.
    const bool isOnLine = obstacleState != ObstacleState::Non_Eliminate;
    if (IsBomb())
        skele->Loop(isOnLine ? "idle" : "idle_stop");
    else
        PlayNormalStatus();
    skele->SetAlpha(IsBomb() && isOnLine ? 1 : kDimmedIce);
    inside->SetEnabled(!IsBomb() || !isOnLine);
    if (text)
        text->color = !isOnLine ? kNumberWhite.WithAlpha(kFaintNumber) : IsLightning() ? kNumberWhite : kNumberBlue;
}

void Obstacle::SetTextVisible(bool visible, bool isHightLight)
{
    if (text) {
        text->SetActive(visible);
        inside->Loop(Animation(visible ? "_numbered" : "_asleep"));
    }
    // The block that is the current answer keeps its colour and brightness when the others are
    // dimmed. Its number has been switched on or off by then.
    if (!isHightLight && EndLineCtrl::instance->answerObstacle.get() == this)
        return;
    skele->SetAlpha(isHightLight ? 1 : kDimmedIce);
    if (text && visible) {
        // Starts clear and fades in, to full strength for a highlighted block and to 70 / 255,
        // about 0.27, for others.
        text->color = (isHightLight && !IsLightning() ? kNumberBlue : kNumberWhite).WithAlpha(0);
        TweenAlpha(text, isHightLight ? 1 : kFaintNumber, kNumberFadeSeconds);
    }
}

void Obstacle::SetHighlight()
{
    object().MakeLast();
    skele->SetAlpha(1);
    if (text)
        text->color = kNumberWhite;
}

/// A deep pile can tremble on the spot for minutes, too finely to be seen. So its mean speed counts as well.
bool Obstacle::IsResting()
{
    mSecondsSinceMark += Clock::FrameTime();
    // Net way over at least 0.2 seconds, so movement to and fro cancels out: 0.004 world units in
    // 0.2 s is a speed of 0.02, below the limit of 0.05, however fast the body trembles. Until the
    // first mean is taken it is infinite, and the body's own speed decides.
    if (mSecondsSinceMark >= kSecondsForMeanSpeed) {
        const Vec3 way = std::exchange(mMark, object().LocalPosition()) - object().LocalPosition();
        mMeanSpeed = Length(way) / kCanvasUnitsPerWorldUnit / std::exchange(mSecondsSinceMark, 0);
    }
    return std::min(rig->Speed(), mMeanSpeed) < kRestingSpeed;
}

void Obstacle::OnFrame()
{
    if (isBroken)
        return;
    // Turns the number back by the block's own angle, so it stays upright as the block rolls.
    if (text)
        text->object().SetAngles({0, 0, -object().Angles().z});
    // Every block writes this, so the one that was made last decides.
    const bool isResting = EndLineCtrl::instance->isMoveEnd = IsResting();
    // isInScreen lets a block into the visible list just once, even if it moves and rests again.
    if (isResting && !isInScreen && object().AnchoredPosition().y > kLowestInView && !IsDoomed()) {
        isInScreen = true;
        Data().visibleList.push_back(this);
    }
}

void Obstacle::OnTouched(Ref<Object> other)
{
    if (other->tag != "EndFrame" || IsDoomed() || obstacleState != ObstacleState::Non_Eliminate)
        return;
    // Must be set before UpdateShape, which draws the block by its state.
    obstacleState = ObstacleState::Eliminate;
    UpdateShape();
    Data().eliminateList.push_back(this);
    rig->Freeze();
    // While the bomb tip is still due, the bomb just freezes here, unlit, until something calls
    // Bomb.
    if (IsBomb() && !EndLineCtrl::IsBombTipDue())
        Bomb();
}

void Obstacle::Bomb()
{
    // The order matters: after the game is over the bomb is not even marked as lit. A second call
    // finds the mark and starts no second fuse.
    if (!Data().isGameOver && !std::exchange(mIsLit, true))
        Start(Explode());
}

Routine Obstacle::Explode()
{
    // A bomb can reach the line before it has come to rest, and is then not yet in the visible
    // list.
    if (!std::exchange(isInScreen, true))
        Data().visibleList.push_back(this);
    Data().gameState = GAME_CHECK_ELIMINATE;
    // With the target gone, an answer that is still filling the box no longer breaks anything.
    EndLineCtrl::instance->WithdrawTarget();
    EndLineCtrl::PauseAllObstacles();
    Send(SLEEP_DRAGON_ANIMAL);
    co_await Seconds(kFuseSeconds);

    // Gathered after the fuse and before Broken takes the bomb itself off the lists.
    const Obstacles blast = Function::EliminateBomb(*this);
    Log::I("bomb:{}", blast.size());
    for (const Ref<Obstacle>& block : blast)
        block->SetTextVisible(true, block.get() == this);
    Broken(false);
    // Else the end of the lightning sets the pile going.
    if (std::ranges::none_of(blast, [](const Ref<Obstacle>& block) { return block->IsLightning(); })) {
        Log::I("Bomb---------");
        EndLineCtrl::instance->Reset(kSecondsAfterBlast);
    }
    // The blast reaches the others halfway through the boom. The bomb's object is destroyed at the
    // end of it, so the routine still has its owner here.
    co_await Seconds(skele->Length("boom") / 2);

    for (const Ref<Obstacle>& block : blast)
        if (block)
            Hit(*block);
}

void Obstacle::Hit(Obstacle& block)
{
    // Another bomb in the blast is left alone, so bombs do not set each other off.
    if (block.obstacleType == ObstacleType::Normal)
        block.Broken(false);
    else if (block.IsLightning())
        if (const Obstacles struck = Function::EliminateLightning(block.number); !struck.empty())
            Send(CMD_CALL_LIGHTNING, struck);
}

// Taken by value, so that erasing from a list cannot disturb the reference that is being compared.
void Obstacle::ClearOneObstacle(Ref<Obstacle> obstacle)
{
    for (Obstacles* list : {&Data().allObstacleList, &Data().visibleList, &Data().eliminateList})
        std::erase(*list, obstacle);
}

void Obstacle::Broken(bool isNormal)
{
    // An answer, a blast and a chain may all reach the same block; the first one counts.
    if (std::exchange(isBroken, true))
        return;
    if (IsBomb()) {
        Send(CMD_SHAKE_SCREEN);
        Effect("effect_dinosaurice_bomb_2");
        skele->Play("boom");
    } else {
        After(kSecondsToShatter,
              [isNormal] { Effect(isNormal ? "effect_dinosaurice_clear01" : "effect_dinosaurice_clear01_1"); });
        skele->Play(Animation(isNormal ? "_s" : "_s2"));
    }
    inside->Clear(1);
    inside->Play(Animation("_free"));
    if (text)
        Hide(text);
    ClearOneObstacle(this);
    rig->Freeze();
    // Must follow the Play calls above, as the length is that of the animation now running.
    After(skele->CurrentLength(), [this] { object().Destroy(); });
}

} // namespace Zelto::CardNumber
