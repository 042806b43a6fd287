#pragma once

#include "games/animalmath/kit/zoo_words.h"
#include "games/kit/pause/patience.h"

namespace AnimalMath {

/// A panel "Bg" that slides up, on which the keeper, "Bg/Skeleton", says and shows something. It plays as soon as it
/// is made. With an `animation` it is a reminder, which shows that three times and goes; without, it stays, and speaks
/// again after a long silence.
class KeeperDialog : public Component, protected ZooWords
{
public:
    std::string voice, animation;
    float playSeconds = 0; ///< For each time; the animation's length unless given.
    float restY = 0;
    FIELDS(voice, animation, playSeconds, restY)

    /// A copy of AnimalMath/Prefabs/UI/NAME.
    static Ref<KeeperDialog> Open(std::string_view name, Ref<Object> parent);

    /// Slides up anew, to say and show something else.
    void Replay(Name loop, Name newVoice);
    /// Slides out, and is then destroyed. Its sentence is cut, unless that still holds.
    void Close(bool speaksOn = false);
    bool IsClosing() const { return mIsClosing; }
    /// It is still sliding in.
    bool IsAboutToSpeak() const { return !mHasSpoken && !mIsClosing; }
    virtual void Speak() { Voice(voice); }

protected:
    virtual Routine Play();
    void SpeakFirst();
    Ref<Puppet> Keeper() const { return Get<Puppet>("Bg/Skeleton"); }

private:
    void OnCreated() override { Start(Play()); }
    void OnFrame() override;

    Patience mPatience;
    bool mHasSpoken = false, mIsClosing = false;
};

/// The keeper tells what is wrong with the cards, for as long as one lies on the board that has no business there.
class GamePlayTipsDialog final : public KeeperDialog
{
public:
    struct Lesson
    {
        std::string animation;
        std::vector<std::string> voices;
    };

    /// Takes the place of `dialog` at once, among the children of `host`. False if that says the same already, if it
    /// can go on with these words, or if it is leaving. Who has done something about it, and not enough, hears the same
    /// once more.
    static bool Teach(Ref<GamePlayTipsDialog>& dialog, Component& host, Lesson lesson, bool hasChanged);

    /// Cuts the voice that is speaking, too, and says nothing more.
    void Dismiss();
    void Speak() override { SpeakFrom(0); }

private:
    Routine Play() override;
    Routine SpeakOnceMore();
    void SpeakFrom(size_t sentence);

    Lesson mLesson;
    TaskHandle mRepetition;
};

} // namespace AnimalMath
