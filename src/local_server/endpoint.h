#pragma once

#include "foundation/json/json.h"
#include "local_server/call.h"

#include <tuple>
#include <utility>

namespace kestrova::local_server {

/// A kind of request and the function that answers it. Each file in endpoints/ registers its endpoints with an
/// EndpointTable.
struct Endpoint {
    using Parts = std::vector<std::string>;  // the values of the path's placeholders

    std::string_view Verb;
    std::string_view Path;
    std::ptrdiff_t ValuesCount;  // how many arguments the function takes by value, which come from the path
    std::function<std::string(Visit&, const Parts&)> Run;  // returns the answer's body

    /// Throws ArgumentError if the function takes more or fewer arguments by value than the path has placeholders.
    void Check() const;
    static void CheckAll();
    /// The endpoint that matches the request best, or null. Sets `parts` to the values of its placeholders.
    static const Endpoint* Find(std::string_view verb, std::string_view path, Parts& parts);
};

struct EndpointTable {
    EndpointTable(std::initializer_list<Endpoint> rows);
};

/// Decodes escapes in a part of a URL, such as "%2C" for a comma. Throws ArgumentError if the result is not UTF-8.
std::string DecodeUrl(std::string_view part);

/// A result that is sent without the envelope of PutInEnvelope.
template <class T>
struct WithoutEnvelope {
    T Content;
};

namespace endpoint_detail {

std::int64_t ReadNumber(const std::string& part);
[[noreturn]] void RefuseNumber(const std::string& part);
std::string PutInEnvelope(const Visit& visit, std::string_view content);
/// Finds the session's player, calls Settle, runs the function and stores the changed profile. A repeated request is
/// not executed again, but gets the first answer.
std::string RunForPlayer(Visit& visit, const std::function<std::string(Call&)>& run, bool tellsWholePlayer);

template <class T>
T ReadInteger(const std::string& part) {
    const std::int64_t number = ReadNumber(part);
    if (!std::in_range<T>(number)) RefuseNumber(part);
    return T(number);
}

template <class T>
T ReadPart(const std::string& part) {
    if constexpr (std::is_same_v<T, std::string>) return part;
    else if constexpr (std::is_same_v<T, bool>) return part == "True";
    else if constexpr (std::is_enum_v<T>) {
        if (const auto named = FindEnum<T>(part)) return *named;
        return T(ReadInteger<int>(part));
    } else return ReadInteger<T>(part);
}

/// Reads an argument for an endpoint's function: from the path if it is passed by value, from the body if by reference.
template <class Argument>
std::remove_cvref_t<Argument> ReadArgument(const Visit& visit, const Endpoint::Parts& parts,
                                           std::size_t& next) {
    using T = std::remove_cvref_t<Argument>;
    if constexpr (std::is_reference_v<Argument>) return FromJson<T>(visit.Question.Body);
    else return ReadPart<T>(parts.at(next++));
}

template <class T>
std::string WriteContent(const T& content) {
    JsonWriter writer;  // written like a record's field, so that derived records include their type
    CodecFor<T>::Write(writer, content);
    return writer.Take();
}

template <class... Arguments>
inline constexpr std::ptrdiff_t CountValues = (0 + ... + !std::is_reference_v<Arguments>);

template <class Context, class Result, class... Arguments>
std::string CallFunction(Context& context, Visit& visit, const Endpoint::Parts& parts,
                         Result (*function)(Context&, Arguments...)) {
    std::size_t next = 0;
    std::tuple<std::remove_cvref_t<Arguments>...> arguments{ReadArgument<Arguments>(visit, parts, next)...};
    const auto run = [&](auto&... each) { return function(context, each...); };
    if constexpr (std::is_void_v<Result>) {
        std::apply(run, arguments);
        return "null";
    } else return WriteContent(std::apply(run, arguments));
}

}  // namespace endpoint_detail

/// An endpoint for requests of players. They need a session.
template <class Result, class... Arguments>
Endpoint Row(std::string_view verb, std::string_view path, Result (*function)(Call&, Arguments...)) {
    using namespace endpoint_detail;
    return {verb, path, CountValues<Arguments...>, [function](Visit& visit, const Endpoint::Parts& parts) {
                const std::string content = RunForPlayer(
                    visit, [&](Call& call) { return CallFunction(call, visit, parts, function); },
                    std::is_same_v<Result, Ref<networking::PlayerDTO>>);
                return PutInEnvelope(visit, content);
            }};
}

/// An endpoint for requests without a session.
template <class Result, class... Arguments>
Endpoint Row(std::string_view verb, std::string_view path, Result (*function)(Visit&, Arguments...)) {
    using namespace endpoint_detail;
    return {verb, path, CountValues<Arguments...>, [function](Visit& visit, const Endpoint::Parts& parts) {
                return PutInEnvelope(visit, CallFunction(visit, visit, parts, function));
            }};
}
template <class Result, class... Arguments>
Endpoint Row(std::string_view verb, std::string_view path,
             WithoutEnvelope<Result> (*function)(Visit&, Arguments...)) {
    using namespace endpoint_detail;
    return {verb, path, CountValues<Arguments...>, [function](Visit& visit, const Endpoint::Parts& parts) {
                std::size_t next = 0;
                return ToJson(function(visit, ReadArgument<Arguments>(visit, parts, next)...).Content);
            }};
}

}  // namespace kestrova::local_server
