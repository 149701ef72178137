#include "configuration/security_helper.h"

#include "configuration/app_configuration.h"
#include "foundation/errors.h"
#include "foundation/logger.h"
#include "foundation/rsa_helper.h"
#include "platform/platform.h"

namespace kestrova::configuration::SecurityHelper {

namespace {

constexpr const char* keyFile = "RequestSigningKey.xml";
constexpr const char* publicFile = "RequestSigningKey.pem";  // for a server elsewhere: local-server --key

const std::string& KeyOfThisRun() {
    static const std::string made = RSAHelper::MakeKey();
    return made;
}

/// The file can be read by this user only. One that does not open at all stays: it may open again at the next start.
RSAHelper StoredKey() {
    const platform::Files& files = *Platform::Get().Files;
    const auto alone = files.Lock();  // of two first starts at the same moment one takes the other's key
    std::optional<RSAHelper> key;
    const auto read = [&] {
        const std::optional<std::string> stored = files.Read(keyFile);
        try {
            if (stored) return void(key.emplace(*stored));
        } catch (const ArgumentError&) { files.SetAside(keyFile); }
        files.Write(keyFile, KeyOfThisRun());
    };
    RunGuarded(read, [] { return keyFile; });
    return key ? *key : RSAHelper(KeyOfThisRun());
}

RSAHelper KeyOfThisInstallation() {
    RSAHelper key = StoredKey();
    const platform::Files& files = *Platform::Get().Files;
    RunGuarded(
        [&] {
            if (const std::string half = key.PublicPem(); files.Read(publicFile) != half)
                files.Write(publicFile, half);
        },
        [] { return publicFile; });
    return key;
}

RSAHelper Helper() {
    const std::string& key = AppConfiguration::Get().Credentials.RequestSigningKey;
    return key.empty() ? KeyOfThisInstallation() : RSAHelper(key);
}

}  // namespace

std::string SignData(std::string_view data) { return Helper().Sign(data); }
bool VerifyData(std::string_view data, std::string_view signature) {
    return Helper().Verify(data, signature);
}
std::string EncryptData(std::string_view data) { return Helper().Encrypt(data); }
std::string PublicKey() { return Helper().PublicPem(); }

}  // namespace kestrova::configuration::SecurityHelper
