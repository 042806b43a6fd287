/*
 * Shows one portion of an addition as places in a grid, and the food that was laid upon them.
 * ShowQuestion has to come first, as it keeps the portion whose food all later items take. Rebuild
 * then replaces the items to match a count, and TwinkleFoodAnimation points out what is missing or
 * too much. Each item carries the layers Shadow, Picture, Surplus and Frame, and the state of a
 * place is told by which of them are active.
 */
#include "games/animalmath/plus/addend_area.h"

#include "foundation/log/log.h"
#include "games/animalmath/kit/zoo_sprites.h"

namespace AnimalMath {
namespace {

constexpr int kMostInATank = 10, kMostInLargeGrid = 6, kMostInSmallGrid = 9;
/// One or two pieces fill the tank too.
constexpr float kScaleOfFew[] = {1.8f, 1.4f}, kScaleOfMost = 0.75f;
constexpr float kTwinkleSeconds = 0.3f;

} // namespace

COMPONENT(AddendArea);

void AddendArea::Clear()
{
    // The list is emptied before anything is destroyed, so mItems never holds items that are gone.
    for (const Ref<Object>& item : std::exchange(mItems, {}))
        item->Destroy();
}

void AddendArea::MakeRoomFor(int items)
{
    Clear();
    // The first child is the large grid, for up to 6 items; the second takes more.
    mGrid = object().Child(items <= kMostInLargeGrid ? 0 : 1);
    for (const Ref<Object>& grid : object().Children())
        grid->SetActive(grid == mGrid);
    // One item is scaled by 1.8, two by 1.4, three to nine stay at 1, and ten shrink to 0.75. No
    // items also give 1, which keeps the index from falling below 0.
    mGrid->SetScale(items >= 1 && items <= std::ssize(kScaleOfFew) ? kScaleOfFew[items - 1]
                    : items > kMostInSmallGrid                     ? kScaleOfMost
                                                                   : 1);
}

Ref<Object> AddendArea::AddItem()
{
    const Ref<Object> item = Template::Load("AnimalMath/Prefabs/PlusQuestionFood")->Copy(mGrid);
    item->name = itemName + std::to_string(mItems.size());
    for (const char* picture : {"Shadow", "Picture", "Surplus/Picture"})
        item->Get<Image>(picture)->sprite = FoodSprite(mPortion.food);
    return mItems.emplace_back(item);
}

void AddendArea::ShowCount(int count) const
{
    const bool isRight = count == Asked();
    countFrame->sprite = LoadSprite(isRight ? "AnimalMath/Machine/count-right" : "AnimalMath/Machine/count");
    countFrame->Get<Image>("Number")->sprite = NumberSprite(isRight ? "right" : "plain", count);
}

Routine AddendArea::ShowQuestion(Portion portion)
{
    mPortion = portion;
    foodIcon->sprite = FoodSprite(portion.food);
    ShowCount(0);
    MakeRoomFor(portion.count);
    for (int piece = 0; piece < portion.count; ++piece) {
        const Ref<Object> item = AddItem();
        Show(item->Child(Shadow), item->Child(Picture));
    }
    co_await Seconds(1);

    // Only the pictures go, and the shadows stay behind as the places to be filled.
    for (const Ref<Object>& item : mItems)
        FadeAway(item->Get<Image>("Picture"), 0.5f);
}

void AddendArea::LogRebuild(int count) const
{
    count = std::min(count, kMostInATank);
    // Laid pieces fill the asked places first. For 5 laid and 3 asked the log reads 5,3,0,2:
    // places, filled, missing, surplus. For 2 laid it reads 3,2,1,0.
    const int filled = std::min(count, Asked());
    Log::I("do clear SetLeftCheckAreaFoods");
    Log::I(" ====>>> allCounts is{},{},{},{}", std::max(count, Asked()), filled, Asked() - filled, count - filled);
}

Routine AddendArea::Rebuild(int count)
{
    count = std::min(count, kMostInATank);
    // Room for whichever is more, so both missing and surplus pieces get a place.
    const int places = std::max(count, Asked());
    MakeRoomFor(places);
    for (int place = 0; place < places; ++place) {
        const Ref<Object> item = AddItem();
        // With nothing laid the empty places appear at once. Otherwise each place takes 0.4 s, so
        // 5 places need 2 s.
        if (count > 0) {
            const Ref<Puppet> landing = item->Get<Puppet>("Landing");
            if (place >= count) // Only its shadow lands where nothing was laid.
                landing->color = item->Get<Image>("Shadow")->color;
            Effect("effcet_foodshow");
            Show(landing);
            Plays(landing, "panzi/p_" + FoodDataManager::GetFoodName(mPortion.food));
            // Ends at the item's width: an item half as wide as the food's sprite gives a scale of
            // 0.5.
            TweenScale(landing->object(), item->Size().x / FoodSprite(mPortion.food)->Size().x, 0.8f);
            co_await Seconds(0.4);
            Hide(landing);
        }
        // With 3 asked and 5 laid, places 0 to 2 get shadow and picture, 3 and 4 picture and
        // surplus. With 2 laid, place 2 keeps its shadow alone.
        item->Child(Shadow)->SetActive(place < Asked());
        item->Child(Picture)->SetActive(place < count);
        item->Child(Surplus)->SetActive(place >= Asked());
    }
    // Set after the last landing, so until then it still holds the earlier count; a count of 12 is
    // kept as 10.
    shownCount = count;
    ShowCount(count);
}

Routine AddendArea::TwinkleFoodAnimation(int count)
{
    // Decides which places blink, from the smaller of the two numbers on: with 3 asked, 5 laid
    // makes places 3 and 4 blink as surplus, and 2 laid makes place 2 blink as missing.
    const bool isTooMany = count > Asked();
    Voice(isTooMany ? "zuri_79" : "zuri_78");

    // A reading may replace the items meanwhile, and the new ones are left alone.
    const std::vector<Ref<Object>> items(mItems.begin() + std::min<size_t>(std::min(count, Asked()), mItems.size()),
                                         mItems.end());
    // An empty `shown` equals none of the layers and so turns them all off. The check of `item`
    // skips those destroyed between two blinks.
    const auto showOnly = [&items](std::optional<Layer> shown) {
        for (const Ref<Object>& item : items)
            for (const Layer layer : {Shadow, Picture, Surplus, Frame})
                if (item)
                    item->Child(layer)->SetActive(layer == shown);
    };
    for (int blink = 0; blink < 2; ++blink) {
        showOnly(isTooMany ? Surplus : Frame);
        co_await Seconds(kTwinkleSeconds);
        showOnly(std::nullopt);
        co_await Seconds(kTwinkleSeconds);
    }
    // Leaves the places marked: surplus pieces by their surplus layer, missing ones by their
    // shadow.
    showOnly(isTooMany ? Surplus : Shadow);
}

void AddendArea::SetFoodShadowLight(bool active) const
{
    for (const Ref<Object>& item : mItems)
        item->Child(Frame)->SetActive(active);
}

} // namespace AnimalMath
