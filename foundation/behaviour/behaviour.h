#pragma once

#include "engine/scene/component.h"
#include "foundation/prelude.h"

/// Shortcuts on behalf of any component, which may be none. A Behaviour has them as members.
namespace Zelto::BehaviourExtension {

/// True for none, and for a component whose object is hidden. Its own enabled flag does not count.
bool IsInactive(const Ref<Component>& behaviour);

// These do nothing for an inactive component, and drop the action when it is inactive by the time it is due.

void WaitMoment(const Ref<Component>& behaviour, float seconds, Action action);
void PlayDubAudioFromResource(const Ref<Component>& behaviour, const std::string& name, Action action = {});
void PlayDubAudioFromFile(const Ref<Component>& behaviour, const std::string& path, Action action = {});
void PlayMajorEffectAudio(const Ref<Component>& behaviour, const std::string& name);
void PlayMinorEffectAudio(const Ref<Component>& behaviour, const std::string& name);

} // namespace Zelto::BehaviourExtension

namespace Zelto {

/// The base of pages and views. What it starts stays silent once the page is no longer shown:
///
///     WaitMoment(1.5f, [this] { PlayDubAudioFromResource("hello", {this, &Page::OnGreeted}); });
class Behaviour : public Component
{
public:
    /// An action, or a bare lambda, which then belongs to this behaviour.
    class Then
    {
    public:
        Then() = default;
        Then(std::nullptr_t) {}
        Then(Action action) : mAction(std::move(action)) {}
        template <class Owner, class Function>
        Then(Owner* owner, Function function) : mAction(owner, std::move(function))
        {
        }
        template <std::invocable Lambda>
        Then(Lambda lambda) : mAction(Unowned(std::move(lambda)))
        {
        }

        Action OwnedBy(Behaviour* owner) const { return {owner, mAction}; }

    private:
        Action mAction;
    };

    bool IsInactive() const { return IsLeaving() || !IsActive(); }

    /// Game time, and never in the same frame. Hiding the object ends the wait for good.
    void WaitMoment(float seconds, const Then& then);

    /// A voice of App/Audios/Dub. `then` runs when it ends or is cut, unless the object is hidden at that moment.
    void PlayDubAudioFromResource(const std::string& name, const Then& then = {});
    void PlayDubAudioFromFile(const std::string& path, const Then& then = {});
    /// Effects of App/Audios/Effect.
    void PlayMajorEffectAudio(const std::string& name);
    void PlayMinorEffectAudio(const std::string& name);

    // These work for a hidden page too.
    static void StopDubAudio();
    static void StopMinorEffectAudio();
    static bool IsDubAudioPlaying();
};

} // namespace Zelto
