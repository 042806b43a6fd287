#pragma once

#include <filesystem>
#include <initializer_list>
#include <string>
#include <string_view>

namespace desk {

/// What follows the verb on a line of a playthrough, read from left to right. Asking for what isn't there fails.
class Words
{
public:
    /// Files are named relative to the folder.
    explicit Words(std::string_view text, std::filesystem::path folder = {});

    bool Done() const { return mText.empty(); }
    /// Takes the next word if it is this one.
    bool Take(std::string_view word);
    /// The place of the next word among the choices.
    int OneOf(std::initializer_list<std::string_view> choices);

    /// One word, or a text in double quotes, in which \" \\ and \n are understood.
    std::string Text();
    double Number();
    int Integer();
    /// A file or folder that exists, named relative to the playthrough.
    std::filesystem::path File();
    /// All that is left, as it stands; may be empty.
    std::string Rest();

private:
    void Skip(size_t count);

    std::string mText;
    std::filesystem::path mFolder;
};

/// Whether the whole text fits the pattern, in which * stands for any run of characters.
bool Matches(std::string_view pattern, std::string_view text);

} // namespace desk
