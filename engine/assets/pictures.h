#pragma once

#include "engine/assets/asset_source.h"
#include "engine/gfx/sprite.h"

// Pictures by asset path, there at once: only their size is read now. All who ask for a path share one texture.
//
// A sheet is a picture with a text file ".sheet" beside it, one sprite a line: name, x, y, width, height, in pixels
// from the upper left corner. Leave 8 empty pixels between sprites, or they tint each other on small screens.

namespace engine {

class FieldText;

// None or empty, and one log line, for what is missing or broken.
TexturePtr LoadTexture(std::string_view path, AssetSource& source = BuiltInAssets());
SpriteSheet LoadSheet(std::string_view path, AssetSource& source = BuiltInAssets());
/// A whole picture, named by the last step of its path; or "PATH?index=2" for the third sprite of a sheet.
SpritePtr LoadSprite(std::string_view path, AssetSource& source = BuiltInAssets());

// The same without a log line for what is missing, for callers who write their own.
TexturePtr FindTexture(std::string_view path, AssetSource& source = BuiltInAssets());
SpriteSheet FindSheet(std::string_view path, AssetSource& source = BuiltInAssets());

/// Takes "?index=N" off the end of a path and gives N; -1 when there is none.
int TakeSheetIndex(std::string_view& path);

/// What shows in the place of a missing picture.
const SpritePtr& StandInSprite();

// In a scene file these are asset paths. A missing picture becomes the stand-in, and the scene still opens.
void ReadField(FieldText& text, TexturePtr& texture);
void ReadField(FieldText& text, SpritePtr& sprite);

} // namespace engine
