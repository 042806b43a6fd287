/*
 * Reads an SVG together with the files it links to, makes one tree that stands alone, and renders
 * such pictures with librsvg. ReadSvg starts an SvgReader for the file; each linked SVG gets a
 * reader of its own, which resolves that file's links before it is copied into its includer. Ids
 * of a copied file get a prefix, so that equal ids in two files don't clash. TextOf turns the
 * finished tree into text, which Drawing loads and draws, whole or by a single id.
 */
#include "tools/content/pictures/svg.h"

#include <algorithm>
#include <cmath>
#include <sstream>

#include <librsvg/rsvg.h>

#include "engine/base/parse_number.h"

namespace content {

namespace {

/// What an <image> hands to the <svg> that replaces it. Its other attributes go to a group around that.
constexpr std::string_view kViewportAttributes[] = {"x", "y", "width", "height", "preserveAspectRatio"};

// Collects the elements first, so that callers can change the tree as they go. Read counts on
// this: nodes that Follow copies in aren't visited, as their links were already resolved in their
// own file.
std::vector<pugi::xml_node> ElementsOf(const pugi::xml_node& root)
{
    std::vector<pugi::xml_node> elements;
    for (const pugi::xpath_node& found : root.select_nodes("descendant-or-self::*"))
        elements.push_back(found.node());
    return elements;
}

pugi::xml_attribute LinkOf(const pugi::xml_node& element)
{
    return element.attribute("href") ? element.attribute("href") : element.attribute("xlink:href");
}

void SetAttribute(pugi::xml_node element, const char* name, const char* value)
{
    element.remove_attribute(name);
    element.append_attribute(name) = value;
}

/// Keeps the ids of an included file apart from all others.
void PrefixIds(const pugi::xml_node& root, const std::string& prefix)
{
    for (const pugi::xml_node& element : ElementsOf(root)) {
        for (pugi::xml_attribute attribute : element.attributes()) {
            std::string value = attribute.value();
            if (attribute == element.attribute("id"))
                value.insert(0, prefix);
            else if (attribute == LinkOf(element) && value.starts_with('#'))
                value.insert(1, prefix);
            // With the prefix "included1-", url(#glow) becomes url(#included1-glow). Stepping over
            // the 5 characters of the match keeps the search from finding it again.
            for (size_t at = 0; (at = value.find("url(#", at)) != value.npos;)
                value.insert(at += 5, prefix);
            attribute = value.c_str();
        }
    }
}

/// The renderer would draw an included picture at its own size and stretch the pixels. Nested, it stays sharp.
void ReplaceImage(pugi::xml_node image, const pugi::xml_node& included)
{
    image.remove_attribute(LinkOf(image));
    image.set_name("g");
    pugi::xml_node nested = image.append_copy(included);
    const double width = nested.attribute("width").as_double(), height = nested.attribute("height").as_double();
    // Without a viewBox, the picture would be cropped rather than scaled when its width or height
    // changes below.
    if (!nested.attribute("viewBox"))
        SetAttribute(nested, "viewBox", fmt::format("0 0 {} {}", width, height).c_str());
    // A side left out follows the picture's proportions: a 100 × 40 picture in an image 50 wide
    // becomes 20 high. If both are missing, it keeps its own size.
    if (image.attribute("width") && !image.attribute("height"))
        nested.attribute("height") = image.attribute("width").as_double() * height / width;
    if (image.attribute("height") && !image.attribute("width"))
        nested.attribute("width") = image.attribute("height").as_double() * width / height;
    for (std::string_view name : kViewportAttributes) {
        if (const pugi::xml_attribute attribute = image.attribute(name.data())) {
            SetAttribute(nested, name.data(), attribute.value());
            image.remove_attribute(attribute);
        }
    }
}

/// Moves those children of a former <image> that name a part of its picture to their places in it.
/// Returns the first name that leads nowhere, or an empty one.
std::string HandOutChildren(pugi::xml_node image, const std::string& prefix)
{
    // ReplaceImage appended the picture last, so children that aren't moved lie before it and are
    // painted under it.
    const pugi::xml_node nested = image.last_child();
    for (const pugi::xpath_node& found : image.select_nodes("*[@in or @behind]")) {
        pugi::xml_node child = found.node();
        const bool isInside = child.attribute("in");
        const std::string name = child.attribute(isInside ? "in" : "behind").value();
        pugi::xml_node part =
            nested.find_node([&](const pugi::xml_node& node) { return node.attribute("id").value() == prefix + name; });
        if (!part)
            return name;
        child.remove_attribute(isInside ? "in" : "behind");
        // Later siblings paint over earlier ones: "in" puts the child on top of the part's
        // content, "behind" puts it just under the part.
        isInside ? part.append_move(child) : part.parent().insert_move_before(child, part);
    }
    return "";
}

std::string DataAddress(const std::string& path, const std::string& bytes)
{
    g_autofree char* text = g_base64_encode(reinterpret_cast<const guchar*>(bytes.data()), bytes.size());
    return fmt::format("data:image/{};base64,{}", path.ends_with(".png") ? "png" : "jpeg", text);
}

// Reads one file and resolves its links. Readers of included files point back to their includer,
// which waits on the call stack, so the chain of pointers stays valid.
class SvgReader
{
public:
    SvgReader(Job& job, std::string path, std::string text, const SvgReader* includer)
        : mJob(job), mPath(std::move(path)), mText(std::move(text)), mIncluder(includer)
    {
    }

