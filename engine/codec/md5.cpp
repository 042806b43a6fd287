/*
 * Computes MD5 through an OpenSSL context. Both helpers follow the one order that works:
 * construct, Add as often as needed, then Finish once, since nothing here starts the context anew.
 */
#include "engine/codec/md5.h"

#include <fmt/format.h>
#include <openssl/evp.h>
#include <openssl/md5.h>

#include "engine/base/failure.h"
#include "engine/storage/files.h"

namespace engine {

Md5Digest::Md5Digest() : mContext(EVP_MD_CTX_new(), EVP_MD_CTX_free)
{
    if (!mContext || !EVP_DigestInit_ex(mContext.get(), EVP_md5(), nullptr))
        Fail("MD5 is not available");
}

void Md5Digest::Add(std::string_view bytes)
{
    EVP_DigestUpdate(mContext.get(), bytes.data(), bytes.size());
}

std::string Md5Digest::Finish()
{
    unsigned char digest[MD5_DIGEST_LENGTH];
    EVP_DigestFinal_ex(mContext.get(), digest, nullptr);
    // Two digits a byte, zero-filled: 0x0A must give "0a" to keep the length at 32.
    return fmt::format("{:02x}", fmt::join(digest, ""));
}

std::string Md5Hex(std::string_view bytes)
{
    Md5Digest digest;
    digest.Add(bytes);
    return digest.Finish();
}

std::string Md5HexOfFile(const std::string& path)
{
    Md5Digest digest;
    // Where the pieces are cut doesn't change the digest.
    ReadFileInPieces(path, [&](std::string_view piece) { digest.Add(piece); });
    return digest.Finish();
}

} // namespace engine
