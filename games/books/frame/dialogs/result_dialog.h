#pragma once

#include "engine/particles/particles.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "foundation/behaviour/behaviour.h"
#include "games/books/frame/data/series.h"
#include "games/kit/story/story_words.h"

namespace Zelto::PictureBook {

/// What every result dialog ends with. Its parts are "StarController" and "Button_1".
class ResultDialog : public Behaviour
{
public:
    /// Awards them; for none it calls back at once.
    void ShowStars(int newStars, Action callback) const;

protected:
    virtual Series& Books() const = 0;

    /// A voice of the current page.
    StageWords::Speaking Say(const std::string& name);
    /// The stars, and then the button, which hides the dialog and calls back.
    void Finish(int newStars, Action doneCallback);
};

/// The picture of what was found rises, and is named (Books/PictureResult).
class PictureResultDialog : public ResultDialog
{
public:
    /// `img` is a full path; the voices are files of the current page.
    void Show(std::string img, std::string CNtext, std::string CNaudio, std::string ENtext, std::string ENaudio,
              std::string DescAudio, int newStars, int oldStars, Action doneCallback);

protected:
    struct Words
    {
        std::string CNtext, CNaudio, ENtext, ENaudio, DescAudio;
    };

    /// From the moment when the picture has risen. The text shows the English word so far.
    virtual Routine Tell(Words words, Ref<Text> text) = 0;

private:
    Routine ShowThread(std::string img, Words words, int newStars, Action doneCallback);
};

} // namespace Zelto::PictureBook
