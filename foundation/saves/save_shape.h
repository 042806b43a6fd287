#pragma once

#include <string>
#include <vector>

#include "engine/base/failure.h"
#include "engine/base/fields.h"
#include "foundation/prelude.h"

namespace Zelto {

/// What a record holds, and how two copies of it become one (record_join.h). Numbers, truth values and lists are
/// progress unless the record says otherwise beside its fields:
///
///     FIELDS(difficulty, stars, lastWord, lastScore)
///     void Join(SaveRules& rules)
///     {
///         rules.Choice(difficulty);
///         rules.Place(stars, lastWord, lastScore);
///     }
struct SaveShape
{
    enum class Rule
    {
        Progress, ///< The further one: the larger number, and of a truth value the one that it was not at first.
        Choice,   ///< The one that was made last. Texts and enumerations are choices by themselves.
        Own,      ///< Each tablet keeps its own.
        InPlace,  ///< See Place.
        Count,    ///< Of deeds: what either side has added is added up.
        Deeds     ///< All that either side has added to a list. Lists of texts are like that by themselves.
    };

    /// Fields that belong together and may go back, such as where a level goes on: they come from one side.
    struct Place
    {
        std::string lasting;             ///< What the place leads to, if anything. It says first which side is further,
        std::vector<std::string> fields; ///< and then these do, one after the other.
    };

    std::string name;
    Rule rule = Rule::Progress;
    bool first = false;     ///< The truth value in a new record.
    bool isPassing = false; ///< It changes as time passes, which is no reason to send it.
    std::string key;        ///< Of deeds: the field that tells one from another.

    std::vector<SaveShape> fields; ///< Of a record.
    std::vector<Place> places;
    std::vector<SaveShape> entry; ///< Of a list: one, for all of them.
};

/// Takes down what a record says about its fields.
class SaveRules
{
public:
    explicit SaveRules(SaveShape& record) : mRecord(record) {}

    void Choice(const auto&... fields) { ((Of(&fields).rule = SaveShape::Rule::Choice), ...); }
    void Own(const auto&... fields) { ((Of(&fields).rule = SaveShape::Rule::Own), ...); }
    void TrueAtFirst(const auto&... fields) { ((Of(&fields).first = true), ...); }
    void Passing(const auto&... fields) { ((Of(&fields).isPassing = true), ...); }
    /// Of numbers, or of lists of them.
    void Count(const auto&... fields)
    {
        const auto count = [](SaveShape& field) {
            (field.entry.empty() ? field : field.entry[0]).rule = SaveShape::Rule::Count;
        };
        (count(Of(&fields)), ...);
    }

    void Place(std::nullptr_t, const auto&... fields)
    {
        ((Of(&fields).rule = SaveShape::Rule::InPlace), ...);
        mRecord.places.push_back({.fields = {Of(&fields).name...}});
    }
    void Place(const auto& lasting, const auto&... fields)
    {
        Place(nullptr, fields...);
        mRecord.places.back().lasting = Of(&lasting).name;
    }

    /// Entries whose key is an empty text come from older versions, and are counted.
    template <class Entry>
    void Deeds(const std::vector<Entry>& list, auto Entry::*key)
    {
        Entry entry;
        entry.VisitFields([&](std::string_view name, const auto& field) {
            if (static_cast<const void*>(&field) == &(entry.*key))
                Of(&list).key = name;
        });
        Of(&list).rule = SaveShape::Rule::Deeds;
    }

private:
    template <class T>
    friend SaveShape ShapeOf();

    SaveShape& Of(const void* field)
    {
        for (size_t i = 0; i < mFields.size(); ++i)
            if (mFields[i] == field)
                return mRecord.fields[i];
        Fail("A save has a rule for what is none of its fields");
    }

    SaveShape& mRecord;
    std::vector<const void*> mFields;
};

struct SaveKind
{
    bool (*canRead)(std::string_view text); ///< Whether a file with this text would give a record.
    SaveShape shape;
};

template <class T>
SaveShape ShapeOf()
{
    SaveShape shape;
    if constexpr (std::is_enum_v<T> || std::same_as<T, std::string>) {
        shape.rule = SaveShape::Rule::Choice;
    } else if constexpr (requires(T value) { value.has_value(); }) {
        return ShapeOf<typename T::value_type>();
    } else if constexpr (Record<T>) {
        T record{};
        SaveRules rules(shape);
        record.VisitFields([&]<class Field>(std::string_view name, Field& field) {
            SaveShape& part = shape.fields.emplace_back(ShapeOf<Field>());
            part.name = name;
            if constexpr (std::same_as<Field, bool>)
                part.first = field;
            rules.mFields.push_back(&field);
        });
        if constexpr (requires { record.Join(rules); })
            record.Join(rules);
    } else if constexpr (!std::is_arithmetic_v<T>) {
        using Entry = typename T::value_type;
        shape.entry.push_back(ShapeOf<Entry>());
        if (std::same_as<Entry, std::string>)
            shape.rule = SaveShape::Rule::Deeds;
    }
    return shape;
}

} // namespace Zelto
