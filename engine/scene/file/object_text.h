#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// `name`, `name=value` or `name=value,value`.
struct SettingText
{
    std::string name;
    std::vector<std::string> items;
    std::string where; ///< "file:line", for errors.
};

/// `[Name setting …]`.
struct ComponentText
{
    std::string name;
    std::vector<SettingText> settings;
    std::string where;
};

/// One line of a scene or template file, with the lines indented under it.
struct ObjectText
{
    std::string name;
    std::vector<SettingText> settings;
    std::vector<ComponentText> components;
    std::vector<ObjectText> children;
};

/// The top-level objects of a file. Fails with file, line and mend.
std::vector<ObjectText> ParseObjects(std::string_view text, std::string_view file);

} // namespace engine
