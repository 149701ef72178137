#pragma once

#include "configuration/document/client_config.h"
#include "configuration/game_config_provider.h"
#include "foundation/json/json.h"
#include "local_server/server.h"
#include "networking/dto/account_dto.h"
#include "networking/dto/response_ok.h"
#include "networking/dto/shop_dto.h"
#include "tests/rules_for_tests.h"

namespace kestrova::local_server {

/// A store's receipt for a product.
inline std::string Receipt(const std::string& product, int transaction,
                           const std::string& store = "Emulated") {
    networking::PurchaseRequestDTO request;
    request.PurchaseProperties.Add(
        "receiptData",
        Format(R"({{"Store":"{0}","TransactionID":"{1}","Payload":"com.lumbrook.kestrova.{2}"}})", store,
               transaction, product));
    return ToJson(request);
}

/// A client that calls its server directly. The server's clock stands still until the test changes `Now`.
struct DirectClient {
    explicit DirectClient(StartPreset start = StartPreset::Fresh,
                          const Ref<ClientConfig>& document = Document(), bool isStandalone = false)
        : Host({.Start = start,
                .Clock = [this] { return Now; },
                .Document = document,
                .AcceptsDeveloperRequests = true,
                .IsStandalone = isStandalone}) {
        Token = Register().Player->AuthToken;
    }

    static const Ref<ClientConfig>& Document() { return RulesForTests(); }
    static GameConfigProvider Rules() { return GameConfigProvider(Document()); }

    Answer Ask(const std::string& verb, const std::string& path, const std::string& body = {}) {
        return Host.Handle({.Verb = verb, .Path = path, .Token = Token, .Body = body});
    }
    /// The content of a successful answer; throws if the request failed.
    template <class T>
    T Get(const std::string& verb, const std::string& path, const std::string& body = {}) {
        const Answer answer = Ask(verb, path, body);
        if (answer.Status != 200) throw InvalidOperationError(path + ": " + answer.Body);
        return FromJson<networking::ResponseOk<T>>(answer.Body).Content;
    }
    /// The error code of a refused request, 0 otherwise.
    int ErrorCodeOf(const std::string& verb, const std::string& path, const std::string& body = {}) {
        const Answer answer = Ask(verb, path, body);
        return answer.Status == 409 ? int(FromJson<networking::ResponseError>(answer.Body).Code) : 0;
    }

    networking::RegistrationResponseDTO Register(const std::string& device = "device",
                                                 const std::string& army = "Alpha") {
        networking::RegisterRequestDTO request;
        request.DeviceId = device;
        request.ArmyName = army;
        request.Country = "DE";
        return Get<networking::RegistrationResponseDTO>("POST", "/api/account/device/register",
                                                        ToJson(request));
    }
    networking::LoginResponseDTO LogIn(networking::LoginRequestDTO request = {}) {
        request.DeviceId = "device";
        return Get<networking::LoginResponseDTO>("POST", "/api/account/device/login", ToJson(request));
    }
    Ref<networking::PlayerDTO> Player() { return LogIn().Player; }

    DateTime Now = DateTime::Of(2026, 3, 2, 12);
    Server Host;
    std::string Token;
};

}  // namespace kestrova::local_server
