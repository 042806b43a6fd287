#pragma once

#include "foundation/graphics/polygon_drawer.h"
#include "games/books/frame/data/draw_payloads.h"
#include "games/books/frame/drawing/drawing_panel.h"

namespace Zelto::PictureBook {

/// The screen of the colour game. After each photo a brush gives every field that is newly coloured in its true
/// colours. A field stays coloured, whatever later photos show.
class ColorPanel : public DrawingPanel
{
public:
    enum class BookState
    {
        LeftToRight,
        ShowSupport,
        ShowAnswer,
        Tip,
        AnswerFailed,
        AnswerSuccess,
        RightToLeft
    };

    static inline Ref<ColorPanel> Instance;

    float drawValue = 0.7f; ///< The least score of a field that counts as coloured.
    FIELDS(drawValue)

    void AttachGameScene(Ref<DrawingGame> scene, Action doneCallback) override;
    DrawingGame& GetGameScene() const { return *mGameScene; }
    bool IsAllFinished() const { return isAllFinished; }
    int GetCurrentStars() const;
    /// The page rises into the screen, or slides to its left or its right end.
    Routine SetBookState(BookState state);

protected:
    void OnCreated() override;
    void OnStarted() override;

    /// Shows the page in colour for a while, which is then hidden.
    virtual Routine Present() = 0;
    /// The cat jumps up, and as it lands the coloured picture begins to fade in.
    Routine JumpIn(float rise, std::string_view animation);
    virtual Routine ShowQuestion();

private:
    void ShowSupport() override { Start(Introduce()); }
    void OnNextButtonClick() override;
    Routine FollowCompanion() override;
    Name CameraVoice() const override { return isAllFinished ? "Au_IP1_65" : DrawingPanel::CameraVoice(); }
    Name TaskVoice() const override { return "Au_IP1_42c"; }
    Routine Remind() override;
    Routine Introduce();
    void ShowTakePictureButton();
    void TakePicture();
    Routine OnColoured(ColorPayload result);
    Routine DrawPolygons(std::vector<int> areas);
    void ShowResult();
    bool IsRevealed(int area) const { return std::ranges::count(qualifiedPartIndex, area); }

    Ref<Varnoki::PolygonDrawer> mPolygonDrawer;
    Ref<Object> mRedHeart;
    ColorQuestionPayload mColorPayload;
    std::vector<int> qualifiedPartIndex; ///< The places of the revealed fields among the page's valid areas.
    std::string mPhoto;
    bool isAllFinished = false;

public:
    // Nothing calls what follows.
    /// A heart flies from this point of the page into the score display.
    void ShowRedHeart(float x, float y, int increaseScore, Action action);
};

} // namespace Zelto::PictureBook
