/*
 * Turns a one-line font name into the font file itself. The line is read as a fontconfig pattern,
 * and the content of the first installed font that fits it is written as the job's .ttf.
 */
#include "tools/content/pictures/font.h"

#include <fontconfig/fontconfig.h>

#include "tools/content/frame/lines.h"

namespace content {

void MakeFont(Job& job)
{
    const std::vector<Line> lines = ReadLines(job, job.Source());
    if (lines.size() != 1)
        job.Fail(0, "write one line that names the font, such as \"LXGW WenKai:bold\".");

    // Listing, unlike matching, never falls back on another font.
    FcPattern* wanted = FcNameParse(reinterpret_cast<const FcChar8*>(lines[0].Rest().c_str()));
    FcObjectSet* properties = FcObjectSetBuild(FC_FILE, nullptr);
    FcFontSet* found = wanted ? FcFontList(nullptr, wanted, properties) : nullptr;
    FcChar8* file = nullptr;
    if (!found || found->nfont == 0 || FcPatternGetString(found->fonts[0], FC_FILE, 0, &file) != FcResultMatch)
        lines[0].Fail("no such font is installed. Add its package to tools/packages.txt, or correct the name.");
    // The file name belongs to the font set, so it must be used before the set is destroyed.
    job.Write(job.Stem() + ".ttf", job.Read(reinterpret_cast<const char*>(file)));

    FcFontSetDestroy(found);
    FcObjectSetDestroy(properties);
    FcPatternDestroy(wanted);
}

} // namespace content
