#pragma once

#include "games/frame/drawing/result/base_result_view.h"

namespace Zelto::DrawRENK {

/// A level's result screen. Its photo shows the one, two or three drawings of this play.
class ResultView final : public Draw::BaseResultView
{
private:
    void OnCreated() override;
    void OnStoryEnded() override;
    void ShowResultSkele() override { Start(LoadPaintingData()); }
    void ShowQuestionPictures() override;

    Routine LoadPaintingData();

    std::vector<std::string> userPaintingsList;
};

} // namespace Zelto::DrawRENK
