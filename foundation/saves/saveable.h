#pragma once

#include <memory>

#include "engine/storage/json_text.h"
#include "foundation/saves/player_save_data_manager.h"
#include "foundation/saves/record_join.h"
#include "foundation/saves/save_files.h"

namespace Zelto {

template <class T>
const SaveKind& KindOf();

/// Fails on what is no record of this kind. That takes more than JSON: an error message of the backend is JSON too.
template <class T>
T RecordOf(std::string_view text)
{
    static const Json sKnown = ToJsonValue(T());
    const Json json = Json::Parse(text);
    const auto isKnown = [](const std::string& key) { return sKnown.Find(key) != nullptr; };
    if (!json.Keys().empty() && std::ranges::none_of(json.Keys(), isKnown))
        Fail("It has none of the record's fields");
    if (IsEndless(KindOf<T>().shape, json))
        Fail("One of its lists is longer than any game makes it");
    T record = FromJsonValue<T>(json);
    ReadJson(json[kNotesKey], record.notes);
    return record;
}

template <class T>
const SaveKind& KindOf()
{
    static const auto canRead = [](std::string_view text) {
        try {
            RecordOf<T>(text);
            return true;
        } catch (const Failure&) {
            return false;
        }
    };
    static const SaveKind sKind{canRead, ShapeOf<T>()};
    return sKind;
}

/// Reads a T from its file. Gives none when the file is missing, empty or damaged; the last two are kept aside.
template <class T>
class JsonSaveableFactory : public ISaveableFactory
{
public:
    std::shared_ptr<ISaveable> Create(const std::string& file) override { return Parse(file); }

protected:
    static std::shared_ptr<T> Parse(const std::string& file)
    {
        const std::optional<std::string> text = ReadSave(file);
        if (!text)
            return nullptr;
        try {
            return std::make_shared<T>(RecordOf<T>(*text));
        } catch (const Failure& failure) {
            KeepSaveAside(file, failure.what());
            return nullptr;
        }
    }
};

/// Gives a new T where there is none to read.
template <class T>
class FreshSaveableFactory : public JsonSaveableFactory<T>
{
public:
    std::shared_ptr<ISaveable> Create(const std::string& file) override
    {
        const std::shared_ptr<T> record = this->Parse(file);
        return record ? record : std::make_shared<T>();
    }
};

/// The base of a save record:
///
///     struct GameSave : Saveable<GameSave>
///     {
///         static constexpr char NAME[] = "draw.save";
///         int level = 0;
///         FIELDS(level)
///     };
template <class T>
struct Saveable : ISaveable
{
    template <class Factory = FreshSaveableFactory<T>>
    static void Register()
    {
        (void)kIsKnown;
        PlayerSaveDataManager::Kinds()[T::NAME] = KindOf<T>;
        PlayerSaveDataManager::GetInstance().RegisterSaveableFactory(T::NAME, std::make_unique<Factory>());
    }

    /// The current player's record; fails before Register. Don't keep it: a login or a download brings another.
    static std::shared_ptr<T> Read()
    {
        auto record = std::dynamic_pointer_cast<T>(PlayerSaveDataManager::GetInstance().Read(T::NAME));
        if (!record)
            Fail("The save \"{}\" has no record", T::NAME);
        return record;
    }

    std::string GetName() const override { return T::NAME; }
    std::string Serialize() const override
    {
        std::string text;
        AppendJson(text, static_cast<const T&>(*this));
        if (!notes.empty())
            text.replace(text.size() - 1, 1, fmt::format(R"(,"{}":{}}})", kNotesKey, ToJson(notes)));
        return text;
    }
    Json WithoutHistory() const override
    {
        Json record = Json::Object();
        auto field = KindOf<T>().shape.fields.begin();
        const_cast<T&>(static_cast<const T&>(*this)).VisitFields([&](std::string_view name, const auto& value) {
            if (const SaveShape& shape = *field++; !shape.isPassing || shape.entry.empty())
                record.Add(name, ToJsonValue(value));
        });
        return record;
    }

private:
    /// From the program's start, since the cloud's copies arrive long before a series is set up.
    static inline const bool kIsKnown = PlayerSaveDataManager::Kinds().emplace(T::NAME, KindOf<T>).second;
};

} // namespace Zelto
