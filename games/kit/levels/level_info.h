#pragma once

#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "foundation/prelude.h"

namespace GameNumberSpace {

using namespace engine;

/// The pop-up over a level's bubble, for the fishing and the tree game. Its caller copies it for each tap, fills it,
/// and says in `onPlay` how the level starts; it destroys itself, and shows the bubble again.
class LevelInfo final : public Component
{
public:
    Ref<Image> maskAlpha, playImage;
    Ref<Text> infoText, bestText, levelNumberText;
    Ref<Object> infoPanel, plusUI, multiplicationUI;
    std::vector<Ref<Object>> stars;
    SpritePtr playSprite; ///< Of a review level.
    FIELDS(maskAlpha, playImage, infoText, bestText, levelNumberText, infoPanel, plusUI, multiplicationUI, stars,
           playSprite)

    /// Runs half a second after the play button.
    Action onPlay;

    /// For fishing; game type 1 is addition. The caller hides the bubble.
    void SetInfo(int gameType, int levelId, std::string str, int star, int bestScore, Ref<Object> btn);
    /// For the tree game. The pop-up fills the bubble's scroll view, with its panel at the world height `y`.
    void SetAlphabetInfo(int levelId, std::string str, int star, int bestScore, Ref<Object> btn, float y,
                         bool isReview);

    void PlayGame();
    void Close();

private:
    /// The template's buttons send "PlayGame" and "Close".
    bool Perform(std::string_view operation) override;
    void Fill(int levelId, std::string str, int star, int bestScore, Ref<Object> btn);
    void PlayAnim();
    Routine Play();

    Ref<Object> bingBtn;
    float mSecondsToStay = 0; ///< After `onPlay`, for a scene that takes its time.
    bool mIsStarting = false;
};

} // namespace GameNumberSpace
