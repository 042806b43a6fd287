/*
 * Plays a figure's animations on several tracks and draws the result. Restart puts the public
 * fields into effect, AdvancePuppets moves the tracks on, and Pose lays the tracks, the outfit and
 * the seats over each other whenever it is asked, without keeping the result. The tracks and the
 * outfit point into the figure of mData, so mData may change only together with them, as it does
 * in Restart and OnCopied.
 */
#include "engine/puppet/puppet.h"

#include "engine/base/log.h"
#include "engine/gfx/painter.h"
#include "engine/time/clock.h"
#include "engine/time/frame.h"

namespace engine {

COMPONENT(Puppet);

/// Puppets also come in downloaded bundles, and every cycle that a frame passes has its completion.
constexpr float kFastestPuppet = 100;

constexpr std::string_view kOutfitPrefix = "outfit-";

/// All that have ever been shown and still live, in that order.
static std::vector<Ref<Puppet>> sPuppets;

/// What the outfit moves adds up with the animations; where they show or hide a part, they win.
static void PutOn(const Animation& outfit, std::vector<PartPose>& poses)
{
    // Kept because Sample can overwrite the visibility that the tracks have set.
    const std::vector<PartPose> played = poses;
    // An outfit counts with the pose at its end.
    outfit.Sample(outfit.length, poses);
    for (std::size_t part = 0; part < poses.size(); ++part)
        if (played[part].visibility != PartPose::Visibility::AsDrawn)
            poses[part].visibility = played[part].visibility;
}

void AdvancePuppets()
{
    std::erase_if(sPuppets, [](const Ref<Puppet>& puppet) { return !puppet; });
    // By number, since completions may show further puppets.
    for (std::size_t place = 0; place < sPuppets.size(); ++place) {
        Puppet* puppet = sPuppets[place].get();
        // Asked again between completions in Track::Advance, since a handler may hide or disable
        // the puppet.
        const std::function<bool()> plays = [puppet] {
            return puppet && !puppet->IsLeaving() && puppet->IsActive() && puppet->IsEnabled();
        };
        // A frame of 0.02 seconds at a time scale of 500 counts as 2 seconds, not 10.
        const double seconds = plays() ? double(Clock::FrameTime()) * std::min(puppet->timeScale, kFastestPuppet) : 0;
        if (seconds > 0)
            for (Track& track : puppet->mTracks)
                track.Advance(seconds, plays);
    }
}

static const FrameWork kPuppetWork(Phase::Puppets, AdvancePuppets);

void Puppet::OnBuilt()
{
    // Data taken over in OnCopied comes with running tracks, which Restart would clear.
    if (!mData)
        Restart();
    if (framed && mData) {
        const Rect& frame = mData->figure().frame;
        object().SetSize(frame.Size());
        // Puts the pivot on the figure's origin: a frame from -50 to 150 in x has a width of 200
        // and a pivot of 0.25.
        object().SetPivot({-frame.min.x / frame.Size().x, -frame.min.y / frame.Size().y});
    }
}

void Puppet::OnCopied(const Component& original)
{
    const auto& other = static_cast<const Puppet&>(original);
    mData = other.mData;
    // Stays valid, since both puppets share the data it points into.
    mOutfit = other.mOutfit;
    mSeats = other.mSeats;
    mLaid = other.mLaid;
    for (std::size_t track = 0; track < mTracks.size(); ++track)
        mTracks[track].TakeOver(other.mTracks[track]);
}

void Puppet::OnShown()
{
    if (!std::exchange(mIsListed, true))
        sPuppets.push_back(this);
    // A pose from before the puppet was hidden must not glide into the next one.
    for (Track& track : mTracks)
        track.Cut();
}

void Puppet::OnDestroyed()
{
    // Marks the entries as dropped, which ends the waits on them.
    for (Track& track : mTracks)
        track.Clear(0);
}

void Puppet::Restart()
{
    mData = figure;
    // Both go by part numbers, which can mean other parts in another figure.
    mSeats.clear();
    mLaid.clear();
    for (Track& track : mTracks) {
        // Old entries point into the former figure, so they must go before Play can sample them
        // for a glide.
        track.Clear(0);
        track.parts = mData ? mData->figure().parts.size() : 0;
    }
    mOutfit = outfit.empty() ? nullptr : Named(std::string(kOutfitPrefix) + outfit);
    // A phase of 0.25 starts a first animation of 4 seconds at second 1.
    if (const Animation* first = animation.empty() ? nullptr : Named(animation))
        mTracks[0].Play(*first, loop, Clamp01(phase) * first->length);
}

const Animation* Puppet::Named(std::string_view name) const
{
    const Animation* found = mData ? mData->figure().FindAnimation(name) : nullptr;
    if (!mData)
        LogError("Puppet {} has no figure, so it has no animation \"{}\"", object().Path(), name);
    else if (!found && !mData->IsStandIn())
        LogError("Puppet {} has no animation \"{}\"", mData->Path(), name);
    return found;
}

TrackEntry Puppet::Play(std::string_view name, bool looped, int track)
{
    const Animation* found = Named(name);
    return found ? At(mTracks, track).Play(*found, looped) : Track::Missing();
}

TrackEntry Puppet::PlayFrom(std::string_view name, float seconds, int track)
{
    const Animation* found = Named(name);
    return found ? At(mTracks, track).Play(*found, false, std::clamp(seconds, 0.f, found->length)) : Track::Missing();
}

void Puppet::Hold(std::string_view name, float share, int track)
{
    // A share of 0.5 of 3 seconds plays from 1.5; the Freeze after it drops the entry but keeps
    // its pose.
    PlayFrom(name, share * Length(name), track);
    Freeze(track);
}

TrackEntry Puppet::LoopStretch(std::string_view name, float from, float to, int track)
{
    const Animation* found = Named(name);
    return found ? At(mTracks, track).LoopStretch(*found, from, to) : Track::Missing();
}

TrackEntry Puppet::Queue(std::string_view name, bool looped, float delay, int track)
{
    const Animation* found = Named(name);
    return found ? At(mTracks, track).Queue(*found, looped, delay) : Track::Missing();
}

std::string Puppet::Current(int track) const
{
    const Animation* current = At(mTracks, track).Current();
    return current ? current->name : "";
}

float Puppet::CurrentLength(int track) const
{
    const Animation* current = At(mTracks, track).Current();
    return current ? current->length : 0;
}

float Puppet::Length(std::string_view name) const
{
    const Animation* found = Named(name);
    return found ? found->length : 0;
}

std::vector<std::string> Puppet::Names() const
{
    std::vector<std::string> names;
    if (mData)
        for (const Animation& each : mData->figure().animations)
            if (!each.name.starts_with(kOutfitPrefix))
                names.push_back(each.name);
    return names;
}

void Puppet::SetSkin(TexturePtr skin) const
{
    if (mData)
        mData->SetSkin(std::move(skin));
}

const Figure::Piece& Puppet::PieceOf(std::string_view part) const
{
    // Fails without a figure too, so mData can be read from here on.
    const int place = PartNamed(part);
    const auto& pieces = mData->figure().pieces;
    const auto piece = std::ranges::find(pieces, place, &Figure::Piece::part);
    if (piece == pieces.end())
        Fail("Puppet {} has no picture of its own for \"{}\"", object().Path(), part);
    return *piece;
}

void Puppet::Seat(std::string_view part, Vec2 place, float scale)
{
    if (!mData)
        return;
    const int number = PartNamed(part);
    // Place scales about the joint, so the move alone decides where the joint lands: from (10, 20)
    // to (30, 20) it is (20, 0). A second call for the part replaces the first.
    mSeats[number] = {.move = place - mData->figure().parts[number].joint,
                      .scale = {scale, scale},
                      .touched = PartPose::Move | PartPose::Scale};
}

Rect Puppet::PlaceOf(const Figure::Piece& piece) const
{
    const auto laid = mLaid.find(piece.part);
    return laid != mLaid.end() ? laid->second : piece.place;
}

int Puppet::PartNamed(std::string_view name) const
{
    if (mData) {
        const auto& parts = mData->figure().parts;
        if (const auto part = std::ranges::find(parts, name, &Figure::Part::name); part != parts.end())
            return int(part - parts.begin());
    }
    Fail("Puppet {} has no part \"{}\"", object().Path(), name);
}

std::vector<Figure::Placement> Puppet::Pose() const
{
    if (!mData)
        return {};
    std::vector<PartPose> poses(mData->figure().parts.size());
    for (const Track& track : mTracks)
        track.Overlay(poses);
    if (mOutfit)
        PutOn(*mOutfit, poses);
    for (const auto& [part, seat] : mSeats) {
        // Seats come last and add to the animation instead of replacing it: a seat's scale of 2 on
        // a part animated to 1.5 gives 3.
        poses[part].move += seat.move;
        poses[part].scale = poses[part].scale * seat.scale;
        // Place passes over the transform of a part without a touched bit.
        poses[part].touched |= seat.touched;
    }
    return mData->figure().Place(poses);
}

void Puppet::Draw(Painter& painter, const Placed& placed)
{
    if (!mData)
        return;
    const std::vector<Figure::Placement> pose = Pose();
    for (const Figure::Piece& piece : mData->figure().pieces)
        if (const auto& [transform, alpha] = pose[piece.part]; alpha > 0)
            painter.Quad(mData->Picture(piece.picture).get(), placed.toWorld * transform, PlaceOf(piece), piece.source,
                         color.WithAlpha(Clamp01(color.a) * alpha));
}

} // namespace engine
