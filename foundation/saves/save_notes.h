#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "engine/base/fields.h"
#include "engine/storage/json_value.h"
#include "foundation/saves/save_shape.h"

namespace Zelto {

/// What a record's fields don't tell, but two copies of it need to become one. It stands in the record's text beside
/// them. A field goes by its path, such as "settings/timeLimitLevel".
struct SaveNotes
{
    static constexpr const char* kKey = "notes";

    std::map<std::string, std::int64_t> changed; ///< When a choice was made, or a place went back.
    std::map<std::string, std::map<std::string, std::int64_t>> added; ///< What each tablet has added to a count.
    FIELDS(changed, added)

    static SaveNotes In(const Json& record);
    void PutInto(Json& record) const; ///< If there are any.

    bool IsEmpty() const { return changed.empty() && added.empty(); }
    /// Whether an app may have written them.
    bool IsSound() const;

    std::int64_t TimeOf(const std::string& path) const;
    std::int64_t SumOf(const std::string& path) const;

    void Join(const SaveNotes& other);
    /// Takes down how the record has changed.
    void Add(const SaveShape& shape, const Json& before, const Json& after, const std::string& tablet,
             std::int64_t time, const std::string& path = "");
};

/// Where a place of the record stands: what it leads to says first which is further, and then its fields do.
std::vector<double> Standing(const SaveShape::Place& place, const Json& record, size_t slot);
size_t SlotsOf(const SaveShape::Place& place, const Json& record);

/// Those of a list; none of anything else.
std::span<const Json> EntriesOf(const Json& list);
/// That of a list which is too short is null, as is what a record lacks.
const Json& EntryOf(const Json& list, size_t index);

} // namespace Zelto
