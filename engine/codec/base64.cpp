/*
 * Base64 both ways through OpenSSL's block functions, which handle whole groups of 3 bytes and 4
 * letters; the padding is settled here.
 */
#include "engine/codec/base64.h"

#include <openssl/evp.h>

#include "engine/base/failure.h"

namespace engine {

std::string EncodeBase64(std::string_view bytes)
{
    // Each group begun takes 4 letters: 4 bytes give 8. The library's closing zero falls on the
    // string's own terminator.
    std::string text((bytes.size() + 2) / 3 * 4, '\0');
    EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), reinterpret_cast<const unsigned char*>(bytes.data()),
                    int(bytes.size()));
    return text;
}

std::string DecodeBase64(std::string_view text)
{
    std::string letters(text);
    std::erase_if(letters, [](char c) { return c == ' ' || c == '\t' || c == '\r' || c == '\n'; });

    // The library takes "=" for zero bits wherever it stands.
    const size_t padding = letters.ends_with("==") ? 2 : letters.ends_with('=') ? 1 : 0;
    std::string bytes(letters.size() / 4 * 3, '\0');
    // Without any "=", find gives npos, which is never below the bound.
    if (letters.size() % 4 != 0 || letters.find('=') < letters.size() - padding ||
        EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()),
                        reinterpret_cast<const unsigned char*>(letters.data()),
                        int(letters.size())) != std::ssize(bytes))
        Fail("The text is not Base64");
    // Padding was decoded as zero bytes: "QQ==" gives 3, of which "A" stays.
    bytes.resize(bytes.size() - padding);
    return bytes;
}

} // namespace engine
