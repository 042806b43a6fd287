/*
 * Turns the items that a scene file gives a field into typed values. Each reader takes its items
 * from the front of the FieldText through Take, so readers of larger types are put together from
 * those of smaller ones, and what is left over tells the caller of surplus values. A reader that
 * can't use an item fails with words that quote it.
 */
#include "engine/scene/field_text.h"

#include "engine/base/failure.h"
#include "engine/base/parse_number.h"
#include "engine/scene/scene.h"
#include "engine/scene/template.h"

namespace engine {
namespace {

template <class Number>
void ReadNumber(FieldText& text, Number& value, std::string_view wanted)
{
    const std::string& item = text.Take();
    const auto number = ParseNumber<Number>(item);
    if (!number)
        Fail("write {} in place of \"{}\"", wanted, item);
    value = *number;
}

} // namespace

const std::string& FieldText::Take()
{
    if (mItems.empty())
        Fail("a value is missing; write name=value, and commas without blanks between several values");
    // Refers to the caller's items, not to the span, so it stays valid when the span moves on.
    const std::string& item = mItems.front();
    mItems = mItems.subspan(1);
    return item;
}

void ReadField(FieldText& text, bool& value)
{
    constexpr std::string_view kNames[] = {"false", "true"};
    // A name without a value leaves no items and means true; otherwise the index in kNames
    // decides, where "true" is 1.
    value = !text.Left() || ReadChoice(text, kNames) == 1;
}

void ReadField(FieldText& text, int& value)
{
    ReadNumber(text, value, "a whole number");
}

void ReadField(FieldText& text, float& value)
{
    ReadNumber(text, value, "a number");
}

void ReadField(FieldText& text, double& value)
{
    ReadNumber(text, value, "a number");
}

void ReadField(FieldText& text, std::string& value)
{
    value = text.Take();
}

void ReadField(FieldText& text, Vec2& value)
{
    ReadField(text, value.x);
    ReadField(text, value.y);
}

void ReadField(FieldText& text, Vec3& value)
{
    ReadField(text, value.x);
    ReadField(text, value.y);
    if (text.Left())
        ReadField(text, value.z);
}

void ReadField(FieldText& text, Color& value)
{
    const std::string_view item = text.Take();
    const bool isColour = item.starts_with('#') && (item.size() == 7 || item.size() == 9);
    const auto bits = isColour ? ParseNumber<unsigned>(item.substr(1), 16) : std::nullopt;
    if (!bits)
        Fail("write a colour as #RRGGBB or #RRGGBBAA in place of \"{}\"", item);
    // With nine characters the last byte is the opacity: #FF000080 gives FF0000 for the colour and
    // 128 / 255, about 0.5, for the alpha.
    value = item.size() == 7 ? Color::Hex(*bits) : Color::Hex(*bits >> 8, float(*bits & 255) / 255);
}

void ReadField(FieldText& text, Ref<Object>& value)
{
    const std::string& path = text.Take();
    value = path.starts_with('/') ? Scene::Find(path) : text.object().Find(path);
    if (!value)
        Fail("there is no object \"{}\"; a path starts at the object of its line, and \"..\" is the parent", path);
}

void ReadField(FieldText& text, Ref<Template>& value)
{
    value = Template::Load(text.Take(), text.assets());
}

int ReadChoice(FieldText& text, std::span<const std::string_view> names)
{
    const std::string& item = text.Take();
    std::string choices;
    for (size_t i = 0; i < names.size(); ++i) {
        // An empty name is a gap that no text can choose. It still counts, so that the names
        // behind it keep their index: in {"a", "", "c"} the answer for "c" is 2.
        if (names[i].empty())
            continue;
        if (names[i] == item)
            return int(i);
        choices.append(choices.empty() ? "" : ", ").append(names[i]);
    }
    Fail("write one of {} in place of \"{}\"", choices, item);
}

} // namespace engine
