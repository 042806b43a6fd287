/*
 * Turns the text of a built puppet into a Figure and back, and works out where a pose takes its
 * parts. Read relies on the order of the lines: a number can only refer to a part or picture above
 * its own line, which puts parents before children. Place builds on that order, since it starts a
 * child from its parent's finished placement.
 */
#include "engine/puppet/figure.h"

#include <algorithm>

#include "engine/base/failure.h"

namespace engine {
namespace {

Rect ReadFigureRect(const Phrase& line, std::size_t first)
{
    return {{line.Number(first), line.Number(first + 1)}, {line.Number(first + 2), line.Number(first + 3)}};
}

std::string FigureRectText(const Rect& rect)
{
    return fmt::format("{} {} {} {}", rect.min.x, rect.min.y, rect.max.x, rect.max.y);
}

int ReadFigureIndex(const Phrase& line, std::size_t place, std::size_t count)
{
    const float index = line.Number(place);
    if (index < 0 || index >= count)
        line.Reject(fmt::format("nothing above has the number {}", line.words[place]));
    return int(index);
}

Affine Clockwise(float degrees)
{
    const float sine = std::sin(degrees * kRadiansPerDegree), cosine = std::cos(degrees * kRadiansPerDegree);
    return {{cosine, -sine}, {sine, cosine}};
}

} // namespace

Figure Figure::Read(std::string_view file, std::string_view text)
{
    Script script;
    script.Read(file, text);

    Figure figure;
    // The whole figure has no @part line, so it gets number 0 here, and the first @part becomes
    // number 1.
    figure.parts.emplace_back();
    for (const Phrase& line : script.settings) {
        const std::string& kind = line.words[0];
        if (kind == "@frame")
            figure.frame = ReadFigureRect(line, 1);
        else if (kind == "@picture")
            figure.pictures.push_back(line.Word(1));
        else if (kind == "@joint")
            figure.parts[0].joint = {line.Number(1), line.Number(2)};
        else if (kind == "@part")
            figure.parts.push_back({line.Word(1),
                                    ReadFigureIndex(line, 2, figure.parts.size()),
                                    {line.Number(3), line.Number(4)},
                                    line.Number(5),
                                    line.Word(6) == "shown"});
        else if (kind == "@piece")
            figure.pieces.push_back({ReadFigureIndex(line, 1, figure.parts.size()),
                                     ReadFigureIndex(line, 2, figure.pictures.size()), ReadFigureRect(line, 3),
                                     ReadFigureRect(line, 7)});
    }
    if (figure.pieces.empty())
        Fail("{}: this is not a built puppet", file);
    figure.animations = script.Animations(figure.ScriptParts());
    return figure;
}

std::string Figure::Lines() const
{
    std::string text =
        fmt::format("@frame {}\n@joint {} {}\n", FigureRectText(frame), parts[0].joint.x, parts[0].joint.y);
    for (const std::string& picture : pictures)
        text += fmt::format("@picture \"{}\"\n", picture);
    // Without the first part, which Read makes by itself; its joint went out with the @joint line.
    for (const Part& part : std::span(parts).subspan(1))
        text += fmt::format("@part \"{}\" {} {} {} {} {}\n", part.name, part.parent, part.joint.x, part.joint.y,
                            part.tilt, part.visible ? "shown" : "hidden");
    for (const Piece& piece : pieces)
        text += fmt::format("@piece {} {} {} {}\n", piece.part, piece.picture, FigureRectText(piece.place),
                            FigureRectText(piece.source));
    return text;
}

std::vector<ScriptPart> Figure::ScriptParts() const
{
    std::vector<ScriptPart> list;
    // The script gets tilts relative to the parent: 50 degrees under a parent with 20 become 30.
    for (const Part& part : parts)
        list.push_back({part.name, part.parent, part.parent < 0 ? 0 : part.tilt - parts[part.parent].tilt});
    return list;
}

const Animation* Figure::FindAnimation(std::string_view name) const
{
    const auto animation = std::ranges::find(animations, name, &Animation::name);
    return animation == animations.end() ? nullptr : &*animation;
}

std::vector<Figure::Placement> Figure::Place(std::span<const PartPose> poses) const
{
    std::vector<Placement> placements;
    placements.reserve(parts.size());
    for (const Part& part : parts) {
        // The number of placements made so far is this part's number, so poses needs an entry for
        // each part.
        const PartPose& pose = poses[placements.size()];
        Placement placement = part.parent < 0 ? Placement{} : placements[part.parent];
        if (pose.touched & (PartPose::Move | PartPose::Turn | PartPose::Scale)) {
            // Read from the right: the part's own axes are turned onto those of the canvas, scaled
            // there, and turned back with the pose's turn added.
            Affine own =
                Clockwise(part.tilt + pose.turn) * Affine{{pose.scale.x, 0}, {0, pose.scale.y}} * Clockwise(-part.tilt);
            // Keeps the joint fixed, apart from the move. With the joint at (10, 0) and a scale of
            // 2, Direction gives (20, 0), so the origin becomes (-10, 0) and the joint stays at
            // (10, 0).
            own.origin = part.joint + pose.move - own.Direction(part.joint);
            placement.transform = placement.transform * own;
        }
        // The parent's alpha is already in there, so a hidden parent hides its children, and 0.5
        // under 0.5 gives 0.25.
        placement.alpha *= pose.Visible(part.visible) ? Clamp01(pose.alpha) : 0;
        placements.push_back(placement);
    }
    return placements;
}

} // namespace engine
