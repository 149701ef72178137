#include "configuration/security_helper.h"

#include "configuration/app_configuration.h"
#include "foundation/errors.h"
#include "foundation/logger.h"
#include "foundation/rsa_helper.h"
#include "platform/platform.h"

namespace kestrova::configuration::SecurityHelper {

namespace {

constexpr const char* keyFile = "RequestSigningKey.xml";
// The public key, for a separately started server: local-server --key
constexpr const char* publicFile = "RequestSigningKey.pem";

const std::string& KeyOfThisRun() {
    static const std::string made = RSAHelper::MakeKey();
    return made;
}

/// Loads the key from a file that only this user can read, or creates both. If the file exists but can't be opened, it
/// is not replaced, because the next start may be able to read it.
RSAHelper LoadOrCreateKey() {
    const platform::Files& files = *Platform::Get().Files;
    // Lock the folder: if two games start at the same time for the first time, both must use the same key.
    const auto alone = files.Lock();
    std::optional<RSAHelper> key;
    const auto read = [&] {
        const std::optional<std::string> stored = files.Read(keyFile);
        try {
            if (stored) return void(key.emplace(*stored));
        } catch (const ArgumentError&) { files.RenameDamaged(keyFile); }
        files.Write(keyFile, KeyOfThisRun());
    };
    RunGuarded(read, [] { return keyFile; });
    return key ? *key : RSAHelper(KeyOfThisRun());
}

RSAHelper KeyOfThisInstallation() {
    RSAHelper key = LoadOrCreateKey();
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
