/*
 * Picks the function that turns a source into its product, by the ending of the source's path. A
 * table pairs endings with functions, and MakerOf walks it from the top and gives the first entry
 * that fits. A source that no other ending fits is copied under its own file name.
 */
#include "tools/content/makers.h"

#include <algorithm>

#include "tools/content/frame/disk.h"
#include "tools/content/packing/packing.h"
#include "tools/content/pages/pages.h"
#include "tools/content/pictures/font.h"
#include "tools/content/pictures/pictures.h"
#include "tools/content/pictures/signs.h"
#include "tools/content/pictures/things.h"
#include "tools/content/puppets/puppets.h"
#include "tools/content/sound/recipes.h"
#include "tools/content/speech/voices.h"
#include "tools/content/video/lesson.h"
#include "tools/content/video/video.h"

namespace content {

namespace {

void Copy(Job& job)
{
    job.Write(fs::path(job.Source()).filename(), job.Read(job.Source()));
}

// The first ending that fits counts.
constexpr Maker kMakers[] = {
    {".lesson.svg", MakeLesson, "video/lesson"}, {".sheet.svg", MakeSheet, "pictures/pictures"},
    {".jpg.svg", MakeJpeg, "pictures/pictures"}, {".signs.svg", MakeSigns, "pictures/signs"},
    {".svg", MakePng, "pictures/pictures"},
    {".things", MakeThings, "pictures/things"},  {".font", MakeFont, "pictures/font"},
    {".voices", MakeVoices, "speech/voices"},    {".sounds", MakeSounds, "sound/recipes"},
    {".video", MakeVideo, "video/video"},        {".puppet", MakePuppet, "puppets/puppets"},
    {".page", MakePage, "pages/pages"},          {".bundle", MakeBundle, "packing/packing"},
    {".pack", MakePack, "packing/packing"},      {"", Copy, "frame/job"},
};

} // namespace

const Maker& MakerOf(const std::string& source)
{
    // "cat.sheet.svg" also ends with ".svg", so the longer ending has to stand higher in the
    // table. The last ending is empty and fits any string, so there is always an entry to
    // dereference.
    return *std::ranges::find_if(kMakers, [&](const Maker& maker) { return source.ends_with(maker.ending); });
}

bool IsFolderSource(const std::string& folder)
{
    return folder.ends_with(".bundle");
}

} // namespace content
