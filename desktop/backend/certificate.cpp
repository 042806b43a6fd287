/*
 * Makes a key and a certificate signed with that same key, puts both into the TLS context and
 * returns the certificate as text for the client. Every OpenSSL object has an owner that frees it,
 * also when a step fails and Must throws.
 */
#include "desktop/backend/certificate.h"

#include <memory>

#include <openssl/pem.h>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>

#include "engine/base/failure.h"

namespace desk {
namespace {

// Clients compare the host with these names. The wildcard stands for one label: it covers
// a.zelto.test, but not a.b.zelto.test.
constexpr const char* kCertifiedNames = "DNS:*.zelto.test,DNS:localhost,IP:127.0.0.1";
constexpr long kSecondsPerDay = 24 * 3600;
constexpr long kDaysValid = 30;

// The freeing function is part of the type, so a pointer needs no deleter passed to it.
template <class T, void (*Free)(T*)>
using Owned = std::unique_ptr<T, std::integral_constant<decltype(Free), Free>>;

void Must(bool succeeded)
{
    if (!succeeded)
        engine::Fail("The certificate could not be made");
}

} // namespace

std::string InstallFreshCertificate(SSL_CTX& context)
{
    const Owned<EVP_PKEY, EVP_PKEY_free> key(EVP_PKEY_Q_keygen(nullptr, nullptr, "EC", "P-256"));
    const Owned<X509, X509_free> owned(X509_new());
    const Owned<X509_EXTENSION, X509_EXTENSION_free> names(
        X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, kCertifiedNames));
    const Owned<BIO, BIO_free_all> pem(BIO_new(BIO_s_mem()));
    Must(key && owned && names && pem);

    X509* certificate = owned.get();
    // This points into the certificate, which keeps owning it.
    X509_NAME* subject = X509_get_subject_name(certificate);
    const auto* commonName = reinterpret_cast<const unsigned char*>("Zelto local backend");
    Must(X509_set_version(certificate, X509_VERSION_3));
    Must(ASN1_INTEGER_set(X509_get_serialNumber(certificate), 1));
    // Starting a day early lets in a client whose clock is somewhat behind.
    Must(X509_gmtime_adj(X509_getm_notBefore(certificate), -kSecondsPerDay));
    Must(X509_gmtime_adj(X509_getm_notAfter(certificate), kDaysValid * kSecondsPerDay));
    Must(X509_NAME_add_entry_by_txt(subject, "CN", MBSTRING_ASC, commonName, -1, -1, 0));
    // The issuer is a copy of the subject, so the name must be complete by now.
    Must(X509_set_issuer_name(certificate, subject));
    Must(X509_add_ext(certificate, names.get(), -1));
    Must(X509_set_pubkey(certificate, key.get()));
    // The signature covers all the fields above; a change after it would make it invalid.
    Must(X509_sign(certificate, key.get(), EVP_sha256()));

    // The context takes its own references, so the owners here may let go.
    Must(SSL_CTX_use_certificate(&context, certificate) == 1 && SSL_CTX_use_PrivateKey(&context, key.get()) == 1);
    Must(PEM_write_bio_X509(pem.get(), certificate));
    char* text = nullptr;
    const long size = BIO_get_mem_data(pem.get(), &text);
    // The text lies in the BIO's memory and is copied before that is freed.
    return {text, size_t(size)};
}

} // namespace desk
