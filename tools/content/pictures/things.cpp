#include "tools/content/pictures/things.h"

#include "tools/content/frame/lines.h"
#include "tools/content/pictures/pictures.h"
#include "tools/content/pictures/svg.h"

namespace content {

void MakeThings(Job& job)
{
    std::vector<std::string> names;
    for (Line& line : ReadLines(job, job.Source()))
        while (!line.AtEnd()) {
            const std::string& name = names.emplace_back(line.NewName(names));
            const std::string picture = job.Resolve(job.Source(), line.Number(), "/_things/" + name + ".svg");
            job.Write(name + ".png", PngOf(TextOf(ReadSvg(job, picture))));
        }
}

} // namespace content
