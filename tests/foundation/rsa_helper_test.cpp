#include "foundation/rsa_helper.h"

#include "foundation/errors.h"
#include "local_server/signature.h"

#include <gtest/gtest.h>

namespace kestrova {
namespace {

TEST(RSAHelper, ASignatureIsOnlyValidForItsTextAndKey) {
    const RSAHelper key(RSAHelper::MakeKey(1'024)), other(RSAHelper::MakeKey(1'024));
    const std::string signature = key.Sign("device;INVALID;-1;-1;-1;-1;");
    EXPECT_TRUE(key.Verify("device;INVALID;-1;-1;-1;-1;", signature));
    EXPECT_FALSE(key.Verify("device;INVALID;-1;-1;-1;-1;x", signature));
    EXPECT_FALSE(other.Verify("device;INVALID;-1;-1;-1;-1;", signature));
    EXPECT_FALSE(key.Verify("device", "no Base64 at all"));
    EXPECT_TRUE(local_server::IsSignedBy(key.PublicPem(), "device;INVALID;-1;-1;-1;-1;", signature));
    EXPECT_THROW(key.Sign(""), ArgumentError);
}

TEST(RSAHelper, OnlyTheOwnerOfTheKeyCanDecrypt) {
    const RSAHelper key(RSAHelper::MakeKey(1'024)), other(RSAHelper::MakeKey(1'024));
    const std::string secret = key.Encrypt("Größe");
    EXPECT_NE(secret, key.Encrypt("Größe"));
    EXPECT_EQ(key.Decrypt(secret), "Größe");
    EXPECT_THROW(other.Decrypt(secret), InvalidOperationError);
}

TEST(RSAHelper, RefusesInvalidKeys) {
    const std::string key = RSAHelper::MakeKey(1'024);
    std::string renamed = key;
    renamed.replace(renamed.find("RSAKeyValue"), 11, "DSAKeyValue");
    for (const std::string& text :
         {std::string(), renamed, key.substr(0, 300), std::string("<RSAKeyValue></RSAKeyValue>")}) {
        try {
            const RSAHelper helper(text);
            ADD_FAILURE() << text;
        } catch (const ArgumentError& error) { EXPECT_STREQ(error.what(), "Invalid XML RSA key."); }
    }
}

}  // namespace
}  // namespace kestrova
