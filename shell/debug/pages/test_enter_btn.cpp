/*
 * Looks up the operation that a button sends in a table, and loads the scene that belongs to it.
 * Entries that need the catalogue first have it refreshed by a SyncResources page, and enter the
 * scene as its follow-up.
 */
#include "shell/debug/pages/test_enter_btn.h"

#include "engine/scene/scene.h"
#include "shell/catalogue/sync_resources.h"

namespace {

constexpr struct TestEntry
{
    std::string_view operation, scene;
    bool needsCatalogue;
} kTestEntries[] = {
    {"EnterAnimalPuzzle", "AnimalMap", false},  {"EnterAnimalMath", "AnimalMathMap", false},
    {"EnterNature", "NatureMap", true},         {"EnterDraw", "DrawMap", true},
    {"EnterDrawRENK", "DrawRENKMap", true},     {"EnterNumber", "CardNumberMap", true},
    {"EnterAlphabet", "CardAlphabetMap", true},
};

} // namespace

COMPONENT(TestEnterBtn);

bool TestEnterBtn::Perform(std::string_view operation)
{
    const auto entry = std::ranges::find(kTestEntries, operation, &TestEntry::operation);
    if (entry == std::end(kTestEntries))
        return false;

    // Holds a pointer into the static table, which stays valid however late the refresh calls it.
    // The event goes out before the load, while Name() still tells the old scene.
    const auto enter = [entry] {
        sOnLeavingScene.Send(engine::Scene::Name());
        engine::Scene::Load(entry->scene);
    };
    if (entry->needsCatalogue)
        RefreshCatalogue({this, enter});
    else
        enter();
    // Means that the operation is known, not that the scene has been entered.
    return true;
}

void TestEnterBtn::RefreshCatalogue(engine::Action then)
{
    using namespace engine;
    // The nearest ancestor with a fitting PageGroup wins. The page may be hidden.
    for (Ref<Object> ancestor = object().Parent(); ancestor; ancestor = ancestor->Parent())
        if (const Ref<Object> pages = ancestor->Find("PageGroup"))
            if (const auto page = pages->FindInTree<Zelto::SyncResources>(Hidden::Include))
                return page->launch(std::move(then), true);
    Fail("No PageGroup above {} holds a SyncResources page", object().Path());
}
