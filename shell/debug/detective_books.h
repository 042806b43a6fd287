#pragma once

#include <string>

namespace Zelto {

/// What the debug page's jump needs of the detective series, which lies on a higher floor.
class DetectiveBooks
{
public:
    /// The series sets this at file level. While it is null there are no pages to choose from.
    static inline DetectiveBooks& (*sInstance)() = nullptr;

    /// Holds a folder for each unpacked pack, named by its MD5.
    virtual std::string GetResourceCacheDir() const = 0;
    virtual bool IsBookCover(const std::string& pageId) const = 0;
    virtual void SetGamePage(const std::string& bookId, const std::string& pageId) = 0;
    /// Of a page of the current book; empty if there is none.
    virtual std::string GetGameType(const std::string& pageId) = 0;

protected:
    ~DetectiveBooks() = default;
};

} // namespace Zelto
