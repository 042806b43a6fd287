/*
 * Plays the entry and exit of a title page as scale sequences.
 */
#include "shell/kit/pages/preface.h"

#include "engine/motion/tween.h"
#include "engine/scene/scene.h"

namespace Zelto {

COMPONENT(Preface);

void Preface::Show(Action doneCallback)
{
    Object &title = _Title->object(), &entrance = _Entrance->object();
    SetActive(true);
    // Both start from nothing, so the entrance stays unseen until the title has settled.
    title.SetScale(0);
    entrance.SetScale(0);
    if (Scene::Name() == "NatureMap")
        PlayDubAudioFromResource("Nature_title");

    // The fourth step goes from 1 to 1: a pause of 0.4 s before the entrance grows. The whole
    // takes 1.8 s.
    Sequence()
        .Append(TweenScale(title, 1.2f, 0.4f))
        .Append(TweenScale(title, 0.9f, 0.2f))
        .Append(TweenScale(title, 1, 0.2f))
        .Append(TweenScale(title, 1, 0.4f))
        .Append(TweenScale(entrance, 1.1f, 0.4f))
        .Append(TweenScale(entrance, 1, 0.2f))
        .OnComplete(std::move(doneCallback));
}

void Preface::Dismiss(Action doneCallback)
{
    const auto finish = [this, doneCallback] {
        // The callback comes first and still finds the page active.
        doneCallback();
        SetActive(false);
    };
    Sequence()
        .Append(TweenScale(_Title->object(), 0, 0.2f))
        .Join(TweenScale(_Entrance->object(), 0, 0.2f))
        .OnComplete({this, finish});
}

} // namespace Zelto
