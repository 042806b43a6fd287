#pragma once

#include "engine/ui/image.h"
#include "games/books/frame/map/level_select.h"
#include "games/books/nature/frame/scenes.h"

namespace Zelto::Nature {

/// The scene "NatureLevel": the way through the book's landscapes, and the pictures with which it begins and ends.
class LevelScene final : public WithBooks<PictureBook::LevelSelect>
{
public:
    SpritePtr startSprite, endSprite;
    Ref<Object> ip;      ///< The cat of the end picture.
    Ref<Object> friends; ///< All who move in the start picture.
    FIELDS_AFTER(LevelSelect, startSprite, endSprite, ip, friends)

    LevelScene() : WithBooks("NatureMap") {}

    void TextScroll();

private:
    void OnCreated() override;
    void SetUp() override;
    std::optional<int> PageOfLevel(int index) const override;
    void OnEntering(int index) override;

    void Appear();
    void ShowPicture(SpritePtr picture, const std::string& voice, bool NatureBook::*wasPlayed);

    Ref<Image> plotImg;
    Ref<Object> textScrollView;
};

} // namespace Zelto::Nature
