/*
 * Checks that a random play of the real app complains about real faults and stays quiet about
 * harmless ones. Each sabotage is a function that is hooked to the loading of scenes. The test
 * builds the program in its own process, plays two preparing scripts undisturbed, adds the hook,
 * and compares the failure that the random play throws with the expected pattern.
 */
#include <gmock/gmock.h>

#include "desktop/app/program.h"
#include "desktop/app/trace.h"
#include "desktop/play/player.h"
#include "engine/scene/scene.h"
#include "engine/time/clock.h"
#include "engine/ui/image.h"
#include "engine/widgets/button.h"
#include "foundation/audio/audio_manager.h"

namespace desk {
namespace {

using namespace engine;

/// Something that is done to the real app whenever a scene has come up, and what a random play must then say.
struct Sabotage
{
    // An empty complaint fits only an empty text, so such a sabotage must go unnoticed, as
    // ACacheFillsLate must.
    const char *name, *complaint;
    // A plain function pointer, so the lambdas in the table can capture nothing; what has to last
    // between scenes is kept in static variables.
    void (*onSceneLoaded)();
};

void PrintTo(const Sabotage& sabotage, std::ostream* stream)
{
    *stream << sabotage.name;
}

/// Lays these objects over every scene but the home screen.
void CoverScene(std::string_view objects)
{
    if (Scene::Name() != "03.Home")
        Scene::Build(fmt::format("Cover [Canvas sortingOrder=999]\n  {}", objects));
}

const Sabotage kSabotages[] = {
    {"Exception", "*An error that nothing expects*A broken button*",
     [] {
         // A scene without this arrow gives null and is left as it is.
         if (const Ref<Object> arrow = Scene::Find("Arrows/LeftBtn"))
             arrow->Get<Button>()->onClick.Add([] { Fail("A broken button"); });
     }},
    {"MissingPicture", "*An error that nothing expects*Art/nothing*",
     [] { CoverScene("Picture [Image sprite=Art/nothing]"); }},
    {"NothingToTap", "*Nothing could be tapped for 60 s", [] { CoverScene("Sheet fill [Image]"); }},
    {"NoWayOut", "*have not led home", [] { CoverScene("Back fill [Image] [Button]"); }},
    {"CutSentence", "*was cut off, though nothing had happened*Au_UniverseMaster_2*",
     [] {
         const Ref<Zelto::AudioManager> audio = Zelto::AudioManager::GetInstance();
         // Sixty starts of the same sentence, one second apart, so that a new one comes while the
         // last is still being spoken.
         for (int time = 0; time < 60; ++time)
             audio->After(float(time), [audio] { audio->PlayDubAudioFromResource("Au_UniverseMaster_2"); });
     }},
    {"ObjectsPileUp", "*The number of objects keeps growing*", [] { Scene::KeepAcrossLoads(*Object::Make("Lost")); }},
    {"HeapGrows", "*The heap, in KB, keeps growing*",
     [] {
         // Being static, the hoard keeps its 200,000 bytes from each scene that loads, and nothing
         // frees them.
         static std::vector<std::string> hoard;
         hoard.emplace_back(200'000, 'x');
     }},
    {"ACacheFillsLate", "",
     [] {
         static std::vector<std::string> cache;
         // The same growth as in HeapGrows, but it ends when the clock reaches 420, and a heap
         // that settles is no leak.
         if (Clock::RealTime() < 420)
             cache.emplace_back(200'000, 'x');
     }},
};

class SabotagedRandomPlay : public testing::TestWithParam<Sabotage>
{
};

TEST_P(SabotagedRandomPlay, ComplainsOfFaultsOnly)
{
    const RunFolder folder;
    OpenTrace(false);
    Program program({.headless = true, .play = "stepped"}, folder);
    Player player({});
    player.Play(ReadScript("tests/play/ways/home.piece"), 0);
    player.Play(ReadScript("tests/play/random/bad_luck.piece"), 0);
    // Added only now, so that the scenes loaded by the two scripts above are spared.
    Scene::Loaded().Add(GetParam().onSceneLoaded);

    // Stays empty if the play ends well. Exceptions other than Failure are not caught here and
    // fail the test.
    std::string complaint;
    try {
        player.Play({ReadStep("fps 10", ""),
                     ReadStep("random play 400 seed 1 staying unseen likes LoginBtn Skip Arrows/LeftBtn", "")},
                    0);
    } catch (const Failure& failure) {
        complaint = failure.what();
    }
    EXPECT_TRUE(Matches(GetParam().complaint, complaint)) << complaint;
}

INSTANTIATE_TEST_SUITE_P(Desk, SabotagedRandomPlay, testing::ValuesIn(kSabotages));

} // namespace
} // namespace desk
