#pragma once

#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "foundation/prelude.h"

namespace Zelto::PictureBook {

/// The large card that grows out of the question's, to repeat the question or to name what was found.
class AnswerPanel final : public Component
{
public:
    // The question's card, and what is on it.
    Ref<Object> card;
    Ref<Text> cardText;
    Ref<Image> cardPicture;
    FIELDS(card, cardText, cardPicture)

    /// Appears on the card with what that shows, and grows to its own place in a second.
    void ResizeAndStartMove();
    /// Without `needMove` word and picture shrink where they are. It stays shown.
    void RestoreBigImageToSmall(bool needMove) const;

    /// It hops twice.
    void ShowWord(const std::string& word) const;
    void ShowRealImage(SpritePtr picture) const;

    Ref<Text> Word() const { return Get<Text>("answer"); }
    Ref<Image> Picture() const { return Get<Image>("answerImage"); }
    Ref<Image> RealImage() const { return Get<Image>("realImage"); }

private:
    struct Part
    {
        Ref<Object> large, small;
        Vec3 place; ///< Local, as laid out.
        Vec2 size;
    };

    void OnCreated() override;
    float SmallWordScale() const;

    std::vector<Part> mParts; ///< The panel itself comes first.
};

} // namespace Zelto::PictureBook
