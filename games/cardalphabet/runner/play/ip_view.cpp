#include "games/cardalphabet/runner/play/ip_view.h"

#include "engine/device/screen.h"
#include "foundation/resources/resource_manager.h"
#include "games/cardalphabet/runner/play/attacks.h"
#include "games/kit/camera/camera_switch_util.h"

namespace Zelto::CardAlphabet {
namespace {

constexpr char kIdle[] = "1currency_idle", kSpeak[] = "1currency_speak1", kWalk[] = "1currency_walk2";
constexpr std::array jumpSuccAniNames = {"jump_stone_suc", "jump_tree_suc", "jump_water_suc"};

/// A leap ends in the air, where the character sails on over the obstacle. On a track of its own it can sink back.
constexpr int kLeapTrack = 1;
constexpr float kLandingSeconds = 0.25f;

constexpr float kZoomOffset = 800, kZoomScale = 2, kZoomShare = 0.1f;
constexpr float kZoomedBackAt = 1.002f; // reached after a second, at 60 frames
constexpr float kPanX = -264, kPanSeconds = 0.5f;
constexpr float kFirstSpeechSeconds = 4.14f;
constexpr int kFlickers = 11;
constexpr Vec2 kDroppedItemPlace{900, 160};
constexpr float kItemReach = 200; ///< To each side of its middle, when it bounces.
constexpr Vec3 kPlaceAtBox{464, -800, 0};

} // namespace

COMPONENT(IPView);

void IPView::OnCreated()
{
    Save().DropLooseItems();
    skele = Make(Data().ipAni, object(), "skele")->Get<Puppet>();
    effectGetSkin = skele->Get<Puppet>("effectBall");
    ball = skele->Get<Image>("ball");
    Hide(skele->Get("effectDia"), effectGetSkin, skele->Get("skeleDiamond"), ball);
    bgTrans = Get("../../BG");
    gameTrans = object().Parent();

    Log::D("ipSkinId:{}", Save().ipSkinId);
    Dress(skele);
    Plays(skele, kIdle, Looping);
}

void IPView::OnStarted()
{
    Listen(CMD_START_QUESTION, {this, &IPView::OnIpWalk});
    Listen(CMD_GET_QUESTION, {this, &IPView::OnIpAnswer});
    Listen(CMD_GET_OBSTACLE, {this, &IPView::OnGetObstacle});
    Listen(CMD_ONCARD, {this, &IPView::OnCards});
    Listen(CMD_END_ANSWER_SHOW, {this, &IPView::OnIpEndAnswer});
    Listen(CMD_END_OPEN_BOX_IP, {this, &IPView::OnOpenBox});
    Start(Greet());
}

void IPView::OnFrame()
{
    if (mZoom == Zoom::Still)
        return;
    const float offset = mZoom == Zoom::In ? kZoomOffset : 0, scale = mZoom == Zoom::In ? kZoomScale : 1;
    for (const Ref<Object>& layer : {bgTrans, gameTrans})
        Draw::CameraSwitchUtil::UpdateRectCameraSwitch(*layer, offset, offset, offset, offset, scale, 1, kZoomShare);

    // The zoom goes by frames. Were the way back ended by the clock, a slow tablet would stay too close to see it all.
    if (mZoom == Zoom::Back && gameTrans->Scale().x <= kZoomedBackAt)
        mZoom = Zoom::Still;
}

void IPView::OnIpWalk(const EventArgument&)
{
    const Vec3 place = skele->object().LocalPosition();
    skele->object().SetLocalPosition({0, place.y, place.z});
    skele->Clear(kLeapTrack);
    Plays(skele, kWalk, Looping);
    MinorEffect("word_IP_walk01", Looping);
}

void IPView::OnGetObstacle(const EventArgument& argument)
{
    const char* leap = At(jumpSuccAniNames, int(ArgumentAs<ObstacleType>(argument)));
    StopMinorEffect();
    skele->Clear();
    skele->Play(leap, Once, kLeapTrack);
    After(skele->Length(leap), [] {
        Send(CMD_PASS_OBSTACLE);
        Data().gameState = GAME_QUESTION;
    });
}

void IPView::OnIpAnswer(const EventArgument&)
{
    StopMinorEffect();
    skele->Clear(kLeapTrack, kLandingSeconds);
    if (Data().questionNum == 0)
        Plays(skele, kSpeak, Looping).ThenAfter(kFirstSpeechSeconds, kIdle);
    else
        Plays(skele, kIdle, Looping);
}

void IPView::OnCards(const EventArgument& laid)
{
    Plays(skele, BeginsWord(ArgumentAs<std::string>(laid)) ? "hope" : "doubt").Then(kIdle);
}

void IPView::OnIpEndAnswer(const EventArgument& argument)
{
    Start(ArgumentAs<bool>(argument) ? Win() : Lose());
}

void IPView::PanTo(float x)
{
    TweenAnchoredX(bgTrans, x, kPanSeconds);
    TweenAnchoredX(gameTrans, x, kPanSeconds);
}

void IPView::DropBall()
{
    ++Save().ipSkinId;
    PlayerSaveDataManager::GetInstance().WriteChanged(); // The fifth completes a set, which stays.
    const auto drop = [this] {
        const float edge = CanvasSize().x / 2 - object().LocalPosition().x;
        ball->object().SetLocalPosition({std::min(kDroppedItemPlace.x, edge - kItemReach), kDroppedItemPlace.y, 0});
        Show(ball);
        Effect("effcet_foodshow", DRAW);
        Bounce(ball, 0.8f, 0.2f);
    };
    ResourceManager::LoadFromResources(fmt::format("CardAlphabet/Sprites/img_{}", Save().ItemKind()), ball,
                                       {this, drop});
}

// clang-format off
Routine IPView::Greet()
{
                                                                            co_await Seconds(2);
    Plays(skele, kSpeak, Looping);                                          co_await Voice("word_1");
    Retract("word_1"); // A pause would have it repeated, and the monster would cut it.
    Plays(skele, kIdle, Looping);  mZoom = Zoom::Back;                      co_await Seconds(1);
    Send(CMD_START_QUESTION);
}

Routine IPView::Win()
{
    const Attack& attack = AttackOf(Save().Outfit());
    const float seconds = skele->Length(attack.character);
    const bool isSkinMax = Save().Outfit() == Common::skinCount - 1;

    Plays(skele, attack.character);
    if (attack.pan) {
        After(attack.pan->outAt, [this] { PanTo(kPanX); });
        After(attack.pan->backAt, [this] { PanTo(0); });
    }
    After(attack.soundAt, [&attack] { MinorEffect(attack.sound); });
    if (!isSkinMax)
        After(seconds * 0.5, {this, &IPView::DropBall});
                                                                            co_await Seconds(seconds * 0.7);
    MinorEffect("word_IP_jumpsuccess");
    if (const auto praise = std::ssize(Common::encourageAudios) - 1 - Data().wrongNum; praise >= 0)
        Voice(Common::encourageAudios[praise]);
                                                                            co_await Seconds(2.64);
    StopVoice(); // It has ended, and no pause on the way to the next monster repeats it.
    if (!isSkinMax) {                                                       co_await GetBall(); }
                                                                            co_await NextQuestion();
}

Routine IPView::GetBall()
{
    const Ref<Object> item = ball->object(), glint = item->Child(0);
    const Vec3 bag = Data().bagPos->WorldPosition();
    const std::string_view kind = Save().ItemKind();

    TweenScale(item, 0, 1);  TweenWorldPosition(item, bag, 1);
        TweenWorldPosition(glint, {bag.x, glint->WorldPosition().y, 0}, 1); co_await Seconds(0.8);
    Hide(ball);  Show(effectGetSkin);  Effect("word_getjewel01");
        Plays(effectGetSkin, kind == "all" || kind == "shoes" ? "bag" : kind);
                                                                            co_await Seconds(1.113);
    mZoom = Zoom::In;                                                       co_await Seconds(1);
    mZoom = Zoom::Still;                                                    co_await ChangeSkin();
}

Routine IPView::ChangeSkin()
{
    const std::string_view change = Save().SkinAniName();
    Log::D("aniName:{}", change);
    const float inCloud = skele->Length(change) - 0.3f;
    Plays(skele, change);  Effect("word_changecloth");                      co_await Seconds(inCloud);
    Dress(skele);  skele->PlayFrom(change, inCloud);
        skele->Queue(kIdle, true);                                          co_await Seconds(1);
    mZoom = Zoom::Back;                                                     co_await Seconds(1);
}

Routine IPView::Lose()
{
                                                                            co_await Seconds(4);
    if (Save().Outfit() > 0) {
        Effect("word_fail");
        for (int flicker = 0; flicker < kFlickers; ++flicker) {
            Save().ipSkinId += flicker % 2 == 0 ? -1 : 1;                   co_await Seconds(0.1);
            Dress(skele);
        }
    }
                                                                            co_await NextQuestion();
}

Routine IPView::NextQuestion()
{
                                                                            co_await Seconds(0.8);
    Send(CMD_CHANGE_SKIN_END);
}

Routine IPView::WalkToBox()
{
    StopMinorEffect();                                                      co_await TweenLocalPosition(skele->object(), kPlaceAtBox, 2);
    Plays(skele, "happy");  skele->object().SetAngles({0, 180, 0});         co_await Seconds(1.8);
    Send(CMD_SETTLEMENT_SHOW, kPlaceAtBox);
}
// clang-format on

} // namespace Zelto::CardAlphabet
