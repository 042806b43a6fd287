#pragma once

#include <memory>
#include <string>
#include <string_view>

struct evp_md_ctx_st;

namespace engine {

/// 32 lower-case hexadecimal digits.
std::string Md5Hex(std::string_view bytes);

/// Reads the file piece by piece; fails when it cannot be read.
std::string Md5HexOfFile(const std::string& path);

/// The digest of bytes that come in pieces.
class Md5Digest
{
public:
    Md5Digest();
    void Add(std::string_view bytes);
    std::string Finish();

private:
    std::unique_ptr<evp_md_ctx_st, void (*)(evp_md_ctx_st*)> mContext;
};

} // namespace engine
