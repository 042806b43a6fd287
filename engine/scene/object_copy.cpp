// Copying a live object.

#include "engine/base/log.h"
#include "engine/scene/world.h"

namespace engine {
namespace {

void CopyPlacement(const Object& original, Object& copy)
{
    copy.SetAnchors(original.AnchorMin(), original.AnchorMax());
    copy.SetPivot(original.Pivot());
    copy.SetRelativeSize(original.RelativeSize());
    // Only the depth of this lasts. The next line replaces the x and y, which were worked out
    // against the copy's parent and could differ from the original's anchored position.
    copy.SetLocalPosition(original.LocalPosition());
    copy.SetAnchoredPosition(original.AnchoredPosition());
    copy.SetScale(original.Scale());
    copy.SetAngles(original.Angles());
}

/// Makes all objects first and sets the components' fields afterwards, so that a field can name any of them.
class Copier
{
public:
    Object& Make(const Object& original, Object* parent)
    {
        Object& copy = World::MakeAsleep(original.name, parent);
        // Noted before any child is made, so the first pair is always the root of the copy; the
        // test on children below relies on that.
        mTwins.pairs.emplace_back(&original, &copy);
        copy.tag = original.tag;
        copy.layer = original.layer;
        World::SetOwnFlagAsleep(copy, original.OwnActiveFlag());
        CopyPlacement(original, copy);

        for (const auto& component : original.ComponentList())
            AddCopyOf(*component, copy);
        // Without the first test, a copy placed under its own original would be copied into
        // itself.
        for (const auto& child : original.ChildList())
            if (child.get() != mTwins.pairs.front().second && !child->IsLeaving()) // it may be made inside the original
                Make(*child, &copy);
        return copy;
    }

    // Two passes, so that a component is told of the copying only when the fields of the whole
    // tree are set.
    void SetFields() const
    {
        for (const auto& [original, copy, kind] : mMade)
            kind->copyFields(*original, *copy, mTwins);
        for (const auto& [original, copy, kind] : mMade)
            World::TellCopied(*copy, *original);
    }

private:
    // A class that is not registered is logged and left out, and the rest of the copy goes on. It
    // gets no pair, so Twins::Of answers with the original for it.
    void AddCopyOf(Component& original, Object& object)
    {
        const std::string className = ClassName(typeid(original));
        const ComponentKind* kind = ComponentKind::Named(className);
        if (!kind)
            return LogError("{} cannot be copied; put COMPONENT(…) into its .cpp", className);
        const auto copy = kind->make();
        World::AttachAsleep(object, copy);
        mTwins.pairs.emplace_back(&original, copy.get());
        mMade.emplace_back(&original, copy.get(), kind);
    }

    Twins mTwins;
    std::vector<std::tuple<Component*, Component*, const ComponentKind*>> mMade;
};

} // namespace

// Whatever lies outside the copied tree, null included, comes back unchanged, so references out of
// the tree keep their target.
Tracked* Twins::Of(Tracked* original) const
{
    const auto pair = std::ranges::find(pairs, original, [](const auto& each) { return each.first; });
    return pair == pairs.end() ? original : pair->second;
}

Ref<Object> Object::Copy(Ref<Object> parent) const
{
    Copier copier;
    const Ref<Object> copy = copier.Make(*this, parent.get());
    copy->name += "(Clone)";
    copier.SetFields();
    // Comes last, because the copy was made asleep and should wake only with its name and fields
    // in place.
    copy->UpdateActivity();
    return copy;
}

} // namespace engine
