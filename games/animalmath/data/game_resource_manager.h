#pragma once

#include "games/animalmath/data/prelude.h"
#include "games/frame/packs/book_data_manager.h"

namespace AnimalMath {

struct AnimalResource
{
    std::vector<std::string> androidUrls, iosUrls; ///< Bundles; only the first list is read.
    std::string name;
    FIELDS(androidUrls, iosUrls, name)
};

/// The "label.json" of the pack's first page. File names are seen from its folder.
struct PagePayload
{
    AnimalResource sceneMap1, sceneRainforest, sceneGrassland, sceneDesert;
    std::vector<std::string> feedBgImage;   ///< One for each species, then the stump.
    std::vector<AnimalResource> animalsAni; ///< Child and adult of each species.
    FIELDS(sceneMap1, sceneRainforest, sceneGrassland, sceneDesert, feedBgImage, animalsAni)
};

/// The series' one pack: landscapes, animals and backgrounds.
class GameResourceManager final : public BookDataManager
{
public:
    static constexpr char kBookId[] = "animalmath", kPageId[] = "1";

    static GameResourceManager& GetInstance();

    /// Makes the book and its page current. None, and logged, if the pack is missing or broken.
    std::shared_ptr<PagePayload> OpenPack();

    std::shared_ptr<PagePayload> GetPagePayload(const std::string& pageId);
    std::shared_ptr<PagePayload> GetPagePayload() { return GetPagePayload(GetGamePageId()); }

    /// Nothing of this pack is printed.
    std::shared_ptr<BookPage> GetPage(const std::string&) override { return nullptr; }
    void CleanPayloadCache(const std::optional<std::string>& bookId) override;

private:
    GameResourceManager();

    PageCache<PagePayload> mPagePayloadCaches;
};

} // namespace AnimalMath
