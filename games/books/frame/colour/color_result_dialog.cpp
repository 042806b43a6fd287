/*
 * Plays the closing scene in which the photo rises, is named and moves to its place on the wall.
 * ShowColorResult activates the dialog and starts one routine that runs the steps in order,
 * handing over to the subclass's Tell in the middle and to Finish at the end. The pictures load
 * through callbacks while the scene already runs. ColorPanel::Instance has to be set, as the
 * wall's picture comes from its game.
 */
#include "games/books/frame/colour/color_result_dialog.h"

#include "games/books/frame/colour/color_panel.h"
#include "games/books/frame/dialogs/dimming.h"
#include "games/frame/packs/pack_picture.h"

namespace Zelto::PictureBook {
namespace {

constexpr float kPhotoRise = 750, kCatHeight = -300;

} // namespace

Rect ColorResultDialog::PlaceInBackground(const Geometry& answerRectPoints, Vec2 wallSize)
{
    // Corners 0 and 2 are opposite ones, and fewer than three mean the whole wall.
    const Geometry corners = answerRectPoints.size() >= 3 ? answerRectPoints : Geometry{{0, 0}, {1, 0}, {1, 1}};
    // Page fractions grow downwards and the wall's y grows upwards, hence the minus signs. On a
    // wall of 1000 by 500, corners (0.2, 0.3), (0.6, 0.3) and (0.6, 0.7) give (200, -350) and
    // (600, -150).
    return {wallSize * Vec2{corners[0].x, -corners[2].y}, wallSize * Vec2{corners[1].x, -corners[0].y}};
}

void ColorResultDialog::ShowColorResult(std::string img, BookPage::Answer answer, int newStars, Action doneCallback)
{
    SetActive(true);
    Start(ShowColorResultThread(std::move(img), std::move(answer), newStars, std::move(doneCallback)));
}

Routine ColorResultDialog::ShowColorResultThread(std::string img, BookPage::Answer answer, int newStars,
                                                 Action doneCallback)
{
    const Ref<Image> photo = Get<Image>("BG/FlyImageParent/FlyImage");
    const Ref<Text> text = Get<Text>("Text");
    const Ref<Particles> glow = Get<Particles>("ItemSparkleYellow");
    const Rect place = PlaceInBackground(answer.answerPositionInBackground, BGImage->object().Size());
    // Read before the photo is moved down, since the rise has to end here.
    const Vec2 home = photo->object().AnchoredPosition();
    const auto keepPhoto = [photo, place](SpritePtr loaded) {
        photo->SetLoaded(std::move(loaded));
        photo->object().SetSize(place.Size());
    };
    const auto keepWall = [this](SpritePtr loaded) { BGImage->SetLoaded(std::move(loaded)); };

    LoadPackPicture(img.empty() ? std::nullopt : std::optional(img), Callback<SpritePtr>(this, keepPhoto));
    ColorPanel::Instance->GetGameScene().LoadAnswerBackgroundImage(0, {this, keepWall});
    StageWords::Hide(BGImage, FrameImage);
    glow->Stop();
    text->text = answer.answerENText;
    FadeIn(text, 1);
    Dim(Get<Image>("Mask"), 1);
    PlayDubAudioFromResource("Au_2_i1");
    photo->object().SetAnchoredPosition(home - Vec2{0, kPhotoRise});
    FadeIn(photo, 0.8f).SetEase(Ease::InCubic);
    TweenAnchoredY(photo->object(), home.y, 2);
    // As long as the rise, so that glow and telling begin when the photo has arrived.
    co_await Seconds(2);

    glow->Play();
    PlayMinorEffectAudio("Au#_HL_38");
    // The wall stays hidden until the subclass has finished telling, so the length of this step is
    // up to it.
    co_await Tell(answer, text);

    StageWords::Show(BGImage);
    TweenScale(BGImage->object(), 1, 1);
    co_await TweenScale(text->object(), 0, 1);

    glow->Stop();
    StageWords::Show(detectivObj);
    TweenAnchoredY(detectivObj, kCatHeight, 1);
    co_await TweenAnchoredPosition(photo->object(), place.Center(), 2);

    StageWords::Show(FrameImage);
    co_await FadeIn(FrameImage, 1);
    StageWords::Hide(BGImage->Get("Image"));
    Finish(newStars, doneCallback);
}

} // namespace Zelto::PictureBook
