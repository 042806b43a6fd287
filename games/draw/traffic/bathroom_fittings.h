#pragma once

#include "games/frame/drawing/drawing_words.h"
#include "games/frame/drawing/level_view.h"

namespace Zelto::Draw {

/// All that moves in the bathroom but the bear. Held by whoever works the room: the view itself, or BGView.
struct BathroomFittings : private DrawingWords
{
    static constexpr float kScroll = -900;

    BathroomFittings() = default;
    /// Finds them under the stage "BG".
    explicit BathroomFittings(Object& stage);

    /// The room's noises lie among the voices.
    static void Noise(std::string_view name);

    void Rest() const;
    void Scroll() const;
    void Press(GameType page) const;
    void PressFourTimes() const;
    /// Draws the curtain from the picture of what the view's page asks for.
    void ShowRealToilet(const LevelView& view, GameQuestion question) const;
    void ShowToilet() const;
    /// The drawn shower comes down and looks around, until it pours.
    void ShowShower() const;
    Routine ToiletOnOffTwice() const;
    void StartShower() const;
    void StopShower() const;

    Ref<Object> roomBg;
    Ref<Puppet> btn1, btn2; ///< For the toilet and for the shower. The animations of each are named after the other.
    Ref<Puppet> toilet, toilet1; ///< With the child's drawing, and with the page's picture.
    Ref<Puppet> curtain;         ///< Hides the bear too.
    Ref<Puppet> toiletEffect;
    Ref<Puppet> shower, newShower; ///< Pouring, and before and after that. They wear one drawing.
    Ref<Object> barePipe;          ///< Until the shower comes, which has its own.
};

} // namespace Zelto::Draw
