#pragma once

#include <memory>
#include <string>
#include <string_view>

struct evp_pkey_st;

namespace kestrova {

/// Signs, checks and encrypts texts with an RSA key; results are Base64. Keys are written like
/// <RSAKeyValue><Modulus>…</Modulus><Exponent>…</Exponent>…</RSAKeyValue>, private ones with D and the primes.
class RSAHelper {
public:
    /// Throws ArgumentError if the text is not a key.
    explicit RSAHelper(std::string_view xmlString);

    static RSAHelper FromPublicPem(const std::string& pem);  // throws ArgumentError if the text is not a key

    static std::string MakeKey(int bits = 2048);  // a new private key as XML
    std::string PublicPem() const;                // the public key, with which others verify signatures

    // SHA-1 and PKCS #1 v1.5, as the game server expects. An empty text throws ArgumentError.
    std::string Sign(std::string_view data) const;
    bool Verify(std::string_view data, std::string_view base64Signature) const;
    std::string Encrypt(std::string_view data) const;
    std::string Decrypt(std::string_view base64EncryptedData) const;

private:
    explicit RSAHelper(std::shared_ptr<evp_pkey_st> key) : key_(std::move(key)) {}

    std::shared_ptr<evp_pkey_st> key_;
};

}  // namespace kestrova
