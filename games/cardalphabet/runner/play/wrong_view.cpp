#include "games/cardalphabet/runner/data/runner_words.h"

namespace Zelto::CardAlphabet {

/// Four marks, one of which lights up at each CMD_WRONG_ANSWER. No shipped scene has it or sends that.
class WrongView final : public Component, private RunnerWords
{
    void OnCreated() override
    {
        for (size_t i = 0; i < wrongImgs.size(); ++i)
            wrongImgs[i] = Get<Image>(fmt::format("wrong{}", i));
        Listen(CMD_WRONG_ANSWER, {this, &WrongView::OnWrong});
    }

    void OnWrong(const EventArgument&)
    {
        if (wrongNum < wrongImgs.size())
            Show(wrongImgs[wrongNum++]);
    }

    std::array<Ref<Image>, 4> wrongImgs;
    size_t wrongNum = 0;
};

COMPONENT(WrongView);

} // namespace Zelto::CardAlphabet
