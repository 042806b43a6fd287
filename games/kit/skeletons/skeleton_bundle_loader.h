#pragma once

#include <set>

#include "engine/assets/bundle.h"
#include "engine/scene/component.h"
#include "engine/scene/template.h"
#include "foundation/prelude.h"

namespace Zelto {

/// Loads the bundles of the current book into one of two sets: that of the level, or that of maps and collections.
class SkeletonBundleLoader
{
public:
    /// By the file's name up to its first ".".
    using BundleSet = std::map<std::string, std::shared_ptr<Bundle>, std::less<>>;
    static inline BundleSet bundlesDict, bundlesDictGame;

    static void SetBasePath(std::string folder) { _basePath = std::move(folder); }

    /// Loads the entries, which are paths below the base path, one after another as a routine of `host`. What the set
    /// has already is skipped; what cannot be loaded is logged and left out. `done` runs once, after the last.
    static void LoadBundles(Component& host, std::vector<std::string> entries, Action done, bool inGame);

    /// None for a key that the set lacks.
    static Ref<Bundle> Find(std::string_view key, bool inGame);

    /// Whether the last try to load this key failed. That has been logged, so what it lacks needs no further lines.
    static bool HasFailed(const std::string& key) { return sFailedKeys.contains(key); }

    /// Answers in a later frame, through the host of the last LoadBundles: with none if bundle or template is missing.
    static void LoadAsset(Ref<Bundle> bundle, std::string name, Callback<Ref<Template>> callback);

    static void Unload(bool inGame);

private:
    static BundleSet& SetOf(bool inGame) { return inGame ? bundlesDictGame : bundlesDict; }
    static Routine LoadList(std::vector<std::string> entries, Action done, bool inGame);
    static Routine LoadEntry(std::string entry, bool inGame);

    static inline std::string _basePath;
    static inline std::set<std::string> sFailedKeys;
    static inline Ref<Component> mMono;
};

} // namespace Zelto
