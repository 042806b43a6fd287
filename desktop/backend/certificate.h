#pragma once

#include <string>

#include <openssl/types.h>

namespace desk {

/// Gives the context a fresh key and a self-signed certificate for *.zelto.test and the loopback address, and returns
/// the certificate as PEM. The key never leaves the memory.
std::string InstallFreshCertificate(SSL_CTX& context);

} // namespace desk
