#include "foundation/rsa_helper.h"

#include "foundation/assert_utils.h"

#include <openssl/core_names.h>
#include <openssl/evp.h>
#include <openssl/param_build.h>
#include <openssl/pem.h>

#include <optional>
#include <vector>

namespace kestrova {

namespace {

template <auto Free>
struct Releases {
    void operator()(auto* object) const { Free(object); }
};
using Number = std::unique_ptr<BIGNUM, Releases<BN_clear_free>>;
using Buffer = std::unique_ptr<BIO, Releases<BIO_free>>;
using Digest = std::unique_ptr<EVP_MD_CTX, Releases<EVP_MD_CTX_free>>;
using Context = std::unique_ptr<EVP_PKEY_CTX, Releases<EVP_PKEY_CTX_free>>;
using Builder = std::unique_ptr<OSSL_PARAM_BLD, Releases<OSSL_PARAM_BLD_free>>;
using Parameters = std::unique_ptr<OSSL_PARAM, Releases<OSSL_PARAM_free>>;

constexpr std::pair<const char*, const char*> elements[] = {{"Modulus", OSSL_PKEY_PARAM_RSA_N},
                                                            {"Exponent", OSSL_PKEY_PARAM_RSA_E},
                                                            {"P", OSSL_PKEY_PARAM_RSA_FACTOR1},
                                                            {"Q", OSSL_PKEY_PARAM_RSA_FACTOR2},
                                                            {"DP", OSSL_PKEY_PARAM_RSA_EXPONENT1},
                                                            {"DQ", OSSL_PKEY_PARAM_RSA_EXPONENT2},
                                                            {"InverseQ", OSSL_PKEY_PARAM_RSA_COEFFICIENT1},
                                                            {"D", OSSL_PKEY_PARAM_RSA_D}};

const unsigned char* Bytes(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}
unsigned char* Bytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }

void Check(bool succeeded, const char* deed) {
    if (!succeeded) throw InvalidOperationError(std::string("The RSA key cannot ") + deed + ".");
}

std::string ToBase64(std::string_view bytes) {
    std::string text(4 * ((bytes.size() + 2) / 3) + 1, '\0');  // + 1 for the terminating zero
    text.resize(std::size_t(EVP_EncodeBlock(Bytes(text), Bytes(bytes), int(bytes.size()))));
    return text;
}

std::optional<std::string> FromBase64(std::string_view text) {
    std::string bytes(text.size(), '\0');
    const int length = EVP_DecodeBlock(Bytes(bytes), Bytes(text), int(text.size()));
    const std::size_t padding = text.size() - (text.find_last_not_of('=') + 1);
    if (text.size() % 4 || length < int(padding)) return {};
    bytes.resize(std::size_t(length) - padding);
    return bytes;
}

[[noreturn]] void ThrowInvalid() { throw ArgumentError("Invalid XML RSA key.", "xmlString"); }

/// The Base64 number in the XML element `name`, or null if there is none.
Number ReadElement(std::string_view xml, const std::string& name) {
    const std::string open = "<" + name + ">", close = "</" + name + ">";
    const std::size_t start = xml.find(open), end = xml.find(close);
    if (start == xml.npos) return {};
    if (end == xml.npos || end < start) ThrowInvalid();
    const std::size_t first = start + open.size();
    const std::optional<std::string> bytes = FromBase64(xml.substr(first, end - first));
    if (!bytes) ThrowInvalid();
    return Number(BN_bin2bn(Bytes(*bytes), int(bytes->size()), nullptr));
}

/// Encrypts or decrypts `data`, depending on which OpenSSL functions are passed as `start` and `run`.
std::string Crypt(EVP_PKEY* key, std::string_view data, int (*start)(EVP_PKEY_CTX*),
                  int (*run)(EVP_PKEY_CTX*, unsigned char*, std::size_t*, const unsigned char*, std::size_t),
                  const char* deed) {
    const Context context(EVP_PKEY_CTX_new(key, nullptr));
    std::size_t length = std::size_t(EVP_PKEY_get_size(key));
    std::string result(length, '\0');
    Check(start(context.get()) > 0 && EVP_PKEY_CTX_set_rsa_padding(context.get(), RSA_PKCS1_PADDING) > 0,
          deed);
    // If the key does not fit, newer versions of OpenSSL return random text, as a protection against padding attacks.
    // The game decrypts only its own data and needs an error instead, so switch this off. Older versions don't have
    // this setting and always report an error.
    EVP_PKEY_CTX_ctrl_str(context.get(), "rsa_pkcs1_implicit_rejection", "0");
    Check(run(context.get(), Bytes(result), &length, Bytes(data), data.size()) > 0, deed);
    result.resize(length);
    return result;
}

}  // namespace

