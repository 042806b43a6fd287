#include "engine/puppet/puppet_data.h"

#include "engine/assets/pictures.h"
#include "engine/assets/unused_assets.h"
#include "engine/base/log.h"
#include "engine/gfx/painter.h"
#include "engine/scene/field_text.h"
#include "engine/scene/scene.h"

namespace engine {
namespace {

constexpr Rect kPuppetStandInPlace{{-100, 0}, {100, 200}};

bool FreePuppetIfUnused(const std::string& file)
{
    auto& data = BuiltInAssets().Kept<PuppetData>(file);
    // The one use left is the source's own, so no puppet holds the data.
    if (data.use_count() == 1)
        data.reset();
    return !data;
}

} // namespace

std::shared_ptr<PuppetData> PuppetData::Load(std::string_view path, AssetSource& asked)
{
    const std::string file = std::string(path) + ".puppet";
    AssetSource& source = asked.SourceOf(file);
    auto& data = source.Kept<PuppetData>(file);
    if (data)
        return data;

    data = std::make_shared<PuppetData>();
    data->mPath = path;
    data->mIsBuiltIn = &source == &BuiltInAssets();
    if (data->mIsBuiltIn) {
        OfferForFreeing([file] { return FreePuppetIfUnused(file); });
        // Atlases are large, and would pile up where scenes follow each other without a request.
        Scene::Loaded().Remove(&FreeUnusedAssets);
        // Removed first, so that repeated loads leave a single subscription.
        Scene::Loaded().Add(&FreeUnusedAssets);
    }
    try {
        data->Read(source, file);
    } catch (const Failure& failure) {
        LogError("Cannot load puppet {}: {}", path, failure.what());
        // Also replaces whatever Read had filled in before it failed.
        data->BecomeStandIn();
    }
    return data;
}

void PuppetData::Read(AssetSource& source, const std::string& file)
{
    const std::optional<std::string> text = source.Read(file);
    if (!text)
        Fail("there is no such file");
    mFigure = Figure::Read(file, *text);

    // Keeps the slash: "a/b.puppet" gives "a/". Without a slash, npos + 1 wraps to 0 and the
    // folder is empty.
    const std::string folder = file.substr(0, file.rfind('/') + 1);
    for (const std::string& name : mFigure.pictures) {
        mPictures.push_back(Texture::FromBytes(source.Read(folder + name + ".png").value_or(""), folder + name));
        if (!mPictures.back())
            Fail("its picture {} is missing or broken", name);
    }
}

void PuppetData::BecomeStandIn()
{
    mIsStandIn = true;
    mFigure = {.frame = kPuppetStandInPlace, .parts = {{}}, .pieces = {{0, 0, kPuppetStandInPlace, kWholeTexture}}};
    mPictures = {StandInSprite()->texture};
}

const TexturePtr& PuppetData::Picture(int number) const
{
    // A skin set on built-in data at load count 3 is passed over from count 4 on; one on a
    // bundle's data has no such end.
    const bool worn = number == 0 && mSkin && (!mIsBuiltIn || mSkinScene == Scene::LoadCount());
    return worn ? mSkin : At(mPictures, number);
}

void PuppetData::SetSkin(TexturePtr skin)
{
    mSkin = std::move(skin);
    mSkinScene = Scene::LoadCount();
}

void ReadField(FieldText& text, std::shared_ptr<PuppetData>& value)
{
    value = PuppetData::Load(text.Take(), text.assets());
}

} // namespace engine
