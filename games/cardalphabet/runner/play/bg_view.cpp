#include "games/cardalphabet/runner/play/bg_view.h"

#include "engine/device/screen.h"
#include "engine/time/clock.h"
#include "engine/ui/text.h"
#include "games/cardalphabet/runner/play/attacks.h"

namespace Zelto::CardAlphabet {
namespace {

constexpr float kRoadSpeed = 2780 / 3.2f; // a road's length, and the seconds it takes
constexpr Vec3 kMapStart{-1800, 0, 0}, kRoadStart{0, -620, 0};
constexpr float kMapEndX = -17580, kLastStretchSeconds = 4;
constexpr float kMonsterStopsAt = 2, kFromEdge = 0.6f; // world x; a narrow screen has to show its sign
constexpr int kGuestSets = 3;

} // namespace

COMPONENT(BGView);

void BGView::OnCreated()
{
    bgMap = Make(Data().bgMap[Data().mCurrentLevelId % 2], object(), "bgMap");
    bgMap->MakeFirst();
    bgMap->SetLocalPosition(kMapStart);
    InviteGuests();
    roadRoot = Get("roadRoot");
    Data().bagPos = Get("bagPos");

    Listen(CMD_REFRESH_ROAD, {this, &BGView::OnRefreshRoad});
    Listen(CMD_ONCARD, {this, &BGView::OnCards});
    Listen(CMD_END_ANSWER_SHOW, {this, &BGView::OnEndAnswer});
    Listen(CMD_CHANGE_SKIN_END, {this, &BGView::NextQuestion});
    Listen(CMD_END_OPEN_BOX, {this, &BGView::OnOpenBox});
}

/// The landscape is the same in every other level, so that others are at home in its sights each time.
void BGView::InviteGuests()
{
    const std::string guests =
        fmt::format("guests{}", Data().mCurrentLevelId / std::ssize(Data().bgMap) % kGuestSets + 1);
    for (const Ref<Object>& thing : bgMap->Children()) {
        const Ref<Puppet> sight = thing->Find<Puppet>();
        if (!sight || !sight->Has("outfit-" + guests))
            continue;
        sight->outfit = guests;
        sight->Restart();
    }
}

void BGView::OnFrame()
{
    if (Data().gameState != GAME_QUESTION)
        return;
    for (const Ref<Object>& rolling : {bgMap, curRoad})
        if (rolling)
            rolling->SetLocalPosition(rolling->LocalPosition() - Vec3{Clock::FrameTime() * kRoadSpeed, 0, 0});

    const float stop = std::min(kMonsterStopsAt, CanvasSize().x / 2 / kCanvasUnitsPerWorldUnit - kFromEdge);
    if (!skeleMonster || skeleMonster->object().WorldPosition().x >= stop)
        return;
    Data().gameState = GAME_ANSWER;
    Send(CMD_GET_QUESTION);
    if (Data().questionNum == 0)
        Start(IntroduceMonster());
}

void BGView::OnRefreshRoad(const EventArgument& argument)
{
    const auto road = ArgumentAs<Ref<Template>>(argument);
    mIsStoneMonster = road->Name().find("road_3") != std::string::npos;
    curRoad = Make(road, roadRoot, "road");
    curRoad->SetLocalPosition(kRoadStart);

    skeleMonster = curRoad->Get<Puppet>("skeleMonster");
    Plays(skeleMonster, "idle", Looping);
    wordText = skeleMonster->Get<Text>("BoneFollower/Text");
    wordText->text = Data().CurrentQuestion().word.text;
    Hide(skeleMonster->Get("skeleDiamond"));
    Show(wordText);
}

void BGView::OnCards(const EventArgument& laid)
{
    Plays(skeleMonster, BeginsWord(ArgumentAs<std::string>(laid)) ? "worry" : "giggle").Then("idle");
}

void BGView::OnEndAnswer(const EventArgument& argument)
{
    Hide(wordText);
    if (!ArgumentAs<bool>(argument))
        return void(Start(LetMonsterGo()));
    Plays(skeleMonster, AttackOf(Save().Outfit()).monster);
    MinorEffect(mIsStoneMonster ? "word_stonesui" : "word_dunsui");
}

// clang-format off
Routine BGView::IntroduceMonster()
{
                                                    co_await Voice("word_2");
    Plays(skeleMonster, "speak", Looping);          co_await Voice("word_3");
    Plays(skeleMonster, "idle", Looping);  Voice("word_3_1");
}

Routine BGView::LetMonsterGo()
{
    Plays(skeleMonster, "speak", Looping);          co_await Voice("word_29");
    Plays(skeleMonster, "out");
}
// clang-format on

void BGView::NextQuestion(const EventArgument&)
{
    curRoad->Destroy();
    ++Data().questionNum;
    Send(CMD_START_QUESTION);
}

void BGView::OnOpenBox(const EventArgument&)
{
    TweenLocalX(bgMap, kMapEndX, kLastStretchSeconds).OnComplete([] { Send(CMD_END_OPEN_BOX_IP); });
}

} // namespace Zelto::CardAlphabet
