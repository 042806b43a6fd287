#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "tools/content/frame/job.h"

namespace content {

/// One line of a source, read word by word. A word in double quotes may hold blanks.
class Line
{
public:
    Line(std::string file, int number, std::string text);

    int Number() const { return mNumber; }
    /// "file:line"
    std::string Place() const { return fmt::format("{}:{}", mFile, mNumber); }
    bool AtEnd() const { return mRest.empty(); }
    const std::string& Rest() const { return mRest; }

    /// These fail if the line has ended; `what` completes "… is missing".
    std::string Word(std::string_view what);
    double Value(std::string_view what, double least, double most);
    /// The name of an output, perhaps with folders, which is none of the `earlier` ones.
    std::string NewName(const std::vector<std::string>& earlier);

    /// The entry of a table whose `name` is the next word.
    template <class Entry, size_t kCount>
    const Entry& OneOf(const Entry (&table)[kCount], std::string_view what)
    {
        const std::string word = Word(fmt::format("the {}", what));
        std::string names;
        for (const Entry& entry : table) {
            if (entry.name == word)
                return entry;
            names += fmt::format(" {}", entry.name);
        }
        Fail("\"{}\" is no {}. Take one of:{}.", word, what, names);
    }

    /// Passes the next word if it is this one.
    bool Take(std::string_view word);
    void ExpectEnd() const;

    template <class... Args>
    [[noreturn]] void Fail(fmt::format_string<Args...> format, Args&&... args) const
    {
        throw Mistake(mFile, mNumber, fmt::format(format, std::forward<Args>(args)...));
    }

private:
    std::string mFile;
    int mNumber;
    std::string mRest;
};

/// The lines of a file, without empty ones and comments. A comment is a whole line that starts with "#".
std::vector<Line> ReadLines(Job& job, const std::string& path);

} // namespace content