    pugi::xml_document Read()
    {
        pugi::xml_document document;
        // load_buffer parses a copy, so mText stays as it was and LineAt can count its newlines.
        if (const auto parsed = document.load_buffer(mText.data(), mText.size()); !parsed)
            Fail(parsed.offset, fmt::format("{}. Look for a missing quotation mark or end tag.", parsed.description()));
        const pugi::xml_node root = document.child("svg");
        // Both must be positive, since ReplaceImage may divide by either.
        for (const char* side : {"width", "height"})
            if (engine::ParseNumber<double>(root.attribute(side).value()).value_or(0) <= 0)
                Fail(root.offset_debug(), fmt::format("give <svg> a {} in canvas units, as a plain number.", side));

        for (const pugi::xml_node& element : ElementsOf(root))
            if (const std::string link = LinkOf(element).value(); !link.empty() && !link.starts_with("data:"))
                Follow(element, link);
        return document;
    }

private:
    // Handles four kinds of link: to an id in the same file, which must exist; to a file that
    // isn't SVG, which is embedded as base64; to a whole SVG from an image element; and to one
    // element of another SVG.
    void Follow(pugi::xml_node element, const std::string& link)
    {
        const ptrdiff_t offset = element.offset_debug();
        pugi::xml_node root = element.root().child("svg");
        if (link.starts_with('#'))
            return ExpectId(root, link.substr(1), offset, link);

        const bool isImage = std::string_view(element.name()) == "image";
        const size_t hash = isImage ? link.npos : link.rfind('#');
        if (!isImage && hash == link.npos)
            Fail(offset, "name one element of the other file, as in \"star.svg#face\", or take all of it by <image>.");
        const std::string path = mJob.Resolve(mPath, LineAt(offset), link.substr(0, hash));
        if (!path.ends_with(".svg")) {
            LinkOf(element) = DataAddress(path, mJob.Read(path)).c_str();
        } else if (isImage) {
            const std::string prefix = NextPrefix();
            ReplaceImage(element, Include(path, prefix, offset).child("svg"));
            if (const std::string missing = HandOutChildren(element, prefix); !missing.empty())
                Fail(offset, fmt::format("{} has no part \"{}\". Correct the id.", link, missing));
        } else {
            // An empty prefix means that this file hasn't been copied in yet. Later links to it
            // share the one copy under defs, which isn't drawn by itself.
            std::string& prefix = mLibraries[path];
            if (prefix.empty()) {
                prefix = NextPrefix();
                root.append_child("defs").append_copy(Include(path, prefix, offset).child("svg"));
            }
            const std::string id = prefix + link.substr(hash + 1);
            ExpectId(root, id, offset, link);
            LinkOf(element) = ("#" + id).c_str();
        }
    }

