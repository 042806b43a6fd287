/*
 * Compares the stems of the .svg files in assets/_things with the first column of names.txt, both
 * as multisets, so that a missing, surplus or repeated name fails. The paths are relative, so the
 * test has to run from the root of the checkout.
 */
#include <filesystem>
#include <fstream>
#include <iomanip>
#include <set>
#include <sstream>

#include <gmock/gmock.h>

namespace {

TEST(Things, TheTableNamesEveryPictureOnce)
{
    std::multiset<std::string> drawn, named;
    for (const auto& entry : std::filesystem::directory_iterator("assets/_things"))
        if (entry.path().extension() == ".svg")
            drawn.insert(entry.path().stem());

    std::ifstream table("assets/_things/names.txt");
    for (std::string line; std::getline(table, line);) {
        if (line.empty() || line[0] == '#')
            continue;
        std::string name, english, chinese, measure, sentence;
        std::istringstream columns(line);
        ASSERT_TRUE(columns >> name >> std::quoted(english) >> chinese >> measure >> sentence) << line;
        named.insert(name);
    }
    EXPECT_THAT(named, testing::ContainerEq(drawn));
}

} // namespace
