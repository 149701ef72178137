#include "foundation/json/json.h"

#include "foundation/errors.h"
#include "foundation/format.h"
#include "foundation/logger.h"

#include <strings.h>

namespace kestrova {

namespace {

constexpr std::string_view space = " \n\r\t";

/// Whether the name of the member before this colon belongs to a secret. Ignores case, as the reader does.
bool NamesSecret(std::string_view json, std::size_t colon) {
    static constexpr std::string_view secrets[] = {
        R"("AuthToken")",   R"("ClientAccessToken")", R"("Signature")", R"("GameCenterSignature")",
        R"("receiptData")", R"("purchaseData")",      R"("Payload")",   R"("DeviceId")"};
    const std::string_view before = json.substr(0, colon);
    const std::string_view name = before.substr(0, before.find_last_not_of(space) + 1);
    return std::ranges::any_of(secrets, [&](std::string_view secret) {
        return name.size() >= secret.size() &&
               strncasecmp(name.data() + name.size() - secret.size(), secret.data(), secret.size()) == 0;
    });
}

/// The index after the closing quote of the string that starts at `open`, or the end of the text if it never closes.
std::size_t EndOfString(std::string_view json, std::size_t open) {
    std::size_t i = open + 1;
    while (i < json.size() && json[i] != '"') i += json[i] == '\\' ? 2 : 1;
    return std::min(i + 1, json.size());
}

/// Shortens a text for the log: requests and answers may be huge.
std::string_view TruncateForLog(std::string_view text) {
    std::size_t end = 4'000;
    if (text.size() <= end) return text;
    while (end > 0 && (std::uint8_t(text[end]) & 0xC0) == 0x80) --end;  // don't cut a UTF-8 character
    return text.substr(0, end);
}

}  // namespace

void json_detail::Read(std::string_view json, void* value, const Codec& form, std::string_view type) {
    try {
        ReadJson(json, [&](JsonReader& reader) { form.Read(reader, value); });
    } catch (const SerializationError& error) {
        const std::string message =
            Format("An error has occurred while deserializing data. Error message: {0}, Type: {1}, Data: {2}",
                   TruncateForLog(error.what()), type, MaskCredentials(json));
        Logger::LogError(message);
        throw SerializationError(message);
    }
}

std::string MaskCredentials(std::string_view json) {
    const std::size_t length = json.size();
    json = TruncateForLog(json);
    std::string masked;
    std::size_t done = 0;
    for (std::size_t colon = json.find(':'); colon != json.npos; colon = json.find(':', colon + 1)) {
        const std::size_t open = json.find_first_not_of(space, colon + 1);
        if (open == json.npos || json[open] != '"' || !NamesSecret(json, colon)) continue;
        masked.append(json.substr(done, open - done)).append("\"***\"");
        done = EndOfString(json, open);
        colon = done - 1;
    }
    masked.append(json.substr(done));
    return json.size() == length ? masked : masked + Format("… ({0} bytes)", length);
}

}  // namespace kestrova
