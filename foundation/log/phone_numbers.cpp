/*
 * Masks mobile numbers by walking the text once, from left to right. Escapes are stepped over
 * whole, and each run of digits is judged as one piece, so a mobile number inside a longer run is
 * hidden only behind a listed prefix.
 */
#include "foundation/log/phone_numbers.h"

#include <algorithm>
#include <string_view>

namespace Varnoki::Utils {
namespace {

constexpr size_t kNumberLength = 11;
constexpr size_t kLastDigitsShown = 4;
constexpr std::string_view kHidden = "****";
constexpr std::string_view kPrefixes[] = {"", "0", "86", "0086"};
constexpr std::string_view kDigits = "0123456789", kHexDigits = "0123456789abcdefABCDEF";

/// The digits in "%22" and "\u0022" would pass for the beginning of the number behind them.
size_t LengthOfEscape(std::string_view text)
{
    for (const std::string_view mark : {"%", "\\u"}) {
        const size_t length = mark == "%" ? 3 : 6;
        if (text.starts_with(mark) && text.size() >= length &&
            text.substr(0, length).find_first_not_of(kHexDigits, mark.size()) == text.npos)
            return length;
    }
    return 0;
}

bool IsMobileNumber(std::string_view digits)
{
    if (digits.size() < kNumberLength)
        return false;
    // The last eleven digits are the number and what precedes them is the prefix: 13 digits pass
    // only if they begin with 86, and 14 never do, as no listed prefix has three digits.
    const std::string_view prefix = digits.substr(0, digits.size() - kNumberLength);
    const std::string_view number = digits.substr(prefix.size());
    return number[0] == '1' && number[1] >= '3' && std::ranges::count(kPrefixes, prefix);
}

} // namespace

std::string HidePhoneNumbers(std::string text)
{
    for (size_t at = 0; at < text.size();) {
        const std::string_view rest = std::string_view(text).substr(at);
        if (const size_t escape = LengthOfEscape(rest)) {
            at += escape;
            continue;
        }
        // The search gives npos when digits run to the end of the text; min turns that into the
        // length left.
        const size_t digits = std::min(rest.find_first_not_of(kDigits), rest.size());
        if (IsMobileNumber(rest.substr(0, digits)))
            text.replace(at + digits - kLastDigitsShown - kHidden.size(), kHidden.size(), kHidden);
        // Moves on by at least one, or a character that is no digit would hold the loop forever.
        at += std::max<size_t>(digits, 1);
    }
    return text;
}

} // namespace Varnoki::Utils
