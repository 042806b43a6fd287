/*
 * Parses the text of a scene file into a tree of ObjectText, without making any object.
 * ParseObjects goes line by line and takes the nesting from the indentation, while a LineReader
 * eats its line from the front and cuts it into words, settings and components. Items stay plain
 * strings, since their types aren't known here. The first mistake ends the parse, with file and
 * line in front of the message.
 */
#include "engine/scene/file/object_text.h"

#include <algorithm>

#include "engine/base/failure.h"

namespace engine {
namespace {

constexpr size_t kIndent = 2;
constexpr size_t kDeepestNesting = 64;

class LineReader
{
public:
    LineReader(std::string_view line, std::string where) : mRest(line), mWhere(std::move(where)) {}

    template <class... Args>
    [[noreturn]] void Refuse(fmt::format_string<Args...> format, Args&&... args) const
    {
        Fail("{}: {}", mWhere, fmt::format(format, std::forward<Args>(args)...));
    }

    /// A bare word up to one of `ends`, or a quoted text.
    std::string Word(std::string_view ends)
    {
        if (!Skip('"')) {
            const std::string_view word = mRest.substr(0, mRest.find_first_of(ends));
            mRest.remove_prefix(word.size());
            return std::string(word);
        }
        std::string text;
        while (!Skip('"')) {
            // The closing quote is looked for before the backslash is skipped, so an escaped quote
            // lands in the text. \n becomes a line break, and any other escaped character stands
            // for itself.
            const bool isEscaped = Skip('\\');
            if (mRest.empty())
                Refuse("a text is not closed; end it with \" on the same line");
            text += isEscaped && mRest[0] == 'n' ? '\n' : mRest[0];
            mRest.remove_prefix(1);
        }
        return text;
    }

    void ReadSettingsAndComponents(ObjectText& object)
    {
        // A component named + adds its settings to the one before it, so that a long one can go on
        // in the next line: [A x=1] and then [+ y=2] give A both.
        while (SkipBlanks()) {
            if (!Skip('['))
                object.settings.push_back(Setting());
            else if (ComponentText next = Component(); next.name != "+" || object.components.empty())
                object.components.push_back(std::move(next));
            else
                std::ranges::move(next.settings, std::back_inserter(object.components.back().settings));
        }
    }

private:
    bool Skip(char expected)
    {
        const bool isThere = mRest.starts_with(expected);
        mRest.remove_prefix(isThere);
        return isThere;
    }

    /// Returns whether anything follows.
    bool SkipBlanks()
    {
        while (Skip(' ')) {
        }
        return !mRest.empty();
    }

    SettingText Setting()
    {
        SettingText setting{Word(" =[]"), {}, mWhere};
        // Word stops in front of a stray = or ] without taking it, so without this refusal the
        // caller's loop would never end.
        if (setting.name.empty())
            Refuse("\"{}\" is out of place; write name=value or [Component name=value]", mRest);
        // Without = the items stay empty, which a bool field reads as true.
        if (Skip('='))
            do
                setting.items.push_back(Word(" ,[]"));
            while (Skip(','));
        return setting;
    }

    ComponentText Component()
    {
        ComponentText component{Word(" []"), {}, mWhere};
        // Stops at [ as well, so that a forgotten ] is reported with the name of the component
        // that lacks it.
        while (SkipBlanks() && !mRest.starts_with(']') && !mRest.starts_with('['))
            component.settings.push_back(Setting());
        if (!Skip(']'))
            Refuse("[{} is not closed; end it with ] on the same line", component.name);
        return component;
    }

    std::string_view mRest;
    std::string mWhere;
};

} // namespace

std::vector<ObjectText> ParseObjects(std::string_view text, std::string_view file)
{
    ObjectText top;
    // The path to the object read last: `top`, then one object for each level.
    std::vector<ObjectText*> open{&top};

    for (int number = 1; !text.empty(); ++number) {
        std::string_view line = text.substr(0, text.find('\n'));
        text.remove_prefix(std::min(line.size() + 1, text.size()));
        // On a blank line npos + 1 wraps to 0 and leaves nothing; the line is skipped but still
        // counted.
        line = line.substr(0, line.find_last_not_of(" \r") + 1);
        const size_t indent = line.find_first_not_of(' ');
        if (indent == line.npos || line[indent] == '#')
            continue;

        LineReader reader(line.substr(indent), fmt::format("{}:{}", file, number));
        if (line[indent] == '\t')
            reader.Refuse("indent with two blanks a level, not with tabs");
        if (line[indent] == '[') {
            if (open.size() == 1)
                reader.Refuse("this component has no object; put a name in front of it");
        } else {
            if (indent % kIndent != 0 || indent / kIndent >= std::min(open.size(), kDeepestNesting))
                reader.Refuse("indent an object by exactly two blanks more than its parent");
            // Cuts the path back to the parent: an indent of 4 keeps `top` and two levels. The new
            // child may move its siblings in memory, but pointers to those have just been dropped,
            // and those to its ancestors stay valid.
            open.resize(indent / kIndent + 1);
            open.push_back(&open.back()->children.emplace_back(ObjectText{reader.Word(" [")}));
        }
        reader.ReadSettingsAndComponents(*open.back());
    }
    return std::move(top.children);
}

} // namespace engine
