#include "games/animalmath/album/collect_view.h"

#include "engine/assets/pictures.h"
#include "engine/input/input.h"
#include "engine/scene/scene.h"
#include "engine/ui/text.h"
#include "foundation/utils/time_utils.h"
#include "games/animalmath/data/animal_save.h"
#include "games/animalmath/data/game_data_manager.h"
#include "shell/kit/game_navi_back_button.h"

namespace AnimalMath {
namespace {

constexpr struct AlbumText
{
    const char *title, *info;
} kAlbumTexts[kSpeciesCount] = {
    {"松鼠", "松鼠有一条蓬松的尾巴，既可以平衡身体，也可以当被子。"},
    {"猴子", "猴子和人类一样，都属于灵长类动物，有着善于抓握的手指。"},
    {"棕熊", "棕熊体型庞大，但是在山路中跑得比人类还快！"},
    {"鹰", "鹰是有名的千里眼，在高空中将地上的猎物看得一清二楚。"},
    {"老虎", "老虎是体型最大的猫科动物，它身上的条纹可以帮助它藏身。"},
    {"羊驼", "羊驼的性情温顺，它们的毛又厚又软，十分保暖。"},
    {"斑马", "斑马的性格十分暴躁，这让它们很难被驯化和骑乘。"},
    {"长颈鹿", "长颈鹿的脖子和腿都很长，所以可以吃到高处的树叶。"},
    {"河马", "河马大部分时间都泡在水中，来保持身体湿润。"},
    {"大象", "大象的鼻子非常灵活，可以捡起很小的食物。"},
    {"狐獴", "狐獴过着群居的生活，每天早上它们会一起站着晒太阳。"},
    {"蜥蜴", "生活在沙漠中的蜥蜴不需要饮水，可直接从食物中获取水分。"},
    {"耳廓狐", "耳廓狐的大耳朵可以帮助它们在炎热的沙漠中散热。"},
    {"鸵鸟", "鸵鸟是不会飞的鸟类，但是却非常善于奔跑。"},
    {"骆驼", "有两个驼峰的骆驼叫双峰驼，只有一个驼峰的叫单峰驼。"},
};
constexpr int kFirstFactVoice = 85;
constexpr std::array kPictureFolders = {"forest", "grassland", "desert"};

constexpr float kWindowSize = 500, kPageDistance = 2050;
constexpr float kPageTurnSeconds = 0.3f, kSecondsPerNewCard = 2, kSpeakerSeconds = 5;

} // namespace

COMPONENT(CollectView);

void CollectView::OnCreated()
{
    Get<Button>("back")->onClick.Add({this, &CollectView::OnBack});
    Get<Button>("title/arrowL")->onClick.Add({this, [this] { OnSelect(-1); }});
    Get<Button>("title/arrowR")->onClick.Add({this, [this] { OnSelect(1); }});
    Get<Button>("sound")->onClick.Add({this, &CollectView::OnSound});

    for (const Area area : {Area::Grassland, Area::Desert})
        if (Scene::Name() == SceneOf(area))
            mArea = area;
    const auto picture = [&](std::string_view name) {
        return LoadSprite(fmt::format("AnimalMath/Sprites/Collect/{}/{}", kPictureFolders[int(mArea)], name));
    };
    Get<Image>("bg1")->SetLoaded(picture(kPictureFolders[int(mArea)]));
    shadow = Get("shadow");
    for (int page = 0; page < kPages; ++page) {
        content[page] = Get(fmt::format("bg2/content{}", page));
        for (int card = 0; card < kCardsPerPage; ++card) {
            graySprites[page * kCardsPerPage + card] = picture(fmt::format("0{}{}", page, card + 1));
            lightSprites[page * kCardsPerPage + card] = picture(fmt::format("1{}{}", page, card + 1));
        }
    }
    SetActive(false);
}

void CollectView::InitAnimals(const Figures& templates)
{
    animals = {};
    for (int page = 0; page < kPages; ++page) {
        const Ref<Template> young = templates[page][GameDataManager::CHILD_ANIMAL];
        if (!young)
            continue;
        const Ref<Object> figure = animals[page] = young->Copy(shadow);
        const float scale = kWindowSize / std::max(figure->Size().x, figure->Size().y);
        figure->SetLocalPosition({});
        figure->SetAngles({0, 180, 0});
        figure->SetScale({scale, scale, 1});
    }
}

void CollectView::OnShown()
{
    Music("BGM_collect");
    startTime = TimeUtils::TimeInMillseconds();
    lockMove = false;
    select = std::clamp(AnimalSave::Progress().selectCollect[int(mArea)], 0, kPages - 1);
    ShowSpecies();
    PlacePages();
    mOpening = Start(SelectInitExc());
    // A child's own steps come after its parent's, and the button cannot slide before them.
    After(0, [this] { Get<GameNaviBackButton>("back")->Show(); });
}

void CollectView::OnFrame()
{
    if (Input::IsMouseHeld() || !Input::Touches().empty())
        Get<GameNaviBackButton>("back")->Appear();
}

void CollectView::ShowSpecies()
{
    Get<Text>("title/Text")->text = kAlbumTexts[Species()].title;
    Get<Text>("info")->text = kAlbumTexts[Species()].info;
    for (int page = 0; page < kPages; ++page)
        if (animals[page])
            animals[page]->SetActive(page == select);
}

/// Two pages lie to either side of the open one.
void CollectView::PlacePages()
{
    for (int page = 0; page < kPages; ++page) {
        const int distance = (page - select + kPages + kPages / 2) % kPages - kPages / 2;
        KillTweens(content[page]);
        content[page]->SetLocalPosition({float(distance) * kPageDistance, 0});
    }
    content[select]->MakeLast();
}

Ref<Image> CollectView::CardOf(int page, int card) const
{
    return content[page]->Get<Image>(fmt::format("img{}", card + 1));
}

Routine CollectView::SelectInitExc()
{
    for (int page = 0; page < kPages; ++page) {
        for (int card = 0; card < kCardsPerPage; ++card) {
            const bool isRevealed = AnimalSave::Progress().animalCollectLast[SlotOf(page, card)] == 1;
            CardOf(page, card)->SetLoaded((isRevealed ? lightSprites : graySprites)[page * kCardsPerPage + card]);
        }
    }
    co_await RevealNewCards("effect_gatheractive01_1");
    OnSound();
}

void CollectView::OnSelect(int step)
{
    if (lockMove)
        return;
    Commons::SendGameEvent("animalmath_click_collection_letf_right_switch");
    mOpening.Stop(); // What it has not yet revealed waits for the page to come round again.
    const int selectLast = std::exchange(select, (select + step + kPages) % kPages);
    Start(SelectMoveExc(selectLast, step));
}

Routine CollectView::SelectMoveExc(int selectLast, int step)
{
    lockMove = true;
    Effect("effect_collect");
    ShowSpecies();
    AnimalSave::Progress().selectCollect[int(mArea)] = select;
    TweenLocalX(content[selectLast], float(-step) * kPageDistance, kPageTurnSeconds);
    co_await TweenLocalX(content[select], 0, kPageTurnSeconds);
    PlacePages();
    co_await RevealNewCards("effect_gatheractive01");
    OnSound();
    lockMove = false;
}

Routine CollectView::RevealNewCards(std::string sound)
{
    for (int card = 0; card < kCardsPerPage; ++card) {
        SaveLevelData& progress = AnimalSave::Progress();
        const int slot = SlotOf(select, card);
        if (progress.animalCollect[slot] != 1 || progress.animalCollectLast[slot] != 0)
            continue;
        progress.animalCollectLast[slot] = 1;
        if (--progress.collectGetTimes[int(mArea)] <= 0)
            Hide(Get("../Bg/CollectBtn/reddot"));

        const Ref<Image> image = CardOf(select, card);
        const Ref<Object> effect = Template::Load("AnimalMath/Prefabs/collectGet1")->Copy(object());
        const Ref<Puppet> sparks = effect->FindInTree<Puppet>();
        effect->SetWorldPosition(image->object().WorldPosition());
        Plays(sparks, "interface");
        Voice(sound);
        image->SetLoaded(lightSprites[select * kCardsPerPage + card]);
        Sequence()
            .Append(TweenScale(image->object(), 1.2f, 0.3f))
            .AppendCall({this, [sparks] { Plays(sparks, "card"); }})
            .Append(TweenScale(image->object(), 1, 0.3f))
            .AppendCall({this, [effect] { effect->Destroy(); }});
        co_await Seconds(kSecondsPerNewCard);
        StopVoice();
    }
    co_await NextFrame();
}

void CollectView::OnSound()
{
    if (!lockMove && AudioManager::GetInstance()->IsDubAudioPlaying())
        return;
    Voice(fmt::format("zuri_{}", kFirstFactVoice + Species()));
    const Ref<Puppet> speaker = Get("sound")->Child(0)->Get<Puppet>();
    Plays(speaker, "play", Looping);
    mSpeakerRest.Stop();
    mSpeakerRest = After(kSpeakerSeconds, [speaker] { Plays(speaker, "std", Looping); });
}

void CollectView::OnBack()
{
    SetActive(false);
    StopVoice();
    Commons::SendGameEvent("animalmath_collection_page_stay_time",
                           Commons::RoundedDuration(TimeUtils::TimeInMillseconds() - startTime, 10, 100));
    Music(MusicOf(mArea));
}

} // namespace AnimalMath
