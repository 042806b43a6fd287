/*
 * Add walks a shape alongside a record as it was and as it is, and notes under each field's path
 * when a choice changed or a place went back, and how much a tablet added to a count. Join merges
 * two such sets, and TimeOf and SumOf read them by path. The helpers at the end give null for
 * whatever a list lacks, so that Add can compare records of different lengths.
 */
#include "foundation/saves/save_notes.h"

#include <algorithm>
#include <limits>
#include <ranges>

#include "engine/storage/json.h"

namespace Zelto {
namespace {

constexpr size_t kMostNotes = 1000;
// At most 1000 numbers below 2^50 add up to less than 2^60, so the sum of sound counts fits into
// 64 bits.
constexpr std::int64_t kLargest = 1ll << 50;

bool AreSound(const std::map<std::string, std::int64_t>& numbers)
{
    return numbers.size() <= kMostNotes &&
           std::ranges::all_of(std::views::values(numbers), [](auto number) { return number >= 0 && number < kLargest; });
}

} // namespace

SaveNotes SaveNotes::In(const Json& record)
{
    return FromJsonValue<SaveNotes>(record[kKey]);
}

void SaveNotes::PutInto(Json& record) const
{
    if (!IsEmpty())
        record.Set(kKey, ToJsonValue(*this));
}

bool SaveNotes::IsSound() const
{
    return AreSound(changed) && added.size() <= kMostNotes && std::ranges::all_of(std::views::values(added), AreSound);
}

std::int64_t SaveNotes::TimeOf(const std::string& path) const
{
    const auto time = changed.find(path);
    return time == changed.end() ? 0 : time->second;
}

std::int64_t SaveNotes::SumOf(const std::string& path) const
{
    std::int64_t sum = 0;
    if (const auto counts = added.find(path); counts != added.end())
        for (const auto& [tablet, count] : counts->second)
            sum += count;
    return sum;
}

void SaveNotes::Join(const SaveNotes& other)
{
    // The larger number wins, so joining the same notes again, or in another order, changes
    // nothing. Counts stay apart by tablet: {a: 3} with {a: 5, b: 2} gives {a: 5, b: 2}, which
    // SumOf reads as 7.
    const auto join = [](std::map<std::string, std::int64_t>& numbers, const auto& others) {
        for (const auto& [key, number] : others)
            numbers[key] = std::max(numbers[key], number);
    };
    join(changed, other.changed);
    for (const auto& [path, counts] : other.added)
        join(added[path], counts);
}

void SaveNotes::Add(const SaveShape& shape, const Json& before, const Json& after, const std::string& tablet,
                    std::int64_t time, const std::string& path)
{
    // What the new record lacks leaves no note, and an equal branch is skipped with all that lies
    // below it.
    if (after.IsNull() || after == before)
        return;
    const auto note = [&](const std::string& changedPath) {
        // A new entry starts at 0, which is also what TimeOf gives for no note. With 500 noted and
        // a clock at 400 the note becomes 501, still later than the one before.
        std::int64_t& noted = changed[changedPath];
        noted = std::max(time, noted + 1); // even if a clock was ahead
    };
    if (shape.rule == SaveShape::Rule::Choice)
        note(path);
    // From 3 to 5 adds 2 for this tablet. A fall adds nothing: Join takes the larger number, so a
    // tablet's count must not shrink.
    if (shape.rule == SaveShape::Rule::Count)
        if (const std::int64_t count = after.AsInteger() - (before.IsNull() ? 0 : before.AsInteger()); count > 0)
            added[path][tablet] += count;
    if (shape.rule == SaveShape::Rule::Progress && !shape.entry.empty())
        for (size_t i = 0; i < EntriesOf(after).size(); ++i)
            // A record that the list has only now been given is as it was made.
            if (shape.entry[0].fields.empty() || !EntryOf(before, i).IsNull())
                Add(shape.entry[0], EntryOf(before, i), after.Items()[i], tablet, time, path + "/" + std::to_string(i));
    for (const SaveShape& field : shape.fields)
        Add(field, before[field.name], after[field.name], tablet, time, path + "/" + field.name);
    for (const SaveShape::Place& place : shape.places)
        for (size_t slot = 0; slot < SlotsOf(place, after); ++slot)
            if (Standing(place, after, slot) < Standing(place, before, slot))
                note(place.PathOf(path, slot));
}

std::vector<double> Standing(const SaveShape::Place& place, const Json& record, size_t slot)
{
    const auto numberIn = [](const Json& number) {
        // Below any real number, so a place without a value counts as less far than one with it.
        if (number.IsNull())
            return std::numeric_limits<double>::lowest();
        return number.GetKind() == Json::Kind::Bool ? number.AsBool() : number.AsDouble();
    };
    const auto entryIn = [](const Json& value, size_t index) -> const Json& {
        return value.GetKind() == Json::Kind::Array ? EntryOf(value, index) : value;
    };
    const Json& lasting = record[place.lasting];
    // The last entry of a list decides. For an empty list the index wraps around to a huge one,
    // which EntryOf answers with null.
    std::vector<double> standing{numberIn(entryIn(lasting, EntriesOf(lasting).size() - 1))};
    for (const std::string& field : place.fields)
        standing.push_back(numberIn(entryIn(record[field], slot)));
    return standing;
}

size_t SlotsOf(const SaveShape::Place& place, const Json& record)
{
    // The first field tells the number of slots, so a place needs at least one field. A plain
    // value or an empty list counts as one slot.
    return std::max<size_t>(EntriesOf(record[place.fields[0]]).size(), 1);
}

std::span<const Json> EntriesOf(const Json& list)
{
    return list.GetKind() == Json::Kind::Array ? list.Items() : std::span<const Json>();
}

const Json& EntryOf(const Json& list, size_t index)
{
    // Static, because the caller gets a reference that must outlive this call.
    static const Json sNone;
    return index < EntriesOf(list).size() ? list.Items()[index] : sNone;
}

} // namespace Zelto
