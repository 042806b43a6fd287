#pragma once

#include <array>
#include <map>

#include "engine/puppet/puppet_data.h"
#include "engine/puppet/track.h"
#include "engine/ui/graphic.h"

namespace engine {

/// A figure with named animations, standing on its object's origin. It stands still while it is hidden.
/// Track 0 carries the body; a higher track takes over what its animation touches.
class Puppet : public Graphic
{
public:
    std::shared_ptr<PuppetData> figure;
    std::string animation; ///< The first one.
    bool loop = false;
    float phase = 0;     ///< How far into the first animation it starts, 0 to 1, so that neighbours are out of step.
    bool framed = false; ///< The object's rectangle becomes that of the drawing, for a figure that is tapped.
    float timeScale = 1;
    /// Wears the pose of the animation "outfit-NAME" under whatever plays. A change shows from the next Restart.
    std::string outfit;
    FIELDS_AFTER(Graphic, figure, animation, loop, phase, framed, timeScale, outfit)

    // A name that does not exist is logged and changes nothing; its entry completes in the next frame.

    /// Replaces at once what plays and waits on the track.
    TrackEntry Play(std::string_view name, bool looped = false, int track = 0);
    TrackEntry Loop(std::string_view name, int track = 0) { return Play(name, true, track); }
    /// Once, from so many seconds into the animation. That pose shows also at time scale 0.
    TrackEntry PlayFrom(std::string_view name, float seconds, int track = 0);
    /// Loops only the stretch between these seconds of the animation.
    TrackEntry LoopStretch(std::string_view name, float from, float to, int track = 0);
    /// Starts `delay` after the start of the entry before it; without one, at the end of that entry's running cycle.
    TrackEntry Queue(std::string_view name, bool looped = false, float delay = 0, int track = 0);

    /// Empties the track and goes back to the figure as it was drawn, at once or over some time.
    void Clear(int track = 0, float fadeSeconds = 0) { At(mTracks, track).Clear(fadeSeconds); }
    /// Empties the track and keeps its last pose.
    void Freeze(int track = 0) { Clear(track, INFINITY); }
    /// Freezes the track in the pose that the animation has after this share of its length.
    void Hold(std::string_view name, float share, int track = 0);
    /// Clears all tracks and starts afresh with `figure`, `outfit`, `animation` and `loop` as they now are.
    void Restart();

    /// Empty and 0 on an empty track.
    std::string Current(int track = 0) const;
    float CurrentLength(int track = 0) const;
    float CurrentTime(int track = 0) const { return At(mTracks, track).Time(); }
    float Length(std::string_view name) const;
    bool Has(std::string_view name) const { return mData && mData->figure().FindAnimation(name); }
    std::vector<std::string> Names() const;

    /// Replaces the first atlas picture of all puppets that share this one's figure.
    void SetSkin(TexturePtr skin) const;

    /// Of a part that wears the skin: which rectangle of it, and where that lies on the figure at rest.
    const Figure::Piece& PieceOf(std::string_view part) const;
    /// From now on the part is drawn so much larger, with its joint at that place of the figure at rest.
    void Seat(std::string_view part, Vec2 place, float scale);
    /// From now on its part's picture lies there on the figure at rest. The part moves it as before.
    void Lay(const Figure::Piece& piece, const Rect& place) { mLaid[piece.part] = place; }
    Rect PlaceOf(const Figure::Piece& piece) const;

    /// The place of a part among those of Pose(); fails for a name that the figure lacks.
    int PartNamed(std::string_view name) const;
    /// Where each of the figure's parts is now.
    std::vector<Figure::Placement> Pose() const;
    void Draw(Painter& painter, const Placed& placed) override;

protected:
    void OnBuilt() override;
    void OnCopied(const Component& original) override;
    void OnShown() override;
    void OnDestroyed() override;

private:
    friend void AdvancePuppets();
    const Animation* Named(std::string_view name) const;

    std::shared_ptr<PuppetData> mData; ///< The `figure` of the last restart, into which the tracks point.
    const Animation* mOutfit = nullptr;
    // By the part's place.
    std::map<int, PartPose> mSeats;
    std::map<int, Rect> mLaid;
    std::array<Track, 3> mTracks;
    bool mIsListed = false;
};

} // namespace engine
