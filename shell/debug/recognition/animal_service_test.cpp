/*
 * Tries the two boards of the animal service in one panel. Showing the panel enables the service
 * and hiding it disables it, while the button swaps the board in between. Puzzle results, food
 * cards and exceptions each have their own handler, and all of them write to the same text.
 */
#include "engine/widgets/button.h"
#include "foundation/app/host_values.h"
#include "recognition/services/animal_service.h"
#include "shell/debug/recognition/service_panel.h"

namespace Test {

/// Judges the puzzle board, or lists the cards on the feeding board. Its button changes between the two.
class AnimalServiceTest final : public ServicePanel
{
    // The service takes its board as a string, both in Enable and in SetBoardId.
    static constexpr char kPuzzleBoard[] = "0", kFeedingBoard[] = "1";

    void OnCreated() override
    {
        Listen(AnimalService::AddOnPuzzleCallback, AnimalService::RemoveOnPuzzleCallback,
               {this, &AnimalServiceTest::OnPuzzle});
        Listen(AnimalService::AddOnFeedCallback, AnimalService::RemoveOnFeedCallback,
               {this, &AnimalServiceTest::OnFeed});
        Listen(AnimalService::AddOnExceptionCallback, AnimalService::RemoveOnExceptionCallback,
               {this, &AnimalServiceTest::OnException});
        Get<Button>("Mode")->onClick.Add({this, &AnimalServiceTest::OnClickMode});
    }

    void OnShown() override
    {
        if (HostValues::DEBUG)
            ShowPreview();
        AnimalService::Enable(kPuzzleBoard);
    }

    void OnHidden() override
    {
        if (HostValues::DEBUG)
            HidePreview();
        AnimalService::Disable();
    }

    // Sends the board being changed to, then turns the flag over. With isPuzzle true the first
    // click sends "1" and leaves the flag false.
    void OnClickMode()
    {
        AnimalService::SetBoardId(isPuzzle ? kFeedingBoard : kPuzzleBoard);
        isPuzzle = !isPuzzle;
    }

    void OnPuzzle(const AnimalService::PuzzleResult& result)
    {
        // A result may still arrive after the panel was hidden, and is dropped.
        if (!IsActive())
            return;
        // On a failed puzzle, hasCard tells whether a card was seen at all.
        if (result.puzzleState == 1)
            Say("拼图成功！", kGreen);
        else
            Say(fmt::format("拼图失败： {}", result.hasCard == 1 ? "有卡片！" : "无卡片！"), kRed);
    }

    void OnFeed(const std::vector<AnimalService::FoodCard>& cards)
    {
        if (cards.empty())
            return Say("未发现食物卡片！", kRed);
        std::string lines;
        for (const AnimalService::FoodCard& card : cards)
            lines += fmt::format("卡片：{}\n", card.text);
        Say(lines, kGreen);
    }

    void OnException(ExceptionType type, ExceptionCode code, const std::string& message)
    {
        // Set first, because neither SayFailure nor the Say with one argument touches the colour.
        // Without it the text would keep the green of an earlier success.
        Get<Text>("Text")->color = kRed;
        // Network and server failures have shared texts. Only the pipeline's codes are told apart
        // here.
        if (type != ExceptionType::TYPE_SERVICE_PIPELINE)
            SayFailure(type, code, message);
        else if (code == ExceptionCode::SERVICE_PIPELINE_NO_BOOK)
            Say("异常：没有放板子！");
        else if (code == ExceptionCode::SERVICE_PIPELINE_NO_MATCH_PAGE)
            Say("异常：板子放错啦！");
        else
            Say("异常：" + message);
    }

    bool isPuzzle = true;
};

COMPONENT(AnimalServiceTest);

} // namespace Test
