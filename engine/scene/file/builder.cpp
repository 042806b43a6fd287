/*
 * Turns the text of a scene or template file into live objects, in two halves. ReadObjects works
 * on text alone: it parses the file and swaps an object that has use= for the template's tree,
 * with the object's own line laid on top. BuildObjects then makes the objects, sets the fields of
 * their components, tells the components that they are built, and wakes the trees, in that order.
 * A failure in the first half costs the whole file, one in a single setting only that setting.
 */
#include "engine/scene/file/builder.h"

#include "engine/base/log.h"
#include "engine/scene/world.h"

namespace engine {
namespace {

constexpr int kDeepestUse = 8;
constexpr int kMostUses = 5000; // templates that each use the next many times could ask for any number of objects

constexpr std::string_view kAnchorNames[] = {"bottom-left", "bottom",   "bottom-right", "left",     "center",
                                             "right",       "top-left", "top",          "top-right"};

// Laying a line over the template that it uses

void LayOver(ObjectText& base, ObjectText line)
{
    base.name = std::move(line.name);
    // The line's settings go behind the template's. They are applied in order, so the line wins:
    // size=10,10 in the template and size=20,20 in the line end as 20,20.
    base.settings.insert(base.settings.end(), line.settings.begin(), line.settings.end());
    for (ComponentText& component : line.components) {
        const auto same = std::ranges::find(base.components, component.name, &ComponentText::name);
        if (same == base.components.end())
            base.components.push_back(std::move(component));
        else
            same->settings.insert(same->settings.end(), component.settings.begin(), component.settings.end());
    }
    // Only the template's own children can be matched. Two new children of one name in the line
    // thus stay two objects, where the second would otherwise be laid over the first. The end is
    // worked out anew each time, since push_back may move the vector.
    const auto ownChildren = std::ssize(base.children);
    for (ObjectText& child : line.children) {
        const auto ownEnd = base.children.begin() + ownChildren;
        const auto same = std::ranges::find(base.children.begin(), ownEnd, child.name, &ObjectText::name);
        if (same == ownEnd)
            base.children.push_back(std::move(child));
        else
            LayOver(*same, std::move(child));
    }
}

void ExpandUses(ObjectText& object, AssetSource& source, int depth, int& uses)
{
    // The line's children stay at this depth, as they nest no template. The template's own are
    // expanded further down, before the two trees are joined.
    for (ObjectText& child : object.children)
        ExpandUses(child, source, depth, uses);

    const auto use = std::ranges::find(object.settings, "use", &SettingText::name);
    if (use == object.settings.end())
        return;
    // The depth stops a template that uses itself, at the ninth use inside one another. The count
    // is shared by all objects of the file and stops growth that is wide but not deep.
    if (depth == kDeepestUse || ++uses > kMostUses)
        Fail("{}: templates use each other without end; take this use= out", use->where);
    const std::string file = (use->items.empty() ? "" : use->items[0]) + ".template";
    const auto text = source.SourceOf(file).Read(file);
    // Where nothing could be read, the empty text parses to no object and meets the same refusal
    // as a file with several.
    std::vector<ObjectText> used = ParseObjects(text.value_or(""), file);
    if (used.size() != 1)
        Fail("{}: there is no {} with one top-level object; give use= a template's asset path", use->where, file);

    // `use` points into these settings, so it goes only after the messages that need it. Left in,
    // it would reach Place, which refuses it.
    object.settings.erase(use);
    ExpandUses(used[0], source, depth + 1, uses);
    LayOver(used[0], std::move(object));
    object = std::move(used[0]);
}

// An object's own settings

template <class T>
T Read(FieldText& text)
{
    // Zeroed, because a reader may leave a part alone: at=3,4 gives a z of 0.
    T value{};
    ReadField(text, value);
    return value;
}

Vec2 ReadFraction(FieldText& text, const SettingText& setting)
{
    if (setting.items.size() != 1)
        return Read<Vec2>(text);
    // The names run in rows of three from the bottom left, so the index holds both coordinates:
    // "right" is 5, which gives column 2 and row 1, halved to (1, 0.5).
    const int place = ReadChoice(text, kAnchorNames);
    return Vec2{float(place % 3), float(place / 3)} / 2;
}

void Place(Object& object, const SettingText& setting, FieldText& text)
{
    const std::string& name = setting.name;
    if (name == "at") {
        const Vec3 at = Read<Vec3>(text);
        // SetLocalPosition takes all three coordinates, so it comes first, for the depth; x and y
        // follow as an anchored position.
        object.SetLocalPosition({0, 0, at.z});
        object.SetAnchoredPosition(at.xy());
    } else if (name == "size") {
        object.SetRelativeSize(Read<Vec2>(text));
    } else if (name == "anchor") {
        const Vec2 min = ReadFraction(text, setting);
        object.SetAnchors(min, text.Left() ? Read<Vec2>(text) : min);
    } else if (name == "pivot") {
        object.SetPivot(ReadFraction(text, setting));
    } else if (name == "fill") {
        // The values are margins. None means zero, two serve both corners, and four give each its
        // own. The upper right is negated to point inwards: fill=10,20 gives the offsets (10, 20)
        // and (-10, -20).
        const Vec2 lowerLeft = text.Left() ? Read<Vec2>(text) : Vec2{};
        object.SetAnchors({0, 0}, {1, 1});
        object.SetOffsets(lowerLeft, -(text.Left() ? Read<Vec2>(text) : lowerLeft));
    } else if (name == "scale") {
        // One number scales all axes, so scale=2 gives (2, 2, 2). With two the z stays at this 1,
        // so scale=2,3 gives (2, 3, 1).
        Vec3 scale{1, 1, 1};
        if (text.Left() == 1)
            scale = scale * Read<float>(text);
        else
            ReadField(text, scale);
        object.SetScale(scale);
    } else if (name == "turn") {
        object.SetAngles(text.Left() == 1 ? Vec3{0, 0, Read<float>(text)} : Read<Vec3>(text));
    } else if (name == "hidden") {
        // The flag says whether the object is active, hence the negation: a bare `hidden` reads as
        // true and passes false.
        World::SetOwnFlagAsleep(object, !Read<bool>(text));
    } else if (name == "tag") {
        ReadField(text, object.tag);
    } else if (name == "layer") {
        ReadField(text, object.layer);
    } else {
        Fail("an object has no such setting; it has at, size, anchor, pivot, fill, scale, turn, hidden, tag, layer and "
             "use, and a name with blanks stands in quotes");
    }
}

/// What a scene file can say about any component.
struct CommonSettings
{
    bool enabled = true;
    int createdOrder = 0, startedOrder = 0; ///< Lower comes first; equal ones keep the tree's order.
    FIELDS(enabled, createdOrder, startedOrder)
};

/// Makes all objects first and sets the components' fields afterwards, so that a field can name any object.
class Builder
{
public:
    explicit Builder(AssetSource& source) : mSource(source) {}

