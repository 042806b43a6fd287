#pragma once

#include <string>

namespace Zelto {

struct StringHelper
{
    /// For clips whose names end in a letter: 'a' and 2 give "c".
    static std::string GetIncreaseLetter(char inComingLetter, int increaseNumber)
    {
        return {char(inComingLetter + increaseNumber)};
    }
};

} // namespace Zelto
