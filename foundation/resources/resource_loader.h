#pragma once

#include <algorithm>
#include <map>

#include "engine/scene/component.h"
#include "foundation/log/log.h"

namespace Varnoki::Utils {

/// Loads one kind of resource by URL, with a memory cache for the callers who ask for it.
template <class T>
class ResourceLoader
{
public:
    using Item = std::shared_ptr<T>;

    explicit ResourceLoader(std::int64_t maxMemorySize) : mMaxMemorySize(maxMemorySize) {}
    virtual ~ResourceLoader() = default;

    /// Delivers none on failure. Only a hit of the cache answers inside the call.
    void Load(Component& owner, const std::string& url, Callback<Item> action, bool disableCache);
    /// Once the cache is full, keeps only what was used last and fits into less than half of it.
    void Organize();
    std::int64_t CalculateAllElementSize() const;

protected:
    virtual std::string_view GetName() const = 0;
    /// Waits at least a frame, and calls the action exactly once.
    virtual Routine Load(std::string url, Callback<Item> action) = 0;
    virtual std::int64_t CalculateElementSize(const T& item) const = 0;
    virtual void Release(T& item) = 0;

private:
    void Remember(const std::string& url, const Item& item, bool disableCache);
    Item Forget(const std::string& url);

    std::int64_t mMaxMemorySize;
    std::map<std::string, Item> mCaches;
    std::vector<std::string> mOrderedKeys; ///< Most recently used first.
};

template <class T>
void ResourceLoader<T>::Load(Component& owner, const std::string& url, Callback<Item> action, bool disableCache)
{
    if (const auto key = std::ranges::find(mOrderedKeys, url); !disableCache && key != mOrderedKeys.end()) {
        std::rotate(mOrderedKeys.begin(), key, key + 1);
        return action(mCaches.at(url));
    }
    owner.Start(Load(url, {&owner, [this, url, action, disableCache](Item item) {
                               if (item)
                                   Remember(url, item, disableCache);
                               action(item);
                           }}));
}

template <class T>
void ResourceLoader<T>::Remember(const std::string& url, const Item& item, bool disableCache)
{
    // A built-in asset comes as the very object that is cached, and must not be released on its way to the caller.
    if (const Item former = Forget(url); former && former != item)
        Release(*former);
    if (!disableCache && CalculateAllElementSize() < mMaxMemorySize) {
        mOrderedKeys.insert(mOrderedKeys.begin(), url);
        mCaches[url] = item;
    }
}

template <class T>
auto ResourceLoader<T>::Forget(const std::string& url) -> Item
{
    std::erase(mOrderedKeys, url);
    const auto entry = mCaches.extract(url);
    return entry ? entry.mapped() : nullptr;
}

template <class T>
void ResourceLoader<T>::Organize()
{
    if (CalculateAllElementSize() < mMaxMemorySize)
        return;
    Log::W("{} is out of memory!", GetName());

    std::int64_t sum = 0;
    for (const std::string& url : std::vector(mOrderedKeys)) {
        sum += CalculateElementSize(*mCaches.at(url));
        if (sum >= mMaxMemorySize / 2) {
            Log::W("{} clean element: {}", GetName(), url);
            Release(*Forget(url));
        }
    }
}

template <class T>
std::int64_t ResourceLoader<T>::CalculateAllElementSize() const
{
    std::int64_t sum = 0;
    for (const auto& [url, item] : mCaches)
        sum += CalculateElementSize(*item);
    return sum;
}

} // namespace Varnoki::Utils
