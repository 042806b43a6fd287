#include <filesystem>
#include <fstream>
#include <iomanip>
#include <map>
#include <set>
#include <sstream>

#include <gmock/gmock.h>

namespace {

TEST(Things, TheTableNamesEveryPictureOnceAndFiveWordsForEachLetter)
{
    std::multiset<std::string> drawn, named;
    for (const auto& entry : std::filesystem::directory_iterator("assets/_things"))
        if (entry.path().extension() == ".svg")
            drawn.insert(entry.path().stem());

    std::map<char, std::vector<size_t>> placesOfLetter;
    std::ifstream table("assets/_things/names.txt");
    for (std::string line; std::getline(table, line);) {
        if (line.empty() || line[0] == '#')
            continue;
        std::string name, english, chinese, measure, sentence;
        char letter = 0;
        std::istringstream columns(line);
        ASSERT_TRUE(columns >> name >> std::quoted(english) >> chinese >> measure >> letter >> sentence) << line;
        named.insert(name);
        if (letter != '-') {
            EXPECT_THAT(name, testing::MatchesRegex("[a-z]{2,8}")) << "The word runner has eight slots for cards.";
            placesOfLetter[letter].push_back(name.find(letter));
        }
    }

    EXPECT_THAT(named, testing::ContainerEq(drawn));
    // The word runner draws the missing letter at fixed places.
    for (char letter = 'a'; letter <= 'z'; ++letter)
        EXPECT_EQ(placesOfLetter[letter], (letter == 'x' ? std::vector<size_t>{2, 2, 1, 2, 2} : std::vector<size_t>(5)))
            << letter;
}

} // namespace
