#pragma once

#include "engine/assets/asset_source.h"
#include "engine/gfx/texture.h"
#include "engine/puppet/figure.h"

namespace engine {

class FieldText;

/// What all puppets of one file share.
class PuppetData
{
public:
    /// Reads path + ".puppet", once for each source. One that is missing or broken logs a line and gives a stand-in.
    static std::shared_ptr<PuppetData> Load(std::string_view path, AssetSource& source = BuiltInAssets());

    const std::string& Path() const { return mPath; }
    const Figure& figure() const { return mFigure; }
    bool IsStandIn() const { return mIsStandIn; }
    const TexturePtr& Picture(int number) const;

    /// Replaces the first picture: until its bundle is unloaded, or for built-in data until the scene ends.
    void SetSkin(TexturePtr skin);

private:
    void Read(AssetSource& source, const std::string& file);
    void BecomeStandIn();

    std::string mPath;
    Figure mFigure;
    std::vector<TexturePtr> mPictures;
    TexturePtr mSkin;
    int mSkinScene = 0;
    bool mIsBuiltIn = true, mIsStandIn = false;
};

/// An asset path.
void ReadField(FieldText& text, std::shared_ptr<PuppetData>& value);

} // namespace engine
