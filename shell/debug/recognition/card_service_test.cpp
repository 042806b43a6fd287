/*
 * Recognises cards of one set at a time and lists their texts. The service and the large preview
 * run while the panel is shown. A start, a finished picture, the cards and a failure each arrive
 * through their own callback, three of which go straight to helpers of ServicePanel.
 */
#include "engine/widgets/button.h"
#include "recognition/services/card_service.h"
#include "shell/debug/recognition/service_panel.h"

namespace Test {

/// Lists the cards of one set. Its button goes on to the next set.
class CardServiceTest final : public ServicePanel
{
    // The order here is the order in which the button goes through the sets. Type and caption
    // stand together, so a new set needs just one new row.
    static constexpr struct
    {
        CardService::CardType type;
        const char* caption;
    } kModes[] = {{CardService::CardType::CARD_EN52, "字母模式"},
                  {CardService::CardType::CARD_PINYIN64, "拼音模式"},
                  {CardService::CardType::CARD_NUMBER16, "数字模式"}};

    void OnCreated() override
    {
        Listen(CardService::AddOnDetectStartedCallback, CardService::RemoveOnDetectStartedCallback,
               {this, &CardServiceTest::SayStarted});
        Listen(CardService::AddOnDetectFinishedCallback, CardService::RemoveOnDetectFinishedCallback,
               {this, &CardServiceTest::ShowCardPicture});
        Listen(CardService::AddOnCardCallback, CardService::RemoveOnCardCallback, {this, &CardServiceTest::OnCards});
        Listen(CardService::AddOnExceptionCallback, CardService::RemoveOnExceptionCallback,
               {this, &CardServiceTest::SayFailure});
        Get<Button>("Button")->onClick.Add({this, &CardServiceTest::OnClickMode});
    }

    void OnShown() override
    {
        CardService::Enable();
        ShowPreview(kLargePreview);
    }

    void OnHidden() override
    {
        CardService::Disable();
        HidePreview();
    }

    void OnClickMode()
    {
        // Wraps round at the end of the table: 0, 1, 2 and then 0 again. The first click therefore
        // goes to the second row.
        mMode = (mMode + 1) % std::size(kModes);
        CardService::SetCardType(kModes[mMode].type);
        Get<Text>("Button/Text")->text = kModes[mMode].caption;
    }

    void OnCards(const std::vector<CardService::Card>& cards)
    {
        std::string lines;
        for (const CardService::Card& card : cards)
            lines += card.text + "\n";
        // Tests the cards and not the text, so a card with an empty text still counts as found.
        Say(cards.empty() ? "未识别到卡片！" : lines);
    }

    size_t mMode = 0;
};

COMPONENT(CardServiceTest);

} // namespace Test
