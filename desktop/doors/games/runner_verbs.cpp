#include "desktop/play/verb.h"
#include "games/cardalphabet/runner/data/game_data_manager.h"

namespace desk {
namespace {

void SetWordsOfLevel(Words& words)
{
    using namespace engine;
    using namespace Zelto::CardAlphabet;
    const auto page = GameDataManager::GetInstance().GetPagePayload();
    if (!page)
        Fail("The runner's map has no pack yet");
    std::vector<Question>& questions = At(page->levels, words.Integer()).questions;
    questions.clear();
    while (!words.Done())
        questions.push_back({.word = {.text = words.Text()}});
}

const Verb kRunnerWords{"runner words", "LEVEL WORD...",
                        "on the runner's map: what this level asks for, whatever the pack has", Verb::Setting,
                        SetWordsOfLevel};

} // namespace
} // namespace desk
