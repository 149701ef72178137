#include "local_server/signature.h"

#include "foundation/errors.h"

#include <openssl/bio.h>
#include <openssl/evp.h>
#include <openssl/pem.h>

#include <memory>
#include <vector>

namespace kestrova::local_server {

namespace {

template <auto Free>
struct Deleter {
    void operator()(auto* object) const { Free(object); }
};
using Key = std::unique_ptr<EVP_PKEY, Deleter<EVP_PKEY_free>>;
using Digest = std::unique_ptr<EVP_MD_CTX, Deleter<EVP_MD_CTX_free>>;
using Buffer = std::unique_ptr<BIO, Deleter<BIO_free>>;

Key ReadKey(const std::string& pem) {
    const Buffer buffer(BIO_new_mem_buf(pem.data(), int(pem.size())));
    Key key(PEM_read_bio_PUBKEY(buffer.get(), nullptr, nullptr, nullptr));
    if (!key) throw ArgumentError("The public key cannot be read.", "publicKey");
    return key;
}

std::vector<unsigned char> FromBase64(const std::string& text) {
    std::vector<unsigned char> bytes(text.size());
    const auto* source = reinterpret_cast<const unsigned char*>(text.data());
    const int length = EVP_DecodeBlock(bytes.data(), source, int(text.size()));
    const std::size_t padding = text.size() - (text.find_last_not_of('=') + 1);
    if (length < int(padding)) return {};
    bytes.resize(std::size_t(length) - padding);
    return bytes;
}

}  // namespace

bool IsSignedBy(const std::string& publicKey, const std::string& text, const std::string& signature) {
    const Key key = ReadKey(publicKey);
    const std::vector<unsigned char> bytes = FromBase64(signature);
    const Digest digest(EVP_MD_CTX_new());
    return !bytes.empty() &&
           EVP_DigestVerifyInit(digest.get(), nullptr, EVP_sha1(), nullptr, key.get()) == 1 &&
           EVP_DigestVerify(digest.get(), bytes.data(), bytes.size(),
                            reinterpret_cast<const unsigned char*>(text.data()), text.size()) == 1;
}

}  // namespace kestrova::local_server
