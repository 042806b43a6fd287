#pragma once

#include "engine/assets/asset_source.h"
#include "engine/scene/object.h"

namespace engine {

struct ObjectText;

/// A stored object tree that is copied into the scene. It lives as long as its source, or until it is destroyed.
class Template final : public Tracked
{
public:
    /// Reads path + ".template". Logs one line and gives none if that is missing or broken.
    static Ref<Template> Load(std::string_view path, AssetSource& source = BuiltInAssets());

    /// The last step of its path.
    const std::string& Name() const { return mName; }

    /// The size that a copy has before any of its steps has run.
    Vec2 Size() const;

    /// The copy is called Name() + "(Clone)" and has the template's local placement; without a parent it stands at
    /// the top of the scene. Its created steps run inside the call.
    Ref<Object> Copy(Ref<Object> parent = {}) const;

    /// Copies stay. Loading the path again reads it afresh.
    void Destroy() { MarkGone(); }

private:
    std::string mName;
    Ref<AssetSource> mSource;
    std::shared_ptr<const ObjectText> mRoot;
    mutable std::optional<Vec2> mSize;
};

} // namespace engine
