#include "local_server/endpoint.h"

#include "configuration/document/client_config.h"
#include "foundation/utf8.h"
#include "local_server/settle.h"

#include <charconv>

namespace kestrova::local_server {

namespace {

std::vector<Endpoint>& AllEndpoints() {
    static std::vector<Endpoint> all;
    return all;
}

std::vector<std::string_view> Split(std::string_view path) {
    std::vector<std::string_view> parts;
    for (std::size_t end = 0; end != path.npos;) {
        end = path.find('/');
        parts.push_back(path.substr(0, end));
        if (end != path.npos) path.remove_prefix(end + 1);
    }
    return parts;
}

/// Sets `parts` to the values of the pattern's placeholders and returns their number, or -1 if the path does not match.
int Match(const std::vector<std::string_view>& pattern, const std::vector<std::string_view>& path,
          Endpoint::Parts& parts) {
    if (pattern.size() != path.size()) return -1;
    parts.clear();
    for (std::size_t i = 0; i < path.size(); ++i) {
        if (pattern[i].starts_with('{')) parts.push_back(DecodeUrl(path[i]));
        else if (pattern[i] != path[i]) return -1;
    }
    return int(parts.size());
}

}  // namespace

// Only UTF-8 is accepted: the text may be stored in a profile, which could not be read again with other bytes.
std::string DecodeUrl(std::string_view part) {
    std::string text;
    for (std::size_t i = 0; i < part.size(); ++i) {
        int code = 0;
        const char* digits = part.data() + i + 1;
        if (part[i] == '%' && i + 2 < part.size() &&
            std::from_chars(digits, digits + 2, code, 16).ptr == digits + 2) {
            text += char(code);
            i += 2;
        } else text += part[i];
    }
    if (EncodeUtf8(DecodeUtf8(text)) != text) throw ArgumentError("The address is no UTF-8.");
    return text;
}

EndpointTable::EndpointTable(std::initializer_list<Endpoint> rows) {
    AllEndpoints().insert(AllEndpoints().end(), rows.begin(), rows.end());
}

const Endpoint* Endpoint::Find(std::string_view verb, std::string_view path, Parts& parts) {
    const Endpoint* best = nullptr;
    const std::vector<std::string_view> asked = Split(path);
    for (const Endpoint& each : AllEndpoints()) {
        Parts own;
        if (each.Verb != verb || Match(Split(each.Path), asked, own) < 0) continue;
        if (best && own.size() >= parts.size()) continue;  // the best match has the fewest placeholders
        best = &each;
        parts = std::move(own);
    }
    return best;
}

void Endpoint::Check() const {
    if (std::ranges::count(Path, '{') != ValuesCount)
        throw ArgumentError(
            Format("{0} {1}: its function must take the path's values by value, the body by reference.", Verb,
                   Path));
}

void Endpoint::CheckAll() {
    for (const Endpoint& each : AllEndpoints()) each.Check();
}

namespace endpoint_detail {

std::int64_t ReadNumber(const std::string& part) {
    std::int64_t number = 0;
    const char* end = part.data() + part.size();
    const auto [stop, error] = std::from_chars(part.data(), end, number);
    if (error != std::errc() || stop != end) RefuseNumber(part);
    return number;
}

void RefuseNumber(const std::string& part) {
    throw ArgumentError("\"" + part + "\" is no number that can stand there.");
}

std::string PutInEnvelope(const Visit& visit, std::string_view content) {
    JsonWriter writer;
    writer.BeginObject();
    writer.Name("ServerTime");
    writer.Text(ToText(visit.Now + visit.ClockAhead));
    writer.Name("HasNewOffers");
    writer.Bool(visit.HasNewOffers);
    writer.Name("Content");
    writer.Raw(content);
    writer.EndObject();
    return writer.Take();
}

std::string RunForPlayer(Visit& visit, const std::function<std::string(Call&)>& run, bool tellsWholePlayer) {
    Store& store = visit.Realm.Storage;
    const std::string& request = visit.Question.Id;
    // Sessions end when the game's rules change, because the client gets the new ones only with a login.
    const bool isCurrent = visit.Question.Token.starts_with(visit.Realm.Document->Version);
    const auto player = isCurrent ? store.FindPlayerOfSession(visit.Question.Token, visit.Now) : std::nullopt;
    auto stored = player ? visit.Realm.Profiles.Open(*player) : std::nullopt;
    if (!stored) throw Unauthorized("There is no such session.");
    CheckLength(request, networking::ApiErrorCode::InternalServerError);
    // What a client can repeat without limit, such as invented purchases, makes each of its requests slower. The profile
    // of a player who has everything is a tenth as long. In the game, which has only one player, nothing must end his
    // army, not even years of letters that he doesn't collect.
    constexpr std::size_t longestProfile = 1 << 20;
    if (visit.Realm.Options.IsStandalone && stored->Document.size() > longestProfile)
        throw Refusal(networking::ApiErrorCode::InternalServerError, "The player's profile is too long.");
    Call call(visit, stored->Profile);
    // The client repeats a request if the answer was lost. It then gets the stored answer, and nothing happens twice.
    const auto given = request.empty() ? std::nullopt : store.FindAnswer(*player, request);
    if (given && tellsWholePlayer) {  // the stored answer may be outdated
        call.Profile.Held = {};       // the first answer may have been lost with its mission lists
        return WriteContent(call.MakePlayerAnswer());
    }
    if (given) return *given;
    Settle(call);
    const std::string content = run(call);
    visit.HasNewOffers = call.Profile.HasNewOffers;
    visit.Realm.Profiles.Save(std::move(*stored));  // not reached after a Refusal: the changes are dropped
    // An answer with the whole player is made anew for a repeated request, see above.
    if (!request.empty())
        store.KeepAnswer(*player, request, visit.Question.Token, tellsWholePlayer ? "" : content, visit.Now);
    return content;
}

}  // namespace endpoint_detail

}  // namespace kestrova::local_server
