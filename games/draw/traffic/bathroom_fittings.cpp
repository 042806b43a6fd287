/*
 * Carries out what the bathroom story asks of the room's objects: it swaps puppets, starts their
 * clips and plays the noises. Rest sets the opening state that the later calls build on: toilet1
 * gives way to toilet, and barePipe to newShower, which then takes turns with shower. The struct
 * keeps no record of how far the story has come, so its caller must keep that order.
 */
#include "games/draw/traffic/bathroom_fittings.h"

#include "games/frame/drawing/base_draw_game_ctrl.h"
#include "games/frame/packs/list_entry.h"
#include "games/kit/skeletons/change_skin_util.h"

namespace Zelto::Draw {
namespace {

constexpr float kRoomScrollSeconds = 2;
constexpr std::string_view _audioPath2 = "AnimalMath/Aduios";

} // namespace

BathroomFittings::BathroomFittings(Object& stage)
    : roomBg(stage.Get("Room")), btn1(roomBg->Get<Puppet>("Btn1")), btn2(roomBg->Get<Puppet>("Btn2")),
      toilet(roomBg->Get<Puppet>("Toilet")), toilet1(roomBg->Get<Puppet>("Toilet1")),
      curtain(roomBg->Get<Puppet>("Curtain")), toiletEffect(roomBg->Get<Puppet>("ToiletEffect")),
      shower(roomBg->Get<Puppet>("IP/Shower")), newShower(roomBg->Get<Puppet>("IP/NewShower")),
      barePipe(roomBg->Get("BarePipe"))
{
}

void BathroomFittings::Noise(std::string_view name)
{
    AudioManager::GetInstance()->PlayMinorEffectAudio(_audioPath, name);
}

void BathroomFittings::Rest() const
{
    Plays(btn1, "btn2_idle", Looping);
    Plays(btn2, "btn1_idle", Looping);
    Plays(toilet, "toilet_1", Looping);
    Plays(toilet1, "toilet_1", Looping);
    Hide(shower, newShower, toiletEffect, toilet);
    Show(toilet1, barePipe);
}

// Relative to where the room stands: from 0 it goes to -900, and a second call would go on to
// -1800.
void BathroomFittings::Scroll() const
{
    TweenLocalX(roomBg, roomBg->LocalPosition().x + kScroll, kRoomScrollSeconds);
}

// Any page but CLOSESTOOL presses the shower's button.
void BathroomFittings::Press(GameType page) const
{
    if (page == GameType::CLOSESTOOL)
        Plays(btn1, "btn2");
    else
        Plays(btn2, "btn1");
}

void BathroomFittings::PressFourTimes() const
{
    Plays(btn1, "btn_4");
}

// The page chooses the list and questionId the picture in it. toilet_2 starts when the picture
// arrives, not when this returns. The lambda holds its own reference to toilet1 and needs nothing
// else of the struct.
void BathroomFittings::ShowRealToilet(const LevelView& view, GameQuestion question) const
{
    const auto teaching =
        EntryOrEmpty(view.mPayload->animationRealImage, question.gameType == GameType::CLOSESTOOL ? 0 : 1);
    const auto open = [toilet1 = toilet1](TexturePtr picture) {
        ChangeSkinUtil::ChangeSkeletonSkin(toilet1, std::move(picture));
        Plays(toilet1, "toilet_2");
    };
    view.ctrl->LoadImageFromBook(EntryOrEmpty(teaching.realImage, question.questionId),
                                 Callback<TexturePtr>(toilet1.get(), open));
}

void BathroomFittings::ShowToilet() const
{
    Plays(toilet, "toilet_3", Looping);
    Show(toilet, toiletEffect);
    Hide(toilet1);
    Plays(toiletEffect, "card");
    AudioManager::GetInstance()->PlayMinorEffectAudio(_audioPath2, "effect_gatheractive02");
}

// clang-format off
Routine BathroomFittings::ToiletOnOffTwice() const
{
    // Two rounds of 2 * 0.68 seconds keep the curtain up for 2.72 seconds.
    Show(curtain);  Plays(curtain, "busy");
    for (int round = 0; round < 2; ++round) {
        Plays(toilet, "toilet_4");  Noise("draw01_toiletclose");                          co_await Seconds(0.68);
        Plays(toilet, "toilet_2");  Noise("draw01_toiletopen");                           co_await Seconds(0.68);
    }
    Hide(curtain);
}
// clang-format on

void BathroomFittings::ShowShower() const
{
    Plays(toilet, "toilet_4"); // Behind its curtain: the stage is the shower's.
    Hide(barePipe);
    Show(newShower);
    Plays(newShower, "arrive");
}

void BathroomFittings::StartShower() const
{
    Hide(newShower);
    Show(shower);
    Plays(shower, "water");
}

void BathroomFittings::StopShower() const
{
    Hide(shower);
    Show(newShower);
    Plays(newShower, "sneeze");
}

} // namespace Zelto::Draw
