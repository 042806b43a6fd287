#include "engine/scene/template.h"

#include "engine/base/log.h"
#include "engine/scene/file/builder.h"

namespace engine {

Ref<Template> Template::Load(std::string_view path, AssetSource& preferred)
{
    const std::string file = std::string(path) + ".template";
    AssetSource& source = preferred.SourceOf(file);
    if (!source.Has(file)) {
        LogError("The template \"{}\" is missing", path);
        return nullptr;
    }

    std::shared_ptr<Template>& kept = source.Kept<Template>(file);
    if (kept && !kept->IsGone())
        return kept.get();

    auto objects = ReadObjects(source.Read(file).value_or(""), file, source);
    if (!objects)
        return nullptr;
    if (objects->size() != 1) {
        LogError("{}:1: a template has one top-level object; indent the others under it", file);
        return nullptr;
    }
    kept = std::make_shared<Template>();
    kept->mName = path.substr(path.rfind('/') + 1);
    kept->mSource = source;
    objects->front().name = kept->mName + "(Clone)";
    kept->mRoot = std::make_shared<ObjectText>(std::move(objects->front()));
    return kept.get();
}

// A picture or a puppet can give the size, so a copy is built where none of its steps will run.
Vec2 Template::Size() const
{
    if (!mSize) {
        const Ref<Object> holder = Object::Make("");
        holder->SetActive(false);
        mSize = Copy(holder)->Size();
        holder->Destroy();
    }
    return *mSize;
}

Ref<Object> Template::Copy(Ref<Object> parent) const
{
    // A created step may unload the bundle that this came from.
    const auto root = mRoot;
    const auto source = mSource->shared_from_this();
    return BuildObjects({root.get(), 1}, parent.get(), *mSource);
}

} // namespace engine
