/*
 * Gives the runner's components their common helpers for events, words, puppets and small
 * animations. They keep no state of their own: the current question and game state come from
 * Data(), the outfit from Save(). A level must therefore be loaded before the current word is
 * asked about.
 */
#include "games/cardalphabet/runner/data/runner_words.h"

#include "engine/base/names.h"
#include "games/frame/packs/pack_picture.h"

namespace Zelto::CardAlphabet {
namespace {

constexpr float kWordPictureScale = 2;

} // namespace

void RunnerWords::Send(InternalEvt event, const EventArgument& argument)
{
    EventManager::SendMessage(event, argument);
}

bool RunnerWords::BeginsWord(std::string_view laid)
{
    // `laid` must be in small letters; an empty one matches every word.
    return LowerCase(Data().CurrentQuestion().word.text).starts_with(laid);
}

std::string RunnerWords::SoundOf(char letter)
{
    // Both 'b' and 'B' give "word_B_bb".
    return fmt::format("word_{0}_{1}{1}", Capital(letter), Small(letter));
}

Ref<Object> RunnerWords::Make(const Ref<Template>& original, const Ref<Object>& parent, std::string name)
{
    const Ref<Object> copy = original->Copy(parent);
    copy->name = std::move(name);
    return copy;
}

bool RunnerWords::HasRolledPast(const Object& object, float worldX)
{
    return Data().gameState == GAME_QUESTION && object.WorldPosition().x < worldX;
}

void RunnerWords::Dress(const Ref<Puppet>& character)
{
    // The outfit is set before the restart, so that the puppet starts again already wearing it.
    character->outfit = Save().SkinName();
    character->Restart();
}

void RunnerWords::Depict(const Word& word, const Ref<Puppet>& puppet, const Ref<Image>& picture)
{
    const bool isPuppet = Data().HasWordPuppets();
    puppet->SetActive(isPuppet);
    picture->SetActive(!isPuppet);
    // "Cat" loops "cat_idle", and no picture is loaded.
    if (isPuppet)
        return void(Plays(puppet, LowerCase(word.text) + "_idle", Looping));

    picture->object().SetScale(0); // or the last word's picture would show meanwhile
    // Without a sprite the scale stays 0, so a failed load leaves the picture invisible.
    const auto putUp = [picture](SpritePtr loaded) {
        picture->sprite = loaded;
        picture->SetNativeSize();
        picture->object().SetScale(loaded ? kWordPictureScale : 0);
    };
    LoadPackPicture<SpritePtr>(Data().GetResource(word.image), {picture.get(), putUp});
}

void RunnerWords::Swell(Prop prop, float most, float rest, float seconds, int times)
{
    const Sequence swelling;
    // Each swelling takes two tweens: 3 times in 1.2 seconds makes six of 0.2 each. `times` must
    // be at least 1, as it divides here.
    const float oneWay = seconds / float(2 * times);
    while (times-- > 0)
        swelling.Append(TweenScale(prop, most, oneWay)).Append(TweenScale(prop, rest, oneWay));
}

} // namespace Zelto::CardAlphabet
