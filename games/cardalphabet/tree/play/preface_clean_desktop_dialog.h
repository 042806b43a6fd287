#pragma once

#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "games/cardalphabet/tree/data/tree_words.h"
#include "games/kit/pause/patience.h"
#include "recognition/services/card_service.h"

namespace Zelto::Card {

/// Sees to it that the table is empty before a question. The first time in a scene it shows where the cards belong;
/// after that it asks for them to be taken away.
class PrefaceCleanDesktopDialog final : public Component, private Alphabet::TreeWords
{
public:
    Ref<Text> tipsText;
    Ref<Image> imageArea, imageClear, imageCard1, imageCard2, imageCard3, imageHand;
    bool bAreaTips = true; ///< The introduction of the area is still to come, or running.
    FIELDS(tipsText, imageArea, imageClear, imageCard1, imageCard2, imageCard3, imageHand, bAreaTips)

    /// The action runs if the dialog itself has seen the table empty twice.
    void Show(Action closeCallback);
    /// Arms or disarms the check, and with it the card service.
    void SetCheck(bool check);
    /// Whether the check is armed. If so, this brings up an introduction that is still to come.
    bool GetCheck();
    bool GetIsAreaTips() const { return bAreaTips; }
    bool IsArmed() const { return bCheckDesk; }

private:
    void OnCreated() override;
    void OnFrame() override;
    void OnHidden() override;

    void ApplyLook();
    void IntroduceArea();
    void OnCard(const std::vector<CardService::Card>& cards);
    void OnClosed();

    Patience mPatience;
    int mCleanCount = 0;
    Action mCloseCallback;
    bool bCheckDesk = false;
    bool bClean = false; ///< It is up with the look of the area, whose introduction has ended.
};

} // namespace Zelto::Card
