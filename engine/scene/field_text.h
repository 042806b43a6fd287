#pragma once

#include "engine/base/fields.h"
#include "engine/base/names.h"
#include "engine/scene/object.h"

#include <optional>
#include <span>

namespace engine {

class AssetSource;
class Template;

/// The value that a scene file gives one field: items that stood between commas. A type becomes usable as a field by
/// an overload of ReadField, which takes as many items as it needs and fails with words that say what it wanted.
class FieldText
{
public:
    FieldText(std::span<const std::string> items, Object& object, AssetSource& assets)
        : mItems(items), mObject(object), mAssets(assets)
    {
    }

    const std::string& Take();
    size_t Left() const { return mItems.size(); }

    /// The object that is being built, and the source that its file came from.
    Object& object() const { return mObject; }
    AssetSource& assets() const { return mAssets; }

private:
    std::span<const std::string> mItems;
    Object& mObject;
    AssetSource& mAssets;
};

void ReadField(FieldText& text, bool& value); ///< true or false; the field's name alone means true.
void ReadField(FieldText& text, int& value);
void ReadField(FieldText& text, float& value);
void ReadField(FieldText& text, double& value);
void ReadField(FieldText& text, std::string& value);
void ReadField(FieldText& text, Vec2& value);
void ReadField(FieldText& text, Vec3& value);          ///< z may be left out at the end of the value.
void ReadField(FieldText& text, Color& value);         ///< #RRGGBB or #RRGGBBAA.
void ReadField(FieldText& text, Ref<Object>& value);   ///< A path from the own object; "/" in front: from the top.
void ReadField(FieldText& text, Ref<Template>& value); ///< An asset path.
int ReadChoice(FieldText& text, std::span<const std::string_view> names);

template <std::derived_from<Component> T>
void ReadField(FieldText& text, Ref<T>& value)
{
    Ref<Object> holder;
    ReadField(text, holder);
    value = holder->Get<T>();
}

template <class Enum>
requires std::is_enum_v<Enum>
void ReadField(FieldText& text, Enum& value)
{
    value = Enum(ReadChoice(text, kEnumNames<Enum>));
}

template <class T>
void ReadField(FieldText& text, std::optional<T>& value)
{
    ReadField(text, value.emplace());
}

template <class T>
void ReadField(FieldText& text, std::vector<T>& list)
{
    list.clear();
    while (text.Left())
        ReadField(text, list.emplace_back());
}

/// A record's fields in their order; those at the end may be left out.
template <Record T>
void ReadField(FieldText& text, T& record)
{
    record.VisitFields([&](std::string_view, auto& field) {
        if (text.Left())
            ReadField(text, field);
    });
}

template <class T>
bool SetField(T& target, std::string_view wanted, FieldText& text, std::string& known)
{
    bool found = false;
    if constexpr (Record<T>)
        target.VisitFields([&](std::string_view name, auto& field) {
            if (name == wanted)
                ReadField(text, field), found = true;
            else if (!found)
                known.append(", ").append(name);
        });
    return found;
}

} // namespace engine
