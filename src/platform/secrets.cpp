#include "platform/secrets.h"

#include "foundation/engine_log.h"
#include "foundation/errors.h"
#include "foundation/rsa_helper.h"

namespace kestrova::platform {

constexpr const char* keyFile = "SecretsKey.xml";
constexpr std::size_t pieceLength = 200;  // the longest text that RSA can encrypt at once with this key
constexpr char divider = '\n';

/// Loads the key. If its file is damaged, creates a new key; the old secrets are lost.
static RSAHelper LoadOrCreateKey(const Files& files) {
    if (const auto stored = files.Read(keyFile)) {
        try {
            return RSAHelper(*stored);
        } catch (const ArgumentError&) { files.RenameDamaged(keyFile); }
    }
    const std::string made = RSAHelper::MakeKey();
    files.Write(keyFile, made);
    return RSAHelper(made);
}

std::string Secrets::Get(const std::string& name) const {
    std::string secret;
    const auto read = [&] {
        const std::optional<std::string> stored = files_.Read(name);
        if (!stored) return;
        const RSAHelper key = LoadOrCreateKey(files_);
        std::string all;
        for (std::size_t start = 0, end = 0; (end = stored->find(divider, start)) != stored->npos;
             start = end + 1)
            all += key.Decrypt(std::string_view(*stored).substr(start, end - start));
        secret = all;
    };
    RunGuarded(read, [&] { return "Secret " + name; });
    return secret;
}

void Secrets::Set(const std::string& name, const std::string& secret) const {
    const auto write = [&] {
        const RSAHelper key = LoadOrCreateKey(files_);
        std::string all;
        for (std::size_t start = 0; start < secret.size(); start += pieceLength)
            all += key.Encrypt(std::string_view(secret).substr(start, pieceLength)) + divider;
        files_.Write(name, all);
    };
    RunGuarded(write, [&] { return "Secret " + name; });
}

}  // namespace kestrova::platform
