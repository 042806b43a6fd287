/*
 * Closes a visit by showing the animal, glad or sad, and counting the earned hearts into the total
 * of the area. Open fills in the page at once, then starts ShowSettlementDialog, which plays the
 * hearts in order and brings in the button last. The hearts must already be in the save, because
 * the number the counter starts from is worked back from it. The owner hears of the button twice:
 * through onConfirmed at the press and through onDone after its swell.
 */
#include "games/animalmath/kit/settlement_dialog.h"

#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "games/animalmath/data/animal_save.h"
#include "games/animalmath/data/game_data_manager.h"
#include "games/animalmath/kit/visit.h"
#include "shell/kit/click_action.h"

namespace AnimalMath {
namespace {

// Picked by hearts - 1, so a visit may bring three hearts at most; with none the line is not read.
constexpr const char* kHeartVoices[] = {"zuri_154", "zuri_155", "zuri_31"};
constexpr Color kGladCaption{0.458f, 0.286f, 0.196f}, kSadCaption{0.4f, 0.4f, 0.4f};

int HeartsOfArea()
{
    return AnimalSave::Progress().sceneHeartCounts[int(AreaOf(GameDataManager::instance.curLevel))];
}

} // namespace

COMPONENT(SettlementDialog);

void SettlementDialog::Open(int hearts)
{
    SetActive(true);
    StopVoice(); // Whoever leaves has answered whether to go on.
    Effect("effcet_window");
    BounceIn(Get("Bg"));
    ShowAnimal(hearts > 0);

    const Ref<Text> caption = Get<Text>("Bg/Text");
    caption->text = hearts > 0 ? fmt::format("你真棒！获得{}颗小爱心啦～", hearts) : "你还没有收获小爱心噢～";
    caption->color = hearts > 0 ? kGladCaption : kSadCaption;
    Get("Bg/Effect")->SetActive(hearts > 0);
    if (hearts == 0)
        Get<Image>("Bg/Bg")->sprite = badBg;

    ClickAction::Bind(Get<Button>("Bg/ConfirmBtn"), {this, &SettlementDialog::OnClickConfirm});
    Zelto::PlayerSaveDataManager::GetInstance().WriteChanged(); // The tablet may be put away over this page.
    // EarnHeart has already added this visit's hearts to the area, so they are taken off again:
    // with 12 saved and 2 earned, the counter starts at 10.
    Start(ShowSettlementDialog(HeartsOfArea() - hearts, hearts));
}

void SettlementDialog::ShowAnimal(bool isHappy)
{
    // The meals include those of this visit, so an animal that has just grown up is shown as an
    // adult.
    const Ref<Template> figure = Visit::Figure(Visit::Meals());
    if (!figure)
        return;
    const Ref<Object> animal = figure->Copy(Get("Bg/AnimalBg/AnimalTrans"));
    animal->SetLocalPosition({});
    animal->SetAngles({0, 180, 0});
    animal->SetScale(Commons::AnimalBox{.size = Get("Bg/AnimalBg")->Size(), .baseSize = animal->Size()}.BaseScale());
    Plays(animal->Get<Puppet>(""), isHappy ? "happy" : "sad", Looping);
}

// clang-format off
Routine SettlementDialog::ShowSettlementDialog(int before, int hearts)
{
    const Ref<Object> slots = Get("Bg/ProgressTrans");
    const Ref<Puppet> flight = slots->Get<Puppet>("HeartEffect");

    Get<Text>("Bg/HeartObj/HeartCounts")->text = std::to_string(before);        co_await Seconds(0.5);
    if (hearts > 0)
        Voice(kHeartVoices[hearts - 1]);
    for (int heart = 0; heart < hearts; ++heart) {
        PopIn(slots->Child(heart)->Child(0), 0.3f);
            Effect("effect_activeresultstar");                                  co_await Seconds(0.5);
    }
                                                                                // Tops up the half seconds spent above to 2.5 s in
                                                                                // all, so the voice gets the same time however many
                                                                                // hearts there are: 2 hearts take 1 s, and 1.5 s are
                                                                                // left.
                                                                                co_await Seconds(2.5 - 0.5 * hearts);
    if (hearts > 0) {
        Show(flight);  Plays(flight, std::to_string(hearts));                   co_await Seconds(0.5);
        Effect("effect_resultstar");                                            co_await Seconds(0.7);
        co_await PlayHeartCountsAni(before, before + hearts);
    }
                                                                                co_await Seconds(0.5);
    PopIn(Get("Bg/ConfirmBtn"), 0.3f);
}
// clang-format on

Routine SettlementDialog::PlayHeartCountsAni(int startCount, int targetCount)
{
    // Counts up before it writes: from 10 to 12 it shows 11, then 12.
    while (startCount < targetCount) {
        Get<Text>("Bg/HeartObj/HeartCounts")->text = std::to_string(++startCount);
        Effect("effect_numberchange");
        co_await Seconds(countSeconds);
    }
}

void SettlementDialog::OnClickConfirm()
{
    const Ref<Button> button = Get<Button>("Bg/ConfirmBtn");
    // Goes first, so that a second press during the swell cannot call onConfirmed again.
    button->clickable = false;
    onConfirmed();
    StopVoice();
    Swell(button).OnComplete(onDone);
}

} // namespace AnimalMath
