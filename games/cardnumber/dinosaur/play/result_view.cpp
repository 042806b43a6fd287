/*
 * Runs the scene after a level as a chain of routines. An event closes the circle, whose
 * completion starts ShowSettlementData; that shows the dinosaur, awaits ShowPropPopup if the
 * lightning or bomb level calls for it, and then awaits ShowLight. The steps share the settlement
 * object and its shadow image, which OnCreated looks up. A click on the map button stops tasks and
 * voice before it returns to the map.
 */
#include "games/cardnumber/dinosaur/play/result_view.h"

#include "games/kit/camera/camera_switch_util.h"
#include "games/kit/effects/closing_circle.h"

namespace Zelto::CardNumber {
namespace {

constexpr float kDimmedCard = 200.f / 255;
constexpr float kPopupAwayY = -2700;
constexpr float kSecondsToCallMapButton = 10;

} // namespace

COMPONENT(ResultView);

void ResultView::OnCreated()
{
    resultViewTrans = Get("settlement");
    shadowImg = Get<Image>("settlement/shadow");
    OnClick("settlement/mapBtn", {this, [this] {
                                      StopTasks();
                                      StopVoice();
                                      ReturnToMap();
                                  }});
}

void ResultView::OnStarted()
{
    Listen(CMD_SETTLEMENT_SHOW, &ResultView::ShowMask);
}

void ResultView::ShowMask(const EventArgument& position)
{
    Draw::CameraSwitchUtil::ResetCameraSwitch(*object().Ancestor(2));
    const Ref<ClosingCircle> iris = Get<ClosingCircle>("MaskShader");
    // Without a position the circle closes around wherever it stands.
    if (position.has_value())
        iris->object().SetLocalPosition(ArgumentAs<Vec3>(position));
    // The routine waits for this callback, so the settlement appears only behind a closed circle.
    iris->Close({this, [this] { Start(ShowSettlementData()); }});
    Effect("effect_dinosaur_gamein");
}

// clang-format off
Routine ResultView::ShowSettlementData()
{
    shadowImg->SetAlpha(1);  TweenAlpha(shadowImg, kDimmedCard, 0.8f);
        Show(resultViewTrans);  Introduce(*resultViewTrans, Data().dragonId);             co_await Seconds(0.8);
    const int nextLevel = Data().mCurrentLevelId;
    const bool knowsBoth = Save()->isSettlementPlayedLightTip && Save()->isSettlementPlayedBoomTip;
    // A popup can come up again: with only the bomb one seen, knowsBoth is still false, and either
    // of the two levels shows its popup.
    if ((nextLevel == kLightningLevel || nextLevel == kBombLevel) && !knowsBoth) {        co_await ShowPropPopup(nextLevel);
    }
                                                                                          co_await ShowLight();
}

Routine ResultView::ShowPropPopup(int nextLevel)
{
    const Ref<Object> popup = resultViewTrans->Get("propPopup");
    const Ref<Puppet> glow = popup->Get<Puppet>("effectSkele");
    const bool bringsBombs = nextLevel == kBombLevel;
    (bringsBombs ? Save()->isSettlementPlayedBoomTip : Save()->isSettlementPlayedLightTip) = true;
    // Links the button to the routine: the click sets it, and the co_await further down goes on
    // only then.
    const Pending<bool> closed;
    OnClick("settlement/propPopup/closeBtn", Unowned([closed] { closed.Set(true); }));

    Show(popup, popup->Get(bringsBombs ? "level2" : "level1"));  popup->SetLocalPosition({0, kPopupAwayY});
        Effect("effect_dinosaurcar_success");                                             co_await TweenLocalY(popup, 0, 0.5f);
    Show(glow);  Plays(glow, "in").Then("xh");                                            co_await closed;
    // The slide takes 0.3 s and the wait 0.5 s, so the popup has arrived at -2700 before it is
    // hidden.
    TweenLocalY(popup, kPopupAwayY, 0.3f);                                                co_await Seconds(0.5);
    Hide(popup);
}

Routine ResultView::ShowLight()
{
    const Ref<Puppet> lightSkele = resultViewTrans->Get<Puppet>("lightSkele");
    const Ref<Puppet> effectSkele = resultViewTrans->Get<Puppet>("effectSkele");
                                                                                          co_await Seconds(1);
    Effect("effect_cardget");  Show(lightSkele);  Plays(lightSkele, "animation");
        TweenAlpha(shadowImg, 0, 0.3f);                                                   co_await Seconds(0.3);
    // Counted from here, so the ten seconds include the "in" animation that is awaited next.
    After(kSecondsToCallMapButton, {this, &ResultView::BtnExpand});
        Hide(shadowImg);  Show(effectSkele);                                              co_await Plays(effectSkele, "in");
    Effect("effect_gatheractive01_1", DRAW);  Plays(effectSkele, "xh", Looping);  Describe(Data().dragonId);
}
// clang-format on

void ResultView::BtnExpand()
{
    // One round of the pulse takes 1.8 s: 0.8 s to grow by a tenth, 0.5 s to shrink back and 0.5 s
    // of rest.
    const Ref<Object> mapBtn = resultViewTrans->Get("mapBtn");
    Sequence()
        .Append(TweenScale(mapBtn, 1.1f, 0.8f))
        .Append(TweenScale(mapBtn, 1, 0.5f))
        .AppendPause(0.5f)
        .SetLoops(kEndless);
}

} // namespace Zelto::CardNumber
