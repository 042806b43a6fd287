/*
 * Spells a run of ASCII digits the way it is said in Mandarin, by powers of ten or one digit at a
 * time.
 */
#include "tools/content/speech/numbers.h"

#include <algorithm>

namespace content {

namespace {

constexpr std::string_view kDigits[] = {"零", "一", "二", "三", "四", "五", "六", "七", "八", "九"};
constexpr std::string_view kPowers[] = {"", "十", "百", "千", "万"};
constexpr std::string_view kMeasureWords[] = {"个", "只", "条", "张", "块", "颗", "次",  "片", "根",
                                              "朵", "本", "位", "头", "匹", "辆", "杯",  "份", "种",
                                              "岁", "天", "步", "把", "棵", "串", "分钟"};

} // namespace

std::string NumberInCharacters(std::string_view digits, std::string_view following)
{
    if (digits == "2" && std::ranges::any_of(kMeasureWords, [&](auto word) { return following.starts_with(word); }))
        return "两";

    std::string text;
    // The powers end at 万, so a sixth digit would index past the table. "007" becomes 零零七.
    if (digits.size() > std::size(kPowers) || digits.starts_with('0')) {
        for (const char digit : digits)
            text += kDigits[digit - '0'];
        return text;
    }
    for (size_t i = 0; i < digits.size(); ++i) {
        const size_t digit = digits[i] - '0', power = digits.size() - 1 - i;
        if (digit == 0)
            continue;
        // One 零 stands for a whole run of zeros, and only if another digit follows: 1005 is 一千零五,
        // but 100 ends at 一百.
        if (i > 0 && digits[i - 1] == '0')
            text += kDigits[0];
        // 200 is 两百 while 20 stays 二十.
        if (i == 0 && digit == 2 && power >= 2)
            text += "两";
        else if (i > 0 || digit != 1 || power != 1) // 十二, not 一十二
            text += kDigits[digit];
        text += kPowers[power];
    }
    return text;
}

} // namespace content
