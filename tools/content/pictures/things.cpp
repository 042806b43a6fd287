/*
 * Turns a list of names into one PNG each, drawn from the SVG of that name in the library's
 * folder. A "words-of" line brings in the names from a label's word lists, and any names after it
 * on the line are still read.
 */
#include "tools/content/pictures/things.h"

#include <algorithm>

#include "tools/content/frame/lines.h"
#include "tools/content/pictures/pictures.h"
#include "tools/content/pictures/signs.h"
#include "tools/content/pictures/svg.h"

namespace content {

void MakeThings(Job& job)
{
    std::vector<std::string> names;
    for (Line& line : ReadLines(job, job.Source())) {
        const auto make = [&](const std::string& name) {
            const std::string picture = job.Resolve(job.Source(), line.Number(), "/_things/" + name + ".svg");
            job.Write(name + ".png", PngOf(TextOf(ReadSvg(job, picture))));
        };
        if (line.Take("words-of")) {
            const std::string label = job.Resolve(job.Source(), line.Number(), line.Word("the label.json"));
            for (const std::vector<std::string>& words : WordsOfLevels(job, label))
                std::ranges::for_each(words, make);
        }
        // Only names written out here are collected in `names`; words taken from a label are not.
        while (!line.AtEnd())
            make(names.emplace_back(line.NewName(names)));
    }
}

} // namespace content
