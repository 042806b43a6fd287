#include "foundation/net/secrets.h"

#include <algorithm>

namespace Zelto {
namespace {

constexpr std::string_view kSecretKeys[] = {R"("session")", R"("verify_code")"};
constexpr std::string_view kMask = R"("***")";
constexpr std::string_view kJsonBlanks = " \t\r\n";

size_t EndOfJsonValue(std::string_view text, size_t start)
{
    if (text[start] != '"')
        return std::min(text.find_first_of(",}", start), text.size());
    for (size_t at = start + 1; at < text.size(); at += text[at] == '\\' ? 2 : 1) {
        if (text[at] == '"')
            return at + 1;
    }
    return text.size();
}

std::string MaskValuesOf(std::string_view key, std::string_view text)
{
    std::string masked;
    size_t copied = 0;
    for (size_t at = text.find(key); at != text.npos; at = text.find(key, std::max(at + 1, copied))) {
        const size_t colon = text.find_first_not_of(kJsonBlanks, at + key.size());
        if (colon == text.npos || text[colon] != ':')
            continue;
        const size_t value = text.find_first_not_of(kJsonBlanks, colon + 1);
        if (value == text.npos)
            break;
        masked.append(text.substr(copied, value - copied)).append(kMask);
        copied = EndOfJsonValue(text, value);
    }
    return masked.append(text.substr(copied));
}

} // namespace

std::string MaskSecrets(std::string_view json)
{
    std::string text(json);
    for (const std::string_view key : kSecretKeys)
        text = MaskValuesOf(key, text);
    return text;
}

} // namespace Zelto
