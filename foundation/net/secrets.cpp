/*
 * Masks secrets by searching the text for known keys instead of parsing it, so that broken or cut
 * JSON is handled too. MaskSecrets runs one pass per key, each over the result of the last, and
 * copies everything outside the masked values unchanged.
 */
#include "foundation/net/secrets.h"

#include <algorithm>
#include <utility>

namespace Zelto {
namespace {

constexpr std::string_view kJsonBlanks = " \t\r\n";

size_t EndOfJsonValue(std::string_view text, size_t start)
{
    // A number or null ends before the next comma or brace, or with the text. The start must lie
    // inside the text, which the caller checks.
    if (text[start] != '"')
        return std::min(text.find_first_of(",}", start), text.size());
    // A backslash skips the character after it, so an escaped quote doesn't end the string.
    for (size_t at = start + 1; at < text.size(); at += text[at] == '\\' ? 2 : 1) {
        if (text[at] == '"')
            return at + 1;
    }
    return text.size();
}

using Mask = std::string (*)(std::string_view value);

std::string HideAll(std::string_view)
{
    return R"("***")";
}

/// 138****0000, whatever a parent has typed before or between the digits.
std::string HideMiddle(std::string_view phone)
{
    constexpr size_t kHidden = 4, kEnd = 4;
    std::string digits(phone);
    std::erase_if(digits, [](char c) { return c < '0' || c > '9'; });
    if (digits.size() < kHidden + kEnd)
        return HideAll(phone);
    // Of 11 digits, 11 - 4 - 4 = 3 stay in front and four at the end. With exactly 8, only the
    // last four stay.
    return '"' + digits.replace(digits.size() - kHidden - kEnd, kHidden, "****") + '"';
}

constexpr std::pair<std::string_view, Mask> kSecrets[] = {
    {R"("session")", HideAll}, {R"("verify_code")", HideAll}, {R"("phone")", HideMiddle}};

std::string MaskValuesOf(std::string_view key, std::string_view text, Mask mask)
{
    std::string masked;
    size_t copied = 0;
    // Everything before copied is already in masked. The search goes on behind a masked value, or
    // one character further when the match was no key.
    for (size_t at = text.find(key); at != text.npos; at = text.find(key, std::max(at + 1, copied))) {
        const size_t colon = text.find_first_not_of(kJsonBlanks, at + key.size());
        // Without a colon the match is itself a value, not a key.
        if (colon == text.npos || text[colon] != ':')
            continue;
        const size_t value = text.find_first_not_of(kJsonBlanks, colon + 1);
        if (value == text.npos)
            break;
        const size_t end = EndOfJsonValue(text, value);
        masked.append(text.substr(copied, value - copied)).append(mask(text.substr(value, end - value)));
        copied = end;
    }
    return masked.append(text.substr(copied));
}

} // namespace

std::string MaskSecrets(std::string_view json)
{
    std::string text(json);
    for (const auto& [key, mask] : kSecrets)
        text = MaskValuesOf(key, text, mask);
    return text;
}

} // namespace Zelto
