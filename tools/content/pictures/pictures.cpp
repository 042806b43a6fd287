/*
 * Renders SVG files to PNG, JPEG or a sprite sheet. Each job first reads its source with ReadSvg,
 * which pulls in the linked files, then turns the tree back into text and renders that through the
 * cache. A sheet also gets a list of where its sprites lie.
 */
#include "tools/content/pictures/pictures.h"

#include "tools/content/frame/cache.h"
#include "tools/content/pictures/svg.h"

namespace content {

std::string PngOf(const std::string& svg)
{
    // The key holds the whole SVG text, linked files included, so a change in one of them makes a
    // new key. The leading word keeps the PNG and the JPEG of one SVG apart.
    return Cached("png " + svg, [&] { return Drawing(svg).Render().Png(); });
}

std::string JpegOf(const std::string& svg)
{
    return Cached("jpeg " + svg, [&] { return Drawing(svg).Render().Jpeg(); });
}

void MakePng(Job& job)
{
    job.Write(job.Stem() + ".png", PngOf(TextOf(ReadSvg(job, job.Source()))));
}

void MakeJpeg(Job& job)
{
    job.Write(job.Stem() + ".jpg", JpegOf(TextOf(ReadSvg(job, job.Source()))));
}

void MakeSheet(Job& job)
{
    const pugi::xml_document document = ReadSvg(job, job.Source());
    const pugi::xml_node root = document.child("svg");
    if (root.attribute("viewBox"))
        job.Fail(0, "the places of sprites are pixels. Remove the viewBox of the outer <svg>.");

    std::string sprites;
    for (const pugi::xml_node& sprite : root.children()) {
        // An <image> has become a group around an <svg> by now.
        const pugi::xml_node box = sprite.attribute("width") ? sprite : sprite.child("svg");
        if (!sprite.attribute("id") || !box)
            continue;
        const int left = box.attribute("x").as_int(), top = box.attribute("y").as_int();
        const int width = box.attribute("width").as_int(), height = box.attribute("height").as_int();
        // A sprite may touch the edge: on a sheet 100 wide, left 60 with width 40 passes and width
        // 41 fails.
        if (left < 0 || top < 0 || left + width > root.attribute("width").as_int() ||
            top + height > root.attribute("height").as_int())
            job.Fail(0, "the sprite \"{}\" reaches over the edge. Move it, or enlarge the sheet.",
                     sprite.attribute("id").value());
        sprites += fmt::format("{} {} {} {} {}\n", sprite.attribute("id").value(), left, top, width, height);
    }
    if (sprites.empty())
        job.Fail(0, "there is no sprite. Add an <svg> or <image> with id, x, y, width and height for each.");
    job.Write(job.Stem() + ".sheet", sprites);
    job.Write(job.Stem() + ".png", PngOf(TextOf(document)));
}

} // namespace content
