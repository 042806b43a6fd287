/*
 * Runs the end of a game: a picture rises, its words are told, stars are awarded, and a button
 * closes the dialog. PictureResultDialog plays its part as a routine and leaves the telling to the
 * subclass's Tell. It then calls Finish, which chains ShowStars, the button and the caller's
 * callback, so that callback runs only after the click.
 */
#include "games/books/frame/dialogs/result_dialog.h"

#include "games/books/frame/dialogs/dimming.h"
#include "games/books/frame/dialogs/stars_controller.h"
#include "games/books/frame/scenes/book_scene.h"
#include "games/frame/packs/pack_picture.h"
#include "shell/kit/click_action.h"

namespace Zelto::PictureBook {
namespace {

constexpr Vec2 kOkButtonPlace{0, 200};
constexpr float kPictureRise = 900;

} // namespace

void ResultDialog::ShowStars(int newStars, Action callback) const
{
    // Without new stars the award object is not even activated, and the button comes at once.
    if (newStars <= 0)
        return callback();
    const Ref<StarsController> award = Get<StarsController>("StarController");
    award->SetActive(true);
    award->Show(newStars, std::move(callback));
}

StageWords::Speaking ResultDialog::Say(const std::string& name)
{
    return PlayDubAudioFromBook(Books(), this, name);
}

void ResultDialog::Finish(int newStars, Action doneCallback)
{
    // The callback is captured by value, because the click comes long after Finish has returned.
    const Action close{this, [this, doneCallback] {
                           SetActive(false);
                           doneCallback();
                       }};
    const auto offerButton = [this, close] {
        TweenAnchoredPosition(Get("Button_1"), kOkButtonPlace, 1);
        // Bound while the button is still sliding in, so a click counts before it has arrived.
        ClickAction::Bind(Get<Button>("Button_1"), close);
    };
    ShowStars(newStars, {this, offerButton});
}

void PictureResultDialog::Show(std::string img, std::string CNtext, std::string CNaudio, std::string ENtext,
                               std::string ENaudio, std::string DescAudio, int newStars, int, Action doneCallback)
{
    SetActive(true);
    // The routine takes its arguments by value, since it lives on after Show has returned and its
    // parameters are gone.
    Start(ShowThread(img, {CNtext, CNaudio, ENtext, ENaudio, DescAudio}, newStars, doneCallback));
}

Routine PictureResultDialog::ShowThread(std::string img, Words words, int newStars, Action doneCallback)
{
    const Ref<Image> picture = Get<Image>("FlyImage");
    const Ref<Text> text = Get<Text>("Text");
    const Ref<Particles> glow = Get<Particles>("ItemSparkleYellow");
    // Must be read before the picture is moved down, as the rise ends here.
    const Vec2 home = picture->object().AnchoredPosition();

    glow->Stop();
    text->text = words.ENtext;
    text->SetAlpha(0);
    Dim(Get<Image>("Mask"), 1);
    // An empty path is passed on as no path at all.
    LoadPackPicture(img.empty() ? std::nullopt : std::optional(img),
                    Callback<SpritePtr>(this, [picture](SpritePtr loaded) { picture->SetLoaded(loaded); }));
    FadeIn(picture, 0.8f).SetEase(Ease::InCubic);
    picture->object().SetAnchoredPosition(home - Vec2{0, kPictureRise});
    TweenAnchoredPosition(picture->object(), home, 2);
    // The rise takes 2 seconds, which leaves 0.4 of rest before the glow and the sound.
    co_await Seconds(2.4);

    glow->Play();
    PlayMinorEffectAudio("Au#_HL_38");
    FadeIn(text, 1);
    // Waits for the whole of Tell, so the stars cannot come before the words are over.
    co_await Tell(words, text);
    glow->Stop();
    Finish(newStars, doneCallback);
}

} // namespace Zelto::PictureBook