    pugi::xml_document Include(const std::string& path, const std::string& prefix, ptrdiff_t offset) const
    {
        // Checks this file and its includers before reading on, as a loop of files would never
        // end. Including one file twice side by side is allowed.
        for (const SvgReader* reader = this; reader; reader = reader->mIncluder)
            if (reader->mPath == path)
                Fail(offset, fmt::format("{} comes to include itself. Move what is shared into a third file.", path));
        pugi::xml_document document = SvgReader(mJob, path, mJob.Read(path), this).Read();
        // Comes after Read, so ids from deeper files are prefixed again, as in
        // included1-included2-face, and stay unique.
        PrefixIds(document, prefix);
        return document;
    }

    void ExpectId(const pugi::xml_node& root, const std::string& id, ptrdiff_t offset, const std::string& link) const
    {
        if (!root.find_node([&](const pugi::xml_node& node) { return node.attribute("id").value() == id; }))
            Fail(offset, fmt::format("\"{}\" leads to no element. Correct the id.", link));
    }

    std::string NextPrefix() { return fmt::format("included{}-", ++mIncluded); }

    int LineAt(ptrdiff_t offset) const
    {
        return 1 + std::count(mText.begin(), mText.begin() + std::clamp(offset, ptrdiff_t(0), std::ssize(mText)), '\n');
    }

    [[noreturn]] void Fail(ptrdiff_t offset, const std::string& text) const
    {
        throw Mistake(mPath, LineAt(offset), text);
    }

    Job& mJob;
    std::string mPath, mText;
    const SvgReader* mIncluder;
    std::map<std::string, std::string> mLibraries; ///< The prefixes of the files that <use> has reached into.
    int mIncluded = 0;
};

} // namespace

pugi::xml_document ReadSvg(Job& job, const std::string& path)
{
    return ReadSvg(job, path, job.Read(path));
}

pugi::xml_document ReadSvg(Job& job, const std::string& path, const std::string& text)
{
    return SvgReader(job, path, text, nullptr).Read();
}

// Wraps the picture as if an image element of this size had included it, and returns the group as
// text. Pictures that end up in one document need different prefixes.
std::string Nested(pugi::xml_document picture, const std::string& prefix, double width, double height)
{
    PrefixIds(picture, prefix);
    pugi::xml_document outer;
    pugi::xml_node image = outer.append_child("image");
    image.append_attribute("width") = width;
    image.append_attribute("height") = height;
    ReplaceImage(image, picture.child("svg"));
    return TextOf(image);
}

std::string TextOf(const pugi::xml_node& node)
{
    std::ostringstream text;
    node.print(text, "", pugi::format_raw);
    return text.str();
}

Drawing::Drawing(const std::string& text)
{
    g_autoptr(GError) error = nullptr;
    RsvgHandle* handle = rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(text.data()), text.size(), &error);
    if (!handle)
        throw std::runtime_error(error->message);
    mHandle.reset(handle, g_object_unref);
    rsvg_handle_get_intrinsic_size_in_pixels(handle, &mWidth, &mHeight);
}

// An empty id draws the whole picture. A single element is drawn at the place it has in the whole,
// not moved to the corner.
void Drawing::Draw(cairo_t* pen, const std::string& id) const
{
    g_autoptr(GError) error = nullptr;
    const RsvgRectangle viewport{0, 0, mWidth, mHeight};
    if (!rsvg_handle_render_layer(mHandle.get(), pen, id.empty() ? nullptr : ("#" + id).c_str(), &viewport, &error))
        throw std::runtime_error(error->message);
}

Raster Drawing::Render() const
{
    // Rounds up so that the last fraction of a unit isn't cut off: 10.2 units get 11 pixels. Draw
    // still uses the exact size, so the picture isn't stretched.
    Raster raster(std::ceil(mWidth), std::ceil(mHeight));
    Draw(raster.Pen());
    return raster;
}

} // namespace content
