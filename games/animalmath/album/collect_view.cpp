/*
 * Runs the card album of one area: a ring of pages to turn left and right, each with a figure, a
 * title, a fact and cards that light up once earned. OnCreated loads the sprites and sets the
 * static shadow, so it must run before InitAnimals copies figures under it. Opening the album and
 * turning a page both go through RevealNewCards and then OnSound, and select names the page they
 * work on. lockMove bars a second turn while one runs. The saved progress keeps the last open page
 * and the cards already revealed.
 */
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

    // Rainforest is the member's default, so a scene that matches neither of these keeps it.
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
            // The name is made of state, page and card counted from 1: page 2, card 0 loads 021 as
            // gray and 121 as lit, both kept at index 8.
            graySprites[page * kCardsPerPage + card] = picture(fmt::format("0{}{}", page, card + 1));
            lightSprites[page * kCardsPerPage + card] = picture(fmt::format("1{}{}", page, card + 1));
        }
    }
    SetActive(false);
}

void CollectView::InitAnimals(const Figures& templates)
{
    // The array is static and outlives a scene, so earlier figures are let go first. A page
    // without a young template stays null, which ShowSpecies allows for.
    animals = {};
    for (int page = 0; page < kPages; ++page) {
        const Ref<Template> young = templates[page][GameDataManager::CHILD_ANIMAL];
        if (!young)
            continue;
        const Ref<Object> figure = animals[page] = young->Copy(shadow);
        // The longer side fills the window and the ratio is kept: 250 by 400 is scaled by 500 /
        // 400 = 1.25 to 312.5 by 500.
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
    // select indexes the page arrays unchecked from here on, so a saved page outside the ring is
    // pulled back into it.
    select = std::clamp(AnimalSave::Progress().selectCollect[int(mArea)], 0, kPages - 1);
    ShowSpecies();
    PlacePages();
    mOpening = Start(SelectInitExc());
    // A child's own steps come after its parent's, and the button cannot slide before them.
    After(0, [this] { Get<GameNaviBackButton>("back")->Show(); });
}

void CollectView::OnFrame()
{
    if (Input::IsTouched())
        Get<GameNaviBackButton>("back")->Appear();
}

void CollectView::ShowSpecies()
{
    Get<Text>("title/Text")->text = Shown().album.title;
    Get<Text>("info")->text = Shown().album.fact;
    for (int page = 0; page < kPages; ++page)
        if (animals[page])
            animals[page]->SetActive(page == select);
}

/// Two pages lie to either side of the open one.
void CollectView::PlacePages()
{
    for (int page = 0; page < kPages; ++page) {
        // The shortest signed way round the ring. With five pages and page 4 open, page 0 gives (0
        // - 4 + 5 + 2) % 5 - 2 = 1, so it waits just to the right.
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
            // A card that is earned but not yet revealed starts out gray, so that RevealNewCards
            // can light it before the player's eyes.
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
    // Adding kPages keeps the remainder from going negative: from page 0, a step of -1 leads to
    // page 4.
    const int selectLast = std::exchange(select, (select + step + kPages) % kPages);
    Start(SelectMoveExc(selectLast, step));
}

Routine CollectView::SelectMoveExc(int selectLast, int step)
{
    lockMove = true;
    Effect("effect_collect");
    ShowSpecies();
    AnimalSave::Progress().selectCollect[int(mArea)] = select;
    // The old page leaves against the step while the new one comes in from the side where
    // PlacePages had left it.
    TweenLocalX(content[selectLast], float(-step) * kPageDistance, kPageTurnSeconds);
    co_await TweenLocalX(content[select], 0, kPageTurnSeconds);
    // Only two pages have moved so far. The others get their places around the new page here, or
    // the next turn would bring one in from the wrong distance.
    PlacePages();
    co_await RevealNewCards("effect_gatheractive01");
    // This comes before the lock is lifted, because OnSound speaks over a voice that is still
    // playing only while lockMove is set.
    OnSound();
    lockMove = false;
}

Routine CollectView::RevealNewCards(std::string sound)
{
    for (int card = 0; card < kCardsPerPage; ++card) {
        // Fetched anew for each card, since the wait below may span a login that brings another
        // record.
        SaveLevelData& progress = AnimalSave::Progress();
        const int slot = SlotOf(select, card);
        if (progress.animalCollect[slot] != 1 || progress.animalCollectLast[slot] != 0)
            continue;
        // Marked before the animation, so a turn that stops the opening during the wait does not
        // make this card appear as new again.
        progress.animalCollectLast[slot] = 1;
        // Counts the area's cards still to be revealed; the red dot goes with the last one.
        if (--progress.collectGetTimes[int(mArea)] <= 0)
            Hide(Get("../Bg/CollectBtn/reddot"));

        const Ref<Image> image = CardOf(select, card);
        const Ref<Object> effect = Template::Load("AnimalMath/Prefabs/collectGet1")->Copy(object());
        const Ref<Puppet> sparks = effect->FindInTree<Puppet>();
        effect->SetWorldPosition(image->object().WorldPosition());
        Plays(sparks, "interface");
        Voice(sound);
        image->SetLoaded(lightSprites[select * kCardsPerPage + card]);
        // Growing and shrinking take 0.6 seconds together, well within the 2 seconds before the
        // next card, so the effects do not pile up.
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
    Voice(Shown().album.voice);
    const Ref<Puppet> speaker = Get("sound")->Child(0)->Get<Puppet>();
    Plays(speaker, "play", Looping);
    // Without this, a replay after 4 seconds would have its speaker put to rest 1 second later by
    // the earlier timer.
    mSpeakerRest.Stop();
    mSpeakerRest = After(kSpeakerSeconds, [speaker] { Plays(speaker, "std", Looping); });
}

void CollectView::OnBack()
{
    SetActive(false);
    StopVoice();
    // Steps of 10 seconds, at most 100: a stay of 7.9 seconds is sent as 7, one of 34.5 as 40 and
    // one of 250 as 100.
    Commons::SendGameEvent("animalmath_collection_page_stay_time",
                           Commons::RoundedDuration(TimeUtils::TimeInMillseconds() - startTime, 10, 100));
    Music(MusicOf(mArea));
}

} // namespace AnimalMath
