#pragma once

#include <string>
#include <vector>

#include "engine/base/fields.h"
#include "engine/storage/files.h"

namespace Zelto {

/// One entry of the backend's book list.
struct BookPayload
{
    std::string book_name; ///< Also the book's id in its games, and the id of its download.
    std::string cover_url;
    std::string zip_url;
    std::string md5sum; ///< Also names the pack's file and folder.
    int series_id = 0;
    FIELDS(book_name, cover_url, zip_url, md5sum, series_id)

    bool IsValid() const
    {
        return !book_name.empty() && !cover_url.empty() && !zip_url.empty() && engine::IsPlainFileName(md5sum);
    }
};

/// What a series' data manager is to the catalogue; see SeriesManager::Register.
class GamePayloadHandler
{
public:
    /// The series' books, sorted by name, at every update of the catalogue. There may be none.
    virtual void SetGamePayload(const std::vector<BookPayload>& books) = 0;

    /// What the series still has to set up when it is entered first; its save it has registered itself.
    virtual void InitPayload() {}

protected:
    ~GamePayloadHandler() = default;
};

} // namespace Zelto