    std::shared_ptr<Object> Make(const ObjectText& text, Object* parent)
    {
        Object& object = World::MakeAsleep(text.name, parent);
        for (const SettingText& setting : text.settings)
            Apply(setting, object, [&](FieldText& value) { Place(object, setting, value); });

        for (const ComponentText& component : text.components) {
            const ComponentKind* kind = ComponentKind::Named(component.name);
            if (!kind) {
                LogError("{}: there is no component {}; write its class name with dots, and put COMPONENT(…) into its "
                         ".cpp",
                         component.where, component.name);
                continue;
            }
            // Keeps a pointer to the caller's text, which must stay in place until SetFields is
            // done.
            mMade.push_back({kind->make(), kind, &component});
            World::AttachAsleep(object, mMade.back().component);
        }

        for (const ObjectText& child : text.children)
            Make(child, &object);
        return std::static_pointer_cast<Object>(object.shared_from_this());
    }

    void SetFields()
    {
        for (const Made& made : mMade) {
            CommonSettings common;
            for (const SettingText& setting : made.text->settings)
                Apply(setting, made.component->object(), [&](FieldText& value) {
                    std::string known;
                    // The component's own fields are asked first, so one named like a common
                    // setting hides it. `known` grows as ", a, b", and substr(2) cuts the first
                    // comma; the common names are in it by then, so it is never too short.
                    if (!made.kind->setField(*made.component, setting.name, value, known) &&
                        !SetField(common, setting.name, value, known))
                        Fail("{} has no such field; it has {}", made.text->name, known.substr(2));
                });
            World::SetUp(*made.component, common.enabled, common.createdOrder, common.startedOrder);
        }
        // A pass of its own, so that a component which is told finds the fields of all the others
        // set.
        for (const Made& made : mMade)
            World::TellBuilt(*made.component);
    }

private:
    struct Made
    {
        std::shared_ptr<Component> component;
        const ComponentKind* kind;
        const ComponentText* text;
    };

    void Apply(const SettingText& setting, Object& object, const std::function<void(FieldText&)>& read) const
    {
        // A failure ends here and is logged with its place, so the settings after it are still
        // applied.
        try {
            FieldText value(setting.items, object, mSource);
            read(value);
            if (value.Left())
                Fail("there are too many values; a text with a comma stands in quotes");
        } catch (const std::exception& failure) {
            LogError("{}: {}: {}", setting.where, setting.name, failure.what());
        }
    }

    AssetSource& mSource;
    std::vector<Made> mMade;
};

} // namespace

std::optional<std::vector<ObjectText>> ReadObjects(std::string_view text, std::string_view file, AssetSource& source)
{
    try {
        std::vector<ObjectText> objects = ParseObjects(text, file);
        int uses = 0;
        for (ObjectText& object : objects)
            ExpandUses(object, source, 0, uses);
        return objects;
    } catch (const Failure& failure) {
        LogError("{}", failure.what());
        return {};
    }
}

Ref<Object> BuildObjects(std::span<const ObjectText> texts, Object* parent, AssetSource& source)
{
    // One builder for all texts: the fields wait until the last tree is made, and can name objects
    // in any of them.
    Builder builder(source);
    Objects trees;
    for (const ObjectText& text : texts)
        trees.push_back(builder.Make(text, parent));
    builder.SetFields();
    World::Wake(trees);
    return trees.empty() ? nullptr : trees.front().get();
}

} // namespace engine