RSAHelper::RSAHelper(std::string_view xmlString) {
    const std::size_t root = xmlString.find('<');
    if (root == xmlString.npos || !xmlString.substr(root).starts_with("<RSAKeyValue>")) ThrowInvalid();
    const Builder builder(OSSL_PARAM_BLD_new());
    std::vector<Number> numbers;  // must outlive the builder, which keeps pointers to them
    for (const auto& [element, parameter] : elements) {
        Number number = ReadElement(xmlString, element);
        if (!number) continue;
        OSSL_PARAM_BLD_push_BN(builder.get(), parameter, number.get());
        numbers.push_back(std::move(number));
    }
    const Parameters parameters(OSSL_PARAM_BLD_to_param(builder.get()));
    const Context context(EVP_PKEY_CTX_new_from_name(nullptr, "RSA", nullptr));
    EVP_PKEY* key = nullptr;
    if (EVP_PKEY_fromdata_init(context.get()) <= 0 ||
        EVP_PKEY_fromdata(context.get(), &key, EVP_PKEY_KEYPAIR, parameters.get()) <= 0)
        ThrowInvalid();
    key_.reset(key, &EVP_PKEY_free);
}

RSAHelper RSAHelper::FromPublicPem(const std::string& pem) {
    const Buffer buffer(BIO_new_mem_buf(pem.data(), int(pem.size())));
    EVP_PKEY* const key = PEM_read_bio_PUBKEY(buffer.get(), nullptr, nullptr, nullptr);
    if (!key) throw ArgumentError("The public key cannot be read.", "pem");
    return RSAHelper(std::shared_ptr<EVP_PKEY>(key, &EVP_PKEY_free));
}

std::string RSAHelper::MakeKey(int bits) {
    const std::unique_ptr<EVP_PKEY, Releases<EVP_PKEY_free>> key(EVP_RSA_gen(std::size_t(bits)));
    Check(key != nullptr, "be made");
    std::string xml = "<RSAKeyValue>\n";
    for (const auto& [element, parameter] : elements) {
        BIGNUM* number = nullptr;
        Check(EVP_PKEY_get_bn_param(key.get(), parameter, &number), "be written");
        const Number owner(number);
        std::string bytes(std::size_t(BN_num_bytes(number)), '\0');
        BN_bn2bin(number, Bytes(bytes));
        xml += Format("  <{0}>{1}</{0}>\n", element, ToBase64(bytes));
    }
    return xml + "</RSAKeyValue>\n";
}

std::string RSAHelper::PublicPem() const {
    const Buffer buffer(BIO_new(BIO_s_mem()));
    Check(PEM_write_bio_PUBKEY(buffer.get(), key_.get()) == 1, "be written");
    char* text = nullptr;
    const long length = BIO_get_mem_data(buffer.get(), &text);
    return {text, std::size_t(length)};
}

std::string RSAHelper::Sign(std::string_view data) const {
    AssertUtils::NotEmpty(data, "data");
    const Digest digest(EVP_MD_CTX_new());
    std::size_t length = std::size_t(EVP_PKEY_get_size(key_.get()));
    std::string signature(length, '\0');
    Check(EVP_DigestSignInit(digest.get(), nullptr, EVP_sha1(), nullptr, key_.get()) > 0 &&
              EVP_DigestSign(digest.get(), Bytes(signature), &length, Bytes(data), data.size()) > 0,
          "sign");
    signature.resize(length);
    return ToBase64(signature);
}

bool RSAHelper::Verify(std::string_view data, std::string_view base64Signature) const {
    AssertUtils::NotEmpty(data, "data");
    AssertUtils::NotEmpty(base64Signature, "base64Signature");
    const std::optional<std::string> signature = FromBase64(base64Signature);
    const Digest digest(EVP_MD_CTX_new());
    return signature && EVP_DigestVerifyInit(digest.get(), nullptr, EVP_sha1(), nullptr, key_.get()) > 0 &&
           EVP_DigestVerify(digest.get(), Bytes(*signature), signature->size(), Bytes(data), data.size()) ==
               1;
}

std::string RSAHelper::Encrypt(std::string_view data) const {
    AssertUtils::NotEmpty(data, "data");
    return ToBase64(Crypt(key_.get(), data, EVP_PKEY_encrypt_init, EVP_PKEY_encrypt, "encrypt"));
}

std::string RSAHelper::Decrypt(std::string_view base64EncryptedData) const {
    AssertUtils::NotEmpty(base64EncryptedData, "base64EncryptedData");
    const std::optional<std::string> encrypted = FromBase64(base64EncryptedData);
    if (!encrypted) throw FormatError("The encrypted text is no Base64.");
    return Crypt(key_.get(), *encrypted, EVP_PKEY_decrypt_init, EVP_PKEY_decrypt, "decrypt");
}

}  // namespace kestrova
