#pragma once

#include "games/frame/drawing/result/base_result_view.h"

namespace Zelto::Draw {

/// A level's result screen. Its photo is the level's picture of the album, with the
/// child's drawing in it.
class ResultView final : public BaseResultView
{
private:
    void OnCreated() override;
    void ShowResultSkele() override;
    void ShowQuestionPictures() override;
};

} // namespace Zelto::Draw
