#pragma once

#include "engine/storage/folders.h"
#include "foundation/download/file_download.h"
#include "foundation/download/zip_file_processor.h"
#include "foundation/net/host_resolver.h"

/// A page that fetches packs from the local backend into "books", and keeps what it is told.
struct DownloadClient : engine::Component, Varnoki::FileDownload::Callback
{
    static std::string Folder() { return engine::DataFolder() + "/books"; }

    std::shared_ptr<Varnoki::FileProcessor> processor = std::make_shared<Varnoki::ZipFileProcessor>(Folder() + "/data");
    std::optional<Varnoki::FileDownload> download;
    std::vector<int> progress;
    std::string outcome; ///< "new", "cached" or the failure's message; empty until there is one.

    static engine::Ref<DownloadClient> Make() { return engine::Object::Make("Page")->Add<DownloadClient>(); }

    /// `pack` is the name of a file in the backend's folder of packs.
    void Submit(const std::string& id, const std::string& pack, const std::string& md5)
    {
        progress.clear();
        outcome.clear();
        download.emplace(this, "books");
        download->SetFileProcessor(id, processor);
        download->Submit(id, Zelto::HostResolver::Get().GetHost() + "/packs/" + pack, md5, this);
    }

    void OnSuccess(const std::string&, bool isCache) override { outcome += isCache ? "cached" : "new"; }
    void OnFailure(const std::string& message) override { outcome += message; }
    void OnProgress(int percent) override { progress.push_back(percent); }
};
